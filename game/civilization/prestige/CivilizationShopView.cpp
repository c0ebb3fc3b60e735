// The shop of the civilizations, which is paid with their score.
#include "CivilizationShopView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/prestige/CivilizationShopSales.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// The view sets only the title and the limits itself. The goods, the score and the buying are left
// to CivilizationShopSales.
class CivilizationShopView : public PopupBaseView {
public:
    static std::shared_ptr<CivilizationShopView> create();

    void onHelpButtonClick() { LuaController::showFAQ("45269"); }
    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<CivilizationShopView_ui> ui;
};

const ScreenRows screens{{"CivilizationShopView", creates<&CivilizationShopView::create>, {}, Shown::Full}};

std::shared_ptr<CivilizationShopView> CivilizationShopView::create() {
    auto view = std::make_shared<CivilizationShopView>();
    if (!CivilizationShopView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const CivilizationShopView_ui& ui = *view->ui;
    ui.m_titleTxt->setString(getLang("190368"));
    // The limit of the civilization value fills the first place in the text and that of the score
    // the second.
    ui.m_numLimitLabel->setString(getLang("5530228", CC_CMDITOA(civilizations().getCivilizationValueLimit()),
                                          CC_CMDITOA(civilizations().getCivilizationScoreLimit())));
    // As a child the sales node lives and enters together with this view. It keeps a reference to
    // the layout, which the view owns, so it must not be moved to a parent that outlives the view.
    // No countText is given, so the default text is used for the day's count.
    view->addChild(CivilizationShopSales::create({*view->ui, ui.m_listTableView, ui.m_numLabel}));
    return view;
}

}  // namespace
