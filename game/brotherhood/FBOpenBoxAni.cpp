/*
 * Builds the coins for an opened box, shows the layers that fit the multiple, plays their sequence
 * and takes the node off its parent on completion.
 */
#include "game/brotherhood/FBOpenBoxAni.h"

#include <string>

#include "engine/AnimationManager.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

std::shared_ptr<FBOpenBoxAni> FBOpenBoxAni::create(int multiple) {
    constexpr int kHigh = 5;
    auto coins = std::make_shared<FBOpenBoxAni>();
    if (!BaozangCoin_v2_ui::create(*coins)) return nullptr;
    const auto& ui = *coins->ui;
    ui.m_oneNode->setVisible(multiple == 1);
    ui.m_twoNode->setVisible(multiple == 2);
    ui.m_fiveNode->setVisible(multiple == 5);
    ui.m_tenNode->setVisible(multiple == 10);
    // Comes on top of the exact layer: 5 shows m_fiveNode and this one, while 3 shows none of the
    // five.
    ui.m_mutiNode->setVisible(multiple >= kHigh);
    ui.mAnimationManager->setAnimationCompletedCallback([coins = coins.get()] { coins->removeFromParent(); });
    ui.mAnimationManager->runAnimationsForSequenceNamed("Coin");
    return coins;
}

NodePtr multiplePicture(int multiple) {
    return CCLoadSprite::createSprite("scrifice_hint_" + std::to_string(multiple) + ".png");
}
