// The throne wars between servers: where each is fought and when, who holds the throne, and the way there and back.
// The despots' thrones are fought for in several areas of home servers, the empire's by all of them.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Geometry.h"
#include "game/crossThrone/ThronePlayer.h"
#include "host/Value.h"

class Label;
class Node;

enum ThroneBattleType : int { DESPOT_BATTLE = 1, EMPIRE_BATTLE = 2 };

/// What the holder of a throne bestows, and on whom.
enum ThroneBestowal : int { KINGDOM_TITLE = 1, PERSONLY_TITLE = 2, PERSONLY_GIFT = 3 };

enum CrossThroneState : int {
    CROSSTHRONE_PAUSE_STATE = 0,  ///< the one second in which a battle ends; also of a war that isn't known
    CROSSTHRONE_PEACE_STATE = 1,
    CROSSTHRONE_READY_STATE = 2,
    CROSSTHRONE_BATTLE_STATE = 3,
};

/// One war as the server tells it; times are in seconds of the client's time stamp.
struct ThroneWar {
    double start = 0, readyEnd = 0, end = 0;
    ThronePlayer holder;
    int serverId = 0;
    /// What admits to it; only the empire's war tells its own.
    int itemId = 0;

    CrossThroneState state() const;
};

class CrossThroneManager : public Controller<CrossThroneManager> {
public:
    struct ColoredText {
        std::string text;
        Color3 color;

        /// Dark colours get a pale edge: the grounds here are dark, too.
        void showIn(Label& label) const;
    };
    struct Buff {
        /// Text ids, the second with a place for `param`.
        std::string name, desc;
        /// Without its ending.
        std::string icon;
        std::string param;
    };

    void initConfig(const Dictionary& login);
    /// The rows of the areas are read anew at the next login. What the server told stays until it tells anew.
    void purge() { despotConfig_.clear(); }
    /// Takes in what the server tells of all wars.
    void takeWars(const Dictionary& reply);

    // Where the player is. Who watches a battle from home counts as being on its server.
    bool isDespotServer() const;
    bool isDespotServerByServerId(int serverId) const { return !rowOf(serverId).empty(); }
    static bool isEmpireServer();
    bool isOnBattleServer() const { return isDespotServer() || isEmpireServer(); }
    static bool isWatching();
    /// The battle that the screens here are about.
    ThroneBattleType battleTypeHere() const { return isDespotServer() ? DESPOT_BATTLE : EMPIRE_BATTLE; }
    /// The player's city stands where the battle is fought.
    bool isInDespotBattleZone() const;
    /// The type of the shields that take the place of the ordinary ones here; 0 for none.
    int useCrossThroneProtect() const;

    // The battle server that the player is on; empty anywhere else.
    std::string getDespotCastleNameByServerId() const;
    /// A field of its configuration: "area" (the home servers), "castleName", "reward_show", one of the "award_" lists, or
    /// of its buffs' "name", "desc", "icon" and "param".
    std::string getDespotPropertyByKey(std::string_view key) const;
    std::vector<Buff> getDespotBuffData() const;
    /// Of the empire's server.
    std::vector<Buff> getEmpireBuffData() const { return getDespotBuffData(); }
    /// The home servers of the player's own area, as the configuration writes them; empty when he has none.
    std::string getMyDespotArea() const;

    // The areas, counted from 1.
    int getDespotNum() const { return static_cast<int>(despotConfig_.size()); }
    /// The player's own; 0 for none.
    int getDespotId() const { return despotId_; }
    bool isUserDespot(int despotId) const { return despotId_ != 0 && despotId == despotId_; }
    bool isDespotEnable(int despotId) const;
    std::optional<int> getDespotBattleServerId(int despotId) const;
    /// What admits to the battle.
    int getDespotItemId() const { return despotItemId_; }
    std::string getDespotCastlePic(int despotId) const;
    std::string getDespotCondition(int despotId) const { return areaOf(despotId).text("condition"); }
    std::string getDespotCastleName(int despotId) const;
    /// Where the castle stands on the map of the war, seen from the empire's.
    Vec2 getDespotCoordinate(int despotId) const;
    /// Of no uid when nobody holds the throne.
    ThronePlayer getDespot(int despotId) const;
    std::string getDespotUid(int despotId) const { return getDespot(despotId).uid; }
    std::string getDespotPic(int despotId) const { return getDespot(despotId).pic; }
    int getDespotPicVer(int despotId) const { return getDespot(despotId).picVer; }
    /// With his server and his alliance.
    std::string getDespotName(int despotId) const { return getDespot(despotId).displayName(); }

    /// A pause for a war that isn't known.
    CrossThroneState getDespotState(int despotId) const;
    bool isDespotPeace(int despotId) const { return getDespotState(despotId) == CROSSTHRONE_PEACE_STATE; }
    bool isDespotReady(int despotId) const { return getDespotState(despotId) == CROSSTHRONE_READY_STATE; }
    bool isDespotBattle(int despotId) const { return getDespotState(despotId) == CROSSTHRONE_BATTLE_STATE; }
    /// It is the player's own, in readiness or battle.
    bool isDespotCanEnter(int despotId) const {
        return isUserDespot(despotId) && getDespotState(despotId) >= CROSSTHRONE_READY_STATE;
    }
    std::string getDespotStatePic(int despotId) const;
    ColoredText getDespotStateText(int despotId) const { return textOf(getDespotState(despotId)); }
    /// Counts down to the next state; nothing while there is nothing to wait for.
    std::optional<ColoredText> getDespotStateTime(int despotId) const;
    static std::string getThroneTypePic(int battleType);

    /// Who holds its throne; empty when nobody does.
    const std::string& getEmpireUid() const { return empire_.holder.uid; }
    const std::string& getEmpirePic() const { return empire_.holder.pic; }
    int getEmpirePicVer() const { return empire_.holder.picVer; }
    std::string getEmpireName() const { return empire_.holder.displayName(); }
    int getEmpireItemId() const { return empire_.itemId; }
    /// Peace until the server has told of it.
    CrossThroneState getEmpireState() const { return empire_.state(); }
    bool isEmpirePeace() const { return getEmpireState() == CROSSTHRONE_PEACE_STATE; }
    bool isEmpireReady() const { return getEmpireState() == CROSSTHRONE_READY_STATE; }
    bool isEmpireBattle() const { return getEmpireState() == CROSSTHRONE_BATTLE_STATE; }
    /// Empty in a pause.
    std::string getEmpireStatePic() const { return pictureOf(getEmpireState()); }
    ColoredText getEmpireStatleText() const { return textOf(getEmpireState()); }

    // Requests. Each posts its notification with the reply.
    static void requestCrossThroneData();
    /// Shows the ranking of the battle.
    static void requestBattleRankData();
    static void requestHororData(int battleType, int serverId);
    static void requestGiftData(int battleType, int serverId, const std::string& holder);
    struct Gift {
        int battleType = DESPOT_BATTLE;
        int battleServerId = 0;
        ThroneBestowal kind = PERSONLY_GIFT;
        int rewardId = 0;
        /// Who gets it.
        int serverId = 0;
        std::string name;
    };
    static void giveGift2Someone(const Gift& gift, Node* button);
    static void requestKingListData(int battleType, int serverId);
    static void requestDefenseData();

    // The way there and back.
    /// Asks to heal the wounded first. The button waits for the answer.
    static void enterCrossThrone(int battleType, Node* button);
    static void healSoldier();
    /// Ends a cure for that much gold.
    static void onCostGoldBack(int qid, int costGold);
    /// Who only watches goes home without asking the server.
    static void exitCrossThrone();
    static void askToGoHome();
    /// Shows the battle of another server while the player stays at home.
    void obCrossThroneBattle(std::optional<int> battleServerId) const;
    static void crossThroneHomeBack();
    /// A move of the city would leave the truce area for the battle zone.
    bool checkTeleport(int targetX, int targetY) const;
    /// Answers what the host asks: "ret" is written only when the answer is yes.
    void operation(Dictionary question) const;

    /// Areas whose castle is open.
    std::vector<std::string> enableDespot;
    /// Sides of the despot server's square map and of the battle zone in its middle, in tiles.
    int despot_world_row = 0;
    int despot_battle_row = 0;

private:
    static std::string pictureOf(CrossThroneState state);
    static ColoredText textOf(CrossThroneState state);
    bool isInBattleZone(int x, int y) const;
    Dictionary areaOf(int despotId) const;
    Dictionary rowOf(int serverId) const;
    Dictionary rowHere() const;

    /// Rows of the group "overlord", by area and by battle server.
    std::map<int, Dictionary> despotConfig_;
    std::map<std::string, Dictionary> despotServer2Config_;
    std::map<int, ThroneWar> despots_;
    int despotId_ = 0;
    int despotItemId_ = 0;
    ThroneWar empire_;
};

inline CrossThroneManager& thrones() { return CrossThroneManager::getInstance(); }
