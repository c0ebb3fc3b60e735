/*
 * Draws one talent of a hero's tree and opens it on a tap. create fixes the look from the tree:
 * frame by tab, grey or coloured by whether the talent can be learned, and a glow for talents
 * whose type isn't "0". Afterwards a change of the heroes renews just the level text through
 * refreshData. A tap goes either to the preview's own callback or to a popup that gets the same
 * tree.
 */
#include "game/hero/HeroTalentCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/NodeHelpers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroTalentPopUpView.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/PopupViewController.h"

namespace {

constexpr int kTabs = 3;
constexpr Color3 kLearnable = colors::kPrice, kLocked = colors::kMuted;

// Turns a tab counted from 1 into an array index and keeps it in range: 2 gives 1, 0 gives 0 and 7
// gives 2. The frame and glow arrays can be indexed with it for whatever tab comes in.
std::size_t place(int tab) { return static_cast<std::size_t>(std::clamp(tab, 1, kTabs) - 1); }

}  // namespace

const char* heroTalentFrame(int tab) {
    constexpr const char* kFrames[kTabs] = {"UI_Skill_icon_frame_red.png", "UI_Skill_icon_frame_blue.png",
                                            "UI_Skill_icon_frame_green.png"};
    return kFrames[place(tab)];
}

// Adds to the holder without emptying it, so a second call on the same holder would stack
// pictures. When the sprite can't be made the holder stays as it is.
void showTalentPicture(Node& holder, const std::string& skillId, bool isGray) {
    constexpr float kPicture = 88;
    const auto picture = CCLoadSprite::createSprite(fieldOf(skillId, "icon") + ".png");
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
    picture->setGray(isGray);
    holder.addChild(picture);
}

std::shared_ptr<HeroTalentCell> HeroTalentCell::create(const std::string& skillId, const TalentTree& tree) {
    constexpr float kFrame = 108;
    constexpr int kGlows = 4;
    constexpr const char* kGlow[kTabs] = {"SkillIconGlowR_", "SkillIconGlowB_", "SkillIconGlowG_"};
    CCLoadSprite::loadDynamicResourceByName("science");
    auto cell = std::make_shared<HeroTalentCell>();
    if (!HeroTalentCellLua_ui::create(*cell)) return nullptr;
    cell->skillId_ = skillId;
    cell->tree_ = tree;
    // Lets a touch that starts here also reach what lies beneath, so the tree can still be dragged
    // by its cells.
    cell->setSwallowsTouches(false);
    // Worked out once for frame, picture, label colour and glow; refreshData doesn't touch these
    // again.
    const bool isGray = !tree.isLearnable(skillId);
    HeroTalentCellLua_ui& ui = *cell->ui;
    ui.m_skillItemBg->setFrame(heroTalentFrame(tree.tab));
    CCCommonUtilsForLua::setSpriteMaxSize(ui.m_skillItemBg, kFrame, true);
    ui.m_skillItemBg->setGray(isGray);
    ui.m_lvLabel->setColor(isGray ? kLocked : kLearnable);
    showTalentPicture(*ui.m_picNode, skillId, isGray);
    // A grey talent gets the same white glow on every tab; otherwise the glow follows the tab as
    // the frame does.
    if (fieldOf(skillId, "type") != "0")
        addParticles(*ui.m_particleNode,
                     std::string("particle/") + (isGray ? "SkillIconGlowW_" : kGlow[place(tree.tab)]), kGlows, 1);
    cell->refreshData();
    return cell;
}

void HeroTalentCell::refreshData() {
    ui->m_lvLabel->setString(std::to_string(tree_.level(skillId_)) + "/" + std::to_string(talentMaxLevel(skillId_)));
}

void HeroTalentCell::burst() {
    constexpr int kSparks = 8;
    burstParticles(*ui->m_particleNode, "particle/ScienceOut_", kSparks, 1);
}

void HeroTalentCell::onEnter() {
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, kHeroesChanged, [this] { refreshData(); });
}

// Allows 10 units of movement on each axis separately: (10, -10) is still a tap, (11, 0) is a
// drag.
bool HeroTalentCell::isTap(const Touch& touch) const {
    constexpr float kMost = 10;
    return std::fabs(touch.way().x) <= kMost && std::fabs(touch.way().y) <= kMost;
}

bool HeroTalentCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchLayer, x, y); }

void HeroTalentCell::onTap(float x, float y) {
    // Tested again at the end of the touch, since the finger may have left the area after
    // onTouchBegan accepted it.
    if (!isTouchInside(ui->m_touchLayer, x, y)) return;
    // A preview with a callback takes the tap over completely, and no popup is made.
    if (tree_.preview && tree_.preview->touchCellFunc) return tree_.preview->touchCellFunc(skillId_);
    if (const auto popup = HeroTalentPopUpView::create(skillId_, tree_)) PopupViewController::addPopupView(popup);
}
