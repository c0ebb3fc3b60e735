// Announcements of changes that each player reads once.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// What they are about. Everybody writes the numbers as texts.
namespace UpdateAnnounceType {
constexpr char DragonTower[] = "1";
constexpr char HeroTower[] = "2";
}  // namespace UpdateAnnounceType

struct UpdateAnnouncement {
    std::string id;
    /// Of the configuration group "pve_update".
    Dictionary row;
};

class UpdateAnnounceManager : public Controller<UpdateAnnounceManager> {
public:
    void initConfig(const Dictionary& login);

    /// What is current and not read yet.
    std::vector<UpdateAnnouncement> unread(const std::string& type) const;
    /// Something of the type "announceType" is.
    bool haveUnshowAnnounce(const Dictionary& question) const { return !unread(question.text("announceType")).empty(); }

    /// Ids of the rows that were read, separated by ";".
    std::string getShowedAnnounceIdByType(const std::string& type) const;
    void setShowedAnnounce(const std::string& type, const std::string& ids);
    /// Tells the server what the player has read.
    static void ShowAnnounce(const std::string& type, const std::string& ids);

private:
    std::map<std::string, std::string> showedAnnounce_;
};
