// The host's configuration, its switches and its version.
#pragma once

#include <string>
#include <string_view>

#include "host/ItemId.h"
#include "host/Value.h"

namespace CCCommonUtilsForLua {

/// A field of a configuration row; empty when the row or the field is missing.
std::string getPropById(const ItemId& rowId, std::string_view field);
bool isFunOpenByKey(std::string_view name);
/// The same as the host says it: nothing while it has no answer.
Value askFunOpenByKey(std::string_view name);
/// A switch that is on for test platforms and servers.
bool isTestPlatformAndServer(std::string_view name);
std::string getVersionCode();
/// The running client is at least that version.
bool checkVersion(std::string_view version);
bool isTmpZipFileExist(std::string_view packageName);

}  // namespace CCCommonUtilsForLua

/// The same in one word: `fieldOf(heroId, "name")`.
inline std::string fieldOf(const ItemId& rowId, std::string_view name) {
    return CCCommonUtilsForLua::getPropById(rowId, name);
}
