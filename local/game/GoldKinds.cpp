// What the player's gold is made of: what he got for nothing, what he bought as gold, and what came with gift packs.
// Free gold is spent first, then what came with packs.
#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

struct Bought {
    double asGold = 0;
    double withPacks = 0;
};

/// What is left of the bought gold, for each account.
class GoldKinds {
public:
    explicit GoldKinds(LocalHost& host) : host_(host) {}

    void buy(const Dictionary& pack) {
        constexpr int kPlainGold = 1;
        Bought& bought = ofPlayer();
        (pack.integer("type") == kPlainGold ? bought.asGold : bought.withPacks) += pack.number("gold_doller");
    }

    /// Gold that comes later doesn't bring back what was spent.
    void followSpending() {
        const double gold = host_.player().gold();
        Bought& bought = ofPlayer();
        bought.asGold = std::min(bought.asGold, gold);
        bought.withPacks = std::min(bought.withPacks, gold - bought.asGold);
    }

    void show() {
        followSpending();
        const double gold = host_.player().gold();
        const Bought& bought = ofPlayer();
        host_.fireEvent("open_QeltGoldInfoView", Dictionary{{"gold", gold},
                                                            {"freeGold", gold - bought.asGold - bought.withPacks},
                                                            {"paidSpecialGold", bought.asGold},
                                                            {"paidGold", bought.withPacks}});
    }

private:
    Bought& ofPlayer() { return accounts_[host_.player().record().text("uid")]; }

    LocalHost& host_;
    std::map<std::string, Bought> accounts_;
};

}  // namespace

static void addGoldKinds(LocalHost& host) {
    const auto kinds = std::make_shared<GoldKinds>(host);
    host.deeds().listen([kinds](const Deed& deed) {
        if (deed.did == Did::BoughtPack) kinds->buy(deed.pack);
    });
    const auto opener = host.object("LuaController");
    opener->order("openGoldKinds", [kinds] { kinds->show(); });
    CCSafeNotificationCenter::registerScriptObserver(
        opener.get(), [kinds](const Value&) { kinds->followSpending(); }, MSG_CITY_RESOURCES_UPDATE);
}

static const LocalPart part(addGoldKinds);
