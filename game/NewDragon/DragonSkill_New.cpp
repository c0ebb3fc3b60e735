// The cave's page of skills: the one in the chosen slot grows by eating others, or gives way to another.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "DragonSkill_New_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonSkillCells.h"
#include "game/NewDragon/DragonSkills.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/DragonController.h"
#include "host/YesNoDialog.h"
#include "host/ZKHyperlinkText.h"

class DragonSkill_New : public Layer {
public:
    static std::shared_ptr<DragonSkill_New> create(const Dictionary& params);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    void onClickUpgradeSwitch() { showMode(true); }
    void onClickChangeSwitch() { showMode(false); }
    void onClickSkillList();
    void onClickGet() { openDialog("ItemGetMethodView", {"211132"}); }
    void onClickUpgrade();

    std::shared_ptr<DragonSkill_New_ui> ui;

private:
    /// The best skill of a kind among those that can be eaten, and how many are as good.
    struct Best {
        int quality = 0, level = 0, count = 0;
    };

    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    DragonSkillObject skill() const { return DragonController::getDragonSkillInfoByUuid(choice_.curSkill); }
    double needed() const {
        return dragonSkills::toNextLevel(dragonSkills::quality(skill().getItemId()), skill().getLevel()).value_or(1);
    }
    double worth(const std::string& uuid) const {
        return DragonController::getDragonSkillInfoByUuid(uuid).getTotalExp() * expEatPro_;
    }

    void showMode(bool isUpgrade);
    void refreshView();
    void followSlot(const std::vector<std::string>& skills);
    void refreshSkillInfo();
    std::string showStrength(const DragonSkillObject& skill);
    void showPreview();
    void generateUpgradeData();
    void generateReplaceData();
    void showTip();
    void handleSkillSelect(const std::string& uuid);
    void handleCanSelect(const std::string& uuid);
    void handleDeselect(const std::string& uuid);
    std::string warning() const;

    std::string uuid_;
    DragonSkillChoice choice_;
    int slot_ = 0;
    double expEatPro_ = 1;
    /// What the chosen skills bring, and whether that is enough.
    double willHaveExp_ = 0;
    bool overExp_ = false;
    bool isUpgrade_ = true;
    std::vector<DragonSkillCell_New::Row> upgradeData_;
    std::map<std::string, Best> best_;
    bool canReplace_ = false;
};

/// The part of a bar that is full.
static float shareOf(double exp, double needed) { return static_cast<float>(std::min(1.0, exp / needed)); }

std::shared_ptr<DragonSkill_New> DragonSkill_New::create(const Dictionary& params) {
    auto page = std::make_shared<DragonSkill_New>();
    if (!DragonSkill_New_ui::create(*page)) return nullptr;
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_SCIENCE);
    page->uuid_ = params.text("uuid");
    page->expEatPro_ = dragonSkills::eatRatio();
    page->showMode(true);
    return page;
}

void DragonSkill_New::onEnter() {
    CCSafeNotificationCenter::observe(this, DRAGON_SKILL_REFRESH_VIEW, [this] { refreshView(); });
    CCSafeNotificationCenter::observe(this, kDragonSlotChosen,
                                      [this](const Value& skill) { handleSkillSelect(skill.text()); });
    CCSafeNotificationCenter::observe(this, kDragonFoodAdded,
                                      [this](const Value& skill) { handleCanSelect(skill.text()); });
    CCSafeNotificationCenter::observe(this, kDragonFoodSpared,
                                      [this](const Value& skill) { handleDeselect(skill.text()); });
    refreshView();
}

void DragonSkill_New::onExit() { choice_ = {}; }

void DragonSkill_New::showMode(bool isUpgrade) {
    constexpr Vec2 kUnderUpgrade{161, 10}, kUnderChange{481, 10};
    isUpgrade_ = isUpgrade;
    for (Node* node : {ui->m_pNode30, ui->m_pNode28}) node->setVisible(isUpgrade);
    ui->m_pNode31->setVisible(!isUpgrade);
    ui->m_upgradeSwitch->setEnabled(!isUpgrade);
    ui->m_changeSwitch->setEnabled(isUpgrade);
    ui->m_arrowSpr->setPosition(isUpgrade ? kUnderUpgrade : kUnderChange);
    showTip();
}

/// Says that the list in view is empty.
void DragonSkill_New::showTip() {
    ui->m_noSkillTip->setString(getLang(isUpgrade_ ? "165023" : "165022"));
    ui->m_pNode29->setVisible(skill() && (isUpgrade_ ? upgradeData_.empty() : !canReplace_));
}

void DragonSkill_New::refreshView() {
    const DragonObject owner = dragon();
    if (!owner) return;
    overExp_ = false;
    willHaveExp_ = 0;
    ui->m_willProgress->setScaleX(0);
    choice_.selectSkill.clear();
    ui->m_powerText->setString(getLang("164430", CC_CMDITOA(owner.getPower())));
    ui->m_skillTitle->setString(getLang("164852", CCCommonUtilsForLua::getNameById(owner.getBaseId())));
    const std::vector<std::string> skills = splitString(owner.getSkill(), "|");
    followSlot(skills);
    std::vector<DragonSkillIconCell_New::Row> slots;
    for (const std::string& uuid : skills) slots.push_back({uuid, uuid_, &choice_});
    ui->updateTableViewDataSource<DragonSkillIconCell_New>(ui->m_pTableView36, std::move(slots));
    refreshSkillInfo();
}

/// When another skill has taken the chosen slot, that one is chosen.
void DragonSkill_New::followSlot(const std::vector<std::string>& skills) {
    if (choice_.curSkill.empty() || std::find(skills.begin(), skills.end(), choice_.curSkill) != skills.end()) return;
    const auto isInSlot = [this](const std::string& uuid) {
        return DragonController::getDragonSkillInfoByUuid(uuid).getIndex() == slot_;
    };
    const auto now = std::find_if(skills.begin(), skills.end(), isInSlot);
    choice_.curSkill = now == skills.end() ? std::string() : *now;
}

void DragonSkill_New::handleSkillSelect(const std::string& uuid) {
    choice_.curSkill = uuid;
    refreshSkillInfo();
}

void DragonSkill_New::refreshSkillInfo() {
    constexpr float kTitleWidth = 300;
    const DragonObject owner = dragon();
    const DragonSkillObject chosen = skill();
    if (!owner || !chosen) return;
    slot_ = chosen.getIndex();
    ui->m_detailNode->setVisible(true);
    const std::string id = chosen.getItemId();
    const int level = chosen.getLevel(), most = static_cast<int>(tonumber(fieldOf(id, "maxlv")));
    ui->m_skillDesc->setString(dragonSkills::description(id, level));
    std::string title = "<s 20><c ffe6afff>" + dragonSkills::title(id, level) + showStrength(chosen);
    if (!dragonSkills::isAwake(owner, chosen)) title += "<c d70000ff> (" + getLang("165135") + ")";
    ui->m_skillNameNode->removeAllChildren();
    if (const NodePtr label = ZKHyperlinkText::create(title, kTitleWidth, true, false)) {
        label->setAnchorPoint(0, 1);
        ui->m_skillNameNode->addChild(label);
    }
    ui->m_skillDescEx->setString(level >= most ? std::string()
                                               : getLang("164450", dragonSkills::description(id, level + 1)) + "\n" +
                                                     getLang("167020", dragonSkills::description(id, most)));
    const double exp = chosen.getExp();
    ui->m_curProgress->setScaleX(shareOf(exp, needed()));
    ui->m_willProgress->setScaleX(shareOf(exp + willHaveExp_, needed()));
    ui->m_progressLabel->setString(numberText(exp) + "/" + numberText(needed()));
    generateUpgradeData();
    generateReplaceData();
    showTip();
}

/// Lists what strengthening brings, and gives what stands behind the skill's name.
std::string DragonSkill_New::showStrength(const DragonSkillObject& skill) {
    constexpr float kWidth = 450;
    const std::string id = skill.getItemId();
    const std::string levels = fieldOf(id, "boost_level"), effects = fieldOf(id, "boost_effect_desc");
    const int reached = skill.getStrenLevel();
    ui->m_label_base->removeAllChildren();
    ui->m_skillAddDesc->setVisible(!levels.empty());
    ui->m_skillAddDesc->setString(getLang("139249"));
    if (levels.empty() || effects.empty()) return {};
    std::string lines = "<s 15>";
    int unlocked = 0;
    for (const auto& fields : splitRows(effects, "|", ";")) {
        if (fields.size() < 3) continue;
        const std::string text = getLang(fields[1], fields[2]);
        if (reached >= tonumber(fields[0])) lines += (++unlocked == 2 ? "<c e69f16ff>" : "<c 21a010ff>") + text;
        else lines += "<c 7b7b7bff>" + text + "<c d70000ff>  (" + getLang("139248", fields[0]) + ")";
        lines += "\n";
    }
    if (const NodePtr label = ZKHyperlinkText::create(lines, kWidth)) {
        label->setAnchorPoint(0, 1);
        ui->m_label_base->addChild(label);
    }
    return reached > 0 ? "<c F9AD29ff>(" + getLang("139247", " Lv" + std::to_string(reached)) + ")"
                       : "<c d70000ff>(" + getLang("139246") + ")";
}

/// What the slot's skill will have when it has eaten the chosen ones.
void DragonSkill_New::showPreview() {
    const double exp = skill().getExp() + willHaveExp_;
    ui->m_willProgress->setScaleX(shareOf(exp, needed()));
    ui->m_progressLabel->setString(numberText(exp) + "/" + numberText(needed()));
}

void DragonSkill_New::generateUpgradeData() {
    upgradeData_.clear();
    best_.clear();
    const std::string strengthens = fieldOf(skill().getItemId(), "boost_condition");
    for (const Value& uuid : DragonController::getDragonSkillTotalUuid()) {
        const DragonSkillObject food = DragonController::getDragonSkillInfoByUuid(uuid.text());
        if (uuid.text() == choice_.curSkill || !dragonSkills::isFood(food)) continue;
        const std::string id = food.getItemId();
        const int quality = food.getQuality(), level = food.getLevel();
        upgradeData_.push_back({uuid.text(), id, quality, level, id == strengthens, &choice_});
        Best& best = best_[id];
        if (best.count == 0 || std::pair(quality, level) > std::pair(best.quality, best.level))
            best = {quality, level, 1};
        else if (quality == best.quality && level == best.level) ++best.count;
    }
    std::stable_sort(upgradeData_.begin(), upgradeData_.end(), [](const auto& a, const auto& b) {
        return std::tuple(a.quality, tonumber(a.itemId), a.level) < std::tuple(b.quality, tonumber(b.itemId), b.level);
    });
    ui->updateTableViewDataSource<DragonSkillCell_New>(ui->m_pTableView32, upgradeData_);
    ui->m_upgradeNode->setVisible(!upgradeData_.empty());
}

void DragonSkill_New::generateReplaceData() {
    const DragonObject owner = dragon();
    const std::string kind = owner.getBaseId(), current = skill().getItemId(),
                      strengthens = fieldOf(current, "boost_condition");
    std::set<std::string> inSlots;
    int specials = 0;
    for (const std::string& uuid : splitString(owner.getSkill(), "|")) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
        if (!skill) continue;
        inSlots.insert(skill.getItemId());
        if (skill.getSpecialFlag() == 1) ++specials;
    }
    std::vector<DragonSkillChangeCell_New::Row> rows;
    for (const Value& uuid : DragonController::getDragonSkillTotalUuid()) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid.text());
        if (!skill || skill.getState() != DragonSkillState::Idle) continue;
        const std::string id = skill.getItemId(), learners = fieldOf(id, "skill_learn_object");
        if (inSlots.contains(id) && id != current) continue;
        if (learners != "all" && (kind.empty() || learners.find(kind) == std::string::npos)) continue;
        rows.push_back({uuid.text(), uuid_, skill.getQuality(), specials, id == strengthens, &choice_});
    }
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a.quality > b.quality; });
    canReplace_ = !rows.empty();
    ui->updateTableViewDataSource<DragonSkillChangeCell_New>(ui->m_pTableView33, std::move(rows));
}

void DragonSkill_New::handleCanSelect(const std::string& uuid) {
    const DragonSkillObject eater = skill();
    if (!eater || !DragonController::getDragonSkillInfoByUuid(uuid) || choice_.selectSkill.contains(uuid)) return;
    if (overExp_) return CCCommonUtilsForLua::flyHint(getLang("164835"));
    choice_.selectSkill.insert(uuid);
    CCSafeNotificationCenter::postNotification(kDragonFoodTaken, uuid);
    willHaveExp_ += worth(uuid);
    overExp_ = eater.getExp() + willHaveExp_ >= needed();
    showPreview();
}

void DragonSkill_New::handleDeselect(const std::string& uuid) {
    ui->m_selected->setVisible(false);
    const DragonSkillObject eater = skill();
    if (!eater) return;
    if (uuid == "all") {
        choice_.selectSkill.clear();
        willHaveExp_ = 0;
    } else if (choice_.selectSkill.erase(uuid) > 0) {
        willHaveExp_ = std::max(0.0, willHaveExp_ - worth(uuid));
    }
    if (uuid == "all" || eater.getExp() + willHaveExp_ < needed()) overExp_ = false;
    showPreview();
}

void DragonSkill_New::onTap(float x, float y) {
    constexpr int kPrecious = 3;
    if (!ui->m_select->isShown()) return;
    if (!isTouchInside(ui->m_select, x, y) && !isTouchInside(ui->m_selectTouchNode, x, y)) return;
    if (ui->m_selected->isVisible()) return CCSafeNotificationCenter::postNotification(kDragonFoodSpared, "all");
    ui->m_selected->setVisible(true);
    const auto rows = upgradeData_;
    for (const auto& row : rows) {
        if (row.quality < kPrecious) CCSafeNotificationCenter::postNotification(kDragonFoodAdded, row.skill);
    }
}

/// Names the kinds of which the last good skill would be eaten.
std::string DragonSkill_New::warning() const {
    constexpr int kNamed = 3;
    std::map<std::string, int> eaten;
    for (const std::string& uuid : choice_.selectSkill) {
        const DragonSkillObject food = DragonController::getDragonSkillInfoByUuid(uuid);
        const auto best = best_.find(food.getItemId());
        if (best != best_.end() && food.getQuality() == best->second.quality && food.getLevel() == best->second.level)
            ++eaten[best->first];
    }
    std::string names;
    int count = 0;
    for (const auto& [id, number] : eaten) {
        const Best& best = best_.at(id);
        if (number != best.count) continue;
        if (++count > kNamed) return getLang("139106", names);
        names += (names.empty() ? "[" : ",[") + dragonSkills::title(id, best.level) + "]";
    }
    return names.empty() ? std::string() : getLang("139105", names);
}

void DragonSkill_New::onClickUpgrade() {
    const DragonObject owner = dragon();
    const DragonSkillObject eater = skill();
    if (!owner || !eater || choice_.selectSkill.empty()) return;
    if (!dragonSkills::isAwake(owner, eater)) return CCCommonUtilsForLua::flyHint(getLang("164832"));
    const auto send = [uuid = choice_.curSkill, food = choice_.selectSkill] {
        DragonController::upgradeDragonSkill(uuid, Array(Values(food.begin(), food.end())));
    };
    const std::string question = warning();
    if (question.empty()) return send();
    YesNoDialog::show(question, tied(this, send)).showCancelButton();
}

void DragonSkill_New::onClickSkillList() {
    if (const NodePtr list = Screens::getInstance().create("DragonSkillList_New", {})) addChild(list);
}

namespace {

const ScreenRows screens{{"DragonSkill_New",
                          creates<&DragonSkill_New::create>,
                          {Dictionary{{"uuid", "dragon1"}}},
                          Shown::Dialog,
                          "m_upgradeBtn: no skill was chosen for it to eat"}};

}  // namespace
