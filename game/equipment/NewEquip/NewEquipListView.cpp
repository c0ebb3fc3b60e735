// The catalogue's best pieces for one site: those that the lord's level lets him draw, then the others.
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "EquipmentPropertyTips_ui.h"
#include "NewEquipListView_ui.h"
#include "engine/Label.h"
#include "game/equipment/NewEquip/NewEquipListCell.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"

// Shows the pieces of one site in two sections, each under a header row. create() lets list() fill
// m_data first and then hands it to the table, which draws its rows with NewEquipListCell;
// cellSizeForTable() reads the same entries, so their order must match the table's. The small tips
// popup below is opened from here by its registered name.
class NewEquipListView : public PopupBaseView {
public:
    static std::shared_ptr<NewEquipListView> create(int site) {
        auto view = std::make_shared<NewEquipListView>();
        if (!NewEquipListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->ui->m_titleLabel->setString(getLang("119012"));
        view->ui->mTitleLbl->setString(getLang("720137"));
        view->list(site);
        view->ui->setTableViewDataSource<NewEquipListCell>(view->ui->m_listTableView, view->m_data);
        return view;
    }

    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override { UIComponent::showPopupView(HudMode::Map); }
    // Rows differ in height, so each entry is asked for its own. An index past the end gets the
    // size of a plain piece.
    Size cellSizeForTable(TableView*, int idx) const {
        constexpr Size kPiece{640, 250};
        const auto row = static_cast<std::size_t>(idx);
        return row < m_data.size() ? m_data[row].size() : kPiece;
    }

    /// For hosts whose own way back isn't there over a catalogue.
    void onClickReturn() { PopupViewController::goBackPopupView(); }
    void onHelpBtnClick() { LuaController::showFAQ("45202"); }
    void onTipBtnClick() { openDialog("EquipmentPropertyTips"); }

    std::shared_ptr<NewEquipListView_ui> ui;

private:
    void list(int site) {
        // Any other site leaves the list empty, without even a header.
        if (site < EquipSingleWeapon || site > EquipSingleRing) return;
        using Header = CatalogueEntry::Header;
        const int level = GlobalData::playerInfo().level();
        std::vector<CatalogueEntry> others;
        // Added before the pieces are looked at, so this header is there even if none is within
        // reach.
        m_data.push_back({.piece = {}, .header = Header::InReach});
        for (const CatalogueRowPtr& piece : equipment().getEquipXmlDataByType(site)) {
            (piece->fields.number("Designs_lv") <= level ? m_data : others).push_back({.piece = piece});
        }
        // Without this, the second header would stand above nothing.
        if (others.empty()) return;
        m_data.push_back({.piece = {}, .header = Header::OutOfReach});
        m_data.insert(m_data.end(), others.begin(), others.end());
    }

    std::vector<CatalogueEntry> m_data;
};

namespace {

class EquipmentPropertyTips : public PopupBaseView {
public:
    static std::shared_ptr<EquipmentPropertyTips> create() {
        auto view = std::make_shared<EquipmentPropertyTips>();
        return EquipmentPropertyTips_ui::create(*view, ViewType::OwnTitle) ? view : nullptr;
    }
    void onTipCloseBtnClick() { closeSelf(); }

    std::shared_ptr<EquipmentPropertyTips_ui> ui;
};

const ScreenRows screens{{"NewEquipListView", creates<&NewEquipListView::create>, {0}, Shown::Full},
                         {"EquipmentPropertyTips", creates<&EquipmentPropertyTips::create>}};

}  // namespace
