// Alliances: the player's own, those that he may join, and what the host does for their members.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/PlayerInfo.h"

class AllianceInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// The player's own alliance.
    static AllianceInfo own() { return GlobalData::playerInfo().get<AllianceInfo>("allianceInfo"); }
    /// One that the server has told of.
    static AllianceInfo create(const Dictionary& record) {
        const auto alliance = HostRef::named("AllianceInfo").call<AllianceInfo>("create");
        alliance.updateAllianceInfo(record);
        return alliance;
    }
    void updateAllianceInfo(const Dictionary& record) const { call("updateAllianceInfo", record); }
    /// The player is a member of this one from now on.
    static void join(const Dictionary& record) {
        own().updateAllianceInfo(record);
        GlobalData::playerInfo().call("setAllianceId", own().uid());
        HostRef::named("AllianceDutyController").call("InitOfficerInfo", record);
    }

    std::string uid() const { return get<std::string>("uid"); }
    std::string name() const { return get<std::string>("name"); }
    std::string shortName() const { return get<std::string>("shortName"); }
    int currentNum() const { return get<int>("currentNum"); }
    int maxNum() const { return get<int>("maxNum"); }
    double totalForce() const { return get<double>("totalForce"); }
    /// Text id; empty for any language.
    std::string language() const { return get<std::string>("language"); }
    std::string leader() const { return get<std::string>("leader"); }
    std::string leaderUid() const { return get<std::string>("leaderUid"); }
    /// The kingdom that it belongs to.
    int serverId() const { return get<int>("serverId"); }
    /// How many members it can have by now.
    int getSelfAllianceNum() const { return call<int>("getSelfAllianceNum"); }
    std::string intro() const { return get<std::string>("intro"); }
    /// The player waits for an answer to his application.
    bool isApplied() const { return get<bool>("isApplied"); }
    void setApplied(bool isApplied) const { set("isApplied", isApplied); }
    /// Whoever fulfils the restrictions joins at once, without an application.
    bool isOpen() const { return get<int>("recruit") != 0; }
    double powerRestriction() const { return get<double>("powerRestriction"); }
    int castleRestriction() const { return get<int>("castleRestriction"); }
    /// The frame of its flag.
    std::string getAllianceIcon() const { return call<std::string>("getAllianceIcon"); }

    // Of the player's own alliance alone.
    /// The player's rank in it; officers have 4 and more.
    int rank() const { return get<int>("rank"); }
    bool isOfficer() const { return rank() >= 4; }
    /// Requests of other members that the player can help.
    int helpcount() const { return get<int>("helpcount"); }
    void setHelpcount(int count) const { set("helpcount", std::max(0, count)); }
    /// What the player has earned by his donations.
    int accPoint() const { return get<int>("accPoint"); }
    /// In seconds of the world clock.
    double joinTime() const { return get<double>("joinTime"); }
    double donateCDTime() const { return get<double>("donateCDTime"); }
    /// False once donations came too fast, until `donateCDTime`.
    bool canDonate() const { return get<int>("donateAvailable") != 0; }
    void setCanDonate() const { set("donateAvailable", 1); }
};

/// Draws alliances' flags.
class AllianceFlagPar {
public:
    static NodePtr create(std::string_view icon) {
        return HostRef::named("AllianceFlagPar").call<NodePtr>("create", icon);
    }
};

class AllianceManager {
public:
    /// Helps every open request.
    static void sendHelpAllToServer() { host().call("sendHelpAllToServer"); }
    /// Suggests an alliance to a player who has none.
    static void showRecAlliance() { host().call("showRecAlliance"); }
    /// The screen with alliances to join.
    static void openJoinAllianceView() { HostRef::named("LuaController").call("openJoinAllianceView"); }

    /// Gathers the alliance against a tile.
    static void openAllianceMassView(int tileIndex) { host().call("openAllianceMassView", tileIndex); }
    /// The whole kingdom.
    static void openKingdomMassView(int tileIndex) { host().call("openAllianceMassView", tileIndex, 1); }

    /// The next way to the world map opens the map of the whole kingdom there.
    static void startAtMiniMap() {
        constexpr int kMiniMap = 4;
        host().call("setGoToWorldType", kMiniMap);
    }

    /// The list of alliances to join is out of date.
    static bool needRefresh() { return host().get<bool>("needRefresh"); }
    static void setNeedRefresh(bool isNeeded) { host().set("needRefresh", isNeeded); }
    static void clearAllianceList() { host().set("allianceList", Array()); }
    /// Drops what the host keeps under that name.
    static void clearData(std::string_view name) { host().call("clearData", name); }
    static int maxAlliancePage() { return host().get<int>("maxAlliancePage"); }
    static void setMaxAlliancePage(int pages) { host().set("maxAlliancePage", pages); }
    /// The alliance that the tutorial recommends.
    static void setRecommended(const std::string& uid) { host().call("setrecommendAid", uid); }
    static bool isOpenInMainUI() { return host().call<bool>("getisOpenInMainUI"); }
    static void setOpenInMainUI(bool isOpen) { host().call("setisOpenInMainUI", isOpen); }
    /// Tells the log from where the player came to an alliance.
    static void setJoinType(int type) { host().call("setjoinType", type); }

private:
    static HostRef host() { return HostRef::named("AllianceManager"); }
};
