// Announcements of changes that each player reads once.
#pragma once

#include <map>
#include <string>

#include "host/Value.h"

class UpdateAnnounceManager {
public:
    static UpdateAnnounceManager& getInstance();

    void initConfig(const Dictionary& login);
    void purge() { *this = {}; }

    /// Something of the type "announceType" is current and not read yet.
    bool haveUnshowAnnounce(const Dictionary& question) const;

private:
    /// Ids of the rows that were read, by type.
    std::map<std::string, std::string> showedAnnounce_;
};
