/*
 * Draws the active dragon or its egg on a node beside the castle and answers taps on it. The
 * constructor only puts up an empty node with its observers; refresh() fills it and has to be
 * called again and again, since it compares the dragon's state with shown_ and rebuilds picture
 * and bubble only when that differs. Between refreshes, notifications show and hide the bubble.
 * tap() chooses by the dragon's state whether to start hatching, pass the click on, answer the
 * bubble or open the menu.
 */
#include "local/game/CityDragon.h"

#include "engine/Fit.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonManager.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/utility/navigation.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/ImperialData.h"
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Tables.h"
#include "local/game/CityArt.h"
#include "local/game/PlaceMenu.h"

namespace {

/// Below the houses, at the side where the main screen's strip of the chapter leaves room.
Vec2 homePlace() {
    constexpr float kBeside = 255, kFoot = 141;
    // In a flipped layout the offset changes its sign, so the dragon stands on the castle's other
    // side.
    return {cityArt::kCastle.x + (CCCommonUtilsForLua::isFlip() ? -kBeside : kBeside), kFoot};
}
constexpr float kSide = 140;
constexpr Vec2 kBubble{66, 118};

DragonManager& store() { return DragonManager::getInstance(); }

}  // namespace

CityDragon::CityDragon(LocalHost& host, Node& layer) : host_(host), home_(Node::create()) {
    home_->setName("m_cityDragon");
    home_->setPosition(homePlace());
    layer.addChild(home_, depthAt(homePlace().y));
    const auto hear = [this](const Notification& name, std::function<void()> action) {
        CCSafeNotificationCenter::registerScriptObserver(
            home_.get(), [action = std::move(action)](const Value&) { action(); }, name);
    };
    // The dragon asks each second until it is answered: any news of it takes the bubble away.
    const auto showBubble = [this](bool isShown) {
        // There is no bubble while the dragon is away, as refresh() then leaves the node empty.
        if (bubble_) bubble_->setVisible(isShown);
    };
    hear(MSG_DRAGON_SHOW_BUBBLE, [showBubble] { showBubble(true); });
    hear(MSG_DRAGON_REFRESH_VIEW, [showBubble] { showBubble(false); });
    hear(MSG_DRAGON_CLICK_EGG, [this] {
        constexpr float kTime = 0.08f, kWay = 8;
        // The targets are absolute, so the last step ends at homePlace() wherever the shake began.
        // Four steps of 0.08 take 0.32 seconds.
        const auto to = [](float x) { return actions::moveTo(kTime, homePlace() + Vec2{x, 0}); };
        home_->runAction(actions::sequence({to(kWay), to(-kWay), to(kWay), to(0)}));
    });
}

void CityDragon::refresh() {
    const DragonInfo* dragon = store().getActiveDragonInfo();
    const bool isTravelling = dragon && dragon->exploreState == DragonExploreState::Exploring;
    // isTravelling keeps its value from before this call, so the dragon still counts as away until
    // a later refresh().
    if (isTravelling && dragon->exploreEndTime <= host_.worldTime()) store().updateDragonInfoByUuid(dragon->uuid);
    const bool isHome = dragon && !dragon->inMarch && !isTravelling;
    const bool isBorn = isHome && dragon->dragonState == DragonState::Normal;
    // The key tells the three pictures apart: "X" for a grown dragon, "X egg" before that, empty
    // for none at home. Hatching therefore changes it and brings a new picture.
    const std::string now = isHome ? dragon->baseId + (isBorn ? "" : " egg") : std::string();
    // Without this return each call would replace a bubble that is being shown by a new, hidden
    // one.
    if (now == shown_) return;
    shown_ = now;
    home_->setPosition(homePlace());
    home_->removeAllChildren();
    // The raw pointer has to go together with the sprite that was just removed, or the observers
    // would use it afterwards.
    bubble_ = nullptr;
    if (!isHome) return;
    if (const NodePtr picture = makePicture(dragon->baseId, isBorn)) home_->addChild(picture);
    auto bubble = Sprite::create("dragonBubble.png");
    fitInto(*bubble, kSide / 2);
    bubble->setPosition(kBubble);
    bubble->setVisible(false);
    // Taken before the move below, which hands the ownership to home_.
    bubble_ = bubble.get();
    home_->addChild(std::move(bubble));
}

NodePtr CityDragon::makePicture(const std::string& kind, bool isBorn) const {
    if (isBorn) {
        // Wider than its place: the art leaves room around the figure.
        const Dictionary asked{{"baseId", kind}, {"actionName", "daiji"}, {"width", kSide / 0.7f}, {"pro", 0}};
        // The listener writes its model into this same dictionary; without an answer the result is
        // null, which refresh() allows for.
        host_.fireEvent("onCreateDragonFeature", asked);
        return asked["3dModel"].as<Node>();
    }
    auto egg = Sprite::create("egg_" + host_.configuration().field(kind, "model") + ".png");
    fitInto(*egg, kSide * 0.8f);
    egg->setAnchorPoint(0.5f, 0);
    return egg;
}

void CityDragon::openMenu(float scale) {
    // There must be an active dragon here; tap() has checked that before it calls.
    const DragonInfo& dragon = *store().getActiveDragonInfo();
    const std::string kind = host_.text(host_.configuration().field(dragon.baseId, "name"));
    const auto menu = std::make_shared<PlaceMenu>();
    menu->setTitle(dragon.nickName.empty() ? kind : dragon.nickName);
    menu->setDetail(kind + "   " + host_.text("host_level") + std::to_string(dragon.level));
    const Dictionary renamed{{"changeType", 1}, {"target", dragon.uuid}, {"targetNowName", dragon.nickName}};
    menu->setEntries({{"building_dragoncave", host_.configuration().field(dragon.baseId, "icon") + ".png",
                       [this, uuid = dragon.uuid] {
                           constexpr int kDragonCave = 111;
                           closeMenu();
                           jumpToTarget(kDragonCave, uuid);
                       }},
                      {"164573", "item_rename.png", [this, renamed] {
                           closeMenu();
                           host_.fireEvent("open_CommonChangeNameView", renamed);
                       }}});
    menu->setScale(scale);
    menu->setPosition(homePlace() + Vec2{0, kSide / 2});
    menu_ = menu;
    // It hangs beside home_, not in it, because refresh() empties home_ and would take the menu
    // along.
    home_->getParent()->addChild(menu, depthAt(-10000));
    // As with buildings, all of the menu is in sight.
    const Value middle[] = {homePlace().x, homePlace().y + kSide / 2, Value(), 0.3, 1};
    host_.object("ImperialScene")->call("onMoveToPos", middle);
}

bool CityDragon::closeMenu() {
    const NodePtr menu = menu_.lock();
    if (!menu || !menu->getParent()) return false;
    menu->removeFromParent();
    return true;
}

bool CityDragon::tap(Vec2 place, float scale) {
    const DragonInfo* dragon = store().getActiveDragonInfo();
    // The box reaches from 70 left to 98 right of the foot and 168 up.
    if (shown_.empty() || !dragon || !Rect{-kSide / 2, 0, kSide * 1.2f, kSide * 1.2f}.contains(place - homePlace()))
        return false;
    if (dragon->dragonState == DragonState::UnActive) {
        store().startHatchingDragon();
    } else if (dragon->dragonState != DragonState::Normal) {
        store().handleClickDragon();
    } else if (bubble_ && bubble_->isVisible()) {
        bubble_->setVisible(false);
        store().clickDragonBubble();
    } else {
        openMenu(scale);
    }
    return true;
}
