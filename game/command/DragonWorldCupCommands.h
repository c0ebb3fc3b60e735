// The requests of the dragon world cup. Their replies go to its manager; then a notification tells that they are there.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/LuaCommandBase.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/dragonWorldCup/DragonWorldCupNotifications.h"

/// One whose reply is a record of the manager.
class WorldCupQuery : public FlyTextCommand {
public:
    using Parse = void (DragonWorldCupManager::*)(const Dictionary& reply);
    // Queries differ mainly in the request's name, the manager's method that reads the reply and
    // the notification that follows.
    WorldCupQuery(std::string name, Parse parse, Notification done)
        : FlyTextCommand(std::move(name)), parse_(parse), done_(done) {}

protected:
    // Protected so that a subclass can build on it, as the sign-up does with its hint.
    void onReply(const Dictionary& reply) override;

private:
    // Must point to a method, since onReply calls it on the shared manager unconditionally.
    Parse parse_;
    // Posted without an object: listeners fetch the data from the manager.
    Notification done_;
};

/// One whose reply whoever asked reads himself.
class WorldCupNews : public FlyTextCommand {
public:
    WorldCupNews(std::string name, Notification done) : FlyTextCommand(std::move(name)), done_(done) {}

private:
    void onReply(const Dictionary& reply) override;

    // Posted with the whole reply as its object, since nothing here stores it in the manager.
    Notification done_;
};

/// One of the hall of fame, which says nothing of a refusal.
class WorldCupFame : public LuaCommandBase {
public:
    WorldCupFame(std::string name, Notification done) : LuaCommandBase(std::move(name)), done_(done) {}

private:
    void onReply(const Dictionary& reply) override;
    // Nothing is posted, either, so whoever waits for done_ gets no sign of a refusal.
    void errorCallBack(const Dictionary&) override {}

    Notification done_;
};

class DragonWorldCupInfoCmd : public WorldCupQuery {
public:
    DragonWorldCupInfoCmd()
        : WorldCupQuery("worldcup.info", &DragonWorldCupManager::parseWorldCupData, kWorldCupData) {}
};

// Adds a hint to a granted sign-up and shows the required power when that is why it was refused.
// Otherwise it behaves as a plain query.
class DragonWorldCupSignUpCmd : public WorldCupQuery {
public:
    DragonWorldCupSignUpCmd()
        : WorldCupQuery("worldcup.apply", &DragonWorldCupManager::applySuccess, kWorldCupSignedUp) {}

private:
    void onReply(const Dictionary& reply) override;
    void errorCallBack(const Dictionary& reply) override;
};

class DragonWorldCupSignUpTimeCmd : public WorldCupQuery {
public:
    DragonWorldCupSignUpTimeCmd()
        : WorldCupQuery("worldcup.battleTimeInfo", &DragonWorldCupManager::parseBattleRoomData, kWorldCupRooms) {}
};

// Sends a chosen battle time. The manager marks the choice only when the reply comes, with the
// index read back from the request, so a refusal does not mark it.
class DragonWorldCupBattleTimeConfirmCmd : public FlyTextCommand {
public:
    /// `timeIndex` (1 to 3) names the battle of the knockout or the final; the group stage has none.
    explicit DragonWorldCupBattleTimeConfirmCmd(int index, std::optional<int> timeIndex = {});

private:
    void onReply(const Dictionary& reply) override;
};

class DragonWorldCupGetMemberListCmd : public WorldCupQuery {
public:
    DragonWorldCupGetMemberListCmd()
        : WorldCupQuery("worldcup.memberlist", &DragonWorldCupManager::parseManagerData, kWorldCupMembers) {}
};

// Sends the whole roster at once, each list as one text joined by semicolons. The manager is not
// changed here; listeners hear only that the roster was saved.
class DragonWorldCupMemberConfirmCmd : public FlyTextCommand {
public:
    DragonWorldCupMemberConfirmCmd(const std::vector<std::string>& selected, const std::vector<std::string>& firstOn);

private:
    void onReply(const Dictionary& reply) override;
};

// Serves both directions: join is true to put a member into the battle and false to take him out.
// The manager follows once the server agrees.
class DragonWorldCupJoinBattleCmd : public FlyTextCommand {
public:
    DragonWorldCupJoinBattleCmd(const std::string& uid, bool join);

private:
    void onReply(const Dictionary& reply) override;
};

class DragonWorldCupMatchInfoCmd : public WorldCupQuery {
public:
    explicit DragonWorldCupMatchInfoCmd(const std::string& allianceId)
        : WorldCupQuery("worldcup.matchInfo", &DragonWorldCupManager::parseMatchData, kWorldCupOpponent) {
        putParam("allianceId", allianceId);
    }
};

class DragonWorldCupKPMatchInfoCmd : public WorldCupQuery {
public:
    DragonWorldCupKPMatchInfoCmd()
        : WorldCupQuery("worldcup.kpMatchInfo", &DragonWorldCupManager::parseKpMatchData, kWorldCupMatchTimes) {}
};

class DragonWorldCupChampionDetailCmd : public WorldCupQuery {
public:
    explicit DragonWorldCupChampionDetailCmd(const std::string& allianceId)
        : WorldCupQuery("worldcup.championDetail", &DragonWorldCupManager::parseChampionDetailData,
                        kWorldCupAllianceRecord) {
        putParam("allianceId", allianceId);
    }
};

class DragonWorldCupGetRankListCmd : public WorldCupQuery {
public:
    DragonWorldCupGetRankListCmd()
        : WorldCupQuery("worldcup.rank", &DragonWorldCupManager::parseRankData, kWorldCupRankings) {}
};

class DragonWorldCupGroupRewardCmd : public WorldCupQuery {
public:
    DragonWorldCupGroupRewardCmd()
        : WorldCupQuery("worldcup.scoreReward", &DragonWorldCupManager::parseGroupRewardData, kWorldCupGroupRewards) {}
};

// Shares its notification with the play-off rewards below, so the notification alone does not tell
// which of the two has arrived.
class DragonWorldCupChampionRewardCmd : public WorldCupQuery {
public:
    DragonWorldCupChampionRewardCmd()
        : WorldCupQuery("worldcup.turnsReward", &DragonWorldCupManager::parseChampionRewardData,
                        kWorldCupRoundRewards) {}
};

class DragonworldCupPlayOffRewardCmd : public WorldCupQuery {
public:
    DragonworldCupPlayOffRewardCmd()
        : WorldCupQuery("worldcup.finalReward", &DragonWorldCupManager::parsePlayOffRewardData, kWorldCupRoundRewards) {
    }
};

// Support counts only when the server has agreed: onReply then passes the allianceId from the
// request to the manager and to listeners.
class DragonWorldCupSupportCmd : public FlyTextCommand {
public:
    explicit DragonWorldCupSupportCmd(const std::string& allianceId) : FlyTextCommand("worldcup.support") {
        putParam("allianceId", allianceId);
    }

private:
    void onReply(const Dictionary& reply) override;
};

// The rewards travel only in the notification, so a listener that is not there when it is posted
// misses them.
class DragonWorldCupGetSupportRewardCmd : public WorldCupNews {
public:
    DragonWorldCupGetSupportRewardCmd() : WorldCupNews("worldcup.getSupportReward", kWorldCupSupportRewards) {}
};

/// The player has shared the tournament.
class DragonWorldCupShareCmd : public FlyTextCommand {
public:
    // No callback is overridden, so no notification follows from here; the reward for sharing is a
    // separate request.
    DragonWorldCupShareCmd() : FlyTextCommand("worldcup.share") {}
};

class DragonWorldCupGetShareRewardCmd : public WorldCupNews {
public:
    DragonWorldCupGetShareRewardCmd() : WorldCupNews("worldcup.getShareReward", kWorldCupShareRewards) {}
};

class DragonWorldCupHallOfFameCmd : public WorldCupFame {
public:
    explicit DragonWorldCupHallOfFameCmd(int season) : WorldCupFame("worldcup.falloffame", kWorldCupHallOfFame) {
        putParam("season", season);
    }
};

// One flag picks both what the server is told and which notification follows, so the two cannot
// disagree.
class DragonWorldCupAnnounceCmd : public WorldCupFame {
public:
    /// For the alliance, or for the player himself.
    DragonWorldCupAnnounceCmd(int season, bool forAlliance, const std::string& announcement);
};

// A success goes straight to the manager without a notification from here. A refusal for coming
// too soon shows the time still to wait.
class DragonWorldCupEnterCmd : public FlyTextCommand {
public:
    DragonWorldCupEnterCmd(const std::string& allianceId, bool isOb);

private:
    void onReply(const Dictionary& reply) override { DragonWorldCupManager::enterDragonBattleWorld(reply); }
    void errorCallBack(const Dictionary& reply) override;
};

// The request's name lacks the "worldcup" prefix that the others here have, so a search for that
// prefix does not find it.
class DragonWorldCupLeaveCmd : public FlyTextCommand {
public:
    DragonWorldCupLeaveCmd() : FlyTextCommand("dragon.battle.leave") {}

private:
    void onReply(const Dictionary& reply) override { DragonWorldCupManager::leaveDragonBattle(reply); }
    void errorCallBack(const Dictionary& reply) override;
};
