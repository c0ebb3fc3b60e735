// The neutral land's own shop, which is paid with the score that is won there.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NeutralShopCell_ui.h"
#include "NeutralShopView_ui.h"
#include "engine/Label.h"
#include "game/NeutralLand/NeutralShop/NeutralShopSales.h"
#include "game/controller/LiBaoController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class NeutralShopCell : public Layer {
public:
    struct Row {
        std::shared_ptr<SellItemInfo> good;
        NeutralShopSales* sales = nullptr;
    };

    static std::shared_ptr<NeutralShopCell> create(int) {
        auto cell = std::make_shared<NeutralShopCell>();
        return NeutralShopCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const Row& row, int) {
        row_ = row;
        NeutralShopRow(*ui).show(*row.good);
    }
    void onGetClick() { row_.sales->buy(row_.good->m_id, ui->m_iconNode->convertToWorldSpace({})); }

    std::shared_ptr<NeutralShopCell_ui> ui;

private:
    Row row_;
};

class NeutralShopView : public PopupBaseView {
public:
    static std::shared_ptr<NeutralShopView> create();

    void onEnter() override { UIComponent::showPopupView(1); }
    void onGetPointBtnClick() { openDialog("WorldMineHowView"); }
    void onHelpBtnClick() { LuaController::showFAQ("45264"); }

    std::shared_ptr<NeutralShopView_ui> ui;

private:
    void addPacks();
    void show(const NeutralShopSales::Goods& goods) {
        std::vector<NeutralShopCell::Row> rows;
        for (const auto& good : goods) rows.push_back({good, sales_.get()});
        ui->updateTableViewDataSource<NeutralShopCell>(ui->m_infoList, std::move(rows));
    }

    std::shared_ptr<NeutralShopSales> sales_;
};

std::shared_ptr<NeutralShopView> NeutralShopView::create() {
    constexpr float kGap = 40;
    auto view = std::make_shared<NeutralShopView>();
    if (!NeutralShopView_ui::create(*view, 1)) return nullptr;
    const NeutralShopView_ui& ui = *view->ui;
    view->addPacks();
    ui.m_titleTxt->setString(getLang("165295"));
    ui.m_nameTxt->setString(getLang("9400879", "Lv.1"));
    ui.m_prerogativeSign->setVisible(false);
    ui.m_helpBtn->setVisible(false);
    ui.m_timeTxt->setString(getLang("102164"));
    ui.m_timeTxt2->setPositionX(ui.m_timeTxt->getPositionX() + ui.m_timeTxt->getContentSize().width + kGap);
    view->addChild(view->sales_ =
                       NeutralShopSales::create(ui.m_svipPointTxt, ui.m_timeTxt2,
                                                [view = view.get()](const auto& goods) { view->show(goods); }));
    return view;
}

/// Without packs the list takes their place.
void NeutralShopView::addPacks() {
    constexpr char kPlace[] = "54";
    const bool hasPacks = !LiBaoController::getInstance().getExchangeListByShowType(kPlace).empty();
    if (const NodePtr packs =
            hasPacks ? Screens::getInstance().create("LuaGoldExchangeAdView", {kPlace, true}) : nullptr) {
        packs->setPosition(ui->m_adBaseNode->getContentSize().width / 2, 0);
        ui->m_adBaseNode->addChild(packs);
        return;
    }
    const float freed = ui->m_adBaseNode->getContentSize().height;
    ui->node_top->setPositionY(ui->node_top->getPositionY() + freed);
    const Size ground = ui->m_downBgSpr->getContentSize(), list = ui->m_infoList->getViewSize();
    ui->m_downBgSpr->setContentSize(ground.width, ground.height + freed);
    ui->m_infoList->setViewSize({list.width, list.height + freed});
}

namespace {

const ScreenRow screens[] = {{"NeutralShopView", creates<&NeutralShopView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
