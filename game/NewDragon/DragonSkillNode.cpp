/*
 * Shows one dragon skill as a picture that can be tapped and marked as selected. A tap posts
 * DRAGON_SKILL_NODE_TOUCHED with the node's id, and every node on show, the tapped one included,
 * compares that id with its own to set or clear its mark. For a skill in a slot, showSlot adds the
 * lock and the shine.
 */
#include "game/NewDragon/DragonSkillNode.h"

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "DragonSkillNode_ui.h"
#include "game/NewDragon/DragonPictures.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DragonController.h"

namespace {

class DragonSkillNode : public Layer {
public:
    static std::shared_ptr<DragonSkillNode> create(const std::string& id, const std::string& skillId);
    void showSlot(const std::string& skillUuid, const std::string& dragonUuid);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (isTouchInside(ui->m_touchNode, x, y))
            CCSafeNotificationCenter::postNotification(DRAGON_SKILL_NODE_TOUCHED, id_);
    }

    std::shared_ptr<DragonSkillNode_ui> ui;

private:
    std::string id_;
};

const ScreenRows screens{
    {"DragonSkillNode", creates<&createDragonSkillNode>, {"710012", "dskill2", "dragon1", true}, Shown::Node}};

std::shared_ptr<DragonSkillNode> DragonSkillNode::create(const std::string& id, const std::string& skillId) {
    constexpr float kPicture = 100;
    auto node = std::make_shared<DragonSkillNode>();
    if (!DragonSkillNode_ui::create(*node)) return nullptr;
    node->id_ = id;
    // Touches also pass on to what lies beneath, such as a list that is being scrolled.
    node->setSwallowsTouches(false);
    addDragonSkillPicture(*node->ui->m_picNode, skillId, kPicture);
    return node;
}

// Does nothing unless both uuids are known and the skill lies in a slot, because the slot's index
// decides both the unlock level and the shine. If the slot opens at level 10, a dragon of level 9
// shows the lock and one of level 10 does not.
void DragonSkillNode::showSlot(const std::string& skillUuid, const std::string& dragonUuid) {
    const DragonSkillObject skill = DragonController::getDragonSkillInfoByUuid(skillUuid);
    const DragonObject dragon = DragonController::getDragonInfoByUuid(dragonUuid);
    if (!skill || !dragon || skill.getIndex() < 0) return;
    ui->m_lock->setVisible(dragon.getLevel() < dragon.getSkillUnlockLevel(skill.getIndex()));
    addSlotShine(*ui->m_picNode, dragonSlotQuality(dragon, skill.getIndex()));
}

void DragonSkillNode::onEnter() {
    // Nodes with the same id are marked together.
    CCSafeNotificationCenter::observe(this, DRAGON_SKILL_NODE_TOUCHED,
                                      [this](const Value& id) { ui->m_select->setVisible(id.text() == id_); });
}

}  // namespace

NodePtr createDragonSkillNode(const std::string& skillId, const std::string& skillUuid, const std::string& dragonUuid,
                              bool lock) {
    // With lock the uuid is the id, so two skills of the same kind in different slots are marked
    // apart. Without it the kind is the id, and no uuid is needed.
    const auto node = DragonSkillNode::create(lock ? skillUuid : skillId, skillId);
    if (node && lock) node->showSlot(skillUuid, dragonUuid);
    return node;
}
