// What a carrier's gift has brought.
#include <vector>

#include "CommonLib/Screens.h"
#include "ROzodaRewardCell_ui.h"
#include "ROzodaRewardView_ui.h"
#include "engine/Label.h"
#include "game/utility/FitPanel.h"
#include "game/utility/RewardLook.h"
#include "host/PopupBaseView.h"

// A view whose collect button merely closes it: nothing here sends a claim. The registered opener
// hands the reward array to create, which turns it into goods entries before the table gets them,
// and refreshCell paints one entry per row.
class ROzodaRewardCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        constexpr float kPicture = 60;
        const RewardLook look = itemLook(reward);
        look.draw(*ui->m_iconNode, {.picture = kPicture});
        ui->m_nameLabel->setString(look.name);
        ui->m_numLabel->setString(reward.count.text());
    }

    std::shared_ptr<ROzodaRewardCell_ui> ui;
};

class ROzodaRewardView : public PopupBaseView {
public:
    static std::shared_ptr<ROzodaRewardView> create(const Array& rewards);

    void onClickCollectBtn() { closeSelf(); }

    std::shared_ptr<ROzodaRewardView_ui> ui;
};

namespace {

const ScreenRows screens{{"ROzodaRewardView",
                          creates<&ROzodaRewardView::create>,
                          {Array{Dictionary{{"type", 7}, {"value", Dictionary{{"id", "200201"}, {"num", 5}}}}}},
                          Shown::Full}};

}  // namespace

std::shared_ptr<ROzodaRewardView> ROzodaRewardView::create(const Array& rewards) {
    auto view = std::make_shared<ROzodaRewardView>();
    // Without its layout the view is of no use, so the caller gets null and no entry is read.
    if (!ROzodaRewardView_ui::create(*view)) return nullptr;
    std::vector<RewardEntry> complete;
    for (const Value& entry : rewards) {
        // Every entry is an item, whatever its type says.
        const Dictionary item = entry.dictionary().dictionary("value");
        // Both fields must be there, so an entry lacking one gets no row at all. The sample entry
        // of type 7 becomes R_GOODS with id 200201 and count 5.
        if (item["id"] && item["num"]) complete.emplace_back(R_GOODS, item["id"], item["num"]);
    }
    view->ui->setTableViewDataSource<ROzodaRewardCell>(view->ui->m_infoList, std::move(complete));
    fitPanel(*view->ui->m_infoList->getParent(), *view->ui->m_infoList);
    return view;
}
