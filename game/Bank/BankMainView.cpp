// The balance account: what it holds, what it earns, and the ways in and out.
#include <cmath>
#include <memory>
#include <optional>
#include <string>

#include "BankMainView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/Bank/BalanceAccount.h"
#include "game/command/BalanceCommand.h"
#include "game/utility/DropRdAni.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/ResourceType.h"

namespace {

// Two loops keep this screen up to date. ask() sends a request, its answer runs refreshView(), and
// that sets askAt_, the time at which the timer asks again. Apart from this, a change of the
// balance starts a count in setTotalNum(), which updateGoldText() carries on in steps until
// endCount() settles it.
class BankMainView : public PopupBaseView {
public:
    static std::shared_ptr<BankMainView> create() {
        auto view = std::make_shared<BankMainView>();
        return BankMainView_ui::create(*view, ViewType::OwnTitle) ? view : nullptr;
    }

    void onEnter() override;

    void onFaqClick() { FaqHelper::showSingleFAQ("45258"); }
    void onRecordClick() {
        // Hides the dot on the screen without changing the account; the next refreshView() sets it
        // from hasNewIncome again.
        ui->m_redPoint->setVisible(false);
        openDialog("BalanceRecordView");
    }
    void onSaveClick() { openDialog("BalanceSaveDrawView", {1}); }
    void onDrawClick() { openDialog("BalanceSaveDrawView", {2}); }

    std::shared_ptr<BankMainView_ui> ui;

private:
    void ask();
    void refreshView();
    void showNewIncome();
    void setTotalNum(double total);
    void updateGoldText();
    void endCount();
    void flyGold(bool isDeposit);

    /// The account is asked about again at this time; nothing until it is told.
    std::optional<double> askAt_;
    /// The balance counts up or down to its new value.
    double m_myFinTotalGold = 0;
    double m_myCurTotalGold = 0;
    int m_entry_updateGoldText = 0;
};

const ScreenRows screens{{"BankMainView", creates<&BankMainView::create>}};

void BankMainView::onEnter() {
    // Shows the balance already held, if there is one, before the answer comes.
    endCount();
    // The notification brings no number. The account must hold the new balance before it is
    // posted.
    CCSafeNotificationCenter::observe(this, kBalanceChanged, [this] { setTotalNum(balance().m_myTotalGold); });
    scheduleInScene(
        [this](float) {
            if (askAt_ && *askAt_ <= getTimeStamp()) ask();
        },
        1);
    ask();
}

void BankMainView::ask() {
    // Cleared while the answer is awaited; otherwise the timer would send another request each
    // second. refreshView() sets it again.
    askAt_.reset();
    std::make_shared<BalanceInitCmd>(tied(this, [this] { refreshView(); }))->send();
}

void BankMainView::refreshView() {
    constexpr double kSettling = 7, kPause = SEC_OF_MIN;
    constexpr float kLarge = 60, kSmall = 30, kGap = 10;
    const double now = getTimeStamp(), settled = balance().m_myNextIncomeTime + kSettling;
    // Asks seven seconds after the next interest is due, or in a minute if that has passed. With
    // interest due at 1000, the next request is at 1007 when it is now 900, and at 1070 when it is
    // now 1010.
    askAt_ = settled > now ? settled : now + kPause;

    const bool hasIncome = balance().lastIncome > 0;
    ui->m_lastGold->setFontSize(hasIncome ? kLarge : kSmall);
    ui->m_lastGold->setString(hasIncome ? CC_CMDITOA(balance().lastIncome) : getLang("149257"));
    ui->m_goldIcon->setVisible(hasIncome);
    // Puts the icon to the left of the number, so it must come after the font size and the text,
    // which decide the width. With the label at 300, a text 100 wide and an icon 40 wide, it lands
    // at 300 - 50 - 20 - 10 = 220.
    ui->m_goldIcon->setPositionX(ui->m_lastGold->getPositionX() - ui->m_lastGold->getContentSize().width / 2 -
                                 ui->m_goldIcon->getContentSize().width / 2 - kGap);
    ui->m_accumGold->setString(balance().totalIncome > 0 ? CC_CMDITOA(balance().totalIncome) : getLang("149257"));
    ui->m_yearRateNum->setString(decimals(balance().m_yearRate, 2) + "%");
    // Breaks off a running count, as the answer's balance is newer than the one it was heading
    // for.
    endCount();
    ui->m_redPoint->setVisible(balance().hasNewIncome);
    if (balance().hasNewIncome) showNewIncome();
}

void BankMainView::showNewIncome() {
    constexpr float kHeight = 215, kLargest = 3, kGrow = 0.5f, kShrink = 0.2f;
    const auto gold = DropRdAni::create(R_GOLD);
    gold->setPosition(0, kHeight);
    ui->m_dropNode->addChild(gold);
    ui->m_lastGold->runAction(actions::sequence({actions::scaleTo(kGrow, kLargest), actions::scaleTo(kShrink, 1)}));
}

void BankMainView::setTotalNum(double total) {
    constexpr float kStep = 0.05f, kPulse = 0.1f, kSmall = 0.95f, kLarge = 1.15f;
    // Must be read before endCount(), which overwrites the field with the account's new balance.
    // Without it the count would have nothing to cover.
    const double before = m_myFinTotalGold;
    endCount();
    m_myCurTotalGold = before;
    m_myFinTotalGold = total;
    ui->m_wealthGold->setString(CC_CMDITOA(before));
    flyGold(total > before);
    // Pulses without end; endCount() is what stops it.
    ui->m_wealthGold->runAction(actions::repeatForever(
        actions::sequence({actions::scaleTo(kPulse, kSmall), actions::scaleTo(kPulse, kLarge)})));
    m_entry_updateGoldText = scheduleInScene([this](float) { updateGoldText(); }, kStep);
}

/// By halves while much is missing, then slower.
void BankMainView::updateGoldText() {
    constexpr double kMuch = 25, kSome = 15, kFive = 5;
    // From 100 to 180, the steps are 40, 20 and 5, which makes 165, and then 1 at a time for the
    // last 15. Rounding down drops a missing fraction when counting up; endCount() then writes the
    // exact balance.
    const double missing = std::floor(m_myFinTotalGold - m_myCurTotalGold), size = std::fabs(missing);
    // Written this way round so that a size that isn't a number ends the count, too.
    if (!(size > 0)) return endCount();
    const double step = size > kMuch ? size / 2 : size > kSome ? kFive : 1;
    m_myCurTotalGold += std::copysign(step, missing);
    ui->m_wealthGold->setString(CC_CMDITOA(m_myCurTotalGold));
}

// Safe to call with or without a running count: the handle is set to zero as it is given up, so
// the same schedule isn't cancelled twice. The scale is reset because stopping in the middle of a
// pulse leaves the label too large or too small. An unknown account writes no text, or its zero
// would pass for a balance.
void BankMainView::endCount() {
    unschedule(std::exchange(m_entry_updateGoldText, 0));
    m_myFinTotalGold = balance().m_myTotalGold;
    ui->m_wealthGold->stopAllActions();
    ui->m_wealthGold->setScale(1);
    if (balance().isKnown()) ui->m_wealthGold->setString(CC_CMDITOA(m_myFinTotalGold));
}

/// Between the player's purse, at the top right of the window, and the balance.
void BankMainView::flyGold(bool isDeposit) {
    constexpr Vec2 kFromCorner{40, 35};
    constexpr float kIn = 1.5f, kOut = 2.5f, kEase = 4;
    constexpr Color3 kGold[] = {{255, 215, 90}, {255, 190, 50}, {255, 235, 150}};
    const Size window = Director::getInstance().getWinSize();
    // The coins are children of the wealth node, so the window's corner has to be converted to
    // that node's space. Its origin is the other end of the flight.
    const Vec2 purse =
        ui->m_wealthNode->convertToNodeSpace({window.width - kFromCorner.x, window.height - kFromCorner.y});
    for (int i = 0; i < 3; ++i) {
        // The particle files are numbered from 1 and the colours from 0. The loop must not run
        // past the three entries of kGold.
        const NodePtr gold = addParticle(*ui->m_wealthNode, "particle/Collection_expF_" + std::to_string(i + 1));
        if (!gold) continue;
        gold->setColor(kGold[i]);
        gold->setPosition(isDeposit ? purse : Vec2{});
        gold->runAction(actions::sequence(
            {actions::easeOut(actions::moveTo(isDeposit ? kIn : kOut, isDeposit ? Vec2{} : purse), kEase),
             actions::removeSelf()}));
    }
}

}  // namespace
