// Host events and login steps of the pet dragons.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonCave.h"
#include "game/NewDragon/DragonManager.h"
#include "game/NewDragon/NewDragonFunc.h"
#include "host/DragonController.h"
#include "host/PopupViewController.h"

namespace {

/// On a lucky day for dragons the active one is shown with its next level.
void openLuckyDay(const Dictionary& data) {
    constexpr int kDragonLevelUp = 10;
    const DragonObject dragon = DragonController::getActiveDragonInfo();
    // Other lucky days, and a player without an active dragon, open nothing.
    if (data.integer("luckyType") != kDragonLevelUp || !dragon) return;
    const NodePtr cave = Screens::getInstance().create("DragonCave_New", {Dictionary{{"uuid", dragon.getUuid()}}});
    // The screen is made by name and comes back as a plain node, so it has to be cast before its
    // page can be turned. The page is chosen before the cave is added to the view.
    if (const auto pages = std::dynamic_pointer_cast<DragonCave>(cave)) pages->onClickInformation();
    PopupViewController::addPopupInView(cave);
}

// Each row ties an event's name to what it opens. The names are what senders use, so renaming one
// here cuts them off.
const EventRows events{
    {"open_DragonEffectView", opensDialog<"DragonEffectView">},
    {"open_DragonList_New", opensFull<"DragonList_New">},
    {"open_DragonSkillView", opensFullWithData<"DragonSkillView">},
    {"open_DragonPreviewView", opensFullWithData<"DragonPreviewView">},
    {"open_DragonPreview_New", opensFullWithData<"DragonPreview_New">},
    {"open_DragonShop", opensFull<"DragonShopView">},
    {"open_luckyDay_View", withData<openLuckyDay>},
    {"onCreateDragonFeature", withData<[](Dictionary data) {
         const NodePtr dragon = getDragonTexture(data.text("baseId"), data.text("actionName"),
                                                 static_cast<float>(data.number("width")), data.number("pro"));
         // The key is set only when there is a picture, so no empty node is put into the data.
         if (dragon) data.set("3dModel", dragon);
     }>},
};

// Each part is filled at its own login step: dragons and skills from the login data, the settings
// from the config. The explore view's price for an early return is read from those settings.
const LoginRows steps{
    {LoginStep::Dragons, [](const Dictionary& login) { dragons().init(login); }},
    {LoginStep::DragonSkills, [](const Dictionary& login) { dragonTalents().initData(login); }},
    {LoginStep::DragonSettings, [](const Dictionary& config) { dragons().initDragonDataConfig(config); }},
};

}  // namespace
