// What "Settings" at the foot of the main screen opens: a row for each screen about the game, other players, news and
// the player's account. Features add theirs to `menus` in `data/host/SettingsPage.FEATURE.json`.
#include <algorithm>
#include <array>
#include <string>

#include "local/CityOffers.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

constexpr const char* kAccount = "account";
constexpr std::array kGroups{"game", "players", "news", kAccount};

/// `first` is the group that stands on top.
std::vector<HostListRow> settingsRows(LocalHost& host, const std::string& first) {
    std::vector<std::string> groups(kGroups.begin(), kGroups.end());
    std::ranges::stable_partition(groups, [&](const std::string& group) { return group == first; });
    std::vector<HostListRow> rows;
    for (const std::string& group : groups) {
        const Array menu = host.object("SettingsPage")->data.dictionary("menus").array(group);
        for (const Dictionary& offer : standingOffers(host, menu)) {
            rows.push_back({offer.text("event") + offer.text("key"), offer.text("icon"), host.text(offer.text("text")),
                            host.text(offer.text("about")), host.text("host_open"),
                            [&host, offer] { openOffer(host, offer); }});
        }
    }
    return rows;
}

void show(LocalHost& host, const std::string& first) {
    HostList::open(host, host.text("host_settings"), [&host, first] { return settingsRows(host, first); });
}

}  // namespace

static void addSettingsPage(LocalHost& host) {
    const auto page = host.object("SettingsPage");
    page->offer("show", [&host] { show(host, kGroups.front()); });
    page->offer("showAccount", [&host] { show(host, kAccount); });
}

static const LocalPart part(addSettingsPage);
