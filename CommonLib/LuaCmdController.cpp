#include "CommonLib/LuaCmdController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Events.h"
#include "CommonLib/SendAbout.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Press.h"
#include "host/CCSafeNotificationCenter.h"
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

}  // namespace

void LuaCmdController::Sent::release() {
    if (const auto control = button.lock()) control->release(hold);
    if (sign) std::exchange(sign, {}).remove();
}

bool LuaCmdController::sendCmd(const std::shared_ptr<LuaCommandBase>& command, const std::string& subject) {
    if (!command || command->getName().empty()) return false;
    if (!subject.empty() && OnItsWay::has(subject)) {
        OnItsWay::tell();
        return false;
    }
    if (Press::isOn() && isSentAlready(*command)) return false;
    if (!subject.empty()) OnItsWay::begin(subject);

    const auto sent = std::make_shared<Sent>(command);
    sent->subject = subject;
    sent->since = Director::getInstance().now();
    if (const auto button = Press::control()) {
        sent->button = button;
        sent->hold = button->hold();
    }
    // It waits before it is sent: a host may answer at once.
    pending_.push_back(sent);
    constexpr float kLook = 0.5f;
    if (timer_ == 0) timer_ = Director::getInstance().scheduler().schedule([this](float) { lookAtClock(); }, kLook);
    // What the host does because of it must not take the button over.
    const Press nobodys = Press::none();
    LuaController::sendCMD(command->getName(), command->getData());
    return true;
}

namespace {

/// A screen's own question: it is tied to it.
bool isOfScreen(const LuaCommandBase& command) {
    LuaCommandBase untied(command.getName());
    for (const auto& [key, value] : command.getData()) untied.putParam(key, value);
    return !command.isSameAs(untied);
}

}  // namespace

/// A first one that is late counts, too: it may still be carried out. Only what a screen shows can be asked for again.
bool LuaCmdController::isSentAlready(const LuaCommandBase& command) const {
    const double now = Director::getInstance().now();
    const auto same = std::find_if(pending_.rbegin(), pending_.rend(), [&](const SentPtr& other) {
        return other->command->isSameAs(command) && now < other->since + OnItsWay::kLongest;
    });
    if (same == pending_.rend() || ((*same)->isLate && isOfScreen(command))) return false;
    if ((*same)->isLate) OnItsWay::tell();
    return true;
}

void LuaCmdController::lookAtClock() {
    constexpr double kPatience = 1, kLongestAnswer = 10;
    bool isAnyOut = false;
    for (const SentPtr& sent : std::vector(pending_)) {
        if (sent->isLate) continue;
        const double waited = Director::getInstance().now() - sent->since;
        if (waited >= kLongestAnswer) {
            sent->isLate = true;
            sent->release();
            if (!sent->subject.empty()) CCSafeNotificationCenter::postNotification(kAnswerLost, sent->subject);
            continue;
        }
        isAnyOut = true;
        const auto button = sent->button.lock();
        if (waited >= kPatience && !sent->sign && button && button->isRunning())
            sent->sign = GameController::showWaitInterface1(button.get());
    }
    if (!isAnyOut) Director::getInstance().scheduler().unschedule(std::exchange(timer_, 0));
}

void LuaCmdController::onGetCmdBack(const Dictionary& reply) {
    const Press nobodys = Press::none();
    // Handlers send further commands and may purge this list; only those that waited before are asked.
    auto waiting = pending_;
    const Dictionary params = reply.dictionary("params");
    if (params["infoDic"].isDictionary()) {
        const Dictionary repeated = params.dictionary("infoDic");
        std::stable_sort(waiting.begin(), waiting.end(), [&](const SentPtr& one, const SentPtr& other) {
            return std::pair(difference(one->command->getData(), repeated), one->isLate) <
                   std::pair(difference(other->command->getData(), repeated), other->isLate);
        });
    } else {
        std::stable_partition(waiting.begin(), waiting.end(), [](const SentPtr& sent) { return !sent->isLate; });
    }
    for (const SentPtr& sent : waiting) {
        // What follows the answer may be about the same thing.
        if (sent->command->getName() == reply.text("cmd")) OnItsWay::end(sent->subject);
        if (!sent->command->handleReceive(reply)) continue;
        std::erase(pending_, sent);
        sent->release();
        return;
    }
}

bool sendAbout(const std::string& subject, const std::shared_ptr<LuaCommandBase>& request) {
    return LuaCmdController::getInstance().sendCmd(request, subject);
}

bool LuaCmdController::isOut(std::string_view command) const {
    return std::any_of(pending_.begin(), pending_.end(),
                       [&](const SentPtr& sent) { return !sent->isLate && sent->command->getName() == command; });
}

bool LuaCmdController::isAwaited(std::string_view command) const {
    return std::any_of(pending_.begin(), pending_.end(),
                       [&](const SentPtr& sent) { return sent->command->getName() == command; });
}

std::shared_ptr<const LuaCommandBase> LuaCmdController::oldest(std::string_view command) const {
    const auto found = std::ranges::find(
        pending_, command, [](const SentPtr& sent) -> std::string_view { return sent->command->getName(); });
    return found == pending_.end() ? nullptr : (*found)->command;
}

void LuaCmdController::keepWaiting(const std::shared_ptr<LuaCommandBase>& command) {
    if (!command) return;
    pending_.push_back(std::make_shared<Sent>(command));
    pending_.back()->isLate = true;
    pending_.back()->since = -OnItsWay::kLongest;
}

void LuaCmdController::purge() {
    for (const SentPtr& sent : pending_) OnItsWay::end(sent->subject);
    pending_.clear();
    Director::getInstance().scheduler().unschedule(std::exchange(timer_, 0));
}
