/*
 * Prepares the art of the figures, caches their animation frames and keeps the rewards that wait
 * in boxes. Rewards are asked for once the left city is open; the reply replaces the whole list
 * and a notification tells of it. Opening a box sends the reward's server id, and the reply to
 * that removes the reward, announces the box's number and shows what was won.
 */
#include "game/ImperialScene/NpcController.h"

#include "CommonLib/Display.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/DynamicResourceController2.h"

namespace {

class GetNpcRwdCmd : public StrictCommand {
public:
    GetNpcRwdCmd() : StrictCommand("branchcity.enter") {}

private:
    void onReply(const Dictionary& params) override { citizens().onGetNewRwdData(params); }
    /// Nobody asked for the boxes: the city does without them.
    void errorCallBack(const Dictionary&) override {}
};

class OpenRwdCmd : public StrictCommand {
public:
    explicit OpenRwdCmd(int id) : StrictCommand("branchcity.takereward") { putParam("id", id); }

private:
    // A box leaves the list only here, when the reply is in, not when it is tapped.
    void onReply(const Dictionary& params) override { citizens().onReceiveRwd(params); }
};

}  // namespace

void NpcController::initNpcDyResource() {
    struct Pack {
        const char* row;
        const char* name;
    };
    constexpr Pack packs[] = {
        {"511002", "Npc_Citizen_face"}, {"511001", "Npc_Worker_face"}, {"511000", "Npc_Head_face"}};
    // The digest of a pack differs by platform, so each row has a field for either.
    const char* digestField = CCCommonUtilsForLua::isIOS() ? "md5" : "androidmd5";
    for (const Pack& pack : packs) {
        DynamicResourceController2::initAvatarResource(pack.name, fieldOf(pack.row, digestField));
    }
}

const NpcFrames& NpcController::getCachedNpcFrames(std::string_view npctypename, int direction, std::string_view key,
                                                   int framecnt, int firstframerepeatcnt) {
    // The two counts are not part of the key. An empty list is cached as well, so pictures that
    // were missing at the first call are not looked for again.
    const auto [entry, isNew] = cachedFrames_.try_emplace({std::string(npctypename), direction, std::string(key)});
    NpcFrames& frames = entry->second;
    if (!isNew) return frames;
    // For "a", 2 and "b" the pictures are a_b_2_0.png, a_b_2_1.png and so on. Those that don't
    // load are left out.
    const std::string name = std::string(npctypename) + "_" + std::string(key) + "_" + std::to_string(direction) + "_";
    for (int i = 0; i < framecnt; ++i) {
        if (auto frame = CCLoadSprite::loadResource(name + std::to_string(i) + ".png"))
            frames.push_back(std::move(frame));
    }
    if (!frames.empty() && firstframerepeatcnt > 0) {
        // A copy, because insert must not be given a reference to an element of the vector it
        // changes. Four frames and a count of 3 make a list of seven.
        const SpriteFramePtr first = frames.front();
        frames.insert(frames.end(), static_cast<std::size_t>(firstframerepeatcnt), first);
    }
    return frames;
}

void NpcController::getNpcRwd() {
    if (cityParts().isLeftSceneOpened()) std::make_shared<GetNpcRwdCmd>()->send();
}

// Turns the number of the box into the id by which the server knows the reward. True means only
// that the request was sent.
bool NpcController::receiveRwd(int rwdIdx) {
    const auto* reward = findIn(rwds_, rwdIdx);
    if (!reward || !reward->has("id")) return false;
    std::make_shared<OpenRwdCmd>(reward->integer("id"))->send();
    return true;
}

void NpcController::onGetNewRwdData(const Dictionary& reply) {
    rwds_.clear();
    int index = 0;
    for (const Dictionary& reward : reply.array("rewardarray").records()) rwds_[++index] = reward;
    CCSafeNotificationCenter::postNotification(kChestsChanged);
}

void NpcController::onReceiveRwd(const Dictionary& reply) {
    // Boxes count from 1, so 0 in the notification means that no waiting reward had this id.
    int opened = 0;
    for (auto reward = rwds_.begin(); reward != rwds_.end();) {
        if (!reward->second.has("id") || reward->second.number("id") != reply.integer("id")) {
            ++reward;
            continue;
        }
        opened = reward->first;
        reward = rwds_.erase(reward);
    }
    CCSafeNotificationCenter::postNotification(kChestOpened, opened);
    flyInRewards(reply.array("rewardarray"));
}
