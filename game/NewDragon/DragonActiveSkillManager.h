// The dragons' own skills, and the items that train them.
#pragma once

#include <map>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DragonActiveSkillManager : public Controller<DragonActiveSkillManager> {
public:
    void initData(const Dictionary& login);

    /// Experience by item.
    const std::map<int, double>& itemExperience() const { return itemExperience_; }

private:
    std::map<int, double> itemExperience_;
};
