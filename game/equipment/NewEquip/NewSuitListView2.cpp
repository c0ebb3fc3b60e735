// One suit: its pieces in the chosen colour, each of which leads to the forge, and what they bring together.
#include <algorithm>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "NewSuitListView2_ui.h"
#include "engine/Colors.h"
#include "game/equipment/NewEquip/CatalogueColors.h"
#include "game/equipment/NewEquip/NewEquipListCell.h"
#include "game/equipment/NewEquip/NewEquipListColorCell.h"
#include "game/equipment/NewEquip/SuitRow.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Shows one suit and lets the player look at its family in other colours. The suit that create
// finds by id fills the heading and gives family_, and both stay as they are from then on. Each
// kColorClicked with a number runs refreshTableView, which finds the family's row in that colour,
// gathers and sorts its pieces into pieces_, hands them to the table and writes the bonuses. The
// same pieces_ answers the table's questions about cell sizes.
class NewSuitListView2 : public PopupBaseView {
public:
    static std::shared_ptr<NewSuitListView2> create(const std::string& suitId) {
        const CatalogueRows& all = equipment().getSuitXmlDataByType(kAll);
        const auto suit = std::ranges::find_if(all, [&](const CatalogueRowPtr& row) { return row->id == suitId; });
        auto view = std::make_shared<NewSuitListView2>();
        // An unknown id is caught first, so the iterator is dereferenced below only when it points
        // at a row.
        if (suit == all.end() || !NewSuitListView2_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        auto& ui = *view->ui;
        ui.m_titleLabel->setString(getLang("161026"));
        showSuit(ui, **suit);
        ui.m_desLabel->setString(getLang((*suit)->fields.text("suit_desc")));
        ui.setTableViewDataSource<NewEquipListColorCell>(ui.m_colorTableView, kColors);
        ui.m_colorTableView->setDragEnabled(false);
        view->family_ = (*suit)->fields.number("suit_group");
        // The screen starts in gold, whatever the colour of the suit it was opened with.
        view->refreshTableView(ColorGold);
        return view;
    }

    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kColorClicked, [this](const Value& color) {
            if (color.isNumber()) refreshTableView(color.integer());
        });
        UIComponent::showPopupView(HudMode::Plain);
    }
    // Both tables ask here and are told apart by their pointer. A negative index becomes a huge
    // one in the cast, so the bounds check answers it, like one past the end, with an empty size.
    Size cellSizeForTable(TableView* list, int idx) const {
        constexpr Size kColorCell{75, 40};
        const auto row = static_cast<std::size_t>(idx);
        if (list == ui->m_colorTableView) return kColorCell;
        return row < pieces_.size() ? pieces_[row].size() : Size{};
    }
    void onHelpBtnClick() { LuaController::showFAQ("45246"); }

    std::shared_ptr<NewSuitListView2_ui> ui;

private:
    /// Every shown suit, or piece.
    static constexpr int kAll = -1;
    inline static const std::vector<int> kColors{ColorWhite, ColorGreen, ColorBlue, ColorPurple, ColorRed, ColorGold};

    void refreshTableView(int color) {
        pieces_.clear();
        CatalogueRowPtr shown;
        for (const CatalogueRowPtr& suit : equipment().getSuitXmlDataByType(kAll)) {
            // Rows count colours from one lower than the colour cells: a chosen 4 finds the suits
            // whose colour is 3.
            if (suit->fields.number("suit_group") != family_ || suit->color != color - 1) continue;
            // Should several rows fit, the list holds the pieces of all of them, while the bonuses
            // are those of the last.
            shown = suit;
            for (const CatalogueRowPtr& piece : equipment().getEquipXmlDataByType(kAll)) {
                if (piece->fields.text("suit_id") == suit->id) pieces_.push_back({.piece = piece});
            }
        }
        // Pieces of the same site keep their catalogue order, because the sort is stable.
        std::ranges::stable_sort(pieces_, {},
                                 [](const CatalogueEntry& entry) { return entry.piece->fields.number("site"); });
        // Comes after filling and sorting, as cellSizeForTable reads pieces_ by the table's index.
        ui->setTableViewDataSource<NewEquipListCell>(ui->m_listTableView, pieces_);
        showBonuses(shown);
    }

    /// Without any, the texts of the colour before stay and only the values go.
    void showBonuses(const CatalogueRowPtr& suit) {
        // The place in each array is the number of the bonus less one; the shared showBonuses
        // titles them with 2, 4 and 6 pieces.
        const BonusLabels labels{{ui->m_effectLabel1, ui->m_effectLabel2, ui->m_effectLabel3},
                                 {ui->m_effNumLabelOrange1, ui->m_effNumLabelOrange2, ui->m_effNumLabelOrange3},
                                 {ui->m_effNumLabelGold1, ui->m_effNumLabelGold2, ui->m_effNumLabelGold3}};
        for (Label* value : labels.values) value->setString("");
        // The suit is null when the family has no row in this colour.
        if (!suit || !suit->fields.has("suit_num1") || !suit->fields.has("suit_para1")) return;
        ::showBonuses(labels, *suit, [](const std::string& effect, const Value& value) {
            return effectValue(effect, tonumber(value));
        });
        // A colour without a quality colour of its own falls back to that of plain text.
        const Color3 look = qualityColor(suit->color).value_or(colors::kText);
        for (Label* name : labels.names) name->setColor(look);
        for (Label* value : labels.values) value->setColor(look);
    }

    // The suit_group shared by the colours of one suit. It is compared exactly, which works for
    // numbers read through the same call.
    double family_ = 0;
    std::vector<CatalogueEntry> pieces_;
};

namespace {

// NewSuitListCell opens the screen by this name, with the suit's id as the argument.
const ScreenRows screens{{"NewSuitListView2", creates<&NewSuitListView2::create>, {"290105"}, Shown::Full}};

}  // namespace
