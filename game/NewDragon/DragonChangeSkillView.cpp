// A popup in which an idle skill takes the place of one that a dragon has.
#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "DragonReplaceSkill_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/NewDragon/DragonSkills.h"
#include "game/NewDragon/DragonUpgradeSkillCell.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"

// Lets the player pick an idle skill to replace one in a dragon's slot, showing the old skill, the
// candidates and the one picked. Picks arrive as notifications: choose() checks them against the
// slot, stores an accepted one and announces it, and refreshView() shows it. The list's rows share
// the stored choice through a pointer. When the dragon's skills change, build() works everything
// out anew, or the popup closes if the old skill no longer has a slot. Replacing sends the request
// and closes the popup.
class DragonChangeSkillView : public PanelPopup {
public:
    static std::shared_ptr<DragonChangeSkillView> create(const std::string& skillId, const std::string& uuid);

    void onEnter() override;
    void onClickGetMore() { openDialog("ItemGetMethodView", {"211132"}); }
    void onClickReplace();

    std::shared_ptr<DragonReplaceSkill_ui> ui;

private:
    // Gives an empty text while nothing is chosen.
    std::string selected() const { return chosen_.empty() ? std::string() : chosen_.front(); }
    void build();
    void refreshView();
    void choose(const std::string& skill);
    std::vector<DragonUpgradeSkillCell::Row> candidates(const DragonObject& dragon,
                                                        const DragonSkillObject& target) const;

    // The skill that is to go, and the dragon that has it.
    std::string skillId_, uuid_;
    // Holds one uuid at most, but is a vector because the rows take a pointer to one. It is
    // therefore changed in place and has to live as long as they do.
    std::vector<std::string> chosen_;
    // Whether the skill to go is special, and whether the dragon has a special skill in any slot.
    // choose() needs both.
    bool isSpecial_ = false, hasSpecial_ = false;
    // The highest quality that the slot accepts.
    int slotQuality_ = 0;
};

// Both ids have to be stored before build(), which looks up the skill and the dragon by them.
std::shared_ptr<DragonChangeSkillView> DragonChangeSkillView::create(const std::string& skillId,
                                                                     const std::string& uuid) {
    if (!DragonController::getDragonInfoByUuid(uuid)) return nullptr;
    auto view = std::make_shared<DragonChangeSkillView>();
    if (!DragonReplaceSkill_ui::create(*view)) return nullptr;
    view->skillId_ = skillId;
    view->uuid_ = uuid;
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_getMoreBtn, getLang("164950"));
    view->ui->m_titleLabel->setString(getLang("164821"));
    view->ui->m_replaceLabel->setString(getLang("164823"));
    view->build();
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    return view;
}

void DragonChangeSkillView::onEnter() {
    CCSafeNotificationCenter::observe(this, DRAGON_SKILL_REFRESH_VIEW, [this] {
        // An earlier swap may have emptied the slot of the skill that was to go.
        if (DragonController::getDragonSkillInfoByUuid(skillId_).getIndex() < 0) closeSelf();
        else build();
    });
    // Other screens choose skills, too.
    CCSafeNotificationCenter::observe(this, kDragonFoodAdded, [this](const Value& skill) {
        if (isRunning()) choose(skill.text());
    });
    CCSafeNotificationCenter::observe(this, kDragonFoodSpared, [this](const Value& skill) {
        if (!isRunning()) return;
        // Only the chosen skill clears the choice; when another one is spared, the choice stays.
        if (selected() == skill.text()) chosen_.clear();
        refreshView();
    });
}

// Runs again whenever the skills are refreshed. The side with the new skill is drawn first, so it
// is right even if the dragon or the old skill is gone and the rest is skipped.
void DragonChangeSkillView::build() {
    const DragonObject dragon = DragonController::getDragonInfoByUuid(uuid_);
    const DragonSkillObject target = DragonController::getDragonSkillInfoByUuid(skillId_);
    refreshView();
    if (!dragon || !target) return;
    isSpecial_ = target.getSpecialFlag() == 1;
    slotQuality_ = dragonSlotQuality(dragon, target.getIndex());
    // Reset because the loop only ever sets it, and an earlier run may have left it true.
    hasSpecial_ = false;
    for (const std::string& uuid : splitString(dragon.getSkill(), "|")) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
        if (skill && skill.getSpecialFlag() == 1) hasSpecial_ = true;
    }
    constexpr float kPicture = 100;
    ui->m_picNode->removeAllChildren();
    addDragonSkillPicture(*ui->m_picNode, target.getPic(), target.getQuality(), kPicture);
    addSlotShine(*ui->m_picNode, slotQuality_);
    ui->m_nameLabel->setString(target.getName() + " Lv." + std::to_string(target.getLevel()));
    ui->m_desLabel->setString(target.getDescription());
    auto rows = candidates(dragon, target);
    ui->m_tipLabel->setString(rows.empty() ? getLang("165022") : std::string());
    ui->updateTableViewDataSource<DragonUpgradeSkillCell>(ui->m_list, std::move(rows));
}

/// Idle skills that this dragon may learn and doesn't have in another slot, the best first.
std::vector<DragonUpgradeSkillCell::Row> DragonChangeSkillView::candidates(const DragonObject& dragon,
                                                                           const DragonSkillObject& target) const {
    // Collects kinds of skill, not single ones, so a second copy of a skill from another slot
    // isn't offered either.
    std::set<std::string> known;
    for (const std::string& uuid : splitString(dragon.getSkill(), "|")) {
        if (const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid))
            known.insert(skill.getItemId());
    }
    // The skill to go doesn't count as known, so another copy of it may take its place.
    known.erase(target.getItemId());
    const std::string kind = dragon.getBaseId();
    std::vector<std::pair<int, std::string>> found;
    for (const auto& [uuid, value] : DragonController::getDragonSkillVector()) {
        const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
        if (!skill || skill.getState() != DragonSkillState::Idle || known.contains(skill.getItemId())) continue;
        const std::string learners = skill.getBelongId();
        // The check for an empty kind is needed because find() reports an empty text in every
        // string, which would let the dragon learn everything.
        if (learners == "all" || (!kind.empty() && learners.find(kind) != std::string::npos))
            found.emplace_back(skill.getQuality(), uuid);
    }
    // Qualities 3, 5, 3 become 5, 3, 3, and the two equal ones keep their order.
    std::stable_sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    std::vector<DragonUpgradeSkillCell::Row> rows;
    for (const auto& [quality, uuid] : found) rows.push_back({uuid, &chosen_});
    return rows;
}

/// The skill that is to come.
void DragonChangeSkillView::refreshView() {
    constexpr float kPicture = 100;
    // Looked up anew, so a chosen skill that no longer exists is shown as no choice at all.
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(selected());
    ui->m_newPicNode->removeAllChildren();
    // Only a skill that can be found makes the button usable.
    ui->m_replaceBtn->setEnabled(static_cast<bool>(skill));
    ui->m_newNameLabel->setString(skill ? skill.getName() + " Lv." + std::to_string(skill.getLevel())
                                        : getLang("164861"));
    ui->m_newDesLabel->setString(skill.getDescription());
    ui->m_goldLabel->setString(skill ? fieldOf(skill.getItemId(), "learn_gold") : "0");
    if (skill) addDragonSkillPicture(*ui->m_newPicNode, skill.getPic(), skill.getQuality(), kPicture);
}

// A skill that breaks a rule is refused with a hint, and the earlier choice stays. In a slot of
// quality 3 a skill of quality 4 is refused and one of 3 accepted.
void DragonChangeSkillView::choose(const std::string& uuid) {
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(uuid);
    if (!skill) return;
    if (skill.getQuality() > slotQuality_) return CCCommonUtilsForLua::flyHint(getLang("165255"));
    // A dragon with a special skill can take another only in exchange for a special one, so the
    // swap doesn't add to their number.
    if (hasSpecial_ && skill.getSpecialFlag() == 1 && !isSpecial_)
        return CCCommonUtilsForLua::flyHint(getLang("164830"));
    chosen_ = {uuid};
    // Sent after the choice is stored, so that whoever reads the shared choice on hearing this
    // finds the new one.
    CCSafeNotificationCenter::postNotification(kDragonFoodTaken, uuid);
    refreshView();
}

// Looks up both again, since the dragon or the chosen skill may have gone while the popup was
// open.
void DragonChangeSkillView::onClickReplace() {
    if (!DragonController::getDragonInfoByUuid(uuid_) || !DragonController::getDragonSkillInfoByUuid(selected()))
        return;
    DragonController::replaceDragonSkill(skillId_, selected(), uuid_);
    // Closes right after the request, without waiting for its result.
    closeSelf();
}

namespace {

// The two values stand in the order of create(): first the skill to go, then the dragon.
const ScreenRows screens{{"DragonChangeSkillView", creates<&DragonChangeSkillView::create>, {"dskill1", "dragon1"}}};

}  // namespace
