// The web shop's page. Its address proves to the shop that the player comes from the game: it is never logged.
#pragma once

#include <string>

#include "host/Value.h"

/// Who comes, and where the page leads back to: "uid", "uuid", "sig", "lang", "time", "token" and "path".
Dictionary webShopVisitor();
/// Nothing when one of these is missing.
std::string webShopAddress(const Dictionary& visitor);
