// The neutral land's own shop, which is paid with the score that is won there.
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NeutralShopView_ui.h"
#include "engine/Label.h"
#include "game/LiBao/PackBanner.h"
#include "game/NeutralLand/NeutralShop/NeutralShopSales.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

class NeutralShopView : public PopupBaseView {
public:
    static std::shared_ptr<NeutralShopView> create();

    void onGetPointBtnClick() { openDialog("WorldMineHowView"); }
    void onHelpBtnClick() { LuaController::showFAQ("45264"); }

    std::shared_ptr<NeutralShopView_ui> ui;

private:
    void addPacks();
};

std::shared_ptr<NeutralShopView> NeutralShopView::create() {
    constexpr float kGap = 40;
    auto view = std::make_shared<NeutralShopView>();
    if (!NeutralShopView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const NeutralShopView_ui& ui = *view->ui;
    // Gives the list its final height before the sales node fills it.
    view->addPacks();
    ui.m_nameTxt->setString(getLang("9400879", "Lv.1"));
    ui.m_helpBtn->setVisible(false);
    // The countdown follows its caption by the measured width, as that changes with the language:
    // a caption at 100 that is 80 wide puts it at 220.
    ui.m_timeTxt2->setPositionX(ui.m_timeTxt->getPositionX() + ui.m_timeTxt->getContentSize().width + kGap);
    view->addChild(NeutralShopSales::create({*view->ui, ui.m_infoList, ui.m_svipPointTxt, ui.m_timeTxt2}));
    return view;
}

/// Without packs the list takes their place.
void NeutralShopView::addPacks() {
    // Only when no banner was added does the rest run. With a banner node 200 high the upper part
    // moves up by 200, and the background and the list grow by the same 200, so a list of 500
    // becomes 700 and no gap stays between them. It must run once per view, since each run would
    // add the height again.
    if (addPackBanner(*ui->m_adBaseNode, "54")) return;
    const float freed = ui->m_adBaseNode->getContentSize().height;
    ui->node_top->setPositionY(ui->node_top->getPositionY() + freed);
    const Size ground = ui->m_downBgSpr->getContentSize(), list = ui->m_infoList->getViewSize();
    ui->m_downBgSpr->setContentSize(ground.width, ground.height + freed);
    ui->m_infoList->setViewSize({list.width, list.height + freed});
}

namespace {

const ScreenRows screens{{"NeutralShopView", creates<&NeutralShopView::create>, {}, Shown::Full}};

}  // namespace
