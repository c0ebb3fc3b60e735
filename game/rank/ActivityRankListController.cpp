#include "game/rank/ActivityRankListController.h"

#include <memory>

#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "game/rank/RankNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class rankListInfoCmd : public LuaCommandBase {
public:
    rankListInfoCmd(const std::string& cmdName, std::function<void(const Dictionary& reply)> done,
                    std::function<void()> refused)
        : LuaCommandBase(cmdName), done_(std::move(done)), refused_(std::move(refused)) {}

private:
    void onReply(const Dictionary& reply) override { done_(reply); }
    void errorCallBack(const Dictionary& reply) override {
        LuaCommandBase::errorCallBack(reply);
        refused_();
    }

    std::function<void(const Dictionary& reply)> done_;
    std::function<void()> refused_;
};

}  // namespace

void ActivityRankListController::getRankListInfoCmd(const std::string& cmdName, int btnIndex,
                                                    std::function<void()> refused) {
    const auto done = [cmdName, btnIndex](const Dictionary& reply) {
        getInstance().replies_[cmdName] = reply;
        CCSafeNotificationCenter::postNotification(kActivityRanking, btnIndex);
    };
    std::make_shared<rankListInfoCmd>(cmdName, done, std::move(refused))->send({.eachPress = true});
}

void ActivityRankListController::hideRankNameCmd(const std::string& cmdName, int btnIndex,
                                                 const std::string& dataName) {
    request(&getInstance(), cmdName, {}, [btnIndex, dataName](const Dictionary& reply) {
        const auto ranking = getInstance().replies_.find(dataName);
        if (ranking == getInstance().replies_.end()) return;
        ranking->second.set("myHide", reply["myHide"]);
        CCSafeNotificationCenter::postNotification(kActivityNameHidden, btnIndex);
    });
}

std::optional<Dictionary> ActivityRankListController::getRankListData(const std::string& cmdName) const {
    const auto found = replies_.find(cmdName);
    return found == replies_.end() ? std::nullopt : std::optional(found->second);
}
