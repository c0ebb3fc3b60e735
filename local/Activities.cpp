// `ActivityController`: the running events in display order, as records of `activities`, and the world bosses.
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

class Activities : public LocalObject {
public:
    explicit Activities(LocalHost& host) : LocalObject("ActivityController"), host_(host) {
        offer("getActObj", [this](const Value& id) -> Value {
            for (const Dictionary& event : events()) {
                if (event.text("id") == id.text()) return event;
            }
            return {};
        });
        for (const char* list : {"getSortedActivityIds", "getAllActivityIds", "getSortedActivityPageIds"}) {
            offer(list, [this] {
                Array ids;
                for (const Dictionary& event : events()) ids.add(event.text("id"));
                return ids;
            });
        }
        order("startGetWorldBossTime", [this](int boss) {
            constexpr float kDelay = 0.3f;
            host_.later(kDelay, [this, boss] { host_.postNotification("MSG_WORLD_BOSS_TIME_GET", boss); });
        });
    }

private:
    /// Written as a list, or by id.
    std::vector<Dictionary> events() const {
        std::vector<Dictionary> result;
        const Value activities = data["activities"];
        for (const Value& event : activities.array()) result.push_back(event.dictionary());
        for (const auto& [id, record] : activities.dictionary()) {
            Dictionary event = record.dictionary();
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
}
