#include "game/eggRhexis/EggRhexisEggCell.h"

#include <algorithm>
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
#include "host/GameController.h"
#include "host/ParticleController.h"
#include "host/PortActController.h"

namespace {

constexpr float kColumnWidth = 128;
constexpr float kFirstColumn = 4;
constexpr float kSparkSeconds = 1.5f;

EggController& eggs() { return EggController::getInstance(); }

}  // namespace

std::shared_ptr<EggRhexisEggCell> EggRhexisEggCell::create(int column, std::function<void(int)> tapped, Node* effects) {
    auto cell = std::make_shared<EggRhexisEggCell>();
    if (!EggRhexisEggCell_ui::create(*cell)) return nullptr;
    cell->tapped_ = std::move(tapped);
    cell->effects_ = effects;
    cell->column_ = column;
    if (const auto pedestal = CCLoadSprite::createSprite("eggBottom.png")) cell->ui->m_pedestalNode->addChild(pedestal);
    return cell;
}

void EggRhexisEggCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kEggSmashed, [this](const Value& reply) {
        const Dictionary smash = reply.dictionary();
        if (smash.dictionary("infoDic").integer("pos", -1) == m_index) makeHamerAni(smash);
    });
    CCSafeNotificationCenter::observe(this, kEggBuffGone, [this] { ui->m_buffNode->removeAllChildren(); });
}

/// Who leaves before the hammer has fallen sees his prize all the same.
void EggRhexisEggCell::onExit() {
    if (const Array held = std::exchange(held_, {}); !held.empty()) PortActController::flyReward(held, true);
}

void EggRhexisEggCell::show(int position) {
    m_index = position;
    setName("egg" + std::to_string(position));
    stopAllActions();
    setPosition(kFirstColumn + kColumnWidth * static_cast<float>(column_), 0);
    ui->m_effectNode->removeAllChildren();
    ui->m_buffNode->removeAllChildren();
    ui->m_egg1Node->removeAllChildren();
    ui->m_egg1Node->stopAllActions();
    ui->m_egg1Node->setScale(1);
    const bool isThere = position < static_cast<int>(eggs().eggs().size());
    setVisible(isThere);
    if (!isThere) return;
    const EggRecord& egg = eggs().eggs()[static_cast<std::size_t>(position)];
    type_ = egg.type;
    if (!egg.isWhole) return setIconBroken(nullptr);
    constexpr float kWhole = 0.5f;
    const auto picture = CCLoadSprite::createSprite(EggController::getEggDataBy(egg.type).text("pic"));
    if (!picture) return;
    picture->setScale(kWhole);
    ui->m_egg1Node->addChild(picture);
}

void EggRhexisEggCell::leave(Vec2 to, float seconds) {
    if (const Node* row = getParent())
        runAction(actions::easeIn(actions::moveTo(seconds, row->convertToNodeSpace(to))));
}

bool EggRhexisEggCell::onTouchBegan(float x, float y) {
    if (!isTouchInside(this, x, y) || !eggs().canSmash(m_index)) return false;
    press(true);
    return true;
}

void EggRhexisEggCell::press(bool isPressed) const {
    constexpr float kPressed = 0.9f, kSeconds = 0.1f;
    ui->m_egg1Node->stopAllActions();
    ui->m_egg1Node->runAction(actions::scaleTo(kSeconds, isPressed ? kPressed : 1));
}

void EggRhexisEggCell::await() { GameController::showWaitInterface(ui->m_egg1Node); }

/// The egg breaks when the hammer comes down, and at once without one.
void EggRhexisEggCell::makeHamerAni(const Dictionary& smash) {
    const auto hammer = createDownloadedSkeleton("Spine/other/zadan.json", "GoldEggHammer.atlas", "hammer2_", false);
    held_ = smash.array("reward");
    if (!hammer) return hit(smash);
    constexpr float kSize = 0.18f;
    hammer->setScale(kSize);
    hammer->setPosition(50, -30);
    ui->m_effectNode->addChild(hammer);
    hammer->finished = [this, smash, blow = hammer.get()] {
        blow->removeFromParent();
        hit(smash);
    };
}

void EggRhexisEggCell::hit(const Dictionary& smash) {
    addSparks(0, 0);
    setIconBroken(&smash);
    const Array rewards = std::exchange(held_, {});
    if (!rewards.empty()) PortActController::flyReward(rewards, true);
    makeFlyEffect();
    if (!rewards.empty() && smash.number("multiple") < 1) CCSafeNotificationCenter::postNotification(kEggBuffGone);
}

/// Three, each further to the right.
void EggRhexisEggCell::addSparks(int set, float apart) {
    for (int i = 1; i <= 3; ++i) {
        const Vec2 at{30 + apart * static_cast<float>(i), 50};
        if (const NodePtr spark = addParticle(*ui->m_effectNode, "zadantx_" + std::to_string(set), at))
            spark->runAction(actions::sequence({actions::delay(kSparkSeconds), actions::removeSelf()}));
    }
}

void EggRhexisEggCell::setIconBroken(const Dictionary* smash) {
    ui->m_egg1Node->removeAllChildren();
    if (const auto picture = CCLoadSprite::createSprite(EggController::getEggDataBy(type_).text("break_01"))) {
        constexpr float kBroken = 0.4f, kQuarterTurn = -90, kLower = -10;
        picture->setScale(kBroken);
        picture->setRotation(kQuarterTurn);
        picture->setPosition(0, kLower);
        ui->m_egg1Node->addChild(picture);
    }
    if (!smash) return;
    const std::size_t rewards = smash->array("reward").size();
    const int set = rewards == 0 ? 1 : rewards <= 2 ? 2 : rewards == 3 ? 0 : 3;
    addSparks(set, 20);
    const int multiple = smash->integer("multiple");
    if (multiple <= 1) return;
    addParticle(*ui->m_effectNode, "BreakEgg" + std::to_string(multiple));
    // Until an egg without a multiple is smashed.
    for (const char* part : {"a", "b", "c"})
        addParticle(*ui->m_buffNode, std::string(multiple == 5 ? "zadantx_5" : "zadantx_4") + part);
}

/// A light rises from the egg to the top of the screen.
void EggRhexisEggCell::makeFlyEffect() const {
    const NodePtr light = ParticleController::createParticle("Feedback_1");
    if (!light || !effects_) return;
    constexpr float kBelowTop = 170;
    const Size window = Director::getInstance().getWinSize();
    light->setPosition(effects_->convertToNodeSpace(ui->m_effectNode->convertToWorldSpace({})));
    effects_->addChild(light);
    light->runAction(actions::sequence(
        {actions::delay(0.4f),
         actions::moveTo(0.8f, effects_->convertToNodeSpace({window.width / 2, window.height - kBelowTop})),
         actions::removeSelf()}));
}
