// Requests for the rankings of players and alliances. Their replies fill the host's ranking object.
#pragma once

#include <string>
#include <string_view>

#include "CommonLib/LuaCommandBase.h"

/// Reads the replies into the host's ranking object.
class AllRankCommandAux {
public:
    static void playerHandleReceive(const Dictionary& reply, std::string_view rows, double refreshTime);
    static void allianceHandleReceive(const Dictionary& reply, std::string_view rows);
    static void globalHandleReceive(const Dictionary& reply, std::string_view rows);
};

/// Tie it to its screen: the host keeps one ranking of each kind, and the late answer of a closed screen would stand in
/// the next one's place.
class RankRequest : public LuaCommandBase {
protected:
    RankRequest(std::string name, std::string_view rows) : LuaCommandBase(std::move(name)), rows_(rows) {}

    std::string_view rows_;
};

class PlayerRankRequest : public RankRequest {
protected:
    explicit PlayerRankRequest(std::string name, std::string_view rows = "serverRanking")
        : RankRequest(std::move(name), rows) {}
    void onReply(const Dictionary& reply) override;
};

class AllianceRankRequest : public RankRequest {
protected:
    explicit AllianceRankRequest(std::string name) : RankRequest(std::move(name), "allianceRanking") {}
    void onReply(const Dictionary& reply) override;
};

// By what players are ranked.

class PlayerRankListCommand : public PlayerRankRequest {
public:
    PlayerRankListCommand() : PlayerRankRequest("server.rank") {}
};
class PlayerKillRankListCommand : public PlayerRankRequest {
public:
    PlayerKillRankListCommand() : PlayerRankRequest("kill.rank") {}
};
class PlayerBuildingRankListCommand : public PlayerRankRequest {
public:
    PlayerBuildingRankListCommand() : PlayerRankRequest("building.rank") {}
};
class PlayerLevelRankListCommand : public PlayerRankRequest {
public:
    PlayerLevelRankListCommand() : PlayerRankRequest("level.rank") {}
};
class ArmedRankListCommand : public PlayerRankRequest {
public:
    enum class By : int { Points = 0, Rank = 1 };
    explicit ArmedRankListCommand(By by) : PlayerRankRequest("military.ranking", "playerArr") {
        putParam("type", static_cast<int>(by));
    }
};
/// Of this server, and at times of all servers too.
class GetFlowerRankListCommand : public RankRequest {
public:
    GetFlowerRankListCommand() : RankRequest("flower.ranking", "flowerRanking") {}

private:
    void onReply(const Dictionary& reply) override;
};

// By what alliances are.

class AllianceRankListCommand : public AllianceRankRequest {
public:
    AllianceRankListCommand() : AllianceRankRequest("alliance.rank") {}
};
class AllianceKillRankListCommand : public AllianceRankRequest {
public:
    AllianceKillRankListCommand() : AllianceRankRequest("kill.al.rank") {}
};

/// Hides the player's name in the flower ranking of all servers, or shows it again.
class GetFlowerHideNameCommand : public LuaCommandBase {
public:
    GetFlowerHideNameCommand() : LuaCommandBase("flower.hideking") {}

private:
    void onReply(const Dictionary& reply) override;
};
