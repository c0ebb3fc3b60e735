/*
 * Moves a bar along with a fighter and shows his level, his remaining hit points and rising damage
 * numbers. bindNodes() puts the bar on the common layer, and update() then converts the fighter's
 * position into that layer. delayDisable() starts a countdown that update() carries on until it
 * disables the component.
 */
#include "game/ecs/BloodBarComponent.h"

#include "CommonLib/Format.h"
#include "EmpireHeroBloodBar_ui.h"
#include "game/ecs/EmpireHeroBloodBarView.h"

namespace {

constexpr float kFadeOutTime = 0.5f;
constexpr Vec2 kOffset{0, 173};
/// The part of the bar that holds the damage numbers.
constexpr int kDamageTag = 3;

}  // namespace

std::shared_ptr<EmpireHeroBloodBarView> EmpireHeroBloodBarView::create() {
    auto view = std::make_shared<EmpireHeroBloodBarView>();
    view->setContentSize(0, 0);
    return EmpireHeroBloodBar_ui::create(*view) ? view : nullptr;
}

// Without its layout a fighter has no bar, and fights all the same.

BloodBarComponent::BloodBarComponent() : m_view(EmpireHeroBloodBarView::create()) {
    if (!m_view) return;
    // Out of sight until the first update() knows where the fighter is.
    m_view->setPosition(-1000, 0);
    m_view->ui->m_redNode->setVisible(false);
    m_view->ui->m_greenNode->setVisible(false);
}

void BloodBarComponent::bindNodes(Node* bloodBarLayer, Node* followNode) {
    m_bloodBarLayer = ref(bloodBarLayer);
    m_followNode = ref(followNode);
    if (m_view) bloodBarLayer->addChild(m_view);
}

// Both colours start hidden and this only shows one, so it is meant to be called once per fighter.
void BloodBarComponent::showBloodBar(bool isRed) {
    if (m_view) (isRed ? m_view->ui->m_redNode : m_view->ui->m_greenNode)->setVisible(true);
}

void BloodBarComponent::setLevel(int level) {
    if (m_view) m_view->ui->m_level->setString(std::to_string(level));
}

void BloodBarComponent::setBarLen(double share) {
    if (!m_view) return;
    // Both colours get the length, so it doesn't matter which one is shown.
    m_view->ui->m_redLen->setScaleX(static_cast<float>(share));
    m_view->ui->m_greenLen->setScaleX(static_cast<float>(share));
}

void BloodBarComponent::showDamageText(double damage, bool isCritical) {
    constexpr float kRise = 30;
    if (!m_view) return;
    Label* const number = isCritical ? m_view->ui->m_damageLabelBig : m_view->ui->m_damageLabel;
    // A number from the hit before may still be rising, in either size; it is stopped and hidden
    // so that only the new one is seen.
    for (Label* each : {m_view->ui->m_damageLabel, m_view->ui->m_damageLabelBig}) {
        each->stopAllActions();
        each->setVisible(false);
    }
    number->setString("-" + CC_ITOA(damage));
    number->setOpacity(255);
    number->setPosition(0, 0);
    number->setVisible(true);
    number->runAction(actions::spawn({actions::moveBy(kFadeOutTime, {0, kRise}), actions::fadeOut(kFadeOutTime)}));
}

void BloodBarComponent::delayDisable() {
    // The flag is never cleared, so a second call can't start the countdown anew.
    if (!m_view || m_isDelaying) return;
    m_isDelaying = true;
    m_delayDisableTime = kFadeOutTime;
    for (const NodePtr& part : m_view->ui->m_mainNode->getChildren()) part->setVisible(part->getTag() == kDamageTag);
}

void BloodBarComponent::onEnable() {
    if (m_view) m_view->setVisible(true);
}
void BloodBarComponent::onDisable() {
    if (m_view) m_view->setVisible(false);
}

void BloodBarComponent::update(float dt) {
    if (!m_view) return;
    const auto layer = m_bloodBarLayer.lock(), fighter = m_followNode.lock();
    if (layer && fighter)
        m_view->setPosition(layer->convertToNodeSpace(fighter->convertToWorldSpace({0, 0})) + kOffset);
    if (!m_delayDisableTime) return;
    // Tested before the time is taken off, so the bar goes one update after the time has run out:
    // with steps of 0.2, 0.5 falls to 0.3, 0.1 and -0.1, and the fourth update disables it.
    if (*m_delayDisableTime < 0) {
        enable(false);
        m_delayDisableTime.reset();
        return;
    }
    *m_delayDisableTime -= dt;
}
