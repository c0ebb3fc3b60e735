// The dragons' talent skills: each is unlocked with an item, grows by eating others, and works for a while when it is used.
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/DragonController.h"
#include "host/Value.h"

/// A skill as its row tells it, and what the server knows of the player's.
class DragonActiveSkillInfo {
public:
    explicit DragonActiveSkillInfo(std::string id) : id_(std::move(id)) {}

    void updateFromServer(const Dictionary& state);
    void takeExperience(double exp, int level);

    const std::string& getId() const { return id_; }
    std::string getName() const;
    /// What its descriptions say of it at that level.
    double getValueByLevel(int level) const;
    std::string getDescriptionByLevel(int level) const { return textOf("desc", level); }
    std::string getDetailByLevel(int level) const { return textOf("detail", level); }
    std::string getPic() const { return field("icon") + ".png"; }
    int getType() const { return number("type"); }
    int getQuality() const { return number("quality"); }
    /// The kind of dragon that it belongs to; and that dragon, empty when the player has none.
    std::string getDragonId() const { return field("born_dragon"); }
    DragonObject getDragonInfo() const { return DragonController::getDragonInfoByDragonBaseId(getDragonId()); }

    bool getIsUnLocked() const { return isUnLocked_; }
    int getInitLevel() const;
    int getMaxLv() const { return number("maxlv"); }
    int getLevel() const { return isUnLocked_ ? level_ : getInitLevel(); }
    /// Gathered towards the next level, and what that needs.
    double getCurExp() const { return curExp_; }
    double getNextLevelNeedExp() const;
    /// What unlocks it: the dragon's level, and an item with its count.
    int getUnLockDragonLevel() const { return number("talentskill_level_condition"); }
    std::pair<int, int> getUnLockItemIdAndCnt() const;
    /// The items that it eats.
    std::vector<int> getUpLevelCostItemIds() const;
    /// When its effect and its rest end, in seconds.
    double getActEndTime() const { return actEndTime_; }
    double getCDEndTime() const { return cdEndTime_; }
    bool isActive() const;
    bool isInCD() const;
    int getXMLCDTime() const { return number("cd_times"); }
    /// What it adds to the player's effects: at its first level, and now.
    std::vector<int> getAllEffectIds() const;
    double getBaseEffectValue(int effect) const;
    double getEffectValueByNum(int effect) const;

private:
    std::string field(const char* name) const;
    int number(const char* name) const;
    std::string textOf(const char* name, int level) const;
    std::map<int, double> baseEffects() const;

    std::string id_;
    bool isUnLocked_ = false;
    int level_ = 1;
    double curExp_ = 0;
    double actEndTime_ = 0, cdEndTime_ = 0;
};

class DragonActiveSkillManager : public Controller<DragonActiveSkillManager> {
public:
    void initData(const Dictionary& login);

    /// The experience that one such item gives; 0 for what no skill eats.
    double getItemExp(int itemId) const;
    /// The rows that tell what the levels need.
    const Dictionary& getExpTable();

    /// Fetches the talent skills unless they are there or on their way. Every question below does so too, and has no
    /// answer until "msg_dragonactiveskill_data_back".
    void startRequestData() { fetch(); }
    const std::map<std::string, DragonActiveSkillInfo>& getActiveSkillData();
    const DragonActiveSkillInfo* getDataById(const std::string& skillId);
    std::vector<std::string> getAllActiveIdsByDragonId(const std::string& kind);
    /// Those of grown dragons, locked ones too.
    std::vector<std::string> getOwnDragonActiveSkillIds();

    /// What all of them add to an effect now; it fetches nothing.
    double getEffectValueByNum(int effect) const;

    void startUnlockSkill(const std::string& skillId);
    void startFeedItem(const std::string& skillId, int itemId, int count = 1);
    void startUseSkill(const std::string& skillId);

private:
    friend struct DragonActiveSkillDataCmd;
    friend struct DragonActiveSkillUnlockCmd;
    friend struct DragonActiveSkillAddExpCmd;
    friend struct DragonActiveSkillUseCmd;

    bool fetch();
    void endGetData(const Dictionary& reply);
    void endUnlockSkill(const Dictionary& reply);
    void endFeedItem(const Dictionary& reply);
    void endUseSkill(const Dictionary& reply);
    /// The skill that the state names; empty when there is none.
    std::string takeState(const Dictionary& state);

    std::map<int, double> itemExpChange_;
    std::map<std::string, DragonActiveSkillInfo> activeSkillData_;
    Dictionary expTable_;
    bool isAsked_ = false;
    bool activeSkillDataInit_ = false;
};

inline DragonActiveSkillManager& dragonTalents() { return DragonActiveSkillManager::getInstance(); }
