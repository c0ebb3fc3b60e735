#include "game/CommonPopup/Knight/BedgeBagNode.h"

#include <cmath>

#include "BedgeCell_lua_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/KnightTitles.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

namespace {

constexpr char kGuideStep[] = "Bedge_Sel";
constexpr int kGuideBadge = 209861;

int heldOf(int badge) { return ToolController::getToolInfoByIdForLua(badge).getCNT(); }

class BedgeCell : public TableViewCell {
public:
    static std::shared_ptr<BedgeCell> create(const std::shared_ptr<BadgeBench>& bench) {
        auto cell = std::make_shared<BedgeCell>();
        cell->bench_ = bench;
        return BedgeCell_lua_ui::create(*cell) ? cell : nullptr;
    }

    void setData(int badge) {
        badge_ = badge;
        count_ = heldOf(badge);
        ui->m_iconNode->removeAllChildren();
        if (const auto icon = createBadge(badge, BadgeLook::Item)) ui->m_iconNode->addChild(icon);
        ui->m_nameLabel->setString(badgeShortName(badge));
        showCount();
        showMark();
    }
    int badge() const { return badge_; }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_BEDGE_UPDATE, [this] { countAgain(); });
        CCSafeNotificationCenter::observe(this, BEDGE_COMPOSE_MSG, [this] { showMark(); });
        countAgain();
        showMark();
    }

    bool onTouchBegan(float x, float y) override {
        constexpr float kLongPress = 0.8f;
        if (!isTouchInside(ui->m_touchBg, x, y)) return false;
        isTold_ = false;
        start_ = {x, y};
        if (bench_->guideKey.empty()) {
            press_ = scheduleOnce(
                [this] {
                    isTold_ = true;
                    openDialog("BedgeInfoPop", {badge_});
                },
                kLongPress);
        }
        return true;
    }
    void onTouchMoved(float, float y) override {
        constexpr float kMoved = 20;
        if (std::abs(y - start_.y) > kMoved) endPress();
    }
    void onTouchEnded(float, float) override { endPress(); }
    void onTouchCancelled(float, float) override { endPress(); }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (isTold_ || !isTouchInside(ui->m_touchBg, x, y)) return;
        if (bench_->guideKey == kGuideStep) {
            bench_->guideKey.clear();
            CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kGuideStep);
        }
        if (!bench_->canChange) return;
        if (const std::string refusal = bench_->refusal(badge_); !refusal.empty())
            return CCCommonUtilsForLua::flyHint(refusal);
        bench_->selected = badge_;
        CCSafeNotificationCenter::postNotification(BEDGE_COMPOSE_MSG, std::to_string(badge_));
    }

    std::shared_ptr<BedgeCell_lua_ui> ui;

private:
    void endPress() { unschedule(std::exchange(press_, 0)); }
    void showMark() { ui->m_markSpr->setVisible(badge_ != 0 && bench_->selected == badge_); }

    void showCount() {
        constexpr Color3 kNone{166, 166, 166}, kHeld{235, 146, 0};
        ui->m_numLabel->setString(count_ > 0 ? std::to_string(count_) : std::string());
        ui->m_nameLabel->setColor(count_ > 0 ? kHeld : kNone);
        for (const NodePtr& icon : ui->m_iconNode->getChildren()) {
            if (const auto picture = std::dynamic_pointer_cast<Sprite>(icon)) picture->setGray(count_ <= 0);
        }
    }
    void countAgain() {
        const int before = std::exchange(count_, heldOf(badge_));
        if (before == count_) return;
        showCount();
        const bool isMore = count_ > before;
        floatText(*ui->m_iconNode, (isMore ? "+" : "") + std::to_string(count_ - before),
                  isMore ? colors::kGreen : colors::kRed);
    }

    std::shared_ptr<BadgeBench> bench_;
    int badge_ = 0, count_ = 0, press_ = 0;
    bool isTold_ = false;
    Vec2 start_;
};

}  // namespace

void floatText(Node& from, const std::string& text, Color3 color) {
    constexpr float kSeconds = 1.2f, kRise = 60, kFont = 26;
    const auto label = Label::create(text, kFont);
    label->setColor(color);
    label->enableOutline({42, 27, 18, 255}, 2);
    label->runAction(actions::sequence(
        {actions::spawn({actions::moveBy(kSeconds, {0, kRise}), actions::fadeOut(kSeconds)}), actions::removeSelf()}));
    from.addChild(label, 20);
}

int BadgeBench::free(int badge) { return heldOf(badge) - KnightTitleController::GetUseBedgeById(badge); }

int BadgeBench::target(int badge) const {
    const std::string next =
        CCCommonUtilsForLua::getPropById(std::to_string(badge), work == BadgeWork::Compose ? "para2" : "para3");
    return next.empty() || (work == BadgeWork::Compose && !unlocked.contains(next)) ? 0 : Value(next).integer();
}

std::string BadgeBench::refusal(int badge) const {
    const int needed = work == BadgeWork::Compose ? 2 : 1;
    const std::string name = CCCommonUtilsForLua::getNameById(badge);
    if (heldOf(badge) <= 0) return getLang("160325", name);
    const bool isUsed = free(badge) < needed && KnightTitleController::GetUseBedgeById(badge) > 0;
    if (work == BadgeWork::Compose && target(badge) == 0) return getLang("160329");
    if (isUsed) return getLang("160301", name, getLang(KnightTitleController::getCurrentOnInfo().getName()));
    return target(badge) == 0 ? getLang("160328") : std::string();
}

std::shared_ptr<BedgeBagNode> BedgeBagNode::create(const std::shared_ptr<BadgeBench>& bench, Size size) {
    constexpr int kColumns = 5, kBadges = 19;
    constexpr Size kCell{120, 126};
    auto bag = std::make_shared<BedgeBagNode>();
    BedgeBagNode* self = bag.get();
    bag->setContentSize(size);
    for (const Value& id : ToolController::typeTools(kBadges)) {
        if (bench->unlocked.contains(id.text())) bag->badges_.push_back(id.integer());
    }
    const auto grid = TableViewMultiCol::create(size);
    grid->setDirection(Direction::Vertical);
    grid->setVerticalFillOrder(FillOrder::TopDown);
    grid->setDelegate(
        {.gridSizeForTable = [](TableViewMultiCol&, int) { return kCell; },
         .numberOfGridsInCell = [](TableViewMultiCol&) { return kColumns; },
         .numberOfCellsInTableView =
             [self](TableViewMultiCol&) { return (static_cast<int>(self->badges_.size()) + kColumns - 1) / kColumns; },
         .gridAtIndex = [self, bench](TableViewMultiCol& view, int index) -> std::shared_ptr<TableViewCell> {
             const auto place = static_cast<std::size_t>(index);
             if (place >= self->badges_.size()) return nullptr;
             auto cell = std::dynamic_pointer_cast<BedgeCell>(view.dequeueGrid());
             if (!cell) cell = BedgeCell::create(bench);
             if (cell) cell->setData(self->badges_[place]);
             return cell;
         }});
    grid->setName("m_tableView");
    grid->reloadData();
    bag->grid_ = grid.get();
    bag->addChild(grid);
    return bag;
}

Node* BedgeBagNode::getGuideNode() const {
    for (const NodePtr& row : grid_->getContainer()->getChildren()) {
        for (const NodePtr& grid : row->getChildren()) {
            const auto cell = std::dynamic_pointer_cast<BedgeCell>(grid);
            if (cell && cell->badge() == kGuideBadge) return cell->ui->m_touchBg;
        }
    }
    return nullptr;
}
