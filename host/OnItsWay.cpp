#include "host/OnItsWay.h"

#include <map>
#include <memory>
#include <utility>

#include "engine/Director.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"

namespace {

struct Order {
    double since = Director::getInstance().now();
    /// Hears the host's answer.
    std::shared_ptr<Object> observer = std::make_shared<Object>();
};
std::map<std::string, Order, std::less<>> orders;

}  // namespace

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

void OnItsWay::end(const std::string& order) { orders.extract(order); }

bool OnItsWay::has(const std::string& order) {
    constexpr double kPatience = 3;
    const auto sent = orders.find(order);
    return sent != orders.end() && Director::getInstance().now() - sent->second.since < kPatience;
}

void OnItsWay::forget() { std::exchange(orders, {}); }

void OnItsWay::tell() { CCCommonUtilsForLua::flyHint(LuaController::getLang("answer_awaited", {})); }
