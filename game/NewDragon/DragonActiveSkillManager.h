// The dragons' own skills, and the items that train them.
#pragma once

#include <map>

#include "host/Value.h"

class DragonActiveSkillManager {
public:
    static DragonActiveSkillManager& getInstance();

    void initData(const Dictionary& login);
    void purge() { *this = {}; }

    /// Experience by item.
    const std::map<int, double>& itemExperience() const { return itemExperience_; }

private:
    std::map<int, double> itemExperience_;
};
