// Announcements of changes that each player reads once.
#pragma once

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class UpdateAnnounceManager : public Controller<UpdateAnnounceManager> {
public:
    void initConfig(const Dictionary& login);

    /// Something of the type "announceType" is current and not read yet.
    bool haveUnshowAnnounce(const Dictionary& question) const;

private:
    /// Ids of the rows that were read, by type.
    std::map<std::string, std::string> showedAnnounce_;
};
