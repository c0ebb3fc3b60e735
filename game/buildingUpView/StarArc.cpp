#include "game/buildingUpView/StarArc.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>

#include "CommonLib/NodeHelpers.h"
#include "engine/Canvas.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/ParticleController.h"

namespace {

/// Seconds for the whole arc.
constexpr float ALLTIME = 4;
constexpr int kStep = 10;
constexpr Vec2 kMedal{243.9F, -37.2F};

/// Where the sparks are at each tenth of the way.
constexpr std::array<Vec2, 11> kPath = {{{19.4F, 218.5F},
                                         {46.2F, 225.4F},
                                         {98.6F, 234.8F},
                                         {143.6F, 231.2F},
                                         {195.0F, 212.6F},
                                         {239.2F, 184.0F},
                                         {272.2F, 148.3F},
                                         {288.6F, 100.8F},
                                         {288.6F, 58.0F},
                                         {274.2F, 4.4F},
                                         {247.2F, -34.8F}}};
constexpr std::array<Vec2, 11> kLabels = {{{22.7F, 196.6F},
                                           {64.7F, 209.6F},
                                           {105.7F, 212.6F},
                                           {151.7F, 203.6F},
                                           {192.7F, 181.6F},
                                           {228.7F, 156.6F},
                                           {249.7F, 125.6F},
                                           {261.7F, 90.6F},
                                           {253.7F, 52.6F},
                                           {236.7F, 18.6F},
                                           {211.7F, -15.4F}}};

/// A point of the smooth line through the path; `way` counts tenths.
Vec2 pointAt(float way) {
    const auto last = static_cast<int>(kPath.size()) - 1;
    const int at = std::clamp(static_cast<int>(way), 0, last - 1);
    const float t = way - static_cast<float>(at);
    const auto p = [&](int i) { return kPath[static_cast<std::size_t>(std::clamp(i, 0, last))]; };
    const Vec2 a = p(at - 1), b = p(at), c = p(at + 1), d = p(at + 2);
    const auto blend = [t](float p0, float p1, float p2, float p3) {
        return 0.5F * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t +
                       (3 * p1 - p0 - 3 * p2 + p3) * t * t * t);
    };
    return {blend(a.x, b.x, c.x, d.x), blend(a.y, b.y, c.y, d.y)};
}

/// Runs along the path and tells each of its points.
ActionPtr alongPath(const std::function<void(int step)>& arrived) {
    std::vector<ActionPtr> way;
    for (int step = 0; step < static_cast<int>(kPath.size()); ++step) {
        if (step > 0) way.push_back(actions::moveTo(ALLTIME / kStep, kPath[static_cast<std::size_t>(step)]));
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
    const float end = std::min(shown_ / kStep, static_cast<float>(kPath.size() - 1));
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
    auto ground = std::make_shared<StarArcBar>(Color4{20, 16, 14, 255});
    ground->fill(100, 0);
    arc->addChild(ground);
    if (const auto medal = CCLoadSprite::createSprite("rongyuxunzhang_hui.png")) {
        medal->setPosition(kMedal);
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
    return rate < 0 || rate > 100 || rate % kStep != 0 ? kOutOfSight : kLabels[static_cast<std::size_t>(rate / kStep)];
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
        spark->setPosition(kPath.front());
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
    rest->setPosition(kPath[static_cast<std::size_t>(step)]);
    addChild(rest, 5);
}

void StarArc::lightMedal() {
    if (const auto medal = CCLoadSprite::createSprite("rongyuxunzhang.png")) {
        medal->setPosition(kMedal);
        front_->addChild(medal, 100);
    }
    performWithDelay(
        front_,
        [front = front_] {
            for (int i = 1; i <= 6; ++i) {
                const NodePtr spark = ParticleController::createParticle("RaisingStars_fin_" + std::to_string(i));
                if (!spark) continue;
                spark->setPosition(kMedal);
                front->addChild(spark, 101);
            }
        },
        0.01F);
}
