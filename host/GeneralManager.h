// Talents of the player's generals.
#pragma once

#include "host/HostObject.h"

class GeneralManager {
public:
    /// Points that a general has left to spend on a talent page.
    static int getTotalFreeSkillPoint(const Value& general, int page) {
        return HostRef::named("GeneralManager").call<int>("getTotalFreeSkillPoint", general, page);
    }
};
