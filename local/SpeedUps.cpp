/*
 * Lists the speed-up items from the configuration, with how many of each the player holds. The
 * first function leaves it to its caller what using one does; the second applies the item to a
 * queue through the `QueueController`.
 */
#include "local/SpeedUps.h"

#include "host/HostObject.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/Tables.h"
#include "local/server/Queues.h"

NodePtr listSpeedUps(LocalHost& host, std::function<void(const std::string& item)> use) {
    return std::make_shared<HostList>(host, host.text("104903"), [&host, use = std::move(use)] {
        constexpr int kSpeedUp = 2;
        std::vector<HostListRow> rows;
        const HostRef utils = HostRef::named("CCCommonUtilsForLua");
        for (const auto& [id, item] : host.configuration().group("goods").dictionary()) {
            // Goods that the player has none of stay in the list, but without the text for using
            // them.
            if (item.dictionary().integer("type") != kSpeedUp || item.dictionary().number("para") <= 0) continue;
            const int held = static_cast<int>(host.player().items(id));
            rows.push_back({id, utils.call<std::string>("getIcon", id), utils.call<std::string>("getNameById", id),
                            host.text("host_held") + " " + std::to_string(held), held > 0 ? host.text("host_use") : "",
                            [use, id = id] { use(id); }});
        }
        return rows;
    });
}

NodePtr listSpeedUps(LocalHost& host, int qid) {
    return listSpeedUps(host, [&host, qid](const std::string& item) {
        HostRef::named("QueueController").call("startCCDQueue", qid, item);
        // Asked after the item was used, as that may have ended the work; while it still runs, the
        // list stays open for another item.
        if (!host.queues().isWorking(qid)) host.popups().removeTop();
    });
}
