/*
 * Answers questions about the throne wars from two sources: configuration rows read at login by
 * initConfig, and the wars that takeWars copies from the server's reply. Questions about an area
 * look up its id in despotConfig_ or despots_; questions about the present place go through
 * rowHere, which finds the row of the current server. A war's state isn't stored but worked out
 * from the clock at each call, so pictures, texts and countdowns change without a new reply.
 */
#include "game/crossThrone/CrossThroneManager.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "host/ActivityController.h"
#include "host/GameSettings.h"
#include "host/HostObject.h"
#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

constexpr Color3 kPeaceColor{0, 100, 0}, kReadyColor{247, 238, 214}, kBattleColor{251, 0, 0}, kNoColor{255, 251, 240};

// The name builds the keys: "Despot" reads "lastDespotId" and "despotStartTime", "Empire" reads
// "lastEmpireId" and "empireStartTime". Uid and name are set after the holder is built from the
// record, so these "last" fields win over whatever the constructor read.
ThroneWar readWar(const Dictionary& record, const std::string& name) {
    ThroneWar war;
    war.holder = ThronePlayer(record);
    war.holder.uid = record.text("last" + name + "Id");
    war.holder.name = record.text("last" + name + "Name");
    const std::string prefix = name == "Despot" ? "despot" : "empire";
    war.start = record.number(prefix + "StartTime");
    war.readyEnd = record.number(prefix + "ReadyTime");
    war.end = record.number(prefix + "EndTime");
    war.serverId = record.integer("serverId");
    war.itemId = record.integer(prefix + "ItemId");
    return war;
}

/// A list such as "5;8-10" holds the server.
bool holdsServer(const std::string& area, int server) {
    // A single number is a range whose front and back are the same piece. In "5;8-10", server 9
    // fails 5 to 5 and passes 8 to 10. Both ends count as inside, and pieces with more than two
    // parts are skipped.
    for (const auto& ends : splitRows(area, ";", "-")) {
        if (ends.empty() || ends.size() > 2) continue;
        if (server >= tonumber(ends.front()) && server <= tonumber(ends.back())) return true;
    }
    return false;
}

}  // namespace

void CrossThroneManager::ColoredText::showIn(Label& label) const {
    constexpr int kBright = 300;
    constexpr Color4 kPale{255, 240, 210, 255};
    label.setString(text);
    label.setColor(color);
    // The sum of the channels decides: the peace colour gives 100 and the battle colour 251, both
    // under 300, so they get an edge of 2. The ready colour gives 699 and gets 0. The outline is
    // set in either case, so a label used again doesn't keep an old edge.
    label.enableOutline(kPale, color.r + color.g + color.b < kBright ? 2 : 0);
}

CrossThroneState ThroneWar::state() const {
    // Whole seconds make the pause possible: with whole-second times, now equals end for one full
    // second. With fractions that equality would hardly ever be met, and battle would turn
    // straight into peace.
    const double now = std::floor(getTimeStamp());
    // Peace covers both the time before a war and after it. A war with all times at 0 lands here
    // too, since now is past its end. The readiness that follows includes its last second.
    if (now < start || now > end) return CROSSTHRONE_PEACE_STATE;
    if (now <= readyEnd) return CROSSTHRONE_READY_STATE;
    return now < end ? CROSSTHRONE_BATTLE_STATE : CROSSTHRONE_PAUSE_STATE;
}

void CrossThroneManager::initConfig(const Dictionary& login) {
    // purge empties only despotConfig_, so its being empty is the sign to read the rows again. At
    // other logins the rows stay and only the settings below are taken in.
    if (despotConfig_.empty()) {
        despots_.clear();
        despotServer2Config_.clear();
        for (const auto& [id, row] : getGroupByKey("overlord").records()) {
            // Rows without a positive type get no area, yet still count for their server in the
            // next map. getDespotNum therefore counts areas, not rows.
            if (const int area = row.integer("type"); area > 0) despotConfig_[area] = row;
            despotServer2Config_[row.text("server_id", "1")] = row;
        }
    }
    const Dictionary config = login.dictionary("dataConfig");
    // The ids stay text, as isDespotEnable compares text: "1;3" opens areas 1 and 3 and leaves 2
    // shut. A login without the key keeps the former list.
    if (config.has("overlord_open_type")) enableDespot = splitString(config.text("overlord_open_type"), ";");
    const Dictionary sides = config.dictionary("overlord_random");
    if (sides.empty()) return;
    // A side missing from the login keeps its former value.
    despot_world_row = sides.integer("k1", despot_world_row);
    despot_battle_row = sides.integer("k2", despot_battle_row);
    GlobalData::worldConfig().set("despot_world_row", despot_world_row);
}

void CrossThroneManager::takeWars(const Dictionary& reply) {
    despotId_ = reply.integer("myDespotId");
    despotItemId_ = reply.integer("myDespotItemId");
    // Cleared first, so an area that the new reply leaves out becomes unknown instead of keeping
    // its old war. The empire's war is treated otherwise: without a dictionary in the reply it
    // stays as it was.
    despots_.clear();
    for (const Dictionary& entry : reply.array("despot").records()) {
        despots_[entry.integer("despotId")] = readWar(entry, "Despot");
    }
    if (!reply["empire"].isDictionary()) return;
    empire_ = readWar(reply.dictionary("empire"), "Empire");
}

bool CrossThroneManager::isDespotServer() const {
    // Either sign is enough: the type of the server, or a configuration row under its id. rowHere
    // may thus be empty even when this holds.
    return GlobalData::serverType() == SERVER_DESPOT || !rowHere().empty();
}

bool CrossThroneManager::isEmpireServer() { return GlobalData::serverType() == SERVER_EMPIRE; }
bool CrossThroneManager::isWatching() { return GlobalData::crossThroneObTag(); }

Dictionary CrossThroneManager::rowOf(int serverId) const {
    return valueIn(despotServer2Config_, std::to_string(serverId));
}
Dictionary CrossThroneManager::rowHere() const { return rowOf(GlobalData::playerInfo().currentServerId()); }
Dictionary CrossThroneManager::areaOf(int despotId) const { return valueIn(despotConfig_, despotId); }

ThronePlayer CrossThroneManager::getDespot(int despotId) const {
    const auto* war = findIn(despots_, despotId);
    return war ? war->holder : ThronePlayer();
}

CrossThroneState CrossThroneManager::getDespotState(int despotId) const {
    const auto* war = findIn(despots_, despotId);
    return war ? war->state() : CROSSTHRONE_PAUSE_STATE;
}

bool CrossThroneManager::isInBattleZone(int x, int y) const {
    // Centres the battle zone on the map: with sides of 100 and 20, first is 40 and end is 60, so
    // tiles 40 to 59 belong to it on both axes. The wider type keeps the subtraction from
    // overflowing.
    const std::int64_t first = (std::int64_t{despot_world_row} - despot_battle_row) / 2;
    const std::int64_t end = first + despot_battle_row;
    return x >= first && x < end && y >= first && y < end;
}

bool CrossThroneManager::isInDespotBattleZone() const {
    // Until the login has told both sides there is no zone to be in.
    if (despot_world_row <= 0 || despot_battle_row <= 0) return false;
    const HostRef self = WorldController::selfPoint();
    return isInBattleZone(self.get<int>("x"), self.get<int>("y"));
}

int CrossThroneManager::useCrossThroneProtect() const {
    constexpr int kDespotShield = 49, kEmpireShield = 50;
    // Each kind of server has its own switch. With the fitting one closed the answer is 0.
    const bool applies =
        (isDespotServer() && isFunOpenByKey("overlord_guard")) || (isEmpireServer() && isFunOpenByKey("monarch_guard"));
    if (!applies) return 0;
    return isDespotServer() ? kDespotShield : kEmpireShield;
}

std::string CrossThroneManager::getDespotCastleNameByServerId() const {
    const std::string name = rowHere().text("name");
    return name.empty() ? name : getLang(name);
}

std::string CrossThroneManager::getDespotPropertyByKey(std::string_view key) const {
    // Asked names on the left, fields of the row on the right. "name" means the buff's name here,
    // so the castle's own "name" field is reached as "castleName". Keys not listed are read from
    // the row unchanged.
    constexpr std::pair<std::string_view, std::string_view> kNamedOtherwise[] = {
        {"name", "buff_name"}, {"desc", "buff_dec"},   {"icon", "buff_icon"},
        {"param", "buff_num"}, {"castleName", "name"}, {"area", "game_servers"},
    };
    const Dictionary row = rowHere();
    if (key == "award_colour" && !row.empty()) return row.text(key, "0");
    for (const auto& [name, field] : kNamedOtherwise) {
        if (name == key) return row.text(field);
    }
    return row.text(key);
}

std::vector<CrossThroneManager::Buff> CrossThroneManager::getDespotBuffData() const {
    const Dictionary row = rowHere();
    const auto list = [&](const char* field) { return splitString(row.text(field), "|"); };
    const auto names = list("buff_name"), texts = list("buff_dec"), icons = list("buff_icon"),
               values = list("buff_num");
    std::vector<Buff> buffs;
    // The names set the length, and the other lists are matched by position. An empty name drops
    // its buff but still uses up its place: with "a||c", c takes the third text, icon and value.
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string text = i < texts.size() ? texts[i] : "123";
        if (!names[i].empty()) buffs.push_back({names[i], text, pieceAt(icons, i), pieceAt(values, i)});
    }
    return buffs;
}

std::string CrossThroneManager::getMyDespotArea() const {
    const int own = GlobalData::playerInfo().selfServerId();
    // A battle server finds its own row first. Home servers are then sought in each row's list,
    // and the first match in the map's order wins; that order is by server id as text, so "10"
    // comes before "9".
    if (const Dictionary row = rowOf(own); !row.empty()) return row.text("game_servers");
    for (const auto& [server, row] : despotServer2Config_) {
        if (holdsServer(row.text("game_servers"), own)) return row.text("game_servers");
    }
    return {};
}

bool CrossThroneManager::isDespotEnable(int despotId) const {
    return std::find(enableDespot.begin(), enableDespot.end(), std::to_string(despotId)) != enableDespot.end();
}

std::optional<int> CrossThroneManager::getDespotBattleServerId(int despotId) const {
    const auto* war = findIn(despots_, despotId);
    // Nothing for a player without an area, even when the war asked about is known. A server id of
    // 0 counts as not told.
    if (despotId_ == 0 || !war || war->serverId == 0) return {};
    return war->serverId;
}

std::string CrossThroneManager::getDespotCastlePic(int despotId) const {
    const std::string picture = areaOf(despotId).text("pic");
    return (picture.empty() ? "server_1" : picture) + ".png";
}

std::string CrossThroneManager::getDespotCastleName(int despotId) const {
    const std::string name = areaOf(despotId).text("name");
    return getLang(name.empty() ? "138312" : name);
}

Vec2 CrossThroneManager::getDespotCoordinate(int despotId) const {
    constexpr Vec2 kOffsets[] = {{0, 200}, {200, 100}, {200, -100}, {0, -200}, {-200, -100}, {-200, 100}};
    constexpr int kInCircle = static_cast<int>(std::size(kOffsets));
    const auto told = splitString(areaOf(despotId).text("coordinate"), ";");
    // A configured place wins, but only with exactly two parts; anything else falls back to the
    // circle.
    if (told.size() == 2) return {static_cast<float>(tonumber(told[0])), static_cast<float>(tonumber(told[1]))};
    // Area 1 gets place 0, and ids below 1 are held there too, which keeps the index from going
    // negative. Area 7 gives place 6: offset 0 again, times 2, so it stands at 0, 400.
    const int place = std::max(0, despotId - 1);
    // Further areas stand in wider circles.
    return kOffsets[place % kInCircle] * static_cast<float>(1 + place / kInCircle);
}

std::string CrossThroneManager::getDespotStatePic(int despotId) const {
    const std::string picture = pictureOf(getDespotState(despotId));
    // A pause has no picture of its own, so the peace picture fills in. The empire's picture is
    // taken straight from pictureOf, without this step.
    return picture.empty() ? pictureOf(CROSSTHRONE_PEACE_STATE) : picture;
}

std::string CrossThroneManager::pictureOf(CrossThroneState state) {
    switch (state) {
        case CROSSTHRONE_PEACE_STATE: return "allianceHelpAll.png";
        case CROSSTHRONE_READY_STATE: return "al_order_icon.png";
        case CROSSTHRONE_BATTLE_STATE: return "allianceWar.png";
        default: return {};
    }
}

CrossThroneManager::ColoredText CrossThroneManager::textOf(CrossThroneState state) {
    switch (state) {
        case CROSSTHRONE_PEACE_STATE: return {getLang("138309"), kPeaceColor};
        case CROSSTHRONE_READY_STATE: return {getLang("138310"), kReadyColor};
        case CROSSTHRONE_BATTLE_STATE: return {getLang("138311"), kBattleColor};
        default: return {"", kNoColor};
    }
}

std::optional<CrossThroneManager::ColoredText> CrossThroneManager::getDespotStateTime(int despotId) const {
    const auto* found = findIn(despots_, despotId);
    if (!found) return {};
    const ThroneWar& war = *found;
    const auto until = [](double end) { return end - std::floor(getTimeStamp()); };
    const auto countdown = [](const char* text, double left, Color3 color) -> std::optional<ColoredText> {
        // Nothing is shown once the time is up. This also covers peace after a finished war, where
        // the start lies in the past and the time left is negative.
        if (left <= 0) return {};
        return ColoredText{getLang(text, format_time(left)), color};
    };
    switch (war.state()) {
        case CROSSTHRONE_PEACE_STATE: {
            const double hours = host::ActivityController::despotBattleHour();
            const double left = until(war.start);
            // A coming war is announced only in the last hours before it: with 2 hours set, 7199
            // seconds left are shown and 7200 are not.
            return left < hours * SEC_OF_HOUR ? countdown("138342", left, kPeaceColor) : std::nullopt;
        }
        case CROSSTHRONE_READY_STATE: return countdown("138321", until(war.readyEnd), kReadyColor);
        case CROSSTHRONE_BATTLE_STATE: return countdown("138322", until(war.end), kBattleColor);
        default: return {};
    }
}

std::string CrossThroneManager::getThroneTypePic(int battleType) {
    if (battleType == DESPOT_BATTLE) return "civilization_6.png";
    return battleType == EMPIRE_BATTLE ? "duanwei_1.png" : "";
}
