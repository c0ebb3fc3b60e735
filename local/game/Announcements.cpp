// Remembers which announcements of changes each player has read.
#include <map>
#include <string>

#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"

// Collects the ids of read announcements by type and returns them with each login as showArray,
// for as long as the program runs.
static void addAnnouncements(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Ids by type, separated by ";".
    const auto read = std::make_shared<std::map<std::string, std::string>>();
    host.server().handle("add.update.show", [read](const Dictionary& params) {
        std::string& ids = (*read)[params.text("type")];
        // Reading 3 and then 5 leaves "3;5"; the first id gets no separator.
        ids += (ids.empty() ? "" : ";") + params.text("content");
        return Dictionary();
    });
    host.server().addToLogin([read](Dictionary login) {
        Array shown;
        for (const auto& [type, ids] : *read) shown.add(Dictionary{{"type", type}, {"content", ids}});
        login.set("showArray", shown);
    });
}

static const LocalPart part(addAnnouncements);
