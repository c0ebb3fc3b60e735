// Raises a talent: by one level, by holding the button, or as far as the points go. A locked one shows what it waits for.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "TIPS_wujiang_02_Lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/TalentCommands.h"
#include "game/general/GeneralSkillCell.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillType.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/ScrolledText.h"
#include "game/utility/TalentPanel.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

// Works on its own talent, lord and page. raise() puts the level up at once and sends the command;
// the answer comes back as a notification, on which afterSave() draws everything anew.
class GeneralSkillUpdatePopUpView : public PanelPopup {
public:
    static std::shared_ptr<GeneralSkillUpdatePopUpView> create(const GeneralSkillInfo& info, const LordInfo& lord,
                                                               int page);

    void onEnter() override;
    void onExit() override;
    void onUpdateClick(Node* sender, int event);
    void onUpdateMaxClick();

    std::shared_ptr<TIPS_wujiang_02_Lua_ui> ui;

private:
    void showFixed();
    void refresh();
    void showButtons();
    void showWhatIsNeeded();
    void showValues();
    void showItem(bool isLocked);
    void afterSave();

    /// False when nothing was to be raised.
    bool raise(int mostLevels, const char* way);
    void stopRepeating();

    bool isAtTop() const { return m_info.level() >= m_info.maxLevel(); }
    bool isLearned() const { return m_ginfo.hasTree(page_, m_info.abilityId()); }
    std::string field(const char* name) const { return fieldOf(m_info.skillId(), name); }

    GeneralSkillInfo m_info;
    LordInfo m_ginfo;
    int page_ = 0;
    int m_initLv = 0;
    bool m_isLongPressUpBtn = false;
    int repeat_ = 0;
};

std::shared_ptr<Node> open(const Args& args) {
    const LordInfo given(args.value(1));
    const LordInfo lord = given ? given : SkillController::getGeneralInfo();
    const int page = args.integer(2);
    // The first argument is either a skill id or the talent's data. With an id, the talent is
    // looked up in the lord on the given page; an empty id means that the argument itself is the
    // data. Without a lord, the player's own is taken.
    const std::string id = args.text(0);
    const GeneralSkillInfo info =
        id.empty() ? GeneralSkillInfo(args.value(0)) : lord.getSkill(lord.getAbilityBySkillId(id, page), id, page);
    return GeneralSkillUpdatePopUpView::create(info, lord, page);
}

const ScreenRows screens{
    {"GeneralSkillUpdatePopUpView", open, {"600400"}},
    {"GeneralSkillUpdatePopUpView.locked", open, {"600800"}},
    {"GeneralSkillUpdatePopUpView.item", open, {"612400"}},
};

constexpr float kBarWidth = 338, kBarHeight = 23;

}  // namespace

std::shared_ptr<GeneralSkillUpdatePopUpView> GeneralSkillUpdatePopUpView::create(const GeneralSkillInfo& info,
                                                                                 const LordInfo& lord, int page) {
    if (!info || !lord) return nullptr;
    for (const int sheets : {7, 105}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<GeneralSkillUpdatePopUpView>();
    // The layout has to exist before showFixed(), which writes into its nodes.
    if (!TIPS_wujiang_02_Lua_ui::create(*view)) return nullptr;
    view->m_info = info;
    view->m_ginfo = lord;
    view->page_ = page;
    // The level at the opening, against which onExit() tells whether anything was raised.
    view->m_initLv = info.level();
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    view->showFixed();
    return view;
}

// Called once, for what doesn't depend on the level. The icon is added without clearing the
// container, so a second call would lay another on top.
void GeneralSkillUpdatePopUpView::showFixed() {
    const std::string id = m_info.skillId();
    ui->m_skillItemBg->setFrame(talentFrame(m_info.abilityId()));
    ui->m_picContainer->addChild(CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(id)));
    ui->m_titleText->setString(CCCommonUtilsForLua::getNameById(id));
    ui->m_descriptionText->setString(skillDescription(id));
    showScrolled(*ui->m_descScrollNode, *ui->m_descriptionText);
    CCCommonUtilsForLua::setButtonTitle(ui->m_updateBtn, getLang("105445"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_maxBtn, getLang("150251"));
}

void GeneralSkillUpdatePopUpView::onEnter() {
    // A refusal is handled like a success: either way the view is drawn again from the talent's
    // present level.
    CCSafeNotificationCenter::observe(this, {kTalentSaved, kTalentNotSaved}, [this] { afterSave(); });
    refresh();
}

void GeneralSkillUpdatePopUpView::onExit() {
    // A button still held down must not go on raising levels after the view has left.
    stopRepeating();
    // The present level becomes the new start, so leaving a second time doesn't report the same
    // rise again. Opened at 3 and left at 5, it reports once.
    const int before = std::exchange(m_initLv, m_info.level());
    if (before == m_info.level()) return;
    // A talent that reached its top is announced by its id, and kTalentsChanged isn't posted as
    // well.
    if (isAtTop()) CCSafeNotificationCenter::postNotification(kTalentMastered, m_info.skillId());
    else CCSafeNotificationCenter::postNotification(kTalentsChanged);
}

void GeneralSkillUpdatePopUpView::refresh() {
    showButtons();
    showValues();
}

void GeneralSkillUpdatePopUpView::showButtons() {
    // A talent at its top never counts as locked here, whatever its conditions say.
    const bool isLocked = !isAtTop() && m_info.isLocked(page_);
    ui->m_hintText->setString(isLocked ? getLang("118007") : std::string());
    ui->m_lockNode->removeAllChildren();
    if (isLocked) showWhatIsNeeded();
    // Compares the free points of this page with the cost of the next level only, so the button
    // for the most levels is enabled as soon as one can be paid.
    const bool hasPoints = GeneralManager::getTotalFreeSkillPoint(m_ginfo, page_) >= m_info.getUpgradeSkillPointNeed();
    for (Button* button : {ui->m_updateBtn, ui->m_maxBtn}) {
        button->setVisible(!isAtTop() && !isLocked);
        button->setEnabled(hasPoints && isLearned());
    }
}

void GeneralSkillUpdatePopUpView::showWhatIsNeeded() {
    constexpr float kApart = 150;
    // Conditions are separated by "|" and their parts by ";", the first part being the skill's id.
    // The needed skill is looked up in the same tree and on the same page.
    const auto conditions = splitString(field("condition_skill"), "|");
    // The row starts half its width to the left: two conditions stand at -150 and 0, three at
    // -225, -75 and 75.
    float x = -kApart / 2 * static_cast<float>(conditions.size());
    for (const std::string& condition : conditions) {
        const auto parts = splitString(condition, ";");
        const GeneralSkillInfo needed =
            parts.empty() ? GeneralSkillInfo() : m_ginfo.getSkill(m_info.abilityId(), parts[0], page_);
        const auto cell = needed ? GeneralSkillCell::create(needed, m_ginfo, ui->m_lockNode, true, page_) : nullptr;
        if (cell) {
            cell->setPosition(x, 0);
            ui->m_lockNode->addChild(cell);
        }
        // The place is used up even when no cell could be made, so the others keep their
        // positions.
        x += kApart;
    }
}

void GeneralSkillUpdatePopUpView::showValues() {
    const bool isLocked = m_info.isLocked(page_), isLarge = m_info.type() >= static_cast<int>(SkillType::World);
    const int level = m_info.level(), top = m_info.maxLevel();
    ui->m_lvText->setString(level);
    // At the top this stays the top level: 10 of 10 shows 10, not 11. That text is the one left on
    // view there, as the current level and the arrow are hidden.
    ui->m_nextLVText->setString(std::min(level + 1, top));
    const std::string add = field("add");
    // "add" may be a list, of which the first number counts.
    const double perLevel = tonumber(add.substr(0, add.find_first_not_of("0123456789")));
    const bool isPercent = m_info.showType() == 0;
    // For percentages the table holds hundredths: 250 for each level makes 750 at level 3, which
    // is shown as 7.5 percent.
    const double now = perLevel * level;
    ui->m_curProTxt->setString(isPercent ? CC_ITOA_1(now / 100) + "%" : CC_ITOA(now));
    ui->m_addTxt->setString(isAtTop() ? std::string() : "+" + (isPercent ? CC_ITOA_1(perLevel / 100) + "%" : add));
    // The part of the full bar: with 250 a level and 10 levels, level 3 gives 750 / 2500 = 0.3, a
    // width of 101.4. The next level would give 0.4, or 135.2. The cap keeps the second bar inside
    // the frame at the top level, and the test avoids a division by zero.
    const auto share = [&](double value) {
        return static_cast<float>(perLevel > 0 && top > 0 ? std::min(1.0, value / (perLevel * top)) : 0);
    };
    ui->m_progress->setContentSize({kBarWidth * share(now), kBarHeight});
    ui->m_nextPro->setContentSize({kBarWidth * share(now + perLevel), kBarHeight});
    ui->m_proNode->setVisible(!isLocked && !isLarge);
    ui->m_curRomanNode->setVisible(!isLocked && !isAtTop());
    ui->m_nextRomanNode->setVisible(!isLocked);
    ui->m_arrow->setVisible(!isLocked && !isAtTop());
    // Has to come before placeTalentLevel(), which is given an offset that depends on whether the
    // item is visible.
    showItem(isLocked);
    constexpr float kUnderItem = 110, kUnderBar = 130, kUnderLevel = 216;
    placeTalentLevel(*ui, isAtTop(), ui->m_itemNode->isVisible() ? kUnderItem : isLarge ? kUnderLevel : kUnderBar);
}

/// What the skill does when it is used with its item.
void GeneralSkillUpdatePopUpView::showItem(bool isLocked) {
    const std::string id = m_info.skillId();
    ui->m_itemNode->setVisible(hasItemUse(id) && !isLocked);
    if (!ui->m_itemNode->isVisible()) return;
    ui->m_itemEffect->setString(getLang(id == kDuel ? "150775" : id == kCultivation ? "150784" : "150791"));
    ui->m_itemPrice->setString(getLang("150764", field("num")));
    // refresh() runs again after every answer, so the old icon is removed first or they would pile
    // up.
    ui->m_itemIcon->removeAllChildren();
    if (const NodePtr item = createTalentItem(id, false)) ui->m_itemIcon->addChild(item);
}

/// A short press raises one level, a long one goes on until the button is let go.
void GeneralSkillUpdatePopUpView::onUpdateClick(Node*, int event) {
    constexpr float kUntilRepeat = 0.8f, kRepeat = 0.3f;
    if (event == kTouchDown) {
        m_isLongPressUpBtn = false;
        unschedule(repeat_);
        // repeat_ holds first the timer of the wait and then that of the repetition, so
        // stopRepeating() ends whichever is running.
        repeat_ = scheduleOnce(
            [this] {
                repeat_ = schedule(
                    [this](float) {
                        // Set only when the repetition first fires. A button let go after 0.8
                        // seconds but before that still counts as a short press and raises one
                        // level.
                        m_isLongPressUpBtn = true;
                        // The server may still refuse the last one; its release adds none all the same.
                        // Without points the button is disabled, and tells nobody that it was let go.
                        if (isAtTop() || !raise(1, "one")) unschedule(std::exchange(repeat_, 0));
                    },
                    kRepeat);
            },
            kUntilRepeat);
        return;
    }
    // Read before stopRepeating(), which clears it.
    const bool wasRepeated = m_isLongPressUpBtn;
    stopRepeating();
    // Letting go outside the button ends the repetition but raises nothing.
    if (event != kTouchUpInside) return;
    if (wasRepeated) return showButtons();
    if (!raise(1, "one")) return;
    // Both stay off until the answer, when afterSave() sets them again through refresh().
    for (Button* button : {ui->m_updateBtn, ui->m_maxBtn}) button->setEnabled(false);
}

void GeneralSkillUpdatePopUpView::onUpdateMaxClick() {
    ui->m_maxBtn->setEnabled(false);
    // The highest level is more than enough as a limit, since raise() stops at the top by itself.
    // If nothing was raised no answer will come, so the buttons are set right here.
    if (!raise(m_info.maxLevel(), "max")) showButtons();
}

void GeneralSkillUpdatePopUpView::stopRepeating() {
    unschedule(std::exchange(repeat_, 0));
    m_isLongPressUpBtn = false;
}

/// As many levels as the points pay for; each may cost more than the one before.
bool GeneralSkillUpdatePopUpView::raise(int mostLevels, const char* way) {
    // A reset that is on its way would be paid for nothing.
    if (SkillController::isResetting(page_, m_info.abilityId())) {
        tellAnswerAwaited();
        return false;
    }
    // Checked again at the moment of raising, because the tree or the conditions may have changed
    // since the buttons were drawn.
    if (!isLearned() || m_info.isLocked(page_)) {
        refresh();
        return false;
    }
    const int before = m_info.level();
    int points = GeneralManager::getTotalFreeSkillPoint(m_ginfo, page_);
    for (int raised = 0; raised < mostLevels && !isAtTop(); ++raised) {
        // The cost is read anew after each level. With 5 points and costs of 1, 2 and 3, two
        // levels are raised and 2 points are left over.
        const int need = m_info.getUpgradeSkillPointNeed();
        if (need > points) break;
        points -= need;
        m_info.setLevel(m_info.level() + 1);
    }
    if (m_info.level() == before) {
        showButtons();
        return false;
    }
    // Only the page in use has an effect on the lord, so a rise on the other page needs no new
    // sum.
    if (page_ == m_ginfo.curMapIdx()) GeneralManager::resetGeneralSkillEffectValue();
    std::make_shared<GeneralSkillSaveCommand>(m_ginfo.uuid(), m_info.abilityId(), page_, m_info.skillId(), before)
        ->send();
    sendAdjustStatistic(
        "SaveSkillPoint",
        Dictionary{{"type", way}, {"abilityId", m_info.abilityId()}, {"skillId", m_info.skillId()}, {"which", page_}});
    return true;
}

void GeneralSkillUpdatePopUpView::afterSave() {
    refresh();
    if (!isAtTop()) return;
    // The button may still be held when the last level is answered, so the timer ends before the
    // view closes.
    stopRepeating();
    closeSelf();
}
