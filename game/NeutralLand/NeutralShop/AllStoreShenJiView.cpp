// The neutral land's shop as a page among the other shops.
#include "AllStoreShenJiView_ui.h"
#include "CommonLib/Screens.h"
#include "game/NeutralLand/NeutralShop/NeutralShopSales.h"

namespace {

class AllStoreShenJiView : public Node {
public:
    static std::shared_ptr<AllStoreShenJiView> create(Size viewSize);

    std::shared_ptr<AllStoreShenJiView_ui> ui;
};

const ScreenRows screens{{"AllStoreShenJiView", creates<&AllStoreShenJiView::create>, {Array{640, 900}}, Shown::Node}};

std::shared_ptr<AllStoreShenJiView> AllStoreShenJiView::create(Size viewSize) {
    auto page = std::make_shared<AllStoreShenJiView>();
    // The layout has to be bound first, in the size that the caller gives, because the places
    // handed to the sales below come from it.
    if (!AllStoreShenJiView_ui::create(*page, ViewType::Titled, viewSize)) return nullptr;
    const AllStoreShenJiView_ui& ui = *page->ui;
    // As a child of the page the sales node enters with it, and its onEnter fills the list.
    page->addChild(NeutralShopSales::create({*page->ui, ui.m_infoList, ui.m_svipPointTxt, ui.m_timeTxt2}));
    return page;
}

}  // namespace
