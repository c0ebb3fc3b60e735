// `HeroTowerController`, and what the game server answers about sweeping the tower.
#include <algorithm>
#include <memory>
#include <utility>

#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// Sweeping goes upwards through the cleared layers. cleared_ is fixed once read, and left_ counts
// the topmost layers not yet swept, so cleared_ - left_ is both the number done and the place to
// go on from.
class HeroTower {
public:
    /// `data` is that of the host's object, from which the tower starts: so many layers cleared, and a price for sweeping
    /// them all again.
    HeroTower(LocalHost& host, Dictionary data) : host_(host), data_(std::move(data)) {
        // begin() has to come first: with cleared_ still at -1, left_ would become -1 too.
        host.player().eachDay([this] {
            begin();
            left_ = cleared_;
            isBought_ = false;
            take(data_, state({}));
        });
    }

    /// The host's object learns from the replies.
    static void take(Dictionary data, const Dictionary& reply) {
        // Names that the reply lacks keep their old value.
        for (const char* name : {"getCanCleanLayerNum", "getCleanCanBuyTimes", "getCleanCanBuyMoney"}) {
            if (reply.has(name)) data.set(name, reply[name]);
        }
    }

    Value sweep(const Dictionary&) {
        begin();
        // As many whole layers as the energy pays for: with 25 energy, a price of 10 and 6 layers
        // left, it is 2. A price of 0 skips the division and allows all that are left.
        const int count = std::min(left_, energy_ > 0 ? static_cast<int>(host_.player().energy()) / energy_ : left_);
        if (count <= 0) return refusal("host_lacks_energy");
        if (const Value no = host_.player().spend({.energy = static_cast<double>(count * energy_)})) return no;
        Array swept;
        // Rows of layers already swept are passed over. With 10 cleared and 4 left, six rows are
        // skipped and the seventh is the first to give its reward.
        int layer = cleared_ - left_;
        for (const auto& [id, row] : host_.configuration().rows("hero_tower")) {
            if (layer-- > 0) continue;
            if (static_cast<int>(swept.size()) == count) break;
            const Array rewards = prizesIn(row.text("item"));
            swept.add(Dictionary{{"id", id}, {"reward", host_.player().give(rewards)}});
        }
        left_ -= count;
        return state(swept);
    }

    Value buy(const Dictionary&) {
        begin();
        // One purchase a day, and only after something was swept, as it would add nothing to a
        // full count.
        if (isBought_ || left_ >= cleared_) return refusal("164843");
        if (const Value no = host_.player().spend({.gold = static_cast<double>(price_)})) return no;
        isBought_ = true;
        left_ = cleared_;
        return state({});
    }

private:
    /// The data is read after the objects are made.
    void begin() {
        // -1 stands for "not read yet", and the clamp below never yields it, so the reading
        // happens once. A second reading could take the reduced number that take() has stored for
        // the full height.
        if (cleared_ >= 0) return;
        constexpr int kLayers = 1000;
        cleared_ = left_ = std::clamp(data_.integer("getCanCleanLayerNum"), 0, kLayers);
        price_ = data_.integer("getCleanCanBuyMoney");
        energy_ = data_.integer("cleanNeedEnerge");
    }

    Dictionary state(const Array& swept) const {
        Array layers;
        // With 5 cleared and 2 left, layers 4 and 5 are open, the same ones that sweep() takes
        // next.
        for (int i = 0; i < cleared_; ++i) layers.add(Dictionary{{"layer", i + 1}, {"open", i >= cleared_ - left_}});
        Dictionary reply{{"layerlist", layers},
                         {"stamina", static_cast<int>(host_.player().energy())},
                         {"lastStaminaTime", host_.worldTime()},
                         {"getCanCleanLayerNum", left_},
                         {"getCleanCanBuyTimes", isBought_ ? 0 : cleared_ - left_},
                         {"getCleanCanBuyMoney", price_}};
        if (!swept.empty()) reply.set("quickBattleLayerList", swept);
        return reply;
    }

    LocalHost& host_;
    Dictionary data_;
    int cleared_ = -1, left_ = 0, price_ = 0, energy_ = 0;
    bool isBought_ = false;
};

}  // namespace

static void addHeroTower(LocalHost& host) {
    const auto object = host.object("HeroTowerController");
    // Registered ahead of the sample data check, so the object follows replies even when no tower
    // is made here.
    object->order("updateHeroTowerData",
                  [object = object.get()](const Dictionary& reply) { HeroTower::take(object->data, reply); });
    if (!host.hasSampleData()) return;
    // Both handlers share this one tower, so a purchase refills what the sweeps have used, and
    // they keep it alive.
    const auto tower = std::make_shared<HeroTower>(host, object->data);
    host.server().handle("generalchallenge.quickBattle",
                         [tower](const Dictionary& params) { return tower->sweep(params); });
    host.server().handle("generalchallenge.buycountall",
                         [tower](const Dictionary& params) { return tower->buy(params); });
}

static const LocalPart part(addHeroTower);
