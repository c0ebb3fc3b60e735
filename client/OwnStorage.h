// A folder for what a session or a visit stores.
#pragma once

#include <filesystem>
#include <string>

#include <stdlib.h>

#include "engine/Files.h"

/// What is stored from now on is the session's own, and gone when it ends.
class OwnStorage {
public:
    OwnStorage() {
        std::string path = (std::filesystem::temp_directory_path() / "hearthwall-XXXXXX").string();
        if (::mkdtemp(path.data())) folder_ = path;
        files::setWritablePath(folder_.string());
    }
    ~OwnStorage() {
        std::error_code error;
        if (!folder_.empty()) std::filesystem::remove_all(folder_, error);
    }

private:
    std::filesystem::path folder_;
};
