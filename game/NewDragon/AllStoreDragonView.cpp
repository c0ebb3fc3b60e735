// The shop for dragon pieces as a page among the other shops.
#include "AllStoreDragonView_ui.h"
#include "CommonLib/Screens.h"
#include "game/NewDragon/DragonShopSales.h"
#include "host/UIComponent.h"

namespace {

class AllStoreDragonView : public Node {
public:
    static std::shared_ptr<AllStoreDragonView> create(Size viewSize);

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<AllStoreDragonView_ui> ui;
};

// Lists the page under its name; the array holds the size, 640 by 900, that create takes as its
// argument.
const ScreenRows screens{{"AllStoreDragonView", creates<&AllStoreDragonView::create>, {Array{640, 900}}, Shown::Node}};

std::shared_ptr<AllStoreDragonView> AllStoreDragonView::create(Size viewSize) {
    auto page = std::make_shared<AllStoreDragonView>();
    if (!AllStoreDragonView_ui::create(*page, ViewType::Titled, viewSize)) return nullptr;
    // The sales are built upon page->ui, so this has to follow the creation of the ui; if that
    // fails, the page is given up above.
    page->addChild(DragonShopSales::create(*page->ui));
    return page;
}

}  // namespace
