// What the game server answers about boxes that are opened on the treasure wheel. A box's row tells its key ("para4") or the
// gold in place of it ("para5"), and after how many openings ("para2") its sure prize comes ("para3"); what else it may
// hold is the reward definition "wheel_BOX".
#include <algorithm>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

class TreasureWheels {
public:
    explicit TreasureWheels(LocalHost& host) : host_(host) {
        host.server().handle("item.use", [this](const Dictionary& params) -> Value {
            // The host uses items itself and names them by their ids.
            const std::string item = itemOfStack(params.text("uuid"));
            return item.empty() ? Dictionary() : open(item);
        });
    }

    /// A wheel, or how the player wants to pay from now on.
    Value tell(const Dictionary& params) {
        constexpr int kTable = 1;
        const std::string asked = params.text("params");
        if (params.integer("type") != kTable) {
            paysGold_ = asked == "true";
            return Dictionary();
        }
        if (pool(asked).empty()) return refusal("host_no_wheel");
        Dictionary table = wheelOf(asked);
        table.set("itemId", asked);
        table.set("para5", number(asked, "para5"));
        if (const std::string sure = host_.configuration().field(asked, "para3"); !sure.empty())
            table.set("baodi_reward", Array{itemReward(sure, 1)});
        return Dictionary{{"params", table}};
    }

    Value open(const std::string& box) {
        // Nobody may have asked for it.
        wheelOf(box);
        Wheel& wheel = wheels_[box];
        if (wheel.sectors.empty()) return refusal("host_no_wheel");
        Price price{.items = {{box, 1}}};
        const int gold = number(box, "para5"), key = number(box, "para4");
        const bool paysGold = paysGold_ && gold > 0;
        if (paysGold) price.gold = gold;
        else if (key > 0) price.items.emplace_back(std::to_string(key), 1);
        if (const Value no = host_.player().spend(price)) return no;
        host_.deeds().tell({Did::UsedItem, box, 1});

        const std::size_t sector = std::uniform_int_distribution<std::size_t>(0, wheel.sectors.size() - 1)(random_);
        const Array won = host_.player().give(Array{wheel.sectors[sector]});
        wheel.opened = (wheel.opened + 1) % cycle(box);
        wheel.sectors.clear();
        Dictionary effect = wheelOf(box);
        effect.set("reward", won);
        if (const std::string sure = host_.configuration().field(box, "para3"); !sure.empty()) {
            const Array prize{itemReward(sure, 1)};
            // Until its turn comes it is only named.
            effect.set("baodi_reward", wheel.opened == 0 ? host_.player().give(prize)
                                                         : Array{Dictionary{{"value", Dictionary{{"itemId", sure}}}}});
        }
        if (paysGold) effect.set("gold", host_.player().gold());
        return Dictionary{{"itemId", box}, {"count", host_.player().items(box)}, {"itemEffectObj", effect}};
    }

private:
    struct Wheel {
        std::vector<Value> sectors;
        /// Since the last sure prize.
        int opened = 0;
    };

    int number(const std::string& box, const char* field) const {
        return Value(host_.configuration().field(box, field)).integer();
    }
    int cycle(const std::string& box) const { return std::max(number(box, "para2"), 1); }
    Array pool(const std::string& box) const { return host_.player().rewardsOf("wheel_" + box); }

    /// Each opening finds other prizes on the wheel; it is dressed up for the one that brings the sure prize.
    Dictionary wheelOf(const std::string& box) {
        constexpr std::size_t kMost = 12;
        Wheel& wheel = wheels_[box];
        if (wheel.sectors.empty()) {
            for (const Value& reward : pool(box)) wheel.sectors.push_back(reward);
            std::shuffle(wheel.sectors.begin(), wheel.sectors.end(), random_);
            wheel.sectors.resize(std::min(wheel.sectors.size(), kMost));
        }
        Array sectors;
        for (const Value& reward : wheel.sectors) sectors.add(reward.dictionary().dictionary("value").copy());
        const bool isSure = !host_.configuration().field(box, "para3").empty() && wheel.opened == cycle(box) - 1;
        return {{"reward_info", sectors}, {"baodi_num", wheel.opened}, {"special", isSure ? 1 : 0}};
    }

    LocalHost& host_;
    std::map<std::string, Wheel> wheels_;
    bool paysGold_ = false;
    std::mt19937 random_{11};
};

void addTreasureWheel(LocalHost& host) {
    host.object("LuaController")->order("retReward", [](const Value& rewards) {
        HostRef::named("RewardController")
            .call("retReward", rewards.isDictionary() ? rewards.dictionary()["1"] : rewards);
    });
}
const LocalPart objects(addTreasureWheel);
const ServerPart<TreasureWheels> part{{"get.table.value", &TreasureWheels::tell}};

}  // namespace
