// The best prizes of the gold wheel's plates, and what their spins score.
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldBoxTipsViewForLua_ui.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/utility/PrizesPopup.h"

// A popup that is filled once, in `create`, and has nothing to update afterwards.
class GoldBoxTipsView : public PrizesPopup {
public:
    static std::shared_ptr<GoldBoxTipsView> create();

    std::shared_ptr<GoldBoxTipsViewForLua_ui> ui;
};

namespace {

const ScreenRows screens{{"GoldBoxTipsView", creates<&GoldBoxTipsView::create>}};

}  // namespace

std::shared_ptr<GoldBoxTipsView> GoldBoxTipsView::create() {
    auto view = std::make_shared<GoldBoxTipsView>();
    // The ui comes first because the list is built on its nodes; if it fails, the caller gets null
    // instead of a screen.
    if (!GoldBoxTipsViewForLua_ui::create(*view)) return nullptr;
    const GoldBoxTipsViewForLua_ui& ui = *view->ui;
    // All three prize lists stand in the row of plate 1. The index matters: in the row of the gold
    // plate `rewardtype1` holds the score boxes instead.
    const Dictionary plate = goldBoxPlate(1);
    view->listPrizes(ui.m_touchNode, *ui.m_infoList,
                     {{getLang("140461"), plate["rewardtype1"]},
                      {getLang("140462"), plate["rewardtype2"]},
                      {getLang("140479"), plate["rewardtype3"]}},
                     getLang("140502", ActivityController::goldBoxScoreQingtong(),
                             ActivityController::goldBoxScoreBaiyin(), ActivityController::goldBoxScoreHuangjin()));
    return view;
}
