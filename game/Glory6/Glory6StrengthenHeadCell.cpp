/*
 * Gathers the kinds of soldiers that have four skills and draws the list cell of each.
 * StrengthenedArmy::all() reads them from the "arms" table; create() builds the ui, copies the
 * army into the cell and only then calls setData(), which reads that copy and asks glory() for the
 * level. A cell doesn't listen for changes, so it shows the state at its creation until the list
 * makes a new one. A tap leads through onClickArmyInfo() to the kind's own screen.
 */
#include "game/Glory6/Glory6StrengthenHeadCell.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Manager.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"

std::vector<StrengthenedArmy> StrengthenedArmy::all() {
    std::vector<StrengthenedArmy> armies;
    for (const auto& [id, row] : getGroupByKey("arms").records()) {
        const std::string skills = row.text("new_skill");
        if (skills.empty() || skills == "0") continue;
        auto ids = CCCommonUtilsForLua::splitString(skills, ";");
        // Three or five ids leave the kind out, so each entry returned has a last skill for
        // setData() to show.
        if (ids.size() == kSkills) armies.push_back({std::string(id), std::move(ids)});
    }
    // Compares the ids as numbers: 9 comes before 10, which as text would be the other way round.
    std::sort(armies.begin(), armies.end(),
              [](const auto& a, const auto& b) { return Value(a.id).integer64() < Value(b.id).integer64(); });
    return armies;
}

std::shared_ptr<Glory6StrengthenHeadCell> Glory6StrengthenHeadCell::create(const StrengthenedArmy& army) {
    auto cell = std::make_shared<Glory6StrengthenHeadCell>();
    if (!Glory6StrengthenHeadCell_ui::create(*cell)) return nullptr;
    cell->army_ = army;
    // Touches go on to what lies beneath, so a drag that begins on a cell can still reach the
    // list.
    cell->setSwallowsTouches(false);
    cell->setData();
    return cell;
}

void Glory6StrengthenHeadCell::setData() {
    constexpr std::uint8_t kUnknown = 127;
    addGround();
    if (const auto head = CCLoadSprite::createSprite(ArmyController::getArmyIconById(army_.id))) {
        // The head is drawn at about half opacity while no stored skill record names this kind.
        if (!glory().checkIsHaveArmy(army_.id)) head->setOpacity(kUnknown);
        ui->node_armyHead->addChild(head);
    }
    const std::string& last = army_.new_skill.back();
    const StrengthenedSkill* skill = glory().skill(last);
    // At level 0 the record has no nowSkillId, so the icon and name come from the skill's first
    // id, as they do without a record.
    const std::string row = skill && !skill->nowSkillId.empty() ? skill->nowSkillId : last;
    ui->node_armySkill->addChild(CCLoadSprite::createSprite(fieldOf(row, "icon") + ".png"));
    ui->txt_skillName->setString(getLang(fieldOf(row, "name")));
    ui->txt_skillLevel->setString(getLang("121995", skill ? skill->level : 0));
}

/// A frame with a flag at each side.
void Glory6StrengthenHeadCell::addGround() {
    constexpr Vec2 kFlag{54, 118};
    const auto frame = CCLoadSprite::createSprite("glory6-kuang8.png");
    const auto left = CCLoadSprite::createSprite("glory6-flag1.png"),
               right = CCLoadSprite::createSprite("glory6-flag1.png");
    // Tested together, so the ground is drawn whole or not at all.
    if (!frame || !left || !right) return;
    left->setPosition(-kFlag.x, kFlag.y);
    right->setPosition(kFlag);
    right->setFlippedX(true);
    for (const auto& picture : {frame, left, right}) ui->node_cellBg->addChild(picture);
}

void Glory6StrengthenHeadCell::onClickArmyInfo() {
    openFull("Glory6StrengthenArmyView", {army_.id, Array(Values(army_.new_skill.begin(), army_.new_skill.end()))});
}
