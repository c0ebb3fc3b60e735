#include "game/protector/ProtectorController.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/PlayerInfo.h"

std::string ProtectorInfo::field(std::string_view name) const { return CCCommonUtilsForLua::getPropById(m_id, name); }
double ProtectorInfo::number(std::string_view name) const { return tonumber(field(name)); }

std::vector<ProtectorBuffInfo> ProtectorInfo::getBuffs() const {
    if (field("k5").empty()) return {};
    const auto texts = splitString(field("k5"), ";"), signs = splitString(field("k6"), ";"),
               units = splitString(field("k7"), ";"), values = splitString(field("k8"), ";");
    const bool isWhole = signs.size() == units.size() && units.size() == values.size();
    std::vector<ProtectorBuffInfo> buffs;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        std::string value;
        if (isWhole && i < values.size())
            value = (signs[i] == "0" ? "+" : "-") + values[i] + (units[i] == "1" ? "%" : "");
        buffs.push_back({getLang(texts[i]), value});
    }
    return buffs;
}

ProtectorInfo::Needs ProtectorInfo::needs(std::string_view name) const {
    Needs result;
    for (const std::string& entry : splitString(field(name), "|")) {
        const auto pair = splitString(entry, ";");
        if (pair.size() != 2) continue;
        const int id = Value(pair[0]).integer();
        const std::int64_t count = Value(pair[1]).integer64();
        const auto known =
            std::find_if(result.begin(), result.end(), [&](const auto& need) { return need.first == id; });
        if (known == result.end()) result.emplace_back(id, count);
        else known->second = count;
    }
    return result;
}

std::optional<ProtectorInfo> ProtectorController::getProtectorInfoById(const std::string& defensorId) {
    ProtectorInfo info(defensorId);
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
    return !allianceId.empty() && player.allianceId() == allianceId ? Relation::Ally : Relation::Other;
}
