// The main screen's entry on an arena's server. There is no row for it: the host has an entry of its own.
#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/Arena/ArenaController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/ServerInfo.h"

namespace {

class ArenaIcon : public HudIcon {
public:
    static std::shared_ptr<ArenaIcon> create() {
        if (!isFunOpenByKey("fight_arena")) return nullptr;
        ArenaController::getInstance().startArenaInfo();
        return std::make_shared<ArenaIcon>();
    }

    ArenaIcon() {
        setVisible(false);
        for (const char* picture : {"bnt_01.png", "icon_military.png"}) hudParts::addPicture(*this, picture, 90);
    }

    void onSceneChanged(int) override {
        const ServerType server = GlobalData::serverType();
        const bool isArena = server == SERVER_ARENA || server == SERVER_ARENA_TEST;
        setVisible(isArena && isInCity() && isFunOpenByKey("fight_arena"));
    }
    void touchEvent() override { ArenaController::openArenaView(); }
};

const ScreenRows screens{{"ArenaIcon", creates<&ArenaIcon::create>, {}, Shown::Node}};

}  // namespace
