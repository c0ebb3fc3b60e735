// The cave's pages about a dragon's skills and its talent skills, as plain lists.
#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "DragonSkillPage_ui.h"
#include "DragonSkillRow_ui.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "game/NewDragon/DragonCave.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/skill/SkillNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/DragonController.h"
#include "host/Notifications.h"

namespace {

struct SkillRow {
    std::string id;
    std::string name;
    std::string text;
    std::string button = {};
    std::function<void()> press = {};
};

class DragonSkillRow : public TableViewCell {
public:
    static std::shared_ptr<DragonSkillRow> create(int) {
        auto cell = std::make_shared<DragonSkillRow>();
        return DragonSkillRow_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const SkillRow& row, int) {
        constexpr float kIcon = 80;
        press_ = row.press;
        ui->m_picNode->removeAllChildren();
        addDragonSkillPicture(*ui->m_picNode, row.id, kIcon);
        ui->m_nameLabel->setString(row.name);
        ui->m_textLabel->setString(row.text);
        ui->m_actionBtn->setVisible(static_cast<bool>(row.press));
        for (int state = 0; state < kControlStates; ++state) ui->m_actionBtn->setTitleForState(row.button, static_cast<ControlState>(state));
    }
    void onActionClick() {
        if (press_) press_();
    }

    std::shared_ptr<DragonSkillRow_ui> ui;

private:
    std::function<void()> press_;
};

class SkillPage : public Layer {
public:
    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, {DRAGON_SKILL_REFRESH_VIEW, MSG_DRAGON_REFRESH_VIEW, kDragonSkillsArrived}, [this] { refresh(); });
        refresh();
    }

    std::shared_ptr<DragonSkillPage_ui> ui;

protected:
    virtual std::vector<SkillRow> rows() = 0;
    void refresh() {
        std::vector<SkillRow> list = rows();
        ui->m_emptyLabel->setString(list.empty() ? getLang("dragon_no_skills") : std::string());
        ui->updateTableViewDataSource<DragonSkillRow>(ui->m_list, std::move(list));
    }
    static std::string describe(const std::string& skill, int level) {
        return getLang(CCCommonUtilsForLua::getPropById(skill, "desc"), "+" + numberText(DragonController::getDragonSkillDescValue(skill, level)));
    }
};

/// The skills in the dragon's slots. One that it doesn't need gives way to an idle one.
class DragonSkill_New : public SkillPage {
public:
    static std::shared_ptr<DragonSkill_New> create(const Dictionary& params) {
        auto page = std::make_shared<DragonSkill_New>();
        if (!DragonSkillPage_ui::create(*page)) return nullptr;
        page->uuid_ = params.text("uuid");
        return page;
    }

private:
    std::vector<SkillRow> rows() override {
        ui->m_titleLabel->setString(getLang(changed_.empty() ? "164820" : "dragon_skill_choose"));
        return changed_.empty() ? slots() : idle();
    }

    std::vector<SkillRow> slots() {
        std::vector<SkillRow> list;
        const DragonObject dragon = DragonController::getDragonInfoByUuid(uuid_);
        for (const std::string& uuid : splitString(dragon.getSkill(), "|")) {
            const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
            if (!skill) continue;
            const int unlock = DragonController::getDragonSkillUnlockLevel(uuid_, skill.getIndex());
            SkillRow row = rowOf(skill);
            if (unlock > dragon.getLevel()) {
                row.text = getLang("dragon_skill_asleep", unlock);
            } else {
                row.button = getLang("dragon_skill_change");
                row.press = [this, uuid] { choose(uuid); };
            }
            list.push_back(std::move(row));
        }
        return list;
    }

    std::vector<SkillRow> idle() {
        std::vector<SkillRow> list;
        list.push_back(rowOf(DragonController::getDragonSkillInfoByUuid(changed_)));
        list.back().button = getLang("dragon_skill_keep");
        list.back().press = [this] { choose({}); };
        for (const Value& uuid : DragonController::getDragonSkillTotalUuid()) {
            const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid.text());
            if (skill.getState() != DragonSkillState::Idle) continue;
            SkillRow row = rowOf(skill);
            row.button = getLang("dragon_skill_learn");
            row.press = [this, old = changed_, next = uuid.text()] {
                DragonController::replaceDragonSkill(old, next, uuid_);
                changed_.clear();
            };
            list.push_back(std::move(row));
        }
        return list;
    }

    static SkillRow rowOf(const DragonSkillObject& skill) {
        const std::string id = skill.getItemId();
        return {id, CCCommonUtilsForLua::getNameById(id) + "  Lv." + std::to_string(skill.getLevel()), describe(id, skill.getLevel())};
    }
    void choose(const std::string& skill) {
        changed_ = skill;
        // The list may not be rebuilt under the button that is being pressed.
        scheduleOnce([this] { refresh(); }, 0);
    }

    std::string uuid_;
    /// The skill whose place is to be taken.
    std::string changed_;
};

/// The talent skills that a dragon of this kind learns as it grows.
class DragonActiveSkillView : public SkillPage {
public:
    static std::shared_ptr<DragonActiveSkillView> create(const std::string& uuid, const Value& father) {
        auto page = std::make_shared<DragonActiveSkillView>();
        if (!DragonSkillPage_ui::create(*page)) return nullptr;
        page->uuid_ = uuid;
        page->cave_ = father.as<DragonCave>();
        page->ui->m_titleLabel->setString(getLang("169619"));
        return page;
    }

private:
    std::vector<SkillRow> rows() override {
        constexpr int kTalents = 10;
        const DragonObject dragon = DragonController::getDragonInfoByUuid(uuid_);
        std::vector<std::pair<int, SkillRow>> talents;
        for (const auto& [id, value] : getGroupByKey("dragon_skill")) {
            const Dictionary skill = value.dictionary();
            if (skill.integer("type") < kTalents || skill.text("born_dragon") != dragon.getBaseId()) continue;
            const int unlock = skill.integer("talentskill_level_condition");
            const DragonActiveSkillInfo* talent = DragonActiveSkillManager::getInstance().getDataById(id);
            SkillRow row{id, CCCommonUtilsForLua::getNameById(id), talent ? talent->getDescriptionByLevel(talent->getLevel()) : std::string()};
            if (unlock > dragon.getLevel()) {
                row.text = getLang("dragon_skill_asleep", unlock);
                row.button = getLang("102104");
                row.press = [this] { raiseDragon(); };
            }
            talents.emplace_back(unlock, std::move(row));
        }
        std::stable_sort(talents.begin(), talents.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        std::vector<SkillRow> list;
        for (auto& [unlock, row] : talents) list.push_back(std::move(row));
        return list;
    }

    void raiseDragon() {
        if (const auto cave = cave_.lock()) {
            cave->onPopupReturnClick();
            cave->onClickInformation();
        }
    }

    std::string uuid_;
    std::weak_ptr<DragonCave> cave_;
};

const ScreenRow screens[] = {
    {"DragonSkill_New", creates<&DragonSkill_New::create>, {Dictionary{{"uuid", "dragon1"}}}, Shown::Full},
    {"DragonActiveSkillView", creates<&DragonActiveSkillView::create>, {"dragon1"}, Shown::Full},
};
const ScreenRows screenRows(screens);

}  // namespace
