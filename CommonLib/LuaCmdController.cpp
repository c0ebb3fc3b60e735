#include "CommonLib/LuaCmdController.h"

#include <algorithm>

#include "CommonLib/Events.h"
#include "CommonLib/Request.h"
#include "engine/Node.h"
#include "host/GameController.h"
#include "host/LuaController.h"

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

/// The waiting sign stands until the last copy of the result is gone.
std::shared_ptr<void> signOf(const Sending& sending) {
    if (sending.covers) {
        GameController::showWaitInterface(sending.sign);
        return {nullptr, [](void*) { GameController::removeWaitInterface(); }};
    }
    if (!sending.sign) return {};
    return {nullptr, [sign = GameController::showWaitInterface1(sending.sign)](void*) mutable { sign.remove(); }};
}

}  // namespace

bool LuaCmdController::sendCmd(const std::shared_ptr<LuaCommandBase>& command, const Sending& sending) {
    if (!command || command->getName().empty()) return false;
    if (!sending.about.empty() && isOutAbout(sending.about)) {
        tellAnswerAwaited();
        return false;
    }
    // A new sign takes the place of the one that is there.
    if (sending.sign) takeSignOff(sending.sign);
    // The command is noted before it is sent: a host may answer at once.
    pending_.push_back({command, sending.about, signOf(sending), sending.sign});
    LuaController::sendCMD(command->getName(), command->getData());
    return true;
}

void LuaCmdController::takeSignOff(const Node* node) {
    for (Sent& sent : pending_) {
        if (sent.under == node) sent.sign.reset();
    }
}

void LuaCmdController::onGetCmdBack(const Dictionary& reply) {
    std::vector<std::shared_ptr<LuaCommandBase>> waiting;
    for (const Sent& sent : pending_) {
        if (sent.command->isAnsweredBy(reply)) waiting.push_back(sent.command);
    }
    if (waiting.empty()) return;
    const Value repeated = reply.dictionary("params")["infoDic"];
    const auto answered = std::ranges::min_element(waiting, {}, [&](const auto& command) {
        return repeated.isDictionary() ? difference(command->getData(), repeated.dictionary()) : 0;
    });
    // The command is forgotten before its handler runs, which may send the same again.
    std::erase_if(pending_, [&](const Sent& sent) { return sent.command == *answered; });
    (*answered)->handleReceive(reply);
}

bool LuaCmdController::isOut(std::string_view command, const Dictionary& with) const {
    return std::ranges::any_of(pending_, [&](const Sent& sent) {
        const Dictionary& params = sent.command->getData();
        return sent.command->getName() == command && std::ranges::all_of(with, [&](const auto& wanted) {
                   return params.text(wanted.first) == wanted.second.text();
               });
    });
}

bool LuaCmdController::isOutAbout(std::string_view thing) const {
    return std::ranges::any_of(pending_, [&](const Sent& sent) { return sent.about == thing; });
}
