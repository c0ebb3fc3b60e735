// Makes items from others: one recipe at a time, with what it takes and what the player has of that.
#include <algorithm>
#include <limits>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "ComposeMaterialCell_ui.h"
#include "ComposeMaterialView_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/ItemRequests.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/SelectLuaView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

// Holds a list of recipes and shows the one at curIdx_. refreshView() draws its result and a cell
// for each material. The button works out how often the materials last, lets the player pick a
// number and sends the command. When the notice of the finished work arrives, the cells update
// themselves and onComposed() updates the number of the result.
class ComposeMaterialView : public PanelPopup {
public:
    /// `ids` are recipes with ";" between them; nothing without any.
    static std::shared_ptr<ComposeMaterialView> create(const std::string& ids);

    // On the first recipe the unsigned index wraps around to a huge number, which turnTo() turns
    // down like one past the end.
    void onLeftBtnClick() { turnTo(curIdx_ - 1); }
    void onRightBtnClick() { turnTo(curIdx_ + 1); }
    void onClickBtn();
    void onEnter() override;

    std::shared_ptr<ComposeMaterialView_ui> ui;

private:
    /// An item, and how many of it a recipe takes or gives.
    struct Part {
        int itemId;
        int count;
    };

    // Needs a valid curIdx_. create() refuses an empty list and turnTo() an index outside it, so
    // the rule holds from the start.
    const std::string& recipe() const { return ids_[curIdx_]; }
    std::string field(std::string_view name) const;
    std::vector<Part> parts(std::string_view field) const;
    /// What comes out of it: the item, or what the recipe says about the several among which one is drawn.
    std::string targetName() const;
    /// How often the player's materials last.
    int mostTimes() const;
    void turnTo(std::size_t index);
    void refreshView();
    void refreshNum();
    void onComposed();

    std::vector<std::string> ids_;
    std::size_t curIdx_ = 0;
};

namespace {

constexpr char kSparkle[] = "Default Timeline";

const ScreenRows screens{
    {"ComposeMaterialView", creates<&ComposeMaterialView::create>, {"36001;36002;36003"}},
};

// Shared by the popup and its cells. The effect is made visible each time, then its timeline is
// started from the given manager.
void sparkle(Node* effect, AnimationManager& animation) {
    effect->setVisible(true);
    animation.runAnimationsForSequenceNamed(kSparkle);
}

/// One material: how many of it the player has, of how many it takes.
class ComposeMaterialCell : public Layer {
public:
    static std::shared_ptr<ComposeMaterialCell> create(int itemId, int needed) {
        auto cell = std::make_shared<ComposeMaterialCell>();
        if (!ComposeMaterialCell_ui::create(*cell)) return nullptr;
        // Both values must be set before refreshSelf(), which reads them.
        cell->itemId_ = itemId;
        cell->needed_ = needed;
        cell->refreshSelf();
        return cell;
    }

    void onEnter() override {
        // Each cell listens for itself, so the counts are right after the work without the popup
        // building the row anew.
        CCSafeNotificationCenter::observe(this, NOTIFY_ITEM_COMPOSE_END, [this] {
            refreshSelf();
            sparkle(ui->m_parNode, *ui->mAnimationManager);
        });
    }

    std::shared_ptr<ComposeMaterialCell_ui> ui;

private:
    void refreshSelf() {
        constexpr float kIcon = 92;
        constexpr Color3 kEnough = colors::kWhite, kMissing = colors::kRed;
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId_);
        // For an unknown item the cell keeps what its layout shows.
        if (!tool) return;
        // The cell is refreshed after each piece of work, and the pictures would pile up
        // otherwise.
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode,
                   CCLoadSprite::createSprite(fieldOf(itemId_, "icon") + ".png", CCLoadSpriteType_GOODS), kIcon);
        ui->m_label->setString(CC_CMDITOA(tool.getCNT()) + "/" + CC_CMDITOA(needed_));
        // Having exactly the needed number is enough: 5/5 is white and 4/5 is red.
        ui->m_label->setColor(tool.getCNT() >= needed_ ? kEnough : kMissing);
    }

    int itemId_ = 0;
    int needed_ = 0;
};

}  // namespace

std::shared_ptr<ComposeMaterialView> ComposeMaterialView::create(const std::string& ids) {
    auto recipes = splitString(ids, ";");
    // Doubled or trailing separators leave empty entries: "36001;;36002;" becomes two recipes. An
    // empty one would be a page without a recipe.
    std::erase(recipes, "");
    if (recipes.empty()) return nullptr;
    auto view = std::make_shared<ComposeMaterialView>();
    if (!ComposeMaterialView_ui::create(*view)) return nullptr;
    view->ids_ = std::move(recipes);
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_btn, getLang("119028"));
    view->watchOutside(view->ui->m_bg);
    return view;
}

std::string ComposeMaterialView::field(std::string_view name) const { return fieldOf(recipe(), name); }

// Reads a field such as "200;3|201;1" as 3 of item 200 and 1 of item 201. A piece that doesn't
// have exactly two values is skipped, so an empty field gives an empty list.
std::vector<ComposeMaterialView::Part> ComposeMaterialView::parts(std::string_view name) const {
    std::vector<Part> result;
    for (const std::string& part : splitString(field(name), "|")) {
        const auto fields = CCCommonUtilsForLua::splitString(part, ";");
        if (fields.size() == 2) result.push_back({Value(fields[0]).integer(), Value(fields[1]).integer()});
    }
    return result;
}

// With a single target the item's own name is used. Otherwise the recipe's title stands for the
// whole draw, or a general text when it has none.
std::string ComposeMaterialView::targetName() const {
    const auto targets = parts("target");
    if (targets.size() == 1) return getLang(fieldOf(targets[0].itemId, "name"));
    const std::string title = field("tips_title");
    return getLang(title.empty() ? "151263" : title);
}

void ComposeMaterialView::onEnter() {
    refreshView();
    CCSafeNotificationCenter::observe(this, NOTIFY_ITEM_COMPOSE_END, [this] { onComposed(); });
}

// Both arrows rely on this check. An index outside the list leaves the page as it is.
void ComposeMaterialView::turnTo(std::size_t index) {
    if (index >= ids_.size()) return;
    curIdx_ = index;
    refreshView();
}

// Draws the whole page anew. The old picture and cells are removed first, as the same nodes serve
// all the recipes.
void ComposeMaterialView::refreshView() {
    constexpr float kPicture = 150;
    constexpr std::size_t kMostMaterials = 4;
    ui->m_leftBtn->setVisible(curIdx_ > 0);
    // Of three recipes the first has just the right arrow, the second both and the third just the
    // left one.
    ui->m_rightBtn->setVisible(curIdx_ + 1 < ids_.size());
    ui->m_iconNode->removeAllChildren();
    ui->m_scrollNode->removeAllChildren();
    refreshNum();

    const auto targets = parts("target");
    if (!targets.empty()) {
        // With several targets the player can't know which he will get, so picture and text come
        // from the recipe and not from an item.
        const bool isDrawn = targets.size() > 1;
        const std::string picture = isDrawn ? field("tips_icon") : fieldOf(targets[0].itemId, "icon");
        const std::string text = isDrawn ? field("tips_desc") : fieldOf(targets[0].itemId, "description");
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(picture + ".png", CCLoadSpriteType_GOODS), kPicture);
        ui->m_target->setString(targetName());
        ui->m_targetdes->setString(getLang(text));
    }

    const auto materials = parts("material");
    // With more than four materials the row stays empty, as its old cells are already gone.
    if (materials.size() > kMostMaterials) return;
    const Size row = ui->m_scrollNode->getContentSize();
    // The row is shared out evenly. The lower bound of 1 avoids a division by zero for a recipe
    // without materials.
    const float slot = row.width / static_cast<float>(std::max<std::size_t>(1, materials.size()));
    for (std::size_t i = 0; i < materials.size(); ++i) {
        const auto cell = ComposeMaterialCell::create(materials[i].itemId, materials[i].count);
        if (!cell) continue;
        // Centres the cell in its slot. In a row 400 wide with four materials the slots are 100
        // wide, and a first cell of 90 begins at 50 - 45 = 5.
        cell->setPosition(slot * (static_cast<float>(i) + 0.5F) - cell->getContentSize().width / 2, 0);
        ui->m_scrollNode->addChild(cell);
    }
}

/// How many the player has of what comes out, when that is certain.
void ComposeMaterialView::refreshNum() {
    const auto targets = parts("target");
    const std::string target = field("target");
    // A "|" in the field separates several targets. "200;1" is certain, "200;1|201;1" is not, and
    // then both the number and its background go.
    const bool isCertain = !target.empty() && target.find('|') == std::string::npos;
    ui->m_sprIconBG1->setVisible(isCertain);
    const ToolInfo tool = targets.size() == 1 ? ToolController::getToolInfoByIdForLua(targets[0].itemId) : ToolInfo();
    ui->m_numLabel->setString(isCertain && tool ? CC_CMDITOA(tool.getCNT()) : "");
}

// The scarcest material decides. Having 10 where 3 are needed lasts 3 times, having 4 where 2 are
// needed lasts 2 times, so the result is 2. The division drops what is left over.
int ComposeMaterialView::mostTimes() const {
    constexpr int kNoLimit = std::numeric_limits<int>::max();
    int most = kNoLimit;
    for (const Part& material : parts("material")) {
        // A material of which none is needed sets no limit.
        if (material.count <= 0) continue;
        most = std::min(most, ToolController::getToolInfoByIdForLua(material.itemId).getCNT() / material.count);
    }
    // If no material has set a limit, the answer is 0 and not endless, so such a recipe can't be
    // started.
    return most == kNoLimit ? 0 : most;
}

void ComposeMaterialView::onClickBtn() {
    for (const Part& material : parts("material")) {
        // A material whose item is unknown ends the click without a message, before anything is
        // counted.
        if (!ToolController::getToolInfoByIdForLua(material.itemId)) return;
    }
    const int most = mostTimes();
    if (most <= 0) {
        CCCommonUtilsForLua::flyText(getLang("137554"));
        return;
    }
    const std::string prompt = getLang(parts("target").size() == 1 ? "150214" : "152270", targetName());
    // The recipe's id is copied now. The number is picked later, and turning the page by then must
    // not change what is made. The popup itself isn't captured, so this works without it too.
    const auto compose = [id = Value(recipe()).integer()](int count) {
        std::make_shared<ComposeLuaCommand>(id, count)->send();
    };
    // The number worked out above goes along as the limit for the choice.
    PopupViewController::addPopupView(SelectLuaView::create(most, compose, prompt));
}

// The cells react to the notice at once, and the result follows after the delay, so the materials
// sparkle before what was made from them.
void ComposeMaterialView::onComposed() {
    performWithDelay(
        this,
        [this] {
            // Just the number is renewed. A full refreshView() would replace the cells and cut off
            // their sparkle.
            refreshNum();
            sparkle(ui->m_parNode, *ui->mAnimationManager);
        },
        1);
}
