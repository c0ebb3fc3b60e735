// What the game server does when a set of pieces is exchanged: the row of the group `character_exchange` names the pieces
// and what is paid for them. Pieces are bought, so they keep their worth after the event.
#include <string>

#include "local/GivenRewards.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

Value exchange(LocalHost& host, const Dictionary& params) {
    static constexpr int kExchanged = 13;
    const Dictionary row = host.configuration().row("character_exchange", params.text("para1"));
    if (row.empty()) return refusal();
    Price pieces;
    for (const std::string& piece : split(row.text("items"), ';')) pieces.items.emplace_back(piece, 1);
    if (const Value no = host.player().spend(pieces)) return no;
    tellGiven(host, host.player().give({itemReward(row.text("goodsid"), 1)}));
    host.answerLater([&host] { host.push("push.server.action", Dictionary{{"type", kExchanged}}); });
    return Dictionary{{"type", params["type"]}};
}

const ServerPart part{{"pieces.exchange", &exchange}};

}  // namespace
