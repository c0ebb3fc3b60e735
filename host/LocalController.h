// The host's language.
#pragma once

#include <string>

#include "host/HostObject.h"

class LocalController {
public:
    /// The name of the file with the texts that the game shows, such as "en" or "zh_CN".
    static std::string getLanguageFileName() {
        return HostRef::named("LocalController").call<std::string>("getLanguageFileName");
    }
};
