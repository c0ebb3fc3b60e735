/*
 * Stands a light or a picture in the place of an effect, a skeleton or a figure, and still counts
 * its time. A particle ages by a timer that starts with `onEnter`, and its age decides both how it
 * is drawn and when it leaves its parent. A skeleton whose files load is built once into a tree of
 * joints; `setAnimation` then sets the clock, and `prepare` poses the joints by it. Listeners hear
 * the end of a pass from the scheduled `pass`, not from drawing.
 */
#include "engine/Effects.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <utility>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/EffectLook.h"
#include "engine/Files.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "engine/StandIns.h"

namespace {

constexpr float kAnimationSeconds = 1;

// Swings between 0 and 1 once each period, from 0.5 at zero: at 0.5 s of a period of 2 s it is at
// its height of 1.
float wave(float seconds, float period) { return 0.5f + 0.5f * std::sin(seconds / period * 6.2832f); }

}  // namespace

std::shared_ptr<Particle> Particle::create(std::string name) {
    auto particle = std::make_shared<Particle>();
    particle->effect_ = std::move(name);
    return particle;
}

const Texture* Particle::getTexture() const { return &standIns::glow(); }

std::shared_ptr<ParticleBatch> ParticleBatch::create(const Texture* texture) {
    auto batch = std::make_shared<ParticleBatch>();
    batch->texture_ = texture;
    return batch;
}

void Particle::onEnter() {
    // Entering a second time must not start a second timer, or the age would grow twice as fast.
    if (timer_ != 0) return;
    timer_ = schedule([this](float dt) {
        age_ += dt;
        const float end = duration_.value_or(kAnimationSeconds);
        if (autoRemove_ && end > 0 && age_ >= end) removeFromParent();
    });
}

/// Effects are made of layers. Those that look alike and lie in one place are drawn once, as the last of them.
bool Particle::isDrawnByAnother() const {
    if (!getParent()) return false;
    const auto& siblings = getParent()->getChildren();
    // From the last sibling back to this one, so only later ones count. Of three alike at one
    // point the first two find the third and stay out, and the third finds nobody and draws.
    // Hidden, ended or coloured ones can't draw in its stead and are passed over.
    for (auto it = siblings.rbegin(); it != siblings.rend() && it->get() != this; ++it) {
        const auto* other = dynamic_cast<const Particle*>(it->get());
        if (other && other->isVisible() && !other->isOver() && !other->hasColors() &&
            other->getPosition() == getPosition() && effectsLookAlike(other->effect_, effect_))
            return true;
    }
    return false;
}

/// What has colours of its own is a light that breathes.
void Particle::draw(Canvas& canvas, const Paint& paint) {
    if (isOver()) return;
    Size size = getContentSize();
    // Put into the place of a thing, it is as large as that.
    if (size == Size() && getParent() && getPosition() == Vec2()) size = getParent()->getContentSize();
    if (!hasColors()) {
        if (!isDrawnByAnother()) drawEffect(canvas, paint, effect_, age_, size);
        return;
    }
    constexpr float kLight = 160, kFaded = 0.25f;
    // Between 0 and 0.25, once around in about 3.1 seconds. It moves the colour towards the end
    // colour and takes as much from the opacity: at 0.25 a channel that goes from 200 to 0 becomes
    // 150, at opacity 0.75.
    const float share = kFaded * (0.5f + 0.5f * std::sin(age_ * 2));
    const auto mix = [&](std::uint8_t from, std::uint8_t to) {
        return static_cast<std::uint8_t>(float(from) * (1 - share) + float(to) * share);
    };
    Paint light = paint;
    light.color = {mix(start_.r, end_.r), mix(start_.g, end_.g), mix(start_.b, end_.b), paint.color.a};
    drawCentred(canvas, light, standIns::glow(), {size.width / 2, size.height / 2}, {kLight, kLight}, 1 - share);
}

std::shared_ptr<SkeletonAnimation> SkeletonAnimation::create(std::string dataFile, std::string atlasFile) {
    auto skeleton = std::make_shared<SkeletonAnimation>();
    const auto data = files::findArt(dataFile), atlas = files::findArt(atlasFile);
    // If either file is missing, or the data doesn't load, `data_` stays null and `draw` shows the
    // light.
    if (data && atlas) skeleton->data_ = SkeletonData::load(*data);
    if (skeleton->data_) skeleton->build(*atlas);
    return skeleton;
}

void SkeletonAnimation::build(const std::string& atlas) {
    SpriteFrameCache::getInstance().addSheet(atlas);
    const std::string stem = std::filesystem::path(atlas).stem().string() + "_";
    const auto body = Node::create();
    body->setScale(data_->scale);
    addChild(body);
    for (const SkeletonPart& part : data_->parts) {
        const auto joint = Node::create();
        // A parent has to stand before its children in `parts`, as its joint is looked up among
        // those already made.
        Node* const parent = part.parent < 0 ? body.get() : joints_[static_cast<std::size_t>(part.parent)];
        parent->addChild(joint, part.z);
        // Every part gets a joint, even one without a picture: `prepare` and the tracks find
        // joints by the part's index, so leaving one out would shift all that follow. The tree
        // owns the joints; these are bare pointers into it.
        joints_.push_back(joint.get());
        // Not everybody has a cloak.
        const std::string frame = stem + part.picture + ".png";
        if (part.picture.empty() || !SpriteFrameCache::getInstance().has(frame)) continue;
        const auto picture = Sprite::create(frame);
        picture->setAnchorPoint(part.pivot);
        joint->addChild(picture);
    }
}

float SkeletonAnimation::setAnimation(int, std::string name, bool loop) {
    animation_ = std::move(name);
    loop_ = loop;
    started_ = Director::getInstance().now();
    // Without data this is an empty iterator that must not be compared; the next line asks for
    // `data_` first.
    const auto movement = data_ ? data_->animations.find(animation_) : decltype(data_->animations.end())();
    seconds_ = data_ && movement != data_->animations.end() ? movement->second.seconds : kAnimationSeconds;
    unschedule(std::exchange(timer_, 0));
    // A loop that nobody listens to needs no timer, since `prepare` reads the time from the clock.
    if (!loop || passed) timer_ = scheduleOnce([this] { pass(); }, seconds_);
    return seconds_;
}

/// The listeners may remove this node or start another animation.
void SkeletonAnimation::pass() {
    // Set before the listeners run, so that a `setAnimation` from one of them finds this timer and
    // can cancel it.
    timer_ = loop_ ? scheduleOnce([this] { pass(); }, seconds_) : 0;
    const auto alive = ref(this);
    // Copies, as a listener may put others in their place while it runs. The name is copied below
    // for the same reason.
    const auto everyPass = passed;
    const auto lastPass = loop_ ? nullptr : finished;
    if (everyPass) everyPass(std::string(animation_));
    if (lastPass) lastPass();
}

void SkeletonAnimation::prepare() {
    if (!data_) return;
    // Back to the rest pose each time, because the tracks add to position and rotation: a part at
    // x 10 with a track value of 3 must be at 13 in every frame, not at 16 in the second.
    for (std::size_t i = 0; i < joints_.size(); ++i) {
        const SkeletonPart& part = data_->parts[i];
        joints_[i]->setPosition(part.at);
        joints_[i]->setRotation(part.rotation);
        joints_[i]->setScale(1);
        joints_[i]->setOpacity(static_cast<std::uint8_t>(part.opacity));
    }
    const auto movement = data_->animations.find(animation_);
    if (movement == data_->animations.end()) return;
    const auto since = static_cast<float>(Director::getInstance().now() - started_);
    // A loop starts over, so 2.5 s into one of 1 s is 0.5; anything else stops at its last moment
    // and holds that pose.
    const float time = loop_ ? std::fmod(since, seconds_) : std::min(since, seconds_);
    for (const SkeletonTrack& track : movement->second.tracks) {
        Node& joint = *joints_[track.part];
        const float value = track.at(time);
        switch (track.what) {
            case SkeletonTrack::What::X: joint.setPositionX(joint.getPositionX() + value); break;
            case SkeletonTrack::What::Y: joint.setPositionY(joint.getPositionY() + value); break;
            case SkeletonTrack::What::Rotation: joint.setRotation(joint.getRotation() + value); break;
            case SkeletonTrack::What::Scale: joint.setScale(value); break;
            case SkeletonTrack::What::Opacity:
                joint.setOpacity(static_cast<std::uint8_t>(std::clamp(value, 0.0f, 255.0f)));
                break;
        }
    }
}

void SkeletonAnimation::draw(Canvas& canvas, const Paint& paint) {
    if (data_) return;
    constexpr float kSmallest = 90;
    const Size size = getContentSize();
    const float beat = wave(float(Director::getInstance().now()), 2 * kAnimationSeconds);
    // The longest side, or 90 if that is larger, swells and shrinks by 5%: an area of 100 by 40
    // gives a light between 95 and 105.
    const float side = std::max({size.width, size.height, kSmallest}) * (0.95f + 0.1f * beat);
    drawCentred(canvas, paint, standIns::glow(), {size.width / 2, size.height / 2}, {side, side}, 0.28f + 0.14f * beat);
}

std::shared_ptr<ModelNode> ModelNode::create(std::string model) {
    auto node = std::make_shared<ModelNode>();
    node->model_ = std::move(model);
    return node;
}

float ModelNode::playAction(std::string name, bool loop) {
    unschedule(std::exchange(timer_, 0));
    // The capture copies the current action before the line below replaces it.
    if (!loop) timer_ = scheduleOnce([this, before = action_] { action_ = before; }, kAnimationSeconds);
    action_ = std::move(name);
    return kAnimationSeconds;
}

/// A figure that breathes, painted when there is a picture of its name, its feet on the node's origin or inside of its area.
void ModelNode::draw(Canvas& canvas, const Paint& paint) {
    constexpr float kUsual = 160;
    const Size size = getContentSize();
    const float height = size.height > 0 ? size.height : kUsual;
    // Only the height swells, by up to 2% every 2.5 s, and the edge at 0 stays where it is, so the
    // feet don't move.
    const float breath = 1 + 0.02f * wave(float(Director::getInstance().now()), 2.5f);
    drawCentred(canvas, paint, standIns::glow(), {size.width / 2, height * 0.06f}, {height * 0.7f, height * 0.16f},
                0.5f);
    SpriteFrameCache& art = SpriteFrameCache::getInstance();
    if (art.has(model_ + ".png")) {
        const Rect area{size.width / 2 - height / 2, 0, height, height * breath};
        // A copy, since mirroring changes its source and the cache's own frame must stay as it is.
        SpriteFrame frame = *art.get(model_ + ".png");
        const Rect whole = frame.source;
        // Read from right to left: x 10 with width 50 becomes x 60 with width -50.
        if (isMirrored_) frame.source = {whole.x + whole.width, whole.y, -whole.width, whole.height};
        return drawFrame(canvas, paint, frame, area, StandIn::None);
    }
    const Texture* sign = standIns::lookOf(model_, StandIn::Figure).sign;
    const Texture& figure = sign ? *sign : standIns::figure();
    drawCentred(canvas, paint, figure, {size.width / 2, height * breath / 2},
                {height * float(figure.width) / float(figure.height), height * breath}, 1);
}
