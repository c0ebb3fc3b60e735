// What the game server knows of other players: finds them by their names, and hears what is reported about them.
#include "local/game/PlayerSearch.h"

#include <algorithm>
#include <set>

#include "host/HostObject.h"
#include "local/LocalObject.h"
#include "local/Pages.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

Dictionary self(LocalHost& host) { return host.player().record(); }

/// The player himself, whoever is in a ranking, is a friend, or lives nearby, and the lords of the device's other accounts.
/// A name has one bearer.
Array playersLike(LocalHost& host, const std::string& name) {
    const std::string wanted = searchKey(name);
    std::set<std::string> known;
    Array found;
    const auto add = [&](const Dictionary& player, double power) {
        const std::string bearer = lowered(player.text("name"));
        if (bearer.find(wanted) == std::string::npos || !known.insert(bearer).second) return;
        found.add(Dictionary{{"uid", player["uid"]},
                             {"name", player["name"]},
                             {"pic", player.text("pic")},
                             {"power", power},
                             {"abbr", player.text("abbr")},
                             {"serverId", player.has("serverId") ? player["serverId"] : self(host)["selfServerId"]}});
    };
    for (const Dictionary& row : host.server().ask("server.rank", {}).dictionary().array("serverRanking").records())
        add(row, row.number("power"));
    constexpr double kPowerOfLevel = 45000;
    const HostRef friends = HostRef::named("FriendsController");
    const auto list = friends.get<Dictionary>("m_data");
    for (const auto& [uid, player] : list.records()) add(player, player.number("mainBuildingLevel") * kPowerOfLevel);
    const Dictionary nearby = host.server().ask("search.player.spy", {{"userName", name}}).dictionary();
    for (const Dictionary& lord : nearby.array("userDataList").records()) add(lord, kPowerOfLevel);
    const Dictionary accounts = host.object("GameController")->data.dictionary("accounts");
    const std::string kingdom = accounts.dictionary(self(host).text("uid")).text("zone");
    for (const auto& [uid, account] : accounts.records()) {
        // What is kept of the player's own account is as old as his last change of accounts.
        const Dictionary lord = uid == self(host).text("uid") ? self(host) : account.dictionary("player");
        if (account.text("zone") == kingdom && !account.boolean("new")) add(lord, lord.number("level") * kPowerOfLevel);
    }
    return found;
}

Value search(LocalHost& host, const Dictionary& params) {
    return searchReply(params, playersLike(host, params.text("key")));
}

/// Who writes a name that nobody bears learns it at once; everybody else gets a letter.
Value report(LocalHost& host, const Dictionary& params) {
    const std::string name = typedName(params.text("name"));
    if (lowered(name) == lowered(self(host).text("name"))) return refusal("host_report_self");
    // Whose profile led here may live in another kingdom.
    const auto shown = HostRef::named("FriendsController").call<Dictionary>("playerOf", params.text("targetUid"));
    if (lowered(shown.text("name")) != lowered(name) && !isPlayerNamed(host, name))
        return refusal("host_report_nobody");
    host.answerLater(
        [&host, name] { writeLetter(host, host.text("host_report_title"), host.text("host_report_text", name)); });
    return Dictionary();
}

}  // namespace

bool isPlayerNamed(LocalHost& host, const std::string& name) {
    const Array like = playersLike(host, name);
    return std::any_of(like.begin(), like.end(), [&](const Value& value) {
        const Dictionary player = value.dictionary();
        return lowered(player.text("name")) == lowered(name) && player["uid"] != self(host)["uid"];
    });
}

static const ServerPart part{{"search.player", &search}, {"user.report.target", &report}};
