// What places in the rankings of the golden eggs earn.
#include <memory>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EggTipsView_ui.h"
#include "game/utility/PrizesPopup.h"

// A popup with three entries, each a title and the rewards that belong to it, all read from one
// config row.
class EggTipsView : public PrizesPopup {
public:
    static std::shared_ptr<EggTipsView> create();

    std::shared_ptr<EggTipsView_ui> ui;
};

namespace {

Dictionary rankRewards() {
    // Only a row whose index is 1 counts. If there is none, the result is an empty dictionary, and
    // the lookups in create() find no rewards.
    for (const auto& [id, row] : getGroupByKey("golden_egg").records()) {
        if (row.integer("index") == 1) return row;
    }
    return {};
}

const ScreenRows screens{{"EggTipsView", creates<&EggTipsView::create>}};

}  // namespace

std::shared_ptr<EggTipsView> EggTipsView::create() {
    auto view = std::make_shared<EggTipsView>();
    // No view is handed out if its layout can't be made.
    if (!EggTipsView_ui::create(*view)) return nullptr;
    const EggTipsView_ui& ui = *view->ui;
    const Dictionary rewards = rankRewards();
    view->listPrizes(ui.m_touchNode, *ui.m_infoList,
                     {{getLang("175433"), rewards["rewardtype1"]},
                      {getLang("175434"), rewards["rewardtype2"]},
                      {getLang("175435"), rewards["rewardtype3"]}});
    return view;
}
