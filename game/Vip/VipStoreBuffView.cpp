// What the bonuses that the player has bought in the SVIP store give him together.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "VipStoreBuffLine_ui.h"
#include "VipStoreBuffView_ui.h"
#include "engine/Label.h"
#include "game/Vip/VipStoreController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

namespace {

/// All bonuses of one name.
struct BuffLine {
    std::string name;
    // The sum over the bought goods of this name; 0 while none is bought.
    double value = 0;
    bool isPercent = true;
    // The smallest rank among its goods; lower ranks stand higher in the list.
    int rank = 0;
};

// Joins the store's goods with their bonus rows by item id and merges goods of the same name into
// one line, then sorts the lines by rank.
std::vector<BuffLine> buffLines() {
    constexpr int kFlat = 1;
    std::map<std::string, Dictionary> rows;
    // A later row with the same item id replaces an earlier one.
    for (const auto& [id, row] : getGroupByKey("svip_shop_buff").records()) rows[row.text("item_id")] = row;
    std::vector<BuffLine> lines;
    for (const auto& good : ToolController::getSellItemsByScaleType(VipStoreController::kSaleType)) {
        const auto* found = findIn(rows, good->m_id);
        const bool isBought = good->m_totalBuy > 0;
        // Goods without a bonus row are left out, as are those off sale that were never bought. A
        // bought one still counts after its sale has ended.
        if (good->m_type2 != 1 || !found || (good->m_onsale == 0 && !isBought)) continue;
        const Dictionary& row = *found;
        const std::string name = row.text("name");
        const int rank = row.integer("rank", 1);
        auto line = std::find_if(lines.begin(), lines.end(), [&](const BuffLine& known) { return known.name == name; });
        // The first good of a name creates the line and decides whether it is a percentage; later
        // ones only add to the value and may lower the rank.
        if (line == lines.end()) line = lines.insert(lines.end(), {name, 0, row.integer("buff_type") != kFlat, rank});
        // However often it was bought, it counts once.
        if (isBought) line->value += row.number("buff_num");
        line->rank = std::min(line->rank, rank);
    }
    // The stable sort keeps lines of equal rank in the order in which their names first came up.
    std::stable_sort(lines.begin(), lines.end(), [](const BuffLine& a, const BuffLine& b) { return a.rank < b.rank; });
    return lines;
}

class ItemBuffcell : public TableViewCell {
public:
    void refreshCell(const BuffLine& line, int index) const {
        ui->m_nameTxt->setString(getLang(line.name));
        ui->m_valueTxt->setString("+" + numberText(line.value) + (line.isPercent ? "%" : ""));
        ui->m_bg1->setVisible(index % 2 == 0);
    }

    std::shared_ptr<VipStoreBuffLine_ui> ui;
};

class VipStoreBuffView : public PopupBaseView {
public:
    static std::shared_ptr<VipStoreBuffView> create() {
        auto view = std::make_shared<VipStoreBuffView>();
        if (!VipStoreBuffView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("9400878"));
        addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->getContentSize().height);
        // The lines are worked out here, when the view is created, and handed over as a finished
        // list.
        view->ui->setTableViewDataSource<ItemBuffcell>(view->ui->m_buffList, buffLines());
        return view;
    }

    std::shared_ptr<VipStoreBuffView_ui> ui;
};

const ScreenRows screens{{"VipStoreBuffView", creates<&VipStoreBuffView::create>, {}, Shown::Full}};

}  // namespace
