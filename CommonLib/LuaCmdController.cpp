#include "CommonLib/LuaCmdController.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Events.h"
#include "CommonLib/Request.h"
#include "engine/Director.h"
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
    pending_.push_back({command, sending.about, signOf(sending), sending.sign, Director::getInstance().now()});
    LuaController::sendCMD(command->getName(), command->getData());
    return true;
}

void LuaCmdController::takeSignOff(const Node* node) {
    for (Sent& sent : pending_) {
        if (sent.under == node) sent.sign.reset();
    }
}

void LuaCmdController::onGetCmdBack(const Dictionary& reply) {
    std::vector<const Sent*> waiting;
    for (const Sent& sent : pending_) {
        if (sent.command->isAnsweredBy(reply)) waiting.push_back(&sent);
    }
    if (waiting.empty()) return;
    const Value repeated = reply.dictionary("params")["infoDic"];
    const Sent& first = **std::ranges::min_element(waiting, {}, [&](const Sent* sent) {
        return repeated.isDictionary() ? difference(sent->command->getData(), repeated.dictionary()) : 0;
    });
    if (!first.command->isRefusedBy(reply)) hushDoublesOf(first);
    // The command is forgotten before its handler runs, which may send the same again.
    const auto answered = first.command;
    std::erase_if(pending_, [&](const Sent& sent) { return sent.command == answered; });
    answered->handleReceive(reply);
}

void LuaCmdController::hushDoublesOf(const Sent& granted) const {
    constexpr double kDoublePress = 0.5;
    for (const Sent& sent : pending_) {
        if (sent.command->getName() == granted.command->getName() &&
            Value(sent.command->getData()) == Value(granted.command->getData()) &&
            std::abs(sent.at - granted.at) < kDoublePress)
            sent.command->hushRefusal();
    }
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
