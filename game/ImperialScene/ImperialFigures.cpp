/*
 * Puts together the city's standing figures from pictures, shadows, particles and tap areas, which
 * become children of the figure. A tap on a reward box goes to the scene, and its answer decides
 * whether the box still takes taps. The other tap areas only show a text, while the crowd has none
 * and draws its facing, action and pace at random.
 */
#include "game/ImperialScene/ImperialFigures.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "engine/Sprite.h"
#include "game/ImperialScene/ImperialNpcBase.h"
#include "game/ImperialScene/ImperialScene.h"
#include "game/ImperialScene/TapArea.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ImperialData.h"

namespace {

/// The facing of somebody in the crowd: most look at the street.
int crowdDirection(int btype) {
    // A number from 1 to 100. For type 0, facing 2 gets 51 of them, 1 gets 29 and 3 gets 20;
    // otherwise 3 and 2 get 40 each and 1 gets 20.
    const int n = 1 + randomBelow(100);
    if (btype == 0) return n >= 50 ? 2 : n < 30 ? 1 : 3;
    return n > 60 ? 3 : n > 20 ? 2 : 1;
}

}  // namespace

std::shared_ptr<ImperialRwdBox> ImperialRwdBox::create(int rwdIdx) {
    constexpr float kParticlesY = -20, kSide = 60, kPictureSize = 50;
    auto box = std::make_shared<ImperialRwdBox>();
    box->rwdIdx = rwdIdx;
    addParticle(*box, "SoiderPack_2", {0, kParticlesY});
    // Without the picture the box still has its particles, shadow and tap area.
    if (auto picture = CCLoadSprite::createSprite("icon_binding_FB.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPictureSize, true);
        box->addChild(std::move(picture));
    }
    addParticle(*box, "SoiderPack_0", {0, kParticlesY});
    addParticle(*box, "SoiderPack_1", {0, kParticlesY});
    auto area = TapArea::create(kSide, true, [box = box.get()] { box->onTapped(); });
    // Kept as a plain pointer, and taken before the next line moves the area away. The box owns
    // the area as a child.
    box->touchLayer_ = area.get();
    box->addChild(std::move(area));
    box->addChild(createShadow(0.6f, 0));
    return box;
}

void ImperialRwdBox::onTapped() {
    const auto scene = ImperialScene::getInstance();
    // Taps end only when a citizen is on the way. If none could be sent, the player can try again.
    if (scene && scene->callNpcGetRwd(this)) touchLayer_->setTouchEnabled(false);
}

std::shared_ptr<TmpHeadNpc> TmpHeadNpc::create() {
    constexpr Vec2 kPlace{-2100, 1900};
    auto npc = std::make_shared<TmpHeadNpc>();
    npc->setPosition(kPlace);
    npc->setZOrder(depthAt(kPlace.y));
    npc->addChild(createShadow(0.6f, -25));
    if (auto body = CCLoadSprite::createSprite("tmp_head_npc.png")) {
        body->setScale(1.2f);
        npc->addChild(std::move(body));
    }
    npc->addChild(TapArea::create(70, false, [] {
        const std::string text = getLang(fieldOf("511000", "dialog"));
        openDialog("NewFunTipsView", {getLang("169601"), "sijiaolou.png", text});
    }));
    return npc;
}

std::shared_ptr<KaiChengNpc> KaiChengNpc::create(int btype) {
    struct Action {
        const char* key;
        int frames;
    };
    constexpr Action kActions[] = {{"guzhang", 8}, {"huanhu", 6}, {"huishou", 5}, {"zhuwei", 7}};

    auto npc = std::make_shared<KaiChengNpc>();
    npc->addChild(createShadow(0.3f, -15));
    auto body = CCLoadSprite::createSprite("Friend_apply_icon.png");
    // An empty sprite stands in for a missing picture, so the frames always have something to play
    // on.
    if (!body) body = std::make_shared<Sprite>();
    const int direction = crowdDirection(btype);
    const Action action = kActions[randomBelow(static_cast<int>(std::size(kActions)))];
    // The last value is 1/8, 1/9 or 1/10, drawn per figure, so neighbours with the same action
    // need not move in step.
    playFrames(*body, citizens().getCachedNpcFrames("pingmin", direction, action.key, action.frames),
               1.0f / static_cast<float>(8 + randomBelow(3)));
    npc->addChild(std::move(body));
    return npc;
}

std::shared_ptr<HeroBuildTmpTouchHandler> HeroBuildTmpTouchHandler::create() {
    auto handler = std::make_shared<HeroBuildTmpTouchHandler>();
    // The handler has no picture of its own; a tap on its area just shows the hint.
    handler->addChild(TapArea::create(400, false, [] { CCCommonUtilsForLua::flyHint(getLang("137782")); }));
    return handler;
}
