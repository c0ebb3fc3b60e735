// The expedition's milestones and how far the player and his alliance have come.
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/fortress/FortressController.h"
#include "game/fortress/FortressNotifications.h"
#include "game/utility/RecordList.h"

namespace {

class FortressActView : public RecordPage {
public:
    static NodePtr create() {
        FortressController::getInstance().startGetPointData();
        return build<FortressActView>(getLang("event_expedition"), milestones, getLang("expedition_no_rewards"),
                                      {kFortressPoints});
    }

    void onExit() override {
        // The main screen's entry glows while a reward waits.
        const auto layer = UiCompoentControoller::getInstance().getCompoentLayer();
        if (layer && layer->check_17_WK_State()) layer->reset_17_WK_Node();
    }

private:
    static Rows milestones() {
        constexpr int kPersonal = 1;
        Rows rows;
        for (const auto& [id, entry] : getGroupByKey("new_wk_person_reward")) {
            const Dictionary row = entry.dictionary();
            if (row.integer("stage") != FortressController::getInstance().getCurStage()) continue;
            rows.push_back(
                {getLang(row.integer("type") == kPersonal ? "expedition_own_points" : "expedition_alliance_points"),
                 getLang("expedition_target", CC_CMDITOA(row.number("target")))});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"FortressActView", creates<&FortressActView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
