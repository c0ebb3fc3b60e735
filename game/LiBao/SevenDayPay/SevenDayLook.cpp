#include "game/LiBao/SevenDayPay/SevenDayLook.h"

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "host/LuaController.h"

void showOldPrice(const SevenDayStage& stage, Label& label, Node& line) {
    label.setString(LuaController::getDollarString(stage.price));
    strikeOut(line, label);
}

std::string priceOf(const SevenDayStage& stage) {
    return LuaController::getDollarString(stage.dollar, stage.productId);
}

std::string waitText(const SevenDayRecord& record) { return getLang("9000026") + format_time(record.wait()); }
