/*
 * Builds one talent of the tree, paints it by its state and reacts to touches and notifications.
 * The cell copies the talent and the lord it is given, and the level text and the look are derived
 * from them. A tap leads to the upgrade dialog, while a page reset sends the talent's points off
 * as balls into a separate effects layer. The cell doesn't own that layer, so it checks that the
 * layer still exists before each use.
 */
#include "game/general/GeneralSkillCell.h"

#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/general/FlyingBalls.h"
#include "game/skill/SkillNotifications.h"
#include "game/skill/SkillType.h"
#include "game/utility/Particles.h"
#include "game/utility/soundConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/SoundController.h"
#include "host/ToolController.h"

namespace {

constexpr Color3 kLearnable{255, 255, 0}, kLocked{166, 166, 166};

// Relies on the order of SkillType: World and whatever is numbered above it counts as large.
bool isLarge(const GeneralSkillInfo& info) { return info.type() >= static_cast<int>(SkillType::World); }

// Grey wins over the colour of the tree. A tree that is neither 50001 nor 50002 glows red.
std::string glowOf(const GeneralSkillInfo& info, bool isGrey) {
    if (isGrey) return "SkillIconGlowW_";
    const std::string tree = info.abilityId();
    return tree == "50001" ? "SkillIconGlowB_" : tree == "50002" ? "SkillIconGlowG_" : "SkillIconGlowR_";
}

}  // namespace

// Here an unknown ability gets the green frame, whereas glowOf falls back to red, so a new tree
// needs its own case in both.
std::string_view talentFrame(std::string_view ability) {
    return ability == "50000"   ? "UI_Skill_icon_frame_red.png"
           : ability == "50001" ? "UI_Skill_icon_frame_blue.png"
                                : "UI_Skill_icon_frame_green.png";
}

NodePtr createTalentItem(std::string_view skillId, bool isBadge) {
    if (!hasItemUse(skillId)) return nullptr;
    const std::string item = fieldOf(skillId, "item");
    const auto picture = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(item));
    constexpr float kNoPicture = 10, kGround = 80, kItem = 70;
    // A picture no wider than 10 points counts as missing, and the skill is then treated like one
    // without an item.
    if (!picture || picture->getContentSize().width <= kNoPicture) return nullptr;
    auto badge = Node::create();
    // The background may be missing without harm to the item. It is added first so that it lies
    // beneath the picture.
    if (const auto ground = CCLoadSprite::createSprite("icon_duilie_bg.png")) {
        // As a badge the background is fitted to 80 and the item to 70, so that a rim stays
        // visible around it.
        if (isBadge) CCCommonUtilsForLua::setSpriteMaxSize(ground.get(), kGround, true);
        badge->addChild(ground);
    }
    if (isBadge) CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kItem, true);
    badge->addChild(picture);
    return badge;
}

// Gives nothing when the layout can't be built. The fields have to be filled before showLevel and
// showLook, which read the talent, the page and the requirement flag from them.
std::shared_ptr<GeneralSkillCell> GeneralSkillCell::create(const GeneralSkillInfo& info, const LordInfo& lord,
                                                           Node* effects, bool isRequire, int page) {
    auto cell = std::make_shared<GeneralSkillCell>();
    if (!Generaltianfu_01_Lua_ui::create(*cell)) return nullptr;
    cell->m_info = info;
    cell->m_ginfo = lord;
    // Without an effects layer the weak pointer stays empty, and returnPoints then does nothing.
    if (effects) cell->effects_ = ref(effects);
    cell->m_isRequire = isRequire;
    cell->page_ = page;
    // Lets a touch pass on, so the tree can still be scrolled when the finger starts on a talent.
    cell->setSwallowsTouches(false);
    cell->ui->m_skillItemBg->setFrame(talentFrame(info.abilityId()));
    cell->ui->m_picNode->addChild(CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(info.skillId())));
    cell->ui->m_itemIcon->addChild(createTalentItem(info.skillId(), true));
    cell->showLevel();
    cell->showLook();
    return cell;
}

void GeneralSkillCell::showLevel() {
    ui->m_lvLabel->setString(std::to_string(m_info.level()) + "/" + std::to_string(m_info.maxLevel()));
}

// A talent is grey when it stands for a requirement or is locked on this page. The level's colour,
// the frame, the pictures and the glow all follow from that one answer.
void GeneralSkillCell::showLook() {
    const bool isGrey = m_isRequire || m_info.isLocked(page_);
    ui->m_lvLabel->setColor(isGrey ? kLocked : kLearnable);
    ui->m_nameLabel->setColor(kLocked);
    ui->m_skillItemBg->setGray(isGrey);
    for (const NodePtr& picture : ui->m_picNode->getChildren())
        CCCommonUtilsForLua::setSpriteGray(picture.get(), isGrey);
    // Old glows are cleared first, or a second call would lay new ones over them.
    ui->m_particleNode->removeAllChildren();
    constexpr int kGlows = 4;
    if (isLarge(m_info)) addParticles(*ui->m_particleNode, glowOf(m_info, isGrey), kGlows, 1);
    ui->m_lvNode->setVisible(!m_isRequire);
    // A requirement hides the current level and names the highest one instead, since that is what
    // has to be reached.
    ui->m_nameLabel->setString(m_isRequire ? getLang("102272", m_info.maxLevel()) : std::string());
}

void GeneralSkillCell::onEnter() {
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, kPageReset, [this] { returnPoints(); });
    // The message reaches all cells on screen, so each compares the skill's id and only the one
    // concerned rewrites its level.
    CCSafeNotificationCenter::observe(this, {kTalentSaved, kTalentNotSaved}, [this](const Value& skillId) {
        if (skillId.text() == m_info.skillId()) showLevel();
    });
}

bool GeneralSkillCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchLayer, x, y); }

bool GeneralSkillCell::isTap(const Touch& touch) const {
    constexpr float kScrolls = 12;
    // Only the upward or downward way counts: a slide of 50 across and 8 up is still a tap, while
    // 13 straight up is a scroll.
    return std::fabs(touch.way().y) <= kScrolls;
}

// Climbs three parents from the cell to find the frame, so putting the cell into a further node
// changes the area that the touch is checked against.
void GeneralSkillCell::onTap(float x, float y) {
    // The finger may have left the frame around the tree.
    if (!isTouchInside(getParent()->getParent()->getParent(), x, y)) return;
    // Another lord's talents are only to be looked at.
    if (!GlobalData::generals().has(m_ginfo.uuid())) return;
    SoundController::playEffects(Music_Sfx_click_button);
    openDialog("GeneralSkillUpdatePopUpView", {m_info, m_ginfo, page_});
}

void GeneralSkillCell::showUnLockEffect(float delay) {
    constexpr int kSparks = 8;
    performWithDelay(
        this, [this] { addParticles(*ui->m_particleNode, "ScienceOut_", kSparks, 1); }, delay);
}

void GeneralSkillCell::returnPoints() {
    // Read before the wait: the balls leave 0.4 seconds later, and by then the reset may have
    // changed the level.
    const int points = m_info.level();
    const auto layer = effects_.lock();
    if (points <= 0 || !layer) return;
    constexpr Vec2 kMiddle{90, 110};
    constexpr float kUntilBalls = 0.4f;
    // The middle is added to the cell's position in its parent before the conversion, so it is
    // measured in the tree's points.
    const Vec2 from = placeIn(*layer, *this, kMiddle);
    constexpr int kSparks = 8, kAboveAll = 10000;
    const NodePtr crown = Node::create();
    crown->setPosition(from);
    addParticles(*crown, "CrownUp_", kSparks, 1);
    layer->addChild(crown, kAboveAll);
    performWithDelay(
        this,
        [this, from, points] {
            constexpr int kMany = 10;
            // Looked up again because the layer may have gone away during the wait.
            const auto balls = effects_.lock();
            if (!balls) return;
            // One ball flies per level, each on a way of its own, as aside isn't set. Above ten
            // the flights are shorter: with 12 points the last takes 0.35 + 11 * 0.04 = 0.79
            // seconds, just within the 0.8 after which a ball is removed.
            flyBalls(*balls, from, aboveWindow(*balls),
                     {.count = points, .seconds = points > kMany ? 0.35f : 0.5f, .more = 0.04f, .wait = 0.3f});
        },
        kUntilBalls);
}
