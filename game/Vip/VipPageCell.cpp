/*
 * Fills one page with the privileges of its level and keeps its vertical scrolling apart from the
 * turning of pages. refresh() takes the list from privilegesOf(), puts the store entry on top and
 * sets the others in pairs, then hands the rows to the scroll area. The store entry runs a small
 * exchange of its own: it asks for payment, sends the activation through VipStoreController and
 * waits for a message about the goods before it opens the store. The scroll area decides once per
 * touch whether a drag belongs to it.
 */
#include "game/Vip/VipPageCell.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "VipDetailCell_ui.h"
#include "VipDetailStoreCell_ui.h"
#include "engine/Action.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Vip/VipPrivileges.h"
#include "game/Vip/VipStoreController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/Particles.h"
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

class VipDetailCell : public Layer {
public:
    static std::shared_ptr<VipDetailCell> create(const VipPrivilege& privilege, int page);

    /// The treasure wheel of the level.
    void onClickTouchBtn() const {
        openFull("VipTreasureBoxView",
                 {Dictionary{
                     {"vipIndex", page_}, {"vipLevel", GlobalDataCtr::getPlayerVipLevel()}, {"vipDes", description_}}},
                 {.needLayout = false});
    }

    std::shared_ptr<VipDetailCell_ui> ui;

private:
    int page_ = 0;
    std::string description_;
};

// Returns null when the layout can't be built; refresh() then leaves the entry out. A gift box has
// its own colours, background, button and particles, and these take precedence over the marks for
// new and raised.
std::shared_ptr<VipDetailCell> VipDetailCell::create(const VipPrivilege& privilege, int page) {
    constexpr Color3 kDescription{214, 144, 80}, kNew{255, 255, 0}, kGift{252, 179, 9}, kGiftValue{139, 185, 2};
    auto cell = std::make_shared<VipDetailCell>();
    if (!VipDetailCell_ui::create(*cell)) return nullptr;
    cell->page_ = page;
    cell->description_ = privilege.description;
    const VipDetailCell_ui& ui = *cell->ui;
    const bool isGift = privilege.isGiftBox();
    if (const auto icon = privilege.icon.empty() ? nullptr : CCLoadSprite::createSprite(privilege.icon)) {
        constexpr float kWidest = 80;
        // Wide icons shrink to 80 and smaller ones keep their size: a width of 100 gives a scale
        // of 0.8, a width of 60 stays at 1.
        icon->setScale(std::min(1.0F, kWidest / icon->getContentSize().width));
        ui.m_picNode->addChild(icon);
    }
    ui.m_desText->setString(getLang(privilege.description));
    ui.m_desText->setColor(isGift ? kGift : kDescription);
    ui.m_valueText->setString(privilege.value);
    if (isGift) ui.m_valueText->setColor(kGiftValue);
    else if (privilege.isNew) ui.m_valueText->setColor(kNew);
    ui.m_upFlag->setVisible(privilege.isRaised && !isGift);
    ui.m_giftBoxBg->setVisible(isGift);
    ui.m_touchBtn->setVisible(isGift);
    if (isGift) addParticles(*ui.m_parNode, "PocketNotice_", 4);
    return cell;
}

/// Opens the SVIP store, the first time for store points.
class VipDetailCell_store : public Layer {
public:
    static std::shared_ptr<VipDetailCell_store> create() {
        auto cell = std::make_shared<VipDetailCell_store>();
        return VipDetailStoreCell_ui::create(*cell) ? cell : nullptr;
    }

    void onEnter() override;
    // Leaving the scene ends the wait, otherwise the waiting display would stay up with nobody
    // left to remove it.
    void onExit() override { endWaiting(); }
    void onClickTouchBtn();

    std::shared_ptr<VipDetailStoreCell_ui> ui;

private:
    static constexpr int kNeededSvip = 10;

    static bool isActive() { return GlobalData::playerInfo().svipShopLevel() > 0; }
    static bool isAllowed() { return GlobalData::playerInfo().SVIPLevel() >= kNeededSvip; }
    // The title for an open store needs both the level and the activation; in the other cases the
    // button carries the second title.
    void showWay() { ui->m_touchBtn->setTitle(getLang(isAllowed() && isActive() ? "105850" : "190054")); }
    void onReceiveInfo(bool isSuccess);
    void activate();
    // Called on success, refusal, timeout and exit. The exchange clears the flag as it reads it,
    // so the waiting display is removed once for the one time it was shown, and stopping the
    // actions drops the pending timer.
    void endWaiting() {
        stopAllActions();
        if (std::exchange(isOpening_, false)) GameController::removeWaitInterface();
    }

    /// The player waits for the store that he has just paid for.
    bool isOpening_ = false;
};

void VipDetailCell_store::onEnter() {
    showWay();
    // The message serves two senders: the arrival of the goods, and the refusal that
    // VipStoreController posts with false.
    CCSafeNotificationCenter::observe(this, ToolController::RetGetSellItemMsg,
                                      [this](const Value& isSuccess) { onReceiveInfo(isSuccess.boolean()); });
}

// An active store opens at once, even if the SVIP level is below 10. Without activation the level
// is checked first, and only then is the player asked for the points.
void VipDetailCell_store::onClickTouchBtn() {
    if (isActive()) {
        openFull("VipStoreView");
    } else if (!isAllowed()) {
        CCCommonUtilsForLua::flyHint(getLang("9400867"));
    } else {
        // Cost and state are passed as functions, so they can be read anew while the question is
        // open instead of being fixed at the tap.
        askToPay(this, {.text = [] { return getLang("9400869", VipStoreController::activationCost()); },
                        .price = [] { return VipStoreController::activationCost(); },
                        .holds = [] { return !isActive(); },
                        .pay = tied(this, [this](int) { activate(); }),
                        .canCancel = true});
    }
}

void VipDetailCell_store::activate() {
    // Checks again at payment. Only points above the highest SVIP level count, so a player can
    // hold many SVIP points and still be turned away here.
    if (VipStoreController::storePoints() < VipStoreController::activationCost())
        return CCCommonUtilsForLua::flyHint(getLang("9400885"));
    constexpr float kLongest = 12;
    // Flag, display and timer are set up before the request goes out, so that an answer finds the
    // wait in place.
    isOpening_ = true;
    GameController::showWaitInterface();
    // The host may keep the goods back without a word.
    runAction(actions::sequence({actions::delay(kLongest), actions::call([this] { endWaiting(); })}));
    VipStoreController::activeSvipShip();
}

/// The goods also arrive for others: the store is open once the request was granted.
void VipDetailCell_store::onReceiveInfo(bool isSuccess) {
    // The title is refreshed on every message, also when this cell is not waiting.
    showWay();
    if (!isSuccess) endWaiting();
    // Goods that arrive for another reason end here. So does a success while the store is still
    // inactive: the wait then goes on until a later message or the timer.
    if (!isOpening_ || !isActive()) return;
    endWaiting();
    openFull("VipStoreView");
}

/// A page's content scrolls up and down; a drag across turns the page. How a drag begins decides.
class PageArea : public ScrollView {
public:
    // The direction is forgotten with each new touch. The scroll view is told of the beginning in
    // any case, since it is not yet known whether the drag will be its own.
    bool touchBegan(const Touch& touch) override {
        drag_ = Drag::None;
        return ScrollView::touchBegan(touch);
    }
    void touchMoved(const Touch& touch) override {
        if (drag_ == Drag::None) {
            if (touch.isWithin(Touch::tremble())) return;
            // Decided once, after the finger has left the tremble range, and kept until the next
            // touch. Equal ways count as up and down. A drag across is not passed on to the scroll
            // view, so the content stands still while the page turns.
            drag_ = std::fabs(touch.way().x) > std::fabs(touch.way().y) ? Drag::Across : Drag::Along;
            // The page stays, also when it has nothing to scroll.
            if (drag_ == Drag::Along) Director::getInstance().touches().takeOver(touch.id, *this);
        }
        if (drag_ == Drag::Along) ScrollView::touchMoved(touch);
    }

private:
    enum class Drag : std::uint8_t { None, Across, Along };

    Drag drag_ = Drag::None;
};

}  // namespace

// The cell owns the area as its child, and area_ only points to it. The area is as large as the
// cell and stays empty until refresh().
std::shared_ptr<VipPageCell> VipPageCell::create(Size size) {
    auto cell = std::make_shared<VipPageCell>();
    cell->setContentSize(size);
    const auto area = std::make_shared<PageArea>();
    area->setName("m_pageList");
    area->setViewSize(size);
    area->setDirection(Direction::Vertical);
    cell->area_ = area.get();
    cell->addChild(area);
    return cell;
}

// Lays out the page's entries in rows 110 high. `half` is a row that still lacks its second entry:
// five entries give three rows, the last with one.
void VipPageCell::refresh(int page) {
    constexpr float kRow = 110, kMargin = 10;
    const float width = area_->getViewSize().width;
    std::vector<NodePtr> rows;
    NodePtr half;
    for (const VipPrivilege& privilege : privilegesOf(page)) {
        if (privilege.isStore()) {
            const NodePtr store = isFunOpenByKey("svip_shop") ? VipDetailCell_store::create() : nullptr;
            // The store goes to the top wherever the configuration lists it, in a row of its own,
            // and leaves a half-filled pair untouched. With the function closed it gets no row.
            if (store) rows.insert(rows.begin(), store);
            continue;
        }
        const NodePtr cell = VipDetailCell::create(privilege, page);
        if (!cell) continue;
        cell->setName(privilege.key);
        // Two stand side by side.
        cell->setPositionX(half ? width / 2 : kMargin);
        if (half) {
            half->addChild(cell);
            // Only the marker for an open row is cleared; the row itself is already held in
            // `rows`.
            half = nullptr;
        } else {
            half = Node::create();
            half->setContentSize(width, kRow);
            half->addChild(cell);
            rows.push_back(half);
        }
    }
    stackRows(*area_, rows);
    // Has to follow the stacking, because the rows decide the height that is compared.
    setScrollViewEnabled(true);
}

void VipPageCell::setScrollViewEnabled(bool isEnabled) {
    // Content 330 high in a view of 400 can't be dragged, whatever the caller asks for.
    area_->setDragEnabled(isEnabled && area_->getScrollSize().height > area_->getViewSize().height);
}
