/*
 * Shows one talent and raises it, either for real or in a preview plan. create draws the fixed
 * part once with showFixed and the changing part with showLevels. Both buttons end in raise: with
 * a real tree it sends an order to heroes(), and the popup is drawn again when kHeroesChanged
 * arrives; with a preview it spends the plan's points and refreshes at once. refreshData closes
 * the popup as soon as the talent is mastered, so it can be the last thing that happens to the
 * view.
 */
#include "game/hero/HeroTalentPopUpView.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroTalentCell.h"
#include "game/skill/SkillType.h"
#include "game/utility/ScrolledText.h"
#include "game/utility/TalentPanel.h"
#include "game/utility/TalentPlan.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"

namespace {

NodePtr open(const Args& args) {
    // Argument 0 is the skill and the next three describe the tree, with 1 as the fallback for the
    // last. The tree has no preview, so a popup opened by name works on the real talents.
    return HeroTalentPopUpView::create(args.text(0), {args.text(1), args.text(2), args.integer(3, 1)});
}

const ScreenRows screens{
    {"HeroTalentPopUpView", open, {"890103", "53501", "891011"}},
    {"HeroTalentPopUpView.skill", open, {"86201", "53501", "891011"}},
    {"HeroTalentPopUpView.locked", open, {"890104", "53501", "891011"}},
};

constexpr float kBarWidth = 338, kBarHeight = 23;

}  // namespace

std::shared_ptr<HeroTalentPopUpView> HeroTalentPopUpView::create(const std::string& skillId, const TalentTree& tree) {
    for (const char* pack : {"science", "goods"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<HeroTalentPopUpView>();
    if (!HeroTalentPopViewLua_ui::create(*view)) return nullptr;
    view->skillId_ = skillId;
    view->tree_ = tree;
    // Shared state on heroes(), so a preview leaves it alone.
    if (!tree.preview) heroes().nowSkillId = skillId;
    view->setTitleName(getLang("169627"));
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    // Called just once per view: it adds pictures and lock nodes without removing earlier ones, so
    // a refresh must go through showLevels instead.
    view->showFixed();
    view->showLevels(0.1f);
    return view;
}

std::string HeroTalentPopUpView::field(const char* name) const { return fieldOf(skillId_, name); }
bool HeroTalentPopUpView::isSkill() const { return field("type") != "0"; }
bool HeroTalentPopUpView::isLord() const { return tree_.heroId == SettingListPlayerId; }

void HeroTalentPopUpView::showFixed() {
    constexpr float kFrame = 108;
    ui->m_skillItemBg->setFrame(heroTalentFrame(tree_.tab));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_skillItemBg, kFrame, true);
    showTalentPicture(*ui->m_picContainer, skillId_, false);
    ui->m_titleText->setString(getLang(field("name")));
    // Three sources in order of rank: a row with description1 uses the active skill's full text,
    // otherwise a talent of the lord uses skillDescription, and the rest use the plain
    // description.
    const bool isTold = !field("description1").empty();
    ui->m_descriptionText->setString(isTold     ? heroes().getActiveSkillInfoById(skillId_).getDesStr()
                                     : isLord() ? skillDescription(skillId_)
                                                : getLang(field("description")));
    showScrolled(*ui->m_descScrollNode, *ui->m_descriptionText);
    if (!tree_.isLearnable(skillId_)) showWhatIsNeeded();
}

void HeroTalentPopUpView::showWhatIsNeeded() {
    constexpr float kApart = 200, kFrame = 96, kPicture = 96, kLevel = 6, kFont = 18;
    std::vector<std::string> needed;
    for (const PlannedTalent& talent : plannedTalents(tree_.group)) {
        // The plan stores links forwards, from a talent to those after it. What this one waits for
        // is thus found by searching all talents of the group for those that list it as next.
        if (std::find(talent.next.begin(), talent.next.end(), skillId_) != talent.next.end())
            needed.push_back(talent.id);
    }
    // Centres the row around 0: one talent stands at 0, two at -100 and 100, three at -200, 0 and
    // 200. With none the loop doesn't run and x isn't used.
    float x = -kApart / 2 * static_cast<float>(needed.size() - 1);
    for (const std::string& id : needed) {
        const auto frame = CCLoadSprite::createSprite("UI_Skill_icon_frame_red.png");
        const auto holder = Node::create();
        holder->setPosition(x, kPicture);
        if (frame) {
            CCCommonUtilsForLua::setSpriteMaxSize(frame.get(), kFrame, true);
            frame->setGray(true);
            holder->addChild(frame);
        }
        showTalentPicture(*holder, id, true);
        // Shows the highest level of the needed talent, not the level it has now.
        const auto level = Label::create("Lv." + std::to_string(talentMaxLevel(id)), kFont);
        level->setPosition(x, kLevel);
        ui->m_lockNode->addChild(holder);
        ui->m_lockNode->addChild(level);
        x += kApart;
    }
}

void HeroTalentPopUpView::onEnter() {
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refreshData(); });
}

void HeroTalentPopUpView::refreshData() {
    // Nothing is left to raise, so the popup closes instead of drawing a mastered state.
    if (tree_.isMastered(skillId_)) return closeSelf();
    showLevels(0.01f);
}

double HeroTalentPopUpView::valueOf(const char* name) const {
    // Values of the lord's talents are written in hundredths.
    const auto parts = splitString(field(name), isLord() ? "|" : ";");
    // Of two parts the larger counts: "5;8" gives 8, and for the lord "300|500" gives 500 and then
    // 5 after the division. Parts after the second are ignored.
    const double value = parts.size() > 1 ? std::max(tonumber(parts[0]), tonumber(parts[1])) : tonumber(parts[0]);
    return isLord() ? value / 100 : value;
}

std::string HeroTalentPopUpView::textOf(double value) const {
    return CC_ITOA_1(value) + (field("type_value") == "0" ? "%" : "");
}

void HeroTalentPopUpView::showLevels(float least) {
    const int level = tree_.level(skillId_), most = talentMaxLevel(skillId_);
    const bool isOpen = tree_.isLearnable(skillId_), isMastered = tree_.isMastered(skillId_),
               canGrow = isOpen && !isMastered;
    ui->m_hintText->setString(isOpen ? "" : getLang("118007"));
    for (Button* button : {ui->m_updateBtn, ui->m_maxBtn}) {
        button->setVisible(canGrow);
        // Missing points or a tree that can't be learned from disable the buttons but leave them
        // visible; being locked or mastered hides them.
        if (tree_.points() <= 0 || !tree_.canLearn()) button->setEnabled(false);
    }
    ui->m_curRomanNode->setVisible(canGrow);
    ui->m_arrow->setVisible(canGrow);
    ui->m_nextRomanNode->setVisible(isOpen);
    constexpr float kUnderBar = 130, kUnderLevel = 216;
    placeTalentLevel(*ui, isMastered, isSkill() ? kUnderLevel : kUnderBar);
    ui->m_lvText->setString(level);
    // Capped, so at the top level the next level isn't shown as one beyond it.
    ui->m_nextLVText->setString(std::min(level + 1, most));

    ui->m_proNode->setVisible(isOpen && !isSkill());
    // Scales levels to the bar's 338 units. At level 0 of 5, a least of 0.1 gives 338 * 0.1 / 5 =
    // 6.76, a sliver that shows where the bar starts, and the next level reaches 67.6. The share
    // is capped at 1, so the extra never runs past the end, and a highest level of 0 gives width 0
    // instead of a division by zero.
    const auto width = [&](float of) {
        return Size{most > 0 ? kBarWidth * std::min(1.0f, of / static_cast<float>(most)) : 0, kBarHeight};
    };
    ui->m_progress->setContentSize(width(static_cast<float>(level) + least));
    ui->m_nextPro->setContentSize(width(static_cast<float>(level + 1)));
    ui->m_curProTxt->setString(textOf(isMastered ? valueOf("add") * most : valueOf("base") * level));
    ui->m_addTxt->setString(isMastered ? std::string() : "+" + textOf(valueOf("add")));
}

void HeroTalentPopUpView::onUpdateOneClick() { raise(1, false); }
// Asks for all levels that are left: 3 when the talent is at 2 of 5. In a preview raise then cuts
// this to the points at hand.
void HeroTalentPopUpView::onUpdateMaxClick() { raise(talentMaxLevel(skillId_) - tree_.level(skillId_), true); }

void HeroTalentPopUpView::raise(int levels, bool isFull) {
    if (!tree_.preview)
        return heroes().activeTalent(Value(tree_.heroId).integer(), Value(skillId_).integer(), isFull ? 1 : 0);
    TalentPreview& plan = *tree_.preview;
    // With 3 levels wanted and 2 points left, 2 are bought and leftPoint becomes 0. Without points
    // nothing is bought and the callback isn't called.
    const int bought = std::min(levels, plan.leftPoint);
    if (bought <= 0) return;
    plan.leftPoint -= bought;
    // Points and callback come before refreshData, which reads points and levels again and may
    // close the popup.
    if (plan.onUpdateClick) plan.onUpdateClick(skillId_, bought);
    refreshData();
}
