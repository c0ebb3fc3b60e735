// The shop for dragon pieces as a page among the other shops.
#include "AllStoreDragonView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonShopSales.h"
#include "host/UIComponent.h"

namespace {

class AllStoreDragonView : public Node {
public:
    static std::shared_ptr<AllStoreDragonView> create(Size viewSize);

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<AllStoreDragonView_ui> ui;
};

const ScreenRows screens{{"AllStoreDragonView", creates<&AllStoreDragonView::create>, {Array{640, 900}}, Shown::Node}};

std::shared_ptr<AllStoreDragonView> AllStoreDragonView::create(Size viewSize) {
    auto page = std::make_shared<AllStoreDragonView>();
    if (!AllStoreDragonView_ui::create(*page, ViewType::Titled, viewSize)) return nullptr;
    const AllStoreDragonView_ui& ui = *page->ui;
    ui.m_timeWords->setString(getLang("102164"));
    page->addChild(DragonShopSales::create({.ui = *page->ui,
                                            .goods = ui.m_listTableView,
                                            .bluePicture = ui.m_bPicNode,
                                            .blue = ui.m_bNumLabel,
                                            .redPicture = ui.m_rPicNode,
                                            .red = ui.m_rNumLabel,
                                            .time = ui.m_timeLabel,
                                            .tip = ui.m_descNode}));
    return page;
}

}  // namespace
