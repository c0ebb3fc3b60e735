/*
 * Builds the node that shows a dragon and names the actions it plays. The kind's resource_type
 * chooses between a skeleton, read from files under the writable path, and a 3D model. How the
 * model turns, how it idles and what it does when tapped all depend on the same two checks,
 * whether the art for feelings is there and whether friendship reaches 0.3, so the three agree.
 */
#include "game/NewDragon/NewDragonFunc.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "host/CommonConfig.h"
#include "host/DragonController.h"
#include "host/ZKDDNodeBase.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

// An empty field counts as a missing one.
std::string fieldOr(const std::string& kind, const char* name, const char* fallback) {
    const std::string value = fieldOf(kind, name);
    return value.empty() ? std::string(fallback) : value;
}

/// The art in which dragons show what they feel.
bool showFeelings() { return ZKDDNodeBase::IsDownOk("scroll_bk"); }
bool isFond(double friendship) { return friendship >= 0.3; }

NodePtr makeSkeleton(const std::string& kind, float width) {
    // The art is drawn 600 points wide.
    constexpr float kArtWidth = 600;
    // The name comes from a table and becomes part of a path, so it has to pass safeName() first;
    // without a result there is no skeleton.
    const auto name = files::safeName(fieldOr(kind, "spine_name", "dragon_mufu"));
    if (!name) return nullptr;
    const std::string path = files::writablePath() + "/dresource/" + *name;
    // The skeleton needs both files, so one alone counts as no art.
    if (!files::exists(path + ".json") || !files::exists(path + ".atlas")) return nullptr;
    const auto skeleton =
        std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(path + ".json", path + ".atlas"));
    if (!skeleton) return nullptr;
    skeleton->setAnimation(0, "animation", true);
    // A width of 300 gives a scale of 0.5.
    skeleton->setScale(width / kArtWidth);
    // So large that the animation never counts as out of view.
    constexpr float kEndless = 99999;
    // The anchor is a share of the content size, so with the huge size below anything but 0 would
    // push the drawing far away.
    skeleton->setAnchorPoint(0, 0);
    skeleton->setContentSize(kEndless, kEndless);
    return skeleton;
}

}  // namespace

NodePtr getDragonTexture(const std::string& baseId, const std::string& actionName, float width, double friendship) {
    constexpr char kSkeleton[] = "1";
    if (fieldOr(baseId, "resource_type", "") == kSkeleton) return makeSkeleton(baseId, width);
    const auto model = ModelNode::create(fieldOr(baseId, "model", "neichenglong"));
    if (!model) return nullptr;
    // A stand-in is as high as it is wide, with its feet a little above its lower edge; the art leaves room around the figure.
    constexpr float kFigure = 0.7f, kFeet = 0.06f;
    // A width of 200 gives a box of 140 by 140, with the anchor 8.4 above its lower edge.
    model->setContentSize({width * kFigure, width * kFigure});
    model->setAnchorPoint(0.5f, kFeet);
    model->playAction(actionName, true);
    model->setTexture(
        DragonController::getDragon3DTexture(fieldOr(baseId, "package_name", ""), fieldOr(baseId, "texture", "")));
    constexpr float kAway = 210, kTowards = 120;
    // Fondness alone doesn't turn the dragon; the art for feelings has to be there, too.
    model->setRotation3D(-10, showFeelings() && isFond(friendship) ? kTowards : kAway, 0);
    double scale = 1;
    // A modelScale that doesn't spell a number leaves the model at its own size.
    model->setScale(spellsNumber(fieldOr(baseId, "modelScale", "1"), scale) ? static_cast<float>(scale) : 1);
    return model;
}

std::string dragonIdleAction(double friendship) {
    if (!showFeelings()) return "daiji";
    return isFond(friendship) ? "exploreDaiji" : "freeDaiji";
}

std::string dragonTouchAction(double friendship) {
    if (!showFeelings()) return {};
    return isFond(friendship) ? "exploreTouch" : "freeTouch";
}
