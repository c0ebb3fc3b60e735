/*
 * Keeps a table of orders by key, each with its start time and an observer for the answers. begin
 * refuses an order while isFree finds an entry younger than three seconds; an answer, end or
 * forget removes the entry.
 */
#include "host/OnItsWay.h"

#include <map>
#include <memory>
#include <utility>

#include "engine/Director.h"
#include "host/CCSafeNotificationCenter.h"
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
    if (!isFree(order)) return false;
    // An entry that has run out gets a new time and a new observer here.
    const Order& sent = orders[order] = {};
    for (const Notification answer : answers)
        CCSafeNotificationCenter::registerScriptObserver(
            sent.observer.get(), [order](const Value&) { end(order); }, answer);
    return true;
}

bool OnItsWay::isFree(const std::string& order) {
    constexpr double kPatience = 3;
    const auto* sent = findIn(orders, order);
    // An order begun at 10.0 is refused at 12.9 and free from 13.0, though its entry stays until
    // it is replaced or removed.
    if (!sent || Director::getInstance().now() - sent->since >= kPatience) return true;
    LuaController::flyHint(LuaController::getLang("answer_awaited", {}));
    return false;
}

void OnItsWay::end(const std::string& order) { orders.extract(order); }
void OnItsWay::forget() { std::exchange(orders, {}); }
