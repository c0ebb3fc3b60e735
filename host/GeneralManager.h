// Talents of the player's generals, and what the host calls their effects.
#pragma once

#include <string>
#include <vector>

#include "host/HostObject.h"

/// A value of the player that effects add to.
class GeneralAttribute : public HostRef {
public:
    using HostRef::HostRef;
    /// Effect numbers, separated by "|".
    std::string effect() const { return get<std::string>("effect"); }
    /// A text id.
    std::string name() const { return get<std::string>("name"); }
    /// 0 for a percentage.
    int show() const { return get<int>("show"); }
    /// 1 lowers the value, 2 raises it.
    int buff() const { return get<int>("buff"); }
};

class GeneralManager {
public:
    /// In the order in which the host lists them.
    static std::vector<GeneralAttribute> attributes() {
        std::vector<GeneralAttribute> list;
        const auto known = HostRef::named("GeneralManager").get<Dictionary>("GeneralAttMap");
        for (const auto& [id, attribute] : known) list.emplace_back(attribute);
        return list;
    }
    /// Points that a general has left to spend on a talent page.
    static int getTotalFreeSkillPoint(const Value& general, int page) {
        return HostRef::named("GeneralManager").call<int>("getTotalFreeSkillPoint", general, page);
    }
};
