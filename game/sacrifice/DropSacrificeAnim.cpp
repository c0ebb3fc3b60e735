#include "game/sacrifice/DropSacrificeAnim.h"

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/AnimationManager.h"
#include "engine/Sprite.h"
#include "game/sacrifice/Wish.h"
#include "host/CCLoadSprite.h"
#include "host/ResourceType.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"

namespace {

const ScreenRows screens{
    {"DropSacrificeAnim", creates<&DropSacrificeAnim::create>, {WorldResourceType::Wood, 10}, Shown::Node}};

}  // namespace

std::shared_ptr<DropSacrificeAnim> DropSacrificeAnim::create(int resource, int multiplier) {
    constexpr float kScale = 0.5F;
    auto drops = std::make_shared<DropSacrificeAnim>();
    if (!Sacrifice_Lua_ui::create(*drops)) return nullptr;
    drops->m_hintType = multiplier;
    drops->wish_ = Wish::of(resource);
    if (!drops->wish_) return drops;
    for (Node* point : drops->dropPoints()) {
        const auto picture = CCLoadSprite::createSprite(drops->wish_->picture);
        if (!picture) continue;
        picture->setScale(kScale);
        point->addChild(picture);
        drops->m_dropSprs.push_back(picture.get());
    }
    return drops;
}

std::vector<Node*> DropSacrificeAnim::dropPoints() const {
    const auto& u = *ui;
    const std::vector<Node*> all = {u.m_dropNode10_1_1, u.m_dropNode10_1_2,  u.m_dropNode10_1_3, u.m_dropNode10_2_4,
                                    u.m_dropNode10_2_5, u.m_dropNode10_2_6,  u.m_dropNode10_5_7, u.m_dropNode10_5_8,
                                    u.m_dropNode10_5_9, u.m_dropNode10_5_10, u.m_dropNode10_11,  u.m_dropNode10_12,
                                    u.m_dropNode10_13,  u.m_dropNode10_14,   u.m_dropNode10_15,  u.m_dropNode10_16,
                                    u.m_dropNode10_17,  u.m_dropNode10_18,   u.m_dropNode10_19};
    std::ptrdiff_t count = 0;
    switch (m_hintType) {
        case 1: count = 3; break;
        case 2: count = 6; break;
        case 5: count = 10; break;
        case 10: count = 19; break;
        default: break;
    }
    return {all.begin(), all.begin() + count};
}

void DropSacrificeAnim::onEnter() {
    constexpr float kSoundAfter = 0.2F;
    if (!wish_ || m_dropSprs.empty()) return;
    ui->mAnimationManager->setAnimationCompletedCallback([this] { finish(); });
    ui->mAnimationManager->runAnimationsForSequenceNamed("x" + std::to_string(m_hintType));
    performWithDelay(
        this, [this] { SoundController::playEffects(wish_->sound); }, kSoundAfter);
}

void DropSacrificeAnim::finish() {
    const NodePtr icon = wish_->icon ? UIComponent::icon(wish_->icon) : nullptr;
    if (icon) flyTo(icon);
    else fade();
    // Steel has no picture on the main screen and is gone sooner.
    performWithDelay(
        this, [this] { removeFromParent(); }, wish_->icon ? 1 : 0.5F);
}

void DropSacrificeAnim::flyTo(const NodePtr& icon) {
    constexpr float kRest = 0.25F, kLongestFlight = 0.5F, kFade = 0.2F;
    const Vec2 target =
        icon->getParent() ? icon->getParent()->convertToWorldSpace(icon->getPosition()) : icon->getPosition();
    const auto count = static_cast<float>(m_dropSprs.size());
    float number = 0;
    for (Node* drop : m_dropSprs) {
        const Vec2 place = drop->getParent()->convertToNodeSpace(target);
        drop->runAction(actions::sequence(
            {actions::delay(kRest), actions::moveTo(kLongestFlight * ++number / count, place), actions::fadeOut(kFade),
             actions::call([type = wish_->resource] { UIComponent::playIconByType(type); })}));
    }
}

void DropSacrificeAnim::fade() {
    constexpr float kStep = 0.25F;
    for (Node* drop : m_dropSprs) drop->runAction(actions::sequence({actions::delay(kStep), actions::fadeOut(kStep)}));
}
