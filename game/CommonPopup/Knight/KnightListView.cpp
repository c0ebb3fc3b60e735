// The knight titles by rank, with the one that the lord wears on top.
#include <algorithm>
#include <cmath>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "KnightListCell_lua_ui.h"
#include "KnightListView_lua_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/FoldedList.h"
#include "game/utility/KnightTitles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FaqHelper.h"
#include "host/GameClock.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"

namespace {

constexpr char kFirstTitle[] = "KL_First";
/// A rank was opened or closed.
constexpr Notification kRanksChanged{"knight.list.view.up"};
/// Taps may go so far up or down.
constexpr float kReach = 20;

// The ranks are read once in create, and the folding list asks for them through callbacks. A fold
// changes a flag in ranks_ and posts kRanksChanged; putting on a title arrives as kTitlePutOn.
// Both lead to a refresh of the list. Touches on the head are handled here, while the rows take
// their own and hand them back through openTitle or tapRank.
class KnightListView : public PopupBaseView {
public:
    /// `rank` is brought into view; 0 for the top.
    static std::shared_ptr<KnightListView> create(int rank);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_headNode, x, y); }
    void onTouchEnded(float x, float y) override;
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45224"); }
    Node* getGuideNode(std::string_view key) override;

    /// `row` is where its badges stand.
    void openTitle(const KnightTitle& title, Vec2 touch, const Node& row);
    void tapRank(int group, Vec2 touch) const { list_->tap(group, touch); }

    std::shared_ptr<KnightListView_lua_ui> ui;

private:
    struct Rank {
        int rank = 0;
        std::vector<int> titles;
        bool isOpen = false;
    };
    void showWorn();

    std::vector<Rank> ranks_;
    // Belongs to m_listNode; create sets it before the view is handed out.
    FoldedList* list_ = nullptr;
    std::string guideKey_;
    // The bubble of a locked title. While it is set, a tap on a title deals with the bubble alone.
    NodePtr bubble_;
};

/// A title in the list.
class KnightTitleCell : public Layer {
public:
    static std::shared_ptr<KnightTitleCell> create(KnightListView& view, int group, int id, Size size);

    void onEnter() override {
        // The timer first fires after a second, so the time is shown once by hand.
        showTime();
        scheduleInScene([this](float) { showTime(); }, 1);
    }
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_bgNode, x, y); }
    // Only the vertical way counts: 20 up or down is still a tap, 21 is a scroll, and moving
    // sideways doesn't matter.
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) <= kReach; }
    /// Beside the row a finger means what it was let go on.
    void onTap(float x, float y) override {
        if (isTouchInside(ui->m_bgNode, x, y)) view_->openTitle(title_, {x, y}, *ui->m_mateNode);
        else view_->tapRank(group_, {x, y});
    }

    std::shared_ptr<KnightListCell_lua_ui> ui;

private:
    void showBadges();
    void showTime() { ui->m_timeLabel->setString(knightTimeLeft(title_)); }

    // A plain pointer, since the cells live in the list inside that view.
    KnightListView* view_ = nullptr;
    int group_ = 0;
    KnightTitle title_;
};

const ScreenRows screens{{"KnightListView", creates<&KnightListView::create>, {}, Shown::Full}};

constexpr Color3 kOrange{255, 165, 0};

std::shared_ptr<KnightTitleCell> KnightTitleCell::create(KnightListView& view, int group, int id, Size size) {
    const KnightTitle title = KnightTitleController::getKnightInfoById(id);
    auto cell = std::make_shared<KnightTitleCell>();
    // An id without a title skips loading the layout, so the single test below covers both
    // failures.
    const auto ui = title ? CCBReaderLoad<KnightListCell_lua_ui>(*cell, 0, size) : nullptr;
    if (!ui) return nullptr;
    ui->addTo(*cell);
    cell->view_ = &view;
    cell->group_ = group;
    cell->title_ = title;
    const bool isLocked = !title.isBuildLvConditionOkToUnlock(),
               isWorn = title.getItemId() == KnightTitleController::getCurrentOnId();
    ui->m_nameLabel->setString(getLang(title.getName()));
    ui->m_tagLabel->setString(knightTag(title.getType()));
    ui->m_tagLabel->setColor(isLocked ? colors::kRed : kOrange);
    // Has to follow the texts, because the common centre depends on how wide both labels have
    // become.
    centreTogether(*ui->m_nameLabel, *ui->m_tagLabel, size.width / 2);
    ui->m_lockSpr->setVisible(isLocked);
    ui->m_markSpr->setVisible(isWorn);
    cell->showBadges();
    return cell;
}

/// Badges that are missing are grey, and those of a title that waits to be activated pulse.
void KnightTitleCell::showBadges() {
    constexpr float kPulse = 0.8f;
    constexpr std::uint8_t kFaint = 120;
    const bool isLocked = !title_.isBuildLvConditionOkToUnlock(), isNormal = title_.getType() == KnightType::Normal;
    // Whether the badges still matter. Normal titles always need them, Ancient ones until they are
    // unlocked, and the others once their time is over: an end at 100 counts as needed when it is
    // 150.
    const bool isNeeded = isNormal || (title_.getType() == KnightType::Ancient ? !title_.getBeUnlocked()
                                                                               : title_.getEndTime() < getTimeStamp());
    const bool isWorn = title_.getItemId() == KnightTitleController::getCurrentOnId();
    const std::vector<int> badges = badgesOf(title_);
    const float apart = badgesApart(badges.size());
    addBadges(*ui->m_mateNode, badges, isNormal ? BadgeLook::Item : BadgeLook::Placed, sized(apart, 2 * apart), true);
    const auto& places = ui->m_mateNode->getChildren();
    // Relies on addBadges having put one child for each badge into the node, in the same order.
    // The method runs once for a new cell, so no older badges stand in front.
    for (std::size_t i = 0; i < badges.size(); ++i) {
        const auto& parts = places[i]->getChildren();
        places[i]->setScale(sized(1, 1.5f));
        parts.back()->setColor(kOrange);
        const bool isHeld = ToolController::getToolInfoByIdForLua(badges[i]).getCNT() > 0;
        // A locked title greys its needed badges even if they are held. Badges that no longer
        // matter keep their colours.
        if (isNeeded && (isLocked || !isHeld)) {
            for (const NodePtr& part : parts) {
                if (const auto picture = std::dynamic_pointer_cast<Sprite>(part)) picture->setGray(true);
            }
            parts.back()->setColor({255, 255, 255});
        } else if (!isNormal && isNeeded && !isWorn) {
            parts.front()->runAction(
                actions::repeatForever(actions::sequence({actions::fadeTo(kPulse, kFaint), actions::fadeIn(kPulse)})));
        }
    }
}

std::shared_ptr<KnightListView> KnightListView::create(int rank) {
    auto view = std::make_shared<KnightListView>();
    if (!KnightListView_lua_ui::create(*view)) return nullptr;
    const bool isInTutorial = GuideController::isInTutorial();
    for (const Value& each : KnightTitleController::getShowKnightListRank()) {
        Rank& added = view->ranks_.emplace_back();
        added.rank = each.integer();
        // In the tutorial all ranks start open, because getGuideNode looks for the first row of
        // the first rank and a closed rank shows none.
        added.isOpen = isInTutorial;
        for (const Value& id : KnightTitleController::getShowKnightIdsByRank(added.rank))
            added.titles.push_back(id.integer());
    }
    KnightListView* self = view.get();
    // Looks the rank up at each call, so the callbacks see the current flags. ranks_ is complete
    // before the list is created and doesn't change its size later.
    const auto at = [self](int group) -> Rank& { return self->ranks_[group]; };
    const Size row{view->ui->m_listNode->getContentSize().width, sized(210, 418)};
    const auto list = FoldedList::create(
        {.size = view->ui->m_listNode->getContentSize(),
         .rowHeight = row.height,
         .headerHeight = sized(90, 150),
         .isTap = [](const Touch& touch, const Node&) { return std::fabs(touch.way().y) <= kReach; },
         .groups = [self] { return static_cast<int>(self->ranks_.size()); },
         .title = [at](int group) { return getLang(KnightTitleController::getRankName(at(group).rank)); },
         .rows = [at](int group) { return static_cast<int>(at(group).titles.size()); },
         .isOpen = [at](int group) { return at(group).isOpen; },
         .toggle =
             [at](int group) {
                 at(group).isOpen = !at(group).isOpen;
                 // The flag alone changes nothing on screen; the observer from onEnter refreshes
                 // the list.
                 CCSafeNotificationCenter::postNotification(kRanksChanged);
             },
         .createRow = [self, at, row](int group, int title) -> NodePtr {
             return KnightTitleCell::create(*self, group, at(group).titles[title], row);
         }});
    if (!list) return nullptr;
    view->list_ = list.get();
    view->ui->m_listNode->addChild(list);
    const auto wanted =
        std::find_if(view->ranks_.begin(), view->ranks_.end(), [&](const Rank& each) { return each.rank == rank; });
    // With ranks 3, 5 and 7 a wanted 5 shows group 1. A rank that isn't listed, such as the 0 for
    // the top, leaves the list where it starts.
    if (wanted != view->ranks_.end()) list->showGroup(static_cast<int>(wanted - view->ranks_.begin()));
    return view;
}

void KnightListView::onEnter() {
    constexpr int kBesideTitles = 3;
    UIComponent::showEquipOrBagBtn(kBesideTitles);
    // Puts the host's button back when the screen is left, matching the call above.
    atExit([] { UIComponent::showEquipOrBagBtn(0); });
    CCSafeNotificationCenter::observe(this, kRanksChanged, [this] { list_->refresh(); });
    CCSafeNotificationCenter::observe(this, kTitlePutOn, [this] {
        showWorn();
        list_->refresh();
    });
    setTitleName(getLang("160297"));
    showWorn();
    list_->refresh();
    // Asks for the worn title at every tick, so the time follows a change of title without a new
    // timer. The rows count their own.
    scheduleInScene(
        [this](float) { ui->m_timeLabel->setString(knightTimeLeft(KnightTitleController::getCurrentOnInfo())); }, 1);
}

void KnightListView::showWorn() {
    const KnightTitle worn = KnightTitleController::getCurrentOnInfo();
    ui->m_iconNode->removeAllChildren();
    ui->m_glowNode->setVisible(static_cast<bool>(worn));
    ui->m_titleLabel->setString(worn ? knightCaption(worn) : std::string());
    ui->m_msgLabel->setString(worn ? std::string() : getLang("160478"));
    ui->m_timeLabel->setString(knightTimeLeft(worn));
    // Without a worn title the caption stays empty, the glow is hidden and the message stands in
    // their place. The old icons are already gone by now.
    if (!worn) return;
    constexpr float kFade = 0.4f, kMany = 60;
    const std::vector<int> held = badgesOf(worn);
    // More than four badges are set at a fixed distance of 60; up to four get theirs from
    // badgesApart.
    addBadges(*ui->m_iconNode, held, BadgeLook::Worn, held.size() > 4 ? kMany : badgesApart(held.size()), false);
    const auto& badges = ui->m_iconNode->getChildren();
    // Badges appear one after another. Three start at 0, 0.4 and 0.8 seconds; five start 0.2
    // apart, so their last one also begins at 0.8.
    const float apart = badges.size() <= 3 ? 0.4f : 0.2f;
    for (std::size_t i = 0; i < badges.size(); ++i) {
        // Hides the badge until its turn, since the delay alone would leave it visible.
        badges[i]->setOpacity(0);
        badges[i]->runAction(
            actions::sequence({actions::delay(apart * static_cast<float>(i)), actions::fadeIn(kFade)}));
    }
}

/// However far the finger went.
void KnightListView::onTouchEnded(float x, float y) {
    const int worn = KnightTitleController::getCurrentOnId();
    // Without a worn title there is nothing to open, so a tap on the head does nothing.
    if (worn > 0 && isTouchInside(ui->m_headNode, x, y)) openFull("KnightTitileView", {worn});
}

void KnightListView::openTitle(const KnightTitle& title, Vec2 touch, const Node& row) {
    constexpr float kNames = 350;
    if (bubble_) {
        // A tap outside closes the bubble and one inside leaves it open. Neither opens a title, so
        // the player has to tap again. bubble_ is emptied as the node is removed and can't point
        // at a closed bubble.
        if (!isTouchInside(bubble_.get(), touch.x, touch.y)) std::exchange(bubble_, {})->removeFromParent();
        return;
    }
    // What is locked only tells what it would give.
    if (!title.isBuildLvConditionOkToUnlock()) {
        bubble_ = showKnightBubble(*ui->m_bubbleNode, row.convertToWorldSpace({}).y, title,
                                   createKnightLines(knightLines(title), kNames));
        return;
    }
    openFull("KnightTitileView", {title.getItemId()});
    // Reports the step only if getGuideNode last handed out the first title. Any later request for
    // a guide node clears the key.
    if (guideKey_ == kFirstTitle) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kFirstTitle);
}

Node* KnightListView::getGuideNode(std::string_view key) {
    // Cleared first, so that a request for another key or for a row out of view doesn't leave an
    // old step behind for openTitle.
    guideKey_.clear();
    // The cast gives null for a missing row as well as for one that isn't a title, and both end in
    // the return below.
    const auto* first = key == kFirstTitle ? dynamic_cast<KnightTitleCell*>(list_->rowInView(0, 0)) : nullptr;
    if (!first) return nullptr;
    guideKey_ = kFirstTitle;
    return first->ui->m_bgNode;
}

}  // namespace
