// The entry of the main screen on an arena's server.
#include "game/Arena/ArenaIcon.h"

#include "CommonLib/Config.h"
#include "game/Arena/ArenaController.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/utility/UiCompoentParts.h"
#include "host/ServerInfo.h"

namespace {

// Exists only if the feature was open at creation, and hides or shows itself afterwards as the
// scene changes.
class ArenaIcon : public HudIcon {
public:
    static std::shared_ptr<HudIcon> create(Size, Size) {
        if (!isFunOpenByKey("fight_arena")) return nullptr;
        // Asked already here, so that the state may be known by the time a touch opens the dialog.
        arena().startArenaInfo();
        return std::make_shared<ArenaIcon>();
    }

    ArenaIcon() {
        for (const char* picture : {"bnt_01.png", "icon_military.png"}) hudParts::addPicture(*this, picture, 90);
    }

    void onEnter() override { refreshArenaNode(); }
    void onSceneChanged(int) override { refreshArenaNode(); }
    void touchEvent() override { ArenaController::openArenaView(); }

private:
    void refreshArenaNode() {
        const ServerType server = GlobalData::serverType();
        const bool isArena = server == SERVER_ARENA || server == SERVER_ARENA_TEST;
        // The server, the city and the feature's switch must all agree. It is checked again on
        // entering and on each change of scene, since the icon itself stays in place.
        setVisible(isArena && isInCity() && isFunOpenByKey("fight_arena"));
    }
};

constexpr HudIconRow kRow{"m_arenaNode", IconPlace::Arena, &ArenaIcon::create};

}  // namespace

// The row supplies the name, the place and the factory, so this call is all that puts the icon up.
void resetArenaNode() { makeHudIcon<ArenaIcon>(kRow); }
