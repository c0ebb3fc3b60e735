// Remembers which announcements of changes each player has read.
#include <map>
#include <memory>
#include <string>

#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

static void addAnnouncements(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Ids by type, separated by ";".
    using Read = std::map<std::string, std::string>;
    // The player is looked up at each call, so a change of player leads to his own list. Both
    // handlers share the map, which lives in memory only.
    const auto own = [&host, players = std::make_shared<std::map<std::string, Read>>()]() -> Read& {
        return (*players)[host.player().record().text("uid")];
    };
    host.server().handle("add.update.show", [own](const Dictionary& params) {
        std::string& ids = own()[params.text("type")];
        // Ids are appended in the order they are read: "12" and then "15" become "12;15", without
        // a separator in front of the first.
        ids += (ids.empty() ? "" : ";") + params.text("content");
        return Dictionary();
    });
    host.server().addToLogin([own](Dictionary login) {
        Array shown;
        for (const auto& [type, ids] : own()) shown.add(Dictionary{{"type", type}, {"content", ids}});
        login.set("showArray", shown);
    });
}

static const LocalPart part(addAnnouncements);
