// The cave's page of talent skills: they are unlocked here, and grow by eating items.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "DragonTalentUnlockCell_ui.h"
#include "DragonTalentUnlockView_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonCave.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/SelectLuaView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"

namespace {

// Lists the talent skills of one dragon's kind and shows the chosen one below, either with its
// conditions for unlocking or with its experience and the items that raise it. The page holds the
// chosen id, and the cells read it through a plain pointer to the page. A tap goes from the cell
// to onCellTouched(), which redraws the page and posts a notification on which the cells redraw
// themselves. Unlocking and feeding are requests to dragonTalents(), and their notifications bring
// page and cells up to date. The skills must be listed before the first redraw, because listing
// picks the first choice.
void showPicture(Node& area, const std::string& frame, CCLoadSpriteType type = CCLoadSpriteType_DEFAULT) {
    constexpr float kSize = 50;
    area.removeAllChildren();
    addPicture(area, CCLoadSprite::createSprite(frame, type), kSize);
}

// Looks the stock up anew at each call, so a click is judged by what the player has now and not by
// what the page last displayed.
int held(int itemId) { return ToolController::getToolInfoByIdForLua(itemId).getCNT(); }

}  // namespace

// Keeps the dragon's uuid instead of the dragon, so every redraw and click reads its present level
// and power.
class DragonActiveSkillView : public Layer {
public:
    /// Nothing for a dragon that the player doesn't have, or whose kind has no talents; and until those are known.
    static std::shared_ptr<DragonActiveSkillView> create(const std::string& uuid, const Value& father);

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }

    const std::string& curSkillId() const { return curSkillId_; }
    void onCellTouched(const std::string& skillId);

    void onLockButtonClick();
    void onGet1Click();
    void onGet2Click();
    // The numbers 0 and 1 are places in the skill's list of upgrade items, in the same order as
    // the two rows that showUnlocked() fills.
    void onAddExp1BtnClick() { feed(0); }
    void onAddExp2BtnClick() { feed(1); }

    std::shared_ptr<DragonTalentUnlockView_ui> ui;

private:
    /// What an item's row on the page consists of.
    struct Need {
        // Text such as "12/15", what there is against what is needed. Of the two marks below
        // exactly one is visible, and the button shows only while the need isn't met.
        Label* number;
        Node *yes, *no;
        Button* get;
    };

    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    /// The kind's skills, the first to be unlocked in front; false without any.
    bool listSkills();
    void refreshView();
    void showLocked(const DragonActiveSkillInfo& skill, const DragonObject& dragon);
    void showUnlocked(const DragonActiveSkillInfo& skill);
    // The last argument is a language key, which is translated inside.
    void showNeed(const Need& need, const std::string& number, bool isMet, const char* button);
    void feed(std::size_t place);

    std::string uuid_;
    // A placeholder until listSkills() puts the first skill of the kind here.
    std::string curSkillId_ = "0";
    // Weak, so that an open page doesn't keep its cave alive. Once the cave is gone, the button
    // that leads back to it does nothing.
    std::weak_ptr<DragonCave> father_;
};

// A cell redraws itself when notified, so neither a new choice nor a fed skill requires the table
// to be filled again.
class DragonActiveSkillCell : public TableViewCell {
public:
    struct Row {
        std::string skillId;
        // Not owned. The page must outlive the cells that point to it.
        DragonActiveSkillView* father;
    };

    static std::shared_ptr<DragonActiveSkillCell> create() {
        auto cell = std::make_shared<DragonActiveSkillCell>();
        if (!DragonTalentUnlockCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        return cell;
    }
    // The row is stored first because setData() takes everything from it, here as well as on later
    // notifications.
    void refreshCell(const Row& row) {
        row_ = row;
        setData();
    }
    // Each cell listens to every choice, not just its own: the cell chosen before has to shrink
    // and get its cover back.
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, {kDragonTalentChosen, kDragonSkillUnlocked, kDragonSkillFed},
                                          [this] { setData(); });
    }
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_bgSprite, x, y); }
    void onTap(float, float) override {
        // Tapping the chosen skill again changes nothing and is dropped before it could redraw the
        // page and all cells.
        if (row_.father && row_.father->curSkillId() != row_.skillId) row_.father->onCellTouched(row_.skillId);
    }

    std::shared_ptr<DragonTalentUnlockCell_ui> ui;

private:
    void setData();

    // Without a page until refreshCell() runs; setData() draws nothing for such a row.
    Row row_{{}, nullptr};
};

// Safe to repeat, since the old picture is removed before a new one is added. The chosen cell is
// drawn at 0.9 without the cover, the others at 0.8 beneath it.
void DragonActiveSkillCell::setData() {
    constexpr float kPicture = 99, kChosen = 0.9F, kOther = 0.8F;
    const DragonActiveSkillInfo* skill = dragonTalents().getDataById(row_.skillId);
    if (!skill || !row_.father) return;
    ui->m_picNode->removeAllChildren();
    addDragonSkillPicture(*ui->m_picNode, row_.skillId, kPicture);
    const bool isChosen = row_.father->curSkillId() == row_.skillId;
    ui->m_mainNode->setScale(isChosen ? kChosen : kOther);
    ui->m_coverSprite->setVisible(!isChosen);
    // The level and the lock exclude each other, both depending on whether the skill is unlocked.
    ui->m_lvNode->setVisible(skill->getIsUnLocked());
    ui->m_lvLabel->setString(std::to_string(skill->getLevel()));
    ui->m_unlock->setVisible(!skill->getIsUnLocked());
}

// The order matters: the uuid is needed to find the dragon, the loaded layout holds the table that
// listSkills() fills, and refreshView() needs the choice made there. The chain of conditions stops
// at the first failure, so no step runs without the one before it.
std::shared_ptr<DragonActiveSkillView> DragonActiveSkillView::create(const std::string& uuid, const Value& father) {
    auto page = std::make_shared<DragonActiveSkillView>();
    page->uuid_ = uuid;
    page->father_ = father.as<DragonCave>();
    if (!page->dragon() || !DragonTalentUnlockView_ui::create(*page) || !page->listSkills()) return nullptr;
    page->refreshView();
    return page;
}

// A choice isn't observed here because onCellTouched() already redraws the page by itself.
void DragonActiveSkillView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kDragonSkillUnlocked, kDragonSkillFed}, [this] { refreshView(); });
}

// Sorts by the dragon level that unlocks a skill and chooses the first. Skills with equal levels
// keep the order they came in: levels 20, 10, 10 become 10, 10, 20, and the earlier of the two
// tens is chosen.
bool DragonActiveSkillView::listSkills() {
    std::vector<std::string> ids = dragonTalents().getAllActiveIdsByDragonId(dragon().getBaseId());
    const auto level = [](const std::string& id) { return dragonTalents().getDataById(id)->getUnLockDragonLevel(); };
    std::stable_sort(ids.begin(), ids.end(),
                     [&](const std::string& a, const std::string& b) { return level(a) < level(b); });
    // Has to come before front(), which an empty list doesn't allow.
    if (ids.empty()) return false;
    curSkillId_ = ids.front();
    std::vector<DragonActiveSkillCell::Row> rows;
    for (const std::string& id : ids) rows.push_back({id, this});
    ui->setTableViewDataSource<DragonActiveSkillCell>(ui->m_tableView2, std::move(rows));
    return true;
}

// The id changes before the notification goes out, since the cells compare themselves with
// curSkillId() while they handle it.
void DragonActiveSkillView::onCellTouched(const std::string& skillId) {
    curSkillId_ = skillId;
    refreshView();
    CCSafeNotificationCenter::postNotification(kDragonTalentChosen, skillId);
}

// Clears the power and hides both halves first. If the skill or the dragon can't be found, the
// page thus stays blank instead of showing the previous skill.
void DragonActiveSkillView::refreshView() {
    ui->m_fightLabel->setString("");
    ui->m_unlockNode->setVisible(false);
    ui->m_upgradeNode->setVisible(false);
    const DragonActiveSkillInfo* skill = dragonTalents().getDataById(curSkillId_);
    const DragonObject owner = dragon();
    if (!skill || !owner) return;
    ui->m_fightLabel->setString(getLang("164430", CC_CMDITOA(owner.getPower())));
    if (skill->getIsUnLocked()) showUnlocked(*skill);
    else showLocked(*skill, owner);
}

void DragonActiveSkillView::showNeed(const Need& need, const std::string& number, bool isMet, const char* button) {
    need.number->setString(number);
    need.number->setColor(isMet ? Color3{255, 230, 175} : colors::kRed);
    need.yes->setVisible(isMet);
    need.no->setVisible(!isMet);
    need.get->setVisible(!isMet);
    CCCommonUtilsForLua::setButtonTitle(need.get, getLang(button));
}

// Fills the half for a locked skill: name and note in one line, then the dragon's level, then the
// item to be paid.
void DragonActiveSkillView::showLocked(const DragonActiveSkillInfo& skill, const DragonObject& dragon) {
    constexpr float kGap = 10;
    ui->m_unlockNode->setVisible(true);
    CCCommonUtilsForLua::setButtonTitle(ui->m_lockButton, getLang("5000013"));
    // Enabled even if a condition isn't met, because onLockButtonClick() checks them and tells the
    // player which one fails. This also undoes the disabling after a request.
    ui->m_lockButton->setEnabled(true);
    ui->m_conditionLabel->setString(getLang("102113"));
    ui->m_detail1Label->setString(skill.getDescriptionByLevel(skill.getInitLevel()));
    ui->m_title1Label->setString(skill.getName());
    ui->m_unlockLabel->setString("(" + getLang("169743") + ")");
    // Measured only now, as the widths depend on the texts just set.
    const float name = ui->m_title1Label->getContentSize().width, note = ui->m_unlockLabel->getContentSize().width;
    const float middle = ui->m_unlockNode->getContentSize().width / 2;
    // Centres name and note as one line, each label shifted by half of the other's width plus half
    // the gap. With widths of 100 and 60 they go to middle - 35 and middle + 55; labels centred on
    // those points reach from -85 to 85.
    ui->m_title1Label->setPositionX(middle - (note + kGap) / 2);
    ui->m_unlockLabel->setPositionX(middle + (name + kGap) / 2);

    const std::string kind = dragon.getBaseId();
    showPicture(*ui->m_pic1Node, fieldOf(kind, "head_icon") + ".png");
    ui->m_name1Label->setString(getLang("139109", getLang(fieldOf(kind, "name"))));
    // A dragon of level 12 for a skill that needs 15 gives "12/15" in red with the button shown;
    // at 15 the need is met.
    const int level = dragon.getLevel(), neededLevel = skill.getUnLockDragonLevel();
    showNeed({ui->m_num1Label, ui->m_yes1Sprite, ui->m_no1Sprite, ui->m_get1Btn},
             std::to_string(level) + "/" + std::to_string(neededLevel), level >= neededLevel, "164431");

    const auto [item, needed] = skill.getUnLockItemIdAndCnt();
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(item);
    // Without a known item the row disappears and the level is the only condition, just as
    // onLockButtonClick() judges it.
    ui->m_toolUnlockNode->setVisible(static_cast<bool>(tool));
    if (!tool) return;
    showPicture(*ui->m_pic2Node, CCCommonUtilsForLua::getIcon(item), CCLoadSpriteType_GOODS);
    ui->m_name2Label->setString(tool.getName());
    showNeed({ui->m_num2Label, ui->m_yes2Sprite, ui->m_no2Sprite, ui->m_get2Btn},
             CC_CMDITOA(tool.getCNT()) + "/" + CC_CMDITOA(needed), tool.getCNT() >= needed, "102153");
}

void DragonActiveSkillView::showUnlocked(const DragonActiveSkillInfo& skill) {
    ui->m_upgradeNode->setVisible(true);
    const int level = skill.getLevel();
    const bool canGrow = level < skill.getMaxLv();
    const double exp = skill.getCurExp(), needed = skill.getNextLevelNeedExp();
    ui->m_title2Label->setString(skill.getName());
    ui->m_detail2Label->setString(skill.getDescriptionByLevel(level));
    ui->m_levelLabel->setString("Lv." + std::to_string(level));
    ui->m_expTxt->setString(canGrow ? CC_CMDITOA(exp) + "/" + CC_CMDITOA(needed) : getLang("121987"));
    // With 150 of 600 points the bar is a quarter full. At the highest level, or when nothing is
    // needed, it is full, which also avoids dividing by zero.
    ui->m_expProgress->setScaleX(canGrow && needed > 0 ? static_cast<float>(std::clamp(exp / needed, 0.0, 1.0)) : 1);
    ui->m_nextLevelNode->setVisible(canGrow);
    ui->m_nextTitleLabel->setString(getLang("102176"));
    ui->m_nextDetail2Label->setString(skill.getDescriptionByLevel(level + 1));

    struct Meal {
        Node *row, *picture;
        Label *name, *have;
        Button* eat;
    };
    // Each row goes with the item at the same place in the list, and feed() relies on that order.
    const Meal meals[] = {{ui->m_upItemNode1, ui->m_pic3Node, ui->m_need1Label, ui->m_have1Label, ui->m_addExp1Btn},
                          {ui->m_upItemNode2, ui->m_pic4Node, ui->m_need2Label, ui->m_have2Label, ui->m_addExp2Btn}};
    const std::vector<int> items = skill.getUpLevelCostItemIds();
    // Runs over the rows, not the items: a third item would not be shown, and a row without an
    // item is hidden. At the highest level both rows are hidden.
    for (std::size_t i = 0; i < std::size(meals); ++i) {
        const ToolInfo tool =
            canGrow && i < items.size() ? ToolController::getToolInfoByIdForLua(items[i]) : ToolInfo();
        meals[i].row->setVisible(static_cast<bool>(tool));
        if (!tool) continue;
        showPicture(*meals[i].picture, CCCommonUtilsForLua::getIcon(items[i]), CCLoadSpriteType_GOODS);
        meals[i].name->setString(tool.getName());
        meals[i].have->setString(getLang("139096", CC_CMDITOA(tool.getCNT())));
        CCCommonUtilsForLua::setButtonTitle(meals[i].eat,
                                            "+" + CC_ITOA_K(dragonTalents().getItemExp(items[i])) + " EXP");
        // Undoes the disabling in feed() once the page is redrawn.
        meals[i].eat->setEnabled(true);
    }
}

// Checks level before item, so a player who lacks both is told of the level first. Both are read
// afresh.
void DragonActiveSkillView::onLockButtonClick() {
    const DragonActiveSkillInfo* skill = dragonTalents().getDataById(curSkillId_);
    const DragonObject owner = dragon();
    if (!skill || !owner) return;
    if (owner.getLevel() < skill->getUnLockDragonLevel()) return CCCommonUtilsForLua::flyText(getLang("E100171"));
    const auto [item, needed] = skill->getUnLockItemIdAndCnt();
    if (ToolController::getToolInfoByIdForLua(item) && held(item) < needed)
        return CCCommonUtilsForLua::flyText(getLang("5000171"));
    dragonTalents().startUnlockSkill(curSkillId_);
    // Prevents a second request for the same skill until showLocked() enables the button again.
    ui->m_lockButton->setEnabled(false);
}

void DragonActiveSkillView::feed(std::size_t place) {
    const DragonActiveSkillInfo* skill = dragonTalents().getDataById(curSkillId_);
    // An unknown skill yields an empty list, so the next line leaves and the pointer can be used
    // from there on.
    const std::vector<int> items = skill ? skill->getUpLevelCostItemIds() : std::vector<int>();
    if (place >= items.size()) return;
    const int item = items[place];
    if (!ToolController::getToolInfoByIdForLua(item)) return;
    // With none in stock, the tap leads to the ways of getting the item instead.
    if (held(item) < 1) {
        openDialog("ItemGetMethodView", {std::to_string(item)});
        return;
    }
    const double each = dragonTalents().getItemExp(item), missing = skill->getNextLevelNeedExp() - skill->getCurExp();
    // Guards the division below and ends here if the level needs no more experience.
    if (each <= 0 || missing <= 0) return;
    // No more than the next level takes, rounded up, and no more than the player has: 250 points
    // missing at 100 apiece make 3, but 2 if only 2 are held. The checks above ensure at least 1.
    const int most = std::min(static_cast<int>(std::ceil(missing / each)), held(item));
    const auto eat = [this, item, button = place == 0 ? ui->m_addExp1Btn : ui->m_addExp2Btn](int count) {
        dragonTalents().startFeedItem(curSkillId_, item, count);
        button->setEnabled(false);
    };
    if (const auto question = SelectLuaView::create(most, tied(this, eat), getLang("104958")))
        PopupViewController::addPopupView(question);
}

// The cave closes this page before it opens the other one, so afterwards only the local pointer is
// used, no member. For a dragon without a next level the cave shows a hint, and this page is
// closed all the same.
void DragonActiveSkillView::onGet1Click() {
    if (const auto cave = father_.lock()) {
        cave->onPopupReturnClick();
        cave->onClickInformation();
    }
}

void DragonActiveSkillView::onGet2Click() {
    if (const DragonActiveSkillInfo* skill = dragonTalents().getDataById(curSkillId_))
        openDialog("ItemGetMethodView", {std::to_string(skill->getUnLockItemIdAndCnt().first)});
}

namespace {

// The name has to match the one that OnClicktalent() in the cave passes to openPage().
const ScreenRows screens{{"DragonActiveSkillView", creates<&DragonActiveSkillView::create>, {"dragon1"}}};

}  // namespace
