// A folder for what a session or a visit stores.
#pragma once

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include <stdlib.h>

#include "engine/Files.h"

/// What is stored from now on is the session's own, and gone when it ends.
class OwnStorage {
public:
    OwnStorage() {
        std::error_code error;
        std::string path = (std::filesystem::temp_directory_path(error) / "hearthwall-XXXXXX").string();
        if (error || !::mkdtemp(path.data())) {
            std::fprintf(stderr, "There is no folder for temporary files: set TMPDIR to one\n");
            std::exit(1);
        }
        folder_ = path;
        files::setWritablePath(path);
    }
    ~OwnStorage() {
        std::error_code error;
        std::filesystem::remove_all(folder_, error);
    }

private:
    std::filesystem::path folder_;
};
