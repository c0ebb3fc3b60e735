#include "local/SpeedUps.h"

#include "host/HostObject.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/Tables.h"
#include "local/server/Queues.h"

NodePtr listSpeedUps(LocalHost& host, int qid) {
    return std::make_shared<HostList>(host, host.text("104903"), [&host, qid] {
        constexpr int kSpeedUp = 2;
        std::vector<HostListRow> rows;
        const HostRef utils = HostRef::named("CCCommonUtilsForLua");
        for (const auto& [id, item] : host.configuration().group("goods").dictionary()) {
            if (item.dictionary().integer("type") != kSpeedUp || item.dictionary().number("para") <= 0) continue;
            const int held = static_cast<int>(host.player().items(id));
            const auto use = [&host, qid, id = id] {
                HostRef::named("QueueController").call("startCCDQueue", qid, id);
                if (!host.queues().isWorking(qid)) host.popups().removeTop();
            };
            rows.push_back({id, utils.call<std::string>("getIcon", id), utils.call<std::string>("getNameById", id),
                            host.text("host_held") + " " + std::to_string(held), held > 0 ? host.text("host_use") : "", use});
        }
        return rows;
    });
}
