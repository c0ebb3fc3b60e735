#include "game/rank/ActivityRankListController.h"

#include <functional>
#include <memory>

#include "CommonLib/LuaCommandBase.h"
#include "engine/Press.h"
#include "game/rank/RankNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class rankListInfoCmd : public LuaCommandBase {
public:
    /// Gets an empty dictionary for a refusal.
    using Callback = std::function<void(const Dictionary& reply)>;

    rankListInfoCmd(const std::string& cmdName, Callback callback)
        : LuaCommandBase(cmdName), callback_(std::move(callback)) {}

private:
    void onReply(const Dictionary& reply) override { callback_(reply); }
    void errorCallBack(const Dictionary& reply) override {
        LuaCommandBase::errorCallBack(reply);
        callback_({});
    }

    Callback callback_;
};

}  // namespace

void ActivityRankListController::getRankListInfoCmd(const std::string& cmdName, int btnIndex) {
    getInstance().replies_.erase(cmdName);
    // Each choice of a tab asks.
    const Press nobodys = Press::none();
    std::make_shared<rankListInfoCmd>(cmdName, [cmdName, btnIndex](const Dictionary& reply) {
        getInstance().replies_[cmdName] = reply;
        CCSafeNotificationCenter::postNotification(kActivityRanking, btnIndex);
    })->send();
}

void ActivityRankListController::hideRankNameCmd(const std::string& cmdName, int btnIndex,
                                                 const std::string& dataName) {
    std::make_shared<rankListInfoCmd>(cmdName, [btnIndex, dataName](const Dictionary& reply) {
        const auto ranking = getInstance().replies_.find(dataName);
        if (reply.empty() || ranking == getInstance().replies_.end()) return;
        ranking->second.set("myHide", reply["myHide"]);
        CCSafeNotificationCenter::postNotification(kActivityNameHidden, btnIndex);
    })->send();
}

std::optional<Dictionary> ActivityRankListController::getRankListData(const std::string& cmdName) const {
    const auto found = replies_.find(cmdName);
    return found == replies_.end() ? std::nullopt : std::optional(found->second);
}
