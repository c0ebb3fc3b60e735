/*
 * Shows one slot of a dragon with its skill, level, lock and raise button, either as a table cell
 * or as a single node. refreshCell stores the two uuids, and everything later looks the skill and
 * the dragon up again through them, so a tap is judged by the present state and not by what was
 * drawn. A tap on the picture leads to the dialog for changing the skill, one on the button to the
 * dialog for raising it.
 */
#include "game/NewDragon/DragonSkillNodeWithUp.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkills.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"

std::shared_ptr<DragonSkillNodeWithUp> DragonSkillNodeWithUp::create() {
    auto node = std::make_shared<DragonSkillNodeWithUp>();
    if (!DragonSkillNodeWithUp_ui::create(*node)) return nullptr;
    node->setTouchEnabled(true);
    return node;
}

void DragonSkillNodeWithUp::refreshCell(const Row& row) {
    constexpr float kPicture = 100;
    // Stored before anything else, because isLocked() reads the uuids from row_ and not from the
    // argument.
    row_ = row;
    ui->m_picNode->removeAllChildren();
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row.skill);
    const DragonObject dragon = DragonController::getDragonInfoByUuid(row.dragon);
    if (!skill || !dragon) return;
    addDragonSkillPicture(*ui->m_picNode, skill.getPic(), skill.getQuality(), kPicture);
    addSlotShine(*ui->m_picNode, dragonSlotQuality(dragon, skill.getIndex()));
    ui->m_level->setString(std::to_string(skill.getLevel()));
    ui->m_lock->setVisible(isLocked());
    // The button needs room to grow, the feature switched on and an open slot. At level 3 of 5 it
    // can show; at 5 of 5 it is hidden.
    ui->m_up->setVisible(skill.getLevel() < skill.getMaxLv() && isFunOpenByKey("dragon_skill_levelup") && !isLocked());
}

// The slot's index picks the level that the dragon must have reached; reaching it exactly is
// enough.
bool DragonSkillNodeWithUp::isLocked() const {
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row_.skill);
    const DragonObject dragon = DragonController::getDragonInfoByUuid(row_.dragon);
    return dragon.getLevel() < dragon.getSkillUnlockLevel(skill.getIndex());
}

// A touch is taken even where the button is hidden; onTap sorts that out when it checks whether
// the button is visible.
bool DragonSkillNodeWithUp::onTouchBegan(float x, float y) {
    return isTouchInside(ui->m_touchNode, x, y) || isTouchInside(ui->m_up, x, y);
}

void DragonSkillNodeWithUp::onTap(float x, float y) {
    // The picture is asked first, so where the two areas overlap a tap swaps the skill.
    if (isTouchInside(ui->m_touchNode, x, y)) replace();
    else if (ui->m_up->isVisible() && isTouchInside(ui->m_up, x, y)) raise();
}

// The order decides which hint appears: a fixed skill says so even when its slot is also locked,
// and the switched-off feature is named last.
void DragonSkillNodeWithUp::replace() const {
    constexpr int kFixed = 2;
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row_.skill);
    if (!skill) return;
    if (tonumber(fieldOf(skill.getItemId(), "type")) == kFixed) return CCCommonUtilsForLua::flyHint(getLang("164828"));
    if (isLocked()) return CCCommonUtilsForLua::flyHint(getLang("164831"));
    if (!isFunOpenByKey("dragon_skill_learn")) return CCCommonUtilsForLua::flyHint(getLang("164560"));
    openDialog("DragonChangeSkillView", {row_.skill, row_.dragon});
}

// The lock and the feature are checked again here, as either may have changed since refreshCell
// showed the button.
void DragonSkillNodeWithUp::raise() const {
    if (isLocked()) return CCCommonUtilsForLua::flyHint(getLang("164832"));
    if (!isFunOpenByKey("dragon_skill_levelup")) return CCCommonUtilsForLua::flyHint(getLang("164560"));
    openDialog("DragonUpgradeSkillView", {row_.skill, row_.dragon});
}

// For use outside a table: makes the cell and fills it at once. Unknown uuids still give a node,
// only without a picture.
NodePtr createDragonSkillNodeWithUp(const std::string& skillUuid, const std::string& dragonUuid) {
    const auto node = DragonSkillNodeWithUp::create();
    if (node) node->refreshCell({skillUuid, dragonUuid});
    return node;
}

namespace {

const ScreenRows screens{
    {"DragonSkillNodeWithUp", creates<&createDragonSkillNodeWithUp>, {"dskill1", "dragon1"}, Shown::Node}};

}  // namespace
