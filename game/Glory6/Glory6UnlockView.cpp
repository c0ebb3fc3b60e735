// What a building that the new army has locked waits for, and its opening: by the conditions or for a price.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "Glory6UnlockView_ui.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/Glory6UnlockCell.h"
#include "game/command/BuildingUnlockCommands.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

// Decides how the screen begins and ends. For an upgrade the count is asked for by a command, and
// UpstarView follows the unlocking; for anything else the rows are made on the spot and the screen
// only closes.
enum UnlockType : int { GLORY_UNLOCK_UPGRADE = 1, GLORY_UNLOCK_BUILDING = 2 };

/// The price of a building that is opened before its conditions are met.
struct UnlockPrice {
    enum Kind : int { Fixed = 0, Growing = 1 };  ///< any other is an item

    // The building's number is raised by one, so a growing price is never multiplied by 0 at the
    // start: a number of 0 gives step 1, a number of 2 gives step 3.
    explicit UnlockPrice(const FunBuildInfo& building)
        : kind(building.gloryUnlockCostType()),
          value(building.gloryUnlockCostValue()),
          steps(building.gloryUnlockCostNum() + 1) {}

    int kind;
    int value;
    int steps;

    bool isGold() const { return kind == Fixed || kind == Growing; }
    // A growing price with value 100 at step 3 is 300. A fixed price and a number of items are the
    // value alone.
    int amount() const { return kind == Growing ? value * steps : value; }
    // askForItems uses this to see whether the price is still the one that the player was shown.
    bool operator==(const UnlockPrice&) const = default;
};

// Only the uuid is kept, not the building: building and price look it up anew on each call, so
// they follow the controller's present data. Both ways of filling the screen meet in show, and
// both buttons end in unlock. The screen closes only when kBuildingUnlocked names its uuid.
class Glory6UnlockView : public PopupBaseView {
public:
    static std::shared_ptr<Glory6UnlockView> create(const std::string& uuid, int unlockType);

    void onEnter() override;
    void onUnlockClick();
    void onInstantClick();
    std::shared_ptr<Glory6UnlockView_ui> ui;

private:
    FunBuildInfo building() const { return FunBuildController::getFunBuildInfoByUuid(uuid_); }
    UnlockPrice price() const { return UnlockPrice(building()); }
    std::vector<GloryConditionRow> neededBuildings() const;
    void showWaiting();
    void show(std::vector<GloryConditionRow> rows);
    void offerPrice(bool isMet);
    void askForItems(const UnlockPrice& price);
    void unlock(bool pays, Node* button);
    void onUnlocked();

    std::string uuid_;
    int unlockType_ = 0;
    WaitInterface waiting_;
};

const ScreenRows screens{{"Glory6UnlockView",
                          creates<&Glory6UnlockView::create>,
                          {"b425000001", GLORY_UNLOCK_BUILDING},
                          Shown::Full,
                          "m_instantBtn: without a good answer its sign stays until the next press"}};

std::shared_ptr<Glory6UnlockView> Glory6UnlockView::create(const std::string& uuid, int unlockType) {
    auto view = std::make_shared<Glory6UnlockView>();
    if (!Glory6UnlockView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->uuid_ = uuid;
    view->unlockType_ = unlockType;
    // Stays hidden until offerPrice decides, because on the upgrade path nobody knows yet whether
    // the condition is met.
    view->ui->m_instantNode->setVisible(false);
    // The progress of an upgrade arrives later through kUnlockInfo, so the spinner fills the gap.
    // The levels of needed buildings are already known to FunBuildController and can be shown at
    // once.
    if (unlockType == GLORY_UNLOCK_UPGRADE) {
        view->showWaiting();
        std::make_shared<Glory6UnlockInfoCmd>(uuid, Value(view->building().gloryUnlockType()).integer())->send();
    } else {
        view->show(view->neededBuildings());
    }
    return view;
}

void Glory6UnlockView::onEnter() {
    UIComponent::showResourceBar(true);
    CCSafeNotificationCenter::observe(this, kUnlockInfo, [this](const Value& told) {
        const Dictionary info = told.dictionary();
        const FunBuildInfo locked = building();
        // Every open screen of this kind hears the notification, so an answer about another
        // building is dropped.
        if (info.text("uuid") != uuid_) return;
        // An upgrade has a single condition, which leads show into its branch for one cell. Type
        // and goal come from the building, the count from the answer.
        show({{Value(locked.gloryUnlockType()).integer(), tonumber(info["count"]),
               tonumber(locked.gloryUnlockValue())}});
    });
    CCSafeNotificationCenter::observe(this, kBuildingUnlocked, [this](const Value& uuid) {
        if (uuid.text() == uuid_) onUnlocked();
    });
}

std::vector<GloryConditionRow> Glory6UnlockView::neededBuildings() const {
    const FunBuildInfo locked = building();
    // No type means nothing to wait for, and show treats the empty list as met.
    if (locked.gloryUnlockType().empty()) return {};
    // Types and levels belong together by position: types 400;403 with levels 10;12 ask for level
    // 10 of type 400 and level 12 of type 403.
    auto types = splitString(locked.gloryUnlockType(), ";");
    const auto levels = splitString(locked.gloryUnlockValue(), ";");
    // The new army's own buildings wait for a single one.
    if (locked.type() == FUN_BUILD_NEWARMY_CURE || locked.type() == FUN_BUILD_NEWARMY_IMPROVE) types.resize(1);
    std::vector<GloryConditionRow> rows;
    for (std::size_t i = 0; i < types.size(); ++i) {
        // The configured type is exchanged for the id of one of the player's buildings. That id
        // becomes the row's unlockType, by which the cell names the building and moves to it.
        const int id = FunBuildController::getMaxLvBuildByType(Value(types[i]).integer());
        // What the player has yet to build blocks nothing.
        if (id <= 0) continue;
        // Stars count on top of the level, the same scale that the cell's levelText takes apart:
        // level 30 with 2 stars is 32. A type without a level at its position gets a goal of 0 and
        // is therefore met.
        const FunBuildInfo needed = FunBuildController::getFunbuildForLua(id);
        rows.push_back(
            {id, static_cast<double>(needed.level() + needed.starNum()), i < levels.size() ? tonumber(levels[i]) : 0});
    }
    return rows;
}

void Glory6UnlockView::showWaiting() {
    constexpr float kTurn = 0.5F;
    ui->m_unlockBtn->setEnabled(false);
    const auto spinner = CCLoadSprite::createSprite("loading_1.png");
    // The button is already disabled here, so a missing picture costs only the sign and not the
    // waiting.
    if (!spinner) return;
    const Size area = ui->m_infoList->getContentSize();
    spinner->setPosition(area.width / 2, area.height / 2);
    // Two full turns in each half second, without end; show removes the spinner together with the
    // list's other children.
    spinner->runAction(actions::repeatForever(actions::rotateBy(kTurn, 720)));
    ui->m_infoList->addChild(spinner, 1);
}

void Glory6UnlockView::show(std::vector<GloryConditionRow> rows) {
    constexpr float kLarger = 1.25F, kBelowText = 130;
    const Size area = ui->m_infoList->getContentSize();
    // An empty list counts as met. This has to be known before rows is moved into the table's
    // source below.
    const bool isMet = std::all_of(rows.begin(), rows.end(), [](const GloryConditionRow& row) { return row.isMet(); });
    // Takes away the spinner, or the cells of an earlier answer.
    ui->m_infoList->removeAllChildren();
    // Both buttons are settled before any cell is made, so they are right even if a cell can't be
    // created and the method returns early.
    ui->m_unlockBtn->setEnabled(isMet);
    offerPrice(isMet);
    if (rows.size() == 1) {
        const auto cell = Glory6UnlockCell::create();
        if (!cell) return;
        cell->refreshCell(rows.front());
        cell->getPicNode()->setScale(kLarger);
        // Centred across, and 130 below the top: in an area of 600 by 700 a cell of 500 by 100 is
        // placed at 50, 470.
        cell->setPosition((area.width - cell->getContentSize().width) / 2,
                          area.height - kBelowText - cell->getContentSize().height);
        ui->m_infoList->addChild(cell);
        ui->m_introductionLabel->setString(getLang("5000104"));
        return;
    }
    const auto list = TableView::create(area);
    // This cell only lends its height to the table, whose own cells come from source.cell.
    const auto first = Glory6UnlockCell::create();
    if (!first) return;
    list->setCellSize({area.width, first->getContentSize().height});
    // Copies the number now, since the next statement moves rows away.
    list->source.count = [count = static_cast<int>(rows.size())] { return count; };
    // The table owns this function, so it captures a plain pointer to the table; a shared one
    // would form a cycle and keep the table alive for good. The rows live in the function, as long
    // as the table needs them.
    list->source.cell = [list = list.get(), rows = std::move(rows)](int idx) -> std::shared_ptr<TableViewCell> {
        // The cast holds because this function is the only source of the table's cells.
        auto cell = std::static_pointer_cast<Glory6UnlockCell>(list->dequeueCell());
        if (!cell) cell = Glory6UnlockCell::create();
        if (cell) cell->refreshCell(rows[idx]);
        return cell;
    };
    ui->m_infoList->addChild(list);
    // Comes last, when the cell size and both source functions are in place.
    list->reloadData();
}

void Glory6UnlockView::offerPrice(bool isMet) {
    constexpr float kIcon = 50, kAside = 150;
    const UnlockPrice cost = price();
    // Once the conditions are met the player can unlock without paying, so the price disappears. A
    // value of 0 or less means that there is no price.
    const bool isOffered = !isMet && cost.value > 0 && isFunOpenByKey("p6_unlock_cost");
    ui->m_instantNode->setVisible(isOffered);
    // Measured from m_instantNode, which stays where it is, so repeated calls give the same place.
    // With that node at 150, the unlock button stands at -150 beside a price and at 0 alone.
    ui->m_unlockNode->setPositionX(ui->m_instantNode->getPositionX() - (isOffered ? 2 * kAside : kAside));
    if (!isOffered) return;
    ui->m_instantBtnText->setString(getLang("5000170"));
    ui->m_goldText->setString(CC_ITOA(cost.amount()));
    if (cost.isGold()) return;
    // For gold the sprite keeps the picture it has; for an item the kind is the item's id and
    // gives the icon.
    ui->m_goldSpr->setFrame(CCCommonUtilsForLua::getIcon(cost.kind));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_goldSpr, kIcon, true);
}

void Glory6UnlockView::onUnlockClick() { unlock(false, ui->m_unlockBtn); }

// pays is true only after the player has agreed to a price. The waiting sign appears only if the
// command was sent, so a failed send leaves the button as it was.
void Glory6UnlockView::unlock(bool pays, Node* button) {
    if (std::make_shared<Glory6UnlockUpgradeCmd>(uuid_, pays)->send({.about = "unlocking of " + uuid_}))
        waiting_.show(button);
}

void Glory6UnlockView::onInstantClick() {
    const UnlockPrice cost = price();
    if (!cost.isGold()) return askForItems(cost);
    // Too little gold ends the press before any question is put.
    if (!hasGold(cost.amount())) return;
    // For a growing price the text shows how the sum comes about: value 100 at step 3 is written
    // as 100*3.
    const std::string text =
        cost.kind == UnlockPrice::Fixed
            ? getLang("5000169", cost.value)
            : getLang("5000165", cost.steps, std::to_string(cost.value) + "*" + std::to_string(cost.steps));
    // Takes the uuid by value, so the price and the check below look up the building at the moment
    // they are called. If it has been unlocked while the question stood open, holds turns false.
    const auto locked = [uuid = uuid_] { return FunBuildController::getFunBuildInfoByUuid(uuid); };
    askToPay(this, {.text = text + "\n" + getLang("5000167"),
                    .button = getLang("5000168"),
                    .price = [locked] { return UnlockPrice(locked()).amount(); },
                    .holds = [locked] { return !locked().gloryUnlock(); },
                    .pay = [this](int) { unlock(true, ui->m_instantBtn); },
                    .icon = "ui_gold.png"});
}

void Glory6UnlockView::askForItems(const UnlockPrice& cost) {
    // Counts the items anew on each call, so it serves both for this press and for the check in
    // holds.
    const auto canPay = [cost] { return ToolController::getToolInfoByIdForLua(cost.kind).getCNT() >= cost.value; };
    if (!canPay()) return CCCommonUtilsForLua::flyHint(getLang("5000171"));
    const std::string name = ToolController::getToolInfoByIdForLua(cost.kind).getName();
    // Besides the items, holds compares the whole price, because its kind, value or step may
    // change while the question is open.
    askToPay(this, {.text = getLang("5000166", name, cost.value) + "\n" + getLang("5000167"),
                    .button = getLang("5000168"),
                    .price = [cost] { return cost.value; },
                    .holds = [this, cost, canPay] { return canPay() && price() == cost; },
                    .pay = [this](int) { unlock(true, ui->m_instantBtn); },
                    .icon = CCCommonUtilsForLua::getIcon(cost.kind)});
}

void Glory6UnlockView::onUnlocked() {
    const FunBuildInfo unlocked = building();
    // Everything needed afterwards is read before closeSelf, since the view may be gone after that
    // call.
    const int type = unlocked.type(), pos = unlocked.pos();
    const bool goesOn = unlockType_ == GLORY_UNLOCK_UPGRADE;
    closeSelf();
    if (!goesOn) return;
    LuaController::openPopViewInLua({{"name", "UpstarView"},
                                     {"buildKey", std::to_string(FunBuildController::getBuildKey(type, pos))},
                                     {"pos", std::to_string(pos)}});
}

}  // namespace
