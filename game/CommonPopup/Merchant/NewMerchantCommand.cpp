/*
 * Takes in the host's answers about the merchant's goods and passes them on to the player's
 * balances, the stock and the screens. An answer first passes handleReceive, which ends the
 * waiting and leaves the rest to the base class. The onReply methods then write to the shared
 * merchantStock() before they post a notification, because the merchant's screen redraws itself
 * from that stock. A purchase also keeps its own copy of the offer, from which it fills the bag
 * and shows the reward.
 */
#include "game/CommonPopup/Merchant/NewMerchantCommand.h"

#include <algorithm>

#include "game/CommonPopup/Merchant/MerchantStock.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PortActController.h"
#include "host/ResourceInfo.h"
#include "host/StoreBuyConfirmDialog.h"

namespace {

void takeList(const Dictionary& reply, Notification told) {
    MerchantTools::retMerchantItems(reply);
    merchantStock().takeList(reply);
    takeGold(reply, "remainGold");
    CCSafeNotificationCenter::postNotification(told, reply);
}

// `more` is negative when items are paid. The count stops at zero: 3 in the bag and -5 leave 0,
// not -2. An item that the host doesn't know is skipped.
void addToBag(int item, double more) {
    if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(item))
        tool.setCNT(Value(std::max(0.0, tool.getCNT() + more)).integer());
}

/// Rewards have numbers of their own for some resources.
int rewardOf(int resource) {
    switch (resource) {
        case WorldResourceType::Chip: return R_CHIP;
        case WorldResourceType::Diamond: return R_DIAMOND;
        case WorldResourceType::LongJing: return R_CRYSTAL;
        default: return resource;
    }
}

// A resource carries its count directly as the value, while goods and equipment need an id and a
// count. An offer of 5 pieces of item 200 becomes type R_GOODS with the value {id "200", num "5"}.
Dictionary rewardOf(const MerchantOffer& offer) {
    const std::string count = std::to_string(offer.itemNum);
    if (offer.isResource()) return {{"type", std::to_string(rewardOf(offer.itemId))}, {"value", count}};
    const int type = offer.type == MerchantOffer::Equipment ? R_EQUIP : R_GOODS;
    return {{"type", std::to_string(type)},
            {"value", Dictionary{{"id", std::to_string(offer.itemId)}, {"num", count}}}};
}

}  // namespace

bool MerchantCommand::handleReceive(const Dictionary& reply) {
    // An answer to another command must leave here before the waiting signs are touched.
    if (!isAnsweredBy(reply)) return false;
    GameController::removeWaitInterface();
    CCSafeNotificationCenter::postNotification(kMerchantAnswered);
    return LuaCommandBase::handleReceive(reply);
}

void NewMerchantInfoCmd::onReply(const Dictionary& reply) { takeList(reply, kMerchantInfo); }
void NewMerchantRefreshCmd::onReply(const Dictionary& reply) { takeList(reply, kMerchantRefreshed); }

NewMerchantV2BuyCmd::NewMerchantV2BuyCmd(const MerchantOffer& offer, const char* command)
    : MerchantCommand(command), offer_(offer) {
    putParam("itemId", std::to_string(offer.itemId));
    putParam("itemNum", offer.itemNum);
    putParam("price", offer.price);
    putParam("priceType", offer.priceType);
    putParam("num", 1);
}

void NewMerchantV2BuyCmd::onReply(const Dictionary& reply) {
    // A balance that the reply leaves out keeps its old amount instead of falling to zero.
    if (reply.has("remainGold")) GlobalData::playerInfo().setGold(reply.number("remainGold"));
    if (reply.has("remainCrystal")) GlobalData::setLongJing(reply.number("remainCrystal"));
    if (reply.has("resource")) GlobalData::resourceInfo().setResourceData(reply.dictionary("resource"));
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
    // The stock has to change before kMerchantBought goes out, as its listeners draw from the
    // stock.
    merchantStock().replace(offer_, reply);
    CCSafeNotificationCenter::postNotification(kMerchantBought, reply);
    takeGoods();
    CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
}

void NewMerchantV2BuyCmd::takeGoods() const {
    if (offer_.type == MerchantOffer::Item) addToBag(offer_.itemId, offer_.itemNum);
    // A price type above WorldResource_Max is the id of an item, so the price is taken out of the
    // bag here.
    if (offer_.priceType > WorldResourceType::WorldResource_Max)
        addToBag(offer_.priceType, -static_cast<double>(offer_.price));
    offer_.tellBought();
    PortActController::flyReward(Array{rewardOf(offer_)}, true);
}
