// What the game server answers about the VIP wheels, rows of the configuration group "vip_wheel".
#include <algorithm>
#include <random>
#include <string>
#include <vector>

#include "host/VipUtil.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Answers what a VIP wheel looks like and draws from the one of the player's level. Both work on
// the slots won since the day began: these are out of the draw, and their number sets the price of
// the next one. A new day clears them, which makes the first draw free again; the list of past
// prizes stays.
class VipWheels {
public:
    explicit VipWheels(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { won_.clear(); });
    }

    Value tell(int vip) const {
        const Dictionary row = host_.configuration().row("vip_wheel", std::to_string(vip));
        if (row.empty()) return refusal("host_no_wheel");
        // Won slots belong to the player's own wheel, so other levels are shown without them.
        const bool isOwn = vip == level();
        std::string won;
        if (isOwn) {
            // The slots in the order they were won, with a comma after the last one too: "2,0,".
            for (const std::size_t slot : won_) won += std::to_string(slot) + ",";
        }
        // "free" turns to "1" once the free draw of the day has been used.
        const Dictionary wheel{{"free", isOwn && !won_.empty() ? "1" : "0"},
                               {"itemidlist", won},
                               {"stepNum", std::to_string(won_.size())},
                               {"table_info", row}};
        return Dictionary{
            {"box_vip_list", Array{wheel}}, {"show_list", records()}, {"addingTime", 0}, {"vip_now_level", level()}};
    }

    /// From the wheel of the player's own level.
    Value draw() {
        const Dictionary row = host_.configuration().row("vip_wheel", std::to_string(level()));
        const auto items = split(row.text("item"), ';'), counts = split(row.text("item_num"), ';'),
                   costs = split(row.text("deplete_num"), ';');
        std::vector<std::size_t> left;
        // A slot counts only if it has both an item and a number, so the shorter list sets the
        // end.
        for (std::size_t slot = 0; slot < std::min(items.size(), counts.size()); ++slot) {
            if (std::ranges::find(won_, slot) == won_.end()) left.push_back(slot);
        }
        // The first draw has no entry among the costs. Three costs therefore allow four draws:
        // with 3 won, the last cost is used, and with 4 won the draw is refused.
        if (left.empty() || won_.size() > costs.size()) return refusal("host_no_wheel");
        const double cost = won_.empty() ? 0 : Value(costs[won_.size() - 1]).number();
        // Paid before anything is drawn, so a refusal leaves the wheel as it was.
        if (const Value no = host_.player().spend({.items = {{row.text("deplete"), cost}}})) return no;
        // The draw picks a place in `left`, not a slot: with 0, 2 and 5 left, place 1 is slot 2.
        const std::size_t slot = left[std::uniform_int_distribution<std::size_t>(0, left.size() - 1)(random_)];
        won_.push_back(slot);
        host_.player().give(Array{itemReward(items[slot], Value(counts[slot]).number())});
        const Dictionary record{{"name", player().text("name")}, {"itemid", items[slot]}, {"itemnum", counts[slot]}};
        records_.push_back(record);
        return Dictionary{{"index", static_cast<int>(slot)},
                          {"item", items[slot]},
                          {"num", counts[slot]},
                          {"addingTime", 0},
                          {"show_list", record}};
    }

private:
    Dictionary player() const { return host_.player().record(); }
    // Both levels add up to one row number: VIP 10 with SVIP 2 asks for wheel 12.
    int level() const { return VipUtil::getVipLevel(player().number("vipPoints")) + player().integer("SVIPLevel"); }

    Array records() const {
        Array list;
        for (const auto& [name, item, count] : {std::tuple{"Sigrun", "200312", "1"},
                                                {"Oswin", "200510", "2"},
                                                {"Freya", "200203", "10"},
                                                {"Leofric", "200301", "3"}})
            list.add(Dictionary{{"name", name}, {"itemid", item}, {"itemnum", count}});
        for (const Dictionary& record : records_) list.add(record);
        return list;
    }

    LocalHost& host_;
    std::vector<std::size_t> won_;
    std::vector<Dictionary> records_;
    // The fixed seed repeats the same run of draws after each start.
    std::mt19937 random_{5};
};

const ServerPart<VipWheels> part{{"vip.box.turntable.ui", &VipWheels::tell, "vip"},
                                 {"vip.box.turntable.reward", &VipWheels::draw}};

}  // namespace
