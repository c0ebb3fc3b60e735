// Host events and login steps of the main screen.
#include "CommonLib/Config.h"
#include "CommonLib/Events.h"
#include "game/Login.h"
#include "game/UIComponent/UIComponent.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/utility/HudProgressBar.h"

namespace {

/// The host has built its component node, or another scene came up.
void onComponentEvent(const Dictionary& data) {
    constexpr int kCreate = 1;
    constexpr int kSceneChanged = 2;
    const int type = data.integer("type");
    if (type == kCreate) {
        const auto parent = data["node"].as<Node>();
        const auto layer = mainScreen().create(data);
        if (parent && layer) parent->addChild(layer);
    } else if (type == kSceneChanged) {
        if (const auto layer = mainScreen().getCompoentLayer()) layer->onSceneChanged(enumNumber(data["sceneId"]));
    }
}

const EventRows events{
    {"int_UIComponent_in_lua",
     [](const Value& hud, std::string_view) {
         if (hud) initInLua(HostRef(hud));
     }},
    {"uI_monster_pro_touched",
     [](const Value& bar, std::string_view) {
         if (const auto touched = bar.as<HudProgressBar>()) touched->onTouched();
     }},
    {"push_ComponentEvent", withData<onComponentEvent>},
};

const LoginRows steps{
    // Switches are read afresh from here on.
    {LoginStep::FeatureSwitches, [](const Dictionary&) { functionOpenKeyInit(); }},
    {LoginStep::MainScreenEntries, [](const Dictionary&) { mainScreen().setInitData(); }},
};

}  // namespace
