// A miracle that is still being built: how long that takes.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MiracleInfoDetaiViewClosed_ui.h"
#include "engine/Label.h"
#include "game/KingdomMiracle/Miracle.h"
#include "game/utility/PanelPopup.h"
#include "host/GameClock.h"

namespace {

// Countdown for a miracle in the Creating state. It stores only the city index and reads the
// city's data anew at each refresh, so a changed end time shows up by itself.
class MiracleDetailViewUnlock : public PanelPopup {
public:
    static std::shared_ptr<MiracleDetailViewUnlock> create(int cityIndex) {
        auto view = std::make_shared<MiracleDetailViewUnlock>();
        if (!MiracleInfoDetaiViewClosed_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->cityIndex = cityIndex;
        // Needs the layout made above, since m_touchNode is reached through ui.
        view->watchOutside(view->ui->m_touchNode, Closes::AtPressOutside);
        return view;
    }

    void onEnter() override {
        refresh();
        scheduleInScene([this](float) { refresh(); }, 1);
    }

    std::shared_ptr<MiracleInfoDetaiViewClosed_ui> ui;

private:
    void refresh() {
        const Dictionary data = WorldController::getCityInfoByIndex(cityIndex).getLuaMap();
        const Miracle miracle(data);
        // Once the miracle has left this state the labels keep their last text; the view does not
        // close itself here.
        if (miracle.state != KingdomMiracleState::Creating || !data.has("updatetime")) return;
        // An end of 100 read at 130 gives 0 instead of -30, so no negative time is formatted.
        const double left = std::max(0.0, miracle.defence.end - getTimeStamp());
        ui->m_jinduTTF->setString(getLang("165014", format_time(left)));
        ui->m_titleTTF->setString(getLang("165009"));
        ui->m_descripTTF->setString(getLang("165017"));
    }

    int cityIndex = 0;
};

const ScreenRows screens{{"MiracleDetailViewUnlock",
                          creates<&MiracleDetailViewUnlock::create>,
                          {4825},
                          Shown::Dialog,
                          "left open: its clock stays at zero until the miracle stands"}};

}  // namespace
