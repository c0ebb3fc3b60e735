/*
 * Keeps the last word of the server on the tournament and answers questions about its stage and
 * time. Replies replace whole records, while confirmed actions such as signing up, supporting or
 * moving a member change the stored record in place, without another request. Pages read these
 * records by reference, and requestActivityData() can ask for the next one to open the page of its
 * stage. The questions about time compare the clock with the stored record on each call, so their
 * answers change without a new reply.
 */
#include "game/dragonWorldCup/DragonWorldCupManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/command/DragonWorldCupCommands.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"

// A filled table is kept, so calling it again costs nothing. As long as the configuration has no
// zones, the next call reads it again.
void DragonWorldCupManager::initConfig() {
    if (!wag_areaInfo.empty()) return;
    for (const auto& [id, row] : getGroupByKey("wag_area").records()) {
        wag_areaInfo[id] = {row.text("name"), row.integer("order")};
    }
}

std::string DragonWorldCupManager::getZoneName(const std::string& zoneId) const {
    const auto* zone = findIn(wag_areaInfo, zoneId);
    return zone ? zone->name : "";
}

// Gives 0 for an unknown zone.
int DragonWorldCupManager::getZoneOrder(const std::string& zoneId) const {
    const auto* zone = findIn(wag_areaInfo, zoneId);
    return zone ? zone->order : 0;
}

std::string DragonWorldCupManager::getCountryIcon(const std::string& country) {
    const std::string icon = "TAG_" + CCCommonUtilsForLua::getCountryIconByName(country);
    return CCLoadSprite::getSF(icon) ? icon : "TAG_UN.png";
}

// The wish to open a page can't be met yet, as the stage is known only from the reply; the flag
// carries it over to parseWorldCupData().
void DragonWorldCupManager::requestActivityData(bool open) {
    dragonMarchOpenFlag = open;
    if (!isFunOpenByKey("wag_switch")) return CCCommonUtilsForLua::flyHint(getLang("102192"));
    std::make_shared<DragonWorldCupInfoCmd>()->send();
}

// The end of the season is tested first and wins over whatever stage the record still names. A
// stage without a page opens nothing, and so does a record that hasn't arrived.
void DragonWorldCupManager::openDragonBattleView() const {
    if (!worldCupInfo.isKnown) return;
    if (worldCupInfo.seasonOver || worldCupInfo.mainStage == DRAGON_WORLDCUP_SIGNUP_STAGE || isGroupBattle())
        openFull("DragonWorldCupView");
    else if (isKnockBattle())
        openFull(worldCupInfo.extra_knock_out == true ? "DragonWorldCupExtraKnockView" : "DragonWorldCupAgainstView");
    else if (isPlayOff()) openFull("DragonWorldCupPlayOffView");
}

bool DragonWorldCupManager::isBeforeMatch() const { return worldCupInfo.matchStartTime > getTimeStamp(); }

// The spans include their start and exclude their end, so they meet without overlap. With a match
// from 100 and a battle from 200 to 300, 199 is before the battle, 200 is in it and 300 is over.
bool DragonWorldCupManager::isBeforeBattle() const {
    const double now = getTimeStamp();
    return worldCupInfo.isKnown && now >= worldCupInfo.matchStartTime && now < worldCupInfo.battleBeginTime;
}

bool DragonWorldCupManager::isInBattle() const {
    const double now = getTimeStamp();
    return worldCupInfo.isKnown && now >= worldCupInfo.battleBeginTime && now < worldCupInfo.battleEndTime;
}

bool DragonWorldCupManager::isBattleOver() const {
    return worldCupInfo.isKnown && getTimeStamp() >= worldCupInfo.battleEndTime;
}

// The start is checked besides the end, for a record whose end lies before its start: with an end
// of 0 and a start of 500, the battle counts as over at 400, but the rest hasn't begun.
bool DragonWorldCupManager::isResting() const {
    const bool hasMet = worldCupInfo.subStage == DRAGON_WORLDCUP_MATCH_SUBSTAGE ||
                        worldCupInfo.subStage == DRAGON_WORLDCUP_BATTLE_SUBSTAGE;
    return isGroupBattle() && hasMet && isBattleOver() && getTimeStamp() >= worldCupInfo.battleBeginTime;
}

// An end of -1 means that there is no limit, so the roster stays open.
bool DragonWorldCupManager::canNotModifyBattleList() const {
    return worldCupInfo.battleManagerEndTime != -1 && getTimeStamp() >= worldCupInfo.battleManagerEndTime;
}

// The record is stored first, because the page is chosen from it. The flag is cleared as it is
// read, so a later reply that nobody asked to open doesn't bring up a page.
void DragonWorldCupManager::parseWorldCupData(const Dictionary& reply) {
    worldCupInfo = WorldCupInfo(reply);
    if (std::exchange(dragonMarchOpenFlag, false)) openDragonBattleView();
}

// Moves the record on to where a signed-up alliance stands; the reply itself isn't used.
void DragonWorldCupManager::applySuccess(const Dictionary&) {
    worldCupInfo.mainStage = DRAGON_WORLDCUP_GROUP_STAGE;
    worldCupInfo.subStage = DRAGON_WORLDCUP_READY_SUBSTAGE;
    worldCupInfo.applyState = true;
}

void DragonWorldCupManager::chooseTimeSuccess(int room) {
    worldCupInfo.chooseTimeState = true;
    chosenRoom_ = room;
}

// Old rooms go first, or they would pile up with each reply. Pointers to single rooms don't
// survive this.
void DragonWorldCupManager::parseBattleRoomData(const Dictionary& reply) {
    battleRoomInfo.clear();
    for (const Dictionary& room : reply.array("rooms").records()) battleRoomInfo.emplace_back(room);
}

namespace {

std::vector<WorldCupRoundReward> roundsOf(const Dictionary& reply) {
    std::vector<WorldCupRoundReward> rounds;
    for (const Dictionary& round : reply.array("award").records()) rounds.emplace_back(round);
    return rounds;
}

// Does nothing for a team already marked, so a repeated confirmation can't count twice: 41 becomes
// 42 once and stays there.
void support(WorldCupTeam& team, const std::string& allianceId) {
    if (team.allianceId != allianceId || team.thumbUpState == true) return;
    team.thumbUpState = true;
    ++team.thumbUps;
}

}  // namespace

void DragonWorldCupManager::parseChampionRewardData(const Dictionary& reply) {
    worldCupChampionRewardInfo = roundsOf(reply);
}
void DragonWorldCupManager::parsePlayOffRewardData(const Dictionary& reply) {
    worldCupPlayOffRewardInfo = roundsOf(reply);
}

// An alliance can stand in a group and in the final as separate copies, so both places are
// searched to keep their counts alike.
void DragonWorldCupManager::supportSuccess(const std::string& allianceId) {
    for (WorldCupGroup& group : worldCupInfo.groups) {
        for (WorldCupTeam& team : group.teamArr) support(team, allianceId);
    }
    if (!worldCupInfo.playoff) return;
    support(worldCupInfo.playoff->blue, allianceId);
    support(worldCupInfo.playoff->red, allianceId);
}

// `isFirst` and `fight` describe the same choice and change together. A member who isn't in the
// roster is ignored.
void DragonWorldCupManager::joinBattleSuccess(const std::string& uid, bool joins) {
    const auto member = std::ranges::find(managerInfo.members, uid, &WorldCupMember::uid);
    if (member == managerInfo.members.end()) return;
    member->isFirst = joins;
    member->fight = joins ? WorldCupMember::kStarting : WorldCupMember::kReserve;
}
