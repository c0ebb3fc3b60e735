// The host's own part of selling gift packs: the sale that comes up after a login, the list of what a pack holds, and the
// friend who gets one as a gift.
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "host/HostObject.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/game/GiftPacks.h"

namespace {

/// A pack as the sale takes it: fields by their places, counted from 1, with commas between them.
std::string written(const Dictionary& pack) {
    constexpr std::pair<std::size_t, const char*> kPlaces[] = {
        {1, "id"},    {2, "type"},  {3, "gold_doller"}, {4, "dollar"},       {7, "item"},
        {9, "price"}, {10, "name"}, {11, "product_id"}, {19, "popup_image"}, {24, "slogan"}};
    constexpr std::size_t kEnd = 13, kHours = 14, kCanBeSent = 21;
    std::vector<std::string> fields(kPlaces[std::size(kPlaces) - 1].first);
    for (const auto& [place, name] : kPlaces) fields[place - 1] = pack.text(name);
    fields[kEnd - 1] = std::to_string(pack.integer64("end") / 1000);
    fields[kHours - 1] = "8";
    fields[kCanBeSent - 1] = "1";
    std::string line;
    for (const std::string& field : fields) line += (line.empty() ? "" : ",") + field;
    return line;
}

/// One sale a login: afterwards the host's gift popup shows the packs as usual.
bool showSale(LocalHost& host) {
    Dictionary store = host.object("LiBaoController")->data;
    const Dictionary pack = packOf(host, store.text("saleAfterLogin"));
    store.set("saleAfterLogin", "");
    if (pack.empty() || pack.boolean("bought")) return false;
    host.fireEvent("open_GoldExchangeView", Dictionary{{"2", ""}, {"3", written(pack)}});
    return true;
}

void listContents(LocalHost& host, const std::string& id) {
    const Dictionary pack = packOf(host, id);
    if (pack.empty()) return;
    HostList::open(host, host.text(pack.text("name")), [&host, pack] {
        const HostRef common = HostRef::named("CCCommonUtilsForLua");
        std::vector<HostListRow> rows;
        if (pack.number("gold_doller") > 0)
            rows.push_back({"gold", "item_gold.png", host.text("resource_gold"), "x" + pack.text("gold_doller")});
        for (const std::string& entry : split(pack.text("item"), '|')) {
            const auto item = split(entry, ';');
            if (item.size() != 2) continue;
            rows.push_back({item[0], common.call<std::string>("getIcon", item[0]),
                            common.call<std::string>("getNameById", item[0]), "x" + item[1]});
        }
        return rows;
    });
}

/// The friends of the player; the one who is chosen gets the pack as soon as it is paid for.
void chooseFriend(LocalHost& host, const std::string& id) {
    if (packOf(host, id).empty()) return;
    HostList::open(host, host.text("host_screen_SendGiftPack"), [&host, id] {
        std::vector<HostListRow> rows;
        for (const auto& [uid, player] : host.object("FriendsController")->data.dictionary("m_data").records()) {
            if (!HostRef::named("FriendsController").call<bool>("isMyFriend", uid)) continue;
            const std::string name = player.text("name");
            rows.push_back({uid, "icon_player.png", name, host.text("host_gift_to"), host.text("host_gift_send"),
                            [&host, id, name] {
                                host.popups().removeTop();
                                HostRef::named("PayController").call("giveTo", id, name);
                            }});
        }
        return rows;
    });
}

void addPackSale(LocalHost& host) {
    host.object("LiBaoController")->offer("showSale", [&host] { return showSale(host); });
    const auto door = host.object("LuaController");
    door->order("showDetailPopup", [&host](const std::string& id) { listContents(host, id); });
    door->order("toSelectUser", [&host](const std::string& id, bool, int) { chooseFriend(host, id); });
}

const LocalPart part(addPackSale);

}  // namespace
