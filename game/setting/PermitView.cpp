// The terms of the game, which a player reads and agrees to.
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "PermitView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/ScrolledText.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

// The view keeps no flag for the answer: whether m_yesSprite is visible is the answer, and the OK
// button is set from it.
class PermitView : public PopupBaseView {
public:
    // Returns null when the layout can't be built. The view is not put on the screen here; that is
    // left to whoever calls this.
    static std::shared_ptr<PermitView> create() {
        auto view = std::make_shared<PermitView>();
        if (!PermitView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        constexpr float kFont = 18;
        const auto text = Label::create(getLang("9440224"), kFont);
        text->setAnchorPoint(0, 1);
        text->setAlignment(HAlign::Left);
        view->ui->m_listNode->getContainer()->addChild(text);
        showScrolled(*view->ui->m_listNode, *text);
        return view;
    }

    // Each press turns the tick over. With the tick hidden, agrees becomes true, so the tick
    // appears and OK can be pressed; the next press hides it and locks OK again. Both must change
    // together, or OK would no longer match the tick.
    void onYesButtonClick() const {
        const bool agrees = !ui->m_yesSprite->isVisible();
        ui->m_yesSprite->setVisible(agrees);
        ui->m_okButton->setEnabled(agrees);
    }
    void onOkButtonClick() const { PopupViewController::removeLastPopupView(); }
    void onCloseButtonClick() const { PopupViewController::removeLastPopupView(); }

    std::shared_ptr<PermitView_ui> ui;
};

const ScreenRows screens{{"PermitView", creates<&PermitView::create>}};

}  // namespace
