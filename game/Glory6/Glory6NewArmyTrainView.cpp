// Where the new army's soldiers are trained: a page for each kind, the count and its price, and the training that runs.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/Glory6/Glory6Notifications.h"
#include "game/Glory6/TroopPrice.h"
#include "game/Glory6/UnitStatBars.h"
#include "game/Glory6/UnlockCell.h"
#include "game/HighTech/HighTechController.h"
#include "game/command/NewArmyCommands.h"
#include "game/controller/QueueController.h"
#include "game/utility/CountChoice.h"
#include "game/utility/TableViewCircle.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/GameController.h"
#include "host/ImperialScene.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"
#include "productionNewSoilderView_ui.h"

// Trains soldiers of one kind per page and shows the training already running. create reads the
// building, sorts the kinds and builds the pages; turning a page goes through changeTabInfo, which
// sets the kind, offers a count and redraws. Notices and a one-second timer then keep limits,
// prices and the progress bar current. Orders run through a chain of checks to a command, and the
// page reacts to the answer through kTrained, which closes it, or kTrainedAtOnce, which leaves it
// open.
class Glory6NewArmyTrainView : public PopupBaseView {
public:
    static std::shared_ptr<Glory6NewArmyTrainView> create(int buildingKey);

    void onTrainBtnClick();
    void onImmediateBtnClick();
    void onAddClick() { count_.add(1); }
    void onReduceClick() { count_.add(-1); }
    void onClearCDClick();
    void onInfoBtnClick();
    void onLeftBtnClick() { turnPage(-1); }
    void onRightBtnClick() { turnPage(1); }

    void onEnter() override;

    std::shared_ptr<productionNewSoilderView_ui> ui;

private:
    void initGameLogic(int buildingKey);
    void initLayout();
    void turnPage(int by);

    // The kind on the page.
    ArmyInfo getCurArmy() const { return ArmyInfo::byId(m_armyId); }
    std::vector<UnlockRow> unlockRows(const std::string& armyId) const;
    bool isUnlocked(const std::string& armyId) const;
    void changeTabInfo(int page);
    void fresh();
    void addUnlockScrollView(const std::vector<UnlockRow>& rows);

    // How many, and for what.
    TroopPrice price(const std::string& armyId, int count) const {
        return TroopPrice::ofTraining(armyId, count, m_buildingUuid);
    }
    // The building's type is its key without the last three digits: key 423002 gives 423 by
    // integer division.
    int queueType() const { return CCCommonUtilsForLua::getQueueTypeByBuildType(m_buildingKey / kBuildingsOfType); }
    void setDefaultTrain();
    void refreshTrainNumText();
    void showCosts();
    void showInstantPrice(int gold);

    // Training.
    bool checkEmptyQuene() const;
    bool checkEnoughFineIron(const TroopPrice& price);
    void leadToQueue();
    void askForMissing(const std::string& armyId, int count);
    void train(const std::string& armyId, int count);
    void rememberTrained(const std::string& armyId) const;
    void gotoCDPanel();
    void immediatelyFinishHandle();

    // The training that runs.
    void findQueue();
    void update();

    static constexpr int kBuildingsOfType = 1000;
    int m_buildingKey = 0;
    /// As the building was when the screen opened.
    FunBuildInfo buildInfo_;
    int m_buildingLevel = 0;
    std::string m_buildingUuid;
    /// In the order of their pages.
    std::vector<std::string> m_armyIds;
    std::string m_armyId;
    // Counts from 1, so the table's page is m_idx - 1. It is 0 until changeTabInfo has accepted a
    // page, and turnPage does nothing until then.
    int m_idx = 0;
    CountChoice count_;
    UnitStatBars stats_;
    TableViewCircle* m_tableViewList = nullptr;
    /// Soldiers were ordered: no more until the server agrees.
    bool haveClick_ = false;
    // The waiting sign shown over the instant button; removed before a new one is shown, when the
    // answer comes, and on MSG_QUICK_TROOPS_HARVEST.
    WaitInterface waiting_;
    // QID_MAX stands for no running training. It is looked up once, by findQueue in create, and
    // both fresh and update depend on it.
    int m_qid = QID_MAX;
    // The gold that ends the running training now. update renews it each second, and
    // onClearCDClick spends this same number, so the player pays what the button shows.
    int m_tmpGold = 0;
    // Where the layout put the gold icon and its label, read once in create. showInstantPrice
    // measures from here, so repeated shifts don't add up.
    float priceIconX_ = 0, priceLabelX_ = 0;
};

namespace {

constexpr char kTrainingSound[] = "city_train";

/// A page: the picture of a kind.
class NewArmyCell : public TableViewCell {
public:
    static constexpr Size kSize{900, 626};
    static constexpr float kOnTablets = 0.8F;

    static std::shared_ptr<NewArmyCell> create() {
        auto cell = std::make_shared<NewArmyCell>();
        cell->setContentSize(kSize);
        auto picture = std::make_shared<Sprite>();
        // Taken before the sprite is moved into the child list, which then owns it; the pointer
        // stays good as long as the cell keeps that child.
        cell->picture_ = picture.get();
        picture->setPosition(kSize.width / 2, kSize.height / 2);
        if (CCCommonUtilsForLua::isIosAndroidPad()) picture->setScale(kOnTablets);
        cell->addChild(std::move(picture));
        return cell;
    }

    void refresh(const std::string& armyId) { picture_->setFrame(ArmyInfo::byId(armyId).getBodyIcon()); }

private:
    Sprite* picture_ = nullptr;
};

const ScreenRows screens{
    {"Glory6NewArmyTrainView",
     creates<&Glory6NewArmyTrainView::create>,
     {450000001},
     Shown::Full,
     "m_immediateBtn: without a good answer its sign stays until the page closes"},
};

}  // namespace

std::shared_ptr<Glory6NewArmyTrainView> Glory6NewArmyTrainView::create(int buildingKey) {
    constexpr float kApart = 5;
    auto view = std::make_shared<Glory6NewArmyTrainView>();
    CCLoadSprite::loadDynamicResourceByName("glory6");
    if (!productionNewSoilderView_ui::create(*view, ViewType::Building)) return nullptr;
    auto& ui = *view->ui;
    view->count_.showsThousands = view->count_.slidesFromZero = true;
    view->count_.start(*ui.m_sliderNode, *ui.m_useEditNode, 1, 1, CountChoice::Typed::WhenDone);
    // A plain pointer, because the view owns count_ and with it this callback; a shared one would
    // keep the view alive through itself.
    view->count_.changed = [view = view.get()] { view->refreshTrainNumText(); };
    ui.m_numTxt->setString(getLang("104907", ""));
    // The width is measured after the text was set in the line above, as translations differ in
    // length; the value then starts 5 to the right of it.
    ui.m_numValueTxt->setPositionX(ui.m_numTxt->getPositionX() + ui.m_numTxt->getContentSize().width + kApart);
    ui.m_txtAttack->setString(getLang("103600") + ": ");
    ui.m_txtDefence->setString(getLang("103601") + ": ");
    ui.m_txtHP->setString(getLang("103605") + ": ");
    ui.m_cdBtnTxt->setString(getLang("104903"));
    view->priceIconX_ = ui.m_goldIcon->getPositionX();
    view->priceLabelX_ = ui.m_btnUseGoldTxt->getPositionX();
    // The order matters: initLayout makes one page for each id that initGameLogic has sorted, and
    // findQueue needs the building key for its queue type.
    view->initGameLogic(buildingKey);
    view->initLayout();
    view->findQueue();
    view->setModelLayerOpacity(0);
    return view;
}

/// What can be trained comes first, then what opens earliest.
void Glory6NewArmyTrainView::initGameLogic(int buildingKey) {
    m_buildingKey = buildingKey;
    buildInfo_ = FunBuildController::getFunbuildForLua(buildingKey);
    // Level, uuid and buildInfo_ have to be set before the sort below, because isUnlocked compares
    // against them.
    m_buildingLevel = buildInfo_.level();
    m_buildingUuid = buildInfo_.uuid();
    for (const Value& id : ArmyController::getCreateSoldierIds(buildInfo_.open_arms())) {
        if (!id.text().empty()) m_armyIds.push_back(id.text());
    }
    // false sorts before true, so open kinds lead, and within each group the lower unlock level
    // does. Open at level 4, locked at 10 and open at 1 become 1, 4, 10. Equal keys keep the order
    // the controller gave.
    std::stable_sort(m_armyIds.begin(), m_armyIds.end(), [this](const std::string& a, const std::string& b) {
        const auto key = [this](const std::string& id) {
            return std::pair(!isUnlocked(id), ArmyInfo::byId(id).unlockLevel());
        };
        return key(a) < key(b);
    });
    // The first kind is chosen here so that onEnter has one to show even if no page has been
    // reported yet.
    if (!m_armyIds.empty()) m_armyId = m_armyIds.front();
}

void Glory6NewArmyTrainView::initLayout() {
    constexpr float kApart = 30;
    constexpr std::uint8_t kElsewhere = 90;
    const auto pages = static_cast<int>(m_armyIds.size());
    for (int i = 0; i < pages; ++i) {
        auto dot = Sprite::create("grey_dot.png");
        // Numbered from 1 to agree with m_idx, since changeTabInfo finds the dot by this name.
        dot->setName("m_soilderTabNode" + std::to_string(i + 1));
        dot->setScale(0.3F);
        dot->setOpacity(kElsewhere);
        // Spreads the dots evenly about the middle: four pages give -45, -15, 15 and 45, and a
        // single page gives 0.
        dot->setPosition(kApart * (static_cast<float>(i) - static_cast<float>(pages - 1) / 2), 0);
        ui->m_soilderTabNode->addChild(std::move(dot));
    }
    TableViewCircle::Param param;
    param.size = NewArmyCell::kSize;
    param.cellSize = NewArmyCell::kSize;
    param.cellNum = pages;
    param.cells<NewArmyCell>([this](NewArmyCell& cell, int page) { cell.refresh(m_armyIds[page]); });
    param.cellMoveEvent = [this](TableViewCell*, int page) { changeTabInfo(page); };
    m_tableViewList = TableViewCircle::addTo(*ui->m_arcNode, std::move(param));
}

void Glory6NewArmyTrainView::onEnter() {
    UIComponent::showResourceBar(true);
    stats_.initShortInfo(*ui, m_armyIds);
    stats_.setCurBarProgress(m_armyId);
    // Run once by hand, since the timer below first fires after a second and the bar would show
    // stale text until then.
    update();
    scheduleInScene(
        [this](float) {
            update();
            // The price rises when a bonus ends.
            showCosts();
        },
        1);
    // Without an interval, unlike the timer above: the stat bars move by the time passed since the
    // last call.
    scheduleInScene([this](float seconds) { stats_.tick(seconds); });
    fresh();
    // The two answers part here: ordinary training leads away to the building, while instant
    // training keeps the page ready for another order.
    CCSafeNotificationCenter::observe(this, kTrained, [this] { gotoCDPanel(); });
    CCSafeNotificationCenter::observe(this, kTrainedAtOnce, [this] { immediatelyFinishHandle(); });
    CCSafeNotificationCenter::observe(this, {MSG_UPDATE_ARMY_DATA, MSG_CITY_RESOURCES_UPDATE}, [this] { fresh(); });
    CCSafeNotificationCenter::observe(this, MSG_QUICK_TROOPS_HARVEST, [this] { waiting_.remove(); });
}

// A turn still in motion is stopped first, so the new one starts from the page in m_idx. On page 3
// the left button asks for index 1 and the right one for index 3.
void Glory6NewArmyTrainView::turnPage(int by) {
    if (!m_tableViewList || m_idx == 0) return;
    m_tableViewList->getContainer()->stopAllActions();
    m_tableViewList->moveNextCell(m_idx - 1 + by);
}

// The building's level is a condition for each kind; a research row follows only if the manager
// names one. isUnlocked and the list on a locked page both use these rows, so the player sees the
// same conditions that decide.
std::vector<UnlockRow> Glory6NewArmyTrainView::unlockRows(const std::string& armyId) const {
    std::vector<UnlockRow> rows{{.unlockType = UnlockRow::Type::BuildingLevel,
                                 .currentValue = m_buildingLevel,
                                 .unlockValue = ArmyInfo::byId(armyId).unlockLevel(),
                                 .building = buildInfo_}};
    const auto [id, level] = Glory6Manager::getTrainScienceInfo(armyId);
    if (id.empty()) return rows;
    // A research that nobody knows has not been done.
    const HighTechData* research = sciences().getScienceDataById(id);
    rows.push_back({.unlockType = UnlockRow::Type::Research,
                    .currentValue = research ? research->level : 0,
                    .unlockValue = level,
                    .research = getLang(fieldOf(id, "science_name"))});
    return rows;
}

bool Glory6NewArmyTrainView::isUnlocked(const std::string& armyId) const {
    const auto rows = unlockRows(armyId);
    return std::all_of(rows.begin(), rows.end(), [](const UnlockRow& row) { return row.isMet(); });
}

void Glory6NewArmyTrainView::changeTabInfo(int page) {
    // Guards the index for an empty list too, where no page is valid and the kind stays as it was.
    if (page < 0 || page >= static_cast<int>(m_armyIds.size())) return;
    m_armyId = m_armyIds[page];
    m_idx = page + 1;
    if (const Node* dot = ui->m_soilderTabNode->findByName("m_soilderTabNode" + std::to_string(m_idx)))
        ui->m_soilderTabSprite->setPosition(dot->getPosition());
    // The count must be offered for the new kind before fresh runs, as fresh compares the largest
    // training with the one count_ holds and then shows the price for that count.
    setDefaultTrain();
    fresh();
}

// Redraws the page for the current kind. Costs and order buttons appear only if the kind exists,
// is unlocked and nothing is training. A locked kind lists its conditions instead, and a running
// training shows its bar on each page, locked or not.
void Glory6NewArmyTrainView::fresh() {
    const ArmyInfo army = getCurArmy();
    const auto rows = unlockRows(m_armyId);
    const bool isLocked = !isUnlocked(m_armyId);
    const bool isWorking = m_qid != QID_MAX;
    const bool canTrain = army && !isLocked && !isWorking;
    ui->m_nodeShortInfo->setVisible(static_cast<bool>(army));
    ui->m_resNode->setVisible(canTrain);
    ui->m_bottomNode->setVisible(canTrain);
    ui->m_cdBarNode->setVisible(isWorking);
    ui->m_lockTxt->setVisible(army && isLocked);
    ui->m_unlockInfoList->removeAllChildren();
    stats_.glideTo(m_armyId);
    stats_.restart();
    // Soldiers out on a march count as owned, so 300 at home and 200 marching show as 500.
    ui->m_numValueTxt->setString(isLocked ? "0" : CC_CMDITOA(army.free() + army.march()));
    if (!army) return;
    ui->m_tipsNode0->setVisible(true);
    ui->m_armyNameLabel->setString(army.getName());
    const std::string text = getLang(fieldOf(army.getRealItemId(), "description2"));
    // fresh also runs on resource and army notices, so a text that hasn't changed is left alone.
    if (ui->m_tipsNode->getString() != text) ui->m_tipsNode->setString(text);
    if (isLocked) addUnlockScrollView(rows);
    // The largest training may have grown, and what was there for this one may be spent.
    const auto most = static_cast<int>(Glory6Manager::getTrainMax(m_buildingKey, m_armyId));
    // Only the limit is adjusted here. Going through setDefaultTrain would put the default count
    // in place of the player's at each resource notice.
    if (most != count_.most()) count_.setMost(most);
    showCosts();
}

void Glory6NewArmyTrainView::addUnlockScrollView(const std::vector<UnlockRow>& rows) {
    constexpr float kRow = 50;
    // Centres the block of rows: with a list 300 high and two rows, y starts at 200 and the rows
    // land at 150 and 100.
    float y = (ui->m_unlockInfoList->getContentSize().height + kRow * static_cast<float>(rows.size())) / 2;
    for (const UnlockRow& row : rows) {
        const auto cell = UnlockCell::create(row);
        // Skipped before y is lowered, so a cell that couldn't be made leaves no gap.
        if (!cell) continue;
        cell->setPosition(0, y -= kRow);
        ui->m_unlockInfoList->addChild(cell);
    }
}

void Glory6NewArmyTrainView::onInfoBtnClick() {
    const ArmyInfo army = getCurArmy();
    if (!army) return;
    // The details count their pages from the last.
    const Array ids(Values(m_armyIds.rbegin(), m_armyIds.rend()));
    // Both branches open the same details for the same ids. The first passes the highest building
    // of the army's own type, the second passes this building's key to Lua.
    if (CCCommonUtilsForLua::isTestPlatformAndServer("troop_ui")) {
        const int barracks = FunBuildController::getMaxLvBuildByType(Value(army.getBuildId()).integer());
        openDialog("SoldierMoreInfoView", {army, barracks, ids, true});
    } else {
        LuaController::openPopViewInLua({{"name", "SoldierMoreInfoView"},
                                         {"ArmyInfo", army},
                                         {"buildId", std::to_string(m_buildingKey)},
                                         {"arr", ids}});
    }
}

void Glory6NewArmyTrainView::setDefaultTrain() {
    const auto most = static_cast<int>(Glory6Manager::getTrainMax(m_buildingKey, m_armyId));
    // The upper end is held at 1 or more, so the range never ends below its start when nothing can
    // be trained. The buttons are governed by the unraised getTrainMax in refreshTrainNumText.
    count_.offer(1, std::max(1, most), static_cast<int>(Glory6Manager::getDefaultTrainNum(m_buildingKey, m_armyId)));
    refreshTrainNumText();
}

// Runs on each change of the count and when a kind is offered. Only the building's level is
// weighed here; a missing research is dealt with by fresh, which hides the costs and the bottom
// node.
void Glory6NewArmyTrainView::refreshTrainNumText() {
    showCosts();
    const ArmyInfo army = getCurArmy();
    const bool isOpen = army && m_buildingLevel >= army.unlockLevel();
    // The mark is kept on the device under the army id itself, and a stored "1" means it is to be
    // shown.
    ui->m_newIcon->setVisible(isOpen && KeyValueStore::text(m_armyId) == "1");
    const bool canTrain = isOpen && Glory6Manager::getTrainMax(m_buildingKey, m_armyId) > 0;
    ui->m_trainBtn->setEnabled(canTrain);
    ui->m_immediateBtn->setEnabled(canTrain);
}

void Glory6NewArmyTrainView::showCosts() {
    constexpr Color3 kShort = colors::kRed, kEnough{254, 251, 0};
    if (!getCurArmy()) return;
    const TroopPrice price = this->price(m_armyId, count_.count());
    // Each pair is the cost and the amount held. The pairs are matched by index with
    // price.resources, so the order wood, stone, iron, food must agree with it.
    const std::pair<Label*, Label*> labels[] = {{ui->m_useWoodTxt, ui->m_woodTxt},
                                                {ui->m_useStoneTxt, ui->m_stoneTxt},
                                                {ui->m_useIronTxt, ui->m_ironTxt},
                                                {ui->m_useFoodTxt, ui->m_foodTxt}};
    for (std::size_t i = 0; i < price.resources.size(); ++i) {
        const TroopPrice::Resource& resource = price.resources[i];
        labels[i].first->setString(CC_ITOA_K(resource.need));
        labels[i].first->setColor(resource.missing() > 0 ? kShort : kEnough);
        // Rounded down, so that 99.7 held shows as 99 and never as a unit the player doesn't have
        // yet.
        labels[i].second->setString(CC_ITOA(std::floor(resource.held)));
    }
    ui->m_useItemTxt->setString(CC_ITOA_K(static_cast<double>(price.fineIron)));
    ui->m_useItemTxt->setColor(price.hasFineIron() ? kEnough : kShort);
    ui->m_itemTxt->setString(CC_ITOA(price.fineIronHeld));
    ui->m_timeTxt->setString(format_time(price.seconds));
    showInstantPrice(price.goldForAll(queueType()));
}

/// The picture and the price stay in the middle together.
void Glory6NewArmyTrainView::showInstantPrice(int gold) {
    ui->m_btnUseGoldTxt->setString(CC_ITOA(gold));
    // Both move left by half the label's width: at 80 wide they go 40 left of their layout places,
    // at 120 wide they go 60. The text must be set first, or the width would be that of the old
    // price.
    const float half = ui->m_btnUseGoldTxt->getContentSize().width / 2;
    ui->m_goldIcon->setPositionX(priceIconX_ - half);
    ui->m_btnUseGoldTxt->setPositionX(priceLabelX_ - half);
}

// Asks for the queue as it is now, whereas m_qid was looked up when the page was made. A queue
// that has reached its finish time counts as empty.
bool Glory6NewArmyTrainView::checkEmptyQuene() const {
    const QueueInfo queue = QueueController::allQueuesInfo(TYPE_NEWARMY);
    return !queue || queue.finishTime() <= queue.getTime();
}

// Fine iron is checked apart from the other resources because askForMissing offers gold only for
// what missing() lists; here the player is sent to the ways of getting it.
bool Glory6NewArmyTrainView::checkEnoughFineIron(const TroopPrice& price) {
    if (price.hasFineIron()) return true;
    YesNoDialog::show(getLang("5000088"), [] {
        openDialog("ItemGetMethodView", {kFineIron});
    }).setYesButtonTitle("105086");
    return false;
}

void Glory6NewArmyTrainView::leadToQueue() {
    YesNoDialog::show(getLang("102106"), tied(this, [this] { gotoCDPanel(); })).setYesButtonTitle("101507");
}

// Each check that fails ends the click with its own answer: an order already sent, a busy queue,
// fine iron short, then other resources short, which gold can cover.
void Glory6NewArmyTrainView::onTrainBtnClick() {
    if (haveClick_) return;
    if (!checkEmptyQuene()) return leadToQueue();
    const TroopPrice price = this->price(m_armyId, count_.count());
    if (!checkEnoughFineIron(price)) return;
    if (!price.missing().isEmpty()) askForMissing(m_armyId, count_.count());
    else train(m_armyId, count_.count());
}

/// Gold buys what the list shows, or the player is asked anew.
void Glory6NewArmyTrainView::askForMissing(const std::string& armyId, int count) {
    ::askForMissing(this, {.missing = [=, this] { return price(armyId, count).missing(); },
                           .gold = [=, this] { return price(armyId, count).goldForMissing(); },
                           .begin = [=, this] { train(armyId, count); }});
}

void Glory6NewArmyTrainView::train(const std::string& armyId, int count) {
    // Checked again because the question about gold may have stood open for a while, and another
    // training can have begun meanwhile.
    if (!checkEmptyQuene()) return leadToQueue();
    // Worked out at this moment, not taken from the question. It is also compared with the
    // player's gold below, and decides whether the command pays with gold.
    const int gold = price(armyId, count).goldForMissing();
    rememberTrained(armyId);
    if (gold > GlobalData::playerInfo().gold()) {
        YesNoDialog::showYesDialog(getLang("E100001"));
        return;
    }
    // Blocks both order buttons until the server answers. After this command kTrained closes the
    // page, so the flag is put back only on the instant path.
    haveClick_ = true;
    std::make_shared<TrainSoldierCmd>(armyId, count, gold > 0)->send();
    SoundController::playEffects(kTrainingSound);
}

void Glory6NewArmyTrainView::onImmediateBtnClick() {
    if (haveClick_) return;
    waiting_.remove();
    // Read once, so the price checked and the command sent are for the same number.
    const int count = count_.count();
    // Instant training doesn't look at the queue, since it ends at once and needn't wait for a
    // running one.
    const TroopPrice now = price(m_armyId, count);
    if (!checkEnoughFineIron(now)) return;
    waiting_.show(ui->m_immediateBtn);
    rememberTrained(m_armyId);
    ui->m_immediateBtn->setEnabled(false);
    if (!hasGold(now.goldForAll(queueType()))) return;
    haveClick_ = true;
    std::make_shared<TrainSoldierImmediatelyCmd>(m_armyId, count, 1)->send();
    SoundController::playEffects(kTrainingSound);
}

// The last kind trained is kept by player and building type: uid 12 with key 423002 is stored
// under "12423", so buildings of one type share the entry.
void Glory6NewArmyTrainView::rememberTrained(const std::string& armyId) const {
    if (m_buildingKey <= kBuildingsOfType) return;
    KeyValueStore::set(GlobalData::playerInfo().uid() + std::to_string(m_buildingKey / kBuildingsOfType), armyId);
}

void Glory6NewArmyTrainView::gotoCDPanel() {
    // Holds the page through this method: removing the popup may drop the last other owner, and
    // m_buildingKey is still read afterwards.
    const auto held = ref(this);
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "SO_train");
    PopupViewController::removePopupView(this);
    CCSafeNotificationCenter::postNotification(MSG_QUICK_TROOPS, std::to_string(m_buildingKey) + ";0");
}

// Undoes what onImmediateBtnClick set up: the sign goes, the flag is cleared and the button works
// again, so the next order can be given on the same page.
void Glory6NewArmyTrainView::immediatelyFinishHandle() {
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "SO_train");
    waiting_.remove();
    haveClick_ = false;
    ui->m_immediateBtn->setEnabled(true);
    // The city scene may not exist at this moment, and then the marching troops are simply not
    // played.
    if (const host::ImperialScene city = host::ImperialScene::getInstance()) city.onPlayMoveTroops(m_buildingKey);
}

void Glory6NewArmyTrainView::findQueue() {
    const int type = queueType();
    // A building type without a queue gives -1 and is treated like an idle one. Otherwise the
    // queue that ends soonest is followed.
    m_qid = type == -1 ? QID_MAX : QueueController::getMinTimeQidByType(type);
    if (m_qid == QID_MAX) return;
    const QueueInfo queue = QueueController::getQueueInfoByQid(m_qid);
    ui->m_nameText->setString(CCCommonUtilsForLua::getNameById(QueueController::getItemId(queue)));
}

void Glory6NewArmyTrainView::update() {
    if (m_qid == QID_MAX) return;
    const QueueInfo queue = QueueController::getQueueInfoByQid(m_qid);
    const double now = getWorldTime();
    // A start of zero would stretch the total back to the beginning of the clock and show the bar
    // almost full; counting from now starts it at empty.
    if (queue.startTime() == 0) queue.setStartTime(now);
    // At least one second, so the division for the bar never has zero below it.
    const double total = std::max(1.0, queue.finishTime() - queue.startTime());
    const double left = std::max(0.0, queue.finishTime() - now);
    m_tmpGold = CCCommonUtilsForLua::getGoldByTime(left, queueType());
    ui->m_cdGoldTxt->setString(m_tmpGold);
    ui->m_timeText->setString(format_time(left));
    // With 200 seconds in total and 50 left the bar stands at 75. The min keeps it from going
    // below 0 when more time is left than the total.
    ui->m_progressBar->setPercentage(static_cast<float>(100 * (1 - std::min(left / total, 1.0))));
    // Once the time is up, all popups are closed, this page included, as its running state would
    // no longer be true.
    if (left <= 0) PopupViewController::removeAllPopupView();
}

void Glory6NewArmyTrainView::onClearCDClick() {
    // Uses the price that update last showed, at most about a second old, and changes nothing if
    // the player can't pay it.
    if (!hasGold(m_tmpGold)) return;
    QueueController::startCCDQueue(m_qid, m_tmpGold);
    PopupViewController::removeAllPopupView();
}
