#include "CommonLib/LuaCmdController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Events.h"
#include "engine/Press.h"
#include "host/Json.h"
#include "host/LuaController.h"
#include "host/OnItsWay.h"

namespace {

const EventRows events{
    {"lua_cmd_back", withData<[](const Dictionary& reply) { LuaCmdController::getInstance().onGetCmdBack(reply); }>},
};

/// How many parameters of two requests differ. The server may repeat a number as text.
int difference(const Dictionary& sent, const Dictionary& repeated) {
    int result = 0;
    for (const auto& [key, value] : sent) result += !repeated.has(key) || repeated.text(key) != value.text();
    for (const auto& [key, value] : repeated) result += !sent.has(key);
    return result;
}

/// What is pressed twice is the same request.
std::string itself(const LuaCommandBase& command) { return command.getName() + json::write(command.getData()); }

}  // namespace

bool LuaCmdController::sendCmd(const std::shared_ptr<LuaCommandBase>& command, const std::string& about) {
    if (!command || command->getName().empty()) return false;
    Sent sent{command, about};
    if (about.empty() && Press::isOn() && !command->onlyAsks()) {
        sent.subject = itself(*command);
        if (OnItsWay::has(sent.subject)) return false;
    }
    if (!sent.subject.empty() && !OnItsWay::begin(sent.subject)) return false;
    // It waits before it is sent: a host may answer at once.
    pending_.push_back(std::move(sent));
    // What the host does because of it must not take the button over.
    const Press nobodys = Press::none();
    LuaController::sendCMD(command->getName(), command->getData());
    return true;
}

void LuaCmdController::onGetCmdBack(const Dictionary& reply) {
    const Press nobodys = Press::none();
    // Handlers send further commands and may purge this list; only those that waited before are asked.
    auto waiting = pending_;
    const Dictionary params = reply.dictionary("params");
    if (params["infoDic"].isDictionary()) {
        std::ranges::stable_sort(waiting, {}, [repeated = params.dictionary("infoDic")](const Sent& sent) {
            return difference(sent.command->getData(), repeated);
        });
    }
    for (const Sent& sent : waiting) {
        // What follows the answer may be about the same thing.
        if (sent.command->isAnsweredBy(reply)) OnItsWay::end(sent.subject);
        if (!sent.command->handleReceive(reply)) continue;
        const auto answered = std::ranges::find(pending_, sent.command, &Sent::command);
        if (answered != pending_.end()) pending_.erase(answered);
        return;
    }
}

bool LuaCmdController::isOut(std::string_view command) const {
    return std::ranges::any_of(pending_, [&](const Sent& sent) { return sent.command->getName() == command; });
}

void LuaCmdController::purge() {
    pending_.clear();
    OnItsWay::purge();
}
