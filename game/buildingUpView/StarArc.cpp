/*
 * Draws progress as a quarter circle that fills while two sparks run along it. create adds the
 * medal and the full track, then a bar that reaches one step ahead, and 0.4 seconds later
 * showReached adds the bar for the progress itself and starts the sparks. Bars and sparks keep the
 * same pace, ALLTIME for the whole arc, so that they arrive together. The sparks compare each
 * point of the path with rate_ and end at the one that matches. At 90 the first of them also
 * lights the medal in front_.
 */
#include "game/buildingUpView/StarArc.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "CommonLib/NodeHelpers.h"
#include "engine/Mirror.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/ParticleController.h"

namespace {

/// Seconds for the whole arc.
constexpr float ALLTIME = 4;
// Serves both as the percent in one step and as the number of steps, which works because 10 times
// 10 makes 100. The two tables need one entry more, for the start.
constexpr int kStep = 10;

/// Where the percentage stands, for each tenth.
constexpr Vec2 kLabels[] = {{22.7F, 196.6F},  {64.7F, 209.6F},  {105.7F, 212.6F}, {151.7F, 203.6F},
                            {192.7F, 181.6F}, {228.7F, 156.6F}, {249.7F, 125.6F}, {261.7F, 90.6F},
                            {253.7F, 52.6F},  {236.7F, 18.6F},  {211.7F, -15.4F}};
/// The way of the sparks.
constexpr Vec2 kPath[] = {{19.4F, 218.5F},  {46.2F, 225.4F},  {98.6F, 234.8F},  {143.6F, 231.2F},
                          {195.0F, 212.6F}, {239.2F, 184.0F}, {272.2F, 148.3F}, {288.6F, 100.8F},
                          {288.6F, 58.0F},  {274.2F, 4.4F},   {247.2F, -34.8F}};
// Close to the last point of the path. Both the medal that create adds and the lit one stand here.
constexpr Vec2 kMedal{243.9F, -37.2F};

/// Uncovers the upper right quarter of its picture, from the top around to the right.
class ArcBar : public Sprite {
public:
    /// In percent of the whole arc.
    void fill(float percent, float seconds) {
        // Grows evenly: 40 percent in 1.6 seconds is 25 percent a second. The lower bound on the
        // time avoids a division by zero and makes a bar with 0 seconds full almost at once. The
        // timer ends itself when the target is reached.
        timer_ = schedule([this, percent, speed = percent / std::max(seconds, 0.01F)](float dt) {
            shown_ = std::min(percent, shown_ + speed * dt);
            if (shown_ >= percent) unschedule(timer_);
        });
    }

protected:
    // Paints the uncovered wedge as thin strips, from the centre of the picture upwards. Half the
    // width is used for both directions, so the picture has to be square.
    void draw(Canvas& canvas, const Paint& paint) override {
        const SpriteFramePtr& frame = getFrame();
        if (!frame || !frame->texture) return;
        const float half = frame->source.width / 2;
        // Keeps the angle just below 90 degrees. There the tangent has no usable value and can
        // turn negative, which would draw nothing for a full bar. It also holds back a bar beyond
        // 100, such as the one a step ahead.
        constexpr float kAll = 99.99F;
        const float angle = std::min(shown_, kAll) / 100 * std::numbers::pi_v<float> / 2;
        constexpr float kRow = 0.5F;
        for (float row = 0; row < half; row += kRow) {
            // Measured at the middle of the strip. At 50 percent the angle is 45 degrees and its
            // tangent 1, so the strip at row 10 is 10.25 wide.
            const float width = std::min(half, (row + kRow / 2) * std::tan(angle));
            if (width <= 0) return;
            Rect source{frame->source.x + half, frame->source.y + half - row - kRow, width, kRow};
            // For such a transform the strip is read from its right end, by a negative width.
            if (mirror::isTurnedBack(paint.transform)) source = {source.x + width, source.y, -width, kRow};
            canvas.picture(paint.transform, {half, half + row, width, kRow}, *frame->texture, source, paint.color);
        }
    }

private:
    float shown_ = 0;
    int timer_ = 0;
};

/// Runs along the path and tells each of its points.
ActionPtr alongPath(const std::function<void(int step)>& arrived) {
    std::vector<ActionPtr> way;
    for (int step = 0; step <= kStep; ++step) {
        // The first point has no move before it, so arrived(0) comes at the start. Each further
        // point takes 0.4 seconds.
        if (step > 0) way.push_back(actions::moveTo(ALLTIME / kStep, kPath[step]));
        way.push_back(actions::call([arrived, step] { arrived(step); }));
    }
    return actions::sequence(std::move(way));
}

}  // namespace

std::shared_ptr<StarArc> StarArc::create(double rate, Node* front) {
    auto arc = std::make_shared<StarArc>();
    arc->exact_ = rate;
    arc->rate_ = static_cast<int>(std::floor(rate));
    // Held as a plain pointer and used by lightMedal seconds later, so the caller has to keep this
    // node alive until then.
    arc->front_ = front;
    if (const auto medal = CCLoadSprite::createSprite("rongyuxunzhang_hui.png")) {
        medal->setPosition(kMedal);
        arc->addChild(medal, 3);
    }
    constexpr float kYellowAfter = 0.4F;
    arc->addBar("star_way.png", 100, 0);
    // First the progress after the next step.
    performWithDelay(
        arc.get(), [arc = arc.get()] { arc->addBar("zongditiao.png", arc->rate_ + kStep, arc->exact_ + kStep); }, 0);
    // All three bars have the same z order, so the order in which they are added decides which
    // lies on top. The yellow one has to come last.
    performWithDelay(
        arc.get(), [arc = arc.get()] { arc->showReached(); }, kYellowAfter);
    return arc;
}

Vec2 StarArc::labelPlace(int rate) {
    constexpr Vec2 kOutOfSight{-100, -100};
    // 30 gives the fourth place, 35 none. The tests also keep the index inside the table.
    return rate < 0 || rate > 100 || rate % kStep != 0 ? kOutOfSight : kLabels[rate / kStep];
}

void StarArc::addBar(const char* picture, int rate, double exactRate) {
    auto bar = std::make_shared<ArcBar>();
    bar->setFrame(CCLoadSprite::loadResource(picture));
    bar->setPosition(-2, -40);
    bar->setScale(1.8F);
    // The time follows the exact progress, so all bars run at one speed: 40 percent takes 1.6
    // seconds, 80 percent 3.2.
    bar->fill(static_cast<float>(rate), ALLTIME * static_cast<float>(exactRate) / 100);
    addChild(bar, 1);
}

void StarArc::showReached() {
    addBar("yellowditiao.png", rate_, exact_);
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
        spark->setPosition(kPath[0]);
        addChild(spark, 3 + number);
        // The action belongs to the spark, so it holds a plain pointer to it; a shared one would
        // keep the spark alive through its own action.
        spark->runAction(alongPath([this, spark = spark.get(), step](int at) { (this->*step)(*spark, at); }));
    }
}

void StarArc::stepFirst(Node& spark, int step) {
    constexpr int kCompletes = 90;
    // With a rate of 40 this matches at step 4, after 1.6 seconds, just when the yellow bar is
    // full.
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
    // The spark that stays behind grows near the end: 1.5 up to step 7, 2 at steps 8 and 9, and 3
    // at step 10.
    rest->setScale(step == 10 ? 3.0F : step >= 8 ? 2.0F : 1.5F);
    rest->setPosition(kPath[step]);
    addChild(rest, 5);
}

// Uses kMedal inside front_, so the lit medal covers the other one if front_ and the arc share
// their origin. The sparks are scheduled on front_ and capture nothing of the arc, so they don't
// depend on it any more.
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
