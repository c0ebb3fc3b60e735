// The arena's time and scores, over the world map of an arena server.
#include <algorithm>

#include "ArenaPro_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Arena/ArenaController.h"
#include "game/utility/HudProgressBar.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"

namespace {

// Shows the shared controller's numbers and keeps none itself. Its visibility is settled in
// refreshSelf(), the figures in tick(), apart from each other.
class ArenaPro : public HudProgressBar {
public:
    static std::shared_ptr<ArenaPro> create() {
        auto bar = std::make_shared<ArenaPro>();
        bar->setName("m_monsterProNode");
        bar->ui = CCBReaderLoad<ArenaPro_ui>(*bar);
        if (!bar->ui) return nullptr;
        bar->place(bar->ui->nodeccb, *bar->ui->m_pNode10, 1);
        bar->refreshSelf();
        return bar;
    }

    void onEnter() override {
        HudProgressBar::onEnter();
        // Time and scores are read anew each second, so a score that was pushed shows with the
        // next tick.
        scheduleInScene([this](float) { tick(); }, 1);
    }

    std::shared_ptr<ArenaPro_ui> ui;

private:
    void tick() {
        // Held at 0 once the end has passed, so that the clock doesn't run below zero.
        const double left = std::max(0.0, arena().endTime - getTimeStamp());
        // Before the settings have come the total is 0; the share is then 0 instead of a division
        // by zero, and the bar is full.
        const double share = arena().totalTime > 0 ? left / arena().totalTime : 0;
        ui->m_time->setString(getLang("164056", format_time(left)));
        // The bar shows the time gone by: with 150 of 600 seconds left the share is 0.25 and the
        // bar stands at 75.
        ui->m_timeProgress->setPercentage(static_cast<float>((1 - share) * 100));
        ui->m_greenScore->setString(getLang("165266", CC_CMDITOA(arena().ownScore)));
        ui->m_blueScore->setString(getLang("106235", CC_CMDITOA(arena().enemyScore)));
    }

    void refreshSelf() override {
        const ServerType server = GlobalData::serverType();
        setVisible(SceneController::getCurrentSceneId() == SCENE_ID_WORLD &&
                   (server == SERVER_ARENA || server == SERVER_ARENA_TEST));
        moveBesideMarches();
    }
};

const ScreenRows screens{
    {"ArenaPro", creates<&ArenaPro::create>, {}, Shown::Node},
};

}  // namespace
