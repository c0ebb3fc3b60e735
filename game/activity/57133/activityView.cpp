// The alliance's group-buy on a screen of its own: below the tiers stands what the chosen one brings, and how much more
// the next one would.
#include <algorithm>
#include <optional>
#include <vector>

#include "ActivityView_57133_heading_ui.h"
#include "ActivityView_57133_item_ui.h"
#include "ActivityView_57133_new_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/activity/57133/GroupBuyDesk.h"
#include "game/activity/57133/TierCarousel.h"
#include "game/controller/ActivityController.h"
#include "game/utility/EventPictures.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardEntry.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

namespace {

// Shows the group-buy on its own screen, with the rewards of the tier in the middle listed under
// the carousel. create() connects the parts: the desk's answers go to setActivitData(), and the
// carousel reports through rested when another tier is chosen. Both ways end in
// setRewardItemView(), which takes the tier from the carousel, compares its rewards with those of
// the following tier and rebuilds the list. tiers_ and the carousel must therefore come from the
// same answer.
constexpr float kHeading = 30, kRow = 80;
/// Where the counts stand when no column of increases follows.
constexpr float kLastColumn = 560;

/// How many of the same thing there are; nothing when there is none.
std::optional<double> countIn(const std::vector<RewardEntry>& rewards, const RewardEntry& reward) {
    // The same thing means an equal type and an equal id; the first match gives the count.
    const auto same = std::ranges::find_if(
        rewards, [&](const RewardEntry& other) { return other.type == reward.type && other.id == reward.id; });
    if (same == rewards.end()) return {};
    return tonumber(same->count);
}

class activityView : public PopupBaseView {
public:
    static std::shared_ptr<activityView> create();

    void onTipBtnClick() { LuaController::showFAQ("45259"); }
    void onNoteClick() { desk_->setContentShow(false); }
    void onArrowBtnClick() { desk_->setContentShow(true); }
    void onClickBuyBtn1() { desk_->onClickBuyBtn(0); }
    void onClickBuyBtn2() { desk_->onClickBuyBtn(1); }

    std::shared_ptr<ActivityView_57133_new_ui> ui;

private:
    void setActivitData(const GroupBuyInfo& info);
    void setRewardItemView();
    // Null when the layout can't be loaded; setRewardItemView() then leaves the row out.
    NodePtr heading(bool hasNext);
    // `later` is the count in the following tier, empty when that tier doesn't have this reward.
    NodePtr itemRow(const RewardEntry& reward, bool hasNext, std::optional<double> later);

    std::vector<GroupBuyTier> tiers_;
    GroupBuyDesk* desk_ = nullptr;
    TierCarousel* carousel_ = nullptr;
};

const ScreenRows screens{{"activityView", creates<&activityView::create>, {}, Shown::Full}};

std::shared_ptr<activityView> activityView::create() {
    constexpr float kPitch = 220;
    auto view = std::make_shared<activityView>();
    if (!ActivityView_57133_new_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    auto& ui = *view->ui;
    // Without the event's object the screen still opens, just without its picture.
    if (const ActivityEventObj event = ActivityController::getActObj(kGroupBuy))
        eventPictures::showAdvert(*ui.m_headPicNode, event);

    const auto carousel =
        TierCarousel::create(ui.m_reawrdListNode->getContentSize(), {.pitch = kPitch, .isShaded = true});
    view->carousel_ = carousel.get();
    // A bare pointer, since the carousel belongs to the view's own tree; a shared one would make
    // the two keep each other alive.
    carousel->rested = [view = view.get()] { view->setRewardItemView(); };
    ui.m_reawrdListNode->addChild(carousel);

    const auto desk = GroupBuyDesk::create(GroupBuyDesk::membersOf(ui, ui.m_infoList));
    view->desk_ = desk.get();
    desk->told = [view = view.get()](const GroupBuyInfo& info) { view->setActivitData(info); };
    view->addChild(desk);
    return view;
}

void activityView::setActivitData(const GroupBuyInfo& info) {
    ui->m_ruleContent->setString(
        getLang("151946", numberText(info.userPoint), numberText(info.buyMax), numberText(info.buyMax)));
    // What the player has bought and what he still may: with 7 of 25, the text gets 7 and 18.
    ui->m_buyTimeLbl->setString(
        getLang("9450194", numberText(info.userPoint), numberText(info.buyMax - info.userPoint)));
    tiers_ = info.rewardArr;
    // First the tiers, then the carousel, then the list, which reads both. setRewardList() doesn't
    // call rested, so the list has to be rebuilt here.
    carousel_->setRewardList(info);
    setRewardItemView();
    // An answer also turns the screen back from the purchases to the details.
    desk_->setContentShow(true);
}

void activityView::setRewardItemView() {
    constexpr float kMargin = 25;
    const std::size_t tier = carousel_->curRewardIndex();
    // True when the server sent no tiers, as the index is then 0; the list stays as it was.
    if (tier >= tiers_.size()) return;
    const std::vector<RewardEntry> rewards = readRewards(tiers_[tier].reward);
    // Empty for the last tier, which hides the column of increases.
    const auto next = tier + 1 < tiers_.size() ? readRewards(tiers_[tier + 1].reward) : std::vector<RewardEntry>();

    Node& items = *ui->m_itemBaseNode;
    // Three rewards make 30 + 3 * 80 + 25 = 295, the last 25 being free space at the bottom.
    const float height = kHeading + kRow * static_cast<float>(rewards.size()) + kMargin;
    items.removeAllChildren();
    items.setContentSize(items.getContentSize().width, height);
    // Fills from the top down: `top` starts at the full height and falls by each row's own height.
    // A row that failed to load takes no space.
    auto place = [&items, top = height](const NodePtr& row) mutable {
        if (!row) return;
        top -= row->getContentSize().height;
        row->setPosition(0, top);
        items.addChild(row);
    };
    place(heading(!next.empty()));
    for (const RewardEntry& reward : rewards) place(itemRow(reward, !next.empty(), countIn(next, reward)));

    // The fixed part stands on top of the list, so it moves up as the list grows.
    ui->m_contentView->setPositionY(height);
    const float whole = height + ui->m_contentView->getContentSize().height;
    ui->m_infoList->setScrollSize({items.getContentSize().width, whole});
    // Shows the upper end first: with a view of 400 and contents of 700 the offset is -300.
    // Contents of 350 get +50, which keeps them at the top, and can't be dragged.
    ui->m_infoList->setContentOffset({0, ui->m_infoList->getViewSize().height - whole});
    ui->m_infoList->setDragEnabled(whole > ui->m_infoList->getViewSize().height);
}

NodePtr activityView::heading(bool hasNext) {
    const auto row = CCBReaderLoad<ActivityView_57133_heading_ui>(*this);
    if (!row) return nullptr;
    row->m_moreTitle->setVisible(hasNext);
    // Without a second column the title moves to where itemRow() puts the counts, so the two stay
    // in line.
    if (!hasNext) row->m_countTitle->setPositionX(kLastColumn);
    return row->nodeccb;
}

NodePtr activityView::itemRow(const RewardEntry& reward, bool hasNext, std::optional<double> later) {
    constexpr float kIcon = 60;
    const auto row = CCBReaderLoad<ActivityView_57133_item_ui>(*this);
    if (!row) return nullptr;
    LibaoCommonFunc::createItemInfoShow(
        reward,
        {.iconNode = row->m_iconNode, .iconSize = kIcon, .nameLabel = row->m_nameLabel, .numLabel = row->m_numLabel});
    // Depends on the whole tier, not on this reward: if others have increases, the count keeps its
    // column even when this row shows none.
    if (!hasNext) row->m_numLabel->setPositionX(kLastColumn);
    row->m_arrow->setVisible(later.has_value());
    row->m_moreLabel->setVisible(later.has_value());
    // The increase, not the new count: 5 now and 8 in the following tier give "+3".
    if (later) row->m_moreLabel->setString("+" + CC_ITOA(*later - tonumber(reward.count)));
    return row->nodeccb;
}

}  // namespace
