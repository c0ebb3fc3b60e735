// Every dragon skill that the player has, and the kinds that he could have. It lies on the cave's skill page.
#include <algorithm>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "DragonSkillListCell_New_ui.h"
#include "DragonSkillList_New_ui.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkills.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/CommonRows.h"

namespace {

// The defaults describe a kind that the player does not have: not obtained, level 1, in no slot.
// Such a row therefore needs only its id and quality.
struct ListedSkill {
    std::string skillId;
    int quality = 0;
    bool obtain = false;
    int level = 1;
    bool isInSlot = false;
};

class DragonSkillListCell_New : public TableViewCell {
public:
    void refreshCell(const ListedSkill& skill) {
        constexpr float kPicture = 70;
        ui->m_picNode->removeAllChildren();
        const auto icon = addDragonSkillPicture(*ui->m_picNode, skill.skillId, kPicture);
        // Kinds that the player lacks are drawn grey.
        CCCommonUtilsForLua::setSpriteGray(icon.get(), !skill.obtain);
        ui->m_nameLabel->setString(dragonSkills::title(skill.skillId, skill.level));
        ui->m_desLabel->setString(dragonSkills::description(skill.skillId, skill.level));
    }

    std::shared_ptr<DragonSkillListCell_New_ui> ui;
};

class DragonSkillList_New : public Layer, public FollowsDrags {
public:
    static std::shared_ptr<DragonSkillList_New> create() {
        auto list = std::make_shared<DragonSkillList_New>();
        // A finger that ends beside it closes it, wherever it began.
        list->setFollowsChildTouches(true);
        return DragonSkillList_New_ui::create(*list) ? list : nullptr;
    }
    // Filled on every entry, and again whenever DRAGON_SKILL_REFRESH_VIEW is posted while it is
    // open.
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, DRAGON_SKILL_REFRESH_VIEW, [this] { refreshView(); });
        refreshView();
    }
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override {
        if (!isTouchInside(ui->m_touchLayer, x, y)) removeFromParent();
    }

    std::shared_ptr<DragonSkillList_New_ui> ui;

private:
    void refreshView();
};

// Builds the list from two sources. Every skill owned gets its own row, even when several are of
// one kind; then each kind that is not owned is added once from the dragon_skill table.
void DragonSkillList_New::refreshView() {
    std::vector<ListedSkill> rows;
    std::set<std::string> owned;
    for (const Value& uuid : DragonController::getDragonSkillTotalUuid()) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid.text());
        if (!skill) continue;
        const std::string id = skill.getItemId();
        owned.insert(id);
        // An index of -1 means that the skill lies in no dragon's slot.
        rows.push_back({id, dragonSkills::quality(id), true, skill.getLevel(), skill.getIndex() != -1});
    }
    for (const auto& [id, row] : getGroupByKey("dragon_skill").records()) {
        // The owned set keeps a kind from showing up a second time as missing. The row must also
        // be marked for the list and its item switched on.
        if (!owned.contains(id) && row.text("isShowInList") == "1" && CCCommonUtilsForLua::isPropOnById(id))
            rows.push_back({id, dragonSkills::quality(id)});
    }
    // Owned before missing, free before slotted, then higher quality and higher level first; a and
    // b are swapped in the last two places to turn the order round. A free skill of quality 3 thus
    // stands before a slotted one of quality 5, and among free ones of quality 3, level 2 stands
    // before level 1. Equal rows keep the order in which they were added.
    std::stable_sort(rows.begin(), rows.end(), [](const ListedSkill& a, const ListedSkill& b) {
        return std::tuple(!a.obtain, a.isInSlot, b.quality, b.level) <
               std::tuple(!b.obtain, b.isInSlot, a.quality, a.level);
    });
    ui->updateTableViewDataSource<DragonSkillListCell_New>(ui->m_pTableView29, std::move(rows));
}

const ScreenRows screens{{"DragonSkillList_New", creates<&DragonSkillList_New::create>}};

}  // namespace
