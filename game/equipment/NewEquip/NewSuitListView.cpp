// The catalogue of suits, forged and reforged, with the page of the stones.
#include <memory>

#include "CommonLib/Openers.h"
#include "NewSuitListCell_ui.h"
#include "NewSuitListView_ui.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "game/equipment/NewEquip/SuitRow.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Shows the catalogue as one popup with three pages, where two list suits in the same table and
// the third puts a node of stones in the table's place. The page buttons go through setPageState,
// which alone changes page_ and brings visibility, buttons and rows into line with it. A tapped
// cell opens NewSuitListView2 with the id of its suit. suitLevel stands outside the classes
// because showSuit calls it for other suit screens too.
enum suitPageState : int { SuitPageNone = -1, SuitPageNomal = 0, SuitPageReForm = 1, SuitPageStone = 2 };

// The reform flag picks the table of pieces to search. An unknown id and an empty list both give
// empty text, which showSuit turns into an empty label, and front() is reached only when there is
// a piece.
std::string suitLevel(const CatalogueRow& suit) {
    const SuitPieces& all = equipment().getSuitPieces(suit.isReform ? SuitReform : SuitNomal);
    const auto* pieces = findIn(all, suit.id);
    return !pieces || pieces->empty() ? "" : pieces->front()->fields.text("level");
}

class NewSuitListCell : public TableViewCell {
public:
    void refreshCell(const CatalogueRowPtr& suit) {
        suit_ = suit;
        // A row without suit_num1 gets no picture, names or bonuses; only its superior mark is set
        // below.
        if (suit->fields.has("suit_num1")) showWorth();
        const bool isSuperior = suit->fields.number("superior") != 0;
        ui->m_pSprite20->setVisible(isSuperior);
        ui->m_pSuperiorLabel->setString(isSuperior ? getLang("221029") : "");
    }
    // Refuses touches until refreshCell has given a row, since onTap reads suit_ without a check.
    bool onTouchBegan(float x, float y) override { return suit_ && isPointInside({x, y}); }
    // A finger that moves further than 10 is scrolling the list and must not open a suit.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(10); }
    void onTap(float, float) override { openFull("NewSuitListView2", {suit_->id}); }

    std::shared_ptr<NewSuitListCell_ui> ui;

private:
    void showWorth() {
        showSuit(*ui, *suit_);
        const BonusLabels bonuses{{ui->m_tipLabel1, ui->m_tipLabel2, ui->m_tipLabel3},
                                  {ui->m_effectLabel1, ui->m_effectLabel2, ui->m_effectLabel3},
                                  {ui->m_effNumLabel1, ui->m_effNumLabel2, ui->m_effNumLabel3}};
        // Sign, value and unit are joined as text: with a sign of + and a unit of %, a value of 5
        // reads +5%.
        showBonuses(bonuses, *suit_, [](const std::string& effect, const Value& value) {
            return CCCommonUtilsForLua::getEffPM(effect) + value.text() + CCCommonUtilsForLua::getEffFormat(effect);
        });
    }

    CatalogueRowPtr suit_;
};

class NewSuitListView : public PopupBaseView {
public:
    static std::shared_ptr<NewSuitListView> create() {
        auto view = std::make_shared<NewSuitListView>();
        if (!NewSuitListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        auto& ui = *view->ui;
        ui.m_titleLabel->setString(getLang("161026"));
        // The node is built once, to the height of its holder, and setPageState then only shows or
        // hides it. If it can't be made, the page stays empty and the popup still opens.
        if (const NodePtr stones =
                Screens::getInstance().create("SuitStoneView", {ui.node_stone->getContentSize().height}))
            ui.node_stone->addChild(stones);
        view->setPageState(SuitPageNomal);
        return view;
    }

    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    void setPageState(suitPageState page) {
        if (page == page_) return;
        page_ = page;
        const bool isStones = page == SuitPageStone;
        ui->node_stone->setVisible(isStones);
        ui->node_content->setVisible(!isStones);
        // The button of the current page is disabled and the other two are enabled.
        ui->m_suitBtn->setEnabled(page != SuitPageNomal);
        ui->m_remouldSuitBtn->setEnabled(page != SuitPageReForm);
        ui->m_stoneBtn->setEnabled(!isStones);
        // The hidden table keeps its rows here; going back to a suit page sets them anew.
        if (isStones) return;
        const CatalogueRows& suits = equipment().getSuitXmlDataByType(page == SuitPageReForm ? SuitReform : SuitNomal);
        ui->setTableViewDataSource<NewSuitListCell>(ui->m_listTableView, suits);
    }
    void onClickSuitBtn() { setPageState(SuitPageNomal); }
    void onClickRemouldSuitBtn() { setPageState(SuitPageReForm); }
    void onClickStonBtn() { setPageState(SuitPageStone); }
    void onHelpBtnClick() { LuaController::showFAQ("45246"); }

    std::shared_ptr<NewSuitListView_ui> ui;

private:
    // Differs from each real page, so that the first setPageState in create gets past its check
    // for the same page.
    suitPageState page_ = SuitPageNone;
};

namespace {

const ScreenRows screens{{"NewSuitListView", creates<&NewSuitListView::create>, {}, Shown::Full}};

}  // namespace
