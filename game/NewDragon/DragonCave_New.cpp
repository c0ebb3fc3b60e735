// A dragon's cave: the egg hatches here, the dragon is at home here, and the pages about it open here.
#include "DragonCave_New_ui.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/AnimationManager.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonCave.h"
#include "game/NewDragon/DragonHeart.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/NewDragonFunc.h"
#include "host/AsksBeforeBack.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ChatController.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/GameClock.h"
#include "host/Json.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/PropSpeedupView.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"
#include "host/ZKDDNodeBase.h"

namespace {

// Shows a dragon or its egg depending on its state, counts down the hatching, plays the birth and
// the reactions to taps, and opens the pages about the dragon, one at a time. refreshView()
// rebuilds the scene from the dragon's current data on creation, on entering and on each refresh
// message. A tick every second moves the countdown and the pause between taps. A tap on a hatched
// egg starts two timed animations, after which the birth is reported and a later refresh shows the
// dragon. The open page and its button are set and cleared together, and going back closes the
// page before the cave.
constexpr char kCaveArt[] = "dragonCave";

// Its pages can call it through the DragonCave interface alone; the talent page gets the cave as
// an argument for that.
class DragonCave_New : public PopupBaseView, public DragonCave, public AsksBeforeBack {
public:
    static std::shared_ptr<DragonCave_New> create(const Dictionary& params);

    void onEnter() override;
    // Only touches that begin on the dragon's area are taken, and onTouchEnded() demands that they
    // end there, too.
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_dragonNode, x, y); }
    void onTouchEnded(float x, float y) override;

    void onClickInformation() override;
    void OnClickSkill() { openPage("DragonSkill_New", ui->m_skillBtn); }
    void OnClicktalent() override;
    void onClickIntimacy() { openPage("DragonFriendly_New", ui->m_intimacyBtn); }
    void onPopupReturnClick() override;
    /// An open page goes first.
    bool takesBack() override;
    void OnClickSpeed();
    void onListShare();

    std::shared_ptr<DragonCave_New_ui> ui;

private:
    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    // Share of the possible intimacy, from which showClickAnimation() picks the dragon's reaction.
    double friendship() const;

    void refreshView();
    void initDragonModel();
    void showSurroundings(const DragonObject& dragon);
    // Runs once a second, not once a frame, and actionDuration_ is counted on that basis.
    void onEnterFrame();

    void showBornAnimation();
    void addBornParticle();
    void bornAnimationEnd();
    void showClickAnimation();

    /// Not for a dragon that is still to be born. The page that is open closes.
    NodePtr openPage(const char* screen, Button* button, Values arguments = {});
    void closePage();

    std::string uuid_;
    // Set once in create(), before the first refreshView(), which uses it unchecked.
    DragonHeart* heart_ = nullptr;
    /// The dragon or its egg, and its shadow.
    Node* shown_ = nullptr;
    // Kept apart from the dragon because showSurroundings() replaces it by itself.
    Node* shadow_ = nullptr;
    // Set exactly while pageButton_ is: openPage() fills both and closePage() empties both.
    NodePtr page_;
    Button* pageButton_ = nullptr;
    /// The egg is breaking until a refresh brings it back or shows the dragon.
    int birthTimer_ = 0;
    /// Seconds that the dragon plays before it can be tapped again.
    float actionDuration_ = 0;
};

// The art is requested and the heart put in place before the first refresh, which looks for the
// cave's frames and draws into the heart.
std::shared_ptr<DragonCave_New> DragonCave_New::create(const Dictionary& params) {
    auto cave = std::make_shared<DragonCave_New>();
    if (!DragonCave_New_ui::create(*cave, ViewType::OwnTitle)) return nullptr;
    cave->uuid_ = params.text("uuid");
    CCLoadSprite::loadDynamicResourceByName(kCaveArt);
    CCLoadSprite::loadDynamicResourceByName("dragonCave1");
    cave->heart_ = DragonHeart::addTo(*cave->ui->m_progress);
    cave->refreshView();
    return cave;
}

// Refreshes once more, as the dragon may have changed between creation and entering.
void DragonCave_New::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    UIComponent::hideReturnBtn();
    refreshView();
    // Asked for early, since the talent page can't be made until the talents are known.
    dragonTalents().startRequestData();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_CAVE_RETURN, [this] { onPopupReturnClick(); });
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    // Fills in the countdown at once; otherwise it would be a second late.
    onEnterFrame();
}

// An intimacy of 30 with a limit of 120 gives 0.25. The divisor is at least 1, so a limit of 0
// does no harm.
double DragonCave_New::friendship() const {
    const DragonObject info = dragon();
    return info.getIntimacy() / std::max(1.0, info.getIntimacyTopLimit());
}

// Rebuilds the model first, then the texts. Without a dragon the texts stay as they were.
void DragonCave_New::refreshView() {
    initDragonModel();
    const bool hasTip = DragonController::getIntimacyTipsFlagByUuid(uuid_);
    ui->m_intimacyTipBG->setVisible(hasTip);
    if (hasTip) ui->mAnimationManager->runAnimationsForSequenceNamed("Default Timeline");
    const DragonObject info = dragon();
    if (!info) return;

    ui->m_titleTxt->setString(CCCommonUtilsForLua::getNameById(info.getBaseId()));
    ui->m_speedNode->setVisible(info.getState() == DragonState::Hatching);
    ui->m_powerTxt->setString(getLang("164430", CC_CMDITOA(info.getPower())));
    // Comes from the table row of the dragon's present item, whereas friendship() uses the limit
    // that the dragon itself carries.
    const double limit = tonumber(fieldOf(info.getItemId(), "friendship"));
    heart_->show(info.getIntimacy(), limit);
    ui->m_intimacy->setString(numberText(info.getIntimacy()) + "/" + numberText(limit));

    const bool hasTalents = isFunOpenByKey("dragon_talentskill");
    ui->m_talentBtnNode->setVisible(hasTalents);
    // The other pages stand in the middle then.
    constexpr float kHalfButton = 76;
    // Without the talent button the row shifts by 76: in a parent 640 wide it moves from 320 to
    // 396.
    ui->m_tabsNode->setPositionX(ui->m_tabsNode->getParent()->getContentSize().width / 2 +
                                 (hasTalents ? 0 : kHalfButton));
}

// Takes down what stands in the cave and builds what fits the state: the dragon if it is normal,
// nothing if it is inactive, and an egg in all other states.
void DragonCave_New::initDragonModel() {
    const DragonObject info = dragon();
    if (!info) return;
    // Must precede the removal below, because the timed steps of the birth hold a plain pointer to
    // the egg. The zero also allows a new birth to be started by a tap.
    unschedule(std::exchange(birthTimer_, 0));
    // A new model hasn't begun any action, so it can be tapped at once.
    actionDuration_ = 0;
    if (shown_) std::exchange(shown_, nullptr)->removeFromParent();
    ui->m_handGuide->setVisible(false);

    if (info.getState() == DragonState::Normal) {
        shown_ = addDragonModel(*ui->m_dragonNode, info, ui->m_dragonNode->getContentSize().width);
    } else if (info.getState() != DragonState::UnActive) {
        constexpr float kEgg = 2;
        shown_ = addDragonEgg(*ui->m_dragonNode, info.getBaseId(), kEgg, 0);
        ui->m_handGuide->setVisible(true);
        ui->mAnimationManager->runAnimationsForSequenceNamed("Untitled_1");
    }
    showSurroundings(info);
}

void DragonCave_New::showSurroundings(const DragonObject& info) {
    // Until the art has been downloaded, the ground and any earlier shadow stay untouched.
    if (!ZKDDNodeBase::IsDownOk(kCaveArt)) return;
    const bool isAway = info.getExploreState() == DragonExploreState::Exploring;
    const char* ground = isAway ? "dExploreBgNew.png" : "dCaveBgNew.png";
    // A missing frame leaves the present ground in place.
    if (CCLoadSprite::getSF(ground)) ui->m_dragonBg->setFrame(ground);
    // Each refresh adds a shadow, so without this they would pile up.
    if (shadow_) std::exchange(shadow_, nullptr)->removeFromParent();
    if (!CCLoadSprite::getSF("dragonShadow.png")) return;
    const auto shadow = CCLoadSprite::createSprite("dragonShadow.png");
    shadow->setPosition(ui->m_dragonNode->getContentSize().width / 2, 0);
    // The negative order puts it beneath the dragon.
    ui->m_dragonNode->addChild(shadow, -1);
    shadow_ = shadow.get();
}

void DragonCave_New::onEnterFrame() {
    const DragonObject info = dragon();
    // Stands before the return for dragons that aren't hatching, because it is the normal dragon
    // that plays actions. A duration of 2.5 goes to 1.5, 0.5 and -0.5, so the third tick frees the
    // dragon for the next tap.
    if (actionDuration_ > 0) --actionDuration_;
    if (!info || info.getState() != DragonState::Hatching) return;
    const double left = info.getHatchFinishTime() - getTimeStamp();
    // When the time is up, the dragon's data is updated, again on each tick for as long as its
    // state remains hatching.
    if (left <= 0) {
        DragonController::updateDragonInfoByUuid(uuid_);
        return;
    }
    const double whole = tonumber(fieldOf(info.getBaseId(), "hatch_time"));
    if (whole <= 0) return;
    ui->m_progressTxt->setString(format_time(left));
    // With 900 of 3600 seconds left the bar stands at 0.75. If more time is left than the table
    // gives for the whole, it stays at 0.
    ui->m_speedProgress->setScaleX(static_cast<float>(std::clamp(1 - left / whole, 0.0, 1.0)));
}

void DragonCave_New::onTouchEnded(float x, float y) {
    if (!isTouchInside(ui->m_dragonNode, x, y)) return;
    if (dragon().getState() == DragonState::Hatched) showBornAnimation();
    else showClickAnimation();
}

// A running timer means that the egg is already breaking, so further taps are ignored.
void DragonCave_New::showBornAnimation() {
    if (birthTimer_ != 0) return;
    ui->m_handGuide->setVisible(false);
    // The dragon comes out whether the egg can move or not.
    const auto egg = dynamic_cast<SkeletonAnimation*>(shown_);
    // Each animation returns its length, which becomes the wait for the next step; an egg without
    // a skeleton waits half a second instead.
    const float cracks = egg ? egg->setAnimation(0, "zhakai", false) : 0.5f;
    // Both steps share one timer id, so a refresh can cancel the birth at either. That is what
    // makes it possible to capture the egg as a plain pointer.
    birthTimer_ = scheduleOnce(
        [this, egg] {
            addBornParticle();
            const float breaks = egg ? egg->setAnimation(0, "liekai", false) : 0.5f;
            birthTimer_ = scheduleOnce([this] { bornAnimationEnd(); }, breaks);
        },
        cracks);
}

// The first four effects start at the left edge of the dragon's area and the last two around its
// middle: in an area 300 wide, at 285 and 60.
void DragonCave_New::addBornParticle() {
    const float middle = ui->m_dragonNode->getContentSize().width / 2;
    const std::pair<const char*, float> effects[] = {{"Eggbreake_0", 0},
                                                     {"Eggbreake_1", 0},
                                                     {"Eggbreake_2", 0},
                                                     {"Eggbreake_3", 0},
                                                     {"DragonEgg_0", middle + 135},
                                                     {"DragonEgg_0", middle - 90}};
    for (const auto& [name, x] : effects) {
        const auto particle = std::dynamic_pointer_cast<Particle>(ParticleController::createParticle(name));
        // An effect that can't be made is left out, and the birth goes on without it.
        if (!particle) continue;
        // No pointer to the effects is kept, so they have to remove themselves when they are done.
        particle->setAutoRemoveOnFinish(true);
        particle->setPosition(x, 60);
        ui->m_dragonNode->addChild(particle, 1);
    }
}

// Hides the egg but leaves it in shown_, so that the next refresh can remove it. The timer id also
// stays set until then, which keeps a tap from starting the birth a second time.
void DragonCave_New::bornAnimationEnd() {
    // A refusal refreshes the cave, which brings the egg back.
    if (shown_) shown_->setVisible(false);
    DragonController::dragonHatchingFinish(uuid_);
}

// Nothing happens while an earlier action still plays, if there is no action for this friendship,
// or if what stands here isn't a model.
void DragonCave_New::showClickAnimation() {
    const auto model = dynamic_cast<ModelNode*>(shown_);
    const std::string action = dragonTouchAction(friendship());
    if (!model || action.empty() || actionDuration_ > 0) return;
    actionDuration_ = model->playAction(action, false);
    SoundController::playEffects("ui_dragon_v5");
}

// The button of the open page closes it, so each button works as a switch. A different one puts
// its page in place of the old.
NodePtr DragonCave_New::openPage(const char* screen, Button* button, Values arguments) {
    const DragonObject info = dragon();
    if (!info || info.getState() != DragonState::Normal) return nullptr;
    if (page_ && pageButton_ == button) {
        closePage();
        return nullptr;
    }
    // Pages normally get a dictionary with the uuid; only a caller with other needs passes its own
    // arguments.
    if (arguments.empty()) arguments = {Dictionary{{"uuid", uuid_}}};
    // Made before the old page closes, so that a failure leaves the old one open.
    const NodePtr page = Screens::getInstance().create(screen, arguments);
    // Some kinds have no talents.
    if (!page) return nullptr;
    // Has to come before page_ is assigned, or it would remove the new page.
    closePage();
    page_ = page;
    ui->m_layerNode->addChild(page_);
    pageButton_ = button;
    CCCommonUtilsForLua::setButtonSprite(button, "tab_chosen.png");
    return page;
}

// The member is emptied before the node is removed, and the temporary keeps the page alive until
// the removal is over.
void DragonCave_New::closePage() {
    if (!page_) return;
    CCCommonUtilsForLua::setButtonSprite(std::exchange(pageButton_, nullptr), "tab.png");
    std::exchange(page_, nullptr)->removeFromParent();
}

// Repeats the state check of openPage(), so that an unborn dragon doesn't get the hint about a
// missing next level.
void DragonCave_New::onClickInformation() {
    const DragonObject info = dragon();
    if (!info || info.getState() != DragonState::Normal) return;
    const std::string next = fieldOf(info.getItemId(), "nextLevelItemId");
    if (next.empty() || next == "0") CCCommonUtilsForLua::flyHint(getLang("164504"));
    else openPage("DragonInfo_New", ui->m_informationBtn);
}

// Passes the uuid and the cave as two separate values, in the order in which the talent page's
// create() takes them.
void DragonCave_New::OnClicktalent() {
    constexpr float kPageHeight = 852;
    const NodePtr page = openPage("DragonActiveSkillView", ui->m_talentBtn, {uuid_, ref(static_cast<Node*>(this))});
    // Measured from the cave's height: 1136 gives 284. When the tap has closed the page instead,
    // there is nothing to place.
    if (page) page->setPositionY(getContentSize().height - kPageHeight);
}

// With a page open the first press closes it, and the next one leaves the cave.
void DragonCave_New::onPopupReturnClick() {
    if (!takesBack()) PopupViewController::goBackPopupView();
}

bool DragonCave_New::takesBack() {
    // Remembered first, because closePage() clears the very member that is asked about.
    const bool isOpen = page_ != nullptr;
    closePage();
    return isOpen;
}

void DragonCave_New::OnClickSpeed() {
    if (const DragonObject info = dragon())
        PropSpeedupView::showForDragon(DragonController::getDragonIndexByUuid(uuid_), info.getHatchFinishTime());
}

// Asks before sharing and reads the dragon again after the answer, since it may have changed or
// gone in the meantime.
void DragonCave_New::onListShare() {
    if (!dragon()) return;
    const std::string kind = CCCommonUtilsForLua::getNameById(dragon().getBaseId());
    YesNoDialog::show(getLang("164932", kind), tied(this, [this, kind] {
                          const DragonObject info = dragon();
                          if (!info) return;
                          // A dragon without a nickname goes by the name of its kind.
                          const std::string name = info.getNickName().empty() ? kind : info.getNickName();
                          std::string skills, levels;
                          const auto uuids = splitString(info.getSkill(), "|");
                          // Both texts grow in step, so a level is found at the same place as its
                          // skill: levels 3 and 5 give "3|5".
                          for (const std::string& uuid : uuids) {
                              const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
                              if (!skill) continue;
                              const char* gap = uuid == uuids.back() ? "" : "|";
                              skills += skill.getItemId() + gap;
                              levels += std::to_string(skill.getLevel()) + gap;
                          }
                          // The parameters of the dragon's preview.
                          const Array preview{info.getBaseId(),
                                              info.getItemId(),
                                              "1",
                                              CC_CMDITOA(info.getPower()),
                                              GlobalData::playerInfo().name(),
                                              name,
                                              skills,
                                              levels};
                          const Dictionary description{{"useDialog", true},
                                                       {"text", "164930"},
                                                       {"dialogExtra", Array{Dictionary{{"type", 0}, {"text", name}}}}};
                          constexpr int kKingdom = 0, kDragon = 30;
                          ChatController::sendCountryOldChatFromStandalone(
                              kKingdom, kDragon, getLang("164930", kind), "164930",
                              json::write(Dictionary{{"description", description}, {"actionArgs", preview}}));
                      }));
}

// Registered with a dictionary because create() looks up the "uuid" in one.
const ScreenRows screens{
    {"DragonCave_New", creates<&DragonCave_New::create>, {Dictionary{{"uuid", "dragon1"}}}, Shown::Full},
};

}  // namespace
