// What is in a pack of the day.
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "DailyRechargeDetailCell_ui.h"
#include "DailyRechargeDetailView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/FitPanel.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"

namespace {

// Splits a pack's text into entries and lists them in a pop-up, one cell to an entry. The view's
// create builds the layout, hands the entries over to the table and sizes the panel. An entry
// stays plain text until refreshCell parses it for the cell's icon, name and count.
class DailyRechargeDetailCell : public TableViewCell {
public:
    /// `entry` is an item's id and its count.
    void refreshCell(const std::string& entry) {
        constexpr float kMargin = 10;
        const auto fields = splitString(entry, ";");
        // "200201;5" gives the id 200201 and the count 5, while an entry without a count passes an
        // empty Value. A touch background 100 wide at scale 0.8 gives an icon size of 100 * 0.8 -
        // 10 = 70.
        LibaoCommonFunc::createItemInfoShow(
            {R_GOODS, fields[0], fields.size() > 1 ? Value(fields[1]) : Value()},
            {.iconNode = ui->m_iconNode,
             .iconSize = ui->m_iconTouchBg->getContentSize().width * ui->m_iconTouchBg->getScaleX() - kMargin,
             .nameLabel = ui->m_nameLabel,
             .numLabel = ui->m_numLabel});
    }

    std::shared_ptr<DailyRechargeDetailCell_ui> ui;
};

class DailyRechargeDetailView : public PanelPopup {
public:
    /// `items`: entries as "id;count", with "|" between them.
    static std::shared_ptr<DailyRechargeDetailView> create(const std::string& items) {
        auto view = std::make_shared<DailyRechargeDetailView>();
        if (!DailyRechargeDetailView_ui::create(*view)) return nullptr;
        std::vector<std::string> entries = splitString(items, "|");
        // An empty entry would otherwise get a row of its own with no id to show.
        std::erase(entries, "");
        view->ui->setTableViewDataSource<DailyRechargeDetailCell>(view->ui->m_listTableView, std::move(entries));
        fitPanel(*view->ui->m_titleLabel->getParent(), *view->ui->m_listTableView);
        view->watchOutside(view->ui->m_viewNode);
        return view;
    }

    std::shared_ptr<DailyRechargeDetailView_ui> ui;
};

const ScreenRows screens{
    {"DailyRechargeDetailView", creates<&DailyRechargeDetailView::create>, {"200201;5|200100;2|200110;2"}}};

}  // namespace
