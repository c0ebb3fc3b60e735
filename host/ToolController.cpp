#include "host/ToolController.h"

#include <utility>

#include "host/Notifications.h"
#include "host/OnItsWay.h"

// What one press uses or buys belongs to the item: until the host has told of it again, nothing else about it is sent.
// What the player has chosen in a question, he may choose once more.

namespace {

/// The buyer's own next step, which may be about the same thing.
Value afterItem(const ItemId& id, std::function<void()> done) {
    if (!done) return {};
    return callback(std::function([id, done = std::move(done)] {
        OnItsWay::endItem(id);
        done();
    }));
}

}  // namespace

bool ToolController::useTool(const ItemId& id, int count, std::optional<bool> isByBuy,
                             std::optional<std::string_view> rewardIds) {
    if (!OnItsWay::beginItem(id)) return false;
    const bool isSent = host().call<bool>("useTool", id, count, true, isByBuy, rewardIds);
    if (!isSent) OnItsWay::endItem(id);
    return isSent;
}

void ToolController::buyTool(const ItemId& id, int count, std::function<void()> done, std::string_view viewName) {
    if (!OnItsWay::beginItem(id)) return;
    host().call("buyTool", id, count, afterItem(id, std::move(done)), 0, true, false, viewName);
}

void ToolController::buyToolFor(const ItemId& id, int count, int totalPrice, std::function<void()> done,
                                std::string_view viewName) {
    host().call("buyTool", id, count, callback(std::move(done)), totalPrice, false, true, viewName, true);
}

void ToolController::buyLongJingEquip(const ItemId& id) {
    host().call("buyLongJingEquip", id, 1, Value(), 0, false, true, "");
}

void ToolController::buyUseTool(const ItemId& id, int count, std::string_view viewName) {
    if (OnItsWay::beginItem(id)) host().call("buyUseTool", id, count, Value(), 0, false, viewName);
}

void ToolController::shopBuyTool(const ItemId& sellId, int count, int totalPrice, std::function<void()> done) {
    host().call("shopBuyTool", sellId.text(), count, totalPrice, callback(std::move(done)));
}

bool ToolController::checkUseStateTool(const ItemId& id, std::function<void()> action) {
    return host().call<bool>("checkUseStateTool", id, callback(std::move(action)));
}
