/*
 * Lists the works under way and the items that shorten them, and passes the player's choice on to
 * `QueueController`. One way starts from an item and asks for the work, the other starts from a
 * queue and asks for the item; both end in the same call with a queue and an item. The lists are
 * given functions that build their rows from the current queues and holdings, so the rows reflect
 * the state at the time they are built. A work without a place is left out of the list of works.
 */
#include "local/game/SpeedUps.h"

#include <utility>
#include <vector>

#include "host/BuildingType.h"
#include "host/EnumNumber.h"
#include "host/HostObject.h"
#include "host/QueueType.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/Queues.h"
#include "local/Tables.h"

int placeOfWork(const Dictionary& queue) {
    // Pairs a kind of work with the type of building that does it. A kind that is missing here
    // yields 0, and listWorks then leaves its queues out.
    constexpr std::pair<int, int> kPlaces[] = {{TYPE_SCIENCE, FUN_BUILD_SCIENCE},
                                               {TYPE_HOSPITAL, FUN_BUILD_HOSPITAL},
                                               {TYPE_FORGE, FUN_BUILD_FORGE},
                                               {TYPE_MATE, FUN_BUILD_WORKSHOP},
                                               {TYPE_HIGHTECH, FUN_BUILD_HIGHTECH},
                                               {TYPE_NEWARMY, FUN_BUILD_NEWARMY},
                                               {TYPE_NEWARMY_CURE, FUN_BUILD_NEWARMY_CURE}};
    const int type = enumNumber(queue["type"]);
    // Construction has no fixed type of building: the queue's key names the very building that is
    // worked on.
    if (type == TYPE_BUILDING) return queue.integer("key");
    for (const auto& [work, building] : kPlaces) {
        if (work == type) return HostRef::named("FunBuildController").call<int>("getMaxLvBuildByType", building);
    }
    return 0;
}

void listWorks(LocalHost& host, const std::string& item) {
    HostList::open(host, host.text("host_works"), [&host, item] {
        std::vector<HostListRow> rows;
        const HostRef utils = HostRef::named("CCCommonUtilsForLua");
        for (const Dictionary& queue : host.queues().all()) {
            const int qid = queue.integer("qid"), place = placeOfWork(queue);
            // Idle queues are dropped along with those that have no place, so the building asked
            // for next has an id other than 0.
            if (place == 0 || !host.queues().isWorking(qid)) continue;
            const HostRef building = HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", place);
            // The button's text is empty when the player holds none of the item. The press copies
            // the queue's id and the item, because the loop's variables are gone by then.
            rows.push_back({std::to_string(qid), "city_icon_hammer.png", host.text(building.get<std::string>("name")),
                            "", host.player().items(item) > 0 ? host.text("host_use") : "",
                            [qid, item] { HostRef::named("QueueController").call("startCCDQueue", qid, item); },
                            [&host, utils, qid] {
                                return utils.call<std::string>("timeLeftToCountDown", host.queues().secondsLeft(qid));
                            }});
        }
        // A list without works still gets one row that says so; it has neither button nor press.
        if (rows.empty()) rows.push_back({"none", "city_icon_hammer.png", host.text("host_works_none"), ""});
        return rows;
    });
}

NodePtr listSpeedUps(LocalHost& host, std::function<void(const std::string& item)> use) {
    // `use` is moved into the builder, which may run more than once, and so is copied from there
    // into each row rather than moved on.
    return std::make_shared<HostList>(host, host.text("104903"), [&host, use = std::move(use)] {
        constexpr int kSpeedUp = 2;
        std::vector<HostListRow> rows;
        const HostRef utils = HostRef::named("CCCommonUtilsForLua");
        for (const auto& [id, item] : host.configuration().rows("goods")) {
            // Goods of another type are skipped, and so are those whose `para` is not positive.
            if (item.integer("type") != kSpeedUp || item.number("para") <= 0) continue;
            const int held = static_cast<int>(host.player().items(id));
            // Items that the player does not hold are listed as well, with a count of 0 and no
            // text for the button.
            rows.push_back({id, utils.call<std::string>("getIcon", id), utils.call<std::string>("getNameById", id),
                            host.text("host_held") + " " + std::to_string(held), held > 0 ? host.text("host_use") : "",
                            [use, id = id] { use(id); }});
        }
        return rows;
    });
}

NodePtr listSpeedUps(LocalHost& host, int qid) {
    return listSpeedUps(host, [&host, qid](const std::string& item) {
        // What the end of the work opens stays.
        const NodePtr list = host.popups().top();
        HostRef::named("QueueController").call("startCCDQueue", qid, item);
        // As long as the work goes on the list stays open, so that several items can be used one
        // after another.
        if (!host.queues().isWorking(qid)) host.popups().remove(list);
    });
}
