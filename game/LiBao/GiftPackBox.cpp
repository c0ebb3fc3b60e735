/*
 * Makes the gift pack entry from one of two icon classes, picked by a configuration switch at each
 * call, and answers a tap with a sound, a log event and the exchange popup.
 */
#include "game/LiBao/GiftPackBox.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "game/LiBao/LibaoExchangeCommonIcon.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/soundConst.h"
#include "host/ActivityBox.h"
#include "host/SoundController.h"

NodePtr createGiftPackBox() {
    if (isFunOpenByKey("Gold_Icon_In_Lua")) return LibaoExchangeCommonIcon::create();
    return ActivityBox::create(ActivityBox::GiftPacks);
}

void openGiftPackPopup() {
    constexpr int kMainScreen = 2;
    SoundController::playEffects(Music_Sfx_click_button);
    postEventLog(LOG_SHOW_GIFT, {{"pos", kMainScreen}});
    packs().showLiBaoView("showExchangePopup", {});
}
