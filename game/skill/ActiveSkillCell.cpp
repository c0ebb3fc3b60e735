/*
 * Draws one active skill and keeps its button in step with the state that activeSkills reports.
 * setData ties the cell to a skill id and redraws all of it, while tick renews just the button and
 * its time, once a second in the scene. Notifications about the same id lead back to setData. The
 * touch methods report the cell under the finger through the callback given to create, and leave
 * withdraws that report.
 */
#include "game/skill/ActiveSkillCell.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillUse.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/ZKRoundSprite.h"

std::shared_ptr<ActiveSkillCell> ActiveSkillCell::create(Pointed pointed) {
    auto cell = std::make_shared<ActiveSkillCell>();
    if (!ActiveSkillCell_ui::create(*cell)) return nullptr;
    // Lets the touch through to the list as well, so that a drag begun on a cell can still scroll
    // it.
    cell->setSwallowsTouches(false);
    cell->setTouchEnabled(true);
    cell->pointed_ = std::move(pointed);
    return cell;
}

void ActiveSkillCell::setData(const std::string& skillId) {
    id_ = skillId;
    const activeSkills::State state = activeSkills::statusOf(id_).state;
    const bool isNotLearned = state == activeSkills::State::NotLearned;
    const SkillOwner owner = skillOwner(id_);
    // The longest side of the picture: 110 for the lord, 100 for a dragon, 95 for the rest.
    const float side = owner == SkillOwner::Lord ? 110 : owner == SkillOwner::Dragon ? 100 : 95;
    ui->m_picSprite->setFrame(activeSkills::pictureOf(id_));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_picSprite, side, true);
    ui->m_picSprite->setGray(isNotLearned);
    // An unlearned skill turns grey whoever owns it, but the lock is for the lord's skills alone.
    ui->m_lockSprite->setVisible(isNotLearned && owner == SkillOwner::Lord);
    // Must be set before showDragon, which reads this visibility to decide whether a head is
    // needed.
    ui->m_dragonNode->setVisible(owner == SkillOwner::Dragon && state != activeSkills::State::Unknown);
    showDragon();
    tick();
}

/// Whose skill it is.
void ActiveSkillCell::showDragon() {
    ui->m_dragonHeadNode->removeAllChildren();
    if (!ui->m_dragonNode->isVisible()) return;
    const std::string dragon = fieldOf(id_, "born_dragon");
    // Two lookups: the skill names its dragon, and the dragon's own row names the picture.
    const SpriteFramePtr frame = CCLoadSprite::loadResource(fieldOf(dragon, "head_icon") + ".png");
    constexpr float kScale = 0.3f, kRadius = 35;
    const auto head = ZKRoundSprite::createWithSpriteFrame(frame, kRadius);
    if (!head) return;
    head->setScale(kScale);
    ui->m_dragonHeadNode->addChild(head);
}

void ActiveSkillCell::onEnter() {
    // These two carry the bare skill id, whereas the lord's replies below carry it in
    // "cacheSkillId". Each cell hears them all and has to compare.
    CCSafeNotificationCenter::observe(this, {kLordSkillEnded, kDragonSkillUsed}, [this](const Value& skillId) {
        if (skillId.text() == id_) setData(id_);
    });
    CCSafeNotificationCenter::observe(this, kLordSkillRefused, [this](const Value& reply) {
        if (reply.dictionary().text("cacheSkillId") == id_) setData(id_);
    });
    CCSafeNotificationCenter::observe(this, kLordSkillUsed, [this](const Value& reply) {
        if (reply.dictionary().text("cacheSkillId") != id_) return;
        setData(id_);
        // Done after the redraw and only past the id check, so cells of other skills do not show
        // the outcome too.
        skillUse::showOutcome(reply.dictionary());
    });
    scheduleInScene([this](float) { tick(); }, 1);
    // Catches up with changes that came before the cell was listening.
    setData(id_);
}

void ActiveSkillCell::tick() {
    using enum activeSkills::State;
    constexpr Color3 kPlain{255, 255, 255}, kActive{255, 225, 58}, kResting{58, 216, 255};
    const activeSkills::Status status = activeSkills::statusOf(id_);
    ui->m_yellowButton->setVisible(status.state == NotLearned);
    // Rests on the order of the State values: whatever comes after NotLearned gets the green
    // button, and only Ready can press it.
    ui->m_greenButton->setVisible(status.state > NotLearned);
    ui->m_greenButton->setEnabled(status.state == Ready);
    ui->m_btnLabel->setColor(status.state == Active ? kActive : status.state == Resting ? kResting : kPlain);
    // A skill that is switched on shows its text whatever its state. The last branch, with the
    // time left, serves Active and Resting.
    ui->m_btnLabel->setString(status.isOn                  ? getLang("108532")
                              : status.state == Unknown    ? std::string()
                              : status.state == NotLearned ? getLang("118006")
                              : status.state == Ready      ? getLang("105460")
                                                           : format_time(status.seconds));
}

bool ActiveSkillCell::onTouchBegan(float x, float y) {
    if (!isTouchInside(ui->m_bg, x, y)) return false;
    isPressed_ = true;
    startY_ = y;
    pointed_(this);
    return true;
}

/// The list may scroll a little under the finger.
void ActiveSkillCell::onTouchMoved(float, float y) {
    // Only the vertical way counts. Off a pad, a finger that began at 300 still rests on the skill
    // at 400 and has left it at 401.
    const float far = CCCommonUtilsForLua::isIosAndroidPad() ? 240 : 100;
    if (std::abs(y - startY_) > far) leave();
}

void ActiveSkillCell::leave() {
    // The flag is cleared as it is read, so one press gives a single null however many moves, ends
    // or exits follow.
    if (std::exchange(isPressed_, false)) pointed_(nullptr);
}

void ActiveSkillCell::onGreenButtonClick() { skillUse::press(id_, ref<Control>(ui->m_greenButton)); }
void ActiveSkillCell::onYellowButtonClick() { skillUse::learn(id_); }
