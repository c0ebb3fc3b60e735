/*
 * Sends figures on errands through the streets and chooses their pictures, taps and speech. An
 * errand begins in startErrand, which puts the figure into the Working state and picks its first
 * stretch; each arrival then either picks the next stretch through loopfun or, at the end of the
 * way, calls startWorking. A citizen runs to a box, opens it after a delay and is free again,
 * while a worker goes on working until it is set free. Outside the Working state the random walk
 * of the base class applies. The figure for returning players runs no errands and only strolls and
 * opens its view.
 */
#include "game/ImperialScene/ImperialNpc.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "CommonLib/Tables.h"
#include "engine/Sprite.h"
#include "game/ImperialScene/TapArea.h"
#include "game/recall/RecallController.h"
#include "game/utility/LuaNpcTalkType.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/ImperialScene.h"
#include "host/Notifications.h"

namespace {

constexpr auto kCitizen = "pingmin";
constexpr auto kWorker = "tiejiang";

/// One of the lines that the configuration gives to such figures.
void say(const char* row, LuaNpcTalkType who) {
    std::vector<std::string> ids = splitString(fieldOf(row, "dialog"), ";");
    // An empty list gets one empty id, so that the random choice below has an element to point at.
    if (ids.empty()) ids.emplace_back();
    const std::string& id = ids[randomBelow(static_cast<int>(ids.size()))];
    openDialog("LuaNpcTalkView", {Array{getLang(id)}, who});
}

/// A picture on a small ground above a figure's feet.
NodePtr createMarker(std::string_view picture, float size) {
    constexpr float kAboveFeet = 20;
    // A missing picture gives an empty node instead of null, because callers use the marker
    // without a check.
    NodePtr marker = CCLoadSprite::createSprite("army_icon_bg.png");
    if (!marker) marker = std::make_shared<Node>();
    marker->setAnchorPoint(0.5f, 0);
    marker->setPosition(0, kAboveFeet);
    if (auto icon = CCLoadSprite::createSprite(picture)) {
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), size, true);
        icon->setPosition(marker->getContentSize().width / 2, marker->getContentSize().height / 2);
        marker->addChild(std::move(icon));
    }
    return marker;
}

}  // namespace

void ErrandNpc::startErrand() {
    curRouteIdx_ = 0;
    state_ = NpcState::Working;
    fixStartEndPtIdx();
    goMoving();
}

// Route points come first: on street 3-2 the route 2, 5 lets the figure walk on to 2, while the
// route 3, 6 turns it round, since start and end would both be 3. After the last point it enters
// the target street from the end just reached. With an empty route it is on that street already,
// and only its direction may change.
void ErrandNpc::fixStartEndPtIdx() {
    if (state_ != NpcState::Working) return ImperialNpcBase::fixStartEndPtIdx();

    const Errand& way = errand();
    const int previousEnd = endPtIdx_;
    ++curRouteIdx_;
    if (!isPastRoute()) {
        endPtIdx_ = way.route[curRouteIdx_ - 1];
        // The first point is an end of its own street: it goes on, or turns back.
        if (curRouteIdx_ > 1 || startPtIdx_ == endPtIdx_) startPtIdx_ = previousEnd;
    } else if (!way.route.empty()) {
        endPtIdx_ = way.line.first == previousEnd ? way.line.second : way.line.first;
        startPtIdx_ = previousEnd;
    } else {
        const Vec2 start = getPointTable()[startPtIdx_].pos;
        // Distances from the start tell whether the goal lies ahead: at 40 with the goal at 70 the
        // figure keeps its direction; with the goal at 10 it swaps the ends and walks back.
        if (ccpDistance(getPosition(), start) <= ccpDistance(way.endPt, start)) return;
        endPtIdx_ = startPtIdx_;
        startPtIdx_ = previousEnd;
    }
}

Vec2 ErrandNpc::getTargetPosition() const {
    return state_ == NpcState::Working && isPastRoute() ? workPlace() : ImperialNpcBase::getTargetPosition();
}

void ErrandNpc::onArrived() {
    // Only the last stretch ends in work; at a route point loopfun moves on to the next one.
    if (state_ == NpcState::Working && isPastRoute()) {
        startWorking();
    } else {
        loopfun();
    }
}

void ImperialCitizenNpc::setGoToGetRwd(const GoRwdData& data) {
    goRwdData_ = data;
    // Must be set before startErrand, which at once reads speed, frame time and pictures that
    // depend on the stage.
    goRwdData_.stage = GoRwdStage::StageRun;
    scene_focus_ = true;
    // A marker from an earlier errand may still hang on the figure.
    if (marker_) marker_->removeFromParent();
    marker_ = createMarker("icon_binding_FB.png", 40);
    marker_->setScale(0.7f);
    addChild(marker_);
    startErrand();
}

void ImperialCitizenNpc::onEnter() {
    ErrandNpc::onEnter();
    // A touch on the scene ends the camera's pursuit until the next setGoToGetRwd.
    CCSafeNotificationCenter::observe(this, SCENE_TOUCHES_BEGAN, [this] { scene_focus_ = false; });
}

Vec2 ImperialCitizenNpc::workPlace() const {
    constexpr float NpcRwdDis = 15;
    const Vec2 way = goRwdData_.endPt - getPosition();
    const float distance = ccpDistance({}, way);
    // Stops 15 short of the box: from 100 away it walks 85. Nearer than that it stays where it is,
    // which also keeps a distance of 0 out of the division.
    return distance <= NpcRwdDis ? getPosition() : getPosition() + way * ((distance - NpcRwdDis) / distance);
}

void ImperialCitizenNpc::openRwd() {
    constexpr float kOpening = 1;
    stopAllActions();
    // Changed before the pictures are chosen, so that the run gives way to the single standing
    // picture.
    goRwdData_.stage = GoRwdStage::StageOpen;
    fixBodyCartoon();
    const auto open = [this] {
        citizens().receiveRwd(goRwdData_.index);
        scene_focus_ = false;
        if (marker_) marker_->removeFromParent();
        marker_.reset();
        // The street ends still describe the street of the box, so the figure simply walks on to
        // the end of it.
        setFree();
    };
    performWithDelay(this, open, kOpening);
}

NpcFrames ImperialCitizenNpc::getCurFrames() const {
    const auto frames = [this](const char* key, int count, int rest = 0) {
        return citizens().getCachedNpcFrames(kCitizen, getCurrentDirection(), key, count, rest);
    };
    switch (state_) {
        case NpcState::Free: return frames("walk", 8);
        case NpcState::Thinking: return frames("stand", 9, 9);
        case NpcState::Listen: return frames("stand", 1);
        case NpcState::Working: return isRunningToBox() ? frames("run", 8) : frames("stand", 1);
    }
    return {};
}

void ImperialCitizenNpc::showTouchPop() { say("511002", LuaNpcTalkType::Citizen); }

void ImperialCitizenNpc::update() {
    ErrandNpc::update();
    if (!scene_focus_) return;
    const float zoom = CCCommonUtilsForLua::isIosAndroidPad() ? 2 : 1;
    host::ImperialScene::getInstance().onMoveToPos(getPositionX(), getPositionY(), 0, zoom);
}

void ImperialWorkerNpc::init() {
    ErrandNpc::init();
    // The shadow exists only after the base init, which puts it at -15; this raises it a little.
    bg_->setPosition(0, -10);
}

void ImperialWorkerNpc::setGotoHelpBuild(const HelpBuildData& data) {
    helpBuildData_ = data;
    helpBuildData_.stage = HelpBuildStage::StageWalk;
    startErrand();
}

void ImperialWorkerNpc::startWorking() {
    // No move and no timer follow: the worker stays in the Working state, which the random moods
    // leave alone, until setFree is called.
    stopAllActions();
    helpBuildData_.stage = HelpBuildStage::StageBuild;
    fixBodyCartoon();
}

NpcFrames ImperialWorkerNpc::getCurFrames() const {
    const auto frames = [](int direction, const char* key, int count) {
        return citizens().getCachedNpcFrames(kWorker, direction, key, count);
    };
    const int direction = getCurrentDirection();
    switch (state_) {
        case NpcState::Free: return frames(direction, "walk", 8);
        case NpcState::Thinking: return frames(direction, "stand", 7);
        case NpcState::Listen: return frames(direction, "stand", 17);
        case NpcState::Working: break;
    }
    if (helpBuildData_.stage == HelpBuildStage::StageWalk) return frames(direction, "walk", 8);
    // At work it faces the building, not along its street: a building up and to the right of endPt
    // gives direction 3.
    return frames(getDirectionBySpEp(helpBuildData_.endPt, helpBuildData_.buildPos), "work", 7);
}

void ImperialWorkerNpc::showTouchPop() { say("511001", LuaNpcTalkType::Worker); }

void RecallNpc::init() {
    ImperialNpcBase::init();
    constexpr int kInFrontOfBuildings = 2000;
    // Holds for good, because this class overrides update with an empty body and so skips the
    // sorting by height.
    setZOrder(kInFrontOfBuildings);
    auto marker = createMarker("item302.png", 45);
    // The child list owns the marker; this plain pointer must be taken before the marker is moved
    // away.
    btn_ = marker.get();
    btn_->setVisible(false);
    addChild(std::move(marker));
}

NpcFrames RecallNpc::getCurFrames() const {
    if (state_ == NpcState::Thinking)
        return citizens().getCachedNpcFrames(kCitizen, getCurrentDirection(), "stand", 9, 9);
    return citizens().getCachedNpcFrames(kCitizen, getCurrentDirection(), "walk", 8);
}

void RecallNpc::onEnterFrame() {
    ImperialNpcBase::onEnterFrame();
    btn_->setVisible(recall().isCanRwdToday());
}

bool RecallNpc::onTouchBegan(float x, float y) {
    // The marker reaches beyond the figure's own touch area, and counts only while it is shown.
    return isTouchInside(touchLayer_, x, y) || (btn_->isVisible() && isTouchInside(btn_, x, y));
}

// Replaces the base version, which would ignore a tap on the marker and would make the other
// figures listen.
void RecallNpc::onTap(float, float) { showTouchPop(); }

void RecallNpc::showTouchPop() { openDialog("RecallView"); }
