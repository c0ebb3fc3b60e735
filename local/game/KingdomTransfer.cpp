// The move of the player's account to another kingdom: what it costs, how often it can be done, and where to.
#include <string>

#include "game/CommonPopup/ChangeServer/ChangeServerController.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/ServerType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

constexpr char kRules[] = "6700001";

class KingdomTransfer {
public:
    explicit KingdomTransfer(LocalHost& host) : host_(host) {}

    Value info() {
        const Moves moves = ownMoves();
        Array kingdoms;
        for (const auto& [zone, server] : servers().records()) {
            const int id = idOf(server), home = GlobalData::playerInfo().homeServerId();
            if (server.integer("serverType") == SERVER_NORMAL && id != home && server.integer("oneWith") != home)
                kingdoms.add(Dictionary{{"id", id}, {"name", server["name"]}});
        }
        return Dictionary{{"cd", moves.restsUntil},
                          {"limit", moves.times >= kMostMoves},
                          {"times", moves.times},
                          {"cost", moves.times + 1},
                          {"servers", kingdoms}};
    }

    Value go(const Dictionary& params) {
        for (const auto& [zone, server] : servers().records()) {
            if (idOf(server) != params.integer("serverId") || server.integer("serverType") != SERVER_NORMAL) continue;
            if (const Value no = move(zone)) return no;
            return Dictionary{
                {"serverInfo", Dictionary{{"ip", server["ip"]}, {"zone", zone}, {"port", server["port"]}}}};
        }
        return refusal("account_no_address");
    }

private:
    /// Each move within the cool-down of the last one costs one pass more, until there are none left.
    struct Moves {
        int times = 0;
        double restsUntil = 0;
    };
    static constexpr int kMostMoves = 3;

    /// The refusal, if any.
    Value move(const std::string& zone) {
        Dictionary account = game().dictionary("accounts").dictionary(player().text("uid"));
        // The player has not heard of his move: he is there already, and nothing more is taken.
        if (account.text("zone") == zone) return {};
        Moves& moves = ownMoves();
        if (moves.times >= kMostMoves) return refusal("transfer_limited");
        if (player().integer("level") < rule("k2")) return refusal("transfer_level");
        if (host_.object("GlobalData")->data.integer("serverType") != SERVER_NORMAL) return refusal("transfer_away");
        const std::string pass = std::to_string(ChangeServerController::kTransferItem);
        if (const Value no = host_.player().spend({.items = {{pass, moves.times + 1.0}}})) return no;
        moves = {moves.times + 1, host_.worldTime() + rule("k1") * SEC_OF_DAY};
        account.set("zone", zone);
        // Offices belong to the kingdom that he leaves.
        player().set("officer", "");
        return {};
    }

    Moves& ownMoves() {
        if (host_.worldTime() >= moves_.restsUntil) moves_ = {};
        return moves_;
    }

    Dictionary game() const { return host_.object("GameController")->data; }
    Dictionary servers() const { return game().dictionary("servers"); }
    Dictionary player() const { return host_.player().record(); }
    static int idOf(const Dictionary& server) { return server.dictionary("player").integer("selfServerId"); }
    int rule(const char* field) const { return Value(host_.configuration().field(kRules, field)).integer(); }

    LocalHost& host_;
    Moves moves_;
};

const ServerPart<KingdomTransfer> part{{"transfer.info", &KingdomTransfer::info},
                                       {"transfer.go", &KingdomTransfer::go}};

}  // namespace
