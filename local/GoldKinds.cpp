// What the player's gold is made of: what he got for nothing, what he bought as gold, and what came with gift packs.
// Free gold is spent first, then what came with packs.
#include <algorithm>
#include <memory>

#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/server/Deeds.h"
#include "local/server/Player.h"

static void addGoldKinds(LocalHost& host) {
    struct Bought {
        double asGold = 0;
        double withPacks = 0;
    };
    const auto bought = std::make_shared<Bought>();
    host.deeds().listen([bought](const Deed& deed) {
        if (deed.did != Did::BoughtPack) return;
        constexpr int kPlainGold = 1;
        (deed.pack.integer("type") == kPlainGold ? bought->asGold : bought->withPacks) +=
            deed.pack.number("gold_doller");
    });
    host.object("LuaController")->order("openGoldKinds", [&host, bought] {
        const double gold = host.player().gold();
        bought->asGold = std::min(bought->asGold, gold);
        bought->withPacks = std::min(bought->withPacks, gold - bought->asGold);
        host.fireEvent("open_QeltGoldInfoView", Dictionary{{"gold", gold},
                                                           {"freeGold", gold - bought->asGold - bought->withPacks},
                                                           {"paidSpecialGold", bought->asGold},
                                                           {"paidGold", bought->withPacks}});
    });
}

static const LocalPart part(addGoldKinds);
