// Lists the items that serve one purpose, to use them or to buy them and use them at once.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UseToolView_lua_ui.h"
#include "engine/Label.h"
#include "game/CommonPopup/UseToolCell.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/SacrificeInfo.h"
#include "host/UIComponent.h"
#include "host/VipUtil.h"
#include "host/WorldController.h"

struct ToolUseInfo;

// A popup whose whole behaviour follows from one ToolUseInfo row. create picks the row, tools()
// turns it into item ids, updateInfo hands those to UseToolCell rows, and showHeader keeps the
// line above them current. Bag notifications come back through refreshData.
class UseToolView : public PopupBaseView {
public:
    /// `type` is one of the USE_TOOL names; `dict` is what the opener knows of the use; `title` is a text id.
    static std::shared_ptr<UseToolView> create(const std::string& type, const Dictionary& dict = {},
                                               const std::string& title = {});

    void onEnter() override;
    void onExit() override;
    static Size cellSizeForTable(TableView*, int) {
        return CCCommonUtilsForLua::isIosAndroidPad() ? Size{738, 142.5F} : Size{600, 145};
    }

    std::shared_ptr<UseToolView_lua_ui> ui;

private:
    std::vector<int> tools() const;
    bool serves(int itemId) const;
    /// The line above the list; empty when there is nothing to tell.
    std::string header() const;
    void showHeader();
    void updateInfo(bool stays);
    void refreshData();

    // Points into the static table below or at kUnknown, so it is not owned and stays valid. It is
    // null until create sets it, and the other methods read it without a check.
    const ToolUseInfo* use_ = nullptr;
    Dictionary dict_;
    // Zero means that no countdown is running.
    int timer_ = 0;
};

/// The items of a use: one by its id, or all general items that give the same.
struct ToolUseInfo {
    // In the table a row sets either itemId or gives and leaves the other at zero, which tools()
    // takes as "none".
    std::string_view type;
    ToolUse use;
    int itemId = 0;
    int gives = 0;
    const char* title = "104903";
};

namespace {

constexpr int kGeneralItems = 3;
// Listed ahead of the ordinary city move item, and just while the player holds one.
constexpr int kFreeCityMove = 200005;

constexpr ToolUseInfo kUses[] = {
    {USE_TOOL_CITY_MOVE, ToolUse::CityMove, 200002},
    {USE_TOOL_MARCH_CANCEL, ToolUse::MarchCancel, 200004, 0, "104039"},
    {USE_TOOL_MARCH_CANCEL_RALLY, ToolUse::MarchCancelRally, 200006, 0, "115191"},
    {USE_TOOL_CHANGE_NAME, ToolUse::ChangeName, 200021},
    {USE_TOOL_MATE_BOX, ToolUse::MateBox, 200603},
    {USE_TOOL_CHANGE_PIC, ToolUse::ChangePic, 200026},
    {USE_TOOL_VIP_PIC, ToolUse::VipPic, 0, 11},
    {USE_TOOL_VIP_ACTIVITY, ToolUse::VipActivity, 0, 12},
    {USE_TOOL_LOTTERY1, ToolUse::Lottery1, 0, 15},
    {USE_TOOL_LOTTERY2, ToolUse::Lottery2, 0, 16},
    {USE_TOOL_allianceDaily_addSend, ToolUse::AllianceDailySend, 200052},
    {USE_TOOL_allianceDaily_addRefresh, ToolUse::AllianceDailyRefresh, 200051},
    {USE_TOOL_STAMINA, ToolUse::Stamina, 0, 13},
    {USE_TOOL_WISH, ToolUse::Wish, 200031},
};
// With neither an item nor a kind it yields an empty list and no header, so an unknown name opens
// an empty popup instead of failing.
constexpr ToolUseInfo kUnknown{"", ToolUse::Unknown};

// Returns a reference to static data, which lets the view keep its address.
const ToolUseInfo& find(std::string_view type) {
    const auto found =
        std::find_if(std::begin(kUses), std::end(kUses), [&](const ToolUseInfo& use) { return use.type == type; });
    return found == std::end(kUses) ? kUnknown : *found;
}

double vipSecondsLeft() { return GlobalData::playerInfo().vipEndTime() - getWorldTime(); }

double vipPoints() {
    constexpr int kHighestLevel = 10;
    const PlayerInfo player = GlobalData::playerInfo();
    // At the highest level with the shop in use, just the surplus counts: 12500 points with a
    // maximum of 10000 show as 2500.
    if (player.SVIPLevel() == kHighestLevel && player.svipShopLevel() > 0)
        return player.SVIPPoint() - VipUtil::getMaxSpoint();
    return player.SVIPLevel() > 0 ? player.SVIPPoint() : player.vipPoints();
}

const ScreenRows screens{
    {"UseToolView", creates<&UseToolView::create>, {USE_TOOL_VIP_PIC, Dictionary(), "103002"}, Shown::Full}};

/// Each use once more under its own name, so that all of them can be looked at.
const std::vector<ScreenRow> uses = [] {
    // One dictionary serves all rows: it holds the keys that the different uses read.
    const Dictionary known{{"marchId", "1"}, {"nickName", "Emberlord"}, {"pic", "face_3"}};
    std::vector<ScreenRow> rows;
    for (const ToolUseInfo& use : kUses)
        rows.push_back({use.type, creates<&UseToolView::create>, {use.type, known}, Shown::Full});
    return rows;
}();
// Stays below uses, because objects of one file are initialized in the order of their definition.
const ScreenRows useRows(uses);

}  // namespace

std::shared_ptr<UseToolView> UseToolView::create(const std::string& type, const Dictionary& dict,
                                                 const std::string& title) {
    auto view = std::make_shared<UseToolView>();
    // Nothing below works without the ui, so a failed layout ends here with null.
    if (!UseToolView_lua_ui::create(*view)) return nullptr;
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_GOODS);
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
    // Has to be set before the title and showHeader(), which both read it.
    view->use_ = &find(type);
    view->dict_ = dict;
    view->setTitleName(getLang(title.empty() ? view->use_->title : title));
    view->showHeader();
    constexpr float kHeaderRoom = 20;
    auto& list = *view->ui->m_infoList;
    // Without a header the list takes its room: a height of 600 becomes 620. This is decided once,
    // here; later changes of the header don't resize the list.
    if (const Size size = list.getViewSize(); !view->ui->m_numTTF->isVisible())
        list.setViewSize({size.width, size.height + kHeaderRoom});
    return view;
}

void UseToolView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    // Repeated after create, since the amounts may have changed by then and onExit has stopped any
    // countdown.
    showHeader();
    updateInfo(false);
    CCSafeNotificationCenter::observe(this, {MSG_REFREASH_TOOL_DATA, MSG_TOOL_CHANGE}, [this] { refreshData(); });
}

// Clearing timer_ lets showHeader start a new countdown when the popup is entered again.
void UseToolView::onExit() { unschedule(std::exchange(timer_, 0)); }

// Lists gathered by kind are built anew, because an item that is used up and has no price must
// drop out of them.
void UseToolView::refreshData() {
    showHeader();
    // Other rows keep what they showed.
    if (use_->gives || use_->use == ToolUse::MateBox) updateInfo(true);
}

std::string UseToolView::header() const {
    switch (use_->use) {
        case ToolUse::VipPic: return getLang("103010") + CC_CMDITOA(vipPoints());
        // An expired time gives an empty text, which showHeader takes as the sign to hide the line
        // and stop its timer.
        case ToolUse::VipActivity: return vipSecondsLeft() > 0 ? getLang("108659") + format_time(vipSecondsLeft()) : "";
        case ToolUse::Lottery1: return getLang("111101") + ":" + CC_CMDITOA(GlobalData::resourceInfo().amount("lChip"));
        case ToolUse::Lottery2:
            return getLang("111102") + ":" + CC_CMDITOA(GlobalData::resourceInfo().amount("lDiamond"));
        case ToolUse::Stamina: return getLang("137566", WorldController::currentStamine());
        case ToolUse::Wish:
            return getLang("102324") + ":" + CC_CMDITOA(std::max(0, GlobalData::sacrificeInfo().getLeftFreeCount()));
        default: return {};
    }
}

void UseToolView::showHeader() {
    const std::string text = header();
    ui->m_numTTF->setString(text);
    ui->m_numTTF->setVisible(!text.empty());
    const bool runs = use_->use == ToolUse::VipActivity && !text.empty();
    // Runs on each tick as well, so the test of timer_ prevents a second timer, and the tick that
    // finds the time expired ends its own.
    if (!runs) unschedule(std::exchange(timer_, 0));
    else if (!timer_) timer_ = schedule([this](float) { showHeader(); }, 1);
}

bool UseToolView::serves(int itemId) const {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId);
    if (!tool || tool.type2() != use_->gives) return false;
    const bool isSvip = GlobalData::playerInfo().SVIPLevel() > 0;
    // VIP items suit everyone, SVIP items just players who have an SVIP level. The same split
    // follows for the items that give time.
    if (use_->use == ToolUse::VipPic && !VipUtil::isVipPointId(itemId) && !(isSvip && VipUtil::isSvipPointId(itemId)))
        return false;
    if (use_->use == ToolUse::VipActivity && !VipUtil::isVipTimeId(itemId) &&
        !(isSvip && VipUtil::isSvipTimeId(itemId)))
        return false;
    // An item that is neither held nor for sale would be a dead row. The daily stamina item is
    // exempt, as its price comes from a shop offer.
    return tool.getCNT() > 0 || tool.price() > 0 || (use_->use == ToolUse::Stamina && itemId == DAILY_STAMINA_ITEM);
}

std::vector<int> UseToolView::tools() const {
    std::vector<int> found;
    // The order here is the order on screen: a player with a free move sees 200005 first, then
    // 200002.
    if (use_->use == ToolUse::CityMove && ToolController::getToolInfoByIdForLua(kFreeCityMove).getCNT() > 0) {
        found.push_back(kFreeCityMove);
    }
    if (use_->itemId) found.push_back(use_->itemId);
    if (use_->gives) {
        for (const Value& id : ToolController::typeTools(kGeneralItems)) {
            if (serves(id.integer())) found.push_back(id.integer());
        }
    }
    return found;
}

void UseToolView::updateInfo(bool stays) {
    std::vector<UseToolCell::Row> rows;
    // Each row gets the opener's dictionary, and the list itself as the node over which a cell
    // shows its wait.
    for (const int id : tools()) rows.push_back({id, use_->use, dict_, ui->m_infoList});
    if (stays) ui->updateTableViewDataSource<UseToolCell>(ui->m_infoList, std::move(rows));
    else ui->setTableViewDataSource<UseToolCell>(ui->m_infoList, std::move(rows));
}
