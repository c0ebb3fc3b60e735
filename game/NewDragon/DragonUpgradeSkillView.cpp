// A popup in which a dragon's skill grows by eating others.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonUpgradeSkill_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkills.h"
#include "game/NewDragon/DragonUpgradeSkillCell.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/YesNoDialog.h"

// The cells ask with kDragonFoodAdded and kDragonFoodSpared, choose() and spare() answer by
// changing chosen_, and refreshView() shows the sums. Throughout, curExp_ is the target's own
// experience plus the worth of the chosen skills. build() starts all of this anew, and nothing is
// eaten until secondConfirm() sends the list.
class DragonUpgradeSkillView : public PanelPopup {
public:
    static std::shared_ptr<DragonUpgradeSkillView> create(const std::string& skillId, const std::string& dragonUuid);

    void onEnter() override;
    void onClickGetMore() { openDialog("ItemGetMethodView", {"211132"}); }
    void onClickUpgrade();

    std::shared_ptr<DragonUpgradeSkill_ui> ui;

private:
    DragonSkillObject target() const { return DragonController::getDragonSkillInfoByUuid(skillId_); }
    double worth(const std::string& uuid) const {
        // What a skill brings when it is eaten: 200 in total at a ratio of 0.8 gives 160. Both
        // choose() and spare() count with this, so a skill takes away what it brought.
        return DragonController::getDragonSkillInfoByUuid(uuid).getTotalExp() * expEatPro_;
    }
    void build();
    void refreshView();
    int levelReached() const;
    void choose(const std::string& uuid);
    void spare(const std::string& uuid);
    void secondConfirm();

    // Despite its name, skillId_ is the uuid of the skill that grows; the tables are asked with
    // its getItemId() instead.
    std::string skillId_, dragonUuid_;
    // Uuids, in the order in which they were chosen. The rows of the list point to this very
    // vector, so it has to outlive them.
    std::vector<std::string> chosen_;
    /// What is gathered with the chosen skills, and what the next level needs.
    double curExp_ = 0, totalExp_ = 0;
    // A chosen skill has filled the bar, and further ones are refused until spare() brings the sum
    // below the need.
    bool overExp_ = false;
    double expEatPro_ = 1;
};

std::shared_ptr<DragonUpgradeSkillView> DragonUpgradeSkillView::create(const std::string& skillId,
                                                                       const std::string& dragonUuid) {
    auto view = std::make_shared<DragonUpgradeSkillView>();
    if (!DragonUpgradeSkill_ui::create(*view)) return nullptr;
    // Both ids have to be set before build(), which looks up the skill and its slot with them.
    view->skillId_ = skillId;
    view->dragonUuid_ = dragonUuid;
    view->expEatPro_ = dragonSkills::eatRatio();
    view->ui->m_titleLabel->setString(getLang("164822"));
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_upgradeBtn, getLang("164824"));
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_getMoreBtn, getLang("164950"));
    view->build();
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    return view;
}

void DragonUpgradeSkillView::onEnter() {
    // A refresh also drops what was chosen, because build() clears the list.
    CCSafeNotificationCenter::observe(this, DRAGON_SKILL_REFRESH_VIEW, [this] { build(); });
    // Other screens choose skills, too.
    CCSafeNotificationCenter::observe(this, kDragonFoodAdded, [this](const Value& skill) {
        if (isRunning()) choose(skill.text());
    });
    CCSafeNotificationCenter::observe(this, kDragonFoodSpared, [this](const Value& skill) {
        if (isRunning()) spare(skill.text());
    });
}

void DragonUpgradeSkillView::build() {
    constexpr float kPicture = 100;
    // The vector is emptied, not replaced, so pointers to it in rows that are already shown stay
    // valid.
    chosen_.clear();
    overExp_ = false;
    curExp_ = totalExp_ = 0;
    const DragonSkillObject skill = target();
    ui->m_picNode->removeAllChildren();
    if (skill) {
        const std::string id = skill.getItemId();
        // The description with the numbers it would have at a given level; used below for the next
        // level and for the highest.
        const auto at = [&](int level) {
            return getLangWithTable(fieldOf(id, "desc"), dragonSkills::numbers(id, level));
        };
        addDragonSkillPicture(*ui->m_picNode, skill.getPic(), skill.getQuality(), kPicture);
        addSlotShine(*ui->m_picNode,
                     dragonSlotQuality(DragonController::getDragonInfoByUuid(dragonUuid_), skill.getIndex()));
        ui->m_nameLabel->setString(skill.getName() + " Lv." + std::to_string(skill.getLevel()));
        ui->m_desLabel->setString(skill.getDescription() + "\n" + getLang("164450", at(skill.getLevel() + 1)) + "\n" +
                                  getLang("167020", at(static_cast<int>(tonumber(fieldOf(id, "maxlv"))))));
        curExp_ = skill.getExp();
        // Without a row for this level there is no next one, and the need counts as 1.
        totalExp_ = dragonSkills::toNextLevel(skill.getQuality(), skill.getLevel()).value_or(1);
    }
    refreshView();

    std::vector<std::pair<int, std::string>> food;
    for (const auto& [uuid, value] : DragonController::getDragonSkillVector()) {
        const DragonSkillObject each = DragonController::getDragonSkillInfoByUuid(uuid);
        // The target is left out by its uuid, since it may be idle itself and would then pass as
        // food.
        if (uuid != skillId_ && dragonSkills::isFood(each)) food.emplace_back(each.getQuality(), uuid);
    }
    // Highest quality first. The sort is stable, so skills of equal quality keep the order in
    // which DragonController lists them: qualities 2, 4, 2 become 4, 2, 2 with the first 2 still
    // ahead.
    std::stable_sort(food.begin(), food.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    std::vector<DragonUpgradeSkillCell::Row> rows;
    for (const auto& [quality, uuid] : food) rows.push_back({uuid, &chosen_});
    ui->m_tipLabel->setString(rows.empty() ? getLang("165023") : std::string());
    ui->updateTableViewDataSource<DragonUpgradeSkillCell>(ui->m_list, std::move(rows));
}

void DragonUpgradeSkillView::refreshView() {
    ui->m_expLabel->setString(numberText(curExp_) + "/" + numberText(totalExp_));
    // The bar is scaled by the share gathered: 30 of 120 gives 0.25. More than is needed, such as
    // 150 of 100, stays at 1 so that the bar doesn't grow out of its frame.
    ui->m_expBar->setScaleX(totalExp_ > 0 ? static_cast<float>(std::clamp(curExp_ / totalExp_, 0.0, 1.0)) : 0);
    ui->m_upgradeBtn->setEnabled(!chosen_.empty());
    // Without a target there is no level to tell, and levelReached() isn't asked.
    ui->m_levelTip->setString(target() && curExp_ >= totalExp_ ? getLang("165041", levelReached()) : std::string());
}

/// The next one, as nothing more is eaten once that is sure.
int DragonUpgradeSkillView::levelReached() const {
    // Reads the target unchecked, so a caller has to make sure that there is one.
    const int level = target().getLevel();
    return dragonSkills::toNextLevel(target().getQuality(), level) ? level + 1 : level;
}

void DragonUpgradeSkillView::choose(const std::string& uuid) {
    // Unknown skills and repeats are dropped silently; a repeat would count its experience twice.
    if (!DragonController::getDragonSkillInfoByUuid(uuid) ||
        std::find(chosen_.begin(), chosen_.end(), uuid) != chosen_.end())
        return;
    // The skill that fills the bar is still taken, even when it goes over. At 80 of 100, a worth
    // of 50 makes 130 and sets overExp_; the next skill meets the same condition and gets only a
    // hint.
    if (curExp_ + worth(uuid) >= totalExp_) {
        if (overExp_) return CCCommonUtilsForLua::flyHint(getLang("164835"));
        overExp_ = true;
    }
    curExp_ += worth(uuid);
    chosen_.push_back(uuid);
    refreshView();
    // Posted after the skill is in chosen_, because the cells look there for their tick as soon as
    // they hear this.
    CCSafeNotificationCenter::postNotification(kDragonFoodTaken, uuid);
}

void DragonUpgradeSkillView::spare(const std::string& uuid) {
    const auto found = std::find(chosen_.begin(), chosen_.end(), uuid);
    // A skill that isn't in the list changes no sum, so sparing it twice does no harm.
    if (found != chosen_.end()) {
        chosen_.erase(found);
        // Never below zero, whatever rounding the additions and subtractions leave.
        curExp_ = std::max(0.0, curExp_ - worth(uuid));
        // Sparing a small skill may leave enough. From 30 of 100, skills worth 20 and 80 make 130;
        // without the first it is still 110, and overExp_ stays set.
        if (curExp_ < totalExp_) overExp_ = false;
    }
    refreshView();
}

void DragonUpgradeSkillView::onClickUpgrade() {
    constexpr int kPrecious = 3;
    // One chosen skill of quality 3 or higher is enough for the question to be asked; otherwise
    // the upgrade starts at once. The button is enabled only while something is chosen, so the
    // list isn't empty here.
    const bool isPrecious = std::any_of(chosen_.begin(), chosen_.end(), [](const std::string& uuid) {
        return DragonController::getDragonSkillInfoByUuid(uuid).getQuality() >= kPrecious;
    });
    if (isPrecious) YesNoDialog::show(getLang("164863"), tied(this, [this] { secondConfirm(); }));
    else secondConfirm();
}

void DragonUpgradeSkillView::secondConfirm() {
    // Sends the uuids of the target and of its food, then closes without waiting for an answer.
    DragonController::upgradeDragonSkill(skillId_, Array(Values(chosen_.begin(), chosen_.end())));
    closeSelf();
}

namespace {

const ScreenRows screens{{"DragonUpgradeSkillView", creates<&DragonUpgradeSkillView::create>, {"dskill1", "dragon1"}}};

}  // namespace
