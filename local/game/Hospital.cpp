// The host's hospital: it heals the wounded of `treatList`, all of them in one queue.

#include <cmath>

#include "CommonLib/Format.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Queues.h"
#include "local/Tables.h"

namespace {

// Moves soldiers between two lists of the shared game data: the wounded are counted under "dead"
// in `treatList`, the healthy under "free" in `armyList`. Healing takes the wounded off the first
// list and sends them along inside the queue; when the queue is done, they are added to the
// second. In between, the queue's "patients" are the record of who comes back.
Dictionary soldiers(LocalHost& host, const char* list) { return host.object("GlobalData")->data.dictionary(list); }

int hospitalQueue(const LocalHost&) { return HostRef::named("QueueController").call<int>("getQID", TYPE_HOSPITAL); }

/// For each of the wounded.
constexpr double kFood = 20;

// Heals everyone at once, at half a second and 20 food each. Five wounded take 2.5 seconds,
// rounded up to 3, and cost 100 food.
void healAll(LocalHost& host) {
    constexpr double kSeconds = 0.5;
    Dictionary patients;
    double count = 0;
    for (const auto& [id, kind] : soldiers(host, "treatList").records()) {
        const double dead = kind.number("dead");
        // Kinds without wounded stay out of the queue, so none is reported as cured later.
        if (dead > 0) patients.set(id, dead);
        count += dead;
    }
    const Dictionary reply =
        host.queues().start(TYPE_HOSPITAL, std::ceil(count * kSeconds), {{"key", "hospital"}, {"patients", patients}},
                            {.resources = {{WorldResourceType::Food, count * kFood}}});
    // The list is emptied only after the queue was accepted; a refusal leaves the wounded where
    // they were.
    if (host.tellRefusal(reply)) return;
    for (const auto& [id, dead] : patients) soldiers(host, "treatList").dictionary(id).set("dead", 0);
    host.postNotification(MSG_TOOL_CHANGE);
}

void openHospital(LocalHost& host) {
    // The rows are built from the current lists each time this function is called: first the
    // hospital as a whole, then one row for each kind with wounded.
    HostList::open(host, host.text("host_heal_title"), [&host] {
        std::vector<HostListRow> rows;
        const int queue = hospitalQueue(host);
        const bool isBusy = host.queues().isWorking(queue);
        double wounded = 0;
        for (const auto& [id, kind] : soldiers(host, "treatList").records()) {
            const double dead = kind.number("dead");
            if (dead <= 0) continue;
            wounded += dead;
            const Dictionary army = soldiers(host, "armyList").dictionary(id);
            rows.push_back({id, army.text("getHeadIcon"), army.text("getName"), host.text("host_heal_wounded", dead)});
        }
        HostListRow whole{"hospital", "icon_hospital.png", host.text("host_heal_title"),
                          host.text("host_heal_wounded", wounded)};
        if (isBusy) {
            // The clock asks the queue for its remaining time at each call, so it runs on without
            // building the rows again.
            whole.clock = [&host, queue] {
                return host.text("host_heal_busy",
                                 HostRef::named("CCCommonUtilsForLua")
                                     .call("timeLeftToCountDown", static_cast<int>(host.queues().secondsLeft(queue))));
            };
        }
        // The button needs both wounded and an idle queue, which also keeps healAll from starting
        // with nobody to heal.
        if (wounded > 0 && !isBusy) {
            whole.text = host.text("host_heal_cost", wounded, CC_CMDITOA(wounded * kFood));
            whole.button = host.text("host_heal");
            whole.press = [&host] { healAll(host); };
        }
        // The hospital's row goes in front, but its total is known only after the loop.
        rows.insert(rows.begin(), whole);
        return rows;
    });
}

void addHospital(LocalHost& host) {
    host.object("LuaController")->order("openHospital", [&host] { openHospital(host); });
    // The cured are soldiers again.
    host.queues().whenDone(TYPE_HOSPITAL, [&host](const Dictionary& queue) {
        const Dictionary patients = queue.dictionary("patients");
        for (const auto& [id, count] : patients) {
            Dictionary kind = soldiers(host, "armyList").dictionary(id);
            // Adds to those who are free now, not to the number at the start: 10 free and 5 cured
            // make 15.
            kind.set("free", static_cast<std::int64_t>(kind.number("free") + count.number()));
        }
        // The news goes out after all kinds are updated, so that listeners read the final numbers.
        for (const Notification& news : {ARMY_NUM_CHANGE, MSG_TROOPS_CHANGE, MSG_TOOL_CHANGE})
            host.postNotification(news);
        for (const auto& [id, count] : patients) host.deeds().tell({Did::Cured, id, count.number()});
    });
}

const LocalPart part(addHospital);

}  // namespace
