/*
 * Turns the server's list into lands, words their stage and product, and decides whether the
 * player may go to one. askToEnter() passes through the player's place, the stage of the land, the
 * opened functions and the rest after the last visit, and tells the first obstacle in a hint,
 * though some stages end it silently. Only then does it ask, and a "yes" sends the request through
 * NeutralLandManager.
 */
#include "game/NeutralLand/NeutralLands.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "host/CommonHints.h"
#include "host/NeutralLandValues.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

/// Whoever has left waits before he can enter again.
bool isRested() {
    // Answers and shows the hint itself, so it is asked last, when nothing else stands in the way.
    const double left = secondsOf(neutralLandValues::enterCD()) - getTimeStamp();
    if (left > 0) CCCommonUtilsForLua::flyHint(getLang("165272", format_time(left)));
    return left <= 0;
}

}  // namespace

std::string ListedNeutralLand::stageText() const {
    switch (stage) {
        case NeutralLandInit:
        case NeutralLandPreFight: return getLang("165175");
        case NeutralLandFight: return getLang("165176");
        case NeutralLandPreCarry: return getLang("165177");
        case NeutralLandCarry: return getLang("165178");
    }
    // Reached by a stage outside the enum's names, such as the -1 of a reply without one.
    return {};
}

std::string ListedNeutralLand::product() const { return getLang(stage == NeutralLandInit ? "165207" : type); }

void ListedNeutralLand::askToEnter() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (!player) return;
    if (player.isAwayFromHome()) return CCCommonUtilsForLua::flyHint(getLang("115869"));
    if (stage == NeutralLandPreFight) return CCCommonUtilsForLua::flyHint(getLang("165179"));
    if (stage == NeutralLandPreCarry) return CCCommonUtilsForLua::flyHint(getLang("165180"));
    // A land at rest or with an unknown stage ends here without a hint.
    if (stage != NeutralLandFight && stage != NeutralLandCarry) return;
    const bool isFight = stage == NeutralLandFight;
    if (!isFunOpenByKey("neutral_server_main") ||
        !isFunOpenByKey(isFight ? "neutral_server_fight" : "neutral_server_collect")) {
        return CCCommonUtilsForLua::flyHint(getLang("102517"));
    }
    // The row may show another land at the "yes".
    if (isRested())
        YesNoDialog::show(getLang(isFight ? "149007" : "149008"),
                          [land = worldId] { NeutralLandManager::enterNeutralLand(land); });
}

std::vector<ListedNeutralLand> readNeutralLands(const Dictionary& reply) {
    std::vector<ListedNeutralLand> lands;
    for (const Dictionary& land : reply.array("infolist").records()) {
        lands.push_back({land.integer("worldid"), static_cast<NeutralLandState>(land.integer("stage", -1)),
                         land.text("type"), land.integer("owner", -1)});
    }
    return lands;
}
