// Sends a dragon on a journey, shows how long it stays away, and hands over what it brought home.
#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/SendAbout.h"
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
#include "host/Notifications.h"
#include "host/YesNoDialog.h"

class DragonExploreView : public PanelPopup {
public:
    /// Nothing when there is no dragon of that index.
    static std::shared_ptr<DragonExploreView> create(int index);

    void onClickBtn1() { clickExplore(1); }
    void onClickBtn2() { clickExplore(2); }
    void onClickBtn3() { clickExplore(3); }
    void onClickBtn4() { clickExplore(4); }
    void onClickCallback();
    void onClickRightBack();
    void onClickReward() { takeReward(share_); }
    void onClickRestart() { takeReward(false); }

    void onEnter() override;
    void onTap(float x, float y) override;

    std::shared_ptr<DragonExploreView_lua_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByIndex(index_); }
    void refreshView();
    void updateTime();
    void showReward(const Array& rewards);
    void clickExplore(int type) { DragonController::sendDragonToExplore(dragon().getUuid(), type); }
    void takeReward(bool share) { DragonController::getExploreReward(dragon().getUuid(), share); }

    int index_ = 0;
    bool share_ = false;
    DragonExploreState state_ = DragonExploreState::Resting;
};

namespace {

const ScreenRows screens{{"DragonExploreView", creates<&DragonExploreView::create>, {0}}};

/// Ends a journey at once, for friendship.
class cmdImmediatelyTravel : public LuaCommandBase {
public:
    explicit cmdImmediatelyTravel(const std::string& dragon) : LuaCommandBase("petdragon.immediately.travel") {
        putParam("uuid", dragon);
    }

protected:
    void onReply(const Dictionary& params) override { DragonController::synchronizeDragonData(params); }
};

/// Friendship that the seconds left of a journey cost.
double priceOf(double seconds) {
    const Dictionary& settings = DragonManager::getInstance().dragonDataConfig;
    return std::ceil(seconds * settings["k2"].number(1));
}

}  // namespace

std::shared_ptr<DragonExploreView> DragonExploreView::create(int index) {
    auto view = std::make_shared<DragonExploreView>();
    view->index_ = index;
    if (!view->dragon() || !DragonExploreView_lua_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const auto& ui = *view->ui;
    ui.m_checkBox->setVisible(false);
    view->watchOutside(ui.m_viewBg);
    return view;
}

void DragonExploreView::onEnter() {
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
    scheduleInScene(
        [this](float) {
            if (state_ == DragonExploreState::Exploring) updateTime();
        },
        1);
}

void DragonExploreView::refreshView() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    state_ = dragon.getExploreState();
    const Array rewards = dragon.getExploreReward();
    const bool isBack = state_ == DragonExploreState::Rewarding;
    ui->m_selectNode->setVisible(state_ == DragonExploreState::Resting);
    ui->m_exploringNode->setVisible(state_ == DragonExploreState::Exploring);
    ui->m_rewardNode->setVisible(isBack && !rewards.empty());
    ui->m_restartNode->setVisible(isBack && rewards.empty());
    if (state_ == DragonExploreState::Exploring) {
        updateTime();
    } else if (isBack) {
        ui->m_descTxt->setString(getLang(rewards.empty() ? "164340" : "164338"));
        showReward(rewards);
    } else {
        ui->m_descTxt->setString(getLang("164334"));
        int type = 1;
        for (Button* button : {ui->m_btn1, ui->m_btn2, ui->m_btn3, ui->m_btn4}) {
            const std::string hours = DragonController::getExploreCDByType(type);
            const bool isFond = DragonController::overExploreIntimacyLimit(index_, type);
            const double limit = DragonManager::getInstance().getExploreTimeAndLimit(type++).second;
            button->setEnabled(isFond);
            CCCommonUtilsForLua::setButtonTitle(
                button, isFond ? getLang("164335", hours) : getLang("dragon_journey_needs", hours, CC_CMDITOA(limit)));
        }
    }
}

void DragonExploreView::updateTime() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    const double end = dragon.getExploreEndTime();
    const double left = std::max(0.0, std::floor(end - getTimeStamp()));
    ui->m_descTxt->setString(getLang("164336", format_time(left)));
    const double price = priceOf(left);
    ui->m_rightBackLbl->setString(CC_CMDITOA(price));
    ui->m_rightBackBtn->setEnabled(price <= dragon.getIntimacy());
    if (end < getTimeStamp()) DragonController::updateDragonInfoByUuid(dragon.getUuid());
}

void DragonExploreView::showReward(const Array& rewards) {
    constexpr int kMost = 4;
    constexpr float kStep = 140;
    ui->m_reward->removeAllChildren();
    const std::vector<RewardEntry> entries = readRewards(rewards);
    const int count = std::min(static_cast<int>(entries.size()), kMost);
    for (int i = 0; i < count; ++i) {
        const auto cell = DragonItemCell::create(i);
        if (!cell) return;
        cell->refreshCell({entries[static_cast<std::size_t>(i)]}, i);
        cell->setAnchorPoint(0.5F, 0.5F);
        cell->setPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kStep, 0);
        ui->m_reward->addChild(cell);
    }
}

void DragonExploreView::onClickCallback() {
    YesNoDialog::show(getLang("164354"), tied(this,
                                              [this] {
                                                  const DragonObject asked = dragon();
                                                  if (asked.getExploreState() == DragonExploreState::Exploring &&
                                                      asked.getExploreEndTime() > getTimeStamp())
                                                      DragonController::callBackDragonFromExplore(asked.getUuid());
                                              }))
        .showCancelButton();
}

void DragonExploreView::onClickRightBack() {
    const std::string uuid = dragon().getUuid();
    sendAbout(journeyOf(uuid), std::make_shared<cmdImmediatelyTravel>(uuid));
}

void DragonExploreView::onTap(float x, float y) {
    if (state_ != DragonExploreState::Rewarding || !isTouchInside(ui->m_checkBox, x, y)) return;
    share_ = !share_;
    ui->m_checkBox->setVisible(share_);
}
