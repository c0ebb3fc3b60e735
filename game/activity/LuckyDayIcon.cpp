// The lucky day's entry on the main screen: it shows as long as the day lasts.
#include "game/controller/ActivityController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/ActivityBox.h"
#include "host/CLuckdayController.h"

namespace {

class LuckyDayIcon : public HudIcon {
public:
    LuckyDayIcon() {
        const NodePtr box = ActivityBox::create(ActivityBox::LuckyDay);
        if (!box) return;
        box->setScale(0.9f);
        box->setPosition(hudParts::kMiddle);
        addChild(box);
    }

    void updateEvent() override { setVisible(CLuckdayController::getRemainTimes() > 0); }
    void touchEvent() override { ActivityController::shouActUIById("57091"); }
};

const HudIconRows icons{{"m_luckyDayNode", IconPlace::LuckyDay, makesIcon<LuckyDayIcon>}};

}  // namespace
