/*
 * Shows one egg and plays its breaking. show() binds the cell to a board position and can be
 * called repeatedly; a tap goes to the tapped_ callback, which may call kickEggOperate to send the
 * smash. The reply comes back as kEggSmashed, and the cell with the matching position runs
 * makeHamerAni, then hit, which breaks the picture, lets rewards fly and sends up a light. The
 * flags m_is_open and m_in_progress hold back further taps until the next show().
 */
#include "game/eggRhexis/EggRhexisEggCell.h"

#include <string>
#include <utility>

#include "CommonLib/NodeHelpers.h"
#include "EggRhexisEggCell_ui.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Sprite.h"
#include "game/controller/EggController.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ParticleController.h"
#include "host/PortActController.h"

namespace {

constexpr float kColumnWidth = 128;
constexpr float kFirstColumn = 10;
constexpr float kWhole = 0.5f;
constexpr float kPress = 0.1f;

}  // namespace

std::shared_ptr<EggRhexisEggCell> EggRhexisEggCell::create(int column, std::function<void(EggRhexisEggCell&)> tapped,
                                                           Node* effects) {
    auto cell = std::make_shared<EggRhexisEggCell>();
    if (!EggRhexisEggCell_ui::create(*cell)) return nullptr;
    cell->tapped_ = std::move(tapped);
    cell->effects_ = effects;
    cell->column_ = column;
    cell->ui->m_pedestalNode->addChild(CCLoadSprite::createSprite("eggBottom.png"));
    return cell;
}

void EggRhexisEggCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kEggSmashed, [this](const Value& reply) {
        const Dictionary smash = reply.dictionary();
        // Every cell hears of each smash, so the position in the reply picks the one that reacts.
        if (smash.dictionary("infoDic").integer("pos", -1) == m_index) makeHamerAni(smash);
    });
    // Only touches are blocked here; the picture breaks later, through playSmashingClear.
    CCSafeNotificationCenter::observe(this, kAllEggsSmashed, [this] { m_is_open = true; });
    CCSafeNotificationCenter::observe(this, kEggBuffGone, [this] { ui->m_buffNode->removeAllChildren(); });
}

void EggRhexisEggCell::show(int position) {
    m_index = position;
    m_is_open = m_in_progress = false;
    // m_icon doesn't own its sprite, so it is cleared before the children are removed below.
    m_icon = nullptr;
    setName("egg" + std::to_string(position));
    // An earlier board may have left the cell sliding away. That has to stop before the position
    // is set, or the move would carry on.
    stopAllActions();
    setPosition(kFirstColumn + kColumnWidth * static_cast<float>(column_), 0);
    for (Node* place : {ui->m_effectNode, ui->m_buffNode, ui->m_egg1Node}) place->removeAllChildren();
    // The last row may be only partly filled: with 28 eggs, positions 28 and 29 stay hidden.
    const bool isThere = position < static_cast<int>(eggs().eggs().size());
    setVisible(isThere);
    if (!isThere) return;
    eggs().addEggCell(std::static_pointer_cast<EggRhexisEggCell>(ref(this)), position);
    const EggRecord& egg = eggs().eggs()[position];
    type_ = egg.type;
    auto picture = CCLoadSprite::createSprite(EggController::getEggDataBy(type_).text("pic"));
    // Without a picture an empty sprite takes its place, so that m_icon is set and the egg can
    // still be tapped.
    if (!picture) picture = std::make_shared<Sprite>();
    m_icon = picture.get();
    m_icon->setScale(kWhole);
    ui->m_egg1Node->addChild(picture);
    if (!egg.isWhole) setIconBroken(nullptr);
}

bool EggRhexisEggCell::onTouchBegan(float x, float y) {
    if (m_is_open || !m_icon || !isTouchInside(this, x, y)) return false;
    hasMoved_ = false;
    m_icon->stopAllActions();
    m_icon->setScale(kWhole);
    m_icon->runAction(actions::scaleTo(kPress, 0.45f));
    return true;
}

void EggRhexisEggCell::kickEggOperate() {
    if (m_is_open || !m_icon) return;
    m_icon->stopAllActions();
    // From a finished press at 0.45 this leads back to about 0.5, the size of a whole egg.
    m_icon->runAction(actions::scaleTo(kPress, m_icon->getScaleX() * 1.112f));
    // From here on onTap no longer calls tapped_, until show() resets the flag.
    m_in_progress = true;
    eggs().smash(m_index, m_icon);
}

/// The hammer's animation ends when it hits. Without a hammer the egg breaks at once.
void EggRhexisEggCell::makeHamerAni(const Dictionary& smash) {
    const auto hammer = createDownloadedSkeleton("Spine/other/zadan.json", "GoldEggHammer.atlas", "hammer2_", false);
    if (!hammer) return hit(smash);
    constexpr float kSize = 0.18f;
    hammer->setScale(kSize);
    hammer->setPosition(-10, -110);
    // It goes with its egg when another one takes the place.
    ui->m_effectNode->addChild(hammer);
    hammer->finished = [this, smash, blow = hammer.get()] {
        blow->removeFromParent();
        hit(smash);
    };
}

void EggRhexisEggCell::hit(const Dictionary& smash) {
    addSparks(0, 0, 90);
    setIconBroken(&smash);
    if (const Array rewards = smash.array("reward"); !rewards.empty()) {
        PortActController::flyReward(rewards, true);
        // A multiple below 1 ends the bonus: the notification clears the lasting sparks of every
        // cell and the sign over the board.
        if (smash.number("multiple") < 1) CCSafeNotificationCenter::postNotification(kEggBuffGone);
    }
    makeFlyEffect();
}

/// Three, each further to the right.
void EggRhexisEggCell::addSparks(int set, float apart, float rotation) {
    if (!m_icon) return;
    const Size size = m_icon->getContentSize();
    // With apart at 20 the three stand 50, 70 and 90 right of the middle; with 0 they share one
    // spot.
    for (int i = 1; i <= 3; ++i) {
        const NodePtr spark = addParticle(*m_icon, "zadantx_" + std::to_string(set),
                                          {size.width / 2 + 30 + apart * static_cast<float>(i), size.height / 2 + 50});
        if (spark) spark->setRotation(rotation);
    }
}

void EggRhexisEggCell::setIconBroken(const Dictionary* smash) {
    m_is_open = true;
    if (!m_icon) return;
    constexpr float kBroken = 0.4f, kQuarterTurn = -90, kLower = -10;
    m_icon->stopAllActions();
    // type_ was stored by show(), as eggs() may already hold the next board by now.
    m_icon->setFrame(EggController::getEggDataBy(type_).text("break_01"));
    m_icon->setRotation(kQuarterTurn);
    m_icon->setScale(kBroken);
    m_icon->setPosition(0, kLower);
    if (!smash) return;
    const std::size_t rewards = smash->array("reward").size();
    // No reward picks set 1, one or two pick set 2, three pick set 0, four or more pick set 3.
    const int set = rewards == 0 ? 1 : rewards <= 2 ? 2 : rewards == 3 ? 0 : 3;
    addSparks(set, 20, 0);
    const int multiple = smash->integer("multiple");
    if (multiple <= 1) return;
    addParticle(*ui->m_effectNode, "BreakEgg" + std::to_string(multiple));
    // These sparks stay until an egg without a multiple is smashed.
    for (const char* part : {"a", "b", "c"})
        addParticle(*ui->m_buffNode, std::string(multiple == 5 ? "zadantx_5" : "zadantx_4") + part);
}

/// A light rises to the top of the screen.
void EggRhexisEggCell::makeFlyEffect() const {
    const NodePtr light = ParticleController::createParticle("Feedback_1");
    if (!light || !effects_) return;
    constexpr float kBelowTop = 170;
    const Size window = Director::getInstance().getWinSize();
    light->setPosition(effects_->convertToNodeSpace(getPosition()));
    // The light hangs on the shared layer, so a show() of this cell doesn't cut it off.
    effects_->addChild(light);
    light->runAction(actions::sequence(
        {actions::delay(0.4f),
         actions::moveTo(0.8f, effects_->convertToNodeSpace({window.width / 2, window.height - kBelowTop})),
         actions::removeSelf()}));
}
