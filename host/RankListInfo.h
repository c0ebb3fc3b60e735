// The rankings that the server told last, as the host keeps them: one of players, one of alliances, and the flower
// ranking of all servers.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "host/GlobalDataObject.h"

class PlayerRankInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// `refreshTime` is in seconds; the ranking of all servers has none.
    static PlayerRankInfo create(const Dictionary& row, std::optional<double> refreshTime = {}) {
        const auto info = HostRef::named("PlayerRankInfo").call<PlayerRankInfo>("create");
        info.call("update", row, refreshTime ? Value(*refreshTime) : Value());
        return info;
    }

    std::string uid() const { return get<std::string>("uid"); }
    std::string name() const { return get<std::string>("name"); }
    std::string abbr() const { return get<std::string>("abbr"); }
    std::string alliancename() const { return get<std::string>("alliancename"); }
    /// Built-in head picture, and the version of an uploaded one.
    std::string pic() const { return get<std::string>("pic"); }
    int picVer() const { return get<int>("picVer"); }
    double power() const { return get<double>("power"); }
    double armyKill() const { return get<double>("armyKill"); }
    int level() const { return get<int>("level"); }
    int star() const { return get<int>("star"); }
    double armedPoint() const { return get<double>("armedPoint"); }
    int armedLevel() const { return get<int>("armedLevel"); }
    double flowerValue() const { return get<double>("flowerValue"); }
    std::string serverId() const { return get<std::string>("serverId"); }
    /// He hides his name in the flower ranking.
    bool hideKing() const { return get<int>("hideKing") == 1; }
    void setHideKing(bool hides) const { set("hideKing", hides ? 1 : 0); }
};

class AllianceRankInfo : public HostRef {
public:
    using HostRef::HostRef;

    static AllianceRankInfo create(const Dictionary& row) {
        const auto info = HostRef::named("AllianceRankInfo").call<AllianceRankInfo>("create");
        info.call("update", row);
        return info;
    }

    std::string uid() const { return get<std::string>("uid"); }
    std::string alliancename() const { return get<std::string>("alliancename"); }
    std::string abbr() const { return get<std::string>("abbr"); }
    std::string leader() const { return get<std::string>("leader"); }
    /// Flag picture without its extension; empty for an alliance without one.
    std::string icon() const { return get<std::string>("icon"); }
    double fightpower() const { return get<double>("fightpower"); }
    double armyKill() const { return get<double>("armyKill"); }
};

class RankListInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// The place of the player, of his alliance, and his among all servers.
    int playerRank() const { return get<int>("playerRank"); }
    void setPlayerRank(int place) const { set("playerRank", place); }
    int allianceRank() const { return get<int>("allianceRank"); }
    void setAllianceRank(int place) const { set("allianceRank", place); }
    int globalRank() const { return get<int>("globalRank"); }
    void setGlobalRank(int place) const { set("globalRank", place); }
    /// The player hides his name in the flower ranking of all servers.
    bool isHideName() const { return get<bool>("isHideName"); }
    void setHideName(bool isHidden) const { set("isHideName", isHidden); }

    std::vector<PlayerRankInfo> playerRankList() const { return rows<PlayerRankInfo>("playerRankList"); }
    std::vector<AllianceRankInfo> allianceRankList() const { return rows<AllianceRankInfo>("allianceRankList"); }
    std::vector<PlayerRankInfo> globalRankList() const { return rows<PlayerRankInfo>("globalRankList"); }
    void setPlayerRankList(const Array& rows) const { call("clearPlayerRankList"), set("playerRankList", rows); }
    void setAllianceRankList(const Array& rows) const { call("clearAllianceRankList"), set("allianceRankList", rows); }
    void setGlobalRankList(const Array& rows) const { call("clearGlobalRankList"), set("globalRankList", rows); }

private:
    template <class Row>
    std::vector<Row> rows(std::string_view list) const {
        std::vector<Row> all;
        for (const Value& row : get<Array>(list)) all.emplace_back(row);
        return all;
    }
};

namespace GlobalData {

inline RankListInfo rankListInfo() { return object().get<RankListInfo>("rankListInfo"); }

}  // namespace GlobalData
