// What the player's gold is made of: what he got for nothing, what he bought as gold, and what came with gift packs.
// Free gold is spent first, then what came with packs.
#include <algorithm>
#include <memory>

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// What is left of the bought gold.
class GoldKinds {
public:
    explicit GoldKinds(LocalHost& host) : host_(host) {}

    void buy(const Dictionary& pack) {
        constexpr int kPlainGold = 1;
        (pack.integer("type") == kPlainGold ? asGold_ : withPacks_) += pack.number("gold_doller");
    }

    /// Gold that comes later doesn't bring back what was spent.
    void followSpending() {
        const double gold = host_.player().gold();
        asGold_ = std::min(asGold_, gold);
        withPacks_ = std::min(withPacks_, gold - asGold_);
    }

    void show() {
        followSpending();
        const double gold = host_.player().gold();
        host_.fireEvent("open_QeltGoldInfoView", Dictionary{{"gold", gold},
                                                            {"freeGold", gold - asGold_ - withPacks_},
                                                            {"paidSpecialGold", asGold_},
                                                            {"paidGold", withPacks_}});
    }

private:
    LocalHost& host_;
    double asGold_ = 0;
    double withPacks_ = 0;
};

}  // namespace

static void addGoldKinds(LocalHost& host) {
    const auto kinds = std::make_shared<GoldKinds>(host);
    host.deeds().listen(Did::BoughtPack, [kinds](const Deed& deed) { kinds->buy(deed.pack); });
    const auto opener = host.object("LuaController");
    opener->order("openGoldKinds", [kinds] { kinds->show(); });
    CCSafeNotificationCenter::registerScriptObserver(
        opener.get(), [kinds](const Value&) { kinds->followSpending(); }, MSG_CITY_RESOURCES_UPDATE);
}

static const LocalPart part(addGoldKinds);
