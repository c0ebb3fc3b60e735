// Sends a dragon on a journey, shows how long it stays away, and hands over what it brought home.
#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "DragonExploreView_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonCommands.h"
#include "game/NewDragon/DragonItemCell.h"
#include "game/NewDragon/DragonManager.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/YesNoDialog.h"

// Shows one of three parts by the dragon's state: journeys to choose from, the time left, or what
// was brought home. A pressed button sends its order through waitFor and rests.
// MSG_DRAGON_REFRESH_VIEW then leads to refreshView, which ends the waiting and chooses the part
// anew. A timer moves the countdown and asks for news once the time is over.
class DragonExploreView : public PanelPopup {
public:
    /// Nothing when there is no dragon of that index.
    static std::shared_ptr<DragonExploreView> create(int index);

    // The number is the type of journey. It has to match the button's place in showJourneys, which
    // counts the same buttons from 1.
    void onClickBtn1() { clickExplore(ui->m_btn1, 1); }
    void onClickBtn2() { clickExplore(ui->m_btn2, 2); }
    void onClickBtn3() { clickExplore(ui->m_btn3, 3); }
    void onClickBtn4() { clickExplore(ui->m_btn4, 4); }
    void onClickCallback();
    void onClickRightBack();
    void onClickReward() { takeReward(ui->m_rewardBtn, share_); }
    // Shown when the dragon is back with nothing. It still takes the reward, without sharing.
    void onClickRestart() { takeReward(ui->m_restartBtn, false); }
    void onClickShare() { ui->m_checkBox->setVisible(share_ = !share_); }

    void onEnter() override;

    std::shared_ptr<DragonExploreView_lua_ui> ui;

private:
    // Looked up anew at each call, so the view works with the present data and keeps no dragon of
    // its own. The result may be empty.
    DragonObject dragon() const { return DragonController::getDragonInfoByIndex(index_); }
    void refreshView();
    void showJourneys();
    void updateTime();
    void askWhenBack();
    void showReward(const Array& rewards);
    void clickExplore(Button* button, int type);
    void takeReward(Button* button, bool share);
    /// Sends `order` for the dragon. The button rests until there is news of it.
    template <class Order>
    void waitFor(Button* button, const Order& order) {
        // Which buttons come back depends on the state: refreshView frees three of them,
        // showJourneys the four journeys, and updateTime the early return.
        button->setEnabled(false);
        waiting_.show(button);
        order(dragon().getUuid());
    }

    int index_ = 0;
    bool share_ = false;
    /// The journey's time is running.
    bool counts_ = false;
    WaitInterface waiting_;
    /// The player has asked to end the journey at once.
    bool finishes_ = false;
};

namespace {

const ScreenRows screens{{"DragonExploreView",
                          creates<&DragonExploreView::create>,
                          {0},
                          Shown::Dialog,
                          "m_btn1 m_btn2 m_btn3 m_btn4: each rests until there is news of the dragon"}};

/// Ends a journey at once, for friendship.
class cmdImmediatelyTravel : public StrictCommand {
public:
    explicit cmdImmediatelyTravel(const std::string& dragon) : StrictCommand("petdragon.immediately.travel") {
        putParam("uuid", dragon);
    }

protected:
    // The view doesn't hear from this command directly; it redraws when MSG_DRAGON_REFRESH_VIEW is
    // posted.
    void onReply(const Dictionary& params) override { DragonController::synchronizeDragonData(params); }
};

/// Friendship that the seconds left of a journey cost.
double priceOf(double seconds) {
    const Dictionary& settings = dragons().dragonDataConfig;
    // Rounded up, so a part of a point costs a whole one: with k2 at 0.1, 25 seconds cost 3.
    return std::ceil(exact(seconds * settings["k2"].number(1)));
}

}  // namespace

std::shared_ptr<DragonExploreView> DragonExploreView::create(int index) {
    auto view = std::make_shared<DragonExploreView>();
    view->index_ = index;
    // The index must be set before this, since dragon() reads it. The layout is not built when
    // there is no dragon.
    if (!view->dragon() || !DragonExploreView_lua_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->watchOutside(view->ui->m_viewBg);
    return view;
}

void DragonExploreView::onEnter() {
    // Drawn on entering, because news that came before the observer was set would be missed.
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
    scheduleInScene(
        [this](float) {
            if (counts_) updateTime();
            askWhenBack();
        },
        1);
}

void DragonExploreView::refreshView() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    // News ends the waiting before the state is looked at, so the view is freed even when the
    // state is none of those shown below.
    waiting_.remove();
    finishes_ = false;
    const DragonExploreState state = dragon.getExploreState();
    // Compares by the order of the enum: a state before Resting or after Rewarding leaves the
    // parts as they were.
    if (state < DragonExploreState::Resting || state > DragonExploreState::Rewarding) return;
    const Array rewards = dragon.getExploreReward();
    const bool isBack = state == DragonExploreState::Rewarding;
    counts_ = state == DragonExploreState::Exploring;
    ui->m_selectNode->setVisible(state == DragonExploreState::Resting);
    ui->m_exploringNode->setVisible(counts_);
    ui->m_rewardNode->setVisible(isBack && !rewards.empty());
    ui->m_restartNode->setVisible(isBack && rewards.empty());
    // The journey buttons and the early return are not in this list, because they have conditions
    // of their own.
    for (Button* button : {ui->m_callbackBtn, ui->m_rewardBtn, ui->m_restartBtn}) button->setEnabled(true);
    if (counts_) {
        updateTime();
    } else if (isBack) {
        ui->m_descTxt->setString(getLang(rewards.empty() ? "164340" : "164338"));
        showReward(rewards);
    } else {
        showJourneys();
    }
}

void DragonExploreView::showJourneys() {
    ui->m_descTxt->setString(getLang("164334"));
    int type = 1;
    for (Button* button : {ui->m_btn1, ui->m_btn2, ui->m_btn3, ui->m_btn4}) {
        CCCommonUtilsForLua::setButtonTitle(button, getLang("164335", DragonController::getExploreCDByType(type)));
        // The type is raised only here, after the title has used it, so both belong to the same
        // journey.
        button->setEnabled(DragonController::overExploreIntimacyLimit(index_, type++));
    }
}

void DragonExploreView::updateTime() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    // Whole seconds, and never below zero: 12.7 left shows as 12, and an end that has passed shows
    // as 0.
    const double left = std::max(0.0, std::floor(dragon.getExploreEndTime() - getTimeStamp()));
    ui->m_descTxt->setString(getLang("164336", format_time(left)));
    // The price falls with the time left, so a button that was too dear may become free to press
    // while the player watches.
    ui->m_rightBackBtn->setEnabled(!finishes_ && priceOf(left) <= dragon.getIntimacy());
}

/// By the server's clock it may still be on its way: then the next second asks again.
void DragonExploreView::askWhenBack() {
    const DragonObject dragon = this->dragon();
    if (!counts_ || !dragon || dragon.getExploreEndTime() >= getTimeStamp()) return;
    // Stopped before asking, so that the timer doesn't ask again each second while the answer is
    // on its way. refreshView starts it again if the dragon is still exploring.
    counts_ = false;
    DragonController::updateDragonInfoByUuid(dragon.getUuid());
}

void DragonExploreView::showReward(const Array& rewards) {
    constexpr int kMost = 4;
    constexpr float kStep = 140;
    // refreshView may run many times while the dragon is back; without this the cells would pile
    // up.
    ui->m_reward->removeAllChildren();
    const std::vector<RewardEntry> entries = readRewards(rewards);
    // Rewards after the fourth are not drawn, though they are still part of what is taken.
    const int count = std::min(static_cast<int>(entries.size()), kMost);
    for (int i = 0; i < count; ++i) {
        const auto cell = DragonItemCell::create();
        if (!cell) return;
        cell->refreshCell({entries[i]});
        cell->setAnchorPoint(0.5F, 0.5F);
        // Centres the row on the node: three cells stand at -140, 0 and 140, four at -210, -70, 70
        // and 210. The division is done in floats, or an even count would be off centre.
        cell->setPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kStep, 0);
        ui->m_reward->addChild(cell);
    }
}

void DragonExploreView::clickExplore(Button* button, int type) {
    waitFor(button, [type](const std::string& dragon) { DragonController::sendDragonToExplore(dragon, type); });
}

void DragonExploreView::takeReward(Button* button, bool share) {
    waitFor(button, [share](const std::string& dragon) { DragonController::getExploreReward(dragon, share); });
}

void DragonExploreView::onClickCallback() {
    // The button rests only once the player has said yes; after a no nothing has changed.
    const auto callBack = [this] { waitFor(ui->m_callbackBtn, &DragonController::callBackDragonFromExplore); };
    YesNoDialog::show(getLang("164354"), tied(this, callBack)).showCancelButton();
}

void DragonExploreView::onClickRightBack() {
    // updateTime runs each second and would enable the button again while the order is under way;
    // this flag holds it off until the next refreshView.
    finishes_ = true;
    waitFor(ui->m_rightBackBtn,
            [](const std::string& dragon) { std::make_shared<cmdImmediatelyTravel>(dragon)->send(); });
}
