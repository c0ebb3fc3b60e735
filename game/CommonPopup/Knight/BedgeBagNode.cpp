/*
 * Shows the unlocked badges in a grid and turns touches on them into a choice or an information
 * popup. The bag shares a BadgeBench with the badge screen: the bench knows the mode, the marked
 * badge and whether changes are allowed, and it judges each choice. A release ends in choose,
 * which posts BEDGE_COMPOSE_MSG; the bag, its cells and the screen each react to that message by
 * themselves. UnlockedBadges has to be filled before the bag is created, since the list of badges
 * is built there.
 */
#include "game/CommonPopup/Knight/BedgeBagNode.h"

#include <cmath>
#include <utility>

#include "BedgeCell_lua_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/KnightTitles.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FloatingText.h"
#include "host/Notifications.h"
#include "host/ToolController.h"

namespace {

constexpr char kGuideStep[] = "Bedge_Sel";

int heldOf(int badge) { return ToolController::getToolInfoByIdForLua(badge).getCNT(); }

}  // namespace

class BedgeCell : public TableViewCell {
public:
    void setData(int badge, int marked) {
        constexpr float kIcon = 90;
        badge_ = badge;
        ui->m_iconNode->removeAllChildren();
        if ((icon_ = createBadgeIcon(badge, kIcon))) ui->m_iconNode->addChild(icon_);
        ui->m_nameLabel->setString(badgeShortName(badge));
        ui->m_markSpr->setVisible(badge == marked);
        showCount();
    }
    int badge() const { return badge_; }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_BEDGE_UPDATE, [this] { countAgain(); });
        // Cells in the scene move the mark themselves, so a choice needs no reload of the grid.
        // Cells that are filled later get it from the bench through setData.
        CCSafeNotificationCenter::observe(this, BEDGE_COMPOSE_MSG, [this](const Value& badge) {
            ui->m_markSpr->setVisible(badge.integer() == badge_);
        });
    }

    std::shared_ptr<BedgeCell_lua_ui> ui;

private:
    void showCount() {
        constexpr Color3 kNone{166, 166, 166}, kHeld{235, 146, 0};
        count_ = heldOf(badge_);
        ui->m_numLabel->setString(count_ > 0 ? std::to_string(count_) : std::string());
        ui->m_nameLabel->setColor(count_ > 0 ? kHeld : kNone);
        CCCommonUtilsForLua::setSpriteGray(icon_.get(), count_ <= 0);
    }
    void countAgain() {
        using CCCommonUtilsForLua::flyUiResText, CCCommonUtilsForLua::Rising;
        // The number shown so far has to be kept before showCount replaces it. From 3 to 5 a green
        // "+2" rises; from 5 to 3 a red "-2" appears, whose sign comes from the number itself. An
        // unchanged count shows nothing.
        const int before = count_;
        showCount();
        const std::string more = std::to_string(count_ - before);
        if (count_ > before) flyUiResText("+" + more, *ui->m_iconNode, {}, colors::kGreen);
        if (count_ < before) flyUiResText(more, *ui->m_iconNode, {0, 10}, colors::kRed, Rising::Loss);
    }

    int badge_ = 0, count_ = 0;
    std::shared_ptr<Sprite> icon_;
};

std::shared_ptr<Sprite> createBadgeIcon(int badge, float size) {
    const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(badge), CCLoadSpriteType_GOODS);
    // A picture that can't be made gives null, so callers test the result before they add it.
    if (icon) CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), size, true);
    return icon;
}

int BadgeBench::target(int badge) const {
    const ToolInfo record = ToolController::getToolInfoByIdForLua(badge);
    // The same record names both ways: para2 is read for composing and para3 for taking apart.
    return Value(composes ? record.para2() : record.para3()).integer();
}

std::string BadgeBench::refusal(int badge, bool isChosen) const {
    const int held = heldOf(badge), next = target(badge);
    if (held <= 0) return getLang("160325");
    if (composes && !isChosen && next == 0) return getLang("160329");
    // A badge in the worn title must not be used up. Composing takes two, so with 2 held and one
    // worn it is refused, while 3 held pass; taking apart needs at least 2 held.
    if (held <= (composes ? 2 : 1) && KnightTitleController::GetUseBedgeById(badge) > 0)
        return getLang("160301", CCCommonUtilsForLua::getNameById(badge),
                       CCCommonUtilsForLua::getNameById(KnightTitleController::getCurrentOnId()));
    if (!composes) return next == 0 ? getLang("160328") : std::string();
    // A single badge may be named in the grid, where isChosen is false, but the work itself needs
    // a pair.
    if (isChosen && held < 2) return getLang("160325");
    return UnlockedBadges::getInstance().ids.contains(std::to_string(next)) ? std::string() : getLang("160329");
}

std::shared_ptr<BedgeBagNode> BedgeBagNode::create(const std::shared_ptr<BadgeBench>& bench, Size size) {
    constexpr int kColumns = 5, kBadges = 19;
    constexpr Size kCell{110, 120};
    auto bag = std::make_shared<BedgeBagNode>();
    // The grid's callbacks get a plain pointer. A shared one, kept by a grid inside the bag, would
    // hold the bag alive for ever.
    BedgeBagNode* self = bag.get();
    bag->bench_ = bench;
    bag->setContentSize(size);
    bag->setTouchEnabled(true);
    bag->setFollowsChildTouches(true);
    for (const Value& id : ToolController::typeTools(kBadges)) {
        // The choice of badges is made once, here; an id that is unlocked later doesn't join a bag
        // that already exists.
        if (UnlockedBadges::getInstance().ids.contains(id.text())) bag->badges_.push_back(id.integer());
    }
    bag->grid_ = TableViewMultiCol::addTo<BedgeCell>(
        *bag, {kCell, kColumns, [self] { return self->badges_.size(); }},
        [self](BedgeCell& cell, int idx) { cell.setData(self->badges_[idx], self->bench_->marked); });
    bag->grid_->setName("m_tableView");
    return bag;
}

void BedgeBagNode::onEnter() {
    // The bench has to remember the mark for cells that scroll into view after the message.
    CCSafeNotificationCenter::observe(this, BEDGE_COMPOSE_MSG,
                                      [this](const Value& badge) { bench_->marked = badge.integer(); });
    grid_->reloadData();
}

std::vector<BedgeCell*> BedgeBagNode::cellsInView() const {
    std::vector<BedgeCell*> cells;
    for (const auto& row : grid_->getTableView()->getCellsInView()) {
        // The cast relies on the rows holding nothing but the BedgeCell objects that the grid was
        // set up with in create.
        for (const NodePtr& grid : row->getChildren()) cells.push_back(static_cast<BedgeCell*>(grid.get()));
    }
    return cells;
}

BedgeCell* BedgeBagNode::cellAt(float x, float y) const {
    for (BedgeCell* cell : cellsInView()) {
        if (isTouchInside(cell->ui->m_touchBg, x, y)) return cell;
    }
    return nullptr;
}

Node* BedgeBagNode::getGuideNode() {
    constexpr int kBadge = 209861;
    constexpr float kTablet = layout::kTabletScale;
    for (BedgeCell* cell : cellsInView()) {
        if (cell->badge() != kBadge) continue;
        // Set only when the badge was found, and not reset afterwards. From then on a long press
        // opens nothing and a release reports the tutorial step.
        guides_ = true;
        const Size mark = cell->ui->m_markSpr->getContentSize();
        const float scale = CCCommonUtilsForLua::isIosAndroidPad() ? kTablet : 1;
        cell->ui->m_guideNode->setContentSize(mark.width * scale, mark.height * scale);
        return cell->ui->m_guideNode;
    }
    return nullptr;
}

bool BedgeBagNode::onTouchBegan(float x, float y) {
    constexpr float kLongPress = 0.8f;
    endPress();
    isTold_ = false;
    startY_ = y;
    if (!isTouchInside(this, x, y)) return false;
    const BedgeCell* cell = cellAt(x, y);
    // A touch between the cells, or during the tutorial, is still accepted but starts no long
    // press.
    if (!cell || guides_) return true;
    press_ = scheduleOnce(
        [this, badge = cell->badge()] {
            isTold_ = true;
            openDialog("BedgeInfoPop", {badge});
        },
        kLongPress);
    return true;
}

void BedgeBagNode::onTouchMoved(float, float y) {
    constexpr float kMoved = 20;
    // Measured from where the finger came down, and only vertically: from 300 to 325 cancels the
    // long press, from 300 to 315 doesn't.
    if (std::abs(y - startY_) > kMoved) endPress();
}

/// A finger that scrolled chooses, too.
void BedgeBagNode::onTouchEnded(float x, float y) {
    endPress();
    if (guides_) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kGuideStep);
    // When the long press has already opened the popup, the release must not choose the badge as
    // well.
    if (isTold_ || !bench_->canChange) return;
    if (const BedgeCell* cell = cellAt(x, y)) choose(cell->badge());
}

// Clears the id along with the timer, so repeated calls do no harm: touches that begin, scroll,
// end or are cancelled all come through here.
void BedgeBagNode::endPress() { unschedule(std::exchange(press_, 0)); }

void BedgeBagNode::choose(int badge) const {
    if (const std::string refusal = bench_->refusal(badge, false); !refusal.empty())
        return CCCommonUtilsForLua::flyHint(refusal);
    CCSafeNotificationCenter::postNotification(BEDGE_COMPOSE_MSG, std::to_string(badge));
}
