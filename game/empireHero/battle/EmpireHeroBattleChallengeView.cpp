// Plays a challenge as the server has fought it. The popup with its outcome closes the replay.
#include <memory>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "EmpireHeroBattleChallengeView_ui.h"
#include "engine/Label.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/ecs/HeroConst.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/HeroChallengeController.h"
#include "game/empireHero/battle/HeroChallengeScene.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/PortActController.h"

// Replays a finished fight on twelve seats, six for each side. create takes the current challenge
// controller, lets it build the scene on the seats of the layout and keeps both; onEnter then
// starts a tick that drives the scene and the round label. The replay ends through messages: one
// closes it at once, the other makes it wait until the won items have landed and no other popup
// lies on top. Two flags carry that wait between the message handlers, a timer and the tick.
class EmpireHeroBattleChallengeView : public PopupBaseView {
public:
    /// Nothing without a challenge.
    static std::shared_ptr<EmpireHeroBattleChallengeView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }

    /// Skips to the outcome.
    void onControlButton2();
    void onControlButtonDetail() { openDialog("EmpireHeroRestraintView"); }
    void onControlButtonSpeed() { CCCommonUtilsForLua::flyHint(getLang("102192")); }

    std::shared_ptr<EmpireHeroBattleChallengeView_ui> ui;

private:
    void update(float dt);
    void onCallBackDelayClose();
    /// When the spoils have arrived and nothing lies over the replay.
    void closeAfterSpoils();

    /// Kept alive because the scene builds on it.
    std::shared_ptr<HeroChallengeController> challenge_;
    // Set in create after initScene; the tick, the animation message and the skip button all use
    // it without a check.
    std::shared_ptr<HeroChallengeScene> scene_;
    // True once a delayed close was asked for while there were won items.
    bool m_isWaitingClose = false;
    // Set by the arrival message or by the timer. It stays set while another popup is on top, so
    // that a later tick can still close the replay.
    bool haveSpoilsArrived_ = false;
};

namespace {

Dictionary fighter(const char* id, int side, int pos) {
    return {{"id", id}, {"side", side}, {"pos", pos}, {"level", 12}, {"maxHp", 900}};
}
// The blow lands on the other side: 3 - side turns 1 into 2 and 2 into 1. Both the striker and the
// one struck stand at pos 1.
Dictionary blow(int side, int hurt) {
    const Dictionary result{{"side", 3 - side}, {"pos", 1}, {"hp", 0}, {"isCri", side}, {"hurt", hurt}};
    return {{"side", side}, {"pos", 1}, {"target", 1}, {"ret", Array{result}}};
}
// Side 1 wins in two rounds. Its blows of 400 and 500 add up to 900, the maxHp given to each
// fighter here.
const Dictionary kSample{
    {"emInfos",
     Array{fighter("4130001", 1, 1), fighter("4130003", 1, 4), fighter("1750101", 2, 1), fighter("1750102", 2, 2)}},
    {"battle", Dictionary{{"win", 1},
                          {"rounds", Array{Dictionary{{"actions", Array{blow(1, 400), blow(2, 120)}}},
                                           Dictionary{{"actions", Array{blow(1, 500)}}}}}}},
};

const ScreenRows screens{
    {"EmpireHeroBattleChallengeView",
     [](const Args& args) -> NodePtr {
         // With a report, the controller is set up first and then takes it, so that create finds
         // it ready. Without one, create works with whatever controller the manager holds at that
         // time.
         if (args.has(0)) {
             heroHall().initChallengeController();
             heroHall().getHeroChallengeController()->takeReport(args.dictionary(0));
         }
         return EmpireHeroBattleChallengeView::create();
     },
     {kSample}},
};

}  // namespace

std::shared_ptr<EmpireHeroBattleChallengeView> EmpireHeroBattleChallengeView::create() {
    // The same pointer is kept in challenge_, where update compares it with the manager's current
    // one.
    const auto challenge = heroHall().getHeroChallengeController();
    auto view = std::make_shared<EmpireHeroBattleChallengeView>();
    if (!challenge || !EmpireHeroBattleChallengeView_ui::create(*view)) return nullptr;
    view->setTag(112358);
    // The fighters come in one size for all devices.
    view->setHDPanelFlag(false);
    view->challenge_ = challenge;
    const EmpireHeroBattleChallengeView_ui& ui = *view->ui;
    // The seats come from the layout, so this has to follow the creation of the ui. The scene is
    // fetched only after this call. Seats are passed in the order 1 to 6, players before monsters.
    challenge->initScene(
        {ui.m_seatPlayer1, ui.m_seatPlayer2, ui.m_seatPlayer3, ui.m_seatPlayer4, ui.m_seatPlayer5, ui.m_seatPlayer6},
        {ui.m_seatMonster1, ui.m_seatMonster2, ui.m_seatMonster3, ui.m_seatMonster4, ui.m_seatMonster5,
         ui.m_seatMonster6},
        ui.m_bloodBarLayer);
    view->scene_ = challenge->getScene();
    return view;
}

void EmpireHeroBattleChallengeView::onEnter() {
    constexpr float kTick = 0.1f;
    // Ten ticks a second drive the scene and also check whether the replay may close.
    scheduleInScene([this](float dt) { update(dt); }, kTick);
    CCSafeNotificationCenter::observe(this, Msg_Animation_Play_End,
                                      [this](const Value& end) { scene_->onCallBackAnimationFinished(end.array()); });
    // The lost fight's popup posts this one, which closes the replay without waiting. The won
    // fight's popup posts the delayed one below, after it has sent its rewards flying.
    CCSafeNotificationCenter::observe(this, Msg_Challenge_Close_View, [this] { closeSelf(); });
    CCSafeNotificationCenter::observe(this, Msg_Challenge_DelayClose_View, [this] { onCallBackDelayClose(); });
    CCSafeNotificationCenter::observe(this, Msg_PortAct_RemoveLayerColor, [this] {
        // An arrival counts only while the replay waits for one; at other times the flag stays
        // false, so items landing earlier can't close a running fight.
        haveSpoilsArrived_ = m_isWaitingClose;
        closeAfterSpoils();
    });
}

void EmpireHeroBattleChallengeView::update(float dt) {
    // The next player has had no such challenge.
    if (heroHall().getHeroChallengeController() != challenge_) {
        // Returns at once, so that the scene of a replaced controller isn't advanced any more.
        closeSelf();
        return;
    }
    scene_->update(dt);
    // A negative index leaves the label as it was. Others are shown as they are, without adding
    // one.
    if (const int round = scene_->getCurRoundIdx(); round >= 0) ui->m_labCurRound->setString(std::to_string(round));
    // Asked again on each tick because the timer only sets the flag, and because a popup that
    // covered the replay may have gone since the items arrived.
    closeAfterSpoils();
}

void EmpireHeroBattleChallengeView::closeAfterSpoils() {
    if (haveSpoilsArrived_ && PopupViewController::getCurrentPopupView().get() == this) closeSelf();
}

/// Without items nothing flies whose arrival would close the replay.
void EmpireHeroBattleChallengeView::onCallBackDelayClose() {
    m_isWaitingClose = !challenge_->wonItems().empty();
    // With nothing won the replay closes here, and no timer is started.
    if (!m_isWaitingClose) return closeSelf();
    // The host may let nothing fly, and say nothing.
    constexpr float kLongestFlight = 5;
    // Sets the flag and leaves the closing to the next tick, so the rule about popups on top holds
    // here too.
    scheduleOnce([this] { haveSpoilsArrived_ = true; }, kLongestFlight);
}

void EmpireHeroBattleChallengeView::onControlButton2() {
    constexpr int kVip = 3;
    // Both conditions must hold: level 3 or more, and an end time not yet past. Level 5 with an
    // expired end time gets the hint as well, and the replay goes on.
    if (GlobalDataCtr::getPlayerVipLevel() < kVip || GlobalDataCtr::getPlayerVipEndTime() < getWorldTime()) {
        CCCommonUtilsForLua::flyHint(getLang("700232", kVip));
        return;
    }
    scene_->stopFight();
}
