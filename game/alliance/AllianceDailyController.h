// The feature's own requests for alliance treasures. What the player has lies with the host's object of the same name.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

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
    void getAllianceDailyInfo();
    /// Replies are the host's to read.
    void getDataInfoBack(const Dictionary&) {}
};

class AllianceDailyGetInfo : public LuaCommandBase {
public:
    static constexpr char kPublished[] = "al.task.get.published";
    static constexpr char kAvailable[] = "al.task.get.available";

    static std::shared_ptr<AllianceDailyGetInfo> create(const char* command = kAvailable) {
        return std::make_shared<AllianceDailyGetInfo>(command);
    }
    using LuaCommandBase::LuaCommandBase;

private:
    void onReply(const Dictionary& params) override { AllianceDailyController::getInstance().getDataInfoBack(params); }
};

}  // namespace alliance
