/*
 * Forwards each operation on a tile popup to the host by name, with the popup itself as the first
 * argument. Slots and counts go over unchanged, so the host's numbering holds: with a count of
 * two, setButton takes slots 2 and 3. Answers come back as a Value, which initTile and getCityInfo
 * turn into a bool and a CityInfo.
 */
#include "host/NewBaseTileLuaInfo.h"

#include <utility>

template <class... Args>
Value NewBaseTileLuaInfo::host(std::string_view operation, const Args&... arguments) {
    return HostRef::named("NewBaseTileLuaInfo").call(operation, ref(this), arguments...);
}

void NewBaseTileLuaInfo::setCityIndex(int index) { host("setCityIndex", index); }
void NewBaseTileLuaInfo::setCityInfo(const CityInfo& city) { host("setCityInfo", city); }
bool NewBaseTileLuaInfo::initTile(bool isLua) { return host("initTile", isLua).boolean(); }
void NewBaseTileLuaInfo::addToParent() { host("addToParent"); }
void NewBaseTileLuaInfo::closeThis() { host("closeThis"); }
CityInfo NewBaseTileLuaInfo::getCityInfo() { return CityInfo(host("getCityInfo")); }
void NewBaseTileLuaInfo::getTileInfoDetail() { host("getTileInfoDetail"); }
void NewBaseTileLuaInfo::setTitleIcon(std::string_view frame) { host("setTitleIcon", frame); }
void NewBaseTileLuaInfo::setTitleString(std::string_view title) { host("setTitleString", title); }
void NewBaseTileLuaInfo::setTitleColor(Color3 color) { host("setTitleColor", Array{color.r, color.g, color.b}); }
void NewBaseTileLuaInfo::setButtonCount(int count) { host("setButtonCount", count); }
void NewBaseTileLuaInfo::setButtonName(int slot, std::string_view name) { host("setButtonName", slot, name); }
void NewBaseTileLuaInfo::setButtonState(int slot, TileButtonState state) { host("setButtonState", slot, state); }
void NewBaseTileLuaInfo::setButtonCallback(int slot, std::function<void()> action) {
    // The function owns the moved action, so the caller's copy may go. It ignores the host's
    // arguments and answers with an empty Value. The action must not be empty, since calling an
    // empty std::function throws.
    host("setButtonCallback", slot, Function([action = std::move(action)](const Values&) -> Value {
             action();
             return {};
         }));
}
void NewBaseTileLuaInfo::setButton(int slot, std::string_view name, TileButtonState state,
                                   std::function<void()> action) {
    setButtonName(slot, name);
    setButtonState(slot, state);
    setButtonCallback(slot, std::move(action));
}
