// The player's pet dragons with their skills: what the server told of them, what follows from it, and what can be done.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/DragonType.h"
#include "host/Value.h"

/// A dragon, or the place of a kind that the player doesn't have. Times are in seconds.
struct DragonInfo {
    std::string baseId;  ///< the row of its kind
    std::string itemId;  ///< the row of its kind at its level
    std::string uuid;
    double order = 0;
    bool obtain = false;

    DragonState dragonState = DragonState::UnActive;
    int level = 0;
    double exp = 0;
    double power = 0;
    double incubateEndTime = 0;
    bool useFlag = false;  ///< the active dragon
    bool inMarch = false;
    std::string nickName;
    std::string skillInfo;  ///< uuids with a bar between them
    int clickTimes = 0;     ///< taps on a hatched egg

    double friendly = 0;
    int leftClickBubbleTimes = 0;
    double nextClickBubbleTime = 0;
    /// When a `DragonIntimacyType` can be done again.
    std::map<int, double> commInfo;

    DragonExploreState exploreState = DragonExploreState::Resting;
    int exploreType = -1;
    double exploreEndTime = 0;
    Array exploreReward;
};

struct DragonSkillInfo {
    std::string uuid;
    std::string skillId;  ///< its row
    int level = 1;
    double exp = 0;
    double totalExp = 0;
    std::string ownerId;  ///< the uuid of its dragon
    int index = -1;       ///< its slot there, from 0
    DragonSkillState state = DragonSkillState::Idle;
    int strenLevel = 0;  ///< 0 until it was strengthened
};

/// Records are replaced whole by the server's replies: keep uuids, not pointers.
class DragonManager : public Controller<DragonManager> {
public:
    // What the server tells.
    void init(const Dictionary& login);
    void initDragonDataConfig(const Dictionary& config);
    void initDragonConfig(const Dictionary& login);
    void initDragonInfo(const Dictionary& params);
    void initDragonSkillInfo(const Dictionary& params);
    DragonInfo& createDragonInfo(const Dictionary& dragon);
    DragonSkillInfo& createDragonSkillInfo(const Dictionary& skill);
    /// Reckons anew what the active dragon's skills add.
    void initDragonEffect();
    void refreshDragonInfo(const Dictionary& dragon);
    void addNewDragonInfo(const Dictionary& dragon);
    void sortDragonInfo();
    void updateActiveDragonInfo(const Dictionary& reply);
    void updateDragonNickName(const Dictionary& reply, bool share);
    void refreshDragonSkillByUuid(std::string_view uuid, std::string_view skills);
    void removeDragonSkillInfoByUuid(std::string_view uuid);
    void setDragonMarchState(const Dictionary& march);
    void setFriendly(std::string_view uuid, double friendship);
    /// The server's settings outlive the player, the clock must be stopped.
    void purge();

    // Look-ups; nothing for an unknown one.
    const DragonInfo* getDragonInfoByUuid(std::string_view uuid) const;
    const DragonInfo* getDragonInfoByBaseId(std::string_view baseId) const;
    const DragonInfo* getActiveDragonInfo() const;
    const DragonSkillInfo* getDragonSkillInfoByUuid(std::string_view uuid) const;
    /// The player's own first, the places of others behind them.
    const std::vector<DragonInfo>& dragons() const { return dragons_; }
    const std::map<std::string, DragonSkillInfo, std::less<>>& skills() const { return skills_; }
    /// What the active dragon's skills add to an effect.
    double getDragonBuffByEffNum(int effect) const;
    /// The value of a skill's first effect.
    double getDragonSkillValueByItemId(std::string_view skillId, int level) const;
    /// The level from which a dragon uses a slot; nothing for a slot that its kind doesn't have.
    static std::optional<int> skillUnlockLevel(const DragonInfo& dragon, int slot);
    static std::string getFristTargetName(SoilderDetailType soldiers);

    // The egg and the active dragon.
    void startHatchingDragon();
    void handleClickDragon();
    void clickDragonBubble();
    void dragonHatchingFinish(std::string_view uuid);
    void speedUpDragonEgg(std::string_view uuid, std::string_view itemUuid, int count);
    void changeActiveDragon(std::string_view uuid);

    // Friendship and journeys.
    /// Apart from the time that must pass between two.
    static bool isFondEnough(const DragonInfo& dragon, DragonIntimacyType type);
    bool canCommunicate(std::string_view uuid, DragonIntimacyType type) const;
    bool getIntimacyTipsFlag(std::string_view uuid) const;
    void addIntimacyByType(std::string_view uuid, DragonIntimacyType type);
    void addIntimacyByUsingTool(std::string_view uuid, std::string_view itemUuid, int count);
    /// Its hours and the friendship that it needs; -1 for both when there is no such journey.
    std::pair<double, double> getExploreTimeAndLimit(int exploreType);
    void sendDragonToExplore(std::string_view uuid, int exploreType);
    void callBackDragonFromExplore(std::string_view uuid);
    bool getExploreRewardTipsFlag(std::string_view uuid) const;
    void getExploreReward(std::string_view uuid, bool share);

    // Growth, names and skills.
    void addDragonExp(std::string_view uuid, bool gold, int count);
    /// It can rise in level now; nothing for an unknown dragon.
    std::optional<bool> getUpgradeTipsFlag(std::string_view uuid) const;
    void upgradeDragon(std::string_view uuid);
    void checkDragonNickName(std::string_view name);
    void dragonChangeNickName(std::string_view uuid, std::string_view name, bool share);
    void upgradeDragonSkill(std::string_view uuid, const std::vector<std::string>& material);
    void replaceDragonSkill(std::string_view skill, std::string_view replacement, std::string_view dragon);

    void updateDragonInfo();
    void updateDragonInfoByUuid(std::string_view uuid);
    /// Why the server told nothing of a dragon that was asked for each second.
    std::string toldRefusal;

    // Art of downloaded packs; empty, or the usual one, while it is not there.
    /// The data file and the atlas of a kind's egg.
    static std::pair<std::string, std::string> getDragonEggJsonAndAtlas(std::string_view pack);
    static std::string getDragon3DTexture(std::string_view pack, std::string_view texture);

    /// The settings "dragon_new" and "dragon".
    Dictionary dataConfig;
    Dictionary dragonDataConfig;

private:
    void addEffects(const DragonSkillInfo& skill);
    void onEnterFrame();
    DragonInfo* find(std::string_view uuid);

    std::vector<DragonInfo> dragons_;
    std::map<std::string, DragonSkillInfo, std::less<>> skills_;
    std::map<int, double> effects_;
    /// The rows of the journeys, read once.
    Dictionary exploreConfig_;
    int entry_ = 0;
};

inline DragonManager& dragons() { return DragonManager::getInstance(); }
