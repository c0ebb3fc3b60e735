/*
 * Lists the researches of one tab and carries a chosen one from its price to its effect. A row of
 * `openResearch` calls `begin`, which has the host's queues charge the cost and start a work of
 * `TYPE_SCIENCE`. When that work ends, the handler that `addResearch` registered calls `learn`,
 * which sets the level that `isDone` reads. The science's id travels from one to the other as the
 * work's "itemId".
 */
#include "local/Research.h"

#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"
#include "local/server/Deeds.h"
#include "local/server/Queues.h"

namespace {

Dictionary levels(LocalHost& host) { return host.object("ScienceController")->data.dictionary("getScienceLevel"); }
bool isDone(LocalHost& host, const std::string& science) { return levels(host).integer(science) > 0; }

// A record that names the science isn't enough: its queue must also be working at the moment.
bool isStudied(LocalHost& host, const std::string& science) {
    for (const Dictionary& queue : host.queues().all()) {
        if (enumNumber(queue["type"]) == TYPE_SCIENCE && queue.text("itemId") == science && host.queues().isWorking(queue.integer("qid"))) return true;
    }
    return false;
}

void begin(LocalHost& host, const std::string& science, const Dictionary& row) {
    const Price price{.resources = {{WorldResourceType::Food, row.number("food")}, {WorldResourceType::Wood, row.number("wood")}}};
    const Dictionary reply = host.queues().start(TYPE_SCIENCE, row.number("time"), {{"itemId", science}}, price);
    const std::string refused = reply.text("errorCode");
    // An empty "errorCode" means that the work has started, so the top popup closes. After a
    // refusal it stays, and the code itself serves as the text id of the hint.
    if (refused.empty()) host.popups().removeTop();
    host.hint(host.text(refused.empty() ? "host_research_begins" : refused));
}

/// The research's effect grows by one, and so does what hangs on it.
void learn(LocalHost& host, const std::string& science) {
    const std::string effect = host.configuration().field(science, "effect");
    Dictionary known = levels(host), effects = host.object("CCCommonUtilsForLua")->data.dictionary("getEffectValueByNum");
    known.set(science, 1);
    // Researches that name the same effect add up: two of them take its number from 0 to 2, while
    // the level of each is just 1.
    effects.set(effect, effects.number(effect) + 1);
    host.deeds().tell({Did::Researched, science});
    host.hint(host.text(host.configuration().field(science, "name")) + ": " + host.text("host_research_done"));
}

}  // namespace

void openResearch(LocalHost& host, int tab, const std::string& science) {
    HostList::open(host, host.text("host_research"), [&host, tab] {
        std::vector<HostListRow> rows;
        for (const auto& [id, entry] : host.configuration().group("science").dictionary()) {
            const Dictionary row = entry.dictionary();
            if (row.integer("tab") != tab) continue;
            const std::string needs = row.text("needs");
            // The first state that fits wins: done, then running, then waiting for the research in
            // "needs". An empty text is the sign that it can begin, and only then does the row
            // show the cost.
            const char* state = isDone(host, id) ? "host_research_done" : isStudied(host, id) ? "host_research_runs"
                                : !needs.empty() && !isDone(host, needs) ? "host_research_later" : "";
            const bool canBegin = *state == '\0';
            const std::string cost = row.text("food") + " " + host.text("resource_food") + ", " + row.text("wood") + " " + host.text("resource_wood");
            rows.push_back({id, row.text("icon") + ".png", host.text(row.text("name")), canBegin ? cost : host.text(state),
                            canBegin ? host.text("host_research") : "", [&host, id, row] { begin(host, id, row); }});
        }
        return rows;
    }, science);
}

void addResearch(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.queues().whenDone(TYPE_SCIENCE, [&host](const Dictionary& queue) { learn(host, queue.text("itemId")); });
}
