// Lists groups of rewards, each under its title.
#include <optional>
#include <string>
#include <vector>

#include "ActivityView_57133_list_ui.h"
#include "ActivityView_57133_rewardLine_ui.h"
#include "ActivityView_57133_rewardListCell_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Log.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardEntry.h"
#include "game/utility/TableViewExt.h"

struct RewardGroup {
    /// Text id of the title.
    std::string name;
    /// Stands under the title: the level that is needed, or else a text.
    std::optional<int> level;
    // Shown only while level is empty.
    std::string tips;
    std::vector<RewardEntry> reward;
};

class activityRewardList : public PanelPopup {
public:
    static std::shared_ptr<activityRewardList> create(std::vector<RewardGroup> groups);

    /// Builds the list, or draws it again.
    void initListTable();

    std::shared_ptr<ActivityView_57133_list_ui> ui;

private:
    // The list's functions read this by index each time they are called, so changed groups show
    // after another initListTable().
    std::vector<RewardGroup> groups_;
    // Null until the first initListTable(), which tells by it whether to build the list or to
    // reload it.
    TableViewExt* list_ = nullptr;
};

namespace {

constexpr float kRowWidth = 550;
constexpr float kHeadHeight = 100;
constexpr float kLineHeight = 70;
constexpr float kIconSize = 56;

// Three rewards make a row 100 + 3 * 70 = 310 high. The list and the cell both ask here, so the
// space that is reserved and the space that is drawn agree.
Size rowSize(const RewardGroup& group) {
    return {kRowWidth, kHeadHeight + kLineHeight * static_cast<float>(group.reward.size())};
}

/// One group: its title and a line for each of its rewards.
class rewardListCell : public TableViewCell {
public:
    // A cell may have shown another group before, so everything that depends on the group is set
    // again.
    void refresh(const RewardGroup& group) {
        ui->m_titleLabel->setString(getLang(group.name));
        // Asks whether there is a level, not how high it is: a level of 0 still hides the tips.
        ui->m_countLabel->setString(group.level ? getLang("151998", *group.level) : group.tips);
        const Size size = rowSize(group);
        setContentSize(size);
        // Heights count upwards, so the head moves up with the size to stay at the top edge.
        ui->m_itemHeadNode->setPositionY(size.height);
        // Otherwise the lines of the group shown before would remain under the new ones.
        ui->m_itemNode->removeAllChildren();
        for (std::size_t i = 0; i < group.reward.size(); ++i) {
            // The middle of line i, counted down from the node: -35, -105, -175 and so on.
            addLine(group.reward[i], -kLineHeight * (static_cast<float>(i) + 0.5f));
        }
    }
    std::shared_ptr<ActivityView_57133_rewardListCell_ui> ui;

private:
    void addLine(const RewardEntry& reward, float y) {
        const auto line = CCBReaderLoad<ActivityView_57133_rewardLine_ui>(*this);
        if (!line) return;
        const bool isKnown = LibaoCommonFunc::createItemInfoShow(
            reward, {.iconNode = line->m_iconNode, .iconSize = kIconSize, .nameLabel = line->m_nameLabel});
        // An unknown reward gets no line, but its place stays empty, because rowSize() counts it
        // too.
        if (!isKnown) return;
        line->m_numLabel->setString(reward.countText(" X"));
        line->nodeccb->setPosition(0, y);
        ui->m_itemNode->addChild(line->nodeccb);
    }
};

RewardGroup readGroup(const Dictionary& record) {
    RewardGroup group{record.text("name"), {}, record.text("tips"), rewardsOf(record["reward"])};
    // Set only if the record has one, since an empty level is what makes the cell show the tips.
    if (record.has("level")) group.level = record.integer("level");
    return group;
}

std::vector<RewardGroup> readGroups(const Array& records) {
    std::vector<RewardGroup> groups;
    for (const Dictionary& record : records.records()) groups.push_back(readGroup(record));
    return groups;
}

// The sample groups cover both kinds of subtitle, one with tips and one with a level.
const ScreenRows screens{
    {"activityRewardList",
     [](const Args& args) { return activityRewardList::create(readGroups(args.array(0))); },
     {Array{Dictionary{{"name", "9400840"}, {"tips", "Every day"}, {"reward", "7001"}},
            Dictionary{{"name", "9400841"}, {"level", 12}, {"reward", "7002"}}}}},
};

}  // namespace

std::shared_ptr<activityRewardList> activityRewardList::create(std::vector<RewardGroup> groups) {
    auto view = std::make_shared<activityRewardList>();
    if (!ActivityView_57133_list_ui::create(*view)) {
        logging::warn("activityRewardList loadccb error");
        return nullptr;
    }
    // Has to come before initListTable(), whose list asks for the number and sizes of the groups.
    view->groups_ = std::move(groups);
    view->watchOutside(view->ui->m_infoList);
    view->initListTable();
    return view;
}

void activityRewardList::initListTable() {
    if (list_) {
        list_->reloadData();
    } else {
        TableViewExt::Param param;
        param.direction = Direction::Vertical;
        // These functions hold a plain pointer to the view, so the list mustn't be used after the
        // view is gone.
        param.cellSizeFunc = [this](TableView&, int idx) { return rowSize(groups_[idx]); };
        param.numFunc = [this] { return groups_.size(); };
        param.cells<rewardListCell>([this](rewardListCell& cell, int idx) { cell.refresh(groups_[idx]); });
        list_ = TableViewExt::addTo(*ui->m_infoList, std::move(param));
    }
    // Scrolls only if the rows don't fit. Two groups of one reward each take 340, so a frame of
    // that height or more leaves touches off. Checked after a reload too, as the groups may have
    // changed.
    list_->setTouchEnabled(ui->m_infoList->getContentSize().height < list_->getContentSize().height);
}
