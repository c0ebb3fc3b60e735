// Host events and login steps of the world map.
#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/WorldMapView/FavoriteListController.h"
#include "game/WorldMapView/LuaWorldController.h"
#include "game/WorldMapView/WorldCityItems.h"
#include "game/mirro/MirroSelectManager.h"
#include "host/CommonHints.h"
#include "host/FunBuildController.h"

namespace {

// The used-up test comes first: a player with no use left is told so even if the city's level is
// too low as well. The dialog opens only when both tests pass.
void openMirror() {
    if (mirrors().isUsedUp()) {
        CCCommonUtilsForLua::flyText(getLang("104745"));
    } else if (FunBuildController::getMainCityLv() < mirrors().getMinUnlockLevel()) {
        CCCommonUtilsForLua::flyText(getLang("104744", mirrors().getMinUnlockLevel()));
    } else {
        openDialog("MirroSelectView");
    }
}

/// Cities come and go while the map is shown; without it there is nothing to add to.
template <auto change>
void onCity(const Value& city, std::string_view) {
    // The function to call is a template argument, so one handler serves both city events. Empty
    // data is dropped before a CityInfo is made from it.
    if (city && WorldMapView::instance()) change(CityInfo(city));
}

const EventRows events{
    {"world_createCity", onCity<createCityInLua>},
    {"world_releaseCity", onCity<releaseCityInLua>},
    {"open_MirroSelectView", ignoringData<openMirror>},
    {"openFavoriteListView", opensFull<"FavoriteListView">},
    {"favoriteListMsg", [](const Value& data, std::string_view key) { favorites().favoriteListMsg(key, data); }},
    {"open_FindResTileView",
     [](const Value& data, std::string_view) {
         // Handed on to the view when the event names no type.
         constexpr int kAnyType = -1;
         openDialog("FindResTileView", {data.dictionary().integer("type", kAnyType)});
     }},
    {"open_TipsWithPicView",
     withData<[](const Dictionary& data) { openDialog("TipsWithPicView", {data.text("type")}); }>},
    {"onWorldControllerEvent",
     [](const Value& data, std::string_view key) { LuaWorldController::getInstance().fireCommonEvent(key, data); }},
};

// Gives the login data to the same manager that openMirror asks later on.
const LoginRows steps{
    {LoginStep::MagicMirror, [](const Dictionary& login) { mirrors().initMirroConfig(login); }},
};

}  // namespace
