// One science of the alliance: members donate to it, officers recommend it to the others.
#include <algorithm>
#include <array>
#include <cmath>
#include <string>
#include <utility>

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

class AllianceScienceDonateView : public PanelPopup {
public:
    static std::shared_ptr<AllianceScienceDonateView> create(int scienceId, bool isRecommending);

    void onClickBtn0();
    void onClickBtn1() { onSendDonate(1); }
    void onClickBtn2() { onSendDonate(2); }
    void onClickBtn3() { onSendDonate(3); }
    void onEnter() override;

    std::shared_ptr<AllianceScienceDonateView_lua_ui> ui;

private:
    enum class Mode : std::uint8_t { Donate, Recommend, Info };

    AllianceScience science() const { return ScienceController::science(scienceId_); }
    void initView(bool isRecommending);
    void showPanels();
    void showEffects() const;
    void openAnew();
    void onRefreshData();
    void showProgress(double progress) const;
    void showChoices();
    void showWait() const;
    void onSendDonate(int number);
    bool lacks(const DonateChoice& choice);
    void onPlayDonate(int progress);

    int scienceId_ = 0;
    Mode mode_ = Mode::Donate;
    StarBar* stars_ = nullptr;
    /// What the buttons say.
    std::array<DonateChoice, 3> offered_;
    bool m_canDonate_ = true;
};

namespace {

constexpr Color3 kWhite = colors::kWhite, kGrey{128, 128, 128}, kCyan{0, 255, 255};

const ScreenRows screens{{"AllianceScienceDonateView", creates<&AllianceScienceDonateView::create>, {880102, false}}};

/// New members wait before their first donation. Seconds that are left.
double newMemberWait() {
    if (GlobalData::playerInfo().hasJoinedBefore()) return 0;
    const double member = getWorldTime() - AllianceInfo::own().joinTime();
    return std::max(0.0, GlobalData::allianceScience("k3") - member);
}

double donationWait() { return std::max(0.0, AllianceInfo::own().donateCDTime() - getWorldTime()); }

/// The price in gold of the time until the next donation.
int priceOfWait() {
    const double secondsPerGold = std::max(1.0, GlobalData::allianceScience("k4"));
    return std::max(1, static_cast<int>(std::ceil(donationWait() / secondsPerGold)));
}

}  // namespace

std::shared_ptr<AllianceScienceDonateView> AllianceScienceDonateView::create(int scienceId, bool isRecommending) {
    if (!ScienceController::science(scienceId)) return nullptr;
    auto view = std::make_shared<AllianceScienceDonateView>();
    if (!AllianceScienceDonateView_lua_ui::create(*view)) return nullptr;
    view->scienceId_ = scienceId;
    view->initView(isRecommending);
    return view;
}

void AllianceScienceDonateView::initView(bool isRecommending) {
    constexpr float kIcon = 120, kStar = 36;
    const AllianceScience shown = science();
    const bool isResearching = shown.finishTime() > getWorldTime();
    const bool takesDonations = !isResearching && !shown.isAtMaximum() && !shown.isFullyDonated();
    if (isRecommending && (takesDonations || shown.isRecommended())) mode_ = Mode::Recommend;
    else mode_ = takesDonations ? Mode::Donate : Mode::Info;

    ui->m_titleLabel->setString(mode_ == Mode::Info ? getLang(shown.name()) : getLang("115801"));
    addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(shown.icon()), kIcon);
    const auto stars = StarBar::create(shown.sumStars(), kStar);
    stars->setAnchorPoint(0, 0.5F);
    stars_ = stars.get();
    ui->m_starNode->addChild(stars);
    ui->m_btn0->setTitle(getLang(shown.isRecommended() ? "cancel_btn_label" : "115842"));
    showPanels();
    showEffects();
    onRefreshData();
}

void AllianceScienceDonateView::showPanels() {
    const bool isShort = mode_ == Mode::Info;
    ui->m_longFrame->setVisible(!isShort);
    ui->m_shortFrame->setVisible(isShort);
    ui->m_donateNode->setVisible(mode_ == Mode::Donate);
    ui->m_recommendNode->setVisible(mode_ == Mode::Recommend);
    if (isShort) {
        const float unused = ui->m_longFrame->getContentSize().height - ui->m_shortFrame->getContentSize().height;
        ui->m_panelNode->setPositionY(ui->m_panelNode->getPositionY() - unused / 2);
    }
    watchOutside(isShort ? ui->m_shortFrame : ui->m_longFrame, Closes::ReleasedOutside);
}

void AllianceScienceDonateView::showEffects() const {
    const AllianceScience shown = science();
    const std::string effect = CCCommonUtilsForLua::getPropById(scienceId_, "destip");
    ui->m_desLabel->setString(getLang(shown.des()));
    // Without donations the title names the science.
    const std::string name = mode_ == Mode::Info ? "" : getLang(shown.name()) + "  ";
    ui->m_levelLabel->setString(name + getLang("102272", shown.level()));
    ui->m_curLabel->setString(getLang(effect, shown.para2()));
    const bool hasNext = !shown.isAtMaximum();
    ui->m_nextTitle->setVisible(hasNext);
    ui->m_nextLabel->setString(hasNext ? getLang(effect, shown.nextPara2()) : "");
}

void AllianceScienceDonateView::onEnter() {
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, MSG_SCIENCE_DONATE, [this] { onRefreshData(); });
    scheduleInScene(
        [this, level = science().level()](float) mutable {
            // Its research has ended: it has other effects, and takes donations for the next level.
            if (std::exchange(level, science().level()) != level) {
                if (mode_ == Mode::Info && !science().isAtMaximum()) return openAnew();
                showEffects();
                onRefreshData();
            }
            showWait();
        },
        1);
    if (mode_ == Mode::Donate && science().choice(1).amount <= 0) ScienceController::startDonateRefresh(scienceId_);
}

/// It has other panels now.
void AllianceScienceDonateView::openAnew() {
    const int id = scienceId_;
    closeSelf();
    openDialog("AllianceScienceDonateView", {id, false});
}

// --- What it shows.

void AllianceScienceDonateView::onRefreshData() {
    if (!m_canDonate_) return;
    showProgress(science().currentPro());
    showChoices();
    showWait();
}

void AllianceScienceDonateView::showProgress(double progress) const {
    const AllianceScience shown = science();
    const int needed = shown.needPro();
    const float share = needed > 0 ? static_cast<float>(std::clamp(progress / needed, 0.0, 1.0)) : 0;
    ui->m_proBar->setPercentage(shown.isAtMaximum() ? 100 : share * 100);
    ui->m_proLabel->setString(shown.isAtMaximum() ? "" : CC_CMDITOA(progress) + "/" + CC_CMDITOA(needed));
    if (shown.isAtMaximum()) stars_->setFull();
    else stars_->setProgress(shown.curStar(), share);
}

void AllianceScienceDonateView::showChoices() {
    constexpr float kIcon = 34, kBesideIcon = 14;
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
        offered_[i] = choice;
        block.button->setEnabled(choice.isAvailable);
        block.progress->setString("+" + CC_CMDITOA(choice.progress));
        block.contribution->setString("+" + std::to_string(choice.contribution));
        block.resource->removeAllChildren();
        block.amount->setPositionX(block.button->getContentSize().width / 2 + (choice.isAvailable ? kBesideIcon : 0));
        if (!choice.isAvailable) {
            block.amount->setString(getLang("115831"));
            block.amount->setColor(kGrey);
            continue;
        }
        const auto amount = static_cast<std::int64_t>(choice.amount);
        block.amount->setString(CC_CMDITOA(choice.amount));
        block.amount->setColor(CCCommonUtilsForLua::isEnoughResourceByType(choice.resource, amount) ? kWhite
                                                                                                    : colors::kRed);
        addPicture(*block.resource,
                   CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(choice.resource)), kIcon);
    }
}

/// How long the player has to wait, in red while he can't donate.
void AllianceScienceDonateView::showWait() const {
    const double asNewMember = newMemberWait();
    const double wait = asNewMember > 0 ? asNewMember : donationWait();
    ui->m_cdLabel->setString(wait > 0 ? format_time(wait) : "");
    if (wait <= 0) {
        AllianceInfo::own().setCanDonate();
        return;
    }
    const bool isBlocked =
        asNewMember > 0 || !AllianceInfo::own().canDonate() || wait >= GlobalData::allianceScience("k6");
    ui->m_cdLabel->setColor(isBlocked ? colors::kRed : kCyan);
}

// --- Donating.

void AllianceScienceDonateView::onSendDonate(int number) {
    if (GlobalData::serverType() >= SERVER_BATTLE_FIELD) {
        YesNoDialog::show(getLang("138064"));
        return;
    }
    if (CCCommonUtilsForLua::isKuaFuWangZhan()) {
        YesNoDialog::show(getLang("170048"));
        return;
    }
    if (!m_canDonate_) return;
    if (newMemberWait() > 0) {
        CCCommonUtilsForLua::flyHint(getLang("115164"));
        return;
    }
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
    const DonateChoice choice = shown.choice(number);
    // Nobody gives what he was not shown.
    if (choice != offered_[static_cast<std::size_t>(number) - 1]) return onRefreshData();
    if (choice.amount <= 0 || !choice.isAvailable || lacks(choice)) return;

    const bool fillsStar = shown.currentPro() + choice.progress >= shown.needPro();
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
            GlobalData::setLacksForScience(true);
            closeSelf();
            openFull("UseResToolView", {choice.resource});
            break;
        case WorldResourceType::Gold:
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
    m_canDonate_ = false;
    for (Button* button : {ui->m_btn1, ui->m_btn2, ui->m_btn3}) button->setEnabled(false);
    const int from = science().currentPro();
    for (int step = 1; step <= kSteps; ++step) {
        scheduleOnce([this, shown = from + progress * step / kSteps] { showProgress(shown); },
                     kSeconds / 2 * static_cast<float>(step) / kSteps);
    }
    scheduleOnce(
        [this] {
            m_canDonate_ = true;
            onRefreshData();
        },
        kSeconds);
}

// --- Recommending.

void AllianceScienceDonateView::onClickBtn0() {
    constexpr int kMost = 2;
    const bool isRecommended = science().isRecommended();
    if (!isRecommended && ScienceController::getRecommendedSciCnt() >= kMost) {
        CCCommonUtilsForLua::flyHint(getLang("115861"));
        return;
    }
    const auto shown = std::weak_ptr(ref(this));
    RecScienceAllianceCmd::create(!isRecommended, scienceId_, [shown] {
        if (const auto view = shown.lock()) view->closeSelf();
    })->send();
}
