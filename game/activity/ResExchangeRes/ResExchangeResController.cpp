/*
 * Ties whether the event is open to one function key.
 */
#include "game/activity/ResExchangeRes/ResExchangeResController.h"

#include "CommonLib/Config.h"

bool ResExchangeResController::getFunOpen() { return firstFunOpenByKey("newbee_castle_reward"); }
