/*
 * Creates the objects of announced events and opens the screens of running ones.
 * createActObjByParams goes from the event's id to its configured type and from there to a
 * registered maker. openActUI first checks that the event is running, then looks for an opener
 * registered by the event's owner, and falls back on the table of pages. An id found in neither
 * opens nothing.
 */
#include "game/controller/ActivityController.h"

#include <algorithm>
#include <map>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

std::shared_ptr<ActivityEventObjForLua> ActivityController::createActObjByParams(const Dictionary& params) {
    const std::string id = params.text("id");
    if (id.empty()) return nullptr;
    const auto make = activityTypes::find(Value(fieldOf(id, "type")).integer());
    if (!make) return nullptr;
    auto object = make();
    // init has to read the parameters before it can judge them, so the object is made first and
    // dropped when it is refused.
    return object->init(params) ? object : nullptr;
}

void ActivityController::shouActUIById(const ItemId& id) {
    postEventLog("LogActivityEntrance", {{"actId", id}, {"pos", 1}});
    host::ActivityController::shouActUIById(id);
}

namespace {

struct Page {
    std::string_view activity;
    std::string_view screen;
    Shown shown = Shown::Full;
    /// The screen is built for the event's id.
    bool takesId = false;
    /// What the player is told when it can't be built.
    std::string_view refusal = {};
    // Reaches openFull alone; a page shown as a dialog ignores it.
    std::optional<bool> needLayout = {};
};
constexpr Page kPages[] = {
    {"57153", "GoldBoxView", Shown::Full, true, "170035"},
    {"57159", "ConsumeActivityView", Shown::Dialog, false, "170035"},
    {"57133", "activityView"},
    {"57161", "Activity_GoldCoinCarnival", Shown::Dialog, true},
    {"57186", "GoldGroupBuyView"},
    {"57188", "RechargeContinuousView"},
    {"57189", "FestivalStoreView"},
    {"57190", "OneRechargeView"},
    {"57193", "CrossThroneEntryView"},
    {"57192", "Anniversary3view"},
    {"57195", "ResExchangeResView", Shown::Full, false, {}, false},
    {"57199", "LibaoCommonActivityView"},
    {"57200", "OnePurchaseActivity"},
};

// The map is built on the first call, so openers that register while the globals of other files
// are being set up find it ready.
std::map<std::string_view, void (*)()>& openers() {
    static std::map<std::string_view, void (*)()> openers;
    return openers;
}

}  // namespace

// The map keeps a view of the id, so the text must outlive it, as a literal does. A second opener
// for the same id replaces the first.
ActivityOpener::ActivityOpener(std::string_view activityId, void (*open)()) { openers()[activityId] = open; }

void ActivityController::openActUI(const std::string& id) {
    if (!isActivityOpen(id)) return;
    if (const auto* opener = findIn(openers(), id)) return (*opener)();
    const auto page = std::ranges::find(kPages, id, &Page::activity);
    if (page == std::end(kPages)) return;
    const Args arguments = page->takesId ? Args{id} : Args();
    const NodePtr screen = page->shown == Shown::Dialog
                               ? openDialog(page->screen, arguments)
                               : openFull(page->screen, arguments, {.needLayout = page->needLayout});
    if (!screen && !page->refusal.empty()) CCCommonUtilsForLua::flyHint(getLang(page->refusal));
}
