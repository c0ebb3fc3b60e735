// The researches of the player that this game has: those that open places for heroes, or teach the lord a skill.

#include <algorithm>

#include "CommonLib/Format.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Queues.h"
#include "local/Tables.h"
#include "local/game/Lord.h"

namespace {

// Runs the player's researches from the list to the finished effect. The list shows what can
// begin; choosing a row asks first, and a yes takes the price and starts a science queue that
// carries the research's id. When that queue is done, the same id tells which research to mark as
// known, which effect to raise and which skill to teach the lord. Whether a research is done is
// read from the stored levels, and whether it is running from the queues.
Dictionary levels(LocalHost& host) { return host.object("ScienceController")->data.dictionary("getScienceLevel"); }
bool isDone(LocalHost& host, const std::string& science) { return levels(host).integer(science) > 0; }

bool isStudied(LocalHost& host, const std::string& science) {
    for (const Dictionary& queue : host.queues().all()) {
        // A queue may still name a research after its work has ended, so the id alone does not
        // prove that it is being studied.
        if (enumNumber(queue["type"]) == TYPE_SCIENCE && queue.text("itemId") == science &&
            host.queues().isWorking(queue.integer("qid")))
            return true;
    }
    return false;
}

void begin(LocalHost& host, const std::string& science, const Dictionary& row) {
    const Price price{
        .resources = {{WorldResourceType::Food, row.number("food")}, {WorldResourceType::Wood, row.number("wood")}}};
    constexpr int kFaster = 3057, kFasterOnExpedition = 898;
    const HostRef common = HostRef::named("CCCommonUtilsForLua");
    // Both effects are percentages that add up. Without any, the time is passed with 100 and 100
    // and stays as it is; with 25 in all it is passed with 100 and 125.
    const double speed = common.call<double>("getEffectValueByNum", kFaster) +
                         common.call<double>("getEffectValueByNum", kFasterOnExpedition);
    const Dictionary reply =
        host.queues().start(TYPE_SCIENCE, portion(row.number("time"), 100, 100 + speed), {{"itemId", science}}, price);
    // An empty code means that the queue has started. Otherwise the code is itself the key of the
    // text to show, and the popup stays open.
    const std::string refused = reply.text("errorCode");
    if (refused.empty()) host.popups().removeTop();
    host.hint(host.text(refused.empty() ? "host_research_begins" : refused));
}

std::string costOf(LocalHost& host, const Dictionary& row) {
    return CC_CMDITOA(row.integer64("food")) + " " + host.text("resource_food") + ", " +
           CC_CMDITOA(row.integer64("wood")) + " " + host.text("resource_wood");
}

/// What it brings, how long it takes and what it costs stand in the question.
void askToBegin(LocalHost& host, const std::string& science, const Dictionary& row) {
    const std::string effect = row.text("effect");
    const std::string time =
        HostRef::named("CCCommonUtilsForLua").call<std::string>("timeLeftToCountDown", row.integer("time"));
    // The answer comes after this function has returned, so the callback keeps its own copies of
    // the id and the row. Nothing is paid before it runs.
    host.dialogs().show({.title = host.text(row.text("name")),
                         .text = host.text("host_research_brings_" + (effect.empty() ? "skill" : effect)),
                         .detail = time + "\n" + costOf(host, row),
                         .yesTitle = host.text("host_research"),
                         .cancel = true,
                         .yes = callback(std::function<void()>([&host, science, row] { begin(host, science, row); }))});
}

void teachLord(LocalHost& host, const std::string& skill) {
    // The skills already known are read first and written back with the new one, so teaching one
    // does not lose the others.
    Dictionary lord = Lord::of(host)->data, known = lord.dictionary("researched");
    known.set(skill, 1);
    lord.set("researched", known);
}

/// The research's effect grows by one, and so does what hangs on it.
void learn(LocalHost& host, const std::string& science) {
    const std::string effect = host.configuration().field(science, "effect");
    Dictionary known = levels(host),
               effects = host.object("CCCommonUtilsForLua")->data.dictionary("getEffectValueByNum");
    // The level is set to 1, not raised, which is enough for `isDone`. It is set before the deed
    // is told, so whoever hears of it finds the research done.
    known.set(science, 1);
    // A research may have an effect, a skill, both or neither; empty fields are skipped. An effect
    // that stood at 2 becomes 3.
    if (!effect.empty()) effects.set(effect, effects.number(effect) + 1);
    if (const std::string skill = host.configuration().field(science, "skill"); !skill.empty()) teachLord(host, skill);
    host.deeds().tell({Did::Researched, science});
    host.hint(host.text(host.configuration().field(science, "name")) + ": " + host.text("host_research_done"));
}

// Also what `openResearch` gets when the screen names no `type`.
constexpr int kEveryTab = 0;
/// Lists a tab's researches, rows of the configuration group `science`, with one in view.
void openResearch(LocalHost& host, int tab, const std::string& science) {
    // The rows are built inside the function, not ahead of it, so their states are those of the
    // moment when it runs.
    HostList::open(
        host, host.text("host_research"),
        [&host, tab] {
            std::vector<HostListRow> rows;
            // The talents are not a research, so they appear only in the full list. Their button
            // has a text, which keeps them at the top when the rows are parted below.
            if (tab == kEveryTab) {
                rows.push_back({"talents", "icon_lord_king.png", host.text("talent_title"),
                                host.text("host_research_talents"), host.text("118006"), [&host] {
                                    host.closeAll();
                                    host.fireEvent("open_GeneralSkillListPopUpView", Dictionary());
                                }});
            }
            for (const auto& [id, row] : host.configuration().rows("science")) {
                if (tab != kEveryTab && row.integer("tab") != tab) continue;
                const std::string needs = row.text("needs");
                // The order of the tests matters: done comes before running, and running before
                // waiting for another research. The empty text that is left means that it can
                // begin.
                const char* state = isDone(host, id)                         ? "host_research_done"
                                    : isStudied(host, id)                    ? "host_research_runs"
                                    : !needs.empty() && !isDone(host, needs) ? "host_research_later"
                                                                             : "";
                // This also decides where the row stands in the full list: a row that cannot begin
                // gets an empty button, and the partition below goes by that.
                const bool canBegin = *state == '\0';
                rows.push_back({id, row.text("icon") + ".png", host.text(row.text("name")),
                                canBegin ? costOf(host, row) : host.text(state),
                                canBegin ? host.text("host_research") : "",
                                [&host, id, row] { askToBegin(host, id, row); }});
            }
            // A tab keeps its order; among all of them, what can begin comes first.
            if (tab == kEveryTab)
                std::stable_partition(rows.begin(), rows.end(),
                                      [](const HostListRow& row) { return !row.button.empty(); });
            return rows;
        },
        science);
}

void addResearch(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.object("LuaController")->order("openResearch", [&host](const Dictionary& screen) {
        // If the screen names both, `needScience` decides which row comes into view.
        const char* science = screen.has("needScience") ? "needScience" : "scienceId";
        openResearch(host, screen.integer("type", kEveryTab), screen.text(science));
    });
    // `begin` put the `itemId` into the queue. A science queue without it could not be matched to
    // a research here.
    host.queues().whenDone(TYPE_SCIENCE, [&host](const Dictionary& queue) { learn(host, queue.text("itemId")); });
}

const LocalPart part(addResearch);

}  // namespace
