/*
 * Builds one attribute row and explains the attribute on a tap. The texts are looked up from the
 * kind's id and the attribute's index at each use, and the level depends on the stars of the
 * building that trains the kind. A tap on the row and a click on its button both end in infoShow,
 * which opens a TipsNewView or, while the attribute is locked, a hint. Both are ignored while the
 * parent screen shows its dismissal panel, so the row needs that screen to outlive it.
 */
#include "game/soldier/SoldierSkillCell.h"

#include <initializer_list>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/soldier/SoldierMoreInfoView.h"
#include "game/soldier/TipsNewView.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/PopupViewController.h"

namespace {

constexpr int kSheets = 502;

/// Stars of the highest building that trains this kind.
int starCount(const ArmyInfo& info) {
    // The building is found from the kind, not from the row's m_buildingId, which is only passed
    // on to TipsNewView.
    const int type = Value(info.getBuildId()).integer();
    return FunBuildController::getFunbuildForLua(FunBuildController::getMaxLvBuildByType(type)).starNum();
}

}  // namespace

std::shared_ptr<SoldierSkillCell> SoldierSkillCell::create(const std::string& ind, int buildingId, int index,
                                                           SoldierMoreInfoView* parView) {
    auto row = std::make_shared<SoldierSkillCell>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    if (!SoldierSkillCell_lua_ui::create(*row)) return nullptr;
    row->setSwallowsTouches(false);
    row->m_ind = ind;
    row->m_buildingId = buildingId;
    row->m_index = index;
    row->parView_ = parView;
    // Reads m_ind and m_index, so both must be set by now.
    row->showAttribute();
    return row;
}

void SoldierSkillCell::showAttribute() {
    const ArmyInfo info = kind();
    const std::string icon = info.getAttrIcon(m_index);
    ui->m_infoBtn->setVisible(!icon.empty());
    // The picture is made only to learn whether it exists and how large it is; the button then
    // takes its size. Without it the button keeps the layout's look.
    if (const auto picture = icon.empty() ? nullptr : CCLoadSprite::createSprite(icon + ".png")) {
        CCCommonUtilsForLua::setButtonSprite(ui->m_infoBtn, icon + ".png");
        ui->m_infoBtn->setContentSize(picture->getContentSize());
    }
    ui->m_lvname->setString(title());
    ui->m_skilldes->setString(getLang(info.getAttrDesc(m_index).description));
    for (Node* part : std::initializer_list<Node*>{ui->m_mid, ui->m_up, ui->m_Lock}) part->setVisible(isLocked());
}

std::string SoldierSkillCell::title() const {
    const ArmyInfo info = kind();
    const std::string name = getLang(info.getAttrDesc(m_index).title);
    const int stars = starCount(info);
    if (stars < 1) return name;
    const std::string level = info.getLvInfo(m_index, stars);
    // With stars and a level of "3" the title reads "Shield wall Lv.3"; at level 0 the name stands
    // alone.
    return tonumber(level) > 0 ? name + " Lv." + level : name;
}

bool SoldierSkillCell::isLocked() const {
    constexpr int kStars = 5;
    const ArmyInfo info = kind();
    // Only the star attribute can be locked, and never for new arms: four stars keep it shut, five
    // open it.
    return m_index == kStarAttribute && !info.isNewArms() && starCount(info) < kStars;
}

void SoldierSkillCell::onCleanup() { CCLoadSprite::doResourceByCommonIndex(kSheets, false); }

bool SoldierSkillCell::onTouchBegan(float x, float y) {
    return !parView_->isDismissing() && isTouchInside(ui->m_touchArea, x, y);
}

void SoldierSkillCell::onTap(float x, float y) {
    // Tested again where the finger lifts, since isTap limits only the vertical way and a sideways
    // move may have left the area.
    if (isTouchInside(ui->m_touchArea, x, y)) infoShow();
}

void SoldierSkillCell::onInfoDetailClick() {
    if (!parView_->isDismissing()) infoShow();
}

void SoldierSkillCell::infoShow() const {
    const ArmyInfo info = kind();
    const std::string name = title();
    const std::string description = getLang(info.getAttrDesc(m_index).description);
    const std::string next = info.getNextLvInfo(m_index, starCount(info));
    // Comes before the lock, so an attribute without a next level text gives neither the hint nor
    // the panel.
    if (name.empty() || description.empty() || next.empty()) return;
    if (isLocked()) {
        CCCommonUtilsForLua::flyHintWithDefault("", "", getLang("160114", info.getNextLvInfo(kStarAttribute, 0)));
        return;
    }
    PopupViewController::addPopupView(TipsNewView::create(name, description, m_buildingId, next));
}

void SoldierSkillCell::playAnimation(int time, bool Toright) {
    constexpr float kApart = 0.15F, kSeconds = 0.2F;
    if (time == 0) return;
    stopAllActions();
    setScale(1);
    // The move is relative, so the row must already stand kBeside off its place. Row 1 starts at
    // once, row 4 after 0.45 seconds, and each takes 0.2.
    runAction(actions::sequence({actions::delay(static_cast<float>(time - 1) * kApart),
                                 actions::moveBy(kSeconds, {Toright ? -kBeside : kBeside, 0})}));
}
