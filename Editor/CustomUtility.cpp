/*
 * Passes the layout runtime's requests on to the host's resource, text, popup and effect services.
 * The effect functions share one pattern: the host makes the node, a failure returns null and
 * leaves the parent untouched, and otherwise the node becomes the parent's child and is returned.
 * The ByTable forms take their arguments from a GroupMember, whose node must be set because it is
 * the parent.
 */
#include "Editor/CustomUtility.h"

#include "CommonLib/Lang.h"
#include "Editor/GroupSmoker.h"
#include "Editor/ScreenBinding.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/ParticleController.h"
#include "host/PopupViewController.h"
#include "host/ZKSkeletonAnimation.h"

void CustomUtility::DoRes(int index, bool isLoad, bool isUseCount) {
    CCLoadSprite::doResourceByCommonIndex(index, isLoad, isUseCount);
}

std::string CustomUtility::GetLang(std::string_view dialogId) { return getLang(dialogId); }

void CustomUtility::FitMarqueeStyle(Node* node) {
    Marquee* marquee = dynamic_cast<Marquee*>(node);
    if (!marquee) return;
    const std::string language = CCCommonUtilsForLua::getLanguage();
    if (language == "fa" || language == "ar") marquee->setStyle(Marquee::Right);
}

void CustomUtility::OpenUiInWindow(const NodePtr& view) { PopupViewController::addPopupView(view); }

void CustomUtility::OpenUiInScreen(const NodePtr& view) { PopupViewController::addPopupInView(view); }

void CustomUtility::CloseUi(const ScreenBinding& ui) {
    // A binding whose screen is gone, or whose screen is no PopupBaseView, closes nothing.
    if (const auto screen = std::dynamic_pointer_cast<PopupBaseView>(ui.owner.lock())) screen->closeSelf();
}

NodePtr CustomUtility::createParticle(Node& parentNode, std::string_view ptName, bool isLoop) {
    const NodePtr node = ParticleController::createParticle(ptName);
    if (!node) return nullptr;
    // A node of another type still joins the parent below, but without the automatic removal.
    if (auto* particle = dynamic_cast<Particle*>(node.get()); particle && !isLoop)
        particle->setAutoRemoveOnFinish(true);
    parentNode.addChild(node);
    return node;
}

NodePtr CustomUtility::createSpine(Node& parentNode, std::string_view json, std::string_view atlas,
                                   std::string_view animation) {
    const NodePtr node = ZKSkeletonAnimation::create(json, atlas);
    if (!node) return nullptr;
    parentNode.addChild(node);
    auto* skeleton = dynamic_cast<SkeletonAnimation*>(node.get());
    // The animation loops on track 0. Without a name the skeleton is added all the same and no
    // track is set.
    if (skeleton && !animation.empty()) skeleton->setAnimation(0, std::string(animation), true);
    return node;
}

NodePtr CustomUtility::createParticleByTable(const GroupMember& member) {
    return createParticle(*member.node, member.name, member.loop);
}

NodePtr CustomUtility::createSpineByTable(const GroupMember& member) {
    return createSpine(*member.node, member.json, member.altas);
}
