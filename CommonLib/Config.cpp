/*
 * Reads configuration groups and feature switches from the host. `isFunOpenByKey` keeps answers
 * while the login data stands; `firstFunOpenByKey` builds on it with a list of its own, which
 * `functionOpenKeyInit` leaves alone.
 */
#include "CommonLib/Config.h"

#include <map>

#include "host/CommonConfig.h"
#include "host/DBXMLManager.h"

namespace {

std::map<std::string, bool, std::less<>> functionKeyList;
// Says no until a `LoginDataOwner` registers. `constinit` sets it before dynamic initialisation,
// so an owner that registers early from another file isn't overwritten.
constinit auto hasLoginData = +[] { return false; };

}  // namespace

Dictionary getGroupByKey(std::string_view group) { return DBXMLManager::getGroupByKey(group); }

std::string getNewColName(std::string_view field) {
    std::string column(field);
    if (CCCommonUtilsForLua::isFunOpenByKey("vq_newvalue")) column += '1';
    return column;
}

LoginDataOwner::LoginDataOwner(bool (*stands)()) { hasLoginData = stands; }

bool isFunOpenByKey(std::string_view name) {
    // Goes past the kept answers too, not only past the keeping.
    if (!hasLoginData()) return CCCommonUtilsForLua::isFunOpenByKey(name);
    if (const auto* known = findIn(functionKeyList, name)) return *known;
    const Value answer = CCCommonUtilsForLua::askFunOpenByKey(name);
    // Where the host gave no answer, it is asked again next time.
    if (answer) functionKeyList.emplace(name, answer.boolean());
    return answer.boolean();
}

bool firstFunOpenByKey(std::string_view name) {
    static std::map<std::string, bool, std::less<>> first;
    if (const auto* known = findIn(first, name)) return *known;
    const bool isOpen = isFunOpenByKey(name);
    // An answer from before the login data isn't kept, so a later call may still differ.
    if (hasLoginData()) first.emplace(name, isOpen);
    return isOpen;
}

void functionOpenKeyInit() { functionKeyList.clear(); }
