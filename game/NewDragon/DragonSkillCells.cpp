/*
 * Draws the three kinds of rows on the skill page and turns taps into notifications or a
 * replacement. The rows share one DragonSkillChoice through their owner pointer: it says which
 * slot's skill is chosen and which skills are to be eaten. Slot cells and food cells keep in step
 * by listening to the notifications that they also post, so no cell needs to know another. Cells
 * are reused, so refreshCell first clears what the previous row left and only then looks up the
 * skill, which may be gone.
 */
#include "game/NewDragon/DragonSkillCells.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkills.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/PlayerInfo.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr float kInList = 70;

double priceOf(const std::string& skillId) { return tonumber(fieldOf(skillId, "learn_gold")); }

}  // namespace

std::shared_ptr<DragonSkillIconCell_New> DragonSkillIconCell_New::create() {
    auto cell = std::make_shared<DragonSkillIconCell_New>();
    if (!DragonSkillIconCell_New_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    return cell;
}

void DragonSkillIconCell_New::refreshCell(const Row& row, int idx) {
    constexpr float kPicture = 99;
    // The index counts from 0, so 5 is the sixth slot, which gets a particle of its own.
    constexpr int kSixth = 5;
    skill_ = row.skill;
    ui->m_picNode->removeAllChildren();
    ui->m_unlock->setVisible(false);
    look(false);
    const DragonObject dragon = DragonController::getDragonInfoByUuid(row.dragon);
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row.skill);
    if (!dragon || !skill) return;
    addDragonSkillPicture(*ui->m_picNode, skill.getItemId(), kPicture);
    // While nothing is chosen, the skill in slot 0 chooses itself. It is stored in the shared
    // choice before the notification goes out, so listeners and the look() at the end both find it
    // there.
    if (row.owner->curSkill.empty() && skill.getIndex() == 0) {
        row.owner->curSkill = skill_;
        CCSafeNotificationCenter::postNotification(kDragonSlotChosen, skill_);
    }
    addParticle(*ui->m_picNode, idx == kSixth ? "DragonSkill_0" : "DragonSkill_1");
    // Despite its name, m_unlock is shown while the skill is not awake.
    ui->m_unlock->setVisible(!dragonSkills::isAwake(dragon, skill));
    look(row.owner->curSkill == skill_);
}

void DragonSkillIconCell_New::onEnter() {
    // Each cell compares the chosen uuid with its own, so choosing one slot also makes the former
    // one small again.
    CCSafeNotificationCenter::observe(this, kDragonSlotChosen,
                                      [this](const Value& skill) { look(skill.text() == skill_); });
}

// The chosen cell has full size and no m_lock; the others are drawn at 0.8 with m_lock over them.
// So m_lock marks a slot that is not chosen, not one that is closed.
void DragonSkillIconCell_New::look(bool isChosen) {
    constexpr float kOther = 0.8F;
    ui->m_baseNode->setScale(isChosen ? 1 : kOther);
    ui->m_lock->setVisible(!isChosen);
}

bool DragonSkillIconCell_New::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touch, x, y); }

// A tap only announces the uuid; it does not write curSkill itself, as refreshCell does for the
// first choice.
void DragonSkillIconCell_New::onTap(float x, float y) {
    if (!isTouchInside(ui->m_touch, x, y)) return;
    look(true);
    CCSafeNotificationCenter::postNotification(kDragonSlotChosen, skill_);
}

std::shared_ptr<DragonSkillCell_New> DragonSkillCell_New::create() {
    auto cell = std::make_shared<DragonSkillCell_New>();
    if (!DragonSkillCell_New_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    return cell;
}

void DragonSkillCell_New::refreshCell(const Row& row) {
    constexpr float kWidth = 300;
    skill_ = row.skill;
    ui->m_picNode->removeAllChildren();
    ui->m_label_base->removeAllChildren();
    // The tick is read from the shared set, so it survives scrolling, when a cell leaves one skill
    // and takes another.
    ui->m_yes->setVisible(row.owner && row.owner->selectSkill.contains(skill_));
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(skill_);
    if (!skill) return;
    const std::string id = skill.getItemId();
    addDragonSkillPicture(*ui->m_picNode, id, kInList);
    // The hyperlink text holds its own size and colour tags. The note about strengthening switches
    // to another colour and must switch back, or the description after it would keep that colour.
    std::string text = "<s 15><c ffe6afff>" + dragonSkills::title(id, skill.getLevel());
    if (row.strengthens) text += "<c F9AD29ff>(" + getLang("139246") + ")<c ffe6afff>";
    if (const NodePtr label =
            ZKHyperlinkText::create(text + "\n" + dragonSkills::description(id, skill.getLevel()), kWidth)) {
        label->setAnchorPoint(0, 0.5F);
        ui->m_label_base->addChild(label);
    }
}

void DragonSkillCell_New::onEnter() {
    CCSafeNotificationCenter::observe(this, kDragonFoodTaken, [this](const Value& skill) {
        if (skill.text() == skill_) ui->m_yes->setVisible(true);
    });
    // The text "all" in place of a uuid clears the tick of every cell at once.
    CCSafeNotificationCenter::observe(this, kDragonFoodSpared, [this](const Value& skill) {
        if (skill.text() == skill_ || skill.text() == "all") ui->m_yes->setVisible(false);
    });
}

bool DragonSkillCell_New::onTouchBegan(float x, float y) { return isTouchInside(ui->m_select, x, y); }

void DragonSkillCell_New::onTap(float x, float y) {
    if (!isTouchInside(ui->m_select, x, y)) return;
    // A ticked skill is spared, and the cell hears its own message and drops the tick. An unticked
    // one is only proposed with kDragonFoodAdded: the tick waits until kDragonFoodTaken comes back
    // with this uuid.
    CCSafeNotificationCenter::postNotification(ui->m_yes->isVisible() ? kDragonFoodSpared : kDragonFoodAdded, skill_);
}

void DragonSkillChangeCell_New::refreshCell(const Row& row) {
    row_ = row;
    ui->m_picNode->removeAllChildren();
    ui->m_desLabel->setString("");
    ui->m_goldLabel->setString("");
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(row.skill);
    if (!skill) return;
    const std::string id = skill.getItemId();
    addDragonSkillPicture(*ui->m_picNode, id, kInList);
    ui->m_desLabel->setString(dragonSkills::title(id, skill.getLevel()) + "\n" +
                              dragonSkills::description(id, skill.getLevel()) +
                              (row.strengthens ? getLang("139246") : std::string()));
    ui->m_replaceLabel->setString(getLang("164823"));
    ui->m_goldLabel->setString(fieldOf(id, "learn_gold"));
    // The button only turns grey: pressed, it still says what is missing.
    CCCommonUtilsForLua::setButtonSprite(
        ui->m_replace, GlobalData::playerInfo().gold() < priceOf(id) ? "btn_grey.png" : "btn_green.png");
}

// Checks in a fixed order, and the first that fails decides the hint: the old skill is of the
// fixed type, its slot is not awake, the gold is too little, or there would be one special skill
// too many. Without an owner, dragon or old skill nothing happens.
void DragonSkillChangeCell_New::onReplaceClick() {
    constexpr int kFixed = 2;
    if (!row_.owner) return;
    const DragonObject dragon = DragonController::getDragonInfoByUuid(row_.dragon);
    const DragonSkillObject old = DragonController::getDragonSkillInfoByUuid(row_.owner->curSkill);
    if (!dragon || !old) return;
    const auto refuse = [](const char* why) { CCCommonUtilsForLua::flyHint(getLang(why)); };
    if (tonumber(fieldOf(old.getItemId(), "type")) == kFixed) return refuse("164828");
    if (!dragonSkills::isAwake(dragon, old)) return refuse("164832");
    const DragonSkillObject next = DragonController::getDragonSkillInfoByUuid(row_.skill);
    if (next && GlobalData::playerInfo().gold() < priceOf(next.getItemId())) return refuse("104912");
    if (!next) return;
    // A special skill may take the place of another special one, as their number stays the same.
    // With specials at 1, a new flag of 1 is refused over an old flag of 0 but allowed over an old
    // flag of 1.
    if (row_.specials > 0 && next.getSpecialFlag() == 1 && old.getSpecialFlag() != 1) return refuse("164830");
    DragonController::replaceDragonSkill(row_.owner->curSkill, row_.skill, row_.dragon);
}
