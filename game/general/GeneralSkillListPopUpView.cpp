/*
 * Shows a lord's talents on tabs, one tree at a time, as a scrolling grid of cells joined by
 * lines. Choosing a tab leads to refreshView, which throws the drawn tree away and builds it anew
 * from the lord's records; later notifications mostly come back to the same method. Changes are
 * not sent at once: they set a flag in the shared talent state, and saveData sends the tree when
 * the tab changes or the view is left. Two timers, for a running count and for an unlocking, are
 * stopped on leaving.
 */
#include "game/general/GeneralSkillListPopUpView.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/ScrollView.h"
#include "game/command/TalentCommands.h"
#include "game/general/GeneralSkillCell.h"
#include "game/general/LinePath.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "game/utility/Particles.h"
#include "game/utility/TalentColors.h"
#include "game/utility/TalentPlan.h"
#include "game/utility/TintedGround.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/UIComponent.h"

namespace {

// The arguments are the lord, the tree and a skill to scroll to. Without a lord the player's own
// general is shown, and without a tree the first one.
std::shared_ptr<Node> open(const Args& args) {
    const LordInfo lord(args.value(0));
    return GeneralSkillListPopUpView::create(lord ? lord : SkillController::getGeneralInfo(),
                                             args.text(1, GeneralSkillListPopUpView::kTrees[0]), args.text(2));
}

// The support row leaves the lord empty, so it opens the player's own general with tree 50002 and
// skill 620500 in view.
const ScreenRows screens{
    {"GeneralSkillListPopUpView", open, {}, Shown::Full},
    {"GeneralSkillListPopUpView.support", open, {Value(), "50002", "620500"}, Shown::Full},
};

// The grid: seven columns, each row as high as three of them are wide.
constexpr int kColumns = 7;
// With these numbers a row is 240 high. The half cell is taken off a column's x because a cell is
// placed by its corner and not by its middle.
constexpr float kColumn = 80, kRow = 3 * kColumn, kBelow = 40, kHalfCell = 82, kWidth = 640;

constexpr float kWidestTip = 400;

struct Tab {
    const char* tip;
    const char* particles;
};
// The order has to match kTrees and kTalentColors, since one index is used for all three.
constexpr std::array<Tab, 3> kTabs{{{"3140626", "SkillBG_R_"}, {"3140627", "SkillBG_B_"}, {"3140628", "SkillBG_G_"}}};

PathPoint placeOf(const GeneralSkillInfo& info) { return {info.x(), info.y()}; }

/// A tree that isn't learned, as the configuration plans it.
std::vector<GeneralSkillInfo> unlearnedTalents(const std::string& tree) {
    std::vector<GeneralSkillInfo> talents;
    for (const PlannedTalent& planned : plannedTalents(tree)) {
        const GeneralSkillInfo talent = GeneralSkillInfo::create(planned.id, tree);
        // A planned id that yields no talent is left out. Links that point to it find no cell
        // later and are skipped by addLines.
        if (!talent) continue;
        Array next;
        for (const std::string& id : planned.next) next.add(id);
        talent.setPlace(planned.column, planned.row, next);
        talents.push_back(talent);
    }
    return talents;
}

}  // namespace

// Gives nothing without a lord or when the layout fails. Lord, skill and page have to be set
// before showTab, as the first drawing reads all three.
std::shared_ptr<GeneralSkillListPopUpView> GeneralSkillListPopUpView::create(const LordInfo& lord,
                                                                             const std::string& ability,
                                                                             const std::string& skillId) {
    if (!lord) return nullptr;
    for (const int sheets : {100, 4, 7}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<GeneralSkillListPopUpView>();
    if (!Generaltianfu_02_Lua_ui::create(*view)) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(105, true);
    view->setTitleName(getLang("talent_title"));
    view->m_info = lord;
    view->m_skillId = skillId;
    view->selectMapIdx = lord.curMapIdx();
    view->m_guideNode = Node::create();
    view->m_guideNode->setContentSize(160, 200);
    view->ui->m_nameTxt->setString(CCCommonUtilsForLua::getNameById(ability));
    if (CCCommonUtilsForLua::isIosAndroidPad()) view->shrinkTree();
    view->showPageTitles();
    view->showResetPrice();
    const auto tab = std::find(kTrees.begin(), kTrees.end(), ability);
    // An unknown ability gives an index one past the end, which is brought back to the last tab.
    view->showTab(std::min<std::size_t>(static_cast<std::size_t>(tab - kTrees.begin()), kTrees.size() - 1));
    return view;
}

/// On tablets the tree is drawn smaller than the rest.
void GeneralSkillListPopUpView::shrinkTree() const {
    constexpr float kTablet = layout::kTabletScale, kScale = 2 / kTablet, kLeft = 100 / kTablet;
    const Size view = ui->m_scrollView->getViewSize();
    ui->m_scrollView->setScale(kScale);
    ui->m_scrollView->setPositionX(kLeft);
    // The height is divided by the scale so that the tree still fills the same height on screen:
    // at a scale of 0.8, a view of 800 becomes 1000 and is drawn 800 high.
    ui->m_scrollView->setViewSize({view.width, view.height / kScale});
}

void GeneralSkillListPopUpView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    CCSafeNotificationCenter::observe(this, kTalentsChanged, [this] {
        // Marks the tree for the next saveData. The refresh keeps the scroll position, so the
        // player doesn't lose his place.
        talents().isTreeChanged = true;
        refreshView(false);
    });
    CCSafeNotificationCenter::observe(this, kTalentMastered,
                                      [this](const Value& skillId) { unLockSkill(skillId.text()); });
    // Only the point counts are redrawn here, because the cell concerned listens for the same
    // message and updates its own level.
    CCSafeNotificationCenter::observe(this, kTalentSaved, [this] { refreshPoint(); });
    // What the lost level had opened is locked again, and an exchanged tree has lost its levels.
    CCSafeNotificationCenter::observe(this, {kTalentNotSaved, kTreeExchanged}, [this] { refreshView(false); });
    // A count or an unlocking that was covered doesn't go on.
    if (std::exchange(wasLeft_, false)) refreshView(false);
}

// Saving comes first, while tree and page still tell what was changed. The timers are set to 0 as
// well as stopped, because refreshPoint takes any other value for a count that is still running.
void GeneralSkillListPopUpView::onExit() {
    saveData();
    unschedule(std::exchange(unlockTimer_, 0));
    unschedule(std::exchange(countTimer_, 0));
    wasLeft_ = true;
}

void GeneralSkillListPopUpView::showTab(std::size_t tab) {
    // Has to run before m_abilityId changes: it sends the tree named there, and would otherwise
    // save the new tab in place of the one that was edited.
    saveData();
    m_abilityId = kTrees[tab];
    const std::array buttons{ui->m_tab1, ui->m_tab2, ui->m_tab3};
    const std::array texts{ui->m_tabTxt1, ui->m_tabTxt2, ui->m_tabTxt3};
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    for (std::size_t i = 0; i < kTabs.size(); ++i) {
        // The chosen tab's button is switched off, so tapping it again doesn't rebuild the tree.
        buttons[i]->setEnabled(i != tab);
        for (Label* label : {texts[i], values[i]})
            label->setColor(i == tab ? kTalentColors[i].shown : kTalentColors[i].other);
    }
    showTintedGround(*ui->m_ground, kTalentColors[tab].ground);
    ui->m_parNode->removeAllChildren();
    for (const char* part : {"1", "2"}) {
        addParticle(*ui->m_parNode, std::string(kTabs[tab].particles) + part);
    }
    ui->m_tipsNode->setString(getLang(kTabs[tab].tip));
    // A longer tip would run into the tabs.
    ui->m_tipsNode->setVisible(ui->m_tipsNode->getContentSize().width <= kWidestTip);
    refreshView();
}

// Rebuilds the tree in a fixed order: collect talents, measure the height, add cells, add lines,
// then scroll. With `scrolls` false the old position is put back, which suits updates that happen
// while the player is looking.
void GeneralSkillListPopUpView::refreshView(bool scrolls) {
    showPages();
    refreshPoint();
    ui->m_skillResetBtn->setEnabled(pointsOn(selectMapIdx) > 0);
    ScrollView& tree = *ui->m_scrollView;
    // Read before the container is emptied and resized, so it still is the place the player had
    // scrolled to.
    const Vec2 offset = tree.getContentOffset();
    tree.getContainer()->removeAllChildren();

    std::vector<GeneralSkillInfo> talents;
    // A tree that isn't learned has its talents filled in from the configuration, so that it can
    // be looked at beforehand.
    if (!isLearned()) talents = unlearnedTalents(m_abilityId);
    for (const auto& [id, record] : m_info.skillsOf(selectMapIdx, m_abilityId)) talents.emplace_back(record);
    // A talent beside the tree has no place, and no links.
    std::erase_if(talents, [](const GeneralSkillInfo& talent) { return talent.x() < 1 || talent.x() > kColumns; });
    int lowest = 0;
    for (const GeneralSkillInfo& talent : talents) lowest = std::max(lowest, talent.y());
    // Places are counted from the top but drawn from the bottom, so the height must be known
    // before the first cell. Three rows give 40 + 3 * 240 = 760, which puts the third row at y 0
    // and the first at 480.
    m_totalH = kBelow + kRow * static_cast<float>(lowest);
    for (const GeneralSkillInfo& talent : talents) addCell(talent);
    // Needs a pass of its own: a line looks up its target's cell, which might not exist yet if
    // lines were added along with the cells.
    for (const GeneralSkillInfo& talent : talents) addLines(talent);
    tree.setScrollSize({kWidth, m_totalH});

    // The wished skill is used up by the first refresh, so later ones don't jump back to it.
    const GeneralSkillCell* focus = cellOf(std::exchange(m_skillId, {}));
    if (!scrolls) return tree.setContentOffset(offset);
    constexpr float kCutAbove = 70;
    const float height = tree.getViewSize().height;
    // Moves the focus to about the middle. With a total of 1480, a view of 800 and a talent in row
    // 3 at y 720, the shift is 360 and the offset 800 - 1480 + 70 + 360 = -250, which shows the
    // talent at 470. The cap keeps the tree from being scrolled past its end.
    const float shift = focus ? m_totalH - focus->getPositionY() - height / 2 : 0;
    tree.setContentOffset({0, std::min(height - m_totalH + kCutAbove + shift, tree.maxContainerOffset().y)});
}

// Cells are found by their skill id as a number, the tag that addCell gives them. The container
// also holds lines and knobs, so the cast turns any other node into nothing.
GeneralSkillCell* GeneralSkillListPopUpView::cellOf(const std::string& skillId) const {
    const Value tag = skillId;
    return skillId.empty()
               ? nullptr
               : dynamic_cast<GeneralSkillCell*>(ui->m_scrollView->getContainer()->getChildByTag(tag.integer(kNoTag)));
}

void GeneralSkillListPopUpView::addCell(const GeneralSkillInfo& info) {
    const auto cell = GeneralSkillCell::create(info, m_info, ui->m_aniContainer, false, selectMapIdx);
    if (!cell) return;
    // For column 4 and row 2 in a tree 760 high, this is x 320 - 82 = 238 and y 760 - 40 - 480 =
    // 240.
    cell->setPosition(kColumn * static_cast<float>(info.x()) - kHalfCell,
                      m_totalH - kBelow - kRow * static_cast<float>(info.y()));
    // Layer 2 lies above the line pieces, which use -1 to 1, and below the knobs at 10.
    ui->m_scrollView->getContainer()->addChild(cell, 2, Value(info.skillId()).integer());
    // The flag is set along with the test, so the guide node goes to the first cell added and not
    // to the following ones.
    if (!std::exchange(isGuideShown_, true)) cell->addChild(m_guideNode);
}

// Draws the links from one talent to those it leads to. LinePath splits the way into steps, and
// each step yields pieces that run either down or across.
void GeneralSkillListPopUpView::addLines(const GeneralSkillInfo& from) {
    std::vector<PathPoint> ends;
    std::vector<bool> isOpen;
    const bool isMastered = from.level() == from.maxLevel();
    for (const Value& id : from.next()) {
        const GeneralSkillCell* target = cellOf(id.text());
        // Skips both lists together, as LinePath is given the ends and their open flags as a pair
        // that must stay the same length.
        if (!target) continue;
        ends.push_back(placeOf(target->info()));
        // A link lights up only when this talent has its full level and the target is no longer
        // locked on this page.
        isOpen.push_back(isMastered && !target->info().isLocked(selectMapIdx));
    }
    // Lies 40 above the cell's own y: for row 1 in a tree 760 high it is 520, while the cell
    // stands at 480.
    const float foot = m_totalH - kRow * static_cast<float>(from.y());
    bool isWide = false;
    for (LinePath path({placeOf(from)}, ends, isOpen); !path.m_pathWalkOver;) {
        path.next();
        for (const PathLine& line : path.getCurrentPathLine()) {
            const float x = kColumn * static_cast<float>(line.startPt.column);
            const bool isUpright = line.startPt.row != line.endPt.row;
            isWide |= !isUpright;
            constexpr float kStem = 10, kDrop = 70, kRun = 40, kUpright = 100, kAcross = 85;
            // A piece across is centred half a column beside its start: from column 4, at x 320,
            // it lies at 280 when it ends left of the talent and at 360 otherwise. A piece down
            // keeps the column's x and starts near the talent when it leaves it, or lower when it
            // comes after the bend.
            const Vec2 at = !isUpright
                                ? Vec2{x + kColumn / 2 * (line.endPt.column < from.x() ? -1.0f : 1.0f), foot - kRun}
                                : Vec2{x, foot - (line.startPt.row == LinePath::kOut ? kStem : kDrop)};
            addPiece("UI_Skill_line_01.png", at, isUpright ? kUpright : kAcross, isUpright, isUpright ? -1 : 0);
            if (line.isOpen) addPiece("UI_Skill_line_03.png", at, kUpright, isUpright, 1);
        }
    }
    // Knobs belong to the runs across and share their height, 40 below the foot, so a talent with
    // straight links alone gets none.
    if (!isWide) return;
    constexpr float kKnobs[] = {140, 297, 460};
    for (const float x : kKnobs) {
        const auto knob = CCLoadSprite::createSprite("UI_Skill_line_02.png");
        if (!knob) continue;
        knob->setAnchorPoint(0, 0.5f);
        knob->setPosition(x, foot - kBelow);
        ui->m_scrollView->getContainer()->addChild(knob, 10);
    }
}

/// Adds a picture that is stretched to `length`.
void GeneralSkillListPopUpView::addPiece(std::string_view frame, Vec2 at, float length, bool isUpright, int zOrder) {
    const auto piece = CCLoadSprite::createSprite(frame);
    if (!piece) return;
    piece->setPosition(at);
    // The stretch is along the picture's own width, before the turn, so length also means the
    // height of an upright piece. A picture 50 wide is scaled by 2 to reach 100.
    piece->setScaleX(length / piece->getContentSize().width);
    if (isUpright) piece->setRotation(90);
    ui->m_scrollView->getContainer()->addChild(piece, zOrder);
}

void GeneralSkillListPopUpView::refreshPoint() {
    const std::array values{ui->m_tabValue1, ui->m_tabValue2, ui->m_tabValue3};
    for (std::size_t i = 0; i < kTrees.size(); ++i) values[i]->setString(m_info.getUsePoint(kTrees[i], selectMapIdx));
    // While a count is running it owns this label, and writing the final number here would break
    // into it.
    if (countTimer_ == 0)
        ui->m_expTxt->setString(getLang("105032", GeneralManager::getTotalFreeSkillPoint(m_info, selectMapIdx)));
}

void GeneralSkillListPopUpView::saveData() {
    const bool isOwn = SkillController::getGeneralInfo().uuid() == m_info.uuid();
    // The flag is cleared by the very first test, whatever the others say, so a change is sent at
    // most once. Nothing is sent for another lord, for a tree that isn't learned, or while this
    // tree is being reset.
    if (!std::exchange(talents().isTreeChanged, false) || !isOwn || !isLearned() ||
        talents().isResetting(selectMapIdx, m_abilityId))
        return;
    std::make_shared<GeneralSkillSaveCommand>(m_info.uuid(), m_abilityId, selectMapIdx)->send();
    GeneralManager::resetGeneralSkillEffectValue();
}

void GeneralSkillListPopUpView::unLockSkill(const std::string& skillId) {
    // Set before the id is checked, so even a message without a skill marks the tree for saving.
    talents().isTreeChanged = true;
    if (skillId.empty()) return;
    if (const GeneralSkillCell* mastered = cellOf(skillId)) {
        for (const Value& id : mastered->info().next()) {
            GeneralSkillCell* next = cellOf(id.text());
            // Talents that already hold points were open before, so the burst is kept for those
            // still at level 0.
            if (next && next->info().level() <= 0) next->showUnLockEffect(0);
        }
    }
    constexpr float kBurst = 0.7f;
    // A second mastering within the delay replaces the first timer, which leaves one rebuild for
    // both. The delay is needed because refreshView removes the cells, and the sparks with them.
    unschedule(unlockTimer_);
    unlockTimer_ = scheduleOnce(
        [this] {
            unlockTimer_ = 0;
            refreshView(false);
        },
        kBurst);
}
