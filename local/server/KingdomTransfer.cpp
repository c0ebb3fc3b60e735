// The move of the player's account to another kingdom: what it costs, how often it can be done, and where to.
#include <memory>
#include <string>

#include "game/CommonPopup/ChangeServer/ChangeServerController.h"
#include "host/ServerType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/server/GameServer.h"

namespace {

constexpr char kRules[] = "6700001";
constexpr double kDay = 86400;

// Keeps the count of moves and the end of the cool-down, which `info` shows and `go` enforces.
// Both call `rest` before they read the count, since limit and cost depend on it.
class KingdomTransfer {
public:
    explicit KingdomTransfer(LocalHost& host) : host_(host) {}

    Value info() {
        rest();
        Array kingdoms;
        for (const auto& [zone, value] : servers()) {
            const Dictionary server = value.dictionary();
            const int id = idOf(server);
            if (server.integer("serverType") == SERVER_NORMAL && id != player().integer("selfServerId"))
                kingdoms.add(Dictionary{{"id", id}, {"name", server["name"]}});
        }
        return Dictionary{
            {"cd", restsUntil_}, {"limit", isLimited()}, {"times", times_}, {"cost", cost()}, {"servers", kingdoms}};
    }

    // Everything that can refuse the move is tested before the passes are spent, and the count,
    // the cool-down and the account's zone change only after that. A refused move therefore leaves
    // all three as they were.
    Value go(const Dictionary& params) {
        rest();
        if (isLimited()) return refusal("transfer_limited");
        if (player().integer("level") < rule("k2")) return refusal("transfer_level");
        if (host_.object("GlobalData")->data.integer("serverType") != SERVER_NORMAL) return refusal("transfer_away");
        for (const auto& [zone, value] : servers()) {
            const Dictionary server = value.dictionary();
            if (idOf(server) != params.integer("serverId") || server.integer("serverType") != SERVER_NORMAL) continue;
            const std::string pass = std::to_string(ChangeServerController::kTransferItem);
            // A value from `spend` is a refusal and goes back as the reply. The cost is read
            // before `times_` goes up, so the first move takes one pass and the second two.
            if (const Value no = host_.player().spend({.items = {{pass, static_cast<double>(cost())}}})) return no;
            ++times_;
            // The rule is in days and world time in seconds: with a rule of 2 the cool-down ends
            // 172800 seconds from now. Each move starts it afresh.
            restsUntil_ = host_.worldTime() + rule("k1") * kDay;
            game().dictionary("accounts").dictionary(player().text("uid")).set("zone", zone);
            return Dictionary{
                {"serverInfo", Dictionary{{"ip", server["ip"]}, {"zone", zone}, {"port", server["port"]}}}};
        }
        // Reached when no normal server carries the id that was asked for.
        return refusal("account_no_address");
    }

private:
    Dictionary game() const { return host_.object("GameController")->data; }
    Dictionary servers() const { return game().dictionary("servers"); }
    Dictionary player() const { return host_.object("GlobalData")->data.dictionary("playerInfo"); }
    static int idOf(const Dictionary& server) { return server.dictionary("player").integer("selfServerId"); }
    int rule(const char* field) const { return Value(host_.configuration().field(kRules, field)).integer(); }

    /// Each move within the cool-down of the last one costs one pass more, until there are none left.
    int cost() const { return times_ + 1; }
    // Moves at one, two and three passes are possible, six in all; with `times_` at 3 the next is
    // refused until `rest` clears the count.
    bool isLimited() const {
        constexpr int kMost = 3;
        return times_ >= kMost;
    }
    // The count drops to zero in one go, not move by move, once the cool-down of the latest move
    // is over.
    void rest() {
        if (host_.worldTime() >= restsUntil_) times_ = 0;
    }

    LocalHost& host_;
    int times_ = 0;
    double restsUntil_ = 0;
};

void addKingdomTransfer(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Both handlers hold the same object, so the count that `go` raises is the one `info` reports;
    // it lives as long as either handler does.
    const auto transfer = std::make_shared<KingdomTransfer>(host);
    host.server().handle("transfer.info", [transfer](const Dictionary&) { return transfer->info(); });
    host.server().handle("transfer.go", [transfer](const Dictionary& params) { return transfer->go(params); });
}

const LocalPart part(addKingdomTransfer);

}  // namespace
