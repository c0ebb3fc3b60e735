// Gives another player flowers, or throws eggs at him.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "GiveFlowerView_lua_ui.h"
#include "UseToolCell_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/player/FlowerParts.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/ItemRow.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FaqHelper.h"
#include "host/Flowers.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

/// The host's number for a count that is chosen for this screen.
constexpr std::string_view kForFlowers = "23";
constexpr int kFlowerItems = 28;

}  // namespace

// Shows the other player's head and flowers, and a list of the items of one kind, flowers or eggs,
// that can be given to him. The cells of the list do the giving: they come back through send(),
// which adds the uid and the server that the view was opened with.
class GiveFlowerView : public PopupBaseView {
public:
    static std::shared_ptr<GiveFlowerView> create(const std::string& uid, const std::string& name,
                                                  const std::string& abbr, const std::string& pic, int picVer,
                                                  int flowerNum, int serverId);

    void onEnter() override;
    void onRecordBtnClick() { openDialog("FlowerRecordView", {lord_.uid}); }
    void onFlowerBtnClick() { show(Kind::Flowers); }
    void onEggBtnClick() { show(Kind::Eggs); }
    void onLobbingBtnClick() { canvass_->press(); }
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45238"); }

    // Fills the list for the chosen kind. With fromTop the list gets a new data source; without it
    // the present one is updated, which suits a change of counts while the player is looking at
    // the rows.
    void updateInfo(bool fromTop);
    /// False when nothing goes out.
    bool send(int itemId, int count, bool buys) const;

    std::shared_ptr<GiveFlowerView_lua_ui> ui;

private:
    /// As an item's "type2" says.
    enum class Kind : int { Flowers = 1, Eggs = 2 };

    bool isOffered(const ToolInfo& tool) const;
    void show(Kind kind);
    void updateUseInfo() const;

    FlowerLord lord_;
    int serverId_ = 0;
    Kind m_type = Kind::Flowers;
    // Kept alive as a child of this view, which create() adds; the pointer only lets the button's
    // handler reach it.
    FlowerCanvass* canvass_ = nullptr;
};

// The pointer back to the view doesn't own it. Rows are made by the view for its own list.
struct FlowerToolRow {
    int itemId;
    GiveFlowerView* view;
};

// Offers one item for use or for purchase. The waiting sign belongs to the cell but stands over
// the whole list, so the cell has to remove it on an answer, after a time limit, on being filled
// again and on leaving the scene.
class FlowerToolCell : public TableViewCell {
public:
    void refreshCell(const FlowerToolRow& data) {
        constexpr float kIcon = 90;
        // Kept because the presses and the messages that come later need to know which item the
        // cell shows at that time.
        row_ = data;
        waiting_.remove();
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(data.itemId);
        const ItemRow row(*ui);
        row.show(tool, kIcon);
        // Use goes before purchase: a purchase is offered only when none is left.
        if (tool.getCNT() > 0) row.offerUse();
        else row.offerBuy();
    }
    void onEnter() override;
    void onClickUseBtn();
    void onClickBuyBtn();

    std::shared_ptr<UseToolCell_lua_ui> ui;

private:
    void give(const FlowerToolRow& row, int count, bool buys);

    FlowerToolRow row_{};
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{{"GiveFlowerView",
                          creates<&GiveFlowerView::create>,
                          {"700100038", "Maren", "", "head_02", 0, 5130, 12},
                          Shown::Full}};

}  // namespace

std::shared_ptr<GiveFlowerView> GiveFlowerView::create(const std::string& uid, const std::string& name,
                                                       const std::string& abbr, const std::string& pic, int picVer,
                                                       int flowerNum, int serverId) {
    auto view = std::make_shared<GiveFlowerView>();
    if (!GiveFlowerView_lua_ui::create(*view)) return nullptr;
    // An uploaded picture counts only beside one of the game's.
    view->lord_ = {uid, name, abbr, pic, pic.empty() ? 0 : picVer, flowerNum};
    view->serverId_ = serverId;
    view->setTitleName(getLang("164241"));
    const auto& ui = view->ui;
    if (!isFunOpenByKey("throw_egg")) {
        ui->m_otherNode->setVisible(false);
        const Size list = ui->m_infoList->getViewSize();
        // With eggs switched off their part of the screen is hidden, and the list grows by a
        // height that depends on the device.
        ui->m_infoList->setViewSize({list.width, list.height + sized(90, 220)});
    }
    FlowerHead(*ui).show(view->lord_);
    const auto canvass = FlowerCanvass::create(ui->m_lobbingBtn, view->lord_);
    view->canvass_ = canvass.get();
    // From here on the view shares ownership. Without this the canvass would end with the local
    // pointer, and canvass_ would point at nothing.
    view->addChild(canvass);
    Flowers::getFlowerToolLimit(uid);
    return view;
}

void GiveFlowerView::onEnter() {
    // The message has two uses. Whatever it carries, the list and the limits are read again, but
    // the count beside the head changes only when a text comes, such as "120".
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this](const Value& flowers) {
        // A text is the other player's count, a number an item.
        if (flowers.isText()) FlowerHead(*ui).showFlowers(flowers.integer());
        updateInfo(false);
        updateUseInfo();
    });
    CCSafeNotificationCenter::observe(this, MSG_FLOWER_LIMIT_UPDATE, [this] {
        FlowerHead(*ui).showFlowers(Flowers::otherFlowerNum());
        // New limits start the list from the top, unlike the message above, which leaves the
        // player where he is.
        updateInfo(true);
        updateUseInfo();
    });
    UIComponent::showPopupView(HudMode::WithGold);
    updateInfo(false);
    updateUseInfo();
}

/// What is sold from the castle's level on, and what isn't sold while there is some.
bool GiveFlowerView::isOffered(const ToolInfo& tool) const {
    // The type must match the chosen tab, so flowers and eggs never stand in one list.
    if (tool.type2() != static_cast<int>(m_type)) return false;
    // An item with a price of 50 and a level of 10 is hidden at castle level 9 and shown at 10,
    // even when the player has none. One with a price of 0 depends on the count alone.
    return tool.price() > 0 ? tool.limitLv() <= FunBuildController::getMainCityLv() : tool.getCNT() > 0;
}

void GiveFlowerView::show(Kind kind) {
    // Without this a call for the kind already shown would throw the list back to its top.
    if (m_type == kind) return;
    m_type = kind;
    updateInfo(true);
    updateUseInfo();
}

void GiveFlowerView::updateInfo(bool fromTop) {
    // The button of the chosen kind is disabled, which marks it as chosen and leaves only the
    // other one to press.
    ui->m_flowerBtn->setEnabled(m_type != Kind::Flowers);
    ui->m_eggBtn->setEnabled(m_type != Kind::Eggs);
    std::vector<FlowerToolRow> rows;
    for (const Value& id : ToolController::typeTools(kFlowerItems)) {
        if (isOffered(ToolController::getToolInfoByIdForLua(id.integer()))) rows.push_back({id.integer(), this});
    }
    if (fromTop) ui->setTableViewDataSource<FlowerToolCell>(ui->m_infoList, std::move(rows));
    else ui->updateTableViewDataSource<FlowerToolCell>(ui->m_infoList, std::move(rows));
}

void GiveFlowerView::updateUseInfo() const {
    const bool isFlower = m_type == Kind::Flowers;
    const int most = isFlower ? Flowers::maxSendFlower() : Flowers::maxSendEgg();
    // With a limit of 20 and 5 used, 15 are left and the label reads "15/20". Flowers and eggs
    // have separate limits and counters.
    const int left = most - (isFlower ? Flowers::curUseFlower() : Flowers::curUseEgg());
    // A limit of 0 leaves the label empty instead of showing "0/0".
    ui->m_info2Label->setString(
        most > 0 ? getLang(isFlower ? "164302" : "164304", std::to_string(left) + "/" + std::to_string(most)) : "");
}

void FlowerToolCell::onEnter() {
    CCSafeNotificationCenter::observe(this, MAG_TOOLNUMSELVIEW_CALLBACK, [this](const Value& answer) {
        const Dictionary chosen = answer.dictionary();
        // Each cell in the scene hears the answer of the number picker, so the item id picks out
        // the one it is meant for. An answer without "num" gives nothing.
        if (chosen.integer("itemId") == row_.itemId && chosen.has("num")) give(row_, chosen.integer("num"), false);
    });
    CCSafeNotificationCenter::observe(this, kAddWaitInterface, [this] { waiting_.show(row_.view->ui->m_infoList); });
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { waiting_.remove(); });
    // The sign stands over the list, which may go on without this row.
    atExit([this] { waiting_.remove(); });
}

void FlowerToolCell::onClickUseBtn() {
    waiting_.remove();
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(row_.itemId);
    // With exactly one in stock there is no number to choose, so it is given without the picker.
    if (tool.getCNT() == 1) return give(row_, 1, false);
    openHostCountPicker(row_.itemId, kForFlowers);
    if (tool.getCNT() > 0) return;
    if (tool.price() > 0) ItemRow(*ui).offerBuy();
    else CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
}

void FlowerToolCell::onClickBuyBtn() {
    // While the sign stands a purchase may still be on its way, and a second press must not start
    // another.
    if (waiting_) return;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(row_.itemId);
    askToBuy(tool, ui->m_picNode, affordable(GlobalData::playerInfo().gold(), tool.price()),
             tied(row_.view, [cell = ref(this), row = row_](int count) {
                 CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
                 cell->give(row, count, true);
             }));
}

/// The cell may show another item by the "yes".
void FlowerToolCell::give(const FlowerToolRow& row, int count, bool buys) {
    // A host may answer at once, or refuse without a word.
    constexpr float kLongestWait = 3;
    // Shown before sending, because an answer during send() has to find the sign in order to
    // remove it.
    waiting_.show(row.view->ui->m_infoList);
    // If nothing goes out no answer will come, so the sign leaves at once. Otherwise the timer is
    // the last resort for a host that stays silent.
    if (row.view->send(row.itemId, count, buys)) scheduleOnce([this] { waiting_.remove(); }, kLongestWait);
    else waiting_.remove();
}

bool GiveFlowerView::send(int itemId, int count, bool buys) const {
    return Flowers::useFlowerTool(lord_.uid, serverId_, itemId, count, buys);
}
