// The feature's own requests for alliance treasures. What the player has lies with the host's object of the same name.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// The player did something with a treasure, and the host was asked for what there is now.
constexpr Notification MSG_TREASURES_CHANGED{"msg_alliance_treasures_change"};

namespace alliance {
/// What the configuration says about a treasure.
struct AllianceDailyQuestInfo {
    explicit AllianceDailyQuestInfo(const Dictionary& data) { update(data); }
    void update(const Dictionary& data);

    std::string id;
    /// Text id.
    std::string nameId;
    std::string name;
    std::string color;
    std::string description;
};

class AllianceDailyController : public Controller<AllianceDailyController> {
public:
    // What a player does with a treasure.
    static void publish(const std::string& uid) { ask("al.task.publish", uid); }
    static void help(const std::string& uid) { ask("al.task.help", uid); }
    static void speedUp(const std::string& uid) { ask("al.task.speedup", uid); }
    static void claim(const std::string& uid) { ask("al.task.reward", uid); }
    static void claimAll() { ask("al.task.reward", ""); }
    /// Another batch to publish from.
    static void refreshBatch() { ask("al.task.refresh", "", {.about = "batch of treasures"}); }

    static void getAllianceDailyInfo();
    /// Replies are the host's to read.
    void getDataInfoBack(const Dictionary&) {}

private:
    static void ask(const char* command, const std::string& uid, const Sending& sending = {});
};

class AllianceDailyGetInfo : public LuaCommandBase {
public:
    static constexpr char kPublished[] = "al.task.get.published";
    static constexpr char kAvailable[] = "al.task.get.available";

    explicit AllianceDailyGetInfo(const char* command = kAvailable) : LuaCommandBase(command) {}

private:
    void onReply(const Dictionary& params) override { AllianceDailyController::getInstance().getDataInfoBack(params); }
};

inline void AllianceDailyController::getAllianceDailyInfo() { std::make_shared<AllianceDailyGetInfo>()->send(); }

}  // namespace alliance
