// `GlobalData`: the player, resources, clocks and reward definitions.
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

class PlayerData : public LocalObject {
public:
    explicit PlayerData(LocalHost& host) : LocalObject("GlobalData"), host_(host) {
        for (const char* record : {"playerInfo", "resourceInfo"}) data.set(record, Dictionary());
        offer("getPlayerInfo", [this] { return data["playerInfo"]; });
        // The clocks run alike here; a session may set each by its name.
        offer("getWorldTime", [this] { return host_.worldTime(); });
        offer("getTimeStamp", [this] { return host_.worldTime(); });
        offer("changeTime", [](double seconds) { return seconds; });
        offer("renewTime", [](double milliseconds) { return milliseconds; });
        offer("toTable", [this](const std::string& name) { return Dictionary{{name, data[name]}}; });

        offer("getCachedRewardData", [this](const std::string& id) { return cached()[id].array(); });
        order("requestRewardData", [this](const Value& id) { request(id.text()); });
        order("checkAndRequestRewardData", [this](const Value& id) {
            if (!cached().has(id.text())) request(id.text());
        });
    }

private:
    Dictionary cached() {
        if (!data["cachedRewardData"].isDictionary()) data.set("cachedRewardData", Dictionary());
        return data.dictionary("cachedRewardData");
    }

    /// A definition that the server knows arrives a moment later.
    void request(const std::string& id) {
        constexpr float kDelay = 0.3f;
        host_.later(kDelay, [this, id, alive = ref(this)] {
            const Value* definition = data.dictionary("serverRewardData").find(id);
            if (definition) cached().set(id, *definition);
            if (cached().has(id)) host_.postNotification("MSG_GET_REWARD_DETAIL_BACK", id);
        });
    }

    LocalHost& host_;
};

}  // namespace

void addPlayerData(LocalHost& host) { host.add(std::make_shared<PlayerData>(host)); }
