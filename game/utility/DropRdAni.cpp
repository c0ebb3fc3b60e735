/*
 * Lets 28 pieces of a reward fall and then removes itself. `create` picks the animation and sound
 * for the reward type, and onEnter lines up the drops as one sequence of actions. Each `drop` adds
 * a skeleton, or has dropPicture show a falling sprite when the animation's file is missing. The
 * table of screens also offers the shower by its name.
 */
#include "game/utility/DropRdAni.h"

#include "CommonLib/Random.h"
#include "CommonLib/Screens.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"
#include "host/SoundController.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

struct Look {
    int rewardType;
    std::string_view animation;
    std::string_view sound;
};
// A type that isn't listed leaves the shower with type -1 and with an empty animation and sound.
// The views point at literals, so a shower can keep them.
constexpr Look kLooks[] = {
    {R_GOLD, "ActivitiesCoin", "ui_reward"}, {R_WOOD, "wood", "ui_woodreward"},     {R_FOOD, "food", "ui_foodreward"},
    {R_IRON, "Iron", "harvest_iron"},        {R_STONE, "Stone", "harvest_mithril"},
};

constexpr int kRows = 7;
constexpr int kScatter = 20;
constexpr float kWait = 0.1f;
constexpr float kSoundSeconds = 0.2f;
// The 28 waits last 0 or 0.1 seconds each, 2.8 at most, so the drops are due before the shower
// goes; a late one is cut short.
constexpr float kSeconds = 3;

const ScreenRows screens{
    {"DropRdAni", [](const Args& args) { return DropRdAni::create(enumNumber(args.value(0))); }, {R_GOLD}, Shown::Node},
};

}  // namespace

std::shared_ptr<DropRdAni> DropRdAni::create(int rewardType) {
    // Seeded by the clock: showers of the same second fall alike.
    randomness::seed(static_cast<std::uint32_t>(getTimeStamp()));
    auto shower = std::make_shared<DropRdAni>();
    for (const Look& look : kLooks) {
        if (look.rewardType != rewardType) continue;
        shower->rewardType_ = rewardType;
        shower->animation_ = look.animation;
        shower->sound_ = look.sound;
    }
    return shower;
}

void DropRdAni::onEnter() {
    // When a screen that covered the shower closes, it goes on and does not begin anew.
    if (std::exchange(started_, true)) return;
    // Shifts a coordinate by a whole number from -20 to 20.
    const auto scatter = [] { return static_cast<float>(randomBelow(2 * kScatter + 1) - kScatter); };
    std::vector<ActionPtr> steps;
    for (int row = 0; row < kRows; ++row) {
        for (int i = 0; i <= row; ++i) {
            // Before the scatter, row 0 has one piece at x 320, y 100, and row 6 has seven from x
            // 80 to 560 at y 40.
            const Vec2 at{320.0f - 40 * row + 80 * i + scatter(), 100.0f - 10 * row + scatter()};
            steps.push_back(actions::call([this, at] { drop(at); }));
            steps.push_back(actions::delay(kWait * static_cast<float>(randomBelow(2))));
        }
    }
    runAction(actions::sequence(std::move(steps)));
    // The sound repeats every 0.2 seconds while the shower lasts.
    if (!sound_.empty()) schedule([this](float) { SoundController::playEffects(sound_); }, kSoundSeconds);
    scheduleOnce([this] { removeFromParent(); }, kSeconds);
}

void DropRdAni::drop(Vec2 at) {
    constexpr const char* kBones = "Spine/World/DropRdCCB.json";
    // Pieces start well above their place in the pattern: on a phone, (320, 100) becomes (350,
    // 700).
    const Vec2 from = at + (CCCommonUtilsForLua::isIosAndroidPad() ? Vec2{75, 800} : Vec2{30, 600});
    const NodePtr skeleton = ZKSkeletonAnimation::create(kBones, "Imperial/Imperial_30.atlas");
    if (!skeleton) return;
    skeleton->setPosition(from);
    addChild(skeleton);
    // The factory hands out a plain node, so the animation is started only if it really is a
    // SkeletonAnimation.
    if (auto* player = dynamic_cast<SkeletonAnimation*>(skeleton.get()))
        player->setAnimation(0, std::string(animation_), false);
    if (files::exists(files::dataPath() + "/art/" + kBones)) return;
    // A falling picture stands in for the animation while its files are missing.
    skeleton->setVisible(false);
    // Without an animation the type is still -1, for which no picture is sought.
    if (!animation_.empty()) dropPicture(from);
}

void DropRdAni::dropPicture(Vec2 from) {
    constexpr float kPicture = 48, kDepth = 260, kFall = 0.7f, kFade = 0.2f;
    const auto picture = CCLoadSprite::createSprite(RewardController::getPicByType(rewardType_));
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
    picture->setPosition(from);
    // A picture falls 260 in 0.7 seconds, fades in 0.2 and removes itself, so finished ones don't
    // pile up.
    picture->runAction(actions::sequence(
        {actions::easeIn(actions::moveBy(kFall, {0, -kDepth})), actions::fadeOut(kFade), actions::removeSelf()}));
    addChild(picture);
}
