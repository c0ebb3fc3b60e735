/*
 * Writes prices, waiting time and contents of a pack for both looks; the functions keep no state
 * and work on nodes that the caller passes in.
 */
#include "game/LiBao/SevenDayPay/SevenDayLook.h"

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/LuaController.h"

void showOldPrice(const SevenDayStage& stage, Label& label, Node& line) {
    label.setString(LuaController::getDollarString(stage.price));
    strikeOut(line, label);
}

std::string priceOf(const SevenDayStage& stage) {
    return LuaController::getDollarString(stage.dollar, stage.productId);
}

std::string waitText(const SevenDayRecord& record) { return getLang("9000026") + format_time(record.wait()); }

void showSevenDayContent(Node& icon, const RewardEntry& content, float size, bool hasTip) {
    // Everything but gold is left to LibaoCommonFunc, and only there does hasTip count.
    if (content.type != R_GOLD) {
        LibaoCommonFunc::createItemInfoShow(
            content, {.iconNode = &icon, .iconSize = size, .beTouch = hasTip, .isTipInMiddle = true});
        return;
    }
    constexpr float kGold = 0.8F;
    // Emptied first, so that a repeated call does not stack pictures. The gold is added after its
    // backing and smaller: 48 for a size of 60.
    icon.removeAllChildren();
    addPicture(icon, CCLoadSprite::createSprite("tool_3.png"), size);
    addPicture(icon, CCLoadSprite::createSprite("ui_gold.png"), size * kGold);
}
