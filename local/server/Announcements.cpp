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
    // Of each player: ids by type, separated by ";".
    const auto read = std::make_shared<std::map<std::string, std::map<std::string, std::string>>>();
    const auto own = [&host, read ]() -> auto& { return (*read)[host.player().record().text("uid")]; };
    host.server().handle("add.update.show", [own](const Dictionary& params) {
        std::string& ids = own()[params.text("type")];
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
