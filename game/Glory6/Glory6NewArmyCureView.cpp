// Where weakened soldiers of the new army wait, and are cured for resources, time or gold.
#include <algorithm>
#include <memory>
#include <string>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "Glory6NewArmyCureView_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6NewArmyCureCell.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/TroopPrice.h"
#include "game/command/NewArmyCommands.h"
#include "game/controller/QueueController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/TipsView.h"
#include "host/YesNoDialog.h"

// Shows the weakened troops in a list, the price of curing those picked, and the two ways to pay.
// The picks live in the glory manager: rows write them there, and this page reads them again for
// the price, the buttons and the command. List changes go through refreshView, while changes of
// picks or resources go through refreshCureNum alone. Both cure buttons pass canCure before
// anything is sent.
class Glory6NewArmyCureView : public PopupBaseView {
public:
    static std::shared_ptr<Glory6NewArmyCureView> create(int buildingId);

    void onHealthClick();
    void onInstantClick();
    void onSelectClick();
    void onAllClick() { onSelectClick(); }
    void onTipBtnClick() { TipsView::show(getLang("5000105")); }
    void onClickWoodIcon() { getMore(WorldResourceType::Wood); }
    void onClickFoodIcon() { getMore(WorldResourceType::Food); }
    void onClickIronIcon() { getMore(WorldResourceType::Iron); }
    void onClickStoneIcon() { getMore(WorldResourceType::Stone); }
    void onClickItemIcon() { openDialog("ItemGetMethodView", {kFineIron}); }

    void onEnter() override;
    // The touch is claimed only over a cost that is short, so onTouchEnded follows only for
    // touches that began on one.
    bool onTouchBegan(float x, float y) override { return wayToMore(x, y) != nullptr; }
    /// The finger chooses where it is let go.
    void onTouchEnded(float x, float y) override {
        // Looked up afresh at release: a finger that slid from short wood to short iron opens the
        // iron, and one let go elsewhere opens nothing.
        if (const Way way = wayToMore(x, y)) (this->*way)();
    }

    std::shared_ptr<Glory6NewArmyCureView_ui> ui;

private:
    using Way = void (Glory6NewArmyCureView::*)();
    /// Where the cost at this place comes from; nothing beside those that are short.
    Way wayToMore(float x, float y) const;
    // Takes an int, since the same tool view serves all four basic resources; fine iron has its
    // own dialog in onClickItemIcon.
    static void getMore(int resource) { openFull("UseResToolView", {resource}); }
    /// The troops picked for the cure, as "id;count" pairs with "|" between them.
    static std::string picked();
    static std::int64_t pickedCount();

    void refreshView();
    void refreshCureNum();
    /// False, with a word to the player, while a cure runs or fine iron is short.
    static bool canCure();
    void askForMissing();
};

namespace {

const ScreenRows screens{
    {"Glory6NewArmyCureView",
     creates<&Glory6NewArmyCureView::create>,
     {451000001},
     Shown::Full,
     "onSubClick: nobody is picked yet"},
};

/// The same soldiers aren't paid for in two ways.
void sendCure(const std::string& armys, CureType type) {
    std::make_shared<Glory6CureWeaknessCmd>(armys, type)->send({.about = "cure " + armys});
}

}  // namespace

std::shared_ptr<Glory6NewArmyCureView> Glory6NewArmyCureView::create(int buildingId) {
    auto view = std::make_shared<Glory6NewArmyCureView>();
    if (!Glory6NewArmyCureView_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->ui->m_bgNode->getPositionY());
    const FunBuildInfo building = FunBuildController::getFunbuildForLua(buildingId);
    view->setTitleName(getLang(building.name()) + " " + getLang("102272", building.level()));
    return view;
}

void Glory6NewArmyCureView::onEnter() {
    CCSafeNotificationCenter::observe(this, {ARMY_NUM_CHANGE, MSG_QUEUE_REMOVE, MSG_QUEUE_ADD},
                                      [this] { refreshView(); });
    // Rows announce CURE_NUM_CHANGE while setData fills them, so this must not lead to
    // refreshView, which would hand the table its rows again and start the round anew.
    CCSafeNotificationCenter::observe(this, {CURE_NUM_CHANGE, MSG_CITY_RESOURCES_UPDATE}, [this] { refreshCureNum(); });
    // Sending the command leaves the page open; it is this notice that closes it.
    CCSafeNotificationCenter::observe(this, kCureBegun, [this] { PopupViewController::removePopupView(this); });
    // The price rises when a bonus ends.
    scheduleInScene([this](float) { refreshCureNum(); }, 1);
    refreshView();
}

void Glory6NewArmyCureView::refreshView() {
    const auto rows = glory().getWeakListData();
    const std::int64_t capacity = Glory6Manager::getCureCapacity(), total = glory().getWeakTotalNum();
    ui->m_troopText->setString(getLang("5000078") + CC_CMDITOA(total) + "/" + CC_CMDITOA(capacity));
    // True when nobody is weakened or the capacity is zero: in both cases there is nothing to
    // select.
    if (std::min(total, capacity) == 0) {
        ui->m_selectBtn->setEnabled(false);
        ui->m_allBtn->setEnabled(false);
    }
    ui->m_noJnjureTxt->setVisible(rows.empty());
    ui->updateTableViewDataSource<Glory6NewArmyCureCell>(ui->m_listContainer, rows);
    // The picks may differ after the list changed, so the costs and the cure buttons are brought
    // up to date last.
    refreshCureNum();
}

void Glory6NewArmyCureView::refreshCureNum() {
    constexpr Color3 kShort = colors::kRed, kEnough = colors::kWhite;
    struct Row {
        Label *need, *held;
        Node* add;
    };
    const Row wood{ui->m_woodText, ui->m_woodLabel, ui->m_woodAddNode},
        stone{ui->m_stoneText, ui->m_stoneLabel, ui->m_stoneAddNode},
        iron{ui->m_ironText, ui->m_ironLabel, ui->m_ironAddNode},
        food{ui->m_foodText, ui->m_foodLabel, ui->m_foodAddNode},
        item{ui->m_itemText, ui->m_itemLabel, ui->m_itemAddNode};
    // An exact match is enough: need 500 with 500 held stays white, need 501 turns red and shows
    // the add node. That node's visibility is also what wayToMore reads, so it decides which costs
    // react to touch.
    const auto show = [&](const Row& row, double need, double held) {
        const bool isShort = need > held;
        row.need->setString(CC_ITOA_K(need));
        row.need->setColor(isShort ? kShort : kEnough);
        row.held->setString("/" + CC_ITOA_K(held));
        row.add->setVisible(isShort);
    };
    const TroopPrice price = TroopPrice::ofCure();
    // Matched by index with price.resources, so the order wood, stone, iron, food must stay the
    // same as there, and that list may not grow past these four.
    const Row* rows[] = {&wood, &stone, &iron, &food};
    for (std::size_t i = 0; i < price.resources.size(); ++i)
        show(*rows[i], price.resources[i].asked, price.resources[i].held);
    show(item, static_cast<double>(price.fineIron), static_cast<double>(price.fineIronHeld));
    ui->m_timeText->setString(format_time(price.seconds));
    ui->m_goldText->setString(price.goldForAll());
    ui->m_healthBtn->setEnabled(pickedCount() > 0);
    ui->m_instantBtn->setEnabled(pickedCount() > 0);
}

// Returns a pointer to the click handler instead of calling it, so one lookup serves both the
// touch test and the action. The first cost whose add node is visible and whose area holds the
// point wins.
Glory6NewArmyCureView::Way Glory6NewArmyCureView::wayToMore(float x, float y) const {
    struct Cost {
        Node *area, *add;
        Way way;
    };
    using View = Glory6NewArmyCureView;
    for (const Cost& cost : {Cost{ui->m_woodTouchNode, ui->m_woodAddNode, &View::onClickWoodIcon},
                             Cost{ui->m_foodTouchNode, ui->m_foodAddNode, &View::onClickFoodIcon},
                             Cost{ui->m_ironTouchNode, ui->m_ironAddNode, &View::onClickIronIcon},
                             Cost{ui->m_stoneTouchNode, ui->m_stoneAddNode, &View::onClickStoneIcon},
                             Cost{ui->m_itemTouchNode, ui->m_itemAddNode, &View::onClickItemIcon}}) {
        if (cost.add->isVisible() && isTouchInside(cost.area, x, y)) return cost.way;
    }
    return nullptr;
}

// Picks of 20, 0 and 5 for ids a, b and c give "a;20|c;5": kinds with nothing picked are left out,
// and the bar goes in only before a later pair. The result is empty when nobody is picked. It
// relies on each listed id having an entry in weakArmy.
std::string Glory6NewArmyCureView::picked() {
    std::string armys;
    for (const std::string& id : glory().getWeakListData()) {
        const std::int64_t count = glory().weakArmy(id)->picked();
        if (count > 0) armys += (armys.empty() ? "" : "|") + id + ";" + std::to_string(count);
    }
    return armys;
}

std::int64_t Glory6NewArmyCureView::pickedCount() {
    std::int64_t total = 0;
    for (const std::string& id : glory().getWeakListData()) total += glory().weakArmy(id)->picked();
    return total;
}

void Glory6NewArmyCureView::onSelectClick() {
    if (glory().getWeakListData().empty()) return;
    // The visible tick is the state of the switch: hidden means this click selects, shown means it
    // clears.
    const bool all = !ui->m_yesSprite->isVisible();
    ui->m_yesSprite->setVisible(all);
    glory().getCureSoilderWeakNum(all);
    // The manager's picks were changed behind the rows, so the rows have to be filled again to
    // show them.
    refreshView();
}

// Checks in order: a cure still running, then fine iron, then whether anyone is picked. The last
// case returns false without a message, as the buttons are disabled at zero anyway. A queue whose
// finish time has been reached no longer blocks.
bool Glory6NewArmyCureView::canCure() {
    const QueueInfo queue = QueueController::allQueuesInfo(TYPE_NEWARMY_CURE);
    if (queue && queue.finishTime() > queue.getTime()) {
        CCCommonUtilsForLua::flyText(getLang("102152"));
        return false;
    }
    if (TroopPrice::ofCure().hasFineIron()) return pickedCount() > 0;
    YesNoDialog::show(getLang("5000090"), [] {
        openDialog("ItemGetMethodView", {kFineIron});
    }).setYesButtonTitle("105086");
    return false;
}

void Glory6NewArmyCureView::onHealthClick() {
    if (!canCure()) return;
    // With nothing missing the command goes out at once and no gold is involved; otherwise the
    // player is asked first.
    if (TroopPrice::ofCure().missing().isEmpty()) sendCure(picked(), CURE_WITH_NONE);
    else askForMissing();
}

// The price is worked out anew in each callback, so the list and the gold follow what is held and
// picked at that moment and not what was there when the question opened.
void Glory6NewArmyCureView::askForMissing() {
    ::askForMissing(this, {.missing = [] { return TroopPrice::ofCure().missing(); },
                           .gold = [] { return TroopPrice::ofCure().goldForMissing(); },
                           .button = getLang("5000077"),
                           .begin =
                               [this] {
                                   // Must come first: picked() reads the manager's picks, and the
                                   // lines after it reset the selection and redraw the page.
                                   sendCure(picked(), CURE_WITH_RES_GOLD);
                                   glory().getCureSoilderWeakNum(false);
                                   ui->m_yesSprite->setVisible(false);
                                   refreshView();
                               }});
}

void Glory6NewArmyCureView::onInstantClick() {
    // canCure stands on the left so that a cure which can't begin never gets as far as the gold
    // check.
    if (canCure() && hasGold(TroopPrice::ofCure().goldForAll())) sendCure(picked(), CURE_WITH_TIME_GOLD);
}
