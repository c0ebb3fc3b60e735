// The drawing game of the forge: one stroke starts the forging, and how long it took earns a random effect.
#include <algorithm>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "NewEquipDrawView_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"

// A touch notes when the stroke began and when it must end, moves pull the particles along behind
// the finger, and either lifting the finger or the timer in update() ends it. Both endings go
// through startSendCreateEquipmentCMD(), which sets isFinished_ so that later touches do nothing,
// and hands forging_ with the drawing time to EquipmentController. The earned effect comes back as
// the notification kDrawingRewarded; getDataBack() shows it and closes the popups after a pause. A
// beganAt_ of 0 means that no stroke runs, and rest() restores that state, whether the stroke was
// sent or dropped.
class NewEquipDrawView : public PopupBaseView {
public:
    /// What is forged: "itemId", "uuid", "tools", "rate", "gold", "stoneId".
    static std::shared_ptr<NewEquipDrawView> create(const Dictionary& forging);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    // A dragged touch ends like a lifted finger. Otherwise rest() has to clear beganAt_, or
    // update() would send the forging once endsAt_ had passed.
    void touchCancelled(const Touch& touch) override {
        // A tap that wasn't meant for this screen is no stroke.
        if (touch.dragged) touchEnded(touch);
        else rest();
    }

    std::shared_ptr<NewEquipDrawView_ui> ui;

private:
    /// Where a particle shows that is far away.
    static constexpr Vec2 kAway{-9999, 0};

    void update();
    void startSendCreateEquipmentCMD(double milliseconds);
    void getDataBack(const Dictionary& effect);
    void rest();
    void showTrail(Vec2 head);
    void place(const NodePtr& particle, Vec2 touch) const;
    NodePtr addParticle(std::string_view name, const NodePtr& earlier = {});
    void flyToIcon();

    // Filled by create() except for drawTime, which is known only when the stroke ends.
    host::EquipmentController::Forging forging_;
    /// In milliseconds of the device's clock; 0 while nothing is drawn.
    double beganAt_ = 0, endsAt_ = 0;
    // Where the head particle was last put, in the coordinates of the touches. It can lag behind
    // the finger, and flyToIcon() starts from it.
    Vec2 trail_;
    // Set once and not reset, so one view sends at most one forging.
    bool isFinished_ = false;
    // Each may be null when its particle couldn't be created; place() skips those.
    NodePtr head_, star_, nearer_, farther_, fly_;
};

namespace {

constexpr double kSecond = 1000;

const ScreenRows screens{
    {"NewEquipDrawView",
     creates<&NewEquipDrawView::create>,
     {Dictionary{{"itemId", "1001010"}, {"tools", Array{"210013", "210022", "0", "0"}}, {"rate", 1}}},
     Shown::Full},
};

// m_drawTimeMax counts seconds but the clock milliseconds: a limit of 3 gives 3000.
double longestDraw() { return equipment().m_drawTimeMax * kSecond; }

}  // namespace

std::shared_ptr<NewEquipDrawView> NewEquipDrawView::create(const Dictionary& forging) {
    auto view = std::make_shared<NewEquipDrawView>();
    if (!NewEquipDrawView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    auto& wanted = view->forging_;
    wanted = {.consumedUuid = forging.text("uuid"),
              .itemId = forging.text("itemId"),
              .gold = forging.integer("gold"),
              .rate = forging.integer("rate", 1)};
    // Entries of "0" are kept, so the materials stay in the order and number in which they were
    // given.
    for (const Value& material : forging.array("tools")) wanted.materials.push_back(material.text());
    if (const std::string stone = forging.text("stoneId"); !stone.empty())
        wanted.stoneId = static_cast<int>(tonumber(stone));

    const auto prop = [&](std::string_view field) { return fieldOf(wanted.itemId, field); };
    view->ui->m_nameLabel->setString(getLang(prop("name")));
    view->ui->m_lvLabel->setString(getLang("102272", prop("level")));
    constexpr float kIcon = 100;
    addPicture(*view->ui->m_iconNode, CCLoadSprite::createSprite(prop("icon") + ".png", CCLoadSpriteType_EQUIP), kIcon);
    return view;
}

void NewEquipDrawView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    CCSafeNotificationCenter::observe(this, kDrawingRewarded,
                                      [this](const Value& effect) { getDataBack(effect.dictionary()); });
    scheduleInScene([this](float) { update(); }, 1);
    // Whoever leaves with his finger down has drawn nothing.
    atExit([this] { rest(); });
}

bool NewEquipDrawView::onTouchBegan(float x, float y) {
    if (isFinished_) return false;
    beganAt_ = CCCommonUtilsForLua::getLocalTime();
    endsAt_ = beganAt_ + longestDraw();
    // Pointers to the members, so that each one is replaced by its new particle; addParticle()
    // takes the earlier one off the screen.
    for (NodePtr* particle : {&head_, &nearer_, &farther_}) *particle = addParticle("NewEquipDrawParticle", *particle);
    star_ = addParticle("NewEquipDrawParticleStar", star_);
    // Also sets trail_ to the touch, from which the first move is measured.
    showTrail({x, y});
    return true;
}

void NewEquipDrawView::onTouchMoved(float x, float y) {
    if (isFinished_ || beganAt_ == 0) return;
    const Vec2 finger{x, y}, way = finger - trail_;
    const float distance = ccpDistance(finger, trail_);
    const auto step = static_cast<float>(equipment().m_drawDeltPix);
    // With a step of 10 and a finger 30 to the right and 40 up, the distance is 50 and the advance
    // (6, 8): the head moves by that much, the two others to a third and two thirds of it. One
    // event advances one step at most. A move that is exactly horizontal or vertical goes to the
    // other branch and jumps to the finger.
    if (distance > step && way.x != 0 && way.y != 0) {
        // The head follows a fast finger step by step.
        const Vec2 advance = way * (step / distance);
        place(nearer_, trail_ + advance * (1 / 3.0f));
        place(farther_, trail_ + advance * (2 / 3.0f));
        showTrail(trail_ + advance);
    } else {
        // There is no gap to fill here, so the two particles in between are put out of sight.
        for (const NodePtr& particle : {nearer_, farther_}) place(particle, kAway);
        showTrail(finger);
    }
}

void NewEquipDrawView::onTouchEnded(float, float) {
    if (!isFinished_ && beganAt_ > 0) startSendCreateEquipmentCMD(CCCommonUtilsForLua::getLocalTime() - beganAt_);
}

void NewEquipDrawView::update() {
    // The timer notices the end only at its next run, so the longest time is sent instead of the
    // time that really passed.
    if (!isFinished_ && beganAt_ > 0 && CCCommonUtilsForLua::getLocalTime() > endsAt_)
        startSendCreateEquipmentCMD(longestDraw());
}

void NewEquipDrawView::startSendCreateEquipmentCMD(double milliseconds) {
    flyToIcon();
    isFinished_ = true;
    rest();
    // The device's clock may be changed during the stroke, which can make the difference negative.
    // With a limit of 3000, -200 becomes 0 and 3400 becomes 3000.
    forging_.drawTime = std::clamp(milliseconds, 0.0, longestDraw());
    EquipmentController::startCreateEquipment(forging_);
}

// Leaves trail_ and fly_ alone, so the flight to the icon goes on after the stroke has ended.
void NewEquipDrawView::rest() {
    for (const NodePtr& particle : {head_, star_, nearer_, farther_}) place(particle, kAway);
    beganAt_ = endsAt_ = 0;
}

void NewEquipDrawView::getDataBack(const Dictionary& effect) {
    for (const auto& [id, row] : getGroupByKey("drawRandom").records()) {
        // The first row of the effect's type decides the text; a "bufValue" of 5 reads "5%" if its
        // "percent" is 1. If no row matches, the label keeps its text but is still shown.
        if (row.number("type") != effect.number("bufType")) continue;
        const std::string amount = effect.text("bufValue") + (row.integer("percent") == 1 ? "%" : "");
        ui->m_buffLabel->setString(getLang(row.text("dialog"), amount));
        break;
    }
    ui->m_buffLabel->setVisible(true);
    flyToIcon();
    constexpr float kReading = 3;
    // Closes all popups, not just this one, once the player has had three seconds to read.
    ui->m_buffLabel->runAction(actions::sequence(
        {actions::delay(kReading), actions::call([] { PopupViewController::removeAllPopupView(); })}));
}

void NewEquipDrawView::showTrail(Vec2 head) {
    trail_ = head;
    place(head_, head);
    place(star_, head);
}

// Touches are in world coordinates, while the particles are children of m_trailNode and need
// positions in its space.
void NewEquipDrawView::place(const NodePtr& particle, Vec2 touch) const {
    if (particle) particle->setPosition(ui->m_trailNode->convertToNodeSpace(touch));
}

// The earlier particle goes even if no new one can be made, so callers must store the result, null
// included. A new particle stays out of sight until it is placed.
NodePtr NewEquipDrawView::addParticle(std::string_view name, const NodePtr& earlier) {
    if (earlier) earlier->removeFromParent();
    const NodePtr particle = ParticleController::createParticle(name);
    if (!particle) return nullptr;
    ui->m_trailNode->addChild(particle);
    place(particle, kAway);
    return particle;
}

void NewEquipDrawView::flyToIcon() {
    constexpr float kSeconds = 1;
    const auto glow = [this] { ui->mAnimationManager->runAnimationsForSequenceNamed("Default"); };
    fly_ = addParticle("NewEquipFlyParticle", fly_);
    // Without a particle there is no flight to wait for, so the icon's animation starts at once.
    if (!fly_) return glow();
    place(fly_, trail_);
    // The icon lies in another node, so its origin goes through world coordinates into the space
    // of fly_'s parent.
    const Vec2 target = ui->m_trailNode->convertToNodeSpace(ui->m_iconNode->convertToWorldSpace({}));
    fly_->runAction(actions::sequence({actions::moveTo(kSeconds, target), actions::hide(), actions::call(glow)}));
}
