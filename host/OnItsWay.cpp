#include "host/OnItsWay.h"

#include <map>
#include <memory>
#include <utility>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Press.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/LuaController.h"

namespace {

/// The button that is being pressed, dead for as long as this lives.
class HeldButton {
public:
    HeldButton() : HeldButton(std::dynamic_pointer_cast<Control>(Press::node())) {}
    HeldButton(const HeldButton&) = delete;
    HeldButton& operator=(const HeldButton&) = delete;
    ~HeldButton() {
        const auto button = button_.lock();
        if (!button) return;
        sign_.remove();
        button->unschedule(timer_);
        button->release(hold_);
    }

private:
    explicit HeldButton(const std::shared_ptr<Control>& button) : button_(button) {
        if (!button) return;
        constexpr float kPatience = 1;
        hold_ = button->hold();
        const auto showSign = [this, button = button.get()] {
            if (!button->isEnabled()) sign_.show(button);
        };
        timer_ = button->scheduleOnce(showSign, kPatience);
    }

    std::weak_ptr<Control> button_;
    int hold_ = 0;
    int timer_ = 0;
    WaitInterface sign_;
};

std::map<std::string, HeldButton, std::less<>> asked;

struct Order {
    double since = Director::getInstance().now();
    /// Hears the host's answer.
    std::shared_ptr<Object> observer = std::make_shared<Object>();
};
std::map<std::string, Order, std::less<>> orders;

}  // namespace

bool OnItsWay::begin(const std::string& subject) {
    const bool isFirst = asked.try_emplace(subject).second;
    if (!isFirst) tell();
    return isFirst;
}

bool OnItsWay::begin(const std::string& order, std::initializer_list<Notification> answers) {
    if (has(order)) {
        tell();
        return false;
    }
    const Order& sent = orders[order] = {};
    for (const Notification answer : answers)
        CCSafeNotificationCenter::registerScriptObserver(
            sent.observer.get(), [order](const Value&) { end(order); }, answer);
    return true;
}

void OnItsWay::end(const std::string& order) {
    asked.extract(order);
    orders.extract(order);
}

bool OnItsWay::has(const std::string& order) {
    constexpr double kPatience = 3;
    const auto sent = orders.find(order);
    return asked.contains(order) ||
           (sent != orders.end() && Director::getInstance().now() - sent->second.since < kPatience);
}

void OnItsWay::forget() { std::exchange(orders, {}); }

void OnItsWay::purge() {
    forget();
    std::exchange(asked, {});
}

void OnItsWay::tell() { CCCommonUtilsForLua::flyHint(LuaController::getLang("answer_awaited", {})); }
