/*
 * Builds a coloured frame, a strip of light that crosses it inside a clipping window, and optional
 * sparks at the top edge. create() assembles the nodes but leaves the strip transparent, so
 * nothing moves until startPlay(true). From then on the last step of a sweep starts the next one
 * after a random pause, until startPlay(false) stops the strip's actions. The colour goes to frame
 * and strip alike, while setShineAlpha() leaves the strip alone, because the sweep sets that
 * opacity itself.
 */
#include "game/CommonPopup/Merchant/MerchantShining.h"

#include "CommonLib/Random.h"
#include "engine/Action.h"
#include "engine/Sprite.h"
#include "host/ParticleController.h"

namespace {

constexpr float kLightWidth = 46;
/// The frame's light fades towards its outside.
constexpr float kFade = 16;

}  // namespace

std::shared_ptr<MerchantShining> MerchantShining::create(Color3 color, Size size) {
    constexpr float kBorder = 40;
    auto shining = std::make_shared<MerchantShining>();
    shining->setContentSize(size);
    shining->setAnchorPoint(0.5f, 0.5f);
    shining->frame_ = Scale9Sprite::create("TravelBusiness.png", size);
    shining->frame_->setInsets(kBorder, kBorder, kBorder, kBorder);
    shining->frame_->setPosition(size.width / 2, size.height / 2);
    shining->addChild(shining->frame_);

    // The window is inset by kFade on every side, so the strip is cut off before the faded edge: a
    // frame 200 wide leaves a window of 168.
    const NodePtr window = Node::create();
    window->setContentSize(size.width - 2 * kFade, size.height - 2 * kFade);
    window->setPosition(kFade, kFade);
    window->setClipping(true);
    shining->light_ = LayerColor::create({255, 255, 255, 0}, {kLightWidth, size.height});
    window->addChild(shining->light_);
    shining->addChild(window);
    shining->setShineColor(color);
    return shining;
}

void MerchantShining::setShineColor(Color3 color) {
    frame_->setColor(color);
    light_->setColor(color);
}
void MerchantShining::setShineAlpha(std::uint8_t alpha) { frame_->setOpacity(alpha); }

void MerchantShining::showEff2(bool isShown) {
    // The old sparks go first, so that repeated calls don't pile them up.
    if (sparks_) sparks_->removeFromParent();
    sparks_ = isShown ? ParticleController::createParticle("TravelBusiness") : nullptr;
    if (!sparks_) return;
    sparks_->setPosition(getContentSize().width / 2, getContentSize().height);
    addChild(sparks_);
}

void MerchantShining::startPlay(bool isPlaying) {
    // Without this check a second startPlay(true) would interrupt a running sweep and begin the
    // wait afresh.
    if (isPlaying == isPlaying_) return;
    isPlaying_ = isPlaying;
    // The next sweep is started by the last action of the sequence, so stopping the actions ends
    // the whole chain. The strip may be caught halfway at kBright, hence the reset of its opacity.
    light_->stopAllActions();
    light_->setOpacity(0);
    constexpr int kShortest = 2, kPauses = 4;
    if (isPlaying) sweep(kShortest + randomBelow(kPauses));
}

/// Now and then, each frame in its own time: the window rests in between.
void MerchantShining::sweep(int pause) {
    constexpr float kSeconds = 0.6f;
    constexpr int kShortest = 4, kPauses = 12;
    constexpr std::uint8_t kBright = 40;
    const float end = getContentSize().width;
    // The strip starts at -46, just left of the window, and ends at the frame's full width, beyond
    // the window's right edge, so it enters and leaves unseen. The following pause is 4 to 15
    // seconds.
    light_->runAction(
        actions::sequence({actions::delay(static_cast<float>(pause)), actions::place({-kLightWidth, 0}),
                           actions::fadeTo(0, kBright), actions::moveTo(kSeconds, {end, 0}), actions::fadeTo(0, 0),
                           actions::call([this] { sweep(kShortest + randomBelow(kPauses)); })}));
}
