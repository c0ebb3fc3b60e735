#include "game/activity/bank/ActivityBankController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Request.h"
#include "host/FunBuildController.h"

void ActivityBankController::getInvestBankState() {
    if (!isFunOpenByKey("bank")) return;
    request("invest.open.ui", {},
            [](const Dictionary& reply) { FunBuildController::setInvestBankState(reply.has("id_table")); });
}
