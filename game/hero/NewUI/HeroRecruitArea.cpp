/*
 * Shows what a hero who is still to be won asks for, and acts on the recruit button. `show`
 * chooses between two kinds of demand, a level in a civilization or a number of fragments. The
 * matching helper sets `ready_` and the picture and returns the markup that `showRequirement` puts
 * on screen. `recruit` relies on what `show` stored, so `show` has to come first.
 */
#include "game/hero/NewUI/HeroRecruitArea.h"

#include "CommonLib/Lang.h"
#include "HeroMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroRecruiting.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr float kTextWidth = 600;

}  // namespace

HeroRecruitArea::HeroRecruitArea(const HeroMainView_ui& ui) : ui_(ui) {
    // Gets its place later, in `showRequirement`, which sets it under the requirement.
    stateLabel_ = ZKHyperlinkText::create("<s 22><c ff0000ff>" + getLang("169609"), kTextWidth, true);
    if (stateLabel_) {
        stateLabel_->setAnchorPoint(0, 0.5f);
        ui_.node_heroLockShow->addChild(stateLabel_);
    }
    CCCommonUtilsForLua::setButtonTitle(ui_.btn_fragmentUse, getLang("169615"));
    CCCommonUtilsForLua::setButtonTitle(ui_.btn_fragmentGet, getLang("169733"));
    ui_.btn_fragmentUse->setVisible(false);
    ui_.btn_fragmentGet->setVisible(false);
}

void HeroRecruitArea::show(const NewHeroInfo& hero) {
    constexpr float kAroundText = 20;
    heroId_ = hero.id();
    for (Node* node : {ui_.node_property, ui_.node_equip, ui_.node_heroLock}) node->setVisible(false);
    ui_.txt_heroLockContent->setString(getLang(fieldOf(heroId_, "desc")));
    // Measured after the text is set, because the height depends on it; a text 180 high gives
    // grounds of 200.
    const float height = ui_.txt_heroLockContent->getContentSize().height + kAroundText;
    for (Node* ground : {ui_.img_lockContentBg1, ui_.img_lockContentBg2}) {
        ground->setContentSize({ground->getContentSize().width, height});
    }
    // While civilizations are closed the faction counts as 0, which sends the hero down the path
    // of fragments.
    faction_ = CivilizationController::getFunOpen() ? hero.fieldNumber("faction") : 0;
    ui_.txt_heroFragment->setString(getLang("169733"));
    // Has to run before the recruit node is switched, since `fragmentsNeeded` fills the
    // `fragmentId_` that is tested there.
    showRequirement(faction_ != 0 ? civilizationNeeded(hero) : fragmentsNeeded(hero));
    // Nobody can tell how to win a hero who asks for nothing.
    ui_.m_recruitNode->setVisible(faction_ != 0 || !fragmentId_.empty());
    ui_.txt_fragment->setVisible(false);
}

std::string HeroRecruitArea::civilizationNeeded(const NewHeroInfo& hero) {
    const int level = prestigeNeeded(hero);
    const std::string icon = civilizations().getIconNameByLevel(level);
    // Both must hold: the player is of the hero's civilization and has at least the level, so
    // level 5 meets a demand for 5. It is set before the text is built, as `mark` takes its colour
    // from it.
    ready_ = CivilizationController::getCivilizationType() == faction_ &&
             level <= civilizations().getCurCivilizationPrestigeLevel();
    showPicture(icon.empty() ? std::string() : icon + ".png");
    // Clears the fragment title that `show` has just set.
    ui_.txt_heroFragment->setString("");
    return "<s 20><c a78a6aff>" + getLang("169873") + mark() + civilizations().getCivilizationNameByType(faction_) +
           prestigeName(level);
}

std::string HeroRecruitArea::fragmentsNeeded(const NewHeroInfo& hero) {
    const HeroFragments fragments = fragmentsOf(hero);
    ready_ = fragments.enough();
    fragmentId_ = fragments.itemId;
    showPicture(fragmentId_.empty() ? std::string() : CCCommonUtilsForLua::getIcon(fragmentId_));
    // Without a fragment item there is nothing to ask for; the empty text goes with the recruit
    // node that `show` then hides.
    if (fragmentId_.empty()) return {};
    if (ready_) ui_.txt_heroFragment->setString(getLang("169615"));
    const std::string name = getLang(fieldOf(fragmentId_, "name"));
    // Only the owned number takes the colour of `mark`: with 3 of 10, the 3 is red and "/10"
    // returns to the colour of the text.
    return "<s 22><c a78a6aff>" + getLang("169614", name) + mark() + std::to_string(fragments.owned) + "<c a78a6aff>/" +
           std::to_string(fragments.needed);
}

void HeroRecruitArea::showPicture(const std::string& frame) const {
    const float size = CCCommonUtilsForLua::isIosAndroidPad() ? 70 : 100;
    // Emptied before the new picture is made, so a missing one leaves a gap and not the picture of
    // the hero before.
    ui_.m_fragmentPicNode->removeAllChildren();
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    ui_.m_fragmentPicNode->addChild(picture);
}

void HeroRecruitArea::showRequirement(const std::string& markup) {
    constexpr float kBelow = 35;
    // The text is created anew for each hero, so the old node has to leave its parent first or the
    // two would overlap.
    if (requirement_) requirement_->removeFromParent();
    requirement_ = ZKHyperlinkText::create(markup, kTextWidth, true);
    // `txt_fragment` only marks the place here; `show` keeps it hidden.
    const Vec2 place = ui_.txt_fragment->getPosition();
    if (requirement_) {
        requirement_->setAnchorPoint(0, 0.5f);
        requirement_->setPosition(place);
        ui_.node_heroLockShow->addChild(requirement_);
    }
    if (stateLabel_) stateLabel_->setPosition(place.x, place.y - kBelow);
}

void HeroRecruitArea::recruit() const {
    // Uses the readiness found at the last `show`; items gained since then count once `show` runs
    // again.
    if (ready_) heroes().recruitHero(Value(heroId_).integer());
    else showWhatHeroNeeds(heroId_, faction_ != 0, fragmentId_);
}
