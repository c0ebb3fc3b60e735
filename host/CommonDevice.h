// The device, and what holds for the player wherever he is.
#pragma once

#include <string>
#include <string_view>

namespace CCCommonUtilsForLua {

bool isIosAndroidPad();
bool isIOS();
bool isAndroid();
/// Whose buildings the city shows: 0 to 2.
int RACETYPE();
/// The language's code, such as "en" or "ar".
std::string getLanguage();
/// The player is visiting another server.
bool isKuaFu();
/// He takes part in a throne battle on another server.
bool isKuaFuWangZhan();
/// The device's clock, in milliseconds.
double getLocalTime();
/// True for languages that are read from the right.
bool isFlip();
/// Players may go to other kingdoms.
bool isServerCrossOpen();
double getEffectValueByNum(int number);
/// The same with what holds for one building only.
double getEffectValueByNum(int number, std::string_view buildingUuid);

}  // namespace CCCommonUtilsForLua
