// `ActivityController`: the running events in display order, as records of `activities`; and what else lives by records
// alone: bosses, mails, dragons.
#include <algorithm>
#include <cmath>

#include "host/ActivityStage.h"
#include "host/Notifications.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/PopupStack.h"
#include "local/server/GameServer.h"

namespace {

/// A running event. It shares its data with the record that describes it.
class ActivityEvent : public LocalObject {
public:
    ActivityEvent(LocalHost& host, Dictionary record) : LocalObject("ActivityEventObj") {
        // The record is the whole state of the object; the answers below read `data` when they are
        // asked, so they follow changes to it.
        data = std::move(record);
        // Told by its times, unless the record tells it.
        offer("getCurActivityStageAndLeftTime", [this, &host] {
            if (data.has("getCurActivityStageAndLeftTime")) return data.array("getCurActivityStageAndLeftTime");
            // With startTime 1000 and endTime 1600, a clock of 900 gives Preparing with 100 left,
            // 1200 gives Running with 400, and 2000 still gives Running, with 0 left, because the
            // rest is held at zero.
            const double now = host.worldTime(), start = data.number("startTime"), end = data.number("endTime");
            if (now < start) return Array{ActivityStage_Preparing, start - now};
            return Array{ActivityStage_Running, std::max(0.0, end - now)};
        });
        for (const char* look : {"getGameTickStr", "getDyResName", "getAdFrame", "getIconFrame"}) {
            // The record holds the answer under the method's own name. The capture makes a string
            // from the loop's pointer, which `data` is then searched with.
            offer(look, [this, look = std::string(look)] { return data[look]; });
        }
        order("requestActivityDetail", [] {});
    }

    // Properties come from the record alone, without the lookup of the base class.
    Value getProperty(std::string_view name) override { return data[name]; }
};

// Keeps no list of its own: questions about events go through `events()` again, so a change to the
// records shows at the next call.
class Activities : public LocalObject {
public:
    explicit Activities(LocalHost& host) : LocalObject("ActivityController"), host_(host) {
        // Builds a new object at each call, so two answers for one id are different objects over
        // the same record. An id that no record has gives an empty value.
        offer("getActObj", [this](const Value& id) -> Value {
            for (const Dictionary& event : events()) {
                if (event.text("id") == id.text()) return std::make_shared<ActivityEvent>(host_, event);
            }
            return {};
        });
        // The three lists have the same content: the ids in the order that `events()` gives.
        for (const char* list : {"getSortedActivityIds", "getAllActivityIds", "getSortedActivityPageIds"}) {
            offer(list, [this] {
                Array ids;
                for (const Dictionary& event : events()) ids.add(event.text("id"));
                return ids;
            });
        }
        offer("checkIsToday", [this](double time) {
            constexpr double kDay = 86400;
            // Compares whole days since the clock's zero, not a span of 24 hours: 86399 lies in
            // day 0 and 86400 in day 1, though they are one second apart.
            return std::floor(time / kDay) == std::floor(host_.worldTime() / kDay);
        });
        if (host_.hasSampleData()) {
            // The hunt's progress comes as a push of its own.
            host_.server().handle("trigger.activity", [this](const Dictionary& params) {
                constexpr int kHunt = 49;
                // The push needs both a `hunt` record and the hunt's type; otherwise the trigger
                // gets just its type back. The record is captured by value because the handler's
                // local is gone when the later call runs.
                if (const Value hunt = data["hunt"]; hunt && params.integer("type") == kHunt) {
                    host_.answerLater([this, hunt] { host_.push("push.server.action", Dictionary{{"type", 10}, {"params", hunt}}); });
                }
                return Dictionary{{"type", params["type"]}};
            });
        }
        order("shouActUIById", [this](const Value& id) { show(id); });
        order("openActivityView", [this] { showHostScreen(host_, "ActivityCenterView"); });
        order("startGetWorldBossTime", [this](int boss) {
            host_.answerLater([this, boss] { host_.postNotification(MSG_WORLD_BOSS_TIME_GET, boss); });
        });
    }

private:
    /// The feature layer opens its own events, by their page or by the page that all share; the rest are the host's.
    void show(const Value& id) {
        // Firing an event tells nothing about whether anyone took it, so a changed number of
        // popups is the sign. A listener therefore has to open its popup within the call, or the
        // next opener and the host's screen follow as well.
        const int before = host_.popups().count();
        for (const char* opener : {"open_ActivityUI", "open_ActivityView"}) {
            host_.fireEvent(opener, Dictionary{{"id", id.text()}});
            if (host_.popups().count() != before) return;
        }
        const auto running = events();
        const auto event = std::find_if(running.begin(), running.end(), [&](const Dictionary& e) { return e.text("id") == id.text(); });
        // An event that is not in the records, or whose name gives no text, ends up as "EventView"
        // below.
        const std::string name = event == running.end() ? "" : host_.text(event->text("name"));
        showHostScreen(host_, name.empty() ? "EventView" : name);
    }

    /// Written as a list, or by id.
    std::vector<Dictionary> events() const {
        std::vector<Dictionary> result;
        // Both forms are tried in turn: entries of a list keep their order, and records by id
        // follow in the order of the dictionary.
        const Value activities = data["activities"];
        for (const Value& event : activities.array()) result.push_back(event.dictionary());
        for (const auto& [id, record] : activities.dictionary()) {
            Dictionary event = record.dictionary();
            // Callers compare and list by `id`, so a record that is known just by its key needs it
            // filled in.
            if (!event.has("id")) event.set("id", id);
            result.push_back(event);
        }
        return result;
    }

    LocalHost& host_;
};

}  // namespace

void addActivities(LocalHost& host) {
    host.add(std::make_shared<Activities>(host));
    host.add(std::make_shared<LocalObject>("WorldBossController"));

    // Any name of a dragon is free.
    auto dragons = std::make_shared<LocalObject>("DragonController");
    dragons->order("checkDragonNickName", [&host](const std::string& name) {
        // The name is copied into the later call, since the reference ends with this one.
        host.answerLater([&host, name] {
            host.postNotification(MSG_NICKNAME_CHECKED, Dictionary{{"nickName", name}, {"exist", 0}});
        });
    });
    dragons->order("dragonChangeNickName", [&host](const Value& dragon, const std::string& name) {
        // Answers with the same dragon and name that came in; no record is changed here.
        host.answerLater([&host, dragon, name] {
            host.postNotification(MSG_NICKNAME_CHANGED, Dictionary{{"uuid", dragon}, {"nickName", name}});
        });
    });
    host.add(dragons);
}
