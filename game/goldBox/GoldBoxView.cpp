// The gold wheel: a bronze, a silver and a gold plate of prizes. Bronze spins bring silver and gold ones, and every spin scores.
#include <algorithm>
#include <array>
#include <limits>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "GoldBoxView_ui.h"
#include "engine/Action.h"
#include "engine/Label.h"
#include "engine/UnderFinger.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/goldBox/GoldBoxHeadCell.h"
#include "game/goldBox/GoldBoxRequests.h"
#include "game/utility/Particles.h"
#include "game/utility/RunningNotices.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/RewardData.h"
#include "host/UIComponent.h"
#include "host/ZKHyperlinkText.h"

namespace {

// Plates are numbered from 1, as in the configuration; the arrays hold plate n at n - 1.
constexpr int kPlates = 3, kBronze = 1, kSilver = 2, kGold = 3;
constexpr int kMany = 10;
/// With the plate's id: what a spin costs depends on a free one before it.
const std::string kSpin = "gold wheel ";
/// Results show at once, as they do on a device that has never left a wheel.
constexpr char kQuick[] = "GOLDBOX_ISQUICK";
/// How high the bar is drawn.
constexpr float kBarHeight = 0.5f;

/// While this is set, a tap on the event's message in the news opens no second screen.
void markAsShown(bool isShown) { KeyValueStore::set("ACTIVITY_GOLDBOX", isShown ? "1" : "0"); }

// A plate as configured, read when the screen is created. A prize's place in `prizes` is its slot
// on the wheel, so the order must stay that of the row.
struct Plate {
    std::string id;
    /// The price of a spin.
    int gold = 0;
    std::vector<WheelPrize> prizes;
    std::vector<std::string> important;

    bool isImportant(const std::string& item) const { return std::ranges::count(important, item) > 0; }

    static Plate read(int index) {
        const Dictionary row = goldBoxPlate(index);
        Plate plate{row.text("id"), row.integer("gold"), {}, splitString(row.text("important"), ";")};
        // Items and counts are two lists that belong together by position. Items beyond the
        // wheel's slots are dropped, and an item without a count gets 0.
        const auto items = splitString(row.text("item"), ";"), counts = splitString(row.text("item_num"), ";");
        for (std::size_t k = 0; k < std::min<std::size_t>(items.size(), PrizeWheel::kSlots); ++k) {
            const int count = k < counts.size() ? Value(counts[k]).integer() : 0;
            constexpr int kColours = 10;
            // The configured colour is held between 0 and 10 and then raised by one: 3 becomes 4,
            // and 12 becomes 11.
            const int color = std::clamp(Value(fieldOf(items[k], "color")).integer(), 0, kColours);
            plate.prizes.push_back({items[k], count, color + 1, plate.isImportant(items[k])});
        }
        return plate;
    }
    /// The last slot with that item.
    int slotOf(const std::string& item) const {
        // The search runs from the back, so the distance to rend() is the index plus one: a hit at
        // index 5 gives 6 - 1 = 5. An unknown item gives slot 0, so the wheel still gets a valid
        // place to stop at.
        const auto slot =
            std::find_if(prizes.rbegin(), prizes.rend(), [&](const WheelPrize& prize) { return prize.itemId == item; });
        return slot == prizes.rend() ? 0 : static_cast<int>(prizes.rend() - slot) - 1;
    }
};

/// What ten spins cost, in percent.
int discountNow() {
    // A value outside 1 to 100 means no discount: 80 stays 80, while 0 and 120 both become 100.
    const int percent = ActivityController::goldBoxCostDiscount();
    return percent > 0 && percent <= 100 ? percent : 100;
}

/// What the server grants on a plate.
struct Spins {
    int free = 0;
    /// Those that cost gold; the bronze plate has any number of them.
    int further = 0;
    /// When the next free one comes, in seconds; 0 when the server names no time.
    double nextFree = 0;
};

}  // namespace

// Shows one of three plates on a single wheel. Entering observes the notifications and asks for
// the state; each reply goes through `refreshPlateData`, which renews counts, bar and score boxes.
// A spin starts in `startPanelRun`, gets its stopping place in `refreshRewardData`, shows its
// prizes in `showPlateResult` and ends in `turnEnded`, which gives the buttons back.
class GoldBoxView : public PopupBaseView {
public:
    static std::shared_ptr<GoldBoxView> create(const std::string& activityId);

    void onEnter() override;
    void onExit() override;

    void onClickWheel1() { choosePlate(kBronze); }
    void onClickWheel2() { choosePlate(kSilver); }
    void onClickWheel3() { choosePlate(kGold); }
    void onClickBtn_Once() { startPanelRun(1); }
    void onClickBtn_Serial() { startPanelRun(kMany); }
    void onClickRankList() {
        if (mayPlay()) openFull("GoldBoxRankView", {activityId_});
    }
    void onTipClick() { openDialog("GoldBoxTipsView"); }
    void onClickQuick();
    void tableCellTouched(TableView* table, TableViewCell* cell);

    std::shared_ptr<GoldBoxView_ui> ui;

private:
    using Score = GoldBoxHeadCell;

    // `plate_` must stay within 1 to 3, since neither this nor `spins` checks it.
    const Plate& plate() const { return plates_[plate_ - 1]; }
    Spins& spins(int plate) { return spins_[plate - 1]; }
    const Spins& spins(int plate) const { return spins_[plate - 1]; }
    bool isLevelReached() const { return FunBuildController::getMainCityLv() >= levelLimit_; }
    /// Tells the player when his castle is too small.
    bool mayPlay() const;

    void update();
    void showTime() const;
    void choosePlate(int plate);
    void changePlateData(int plate);
    void showButtons() const;
    void refreshPlateData(const Dictionary& reply);
    void showProgress(const Dictionary& reply);
    void showCount(Node* flag, Label* label, Node* glow, int count) const;
    void showNotices(const Array& notices);

    void startPanelRun(int count);
    void refreshRewardData(const Dictionary& reply);
    void showPlateResult();
    void turnEnded();
    // The visible particles are the state that `onClickQuick` flips; the stored value is what
    // `refreshRewardData` reads when a result arrives.
    void setQuick(bool quick) const {
        ui->node_speed_particle->setVisible(quick);
        KeyValueStore::set(kQuick, quick);
    }

    void initScoreList();
    void readScores();
    void reloadScoreList(const std::string& rewardFlags);
    void getScoreReward(int score);
    void showScores() { ui->updateTableViewDataSource<GoldBoxHeadCell>(ui->m_tableList, scores_); }

    std::string activityId_;
    std::array<Plate, kPlates> plates_;
    std::array<Spins, kPlates> spins_;
    int plate_ = kBronze;
    int levelLimit_ = 0;
    /// What ten spins cost, in percent.
    int discount_ = discountNow();

    // Not owned. `create` sets it before the first `changePlateData`, which uses it without a
    // check.
    PrizeWheel* wheel_ = nullptr;
    /// The server is asked once how things stand, and has told it.
    bool isAsked_ = false, isReady_ = false;
    /// The timer that puts the wheel back after its prizes were shown.
    int ending_ = 0;
    // The prizes of the last spin's reply, kept until the wheel has stopped and they can fly.
    std::vector<WheelPrize> results_;

    /// After so many spins a better plate's comes; below 0 before the server has told.
    int k1_ = 0, k2_ = -1;
    /// How often `k2_` spins were reached; below 0 before the first reply.
    int rounds_ = -1;
    // A row's index is also the index of its cell. Rows are added once and never removed; later
    // only their scores and statuses change.
    std::vector<Score::Row> scores_;
};

namespace {

const ScreenRows screens{{"GoldBoxView", creates<&GoldBoxView::create>, {kGoldBoxEvent}, Shown::Full}};

}  // namespace

std::shared_ptr<GoldBoxView> GoldBoxView::create(const std::string& activityId) {
    const double end = ActivityController::getActObj(activityId).endTime();
    // An end time of 0 or less counts as over, too. The hint tells the player why no screen opens.
    if (end <= 0 || getWorldTime() >= end) {
        CCCommonUtilsForLua::flyHint(getLang("102517"));
        return nullptr;
    }
    auto view = std::make_shared<GoldBoxView>();
    if (!GoldBoxView_ui::create(*view, ViewType::Wheel)) return nullptr;
    view->activityId_ = activityId;
    view->levelLimit_ = goldBoxPlate(kBronze).integer("limitlevel");
    for (int k = 0; k < kPlates; ++k) view->plates_[k] = Plate::read(k + 1);

    const GoldBoxView_ui& ui = *view->ui;
    // This must come before the wheel is scaled: without score boxes it makes `m_baseScaleNode`
    // higher, and the scale is worked out from that height.
    view->initScoreList();
    const auto wheel = PrizeWheel::create(*ui.m_turnNode, *ui.m_turnCenterNode, *ui.baseNode);
    if (!wheel) return nullptr;
    view->wheel_ = wheel.get();
    // The wheel is only ever made smaller: 500 high in a space of 400 it gets 0.8, in a space of
    // 600 it stays at 1.
    ui.m_turnNode->setScale(
        std::min(1.0f, ui.m_baseScaleNode->getContentSize().height / ui.m_turnNode->getContentSize().height));
    // Both callbacks hold a plain pointer, so the wheel does not keep the view alive.
    wheel->stopped = [view = view.get()] { view->showPlateResult(); };
    // A wheel that gives up never reaches `showPlateResult`, so the turn has to be ended here to
    // bring the buttons back.
    wheel->gaveUp = [view = view.get()] {
        view->turnEnded();
        LuaController::flyHint(getLang("E100168"));
    };
    addParticle(*ui.node_speed_particle, "speedBtn");
    ui.m_progress->setScale(0, kBarHeight);
    // This needs `wheel_` to be set. The spin buttons stay disabled for now, because `isReady_` is
    // false until the first reply.
    view->changePlateData(kBronze);
    return view;
}

void GoldBoxView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("140445"));
    markAsShown(true);
    CCSafeNotificationCenter::observe(this, kGoldBoxInfo,
                                      [this](const Value& reply) { refreshPlateData(reply.dictionary()); });
    scheduleInScene([this](float) { update(); }, 0.5f);
    // `exchange` gives back the old value, so the request goes out on the first entry only. Its
    // observer is registered above, as the answer may come at once.
    if (!std::exchange(isAsked_, true)) std::make_shared<GoldBoxInfoCmd>()->send();
    CCSafeNotificationCenter::observe(this, kGoldBoxResult,
                                      [this](const Value& reply) { refreshRewardData(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kGoldBoxScoreReward,
                                      [this](const Value& score) { getScoreReward(score.integer()); });
}

void GoldBoxView::onExit() {
    // This also stores false, so the default of true in `refreshRewardData` holds only until the
    // flag is first written.
    setQuick(false);
    markAsShown(false);
}

bool GoldBoxView::mayPlay() const {
    if (isLevelReached()) return true;
    CCCommonUtilsForLua::flyHint(getLang("103954", levelLimit_));
    return false;
}

void GoldBoxView::update() {
    // Where the server names no time, no free spin comes.
    if (Spins& now = spins(plate_); now.nextFree > 0 && now.nextFree < getTimeStamp()) now.free = 1, now.nextFree = 0;
    showTime();
}

void GoldBoxView::showTime() const {
    // The text is empty when no time is named, when it has passed or when the castle is too small.
    // With the next spin at 1000 and the clock at 940 it shows 60 seconds.
    const double next = spins(plate_).nextFree, left = next - getTimeStamp();
    ui->txt_timeCount1->setString(next > 0 && left >= 0 && isLevelReached() ? format_time(left) : "");
}

// Serves the reply about the state as well as the reply to a spin, so a field that only one of
// them carries has to be tested with `has`.
void GoldBoxView::refreshPlateData(const Dictionary& reply) {
    isReady_ = true;
    showProgress(reply);
    // A quarter of the largest int, so that free and further spins can be added without overflow:
    // each is at most this much.
    constexpr int kEndless = std::numeric_limits<int>::max() / 4;
    const auto count = [&](const char* name) { return std::clamp(reply.integer(name), 0, kEndless); };
    spins(kBronze) = {count("normalFree"), kEndless, reply.number("normalTime")};
    spins(kSilver) = {count("silverUsableFree"), count("silverUsable"), reply.number("silverTime")};
    // The gold plate has no free spins and so no time for one.
    spins(kGold) = {0, count("goldUsable"), 0};
    showCount(ui->node_btnFlag1, ui->txt_BtnFlag1, nullptr, spins(kBronze).free);
    // If either field is missing the count is taken as 0, and `showCount` hides the flag.
    const bool hasSilver = reply.has("silverUsable") && reply.has("silverUsableFree");
    showCount(ui->node_btnFlag2, ui->txt_BtnFlag2, ui->node_progress_particle1,
              hasSilver ? spins(kSilver).free + spins(kSilver).further : 0);
    showCount(ui->node_btnFlag3, ui->txt_BtnFlag3, ui->node_progress_particle2, spins(kGold).further);
    if (reply.has("rewardFlags") && ui->m_scoreListNode->isVisible()) {
        // The rows are read when they are first needed; with the list hidden they never are.
        if (scores_.empty()) readScores();
        // The current score has to be in the rows before `reloadScoreList` compares each box with
        // it.
        for (Score::Row& row : scores_) row.curScore = reply.integer("scores");
        reloadScoreList(reply.text("rewardFlags"));
    }
    constexpr float kBeforeNotices = 2;
    // The notices are captured by value, because the reply is only borrowed and may be gone when
    // the timer fires.
    if (reply.has("notices"))
        scheduleOnce([this, notices = reply.array("notices")] { showNotices(notices); }, kBeforeNotices);
    showButtons();
    showTime();
}

void GoldBoxView::showProgress(const Dictionary& reply) {
    constexpr float kSeconds = 0.5f, kWidth = 600, kApart = 30;
    // A reply without these two leaves the earlier pair in force.
    if (reply.has("k1") && reply.has("k2")) {
        k1_ = reply.integer("k1");
        k2_ = reply.integer("k2");
    }
    if (k2_ < 0) return;
    const auto line = [](int spins, std::string_view color, std::string_view prize) {
        return "<c e1af56ff>" + getLang("140448") + "<c 5dc121ff>" + getLang("140452", spins) + "<c e1af56ff>" +
               getLang("140449") + "<c " + std::string(color) + ">" + getLang(prize);
    };
    ui->node_goldboxContent->removeAllChildren();
    // The two lines stand at 15 and -15, evenly around the node's origin. A label that could not
    // be made takes up no place.
    float y = kApart / 2;
    for (const std::string& text : {line(k1_, "e1af56ff", "140451"), line(k2_, "ffee30ff", "140450")}) {
        const NodePtr label = ZKHyperlinkText::create(text, kWidth, true, false);
        if (!label) continue;
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(0, y);
        y -= kApart;
        ui->node_goldboxContent->addChild(label);
    }

    // This guards the divisions below; the two lines of text are shown all the same.
    if (k2_ == 0) return;
    // With k2_ at 50 and a total of 120 there are 2 full rounds, and the bar stands at 20 / 50,
    // which is 0.4.
    const int total = reply.integer("normalTotal"), rounds = total / k2_;
    const float part = std::clamp(static_cast<float>(total % k2_) / static_cast<float>(k2_), 0.0f, 1.0f);
    std::vector<ActionPtr> steps;
    // The bar was filled since the last reply: let it run to its end, and begin anew.
    if (rounds_ >= 0 && rounds > rounds_)
        steps = {actions::scaleTo(kSeconds, 1, kBarHeight), actions::scaleTo(kSeconds, 0, kBarHeight)};
    steps.push_back(actions::scaleTo(kSeconds, part, kBarHeight));
    // Stored only after the comparison above. As it starts below 0, the first reply moves the bar
    // straight to its place without running it full.
    rounds_ = rounds;
    // An animation still under way is dropped, and the new one goes on from wherever the bar
    // stands.
    ui->m_progress->stopAllActions();
    ui->m_progress->runAction(actions::sequence(steps));
}

void GoldBoxView::showCount(Node* flag, Label* label, Node* glow, int count) const {
    constexpr float kStep = 0.1f, kJump = 8;
    constexpr int kJumps = 4;
    flag->setVisible(count > 0);
    if (count <= 0) return;
    // A jump that is stopped leaves it askew; the bronze one never jumps.
    flag->stopAllActions();
    flag->setPositionY(ui->node_btnFlag1->getPositionY());
    const std::string text = std::to_string(count);
    // The label itself remembers which count was shown last. If a jump was cut off before `take`
    // ran, it still has the old text, so the new count gets through here the next time.
    if (label->getString() == text) return;
    const auto take = [label, glow, text] {
        label->setString(text);
        if (!glow) return;
        glow->removeAllChildren();
        for (const char* name : {"chest_1", "chest_2"}) {
            addParticle(*glow, name);
        }
    };
    // Only a flag with a glow jumps, only while the bronze plate is chosen, and not while its
    // label is still empty.
    const bool jumps = glow && plate_ == kBronze && !label->getString().empty();
    if (!jumps) return take();
    // One jump lasts 0.3 seconds, so the new number appears after four of them, at 1.2 seconds.
    const ActionPtr jump = actions::sequence(
        {actions::moveBy(kStep, {0, kJump}), actions::moveBy(kStep, {0, -kJump}), actions::delay(kStep)});
    flag->runAction(actions::sequence({actions::repeat(jump, kJumps), actions::call(take)}));
}

void GoldBoxView::showNotices(const Array& notices) {
    constexpr float kUnfold = 0.5f, kAgainFrom = 200;
    std::vector<std::string> texts;
    for (const Dictionary& value : notices.records()) {
        const Array para = value.array("para");
        // Both parameters are needed: the first goes into the text as it is, the second is turned
        // into a name.
        if (para.size() < 2) continue;
        texts.push_back(getLang(value.text("msgId"), para[0].text(), CCCommonUtilsForLua::getNameById(para[1])));
    }
    runNotices(*ui->m_noticeNode, texts, kAgainFrom);
    // The strip unfolds only when its visibility has to change. Empty and hidden, or filled and
    // visible, both end here, so later notices do not unfold it again.
    if (texts.empty() == !ui->node_flySystem->isVisible()) return;
    ui->node_flySystem->setVisible(!texts.empty());
    ui->node_flySystem->setScaleY(0);
    ui->node_flySystem->runAction(actions::scaleTo(kUnfold, 1, 1));
}

void GoldBoxView::choosePlate(int plate) {
    constexpr float kSeconds = 0.3f, kSmall = 0.1f;
    changePlateData(plate);
    // Stopping first keeps quick taps on the tabs from running several scalings at the same time.
    ui->m_turnCenterNode->stopAllActions();
    ui->m_turnCenterNode->runAction(
        actions::sequence({actions::scaleTo(kSeconds, kSmall), actions::scaleTo(kSeconds, 1)}));
}

void GoldBoxView::changePlateData(int plate) {
    plate_ = plate;
    int each = 0;
    // `each` counts along with the list, so the pictures must stand in the order of the plate
    // numbers. The labels below and the tabs in `showButtons` rely on the same.
    for (Node* picture : {ui->spr_goldBox1, ui->spr_goldBox2, ui->spr_goldBox3}) picture->setVisible(++each == plate);
    each = 0;
    constexpr Color3 kChosen{255, 255, 255};
    for (Label* label : {ui->txt_BtnContent1, ui->txt_BtnContent2, ui->txt_BtnContent3})
        label->setColor(++each == plate ? kChosen : Color3{43, 94, 97});
    // The order is that of the plates, not of the numbers in the names: bronze takes
    // "Upgradegift2_".
    constexpr std::pair<const char*, int> kGlows[] = {{"Upgradegift2_", 2}, {"Upgradegift1_", 2}, {"Upgradegift3_", 3}};
    const auto [name, count] = kGlows[plate - 1];
    ui->m_bigPNode->removeAllChildren();
    addParticles(*ui->m_bigPNode, name, count);
    wheel_->showPrizes(this->plate().prizes);
    showButtons();
    showTime();
}

void GoldBoxView::showButtons() const {
    constexpr float kAbovePrice = 15, kAboveFull = 17, kAlone = 7;
    // The reply to a spin gets here while the wheel still turns. Without this line it would enable
    // the buttons too early; `turnEnded` calls again when the time has come.
    if (wheel_->isTurning()) return;
    const int price = plate().gold;
    const Spins& left = spins(plate_);
    const bool isFree = left.free > 0;
    // Below the level limit the silver plate leaves the buttons as they were.
    const bool isTooEarly = plate_ == kSilver && !isFree && !isLevelReached();
    // A free spin is not charged among the ten: at a price of 100 the full price is 900 instead of
    // 1000. `reduced` is what the discount leaves of it.
    const int full = price * (kMany - (isFree || isTooEarly ? 1 : 0)),
              reduced = static_cast<int>(portion(full, discount_));
    const double gold = static_cast<double>(GlobalData::playerInfo().gold());

    if (!isTooEarly) {
        ui->txt_clickOnce->setString(getLang(isFree ? "164536" : "140457"));
        ui->txt_clickOnce->setPositionY(ui->m_clickBtn_Once->getPositionY() + (isFree ? 0 : kAbovePrice));
        ui->node_btnOnceContent->setVisible(!isFree);
        // Free and further spins count together, so 1 free and 9 further ones are enough for ten.
        ui->m_clickBtn_serial->setEnabled(isReady_ && left.free + left.further >= kMany && gold >= full);
    }
    ui->txt_clickOnceGold->setString(CC_ITOA(price));
    ui->node_hotPrice->setVisible(discount_ < 100);
    ui->m_hotpriceLabel1->setString(CC_ITOA(full));
    ui->txt_clickTenGold->setString(CC_ITOA(reduced));
    ui->txt_clickTenGold->setPositionY(ui->node_hotPrice->getPositionY() + (discount_ < 100 ? kAboveFull : kAlone));

    // A free spin asks for no gold; otherwise one further spin must be left and its price be at
    // hand.
    ui->m_clickBtn_Once->setEnabled(isReady_ && (isFree || (left.further > 0 && gold >= price)));
    int each = 0;
    for (Button* tab : {ui->btn_wheel1, ui->btn_wheel2, ui->btn_wheel3}) {
        const bool isChosen = ++each == plate_;
        tab->setEnabled(!isChosen);
        // A spin disables the other tabs, too, and they must not look chosen.
        tab->setFrameForState(isChosen ? "tab_paper_chosen.png" : "tab_paper.png", ControlState::Disabled);
    }
}

void GoldBoxView::startPanelRun(int count) {
    if (!mayPlay() || wheel_->isTurning()) return;
    // Nobody pays more than he was shown.
    if (const int percent = discountNow(); count == kMany && percent > discount_) {
        discount_ = percent;
        underFinger::changedByItself(*ui->m_clickBtn_serial);
        CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
        return showButtons();
    }
    // The last prizes may still be flying.
    if (ending_ != 0) unschedule(std::exchange(ending_, 0));
    // It turns before the request is out: a host may answer at once.
    wheel_->spin();
    // The tabs are locked as well, because `refreshRewardData` looks the prizes up on the chosen
    // plate. A change during the turn would match them with the wrong one.
    for (Button* button : {ui->m_clickBtn_Once, ui->m_clickBtn_serial, ui->btn_rankList, ui->btn_goldBoxTips,
                           ui->btn_wheel1, ui->btn_wheel2, ui->btn_wheel3})
        button->setEnabled(false);
    // After a lost spin the next one may follow, unless the lost one was free.
    if (!std::make_shared<GoldBoxUseItemCmd>(plate().id, count)
             ->send({.about = spins(plate_).free > 0 ? kSpin + plate().id : ""}))
        turnEnded();
}

void GoldBoxView::refreshRewardData(const Dictionary& reply) {
    // Stored before the wheel is told to stop, since `showPlateResult` takes the prizes from here.
    results_ = goldBoxPrizes(reply);
    for (WheelPrize& prize : results_) prize.isImportant = plate().isImportant(prize.itemId);
    if (!results_.empty()) {
        // Of ten prizes, too, the first one decides where the wheel stops. A reply without prizes
        // gives it no stopping place.
        wheel_->stopAt(plate().slotOf(results_.front().itemId));
        if (KeyValueStore::boolean(kQuick, true)) wheel_->hurry();
    }
    // The same reply brings the new counts. The buttons are left alone as long as the wheel turns.
    refreshPlateData(reply);
}

void GoldBoxView::showPlateResult() {
    constexpr float kRest = 2.7f;
    flyWheelPrizes(results_);
    // The prizes get 2.7 seconds before the wheel is put back. The timer's id is kept so that a
    // new spin can cancel it.
    ending_ = scheduleOnce([this] { turnEnded(); }, kRest);
}

void GoldBoxView::turnEnded() {
    // This is reached from the timer, from a wheel that gave up and from a request that could not
    // be sent, so a timer may or may not be pending.
    if (ending_ != 0) unschedule(std::exchange(ending_, 0));
    // The wheel has to rest before `showButtons`, which does nothing while it turns.
    wheel_->rest();
    // `showButtons` does not touch these two, so they are given back here.
    for (Button* button : {ui->btn_rankList, ui->btn_goldBoxTips}) button->setEnabled(true);
    showButtons();
}

void GoldBoxView::onClickQuick() {
    setQuick(!ui->node_speed_particle->isVisible());
    wheel_->hurry();
}

void GoldBoxView::initScoreList() {
    if (isFunOpenByKey("golden_roulette_Integral_reward")) return;
    // The wheel takes the place of the boxes.
    const float freed = ui->m_scoreListNode->getContentSize().height;
    // With 120 freed the base grows by 120 and moves down by 60, and the wheel's node moves up by
    // 60. Hiding the list also tells `refreshPlateData` to leave out the scores.
    const Size size = ui->m_baseScaleNode->getContentSize();
    ui->m_scoreListNode->setVisible(false);
    ui->m_baseScaleNode->setContentSize(size.width, size.height + freed);
    ui->m_baseScaleNode->setPositionY(ui->m_baseScaleNode->getPositionY() - freed / 2);
    ui->m_turnNode->setPositionY(ui->m_turnNode->getPositionY() + freed / 2);
}

void GoldBoxView::readScores() {
    int last = 0;
    // A text such as "100;a|300;b" gives a box at 100 that starts from 0 and one at 300 that
    // starts from 100. The boxes must be listed by rising score, as each bar begins at the one
    // before.
    for (const auto& fields : splitRows(goldBoxPlate(kGold).text("rewardtype1"), "|", ";")) {
        if (fields.size() < 2) continue;
        const int score = Value(fields[0]).integer();
        scores_.push_back({score, fields[1], last});
        last = score;
        // Contents not yet cached are requested ahead, because `tableCellTouched` ignores a box
        // whose reward is not there.
        if (GlobalData::getCachedRewardData(fields[1]).empty()) GlobalData::checkAndRequestRewardData(fields[1]);
    }
}

void GoldBoxView::reloadScoreList(const std::string& rewardFlags) {
    std::vector<int> claimed;
    for (const auto& fields : splitRows(rewardFlags, "|", ";")) {
        // From "100;1|300;0" only 100 is taken as claimed.
        if (fields.size() >= 2 && fields[1] == "1") claimed.push_back(Value(fields[0]).integer());
    }
    for (Score::Row& row : scores_) {
        const bool isClaimed = std::find(claimed.begin(), claimed.end(), row.score) != claimed.end();
        // The score is tested before the flag, so a box not yet reached is locked whatever the
        // flags say. With a current score of 350 and the flags above, 100 is claimed and 300
        // claimable.
        row.status = row.score > row.curScore ? Score::Status::Locked
                     : isClaimed              ? Score::Status::Claimed
                                              : Score::Status::Claimable;
    }
    if (!scores_.empty()) showScores();
}

void GoldBoxView::getScoreReward(int score) {
    for (Score::Row& row : scores_) {
        // The box is marked right here, so the list is correct without another reply about the
        // state.
        if (row.score == score) row.status = Score::Status::Claimed;
    }
    if (!scores_.empty()) showScores();
}

void GoldBoxView::tableCellTouched(TableView*, TableViewCell* cell) {
    // The index comes from the table, so it is checked against the rows before it is used.
    if (cell->getIdx() < 0 || static_cast<std::size_t>(cell->getIdx()) >= scores_.size()) return;
    const Score::Row& touched = scores_[cell->getIdx()];
    const Array reward = GlobalData::getCachedRewardData(touched.reward);
    // As long as the contents have not arrived, a tap does nothing.
    if (reward.empty()) return;
    const char* const button = touched.status == Score::Status::Claimable ? "138029"
                               : touched.status == Score::Status::Claimed ? "140238"
                                                                          : "101274";
    // The row is looked up again by its score when the button is pressed, since its status may
    // have changed while the dialog was open. The search finds it because rows are never removed.
    const std::function<void()> claim = tied(this, [this, score = touched.score] {
        const auto row =
            std::find_if(scores_.begin(), scores_.end(), [&](const Score::Row& one) { return one.score == score; });
        // A locked or already claimed box has a button as well, but it sends nothing.
        if (row->status == Score::Status::Claimable) std::make_shared<GoldBoxGetScoreRewardCmd>(score)->send();
    });
    openDialog("RewardListShowView",
               {Dictionary{{"reward", reward}, {"btnName", getLang(button)}, {"callBack", callback(claim)}}});
}
