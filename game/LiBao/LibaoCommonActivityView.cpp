// The gift packs' event: packs by the VIP level that each asks for, a tab for each.
#include <algorithm>
#include <map>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "LibaoCommonActivityView_ui.h"
#include "VipGroupListTagCell_ui.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/PackNotifications.h"
#include "game/LiBao/PackPages.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Lua_GoldAdCommonFirstView.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DynamicResourceController2.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

// Both the request to the server and the look-up of packs on sale use this type; they must agree,
// or isOnSale would compare packs of different kinds.
constexpr char kVipPacks[] = "66";
constexpr Size kTab{155, 56};
/// The page that shows now, counted from 0.
constexpr Notification MSG_CHANGE_FOCUS{"MSG_CHANGE_FOCUS"};

// Compares ids, not pointers: takePacks builds its own pack objects from the reply, so they are
// never the same objects as the controller's.
bool isOnSale(const GiftPack& pack) {
    return std::ranges::any_of(packs().getCurLiBaoMapInLua(kVipPacks),
                               [&](const GiftPackPtr& offer) { return offer->id == pack.id; });
}

// A pack with what its para7 says: "3;101" gives level 3 and the text key "101", while "3" alone
// leaves the key empty and the tab without a name.
struct VipPack {
    GiftPackPtr pack;
    int vipLevel = 1;
    std::string nameText;
    /// Within the player's reach, but no longer on sale: its button rests.
    bool m_canBuy = false;

    explicit VipPack(GiftPackPtr from) : pack(std::move(from)) {
        // Read through the member, because the parameter has been moved from by now.
        const auto fields = splitString(pack->para7, ";");
        vipLevel = Value(fields[0]).integer(1);
        if (fields.size() > 1) nameText = fields[1];
    }
};

// Entering the page sends a request; the reply goes through takePacks into allDataList, and a
// notification then has initTableView copy it to goldItemList, mark what can be bought and fill
// cards and tabs. Later notifications run the same path again and reuse the nodes.
class LibaoCommonActivityView : public PopupBaseView {
public:
    static std::shared_ptr<LibaoCommonActivityView> create();

    void onEnter() override;
    void takePacks(const Array& exchange);
    // 0 until the pages have been built.
    int getShownItem() const { return pages_ ? pages_->getShownItem() : 0; }

    std::shared_ptr<LibaoCommonActivityView_ui> ui;

private:
    static void checkGiftDown(const GiftPack& pack);
    static bool checkVip(const VipPack& pack);
    void initTableView();
    void initButtonTab();
    int startingPage() const;
    const VipPack* find(const std::string& id) const;

    /// As the server answered since the page shows; nothing before that.
    std::optional<std::vector<VipPack>> allDataList;
    /// What the cards and the tabs show.
    std::vector<VipPack> goldItemList;
    // The node tree owns these three; the pointers only refer into it. A null pages_ or tabs_
    // means that it still has to be built.
    Node* area_ = nullptr;
    PackPages* pages_ = nullptr;
    TableViewExt* tabs_ = nullptr;
};

const ScreenRows screens{
    {"LibaoCommonActivityView", creates<&LibaoCommonActivityView::create>, {}, Shown::Full, kSaleStays},
};

class GetGroupExchangeDataCmd : public LuaCommandBase {
public:
    // Held weakly, so a reply that comes after the page has gone neither keeps it alive nor
    // reaches into it.
    explicit GetGroupExchangeDataCmd(std::weak_ptr<LibaoCommonActivityView> page)
        : LuaCommandBase("exchange.info.showtype"), page_(std::move(page)) {
        putParam("showType", kVipPacks);
    }

protected:
    void onReply(const Dictionary& params) override {
        // The packs must be stored before the notification goes out, since initTableView returns
        // at once while allDataList is unset. The notification is sent even if the page is gone.
        if (const auto page = page_.lock()) page->takePacks(params.array("exchange"));
        CCSafeNotificationCenter::postNotification(kGroupPacksArrived);
    }

private:
    std::weak_ptr<LibaoCommonActivityView> page_;
};

// One tab, drawn by two sprites of which one is visible at a time. Only m_sp, the sprite of a tab
// that isn't shown, accepts a touch, so pressing the current tab does nothing.
class LibaoCommonPopupViewTabButton : public TableViewCell {
public:
    static std::shared_ptr<LibaoCommonPopupViewTabButton> create(PackPages& pages) {
        auto tab = std::make_shared<LibaoCommonPopupViewTabButton>();
        if (!VipGroupListTagCell_ui::create(*tab)) return nullptr;
        // Kept as a bare pointer: the pages have to outlive the tabs.
        tab->pages_ = &pages;
        tab->setSwallowsTouches(false);
        return tab;
    }
    void refresh(const std::string& name, bool isShown) {
        ui->m_Name->setString(name);
        setShown(isShown);
    }
    void onEnter() override {
        // Every tab hears the page number and compares it with its own: "2" lights tab 2 and puts
        // out the others. Data that isn't a number becomes -1, which is no page.
        CCSafeNotificationCenter::observe(this, MSG_CHANGE_FOCUS,
                                          [this](const Value& item) { setShown(item.integer(-1) == getIdx()); });
    }
    bool onTouchBegan(float x, float y) override { return ui->m_sp->isVisible() && isTouchInside(ui->m_sp, x, y); }
    /// Wherever the finger is let go.
    bool isTap(const Touch&) const override { return true; }
    // Turns the page, lights this tab at once and then tells the other tabs to go out. A page
    // change reported by the carousel sends the same message, so both ways keep the tabs in step.
    void onTap(float, float) override {
        pages_->moveTo(getIdx());
        setShown(true);
        CCSafeNotificationCenter::postNotification(MSG_CHANGE_FOCUS, std::to_string(getIdx()));
    }

    std::shared_ptr<VipGroupListTagCell_ui> ui;

private:
    void setShown(bool isShown) {
        ui->m_spDis->setVisible(isShown);
        ui->m_sp->setVisible(!isShown);
    }

    PackPages* pages_ = nullptr;
};

std::shared_ptr<LibaoCommonActivityView> LibaoCommonActivityView::create() {
    auto view = std::make_shared<LibaoCommonActivityView>();
    if (!LibaoCommonActivityView_ui::create(*view)) return nullptr;
    // Cards are drawn for a height; where there is less of it, everything shrinks.
    constexpr float kDesignHeight = 900;
    const Size room = view->ui->m_contentNode->getContentSize();
    // In a room of 640 by 720 the scale is 0.8 and the area 640 by 900; it covers 512 by 720 and
    // starts at x = 64. With 900 or more in height the scale stays 1 and the area takes the whole
    // room.
    const float scale = std::min(1.0F, room.height / kDesignHeight);
    const Size size{room.width, std::max(room.height, kDesignHeight)};
    const auto area = Node::create();
    area->setContentSize(size);
    area->setScale(scale);
    area->setPosition((room.width - size.width * scale) / 2, 0);
    view->area_ = area.get();
    view->ui->m_contentNode->addChild(area);
    Lua_GoldAdCommonFirstView::addTo(*area, {50, size.height - 100});
    return view;
}

void LibaoCommonActivityView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("9440416"));
    // Either notification may come first; initTableView checks by itself whether it has enough to
    // go on. Observing starts before the request is sent, so the reply can't be missed.
    CCSafeNotificationCenter::observe(this, {GOLDEXCHANGE_GROUP_LIST_CHANGE, kGroupPacksArrived},
                                      [this] { initTableView(); });
    // A page that is entered again waits for a new reply instead of showing the old one.
    atExit([this] { allDataList.reset(); });
    std::make_shared<GetGroupExchangeDataCmd>(std::static_pointer_cast<LibaoCommonActivityView>(shared_from_this()))
        ->send();
}

// The map drops repeated ids, the last record winning, and records without an id are left out. It
// also orders the packs by id as text, and the stable sort keeps that order among packs of one VIP
// level.
void LibaoCommonActivityView::takePacks(const Array& exchange) {
    std::map<std::string, GiftPackPtr> byId;
    for (const Dictionary& record : exchange.records()) {
        auto pack = std::make_shared<const GiftPack>(record);
        if (!pack->id.empty()) byId[pack->id] = std::move(pack);
    }
    // Set even when the reply holds no packs: an empty list means that the server has answered, no
    // value means that it hasn't.
    allDataList.emplace();
    for (const auto& [id, pack] : byId) {
        allDataList->emplace_back(pack);
        checkGiftDown(*pack);
    }
    std::stable_sort(allDataList->begin(), allDataList->end(),
                     [](const VipPack& a, const VipPack& b) { return a.vipLevel < b.vipLevel; });
}

/// The cards show the art as soon as it is there.
void LibaoCommonActivityView::checkGiftDown(const GiftPack& pack) {
    constexpr int kGiftPackArt = 3;
    const auto name = files::safeName(pack.popup_image);
    // Art whose name is refused or whose files are already in place isn't asked for.
    if (!name || LiBaoController::checkGiftFilesOk(*name, pack.md5, pack.type)) return;
    DynamicResourceController2::luaUpdateNewResource(*name, pack.md5, kGiftPackArt);
}

// Can run many times. It does nothing until the reply is in and the controller has its packs;
// otherwise packs within reach would be marked as sold out too early.
void LibaoCommonActivityView::initTableView() {
    if (!allDataList) return;
    // The packs are on sale but haven't arrived yet.
    if (packs().checkHasGoldItemByShowType(kVipPacks) && packs().getCurLiBaoMapInLua(kVipPacks).empty()) return;
    const int level = GlobalDataCtr::getPlayerVipLevel();
    GiftPacks list;
    // A fresh copy each time, because the marks below depend on the player's level and the sale at
    // this moment.
    goldItemList = *allDataList;
    for (VipPack& entry : goldItemList) {
        // A higher level's button leads to the way there.
        entry.m_canBuy = entry.vipLevel > level || isOnSale(*entry.pack);
        list.push_back(entry.pack);
    }

    // Built once. The callbacks outlive this call, so they look entries up by id each time: the
    // next run replaces goldItemList, and a kept entry would be out of date.
    if (!pages_) {
        const Size size = area_->getContentSize();
        const auto pages = PackPages::create({
            .size = size,
            .create =
                [this, size](const GiftPackPtr& pack, int) {
                    const VipPack* entry = find(pack->id);
                    return LibaoCommonView::create({.itemData = pack,
                                                    .showType = LibaoCommonView::kInCarousel,
                                                    .viewSize = size,
                                                    .m_canBuy = entry && entry->m_canBuy,
                                                    .m_buyCheck = [this](const GiftPack& wanted) {
                                                        // A pack that has left the list meanwhile can't be
                                                        // bought.
                                                        const VipPack* offer = find(wanted.id);
                                                        return offer && checkVip(*offer);
                                                    }});
                },
            .refresh =
                [this](TableViewCell& page, const GiftPackPtr& pack, int) {
                    const VipPack* entry = find(pack->id);
                    static_cast<LibaoCommonView&>(page).refresh(pack, entry && entry->m_canBuy);
                },
            .shown =
                [](const GiftPackPtr&, int item) {
                    CCSafeNotificationCenter::postNotification(MSG_CHANGE_FOCUS, std::to_string(item));
                },
        });
        // Has to be set before initButtonTab, whose tabs take a reference to the pages.
        pages_ = pages.get();
        area_->addChild(pages);
    }
    // Comes before the tabs, which ask for the shown page when they are drawn.
    pages_->show(std::move(list), startingPage());
    initButtonTab();
}

// The result points into goldItemList and holds only until initTableView assigns it again. Null
// when no entry has the id.
const VipPack* LibaoCommonActivityView::find(const std::string& id) const {
    const auto entry = std::find_if(goldItemList.begin(), goldItemList.end(),
                                    [&](const VipPack& other) { return other.pack->id == id; });
    return entry == goldItemList.end() ? nullptr : &*entry;
}

/// The best pack that the player may buy now, or the next one above his level.
int LibaoCommonActivityView::startingPage() const {
    const int level = GlobalDataCtr::getPlayerVipLevel();
    int page = 0;
    // From the highest level down. With levels 1, 3, 6 and 8 and a player of level 4, page first
    // becomes 3, then 2; if the pack of level 3 is on sale, 1 is returned, and if neither lower
    // pack is, 2 remains. An empty list gives 0.
    for (int i = static_cast<int>(goldItemList.size()) - 1; i >= 0; --i) {
        const VipPack& entry = goldItemList[i];
        // Must be tested before m_canBuy, which is also true for packs above the player's level.
        if (entry.vipLevel > level) {
            page = i;
        } else if (entry.m_canBuy) {
            return i;
        }
    }
    return page;
}

// Refuses the purchase whenever it asks a question, even if the player agrees: that only opens the
// items that help. The level comes first, so a player who lacks both level and active VIP time is
// asked about the level.
bool LibaoCommonActivityView::checkVip(const VipPack& pack) {
    const auto offer = [](const char* question, const char* items, const char* title) {
        // The dialog answers after this call has returned, hence the copies; the pointers are to
        // string literals, which last.
        YesNoDialog::show(getLang(question), [=] {
            openFull("UseToolView", {items, Dictionary(), title});
        }).showCancelButton();
        return false;
    };
    if (GlobalDataCtr::getPlayerVipLevel() < pack.vipLevel) return offer("9440305", USE_TOOL_VIP_PIC, "103002");
    // VIP time that ends in this very second still counts.
    if (GlobalDataCtr::getPlayerVipEndTime() < getWorldTime()) return offer("9440306", USE_TOOL_VIP_ACTIVITY, "103004");
    return true;
}

// Follows each change of goldItemList, so that the number of cells matches the entries they index.
// Scrolling is on from the fifth tab.
void LibaoCommonActivityView::initButtonTab() {
    constexpr int kTabsInView = 4;
    const int count = static_cast<int>(goldItemList.size());
    if (tabs_) {
        tabs_->resetListByNumChange(count);
        tabs_->setTouchEnabled(count > kTabsInView);
        return;
    }
    TableViewExt::Param param;
    param.cellSize = kTab;
    param.cellNum = count;
    param.cells<LibaoCommonPopupViewTabButton>(
        [this](LibaoCommonPopupViewTabButton& tab, int idx) {
            // An empty key gives an empty name without a look-up.
            const std::string& name = goldItemList[idx].nameText;
            tab.refresh(name.empty() ? "" : getLang(name), idx == getShownItem());
        },
        [this] { return LibaoCommonPopupViewTabButton::create(*pages_); });
    tabs_ = TableViewExt::addTo(*ui->m_tagListNode, std::move(param), "m_tabList");
    tabs_->setTouchEnabled(count > kTabsInView);
}

}  // namespace
