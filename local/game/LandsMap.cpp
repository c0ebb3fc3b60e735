/*
 * Fills one HostList with places to go. The rows are built in the callback given to
 * HostList::open, so which ones appear depends on the state at the moment that the callback runs.
 * Ways home come first, then a row for each record of the neutral lands, then three fixed rows. A
 * press calls a game manager, fires an event by name or opens a view. The callbacks keep a
 * reference to the host, which must outlive the list.
 */
#include "local/game/LandsMap.h"

#include "CommonLib/Openers.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/game/NeutralLand.h"

void openLandsMap(LocalHost& host) {
    HostList::open(host, host.text("host_lands"), [&host] {
        std::vector<HostListRow> rows;
        const auto add = [&](const std::string& id, const char* picture, const std::string& title,
                             const std::string& text, std::function<void()> press) {
            rows.push_back({id, picture, title, text, host.text("host_lands_show"), std::move(press)});
        };
        // The three ways home are asked about separately, so more than one can stand in the list.
        if (DragonWorldCupManager::isDragonGlobalServer()) {
            rows.push_back({"field", "icon_home.png", host.text("worldcup_home"), host.text("worldcup_home_tip"),
                            host.text("140061"), [] { DragonWorldCupManager::leaveBattle(); }});
        }
        if (host.neutralLand().isThere()) {
            rows.push_back({"home", "icon_home.png", host.text("worldcup_home_tip"), host.text("host_lands_home_tip"),
                            host.text("140061"), [] { NeutralLandManager::askToGoHome(); }});
        }
        if (CrossThroneManager::getInstance().isOnBattleServer()) {
            rows.push_back({"throne", "icon_home.png", host.text("worldcup_home"), host.text("worldcup_home_tip"),
                            host.text("140061"), [] { CrossThroneManager::askToGoHome(); }});
        }
        for (const auto& [id, land] : host.neutralLand().lands().records()) {
            // The press comes long after the loop has moved on, so it takes its own copy of the
            // id. Land 12 shows "#12" and sends 12 as "serveId".
            add(id, "activity_57131_list_cell_head_new.png", host.text(land.text("name")), "#" + id, [&host, id = id] {
                host.fireEvent("open_NeurtalSelectPopUpView", Dictionary{{"serveId", id}});
            });
        }
        add("shop", "icon_market.png", host.text("host_lands_shop"), host.text("host_lands_shop_tip"),
            [&host] { host.fireEvent("open_NuetralShop"); });
        add("yields", "item_wood.png", host.text("host_lands_yields"), host.text("host_lands_yields_tip"),
            [&host] { host.fireEvent("open_NeutralLandMinimapIntroView"); });
        add("centre", "KingdomMiracle_icon.png", host.text("center_area_title"), host.text("host_lands_centre_tip"),
            [] { openFull("CenterAreaListView"); });
        return rows;
    });
}
