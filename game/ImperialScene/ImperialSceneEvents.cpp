// Host events and login steps of the city scene and its buildings.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/ImperialScene/ImperialScene.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "game/ImperialScene/NpcController.h"
#include "game/Login.h"
#include "host/BuildingType.h"
#include "host/PopupViewController.h"

namespace {

// The flag is a template argument so that each event name gets a plain function of its own for the
// table. The event's value and text are not used.
template <bool native>
void openAvatarFromChat(const Value&, std::string_view) {
    PopupViewController::addPopupInView(createForChat("AvatarView", {}, native));
}

// Most rows open a screen. `isLeftSceneOpened` is a question instead: its answer is written under
// `open` into the dictionary that comes with the event.
const EventRows events{
    {"imperialScene_init",
     [](const Value& scene, std::string_view) { ImperialScene::initInLua(host::ImperialScene(scene)); }},
    {"open_LuaCityDefenseView", opensSelfWithData<"LuaCityDefenseView">},
    {"open_UpstarView", opensSelfWithData<"UpStarView">},
    {"open_MainCityView", [](const Value&, std::string_view) { openFull("MainCityView", {FUN_BUILD_MAIN_CITY_ID}); }},
    {"open_SacrificePopUpView", opensFull<"SacrificePopUpView">},
    {"open_AvatarView", opensFull<"AvatarView">},
    {"isLeftSceneOpened", withData<[](Dictionary data) { data.set("open", cityParts().isLeftSceneOpened()); }>},
    {"open_AvatarView_fromchat_1", openAvatarFromChat<true>},
    {"open_AvatarView_fromchat_0", openAvatarFromChat<false>},
};

// The second step only stores what the login says about the open parts. It takes effect when
// setBranchOpenType runs later.
const LoginRows steps{
    {LoginStep::CityFigures, [](const Dictionary&) { citizens().initNpcDyResource(); }},
    {LoginStep::CityParts, [](const Dictionary& login) { cityParts().initData(login); }},
};

}  // namespace
