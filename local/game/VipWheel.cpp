// What the game server answers about the VIP wheels, rows of the configuration group "vip_wheel", and the alliance's chat in
// which players show them to each other.
#include <algorithm>
#include <memory>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "host/VipUtil.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/Timers.h"

namespace {

class VipWheels {
public:
    explicit VipWheels(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { won_.clear(); });
    }

    Value tell(int vip) const {
        const Dictionary row = host_.configuration().group("vip_wheel").dictionary().dictionary(std::to_string(vip));
        if (row.empty()) return refusal("host_no_wheel");
        const bool isOwn = vip == level();
        std::string won;
        if (isOwn) {
            for (const std::size_t slot : won_) won += std::to_string(slot) + ",";
        }
        const Dictionary wheel{{"free", isOwn && !won_.empty() ? "1" : "0"},
                               {"itemidlist", won},
                               {"stepNum", std::to_string(won_.size())},
                               {"table_info", row}};
        return Dictionary{
            {"box_vip_list", Array{wheel}}, {"show_list", records()}, {"addingTime", 0}, {"vip_now_level", level()}};
    }

    /// From the wheel of the player's own level.
    Value draw() {
        const Dictionary row =
            host_.configuration().group("vip_wheel").dictionary().dictionary(std::to_string(level()));
        const auto items = split(row.text("item"), ';'), counts = split(row.text("item_num"), ';'),
                   costs = split(row.text("deplete_num"), ';');
        std::vector<std::size_t> left;
        for (std::size_t slot = 0; slot < std::min(items.size(), counts.size()); ++slot) {
            if (std::ranges::find(won_, slot) == won_.end()) left.push_back(slot);
        }
        if (left.empty() || won_.size() > costs.size()) return refusal("host_no_wheel");
        const double cost = won_.empty() ? 0 : Value(costs[won_.size() - 1]).number();
        if (const Value no = host_.player().spend({.items = {{row.text("deplete"), cost}}})) return no;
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

    // --- The chat.

    void share(const std::string& wheel) { shared_.emplace_back(player().text("name"), wheel); }

    std::vector<HostListRow> messages() const {
        std::vector<HostListRow> rows;
        for (const auto& [name, wheel] : shared_) {
            rows.push_back({std::to_string(rows.size()), "icon_chat.png", name, host_.text("host_chat_vip_wheel"),
                            host_.text("host_read"), [&host = host_, wheel = wheel] {
                                host.fireEvent("open_VipTreasureBoxShareView", Dictionary{{"content", wheel}});
                            }});
        }
        return rows;
    }

private:
    Dictionary player() const { return host_.player().record(); }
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
    std::vector<std::pair<std::string, std::string>> shared_{
        {"Sigrun",
         "200201X10X1|200203X2X0|200300X5X1|200380X1X0|200400X1X1|200412X1X0|"
         "200500X2X0|200510X1X0|200600X20X1|200301X1X0|200311X1X1|200312X1X1"}};
    std::mt19937 random_{5};
};

void addVipWheel(LocalHost& host) {
    const auto wheels = std::make_shared<VipWheels>(host);
    host.object("ChatController")->order("shareVIPGiftBoxResault", [wheels](const std::string& wheel, int) {
        wheels->share(wheel);
    });
    if (!host.hasSampleData()) return;
    host.object("UIComponent")->order("onChatBtnClick", [wheels, &host] {
        // Whoever leads there closes what stood open after it.
        host.timers().scheduleOnce(
            [wheels, &host] { HostList::open(host, host.text("host_chat"), [wheels] { return wheels->messages(); }); },
            0);
    });
    host.server().handle("vip.box.turntable.ui",
                         [wheels](const Dictionary& params) { return wheels->tell(params.integer("vip")); });
    host.server().handle("vip.box.turntable.reward", [wheels](const Dictionary&) { return wheels->draw(); });
}
const LocalPart part(addVipWheel);

}  // namespace
