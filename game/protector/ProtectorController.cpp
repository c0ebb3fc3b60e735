/*
 * Turns the configuration of guardians into values and texts, and the map's data into a
 * PlacedProtector. ProtectorInfo and ProtectorBuffInfo hold little more than an id and look up a
 * field at each call, so they are cheap to copy and keep no values that could grow old. A
 * PlacedProtector is different: at() copies what the tile says at that moment, and it must be
 * called again to see a change.
 */
#include "game/protector/ProtectorController.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/PlayerInfo.h"

std::string ProtectorInfo::field(std::string_view name) const { return fieldOf(m_id, name); }
double ProtectorInfo::number(std::string_view name) const { return tonumber(field(name)); }

std::string ProtectorBuffInfo::getShowDialog() const {
    const auto texts = CCCommonUtilsForLua::splitString(fieldOf(m_id, "k5"), ";");
    // The index counts from 1, the list from 0, so one outside the list gives an empty text.
    return m_idx >= 1 && m_idx <= std::ssize(texts) ? getLang(texts[m_idx - 1]) : "";
}

std::string ProtectorBuffInfo::getEffValueStr() const {
    const auto list = [this](std::string_view name) {
        return CCCommonUtilsForLua::splitString(fieldOf(m_id, name), ";");
    };
    const auto signs = list("k6"), units = list("k7"), values = list("k8");
    // The three lists are read side by side. Signs "0;1", units "1;0" and values "5;20" give "+5%"
    // for index 1 and "-20" for index 2. Lists of unequal length give nothing, as their entries
    // couldn't be matched.
    if (signs.size() != units.size() || units.size() != values.size()) return "";
    if (m_idx < 1 || m_idx > std::ssize(values)) return "";
    const auto i = static_cast<std::size_t>(m_idx) - 1;
    return (signs[i] == "0" ? "+" : "-") + values[i] + (units[i] == "1" ? "%" : "");
}

int ProtectorInfo::getBuffCnt() const {
    return static_cast<int>(CCCommonUtilsForLua::splitString(field("k5"), ";").size());
}

std::optional<ProtectorBuffInfo> ProtectorInfo::getBuffInfoByIdx(int idx) const {
    // The number of texts in "k5" sets the range here.
    if (idx < 1 || idx > getBuffCnt()) return {};
    return ProtectorBuffInfo(m_id, idx);
}

ProtectorInfo::Needs ProtectorInfo::needs(std::string_view name) const {
    Needs result;
    for (const std::string& entry : CCCommonUtilsForLua::splitString(field(name), "|")) {
        const auto pair = CCCommonUtilsForLua::splitString(entry, ";");
        // Entries that aren't exactly an id and a count are left out.
        if (pair.size() != 2) continue;
        const int id = Value(pair[0]).integer();
        const std::int64_t count = Value(pair[1]).integer64();
        const auto known =
            std::find_if(result.begin(), result.end(), [&](const auto& need) { return need.first == id; });
        // An id that comes twice keeps its first position and takes the last count: "1;5|2;3|1;8"
        // gives 1 with 8, then 2 with 3.
        if (known == result.end()) result.emplace_back(id, count);
        else known->second = count;
    }
    return result;
}

std::optional<ProtectorInfo> ProtectorController::getProtectorInfoById(const std::string& defensorId) {
    ProtectorInfo info(defensorId);
    // Both a monster and a range other than 0 are needed for an id to count as a guardian's.
    if (info.getMonsterId().empty() || info.getRange() == 0) return {};
    return info;
}

std::optional<PlacedProtector> PlacedProtector::at(int cityIndex) {
    const Dictionary data = WorldController::getCityInfoByIndex(cityIndex).getLuaData();
    if (data.empty()) return {};
    return PlacedProtector{.uid = data.text("uid"),
                           .name = data.text("n"),
                           .pic = data.text("pic"),
                           .picVer = data.integer("picVer"),
                           .allianceId = data.text("a"),
                           .defensorId = data.text("di"),
                           .isAttacked = data.boolean("fight"),
                           .isDead = data.boolean("dead"),
                           .soldiers = data.integer64("sn"),
                           .endTime = data.number("et")};
}

PlacedProtector::Relation PlacedProtector::relation() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (player.uid() == uid) return Relation::Own;
    // Without the check for an empty id, two players who are both in no alliance would pass as
    // allies.
    return !allianceId.empty() && player.allianceId() == allianceId ? Relation::Ally : Relation::Other;
}
