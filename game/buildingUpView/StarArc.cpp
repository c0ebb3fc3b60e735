#include "game/buildingUpView/StarArc.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "CommonLib/NodeHelpers.h"
#include "engine/Canvas.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/ParticleController.h"

namespace {

/// Seconds for the whole arc.
constexpr float ALLTIME = 4;
constexpr int kStep = 10;

/// The dial, from the medal at its foot once around.
constexpr Vec2 kCentre{144, 122};
constexpr float kRadius = 118, kBegins = 270, kTurns = 360;

/// A point on the dial, or `inwards` of it; `way` counts tenths.
Vec2 pointAt(float way, float inwards = 0) {
    const float angle = (kBegins - kTurns * way / kStep) * std::numbers::pi_v<float> / 180;
    const float radius = kRadius - inwards;
    return {kCentre.x + radius * std::cos(angle), kCentre.y + radius * std::sin(angle)};
}

/// Runs along the path and tells each of its points.
ActionPtr alongPath(const std::function<void(int step)>& arrived) {
    std::vector<ActionPtr> way;
    for (int step = 0; step <= kStep; ++step) {
        if (step > 0) way.push_back(actions::moveTo(ALLTIME / kStep, pointAt(static_cast<float>(step))));
        way.push_back(actions::call([arrived, step] { arrived(step); }));
    }
    return actions::sequence(std::move(way));
}

}  // namespace

void StarArcBar::fill(float percent, float seconds) {
    const float speed = seconds > 0 ? percent / seconds : percent;
    timer_ = schedule([this, percent, speed](float dt) {
        shown_ = std::min(percent, shown_ + speed * dt);
        if (shown_ >= percent) unschedule(timer_);
    });
}

void StarArcBar::draw(Canvas& canvas, const Paint& paint) {
    constexpr float kWidth = 14, kPiece = 0.1F;
    const float end = std::min(shown_ / kStep, static_cast<float>(kStep));
    for (float way = 0; way < end; way += kPiece) {
        const Vec2 from = pointAt(way), to = pointAt(std::min(way + kPiece, end));
        const float length = std::hypot(to.x - from.x, to.y - from.y);
        if (length <= 0) continue;
        const float cosine = (to.x - from.x) / length, sine = (to.y - from.y) / length;
        const Transform along{cosine, sine, -sine, cosine, from.x, from.y};
        Color4 color = color_;
        color.a = static_cast<std::uint8_t>(color.a * paint.color.a / 255);
        canvas.fill(along.then(paint.transform), {0, -kWidth / 2, length + 1, kWidth}, color);
    }
}

std::shared_ptr<StarArc> StarArc::create(double rate, Node* front) {
    auto arc = std::make_shared<StarArc>();
    arc->exact_ = rate;
    arc->rate_ = static_cast<int>(std::floor(rate));
    arc->front_ = front;
    auto ground = std::make_shared<StarArcBar>(Color4{24, 17, 12, 255});
    ground->fill(100, 0);
    arc->addChild(ground);
    if (const auto medal = CCLoadSprite::createSprite("rongyuxunzhang_hui.png")) {
        medal->setPosition(pointAt(kStep));
        arc->addChild(medal, 3);
    }
    constexpr float kYellowAfter = 0.4F;
    performWithDelay(
        arc.get(), [arc = arc.get()] { arc->showComing(); }, 0);
    performWithDelay(
        arc.get(), [arc = arc.get()] { arc->showReached(); }, kYellowAfter);
    return arc;
}

Vec2 StarArc::labelPlace(int rate) {
    constexpr Vec2 kOutOfSight{-100, -100};
    constexpr float kInwards = 32;
    return rate < 0 || rate > 100 || rate % kStep != 0 ? kOutOfSight
                                                       : pointAt(static_cast<float>(rate) / kStep, kInwards);
}

/// The progress after the next step.
void StarArc::showComing() {
    auto bar = std::make_shared<StarArcBar>(Color4{132, 84, 44, 255});
    bar->fill(static_cast<float>(rate_ + kStep), ALLTIME * static_cast<float>(exact_ + kStep) / 100);
    addChild(bar, 1);
}

void StarArc::showReached() {
    auto bar = std::make_shared<StarArcBar>(Color4{244, 196, 72, 255});
    bar->fill(static_cast<float>(rate_), ALLTIME * static_cast<float>(exact_) / 100);
    addChild(bar, 2);
    playParticle();
}

void StarArc::playParticle() {
    constexpr float kScale = 1.5F;
    int number = 0;
    for (const auto step : {&StarArc::stepFirst, &StarArc::stepSecond}) {
        ++number;
        const NodePtr spark = ParticleController::createParticle("RaisingStars_" + std::to_string(number));
        if (!spark) continue;
        spark->setScale(kScale);
        spark->setPosition(pointAt(0));
        addChild(spark, 3 + number);
        spark->runAction(alongPath([this, spark = spark.get(), step](int at) { (this->*step)(*spark, at); }));
    }
}

void StarArc::stepFirst(Node& spark, int step) {
    constexpr int kCompletes = 90;
    if (step * kStep != rate_) return;
    spark.stopAllActions();
    spark.removeFromParent();
    if (rate_ == kCompletes) lightMedal();
}

void StarArc::stepSecond(Node& spark, int step) {
    if (step * kStep != rate_) return;
    spark.stopAllActions();
    spark.removeFromParent();
    const NodePtr rest = ParticleController::createParticle("RaisingStars_2");
    if (!rest) return;
    rest->setScale(step == 10 ? 3.0F : step >= 8 ? 2.0F : 1.5F);
    rest->setPosition(pointAt(static_cast<float>(step)));
    addChild(rest, 5);
}

void StarArc::lightMedal() {
    if (const auto medal = CCLoadSprite::createSprite("rongyuxunzhang.png")) {
        medal->setPosition(pointAt(kStep));
        front_->addChild(medal, 100);
    }
    performWithDelay(
        front_,
        [front = front_] {
            for (int i = 1; i <= 6; ++i) {
                const NodePtr spark = ParticleController::createParticle("RaisingStars_fin_" + std::to_string(i));
                if (!spark) continue;
                spark->setPosition(pointAt(kStep));
                front->addChild(spark, 101);
            }
        },
        0.01F);
}
