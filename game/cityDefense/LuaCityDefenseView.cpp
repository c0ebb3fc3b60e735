// The city's wall: what is left of it, whether it burns, and the ways to save it.
#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>
#include <vector>

#include "CityDefenseViewForLua_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/cityDefense/CityDefenseCommands.h"
#include "game/cityDefense/WallFire.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CityWall.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/TipsView.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

// A popup that redraws itself from CityWall every second. The buttons only send commands; the
// replies change the host's state, and the notifications observed in onEnter() lead to another
// redraw. On a despot server the view also keeps a countdown of its own, fed by parseCsInfo().
class LuaCityDefenseView : public PopupBaseView {
public:
    /// Shows itself.
    static std::shared_ptr<LuaCityDefenseView> create(const Dictionary& dict);

    void onHelpClick();
    void onClickAddDefense();
    void onFuFeiClick();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<CityDefenseViewForLua_ui> ui;

private:
    void showFirstTexts();
    void onEnterFrame();
    void showRepair(double now);
    double wallValue(double now);
    void showFull();
    void showBurning(double secondsLeft);
    void showDamaged();
    void showBar(double value, double maximum);

    void parseCsInfo(const Dictionary& reply);

    void changeST(bool burns);
    void addParticle(std::string_view name, Vec2 at);
    void addParticleToBatch(const NodePtr& particle);

    /// Particles that are mixed alike are drawn together.
    std::vector<std::pair<BlendFunc, Node*>> m_parVec;
    // The points of the latest redraw, which become the wall's value when a paid reply brings
    // none.
    double shownValue_ = 0;
    // Whether the flames are in place; changeST() compares with it so that the redraws do not
    // build them anew.
    bool burns_ = false;
    bool isDespot_ = false;
    // Together with isDespot_ this locks both buttons. Both flags are read once, in create().
    bool isInBattleZone_ = false;
    /// What the despot server said: points a second, and the wall counted down from there.
    std::optional<double> fireRate_;
    std::optional<double> csDefenseVal_;
};

namespace {

constexpr int kWallEffect = 125;

// Rounded down like the result of wallLeft(), so a full wall compares equal: 1000.5 and an effect
// of 200 make 1200.
double wallMaximum() {
    const FunBuildInfo wall =
        FunBuildController::getFunbuildForLua(FunBuildController::getMaxLvBuildByType(FUN_BUILD_FORT));
    return std::floor(wall.para3() + CCCommonUtilsForLua::getEffectValueByNum(kWallEffect));
}

const ScreenRows screens{
    {"LuaCityDefenseView", creates<&LuaCityDefenseView::create>, {Dictionary{{"itemId", "416000000"}}}, Shown::Self},
};

}  // namespace

// Gives null when the layout can't be built, before anything touches ui. The despot flags must be
// set before the first redraw, which reads them.
std::shared_ptr<LuaCityDefenseView> LuaCityDefenseView::create(const Dictionary&) {
    constexpr int kSheets = 8;
    auto view = std::make_shared<LuaCityDefenseView>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    if (!CityDefenseViewForLua_ui::create(*view)) return nullptr;
    view->setTouchEnabled(true);
    view->showFirstTexts();
    for (Node* place : {view->ui->m_fireNode1, view->ui->m_fireNode2}) {
        ::addParticles(*place, "UiFire_", 4, 1);
    }
    view->isDespot_ = thrones().isDespotServer();
    view->isInBattleZone_ = thrones().isInDespotBattleZone();
    // The answer comes as kDespotDefense and ends in parseCsInfo(); until then wallValue() uses
    // the host's numbers.
    if (view->isDespot_) CrossThroneManager::requestDefenseData();
    // Replaces the first texts with the real state before the popup is added, instead of waiting
    // for the timer of onEnter().
    view->onEnterFrame();
    PopupViewController::addPopupInView(view, false);
    return view;
}

void LuaCityDefenseView::showFirstTexts() {
    setTitleName(getLang("102206"));
    ui->m_fullbar->setVisible(false);
    ui->m_statusTxt->setString(getLang("102335"));
    ui->m_defMsgLabel->setString(getLang("102341"));
    ui->m_statusDesc->setString(WallFire::firstLine());
    ui->m_fireLabel->setString(getLang("102339"));
    fitMarqueeStyle(ui->m_fireLabel);
    ui->m_timeTxt->setString(getLang("102336"));
    ui->m_timeDesc->setString(getLang("102338", ""));
    ui->m_fuFeiBtnTxt->setString(getLang("102340"));
    // The redraws leave the price alone, so it is written only here.
    ui->m_fuFeiValue->setString(CityWall::fire("fire1_3").text());
}

void LuaCityDefenseView::onEnter() {
    CCSafeNotificationCenter::observe(this, kWallRepaired, [this](const Value& reply) {
        if (reply.isDictionary()) onEnterFrame();
    });
    // The command has already fallen back on wallLeft(), which doesn't know the despot countdown.
    // When the reply has no cityDef, the number on the screen takes its place, so the wall doesn't
    // jump.
    CCSafeNotificationCenter::observe(this, kFireIsOut, [this](const Value& reply) {
        if (!reply.isDictionary()) return;
        // The wall keeps what it has at this moment.
        if (!reply.dictionary().has("cityDef")) CityWall::setCityDefenseVal(shownValue_);
        onEnterFrame();
    });
    CCSafeNotificationCenter::observe(this, kDespotDefense, [this](const Value& reply) {
        if (reply.isDictionary()) parseCsInfo(reply.dictionary());
    });
    // On a despot server wallValue() takes off one second's points per call, so this interval has
    // to match the unit of fireRate_.
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

// Removes the particles and resets burns_, so the next redraw after entering again can light the
// fire anew.
void LuaCityDefenseView::onExit() { changeST(false); }

// What is shown, from the host's state of the wall.

void LuaCityDefenseView::onEnterFrame() {
    const double now = WorldController::getTime();
    const double fireEnds = CityWall::cityFireStamp();
    showRepair(now);
    const double maximum = wallMaximum();
    // wallValue() may move the countdown on, so it is called once per redraw and its result is
    // kept for all later uses.
    const double value = shownValue_ = wallValue(now);
    // Off unless showBurning() turns it on: there is nothing to put out otherwise.
    ui->m_fufeiBtn->setEnabled(false);
    // A full wall comes before a burning one, so at the maximum no fire is shown even if its end
    // is still ahead. The stamps are in milliseconds: an end 90000 away gives showBurning() 90
    // seconds.
    if (value >= maximum) showFull();
    else if (now < fireEnds) showBurning((fireEnds - now) / 1000);
    else showDamaged();
    showBar(value, maximum);
    // Has to come last, since showRepair() and showBurning() may just have enabled the buttons.
    if (!isDespot_ || !isInBattleZone_) return;
    ui->m_defBtn->setEnabled(false);
    ui->m_fufeiBtn->setEnabled(false);
}

// The free repair is ready once the delay since the last one has passed. With a last repair at
// 1000000 and a delay of 30 minutes it is ready after 2800000; at 2740000 the button counts down
// from 60 seconds.
void LuaCityDefenseView::showRepair(double now) {
    constexpr double kMinute = 60000;
    const double ready = CityWall::cityLastUpdateDefenseStamp() + CityWall::cityUpdateDefenseDelayMin() * kMinute;
    const bool isReady = now > ready;
    // showFull() runs later in the same redraw and turns the button off again when there is
    // nothing to repair.
    ui->m_defBtn->setEnabled(isReady);
    CCCommonUtilsForLua::setButtonTitle(ui->m_defBtn, isReady ? "" : format_time((ready - now) / 1000));
    ui->m_fireLabel->setString(isReady ? getLang("102339") : "");
    ui->m_defLabel->setString(isReady ? numberText(CityWall::fire("fire1_2").number()) : "");
    ui->m_defIcon->setVisible(isReady);
}

// Not a plain getter: while a despot server's fire burns and its value is known, each call takes
// one fireRate_ off the countdown. From 500 with a rate of 3 the calls give 497, then 494. In all
// other cases the host's state decides.
double LuaCityDefenseView::wallValue(double now) {
    if (now < CityWall::cityFireStamp() && isDespot_ && csDefenseVal_) {
        csDefenseVal_ = *csDefenseVal_ - fireRate_.value_or(0);
        // Only the returned number stops at 0; the countdown itself may go below.
        return std::max(0.0, *csDefenseVal_);
    }
    return WallFire::wallLeft();
}

// Hides the repair controls that showDamaged() brings back, so the two must stay each other's
// opposite for the middle node, the button and the full bar.
void LuaCityDefenseView::showFull() {
    changeST(false);
    ui->m_middleNode->setVisible(false);
    ui->m_fullbar->setVisible(true);
    ui->m_defBtn->setVisible(false);
    ui->m_defBtn->setEnabled(false);
    ui->m_defMsgLabel->setString("");
    ui->m_fullTip->setString(getLang("102331"));
}

void LuaCityDefenseView::showBurning(double secondsLeft) {
    // Makes the shared nodes visible and writes the texts of a wall without fire, so it must run
    // before the lines below replace them.
    showDamaged();
    changeST(true);
    ui->m_fufeiBtn->setEnabled(true);
    ui->m_defMsgLabel->setString(getLang("102332"));
    ui->m_statusTxt->setString(getLang("102335"));
    // fireRate_ is empty until a despot server has answered, and rateLine() copes with that.
    ui->m_statusDesc->setString(WallFire::rateLine(fireRate_));
    ui->m_timeDesc->setString(getLang("102338", WallFire::timeLeft(secondsLeft)));
}

void LuaCityDefenseView::showDamaged() {
    ui->m_middleNode->setVisible(true);
    ui->m_defBtn->setVisible(true);
    ui->m_fullbar->setVisible(false);
    ui->m_fullTip->setString("");
    ui->m_defMsgLabel->setString(getLang("102341"));
    ui->m_timeTxt->setString(getLang("102336"));
    ui->m_timeDesc->setString(getLang("102344"));
    ui->m_statusTxt->setString(getLang("102342"));
    ui->m_statusDesc->setString(getLang("102343"));
    // showBurning() passes through here as well. Without this check the flames would be removed
    // and rebuilt at every redraw.
    if (WorldController::getTime() >= CityWall::cityFireStamp()) changeST(false);
}

void LuaCityDefenseView::showBar(double value, double maximum) {
    // A maximum of 0 gives an empty bar instead of a division by zero.
    const double share = maximum > 0 ? value / maximum : 0;
    // Keeps the bar within its frame: 1500 of 2000 scales it to 0.75, and 2500 of 2000 to 1, while
    // the label still tells 2500.
    ui->m_defbar->setScaleX(static_cast<float>(std::clamp(share, 0.0, 1.0)));
    ui->m_defbarLabel->setString(getLang("102170", CC_CMDITOA(value), CC_CMDITOA(maximum)));
}

void LuaCityDefenseView::onClickAddDefense() {
    // Stops a second tap at once; the next redraw decides again from the stamp of the last repair.
    ui->m_defBtn->setEnabled(false);
    std::make_shared<AddDefenseCommand>()->send();
    sendAdjustStatistic("RecoverCityDef");
}

// The offer holds only while the fire burns. Price and condition are passed as functions, so they
// give the values of the moment when they are called, not those of the tap.
void LuaCityDefenseView::onFuFeiClick() {
    askToPay(this, {.text = getLang("102334"),
                    .button = getLang("102340"),
                    .price = [] { return CityWall::fire("fire1_3").integer(); },
                    .holds = [] { return WorldController::getTime() < CityWall::cityFireStamp(); },
                    .pay =
                        [this](int) {
                            ui->m_fufeiBtn->setEnabled(false);
                            std::make_shared<BuyCityDefCommand>()->send({.about = "fire of the city"});
                        },
                    .needsGold = true});
}

void LuaCityDefenseView::parseCsInfo(const Dictionary& reply) {
    // Rounded up to whole points: 2.1 becomes 3 a second.
    fireRate_ = std::ceil(reply.number("fireRate"));
    // What the server leaves out stays as it was.
    if (reply.has("cityDefenseVal")) {
        csDefenseVal_ = reply.number("cityDefenseVal");
        CityWall::setCityDefenseVal(*csDefenseVal_);
    }
    // Sent in seconds, while the host's clock and stamps count milliseconds: 1700 is stored as
    // 1700000.
    if (reply.has("cityFireStamp")) CityWall::setCityFireStamp(reply.number("cityFireStamp") * 1000);
    onEnterFrame();
    CCSafeNotificationCenter::postNotification(MSG_SHOW_CITY_FIRE);
}

void LuaCityDefenseView::onHelpClick() { TipsView::show(getLang("102333")); }

// Lights or removes the flames only when the state changes; exchange() stores the new state and
// hands back the old one for the comparison.
void LuaCityDefenseView::changeST(bool burns) {
    if (std::exchange(burns_, burns) == burns) return;
    if (!burns) {
        ui->m_smokeNode->removeAllChildren();
        // The entries point to batches that were children of the smoke node, so they must go
        // together with them, or a later particle would be added to a batch that is gone.
        m_parVec.clear();
        return;
    }
    if (CityWall::isOnNeutralLand()) {
        addParticle("BrokenCityUIFire_1", {-150, 0});
        addParticle("BrokenCityUIFire_1", {150, 0});
        for (int i = 2; i <= 4; ++i) addParticle("BrokenCityUIFire_" + std::to_string(i), {0, 0});
        return;
    }
    // Four places with five particles each, twenty in all.
    for (const Vec2 place : {Vec2{-150, 20}, Vec2{-50, -40}, Vec2{60, 30}, Vec2{150, -30}}) {
        for (int i = 1; i <= 5; ++i) addParticle("WarFire_" + std::to_string(i), place);
    }
}

void LuaCityDefenseView::addParticle(std::string_view name, Vec2 at) {
    const NodePtr particle = ParticleController::createParticle(name);
    // An effect that can't be created is left out, and the others still burn.
    if (!particle) return;
    particle->setPosition(at);
    addParticleToBatch(particle);
}

// Puts the particle into the batch with the same blending, or starts a new one. If twenty
// particles use two kinds of blending, the smoke node gets two children.
void LuaCityDefenseView::addParticleToBatch(const NodePtr& particle) {
    const auto effect = std::dynamic_pointer_cast<Particle>(particle);
    // A node that is no Particle goes by the default blending.
    const BlendFunc blend = effect ? effect->getBlendFunc() : BlendFunc();
    const auto known =
        std::find_if(m_parVec.rbegin(), m_parVec.rend(), [&](const auto& batch) { return batch.first == blend; });
    if (known != m_parVec.rend()) return known->second->addChild(particle);
    const NodePtr batch = ParticleController::createParticleBatch();
    if (!batch) return;
    ui->m_smokeNode->addChild(batch);
    batch->addChild(particle);
    // The pointer doesn't own the batch; the smoke node does, which is why the batch is added to
    // it first.
    m_parVec.emplace_back(blend, batch.get());
}
