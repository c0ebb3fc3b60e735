#include "game/controller/CrystalGearController.h"

#include <string>

#include "CommonLib/Analytics.h"
#include "engine/Director.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"

bool CrystalGearController::isNew(int equipId) { return KeyValueStore::integer(std::to_string(equipId)) == 1; }
void CrystalGearController::setNew(int equipId, bool isNew) {
    KeyValueStore::set(std::to_string(equipId), isNew ? 1 : 0);
}

bool CrystalGearController::isBuying(int itemId) const {
    const auto purchase = buying_.find(itemId);
    return purchase != buying_.end() && Director::getInstance().now() < purchase->second;
}

void CrystalGearController::buy(int itemId) {
    if (isBuying(itemId)) return;
    constexpr double kLongestAnswer = 10;
    buying_[itemId] = Director::getInstance().now() + kLongestAnswer;
    if (!observer_) {
        observer_ = std::make_shared<Object>();
        CCSafeNotificationCenter::registerScriptObserver(
            observer_.get(),
            [](const Value& bought) {
                const int equipId = Value(bought.text()).integer();
                std::erase_if(getInstance().buying_, [&](const std::pair<const int, double>& purchase) {
                    return Value(ToolController::getToolInfoByIdForLua(purchase.first).get<std::string>("equipId"))
                               .integer() == equipId;
                });
                setNew(equipId, true);
                CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
            },
            kCrystalBought);
        CCSafeNotificationCenter::registerScriptObserver(
            observer_.get(), [](const Value&) { getInstance().buying_.clear(); }, kPurchaseFailed);
    }
    ToolController::buyLongJingEquip(itemId);
    sendAdjustStatistic("BuyDragonShard", Dictionary{{"itemId", itemId}, {"amount", 1}});
}
