// One science of the alliance: members donate to it, officers recommend it to the others.
#include <algorithm>
#include <array>
#include <string>

#include "AllianceScienceDonateView_lua_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/AllianceNotifications.h"
#include "game/alliance/StarBar.h"
#include "game/command/AllianceScienceCommands.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/ScienceController.h"
#include "host/ServerInfo.h"
#include "host/YesNoDialog.h"

// A dialog with three faces, chosen once in initView: donating, recommending, or only informing.
// News of donations goes through onRefreshData, which draws stars, bar, choices and wait from the
// science as it is then. A press on a choice goes to onSendDonate, which checks it, starts the
// count-up in onPlayDonate and then sends it. While the count-up lasts, canDonate_ holds back both
// further donations and redrawing.
class AllianceScienceDonateView : public PanelPopup {
public:
    static std::shared_ptr<AllianceScienceDonateView> create(int scienceId, bool isRecommending);

    void onClickBtn0();
    // Choices are numbered from 1 here and in the controller, but offered_ counts from 0.
    void onClickBtn1() { onSendDonate(1); }
    void onClickBtn2() { onSendDonate(2); }
    void onClickBtn3() { onSendDonate(3); }
    void onEnter() override;

    std::shared_ptr<AllianceScienceDonateView_lua_ui> ui;

private:
    // Looked up on each call, so two calls around a donation may give different progress. Needs
    // scienceId_ to be set.
    AllianceScience science() const { return ScienceController::science(scienceId_); }
    void initView(bool isRecommending);
    void showPanel(float height);
    void showEffects() const;
    void onRefreshData();
    void showStars() const;
    void showProgress(int progress) const;
    void showChoices();
    void showWait() const;
    void onSendDonate(int number);
    bool lacks(const DonateChoice& choice);
    void onPlayDonate(int progress);

    int scienceId_ = 0;
    // Owned by m_starNode, to which initView adds it. It has to be set before the first
    // onRefreshData, since showStars uses it without a test.
    StarBar* stars_ = nullptr;
    /// What the buttons say.
    std::array<DonateChoice, 3> offered_;
    // False for the 0.6 seconds in which the bar runs up after a donation.
    bool canDonate_ = true;
    // The timer of the count-up, kept so that it can be stopped from within itself or by the next
    // donation.
    int countUp_ = 0;
};

namespace {

constexpr Color3 kWhite = colors::kWhite, kGrey{128, 128, 128}, kCyan{0, 255, 255};
// Shared by the star bar and the arrow below it; with two different values the arrow would drift
// away from its star.
constexpr float kStarStep = 65;
/// The panel's height with the ways to donate.
constexpr float kDonating = 840;

const ScreenRows screens{{"AllianceScienceDonateView", creates<&AllianceScienceDonateView::create>, {880202, false}}};

/// New members wait before their first donation. Seconds that are left.
double newMemberWait() {
    // Who has been in an alliance before doesn't wait. Otherwise, with k3 at 3600, a member of 600
    // seconds has 3000 left, and one of 4000 seconds has 0 rather than -400.
    if (GlobalData::playerInfo().hasJoinedBefore()) return 0;
    const double member = getWorldTime() - AllianceInfo::own().joinTime();
    return std::max(0.0, GlobalData::allianceScience("k3") - member);
}

double donationWait() { return std::max(0.0, AllianceInfo::own().donateCDTime() - getWorldTime()); }

/// The price in gold of the time until the next donation.
double priceOfWait() {
    // k4 is raised to at least 1, which also rules out a division by zero. With k4 at 60, a wait
    // of 600 seconds costs 10, and one of 30 seconds costs 1 instead of 0.5.
    const double secondsPerGold = std::max(1.0, GlobalData::allianceScience("k4"));
    return std::max(1.0, donationWait() / secondsPerGold);
}

float shareOf(int progress, int needed) {
    return needed > 0 ? std::clamp(static_cast<float>(progress) / static_cast<float>(needed), 0.0F, 1.0F) : 0;
}

}  // namespace

std::shared_ptr<AllianceScienceDonateView> AllianceScienceDonateView::create(int scienceId, bool isRecommending) {
    // An unknown science gives no dialog at all, so callers may get a null pointer, as they do
    // when the layout can't be built.
    if (!ScienceController::science(scienceId)) return nullptr;
    auto view = std::make_shared<AllianceScienceDonateView>();
    if (!AllianceScienceDonateView_lua_ui::create(*view)) return nullptr;
    // Before initView, which reads the science through this id.
    view->scienceId_ = scienceId;
    view->initView(isRecommending);
    return view;
}

void AllianceScienceDonateView::initView(bool isRecommending) {
    constexpr float kIcon = 130, kStar = 44, kRecommending = 510, kInforming = 436;
    const AllianceScience shown = science();
    const bool isResearching = shown.finishTime() > getWorldTime();
    const bool takesDonations = !isResearching && !shown.isAtMaximum() && !shown.isFullyDonated();
    // A science that takes no more donations can still be opened here if it is recommended, so
    // that the recommendation can be withdrawn. If it is neither, a request to recommend ends in
    // the informing face, 436 high.
    const bool recommends = isRecommending && (takesDonations || shown.isRecommended());
    const bool donates = takesDonations && !recommends;

    ui->m_titleLabel->setString(getLang(takesDonations ? "115801" : shown.name()));
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(shown.icon()), kIcon);
    const auto stars = StarBar::create(shown.sumStars(), kStar, kStarStep);
    stars->setAnchorPoint(0, 0.5F);
    stars_ = stars.get();
    ui->m_starNode->addChild(stars);
    ui->m_tipLabel->setVisible(donates || recommends);
    ui->m_donateNode->setVisible(donates || recommends);
    ui->m_btn0->setVisible(recommends);
    ui->m_btn0->setTitle(getLang(shown.isRecommended() ? "cancel_btn_label" : "115842"));
    showEffects();
    onRefreshData();
    showPanel(donates ? kDonating : recommends ? kRecommending : kInforming);
    if (!recommends) return;
    // Beside the button. The ways to donate come with the next news, and the wait with the next second.
    for (Label* line : {ui->m_tipLabel, ui->m_cdLabel}) {
        constexpr float kLeft = 190;
        constexpr Size kNarrow{310, 32};
        line->setPositionX(kLeft);
        line->setContentSize(kNarrow);
    }
    // Hidden only after onRefreshData has run, because that method shows the choices again and
    // sets the panel to the height for donating.
    ui->m_choicesNode->setVisible(false);
    ui->m_cdLabel->setVisible(false);
}

/// No higher than what it holds, and in the middle.
void AllianceScienceDonateView::showPanel(float height) {
    const Size full = ui->m_frame->getContentSize();
    ui->m_frame->setContentSize({full.width, height});
    // Takes the change from the present height, so it can be called again and again. Going from
    // 840 to 510 lowers the panel by 165, and going back to 840 raises it by the same 165.
    ui->m_panelNode->setPositionY(ui->m_panelNode->getPositionY() - (full.height - height) / 2);
    watchOutside(ui->m_frame, Closes::ReleasedOutside);
}

void AllianceScienceDonateView::showEffects() const {
    const AllianceScience shown = science();
    // The science names one text for its effect, which is filled with the present value and then
    // with that of the next level. At the maximum there is no next value, so its title and text
    // go.
    const std::string effect = fieldOf(scienceId_, "destip");
    ui->m_desLabel->setString(getLang(shown.des()));
    ui->m_curLabel->setString(getLang(effect, shown.para2()));
    const bool hasNext = !shown.isAtMaximum();
    ui->m_nextTitle->setVisible(hasNext);
    ui->m_nextLabel->setString(hasNext ? getLang(effect, shown.nextPara2()) : "");
}

void AllianceScienceDonateView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_SCIENCE_DONATE, [this] { onRefreshData(); });
    scheduleInScene([this](float) { showWait(); }, 1);
}

void AllianceScienceDonateView::onRefreshData() {
    // News that comes during the count-up is dropped, or the bar would jump. Nothing is lost, as
    // onPlayDonate calls this method when the count-up is over.
    if (!canDonate_) return;
    showStars();
    showProgress(science().currentPro());
    showChoices();
    showWait();
    // Passes only when the choices were hidden for recommending. The first news then brings them
    // in and makes the panel high enough for them.
    if (ui->m_choicesNode->isVisible()) return;
    ui->m_choicesNode->setVisible(true);
    showPanel(kDonating);
}

/// The arrow stands at the star in progress.
void AllianceScienceDonateView::showStars() const {
    const AllianceScience shown = science();
    if (shown.isAtMaximum() || shown.isFullyDonated()) stars_->setFull();
    else stars_->setProgress(shown.curStar(), shareOf(shown.currentPro(), shown.needPro()));
    // Stars count from 1, and half a step back gives the middle of one: star 1 is at 32.5 from the
    // start of the bar, star 3 at 162.5.
    ui->m_arrowSpr->setPositionX(ui->m_starNode->getPositionX() +
                                 (static_cast<float>(shown.curStar()) - 0.5F) * kStarStep);
}

// Takes the progress as an argument instead of reading it from the science, so that the count-up
// can show values in between.
void AllianceScienceDonateView::showProgress(int progress) const {
    const int needed = science().needPro();
    ui->m_proBar->setPercentage(shareOf(progress, needed) * 100);
    ui->m_proLabel->setString(CC_CMDITOA(progress) + "/" + CC_CMDITOA(needed));
}

void AllianceScienceDonateView::showChoices() {
    constexpr float kIcon = 34, kGap = 4;
    struct Block {
        Button* button;
        Label *amount, *contribution, *progress;
        Node* resource;
    };
    const std::array<Block, 3> blocks = {
        {{ui->m_btn1, ui->m_amountLabel1, ui->m_contributeLabel1, ui->m_progressLabel1, ui->m_resNode1},
         {ui->m_btn2, ui->m_amountLabel2, ui->m_contributeLabel2, ui->m_progressLabel2, ui->m_resNode2},
         {ui->m_btn3, ui->m_amountLabel3, ui->m_contributeLabel3, ui->m_progressLabel3, ui->m_resNode3}}};
    for (std::size_t i = 0; i < blocks.size(); ++i) {
        const Block& block = blocks[i];
        const DonateChoice choice = science().choice(static_cast<int>(i) + 1);
        // Kept for onSendDonate, which compares it with the offer at the time of the press.
        offered_[i] = choice;
        block.button->setEnabled(choice.isAvailable);
        block.progress->setString(CC_CMDITOA(choice.progress));
        block.contribution->setString(std::to_string(choice.contribution));
        // Before the branch for unavailable choices, so that these don't keep the icon of an
        // earlier offer.
        block.resource->removeAllChildren();
        // Moves the amount right by half an icon, so that icon and number together look centred.
        // Without an icon the text stays in the middle.
        block.amount->setPositionX(block.button->getContentSize().width / 2 + (choice.isAvailable ? kIcon / 2 : 0));
        if (!choice.isAvailable) {
            block.amount->setString(getLang("115831"));
            block.amount->setColor(kGrey);
            continue;
        }
        const auto amount = static_cast<std::int64_t>(choice.amount);
        block.amount->setString(CC_CMDITOA(choice.amount));
        // Too little of a resource only turns the number red. The button stays enabled, since
        // pressing it leads the player to more of that resource.
        block.amount->setColor(CCCommonUtilsForLua::isEnoughResourceByType(choice.resource, amount) ? kWhite
                                                                                                    : colors::kRed);
        // Needs the width of the new text, so it comes after setString. On a button 200 wide with
        // a text 60 wide, the amount is at 117 and the icon at 117 - 30 - 17 - 4 = 66.
        block.resource->setPositionX(block.amount->getPositionX() - block.amount->getContentSize().width / 2 -
                                     kIcon / 2 - kGap);
        addPicture(*block.resource,
                   CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(choice.resource)), kIcon);
    }
}

/// How long the player has to wait. Once he can't donate it stays red to its end.
void AllianceScienceDonateView::showWait() const {
    // The wait of a new member goes before the one between donations, even if the latter is
    // longer.
    const double asNewMember = newMemberWait();
    const double wait = asNewMember > 0 ? asNewMember : donationWait();
    ui->m_cdLabel->setVisible(wait > 0);
    ui->m_cdLabel->setString(wait > 0 ? format_time(wait) : "");
    if (wait <= 0) {
        ui->m_cdLabel->setColor(kCyan);
        AllianceInfo::own().setCanDonate();
    } else if (asNewMember > 0 || !AllianceInfo::own().canDonate() || wait >= GlobalData::allianceScience("k6")) {
        // A wait below k6 while donating is still allowed reaches neither branch, and the label
        // keeps the colour it had.
        ui->m_cdLabel->setColor(colors::kRed);
    }
}

void AllianceScienceDonateView::onSendDonate(int number) {
    if (GlobalData::serverType() >= SERVER_BATTLE_FIELD) {
        YesNoDialog::show(getLang("138064"));
        return;
    }
    if (CCCommonUtilsForLua::isKuaFuWangZhan()) {
        YesNoDialog::show(getLang("170048"));
        return;
    }
    // Swallows presses made during the count-up, without a hint.
    if (!canDonate_) return;
    if (newMemberWait() > 0) {
        CCCommonUtilsForLua::flyHint(getLang("115164"));
        return;
    }
    // A running wait alone doesn't stop a donation; the alliance data must also say that he can't
    // donate. Only then is he asked to pay for the rest of the wait.
    if (!AllianceInfo::own().canDonate() && donationWait() > 0) {
        askToPay(this, {.text = getLang("115802"),
                        .button = getLang("115809"),
                        .price = priceOfWait,
                        .holds = [] { return donationWait() > 0; },
                        .pay = [](int) { ScienceController::costCDDonate(); },
                        .needsGold = true});
        return;
    }
    const AllianceScience shown = science();
    // Read afresh and held against offered_, so number 2 is compared with offered_[1]. If the
    // offer has changed, the buttons are redrawn and nothing is sent.
    const DonateChoice choice = shown.choice(number);
    // Nobody gives what he was not shown.
    if (choice != offered_[number - 1]) return onRefreshData();
    // lacks comes last, as it may close this dialog and open another; it should do so only for a
    // choice that could be donated.
    if (choice.amount <= 0 || !choice.isAvailable || lacks(choice)) return;

    // Worked out from the progress before the donation: 90 and 15 more against a need of 100 fill
    // the star, and the dialog closes at the end.
    const bool fillsStar = shown.currentPro() + choice.progress >= shown.needPro();
    // Goes before startDonate, so that the count-up starts from the old progress and news set off
    // by the donation finds canDonate_ already false.
    onPlayDonate(choice.progress);
    ScienceController::startDonate(scienceId_, number);
    constexpr float kSeconds = 3, kHeight = 600;
    CCCommonUtilsForLua::flyHint("Contribution_icon.png", "",
                                 getLang("115808", choice.contribution, choice.contribution), kSeconds, kHeight);
    if (fillsStar) closeSelf();
}

/// Leads to where the player gets more of what he lacks.
bool AllianceScienceDonateView::lacks(const DonateChoice& choice) {
    if (CCCommonUtilsForLua::isEnoughResourceByType(choice.resource, static_cast<std::int64_t>(choice.amount)))
        return false;
    switch (choice.resource) {
        case WorldResourceType::Wood:
        case WorldResourceType::Stone:
        case WorldResourceType::Iron:
        case WorldResourceType::Food:
            // AllianceScienceView looks at this mark when it is entered again, and opens the
            // donation for the same science.
            GlobalData::setLacksForScience(true);
            closeSelf();
            openFull("UseResToolView", {choice.resource});
            break;
        case WorldResourceType::Gold:
            // Buying gold replaces everything that is open, and no mark is left for coming back.
            PopupViewController::removeAllPopupView();
            YesNoDialog::gotoPayTips();
            break;
        default: CCCommonUtilsForLua::flyHint(getLang("115163"));
    }
    return true;
}

/// The bar runs up to what the donation adds; after that the science tells what there is.
void AllianceScienceDonateView::onPlayDonate(int progress) {
    constexpr float kSeconds = 0.6F;
    constexpr int kSteps = 10;
    canDonate_ = false;
    for (Button* button : {ui->m_btn1, ui->m_btn2, ui->m_btn3}) button->setEnabled(false);
    // Rounded up, so that ten steps are always enough: 25 gives steps of 3, eight of them make 24
    // and the ninth is cut to 25. The least step of 1 covers a progress of 0, which ends at the
    // first tick.
    const int from = science().currentPro(), step = std::max(1, (progress + kSteps - 1) / kSteps);
    unschedule(countUp_);
    countUp_ = schedule([this, shown = from, step, end = from + progress](float) mutable {
        shown = std::min(shown + step, end);
        showProgress(shown);
        if (shown == end) unschedule(countUp_);
    });
    scheduleOnce(
        [this] {
            // Set before the call, as onRefreshData returns at once while it is false. The redraw
            // also enables the buttons that are still available.
            canDonate_ = true;
            onRefreshData();
        },
        kSeconds);
}

void AllianceScienceDonateView::onClickBtn0() {
    constexpr int kMost = 2;
    const bool isRecommended = science().isRecommended();
    // The limit of two holds only for adding a recommendation; taking one back always goes
    // through.
    if (!isRecommended && ScienceController::getRecommendedSciCnt() >= kMost) {
        CCCommonUtilsForLua::flyHint(getLang("115861"));
        return;
    }
    // Carries the state that is wanted, the opposite of the present one. The dialog closes without
    // waiting for an answer.
    std::make_shared<RecScienceAllianceCmd>(!isRecommended, scienceId_)->send();
    closeSelf();
}
