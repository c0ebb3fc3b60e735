// The player's resources.
#pragma once

#include <string_view>

#include "host/GlobalDataObject.h"

/// The amounts stand under the host's names, such as "lWood" and "lWood_bind".
class ResourceInfo : public HostRef {
public:
    using HostRef::HostRef;

    double amount(std::string_view name) const { return get<double>(name); }
    void setAmount(std::string_view name, double amount) const { set(name, amount); }
    /// Takes in the totals that a reply tells.
    void setResourceData(const Dictionary& totals) const { call("setResourceData", totals); }
    double totalWood() const { return call<double>("totalWood"); }
    double totalStone() const { return call<double>("totalStone"); }
    double totalFood() const { return call<double>("totalFood"); }
    double totalIron() const { return call<double>("totalIron"); }
};

namespace GlobalData {

inline ResourceInfo resourceInfo() { return object().get<ResourceInfo>("resourceInfo"); }
/// The player's total of dragon crystals.
inline void setLongJing(double total) { object().get<HostRef>("playerInfo").set("longJing", total); }
/// Bound resources are kept apart from the others.
inline bool fun_bindRes_switch() { return object().get<bool>("fun_bindRes_switch"); }
inline void setIsBind(bool isBind) { object().set("isBind", isBind); }

}  // namespace GlobalData
