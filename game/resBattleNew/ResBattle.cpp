/*
 * Answers what is known of the battle: the running event, the tile at an index and the marches
 * that hold it or head for it. The lookups keep no state of their own; each reads the activity,
 * the city info or the march list anew, so a result is a snapshot. It also picks the view that
 * opens for the event.
 */
#include "game/resBattleNew/ResBattle.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/activity/NewRecall/NewRecallController.h"
#include "game/controller/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"

namespace {

/// The recall event has the same number, and opens when there is no battle.
const ActivityOpener opener(ResBattle::kEvent, [] {
    if (ResBattle::current()) openDialog("ActivityViewPlus", {std::string(ResBattle::kEvent)});
    else newRecall().fireCommonEvent("createNewRecallView", {});
});

}  // namespace

ResBattle ResBattle::current() {
    // An event under this number with a type other than 38 isn't the battle, and gives an empty
    // one.
    const ActivityEventObj event = ActivityController::getActObj(kEvent);
    return event.type() == kType ? ResBattle(event) : ResBattle();
}

double ResBattle::secondsLeft() const { return std::max(0.0, endTime() - getWorldTime()); }

ResBattleTile::ResBattleTile(int index) : city(WorldController::getCityInfoByIndex(index)) {
    // A tile whose city info is missing or gives no dictionary keeps isThere and hasResources
    // false and its id empty.
    const Value told = city.call("getLuaData");
    isThere = city && told.isDictionary();
    if (!isThere) return;
    const Dictionary data = told.dictionary();
    id = data.text("t1");
    hasResources = data.number("resInitValue") > 0;
}

std::string ResBattleTile::field(std::string_view name) const { return fieldOf(id, name); }
std::string ResBattleTile::name() const { return id.empty() ? id : getLang(field("name")); }

MarchInfo ResBattleTile::occupant(int index) {
    for (const MarchInfo& march : MarchInfo::all()) {
        // Only a march that already occupies the tile counts; one still on its way is left to
        // isAimedAt.
        if (march.stateType() == StateOccupy && march.endPointIndex() == index) return march;
    }
    return {};
}

double ResBattleTile::secondsLeft(const MarchInfo& march) {
    return march ? std::max(0.0, secondsOf(march.occupyEndTime()) - getTimeStamp()) : 0;
}

bool ResBattleTile::isAimedAt(int index) {
    // One local list, because begin and end must come from the same container even if all() builds
    // a new one each time.
    const auto marches = MarchInfo::all();
    return std::any_of(marches.begin(), marches.end(), [index](const MarchInfo& march) {
        return march.stateType() == StateMarch && march.endPointIndex() == index;
    });
}

NodePtr createResBattleTreasure(const ResBattleTile& tile) {
    constexpr float kSize = 66;
    const auto treasure = CCLoadSprite::createSprite(tile.field("icon") + ".png", CCLoadSpriteType_GOODS);
    if (treasure) CCCommonUtilsForLua::setSpriteMaxSize(treasure.get(), kSize);
    return treasure;
}
