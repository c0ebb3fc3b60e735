// The dragon world cup, a tournament of alliances: what the server has told of it, its stages, and the way to its battles.
#pragma once

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "game/dragonWorldCup/WorldCupRecords.h"

class Node;

class DragonWorldCupManager : public Controller<DragonWorldCupManager> {
public:
    /// Reads the zones of the tournament once.
    void initConfig();
    /// Fetches where the tournament stands; `open` shows it, too, on the page of its stage.
    void requestActivityData(bool open = false);
    /// Shows the page of the stage, if there is one.
    void openDragonBattleView() const;

    // What the server has told last. Records stay where they are, and are empty before: read them again after a
    // notification.
    const WorldCupInfo& getWorldCupData() const { return worldCupInfo; }
    const WorldCupRoster& getManagerData() const { return managerInfo; }
    const WorldCupMatch& getMatchData() const { return matchInfo; }
    const std::vector<WorldCupRoom>& getBattleRoomInfo() const { return battleRoomInfo; }
    /// The one among them that the alliance has chosen last; -1 for none.
    int chosenRoom() const { return chosenRoom_; }
    const WorldCupRank& getRankData() const { return worldCupRankInfo; }
    const WorldCupChampionDetail& getChampionDetailData() const { return worldCupChampionEngageInfo; }
    const WorldCupKpMatch& getKpMatchData() const { return worldCupKpMatchInfo; }
    const WorldCupGroupReward& getGroupRewardData() const { return worldCupGroupRewardInfo; }
    const std::vector<WorldCupRoundReward>& getChampionRewardData() const { return worldCupChampionRewardInfo; }
    const std::vector<WorldCupRoundReward>& getPlayOffRewardData() const { return worldCupPlayOffRewardInfo; }

    // The clock against the record.
    bool isBeforeMatch() const;
    bool isBeforeBattle() const;
    bool isInBattle() const;
    bool isBattleOver() const;
    /// The battle of a group's round is over, the round isn't.
    bool isResting() const;
    /// Only the starting members change now, one by one.
    bool canNotModifyBattleList() const;
    bool isGroupBattle() const { return worldCupInfo.mainStage == DRAGON_WORLDCUP_GROUP_STAGE; }
    bool isKnockBattle() const { return worldCupInfo.mainStage == DRAGON_WORLDCUP_KNOCK_STAGE; }
    bool isPlayOff() const { return worldCupInfo.mainStage == DRAGON_WORLDCUP_PLAYOFF_STAGE; }

    /// A text id; empty for an unknown zone.
    std::string getZoneName(const std::string& zoneId) const;
    int getZoneOrder(const std::string& zoneId) const;
    /// The frame of a country's flag in the downloaded pack; that of all nations stands in for one that it lacks.
    static std::string getCountryIcon(const std::string& country);
    /// The tickets with which battles of the groups are watched, and those of the knockout and the final.
    static constexpr const char* getNormalObItemId() { return "211661"; }
    static constexpr const char* getPlayOffObItemId() { return "211662"; }

    // The battles' own server.
    static bool isDragonGlobalServer();
    /// To fight for the player's alliance, or to watch another one.
    void enterDragonBattle(const std::string& allianceId, bool isOb = false) const;
    static void sendEnterDragonCommand(const std::string& allianceId, bool isOb);
    /// `button` has the waiting sign until the answer.
    static void leaveBattle(Node* button = nullptr);
    /// The server lets the player in, or home: the game starts again there.
    static void enterDragonBattleWorld(const Dictionary& reply);
    static void leaveDragonBattle(const Dictionary& reply);

    // What the requests' replies bring.
    void parseWorldCupData(const Dictionary& reply);
    void applySuccess(const Dictionary& reply);
    void chooseTimeSuccess(int room);
    void parseBattleRoomData(const Dictionary& reply);
    void parseMatchData(const Dictionary& reply) { matchInfo = WorldCupMatch(reply); }
    void parseManagerData(const Dictionary& reply) { managerInfo = WorldCupRoster(reply); }
    void parseRankData(const Dictionary& reply) { worldCupRankInfo = WorldCupRank(reply); }
    void parseChampionDetailData(const Dictionary& reply) {
        worldCupChampionEngageInfo = WorldCupChampionDetail(reply);
    }
    void parseKpMatchData(const Dictionary& reply) { worldCupKpMatchInfo = WorldCupKpMatch(reply); }
    void parseGroupRewardData(const Dictionary& reply) { worldCupGroupRewardInfo = WorldCupGroupReward(reply); }
    void parseChampionRewardData(const Dictionary& reply);
    void parsePlayOffRewardData(const Dictionary& reply);
    void supportSuccess(const std::string& allianceId);
    void joinBattleSuccess(const std::string& uid, bool joins);

private:
    struct Zone {
        std::string name;
        int order = 0;
    };

    WorldCupInfo worldCupInfo;
    WorldCupRoster managerInfo;
    WorldCupMatch matchInfo;
    std::vector<WorldCupRoom> battleRoomInfo;
    int chosenRoom_ = -1;
    WorldCupRank worldCupRankInfo;
    WorldCupChampionDetail worldCupChampionEngageInfo;
    WorldCupKpMatch worldCupKpMatchInfo;
    WorldCupGroupReward worldCupGroupRewardInfo;
    std::vector<WorldCupRoundReward> worldCupChampionRewardInfo;
    std::vector<WorldCupRoundReward> worldCupPlayOffRewardInfo;
    std::map<std::string, Zone> wag_areaInfo;
    /// The next record opens its page.
    bool dragonMarchOpenFlag = false;
};

inline DragonWorldCupManager& worldCup() { return DragonWorldCupManager::getInstance(); }
