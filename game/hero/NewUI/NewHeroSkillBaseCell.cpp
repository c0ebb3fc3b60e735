/*
 * Draws one base skill of a hero in a cell and handles the buttons that raise the skill or lead to
 * the hero's next star. refreshCell stores the skill and setData draws everything from it,
 * choosing between a skill not yet obtained, one that can still rise and one at its highest level.
 * A click on the level button checks the cost again, starts the upgrade and leaves the button
 * disabled. The notification kBaseSkillRaised then brings the cell back to setData, which enables
 * it again.
 */
#include "game/hero/NewUI/NewHeroSkillBaseCell.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/NewUI/HeroCost.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr Color3 kEnough = colors::kWhite, kShort{239, 12, 0};

}  // namespace

void NewHeroSkillBaseCell::refreshCell(const NewHeroBaseSkillInfo& skill) {
    skill_ = skill;
    setData();
}

void NewHeroSkillBaseCell::onEnter() {
    // The stored skill_ is not replaced here, so setData shows whatever level its getters return
    // at that moment.
    CCSafeNotificationCenter::observe(this, kBaseSkillRaised, [this] { setData(); });
}

// First hides or empties the parts that depend on the skill's state, because a cell can be
// refreshed with another skill; each case below then shows just what it needs.
void NewHeroSkillBaseCell::setData() {
    constexpr float kPicture = 80;
    const HeroPtr hero = skill_.getHeroInfo();
    ui->m_upNode->setVisible(false);
    ui->m_btnUpLevel->setVisible(false);
    ui->m_btnUpLevel->setEnabled(true);
    ui->m_btnUpStar->setVisible(false);
    for (Node* line : {ui->m_nowNode, ui->m_nextNode}) line->removeAllChildren();
    ui->m_unlockLabel->setString("");
    if (!hero) return;

    const bool isObtained = skill_.isObtain();
    // A skill not yet obtained is described as it would be at level 1.
    const int level = isObtained ? skill_.getLevel() : 1;
    ui->m_nameLabel->setString(skill_.getName());
    ui->m_lvLabel->setString(level);
    ui->m_picNode->removeAllChildren();
    if (const auto picture = CCLoadSprite::createSprite(skill_.getIconStr())) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        picture->setGray(!isObtained || isAway(*hero));
        ui->m_picNode->addChild(picture);
    }
    showLine(*ui->m_nowNode, "105455", skill_.getAddDescriptionByLevel(level));
    if (!isObtained) {
        const int star = skill_.getObtainStarOfHero();
        ui->m_unlockLabel->setString(getLang("169844", star));
        // Offered only when the very next star brings the skill: for a skill of star 4 the button
        // shows at star 3, but not at star 2.
        ui->m_btnUpStar->setVisible(hero->isObtain() && star == hero->getCurStar() + 1);
    } else if (level < skill_.getMaxLevel()) {
        // The level is below the maximum here, so level + 1 is still a level of the skill.
        showLine(*ui->m_nextNode, "105456", skill_.getAddDescriptionByLevel(level + 1));
        if (hero->isObtain()) showCost(level);
    } else {
        ui->m_unlockLabel->setString(getLang("169843"));
    }
}

void NewHeroSkillBaseCell::showCost(int level) {
    constexpr float kIcon = 30;
    const ItemCost cost = skill_.getUpCostIdAndNumByLevel(level);
    // Item id 0 means there is no cost to show. It becomes -1, so one test covers it along with a
    // negative result of heldOf, and the cost and its button stay hidden.
    const int held = cost.itemId == 0 ? -1 : heldOf(cost);
    if (held < 0) return;
    ui->m_upNode->setVisible(true);
    ui->m_btnUpLevel->setVisible(true);
    showIcon(ui->m_chipNode, cost.itemId, kIcon);
    ui->m_haveTxt->setString(CC_CMDITOA(held));
    ui->m_haveTxt->setColor(held < cost.count ? kShort : kEnough);
    ui->m_needTxt->setString("/" + CC_CMDITOA(cost.count));
    // The needed amount follows the held one, whose width is known only after its text is set.
    ui->m_needTxt->setPositionX(ui->m_haveTxt->getPositionX() + ui->m_haveTxt->getContentSize().width);
}

// Measures the words in plain labels of the same font size as the marked text. With 250 for the
// text and 80 for the value, the sum of 330 exceeds 316 and the value moves to a new line. A text
// of 311 or more gets no forced break, since it fills the line by itself.
void NewHeroSkillBaseCell::showLine(Node& holder, const char* prefix, const std::string& value) {
    constexpr float kFont = 15, kWidth = 316, kWhole = 311;
    const std::string text = getLang(prefix) + " " + skill_.getPreDescription();
    const auto widthOf = [](const std::string& words) { return Label::create(words, kFont)->getContentSize().width; };
    // A value that would be torn apart at the end of the line begins the next one.
    const bool breaks = widthOf(text) < kWhole && widthOf(text + value) > kWidth;
    const NodePtr line =
        ZKHyperlinkText::create("<s 15><c 996633ff>" + text + (breaks ? "<n>" : "") + "<c 00ff00ff>" + value, kWidth);
    if (!line) return;
    line->setAnchorPoint(0, 1);
    holder.addChild(line);
}

void NewHeroSkillBaseCell::onBtnUpLevelClick() {
    const ItemCost cost = skill_.getUpCostIdAndNumByLevel(skill_.getLevel());
    const int held = cost.itemId == 0 ? -1 : heldOf(cost);
    if (held < 0) return;
    // With too few items no upgrade is started; the player is shown ways to get them. Holding
    // exactly the needed number is enough.
    if (held < cost.count) return openGetWay(cost, skill_.getHeroId());
    // The button rests until the answer fills the cell anew.
    ui->m_btnUpLevel->setEnabled(false);
    // If the upgrade did not start, there is no answer to wait for, so the button is enabled again
    // at once.
    if (!heroes().startUpBaseSkill(skill_.id())) ui->m_btnUpLevel->setEnabled(true);
}

void NewHeroSkillBaseCell::onBtnUpStarClick() {
    postEventLog("open_HeroStarUpView_fromSkillView");
    openFull("HeroStarUpView", {skill_.getHeroId()});
}
