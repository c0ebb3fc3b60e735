// A VIP wheel that another player has shown to his alliance.
#include <memory>

#include "CommonLib/Screens.h"
#include "VipTreasureBoxShareView_ui.h"
#include "game/generalTreasureBox/VipTreasureBoxNode.h"
#include "game/utility/PanelPopup.h"
#include "host/PopupViewController.h"

// A popup around a panel made by createShared. It has no controller behind it and shows only what
// the text holds.
class VipTreasureBoxShareView : public PanelPopup {
public:
    /// Nothing when no prize can be read.
    static std::shared_ptr<VipTreasureBoxShareView> create(const Dictionary& data) {
        const auto wheel = VipTreasureBoxNode::createShared(data.text("content"));
        auto view = std::make_shared<VipTreasureBoxShareView>();
        // Checked before the popup is added, so a text without a prize opens nothing.
        if (!wheel || !VipTreasureBoxShareView_ui::create(*view)) return nullptr;
        view->ui->m_nodeReward->addChild(wheel);
        view->watchOutside(view->ui->m_touchNode);
        PopupViewController::addPopupView(view, false);
        return view;
    }

    std::shared_ptr<VipTreasureBoxShareView_ui> ui;
};

namespace {

// The sample has twelve prizes in the form that readShared expects. Three of them, such as
// 200201X5X1, are marked as won.
const ScreenRows screens{
    {"VipTreasureBoxShareView",
     creates<&VipTreasureBoxShareView::create>,
     {Dictionary{{"content",
                  "200201X5X1|200300X2X0|200500X1X0|200203X3X1|200380X1X0|200400X1X0|"
                  "200412X1X0|200600X10X0|200510X1X1|200301X1X0|200310X1X0|200312X1X0"}}},
     Shown::Self},
};

}  // namespace
