// The language of the game's texts.
#pragma once

#include <string>

#include "host/HostObject.h"

class LocalController {
public:
    /// The language's file, such as "en" or "zh_CN".
    static std::string getLanguageFileName() { return HostRef::named("LocalController").call<std::string>("getLanguageFileName"); }
};
