// How a player earns score in the neutral land.
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "WorldMineHowCell_ui.h"
#include "WorldMineHowView_ui.h"
#include "engine/Label.h"
#include "game/utility/HoldAtTop.h"
#include "game/utility/PanelPopup.h"

// Shows a fixed list of three ways to earn score, one text in each cell; create fills everything,
// so nothing is loaded or refreshed later, and a press outside the panel closes it.
class WorldMineHowCell : public TableViewCell {
public:
    void refreshCell(const std::string& way) const { ui->m_descLabel->setString(way); }

    std::shared_ptr<WorldMineHowCell_ui> ui;
};

class WorldMineHowView : public PanelPopup {
public:
    static std::shared_ptr<WorldMineHowView> create() {
        auto view = std::make_shared<WorldMineHowView>();
        // Without its layout there is no view, and the caller gets null; everything below relies
        // on ui being there.
        if (!WorldMineHowView_ui::create(*view)) return nullptr;
        view->watchOutside(view->ui->m_touchNode1, Closes::AtPressOutside);
        view->ui->m_titleLabel->setString(getLang("165226"));
        // The order here is the order of the rows; a further way needs just another text.
        const std::vector<std::string> ways{getLang("165227"), getLang("165228"), getLang("165229")};
        view->ui->setTableViewDataSource<WorldMineHowCell>(view->ui->m_listNode, ways);
        constexpr float kBeyondTop = 10;
        holdAtTop(*view->ui->m_listNode, kBeyondTop);
        return view;
    }

    std::shared_ptr<WorldMineHowView_ui> ui;
};

namespace {

const ScreenRows screens{{"WorldMineHowView", creates<&WorldMineHowView::create>}};

}  // namespace
