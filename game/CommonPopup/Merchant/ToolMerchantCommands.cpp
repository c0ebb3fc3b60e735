/*
 * The host takes in goods and gold first, so the callback sees them updated.
 */
#include "game/CommonPopup/Merchant/ToolMerchantCommands.h"

#include "game/utility/TakeIn.h"
#include "host/MerchantTools.h"

void ToolMerchantGetCommand::onReply(const Dictionary& reply) {
    MerchantTools::retMerchantItems(reply);
    takeGold(reply, "remainGold");
    callback_(reply);
}
