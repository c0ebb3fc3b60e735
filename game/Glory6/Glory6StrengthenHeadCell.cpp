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
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"

namespace {

std::shared_ptr<Sprite> addPicture(Node* to, const std::string& name, float size) {
    auto picture = CCLoadSprite::createSprite(name);
    if (!picture) return nullptr;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    to->addChild(picture);
    return picture;
}

}  // namespace

std::vector<StrengthenedArmy> StrengthenedArmy::all() {
    std::vector<StrengthenedArmy> armies;
    for (const auto& [id, row] : getGroupByKey("arms")) {
        const std::string skills = row.dictionary().text("new_skill");
        if (skills.empty() || skills == "0") continue;
        auto ids = CCCommonUtilsForLua::splitString(skills, ";");
        if (ids.size() == kSkills) armies.push_back({std::string(id), std::move(ids)});
    }
    std::sort(armies.begin(), armies.end(),
              [](const auto& a, const auto& b) { return Value(a.id).integer64() < Value(b.id).integer64(); });
    return armies;
}

std::shared_ptr<Glory6StrengthenHeadCell> Glory6StrengthenHeadCell::create(const StrengthenedArmy& army) {
    auto cell = std::make_shared<Glory6StrengthenHeadCell>();
    if (!Glory6StrengthenHeadCell_ui::create(*cell)) return nullptr;
    cell->army_ = army;
    cell->setSwallowsTouches(false);
    cell->setData();
    return cell;
}

void Glory6StrengthenHeadCell::setData() {
    constexpr float kHead = 130, kSkill = 62;
    constexpr std::uint8_t kUnknown = 127;
    const Glory6Manager& manager = Glory6Manager::getInstance();
    auto ground = Scale9Sprite::create("list_bg.png", ui->m_touchNode->getContentSize());
    ui->node_cellBg->addChild(std::move(ground));
    const auto head = addPicture(ui->node_armyHead, ArmyController::getArmyIconById(army_.id), kHead);
    if (head && !manager.checkIsHaveArmy(army_.id)) head->setOpacity(kUnknown);
    ui->txt_armyName->setString(CCCommonUtilsForLua::getNameById(army_.id));
    const std::string& last = army_.new_skill.back();
    const StrengthenedSkill* skill = manager.skill(last);
    const std::string row = skill && !skill->nowSkillId.empty() ? skill->nowSkillId : last;
    addPicture(ui->node_armySkill, CCCommonUtilsForLua::getPropById(row, "icon") + ".png", kSkill);
    ui->txt_skillName->setString(getLang(CCCommonUtilsForLua::getPropById(row, "name")));
    ui->txt_skillLevel->setString(getLang("121995", skill ? skill->level : 0));
}

void Glory6StrengthenHeadCell::onClickArmyInfo() {
    openFull("Glory6StrengthenArmyView", {army_.id, Array(Values(army_.new_skill.begin(), army_.new_skill.end()))});
}
