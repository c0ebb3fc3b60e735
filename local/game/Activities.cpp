// `ActivityController`: the running events in display order, as records of `activities`; and what else lives by records
// alone: bosses, mails.
#include <algorithm>
#include <map>
#include <set>

#include "host/ActivityController.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/Tables.h"

namespace {

/// The host's part of a running event. It shares its data with the record that describes it.
class ActivityEvent : public LocalObject {
public:
    // Takes the record as a handle, not as a copy: what later changes in the event's record is
    // seen here at once. Without a record the object starts empty and waits for `parse`.
    explicit ActivityEvent(LocalHost& host, Dictionary record = {}) : LocalObject("ActivityEventObj"), host_(host) {
        data = std::move(record);
        // Lets go of the former record and shares the given one from now on.
        offer("parse", [this](const Dictionary& params) { data = params; });
        // An event that says nothing about countries is valid in all of them.
        offer("isCountryValid", [this] { return !data.has("isCountryValid") || data.boolean("isCountryValid"); });
        // Read as a property, so the level may also come from the configuration.
        offer("getcastle_level", [this] { return getProperty("castle_level").integer(); });
        offer("getmerge", [this] { return data.boolean("getmerge"); });
        offer("getCurActivityStageAndLeftTime", [this] {
            const auto [stage, left] = now();
            return Dictionary{{"curStage", stage}, {"curStageLeftTime", left}};
        });
        offer("getGameTickStr", [this]() -> std::string {
            const auto [stage, left] = now();
            // This stage is what now() gives after the end, with -1 as time left. It has to be
            // asked first, or the next line would take it for an event without dates.
            if (stage == ActivityStage_Preparing) return host_.text("105800");
            if (left < 0) return host_.text("105830");
            const Value time = HostRef::named("LuaController").call("getSECLang", left);
            // The same time left counts to the end of a running event and to the start of a coming
            // one; the text says which.
            return host_.text(stage == ActivityStage_Running ? "105805" : "105804", time);
        });
        order("requestActivityDetail", [] {});
    }

    /// What its record leaves out stands in its row of the configuration. Names arrive as texts, ready to be shown.
    Value getProperty(std::string_view name) override {
        const auto fixed = [&] { return host_.configuration().field(data.text("id"), name); };
        // The record's own name goes before the configured one, and either is looked up as a text.
        // Other properties are given as they stand.
        if (name == "name" || name == "desc") return host_.text(data.text(name, fixed()));
        if (data.has(name)) return data[name];
        const std::string field = fixed();
        // An empty field counts as not there, so the caller gets an empty value instead of an
        // empty string.
        return field.empty() ? Value() : Value(field);
    }

private:
    // The stage and the seconds until it changes, or -1 if there is nothing to count. With a start
    // of 100 and an end of 200, the time 50 is coming with 50 left, 100 is running with 100 left,
    // and 200 is over. An event with neither date runs without end.
    std::pair<ActivityStage, double> now() const {
        const double now = host_.worldTime(), start = data.number("startTime"), end = data.number("endTime");
        if (start == 0 && end == 0) return {ActivityStage_Running, -1};
        if (now < start) return {ActivityStage_Comming, start - now};
        if (now < end) return {ActivityStage_Running, end - now};
        return {ActivityStage_Preparing, -1};
    }

    LocalHost& host_;
};

// The events are read from `data` on each request, through events(), which drops doubles and those
// long over. For each record objectOf() makes one object, the feature layer's or an ActivityEvent,
// and keeps it in `objects_` until the events are told anew. show() tries the openers of the
// feature layer before it falls back to a host screen.
class Activities : public LocalObject {
public:
    explicit Activities(LocalHost& host) : LocalObject("ActivityController"), host_(host) {
        // Ids are compared as text, so a number and a string find the same event. One that is
        // unknown or has left the lists gives an empty value.
        offer("getActObj", [this](const Value& id) -> Value {
            for (const Dictionary& event : events()) {
                if (event.text("id") == id.text()) return objectOf(event);
            }
            return {};
        });
        // The server tells the events anew at each login.
        offer("createActivities", [this] {
            // Objects are kept by the record they were made from, so those of the former records
            // have to go before new ones are made.
            objects_.clear();
            for (const Dictionary& event : events()) objectOf(event);
        });
        // The server has told an event anew.
        offer("renewActivity", [this](const std::string& id) {
            // Drops what was made for this id, whichever record it came from; the loop then makes
            // the object from the present one.
            std::erase_if(objects_, [&](const auto& each) { return each.first.text("id") == id; });
            for (const Dictionary& event : events()) {
                if (event.text("id") == id) objectOf(event);
            }
        });
        order("setFortressStage", [this](int stage) { data.set("fortressStage", stage); });
        order("getActivityDetailInfo", [this] {
            for (const Dictionary& event : events()) HostRef(objectOf(event)).call("requestActivityDetail");
        });
        order("shouActUIById", [this](const Value& id) { show(id.text()); });
        offer("getSortedActivityPageIds", [this] {
            Array ids;
            // The pages keep the order in which they were told, and go by the same rule as
            // events().
            for (const Dictionary& page : data.array("activityPages").records()) {
                if (!isGone(page)) ids.add(page["id"]);
            }
            return ids;
        });
        offer("getActPageInfo", &Activities::pageInfo);
        // Both names answer with the same list, in the order of events().
        for (const char* list : {"getSortedActivityIds", "getAllActivityIds"}) {
            offer(list, [this] {
                Array ids;
                for (const Dictionary& event : events()) ids.add(event.text("id"));
                return ids;
            });
        }
        // Compares whole days as the player's record counts them, not the span of time between.
        offer("checkIsToday", [this](double time) { return host_.player().dayOf(time) == host_.player().day(); });
        if (host_.hasSampleData()) {
            host_.server().handle("trigger.activity", [this](const Dictionary& params) -> Value {
                constexpr int kExchange = 44;
                // An exchange is passed on to its own command, whose answer goes back unchanged.
                // The other types get their type back, and report() adds what has to follow.
                if (params.integer("type") == kExchange) return host_.server().ask("pieces.exchange", params);
                report(params);
                return Dictionary{{"type", params["type"]}};
            });
        }
        // The popups after a login that are the host's own.
        order("showEnterViewByType", [this](const std::string& popup) {
            // If the sale shows itself, nothing more is opened. Otherwise this popup gets the gift
            // view, and any other name the view of the port.
            if (popup == "gift_pop" && HostRef::named("LiBaoController").call<bool>("showSale")) return;
            if (popup == "gift_pop") host_.fireEvent("showLiBaoView", {}, "showExchangePopup");
            else HostRef::named("LuaController").call("openPopViewInLua", Dictionary{{"name", "PortActView"}});
        });
        offer("createEquipIcon", [](const NodePtr& node, const std::string& id, double size) {
            // The one size serves as width and height.
            HostRef::named("CCCommonUtilsForLua").call("createGoodsIcon", id, node, Array{size, size});
        });
        order("showRandomActPop", [this] {
            std::vector<std::string> running;
            for (const Dictionary& event : events()) {
                if (ActivityObj(objectOf(event)).isRunning()) running.push_back(event.text("id"));
            }
            // The world time picks the event: with four running, 1003 leaves a remainder of 3 and
            // shows the last of them. The check for none also keeps the division from being by
            // zero.
            if (!running.empty()) show(running[static_cast<std::size_t>(host_.worldTime()) % running.size()]);
        });
        // Beds that the expedition's last battle adds, as long as it lasts.
        offer("isInNewThroneBattle", [this] {
            const bool isFought = asked("isInNewThroneBattle").boolean();
            // Takes the beds back as soon as somebody asks after the battle is over.
            if (!isFought) HostRef::named("WorldController").set("dragonPlayoffHospitalAddition", 0);
            return isFought;
        });
        offer("getHealEff", [this] { return asked("getHealEff").number(); });
        order("openActivityView", [this] { host_.fireEvent("open_ActivityListView"); });
        order("startGetWorldBossTime", [this](int boss) {
            host_.answerLater([this, boss] { host_.postNotification(MSG_WORLD_BOSS_TIME_GET, boss); });
        });
    }

private:
    /// What the feature layer says of its own events.
    Value asked(const char* question) {
        const Dictionary answer;
        host_.fireEvent(question, answer);
        return answer["ret"];
    }

    /// The hunt's progress and the state of the shares come as pushes of their own.
    void report(const Dictionary& params) {
        constexpr int kShared = 47, kHunt = 49, kRecall = 50, kWeiBo = 51, kWeiXin = 52;
        const int type = params.integer("type");
        // Pushes through answerLater(), so that the answer to the request does not have to wait
        // for it. The state is captured by value, as the caller's is gone by then.
        const auto tell = [this](int action, const Value& state) {
            host_.answerLater([this, action, state] {
                host_.push("push.server.action", Dictionary{{"type", action}, {"params", state}});
            });
        };
        if (type == kHunt && data.has("hunt")) tell(10, data["hunt"]);
        // A share with the action "recall" blocks kind 50 for a day, any other action kind 51.
        if (type == kShared)
            nextShare_[params.text("action") == "recall" ? kRecall : kRecall + 1] = host_.worldTime() + SEC_OF_DAY;
        // State 1 means that the player may share, 0 that he has to wait. After a share at world
        // time 1000, the next is due at 87400, told as 87400000 milliseconds.
        const auto tellShare = [&](int share) {
            const double next = nextShare_[share];
            tell(11,
                 Dictionary{{"type", share}, {"state", next > host_.worldTime() ? 0 : 1}, {"endTime", next * 1000}});
        };
        if (type == kRecall || type == kWeiBo) tellShare(type);
        // Its page never asks for this one by itself.
        if (type == kWeiBo) tellShare(kWeiXin);
    }

    // The keys are named like the getters of a page. Texts come from the configuration, the end
    // from the told page; without such a page it stays 0.
    Value pageInfo(const std::string& id) {
        const auto field = [&](std::string_view name) { return host_.configuration().field(id, name); };
        const std::string picture = field("Advertise_pic");
        Dictionary info{{"getName", host_.text(field("name"))},
                        {"getDesc", host_.text(field("desc"))},
                        {"getEndTime", 0},
                        {"getCallActivityId", field("call_activity")},
                        {"getCallActivityObj", call("getActObj", std::array{Value(field("call_activity"))})},
                        {"getAdFrame", picture.empty() ? picture : picture + ".png"}};
        for (const Dictionary& page : data.array("activityPages").records()) {
            if (page.text("id") == id) info.set("getEndTime", page["endTime"]);
        }
        return info;
    }

    /// The feature layer's object for events that it works out itself, the host's own for the others.
    Value objectOf(const Dictionary& event) {
        const auto known =
            std::find_if(objects_.begin(), objects_.end(), [&](const auto& each) { return each.first.is(event); });
        if (known != objects_.end()) return known->second;
        // While it is being made, the event is not there yet.
        objects_.emplace_back(event, Value());
        Dictionary question{{"params", event}};
        // The feature layer answers by putting `obj` into the question. If it does not, the event
        // gets an object of the host.
        host_.fireEvent("createActLuaObj", question);
        Value object = question.has("obj") ? question["obj"] : Value(std::make_shared<ActivityEvent>(host_, event));
        // Searches again instead of keeping a reference, because the listener may have added
        // entries and so moved the whole vector. If the entry was dropped meanwhile, the object is
        // still returned but not kept.
        for (auto& [record, kept] : objects_) {
            if (record.is(event)) kept = object;
        }
        return object;
    }

    /// The feature layer opens its own events, by their page or by the page that all share; the rest are the host's.
    void show(const std::string& id) {
        constexpr std::string_view kGroup = "35", kTreasures = "57", kPainting = "58", kFetchedFirst = "57160",
                                   kSevenOffers = "57204";
        // An event that may not be opened gives a hint and nothing else.
        if (refusalAfter(host_, id)) return host_.hint(host_.text("host_event_over"));
        // The openers do not say whether they did anything. A changed number of popups is the sign
        // that one of them has.
        const int before = host_.popups().count();
        const std::string type = host_.configuration().field(id, "type");
        if (type == kTreasures) return host_.fireEvent("OpenCollectTreasureView");
        if (id == kSevenOffers) return host_.fireEvent("open_SevenDayPayView");
        if (type == kPainting) return host_.fireEvent("OpenPuzzleActivityView");
        // Tried in this order until one opens something; the type decides which comes first.
        for (const char* opener : {type == kGroup ? "open_GroupActivityView" : "open_ActivityUI",
                                   "open_ActivityViewPlus", "open_ActivityView"}) {
            // Without sample data none of these is fired, and the host's own screen is shown at
            // once.
            if (!host_.hasSampleData()) break;
            host_.fireEvent(opener, Dictionary{{"id", id}});
            // For this one id the first opener is enough, even if no popup is there yet: trying
            // the others would open a second view.
            if (host_.popups().count() != before || id == kFetchedFirst) return;
        }
        const std::string name =
            HostRef::named("ActivityController").call<HostRef>("getActObj", id).get<std::string>("name");
        // The screen is chosen by the event's name as shown, with a common one for events that
        // have none.
        showHostScreen(host_, name.empty() ? "EventView" : name);
    }

    /// Written as a list, or by id.
    std::vector<Dictionary> events() const {
        std::vector<Dictionary> result;
        const Value activities = data["activities"];
        // Several features may know an event: the first one tells it.
        std::set<std::string> known;
        for (const Dictionary& event : activities.array().records()) {
            // insert() reports whether the id is new, so the later records with the same id are
            // skipped.
            if (known.insert(event.text("id")).second) result.push_back(event);
        }
        for (auto [id, event] : activities.dictionary().records()) {
            // The id is written into the shared record, so the objects made from it find their row
            // in the configuration.
            if (!event.has("id")) event.set("id", id);
            result.push_back(event);
        }
        // Goes last, over both forms of the list.
        std::erase_if(result, [this](const Dictionary& event) { return isGone(event); });
        return result;
    }
    /// What is over stays for a day, and then leaves the lists.
    bool isGone(const Dictionary& event) const {
        const double end = event.number("endTime");
        // An event that ended at 1000 leaves at 87400. One without an end never does.
        return end > 0 && end + SEC_OF_DAY <= host_.worldTime();
    }

    LocalHost& host_;
    // Pairs of record and object, in the order of their making. Searched from the front, as
    // records are compared by identity and have no order.
    std::vector<std::pair<Dictionary, Value>> objects_;
    /// When the player may share again, by the kind of share.
    std::map<int, double> nextShare_;
};

}  // namespace

static void addActivities(LocalHost& host) {
    host.add(std::make_shared<Activities>(host));
    auto events = std::make_shared<LocalObject>("ActivityEventObjForLua");
    // Gives an object without a record, for the feature layer to fill through `parse`.
    events->offer("create", [&host] { return std::make_shared<ActivityEvent>(host); });
    host.add(events);
    // Has no methods of its own, so that whatever is read from it comes from its records.
    host.add(std::make_shared<LocalObject>("WorldBossController"));
}

static const LocalPart part(addActivities);
