// The player's military rank: this week's points, the award for last week's place, and the time until the next week.
#include <cmath>
#include <optional>

#include "ArmedStateView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/MilitaryRank/ArmedPrizeNode.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/command/ArmedCommand.h"
#include "game/utility/DeviceSize.h"
#include "host/ArmedRankController.h"
#include "host/FaqHelper.h"
#include "host/GameClock.h"
#include "host/PopupBaseView.h"

// Asks for its data as soon as it is made. The reply fills the record and the prizes, a check
// every second counts down, and when the week has ended the check asks anew, so the screen moves
// on to the next week by itself.
class ArmedStateView : public PopupBaseView {
public:
    static std::shared_ptr<ArmedStateView> create();

    // While the time is unknown an empty value is passed, and the skill screen then doesn't close
    // by itself.
    void onArmedSkillClick() { openFull("ArmedSkillView", {resetTime_ ? Value(*resetTime_) : Value()}); }
    void onPrizeShowClick() { openDialog("ArmedPrizeView", {false}); }
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45234"); }
    void onGetPrizeClick();
    void onEnter() override;

    std::shared_ptr<ArmedStateView_ui> ui;

private:
    void requestData();
    void getDataCallBack(const Dictionary& reply);
    void onEnterFrame();
    void showRecord();
    void showAward(const Array& award);
    void showExperience();

    /// In seconds of the world clock; none while it is asked for.
    std::optional<double> resetTime_;
    // World time of the latest request; onEnterFrame() measures its pause from here.
    double askedAt_ = 0;
    // The maximum starts at 1, also when a reply lacks it, because 0 of 0 would pass the test for
    // a full bar in showExperience().
    double lastRanking_ = 0, exp_ = 0, expMax_ = 1;
};

namespace {

const ScreenRows screens{{"ArmedStateView", creates<&ArmedStateView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<ArmedStateView> ArmedStateView::create() {
    auto view = std::make_shared<ArmedStateView>();
    if (!ArmedStateView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    // Stays off until showAward() finds a prize that hasn't been received.
    ui.m_btnGetPrize->setEnabled(false);
    // There is room for it in a tall window alone.
    const bool isTall = view->getExtendHeight() > ui.m_weeklyAwardBack->getContentSize().height;
    for (Node* line : std::initializer_list<Node*>{ui.m_weeklyAward, ui.m_weeklyAwardBack}) line->setVisible(isTall);
    showPlayer(ui.m_playerHeadNode, ui.m_civilizationLevel);
    view->requestData();
    return view;
}

void ArmedStateView::onEnter() {
    // The title is set on each entry, not in create(), since other screens are opened above this
    // one.
    setTitleName(getLang("171014"));
    // Honour may have gone in the shop.
    if (resetTime_) showRecord();
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void ArmedStateView::requestData() {
    // Cleared before sending: while there is no time, onEnterFrame() returns early, so the check
    // doesn't send a second request before the reply has come.
    resetTime_.reset();
    askedAt_ = getWorldTime();
    std::make_shared<ArmedCommand>("military.rank.info", this, [this](const Dictionary& reply) {
        getDataCallBack(reply);
    })->send({.covers = true});
}

void ArmedStateView::getDataCallBack(const Dictionary& reply) {
    lastRanking_ = reply.number("lastRanking");
    exp_ = reply.number("rankingExp");
    expMax_ = reply.number("nextRankExp", 1);
    // Without a time above 0 the field stays empty, and neither the countdown nor the next request
    // runs.
    if (reply.number("clearTime") > 0) resetTime_ = changeTime(secondsOf(reply["clearTime"]));
    // Shows the countdown at once instead of a second later. It runs before showRecord() because
    // it blanks the weekly award when the time is already past, and showRecord() then writes that
    // line again.
    onEnterFrame();
    showRecord();
    // A reply without the array leaves the prizes, the button and the experience as they were.
    if (reply["awardArr"].isArray()) showAward(reply.array("awardArr"));
}

void ArmedStateView::onEnterFrame() {
    // Not without a pause: the server may not have ended the week yet.
    constexpr double kPause = 5;
    if (!resetTime_) return;
    // Rounded up, so 0.4 seconds still show as 1, and the week counts as over when the reset time
    // has truly been reached.
    const double left = std::ceil(*resetTime_ - getWorldTime());
    if (left > 0) {
        ui->m_resetTimeLabel->setString(getLang("165288", format_time(left)));
        return;
    }
    ui->m_weeklyAward->setString("");
    ui->m_resetTimeLabel->setString("");
    // Asked at 1000 with a reset at 1002, the screen waits from 1002 until 1005 before it asks
    // again. If the reply still names a past time, the next request follows 5 seconds after that
    // one.
    if (getWorldTime() - askedAt_ >= kPause) requestData();
}

// Points, honour and ranks come from the controller, so they are current on every call; the weekly
// award's line uses the place from the latest reply.
void ArmedStateView::showRecord() {
    constexpr float kBadge = 0.55f;
    const ArmedRankInfo rank = ArmedRankController::getArmedRankInfo();
    const int level = rank.getLevel(), place = rank.getArmedRankLastWeek();
    ui->m_armedLevel->setString(getLang("171015", level));
    ui->m_armedPoint->setString(getLang("171017", rank.getArmedPoint()));
    ui->m_armedHonor->setString(getLang("171018", rank.getArmedHonor()));
    ui->m_armedPointLW->setString(getLang("171020", rank.getArmedPointLastWeek()));
    // A place of 0 means there was none last week, and a text stands in for the number.
    ui->m_armedRankLW->setString(getLang("171019", place > 0 ? CC_ITOA(place) : getLang("171172")));
    ui->m_weeklyAward->setString(lastRanking_ > 0 ? getLang("165289", lastRanking_) : getLang("171022"));
    ui->m_armedName->setVisible(level > 0);
    ui->m_armedName->setString(level > 0 ? ArmedRankController::getArmedLevelName(level) : std::string());
    // The badge follows the layout: a rank node 200 high gives a badge of 110.
    showBadge(ui->m_armedIcon, level, ui->m_rankNode->getContentSize().height * kBadge);
}

void ArmedStateView::showAward(const Array& award) {
    constexpr float kLeft = 8, kBottom = 5, kWhole = 114;
    /// Of the bubble beside the rest of the screen.
    const float bubble = sized(1, 2.6f);
    constexpr int kFit = 4;
    ScrollView& strip = *ui->m_listNode;
    // Each prize gets a square as wide as the strip is high.
    const float slot = strip.getViewSize().height;
    strip.getContainer()->removeAllChildren();
    float x = 0;
    for (const RewardEntry& reward : readRewards(award)) {
        const auto icon = ArmedPrizeNode::create(
            reward, ArmedPrizeNode::Look::OnStrip,
            [this, bubble](const ArmedPrizeNode& pressed) { showItemBubble(*this, pressed, bubble); });
        // The icon fits its square with some room: with a slot of 119 the scale is (119 - 5) / 114
        // = 1, and the icon of 110 reaches from x 8 to 118.
        icon->setScale((slot - kBottom) / kWhole);
        icon->setPosition(x + kLeft, kBottom);
        strip.getContainer()->addChild(icon);
        x += slot;
    }
    // After the loop `x` is the whole width, so 6 prizes in slots of 119 give 714. The offset is
    // set back as well, since the strip may have been scrolled before new prizes came.
    strip.setScrollSize({x, slot});
    strip.setContentOffset({0, 0});
    // Up to 4 prizes stay fixed; dragging begins with the fifth.
    strip.setDragEnabled(static_cast<int>(award.size()) > kFit);

    const ArmedRankInfo rank = ArmedRankController::getArmedRankInfo();
    // Without information on the rank the button stays off, as it does once the prize has been
    // received.
    ui->m_btnGetPrize->setEnabled(rank && !rank.getPrizeReceived());
    showExperience();
    ui->m_civilizationName->setString(armyName());
}

void ArmedStateView::showExperience() {
    // The controller gives a fraction, so 0.25 fills the bar to 25. The label below uses the
    // numbers of the reply instead: 50 of 200 reads "50/200", and from 200 on a fixed text
    // replaces them.
    ui->m_expBar->setPercentage(100 * ArmedRankController::getArmedRankInfo().getArmedExpPercent());
    ui->m_expLabel->setString(exp_ >= expMax_ ? getLang("169814") : CC_ITOA(exp_) + "/" + CC_ITOA(expMax_));
}

void ArmedStateView::onGetPrizeClick() {
    std::make_shared<ArmedCommand>("military.rank.award.receive", this, [this](const Dictionary&) {
        // The button goes off with the reply and not with the click, so it isn't marked as used
        // before the server has answered.
        ui->m_btnGetPrize->setEnabled(false);
    })->send({.covers = true});
}
