// The stones of the suits: two of a kind become one of the next. A node for the suit catalogue and for the host's screens.
#include <algorithm>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SuitStoneCellCell_ui.h"
#include "SuitStoneCell_ui.h"
#include "SuitStoneView_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/controller/EquipmentController.h"
#include "game/controller/LiBaoController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/SelectLuaView.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

namespace {

/// A stone was tapped: its item id.
constexpr Notification kStoneChosen{"msg_SuitStoneCellCell_touched"};
constexpr std::size_t kInRow = 5;
// kTop is the height taken by the part above the list, and the list gets the rest: 224 of 700, or
// 109 once the banner has taken its 115.
constexpr float kTop = 476, kBanner = 115, kRow = 125, kWidth = 640;

ToolInfo stoneInfo(int id) { return ToolController::getToolInfoByIdForLua(id); }
int held(int id) { return stoneInfo(id).getCNT(); }
std::string nameOf(int id) { return getLang(fieldOf(id, "para")); }

// Returns the sprite as well as placing it, so that the caller can grey it or animate it later.
NodePtr addStone(Node& parent, int id, float size) {
    const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(id), CCLoadSpriteType_GOODS);
    addPicture(parent, icon, size);
    return icon;
}

// One stone of the list. Cells don't know the view or each other: a tap posts kStoneChosen, and
// each cell then decides for itself whether to wear the mark, so no one has to clear the old one.
class SuitStoneCellCell : public Layer {
public:
    static std::shared_ptr<SuitStoneCellCell> create(int id) {
        auto cell = std::make_shared<SuitStoneCellCell>();
        if (!SuitStoneCellCell_ui::create(*cell)) return nullptr;
        // An unknown stone gives a blank cell that keeps id_ at 0, which makes it deaf to touches
        // and skips refresh. Null is returned only when the layout fails.
        if (!stoneInfo(id)) return cell;
        cell->id_ = id;
        constexpr float kIcon = 90;
        cell->icon_ = addStone(*cell->ui->m_iconNode, id, kIcon);
        cell->ui->m_nameLabel->setString(nameOf(id));
        cell->refresh();
        return cell;
    }

    bool onTouchBegan(float x, float y) override { return id_ != 0 && ui->m_touchNode->isPointInside({x, y}); }
    void onTap(float x, float y) override {
        // The finger may have left the stone since the touch began, so the place is tested again.
        if (ui->m_touchNode->isPointInside({x, y})) CCSafeNotificationCenter::postNotification(kStoneChosen, id_);
    }
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kStoneChosen, [this](const Value& id) {
            // A stone of which none is held leaves the marks alone, just as choose then keeps the
            // earlier choice.
            if (held(id.integer()) > 0) ui->m_markSpr->setVisible(id.integer() == id_);
        });
        CCSafeNotificationCenter::observe(this, kStonesComposed, [this] { refresh(); });
    }

    std::shared_ptr<SuitStoneCellCell_ui> ui;

private:
    void refresh() {
        // A blank cell has no icon to grey.
        if (id_ == 0) return;
        const int count = held(id_);
        CCCommonUtilsForLua::setSpriteGray(icon_.get(), count <= 0);
        ui->m_nameLabel->setColor(count > 0 ? Color3{240, 162, 0} : Color3{128, 128, 128});
        ui->m_numLabel->setString(CC_CMDITOA(count));
    }

    int id_ = 0;
    NodePtr icon_;
};

class SuitStoneCell : public TableViewCell {
public:
    void show(std::span<const int> ids) {
        constexpr float kApart = 114;
        // The cell may have shown another row before, so the old stones go first.
        ui->m_mainNode->removeAllChildren();
        for (std::size_t i = 0; i < ids.size(); ++i) {
            const auto stone = SuitStoneCellCell::create(ids[i]);
            if (!stone) continue;
            // The place follows the index and not the number of stones added, so one that fails
            // leaves a gap: the third always stands at 228.
            stone->setPosition(kApart * static_cast<float>(i), 0);
            ui->m_mainNode->addChild(stone);
        }
    }
    std::shared_ptr<SuitStoneCell_ui> ui;
};

// The stones' forge above and the list of stones below. A kStoneChosen from a cell reaches choose,
// which keeps the id in chosen_ if any are held, and refreshTop draws the forge from it. Composing
// is only asked for in onClickComposeBtn; the answer comes as kStonesComposed, on which the cells
// recount themselves and celebrate plays, ending in refreshTop with the new counts.
class SuitStoneView : public Node {
public:
    static std::shared_ptr<SuitStoneView> create(float height) {
        auto view = std::make_shared<SuitStoneView>();
        // The banner of the packs that hold stones stands above.
        constexpr char kPacks[] = "58";
        if (packs().checkHasGoldItemByShowType(kPacks)) {
            // Everything below works with the reduced height, and the banner is placed at this new
            // top edge.
            height -= kBanner;
            // Any order but 0 will keep the banner out of the loop below, which moves children of
            // order 0 only.
            constexpr int kAbove = 10;
            if (const NodePtr packs = Screens::getInstance().create("LuaGoldExchangeAdView", {kPacks, true})) {
                packs->setPosition(kWidth / 2, height);
                view->addChild(packs, kAbove);
            }
        }
        if (!SuitStoneView_ui::create(*view)) return nullptr;
        // The layout's own root hangs from the top edge.
        view->setContentSize(kWidth, height);
        for (const NodePtr& child : view->getChildren()) {
            // The layout is drawn for a height of 476, so at 585 its root moves up by 109.
            if (child->getZOrder() == 0) child->setPositionY(child->getPositionY() + height - kTop);
        }
        constexpr float kBeyond = 300;
        addWrapSprite(view->ui->m_bgNode, "technology_09.png", height + kBeyond);
        addWrapSprite(view->ui->m_bottomBgNode, "The wall_01.png", height + kBeyond);
        view->stones_ = ToolController::getStoneData();
        view->addList(height - kTop);
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kStoneChosen, [this](const Value& id) { choose(id.integer()); });
        CCSafeNotificationCenter::observe(this, kStonesComposed, [this] { celebrate(); });
        refreshTop();
        list_->reloadData();
        // Asked for after the reload, so that the offset fits the new content.
        list_->setContentOffset(list_->minContainerOffset());
    }

    void onClickComposeBtn() {
        if (!stoneInfo(chosen_)) return;
        // The id is copied when the selector opens, so a later choice can't change which stone is
        // composed. The button stays disabled until refreshTop next decides about it.
        const auto compose = [this, id = chosen_](int count) {
            equipment().startComposeStone(id, count);
            ui->m_composeBtn->setEnabled(false);
        };
        // Two stones make one, so the most that can be asked for is half of those held: 7 allow 3.
        PopupViewController::addPopupView(
            SelectLuaView::create(held(chosen_) / 2, tied(this, compose), getLang("167008")));
    }

    std::shared_ptr<SuitStoneView_ui> ui;

private:
    void addList(float height) {
        TableViewExt::Param param;
        // A view lower than the forge part would give the list a negative height, so it stops at
        // 0.
        param.size = {kWidth, std::max(height, 0.0f)};
        param.direction = Direction::Vertical;
        param.cellSize = Size{kWidth, kRow};
        // Rounds up so that a part row counts: 11 stones take 3 rows, and none take 0.
        param.numFunc = [this] { return (stones_.size() + kInRow - 1) / kInRow; };
        param.cells<SuitStoneCell>([this](SuitStoneCell& cell, int idx) {
            const std::size_t first = static_cast<std::size_t>(idx) * kInRow;
            // The last row may be short: with 11 stones, row 2 starts at 10 and gets only 1, which
            // keeps the span within stones_.
            cell.show(std::span(stones_).subspan(first, std::min(kInRow, stones_.size() - first)));
        });
        list_ = TableViewExt::addTo(*this, std::move(param), "m_stoneList");
    }

    void choose(int id) {
        if (!stoneInfo(id)) return;
        if (held(id) == 0) {
            // The chosen stone itself has run out, so the forge is redrawn and comes out empty.
            // For another stone the choice stays as it was.
            if (id == chosen_) refreshTop();
            return CCCommonUtilsForLua::flyHint(getLang("190219"));
        }
        chosen_ = id;
        refreshTop();
    }

    // Empties the forge and then fills it as far as the count goes. With none held it stays empty,
    // with one it shows the product and one source, and from two on both sources. The button is
    // enabled only when there are two and a next stone is known.
    void refreshTop() {
        for (Node* slot : {ui->m_pBedgeNode, ui->m_s1BedgeNode, ui->m_s2BedgeNode}) slot->removeAllChildren();
        for (Label* label : {ui->m_pTitleLabel, ui->m_riskLabel3, ui->m_s1TitleLabel, ui->m_riskLabel1,
                             ui->m_s2TitleLabel, ui->m_riskLabel2})
            label->setString("");
        ui->m_composeBtn->setEnabled(false);
        const int count = chosen_ == 0 ? 0 : held(chosen_);
        if (count <= 0) return;
        const int next = ToolController::getStoneNext(chosen_);
        // A next of 0 means that the stone is the last of its kind; an id without tool info counts
        // as none too.
        const bool hasNext = next != 0 && stoneInfo(next);
        const auto worth = [](int id) { return getLang("190215", fieldOf(id, "para4")); };
        constexpr float kSource = 80, kProduct = 140;
        if (hasNext) {
            constexpr int kFaint = 0, kBright = 180;
            if (const NodePtr icon = addStone(*ui->m_pBedgeNode, next, kProduct))
                icon->runAction(actions::repeatForever(
                    actions::sequence({actions::fadeTo(0.5f, kFaint), actions::fadeTo(0.5f, kBright)})));
            ui->m_pTitleLabel->setString(nameOf(next));
            ui->m_riskLabel3->setString(worth(next));
        }
        addStone(*ui->m_s1BedgeNode, chosen_, kSource);
        ui->m_s1TitleLabel->setString(nameOf(chosen_));
        ui->m_riskLabel1->setString(worth(chosen_));
        if (count < 2) return;
        addStone(*ui->m_s2BedgeNode, chosen_, kSource);
        ui->m_s2TitleLabel->setString(nameOf(chosen_));
        ui->m_riskLabel2->setString(worth(chosen_));
        ui->m_composeBtn->setEnabled(hasNext);
    }

    void celebrate() {
        ui->mAnimationManager->runAnimationsForSequenceNamed("bown");
        // A second answer during the animation drops the first run with its closing refresh, and
        // the new run brings its own. Otherwise two scalings would work on the node at once.
        ui->m_pBedgeNode->stopAllActions();
        // The forge shows the old stones for 1.6 seconds, until the last step redraws it.
        ui->m_pBedgeNode->runAction(
            actions::sequence({actions::delay(0.6f), actions::scaleTo(0.5f, 1.3f), actions::scaleTo(0.5f, 1),
                               actions::call([this] { refreshTop(); })}));
    }

    std::vector<int> stones_;
    /// 0 for none.
    int chosen_ = 0;
    // Set by addList within create, which must therefore have run before onEnter uses it.
    TableViewExt* list_ = nullptr;
};

// NewSuitListView makes the node by this name and passes the height of its holder.
const ScreenRows screens{{"SuitStoneView", creates<&SuitStoneView::create>, {700}, Shown::Node}};

}  // namespace
