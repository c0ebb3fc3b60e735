// The best prizes of the gold wheel's plates, and what their spins score.
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldBoxTipsViewForLua_ui.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/utility/PrizeCell.h"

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
    if (!GoldBoxTipsViewForLua_ui::create(*view)) return nullptr;
    GoldBoxTipsViewForLua_ui& ui = *view->ui;
    view->watchOutside(ui.m_touchNode, Closes::ReleasedOutside);
    const Dictionary plate = goldBoxPlate(1);
    std::vector<PrizeRow>& rows = view->rows_;
    rows = prizeRows({{getLang("140461"), plate["rewardtype1"]},
                      {getLang("140462"), plate["rewardtype2"]},
                      {getLang("140479"), plate["rewardtype3"]}});
    if (!rows.empty()) {
        rows.push_back(
            {.closing = getLang("140502", ActivityController::goldBoxScoreQingtong(),
                                ActivityController::goldBoxScoreBaiyin(), ActivityController::goldBoxScoreHuangjin())});
    }
    ui.setTableViewDataSource<PrizeCell>(ui.m_infoList, rows);
    return view;
}
