// Shows what a reward holds, before it is earned.
#include <string>
#include <vector>

#include "CommonLib/Screens.h"
#include "RewardShowCell_ui.h"
#include "RewardShowView_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/FitPanel.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"

// The caller's entries go through create into the table, where each row is drawn in one of three
// ways: as an item, as a line of text, or by the look of its type.
class RewardShowView : public PanelPopup {
public:
    static std::shared_ptr<RewardShowView> create(const std::vector<RewardEntry>& rewards, const std::string& title);

    std::shared_ptr<RewardShowView_ui> ui;
};

namespace {

class RewardShowCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        const bool isText = reward.type == RewardEntry::kTextLine;
        // Ground and alignment are set either way, so a cell that showed a text line before gets
        // both back when it is refreshed with an item.
        ui->m_sprChestBg->setVisible(!isText);
        ui->m_nameLabel->setAlignment(isText ? HAlign::Center : HAlign::Left);
        // A text line gets an empty look, because it has neither item nor type picture to show.
        const RewardLook look = reward.isItem() ? itemLook(reward) : isText ? RewardLook{} : typeLook(reward.type);
        look.draw(*ui->m_iconNode, {.picture = 48, .ground = 48});
        // Only two kinds fill the name: a text line with its label, an item with its looked-up
        // name. For other types it is cleared, and countText below has to tell what there is.
        ui->m_nameLabel->setString(isText ? reward.label : reward.isItem() ? look.name : "");
        ui->m_cntLabel->setString(isText ? "" : reward.isItem() ? reward.count.text() : reward.countText());
    }
    std::shared_ptr<RewardShowCell_ui> ui;
};

const ScreenRows screens{
    {"RewardShowView",
     [](const Args& args) {
         // The first argument is required and goes through rewardsOf, as "7001" does in the
         // sample; the second is the title. With no arguments the opener yields null.
         return args.has(0) ? RewardShowView::create(rewardsOf(args.value(0)), args.text(1)) : nullptr;
     },
     {"7001", "Reward"}},
};

}  // namespace

std::shared_ptr<RewardShowView> RewardShowView::create(const std::vector<RewardEntry>& rewards,
                                                       const std::string& title) {
    auto view = std::make_shared<RewardShowView>();
    if (!RewardShowView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    view->ui->m_titleLabel->setString(title);
    view->ui->setTableViewDataSource<RewardShowCell>(view->ui->m_listNode, rewards);
    fitPanel(*view->ui->m_mainNode, *view->ui->m_listNode);
    return view;
}
