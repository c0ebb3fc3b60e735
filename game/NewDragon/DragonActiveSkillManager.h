// The dragons' own skills, and the items that train them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/DragonController.h"
#include "host/Value.h"

/// One talent skill of a dragon: the player uses it; it then works for a while, and rests.
class DragonActiveSkillInfo {
public:
    explicit DragonActiveSkillInfo(std::string id) : id_(std::move(id)) {}
    void takeState(const Dictionary& state);

    /// The server has told it.
    bool getIsUnLocked() const { return isUnlocked_; }
    int getLevel() const;
    std::string getDescriptionByLevel(int level) const;
    /// When its effect and its rest end, in seconds.
    double getActEndTime() const { return actEnd_; }
    double getCDEndTime() const { return restEnd_; }
    /// The dragon that it is born with; empty when the player has none.
    DragonObject getDragonInfo() const;

private:
    std::string id_;
    bool isUnlocked_ = false;
    int level_ = 0;
    double actEnd_ = 0, restEnd_ = 0;
};

class DragonActiveSkillManager : public Controller<DragonActiveSkillManager> {
public:
    void initData(const Dictionary& login);

    /// Experience by item.
    const std::map<int, double>& itemExperience() const { return itemExperience_; }

    /// Fetches the talent skills, once.
    void startRequestData() { fetch(); }
    /// The talent skills of grown dragons. The first question fetches them: none until "msg_dragonactiveskill_data_back".
    std::vector<std::string> getOwnDragonActiveSkillIds();
    /// Nothing for an unknown skill, and until they have arrived.
    const DragonActiveSkillInfo* getDataById(const std::string& skillId);
    void startUseSkill(const std::string& skillId);

private:
    bool fetch();

    std::map<int, double> itemExperience_;
    std::map<std::string, DragonActiveSkillInfo> skills_;
    bool isAsked_ = false, hasArrived_ = false;
};
