// The shop of the civilizations as a page among the other shops.
#include "AllStoreCivilizationView_ui.h"
#include "CommonLib/Screens.h"
#include "game/civilization/prestige/CivilizationShopSales.h"
#include "host/UIComponent.h"

namespace {

class AllStoreCivilizationView : public Node {
public:
    static std::shared_ptr<AllStoreCivilizationView> create(Size viewSize);

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<AllStoreCivilizationView_ui> ui;
};

const ScreenRows screens{
    {"AllStoreCivilizationView", creates<&AllStoreCivilizationView::create>, {Array{640, 900}}, Shown::Node}};

// Gives null when the layout cannot be built. The layout has to come first, since the sales part
// is handed the page's own list and score label. It is added as a child and so stays with the
// page, which shows no count and therefore passes an empty countText.
std::shared_ptr<AllStoreCivilizationView> AllStoreCivilizationView::create(Size viewSize) {
    auto page = std::make_shared<AllStoreCivilizationView>();
    if (!AllStoreCivilizationView_ui::create(*page, ViewType::Titled, viewSize)) return nullptr;
    page->addChild(CivilizationShopSales::create(
        {.ui = *page->ui, .goods = page->ui->m_listTableView, .score = page->ui->m_numLabel, .countText = {}}));
    return page;
}

}  // namespace
