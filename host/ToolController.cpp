/*
 * Hands the player's item actions to the host's object, with the flags that each kind of purchase
 * needs. Callbacks are wrapped before they cross over, and where nobody waits for the end an empty
 * Value fills their place.
 */
#include "host/ToolController.h"

#include <utility>

#include "host/OnItsWay.h"
#include "host/OpenQuestions.h"
#include "host/PlayerName.h"

bool ToolController::useTool(const ItemId& id, int count, std::optional<bool> isByBuy,
                             std::optional<std::string_view> rewardIds) {
    return host().call<bool>("useTool", id.number(), count, true, isByBuy, rewardIds);
}

void ToolController::buyTool(const ItemId& id, int count, std::function<void()> done, std::string_view viewName) {
    host().call("buyTool", id, count, callback(std::move(done)), 0, true, false, viewName);
}

void ToolController::buyMaterial(const ItemId& id, int count, std::function<void()> done) {
    // Whatever a piece is sold for.
    constexpr int kEach = 200;
    // The price goes over for the whole count, so 3 pieces give 600.
    host().call("buyTool", id, count, callback(std::move(done)), kEach * count, false, true, "StoreMall", true);
}

void ToolController::buyProtection(const ItemId& id) {
    host().call("buyTool", id, 1, Value(), 0, false, false, "", false, true);
}

void ToolController::buyLongJingEquip(const ItemId& id) {
    host().call("buyLongJingEquip", id, 1, Value(), 0, false, true, "");
}

void ToolController::buyUseTool(const ItemId& id, int count, std::string_view viewName) {
    host().call("buyUseTool", id, count, Value(), 0, false, viewName);
}

// Takes the price of the whole purchase, not of one piece. The offer's counts aren't touched here;
// retShopBuyTool updates them from the reply.
void ToolController::shopBuyTool(const ItemId& sellId, int count, int totalPrice, std::function<void()> done) {
    host().call("shopBuyTool", sellId.text(), count, totalPrice, callback(std::move(done)));
}

bool ToolController::useItemChnageName(const ItemId& id, const std::string& name) {
    // Must come before the call: when begin refuses, nothing is sent and the caller gets false.
    // The name is part of the key, so different names make different requests.
    if (!OnItsWay::begin("name " + name, {kNameAnswered})) return false;
    host().call("useItemChnageName", id, name);
    return true;
}

// The result is the host's own answer; the action travels as a callback, wrapped in agreed like
// the purchases of StoreBuyConfirmDialog.
bool ToolController::checkUseStateTool(const ItemId& id, std::function<void()> action) {
    return host().call<bool>("checkUseStateTool", id, callback(agreed(std::move(action))));
}
