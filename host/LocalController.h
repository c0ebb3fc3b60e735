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
    /// The code of a language by its place in the host's table, counted from 1.
    static std::string getLanguageType(int place) {
        return HostRef::named("LocalController").call<std::string>("getLanguageType", std::to_string(place));
    }
    /// Loads the texts of the language that was chosen.
    static void initLanguage() { HostRef::named("LocalController").call("initLanguage"); }
};
