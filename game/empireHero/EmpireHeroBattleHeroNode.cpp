// The three slots for heroes on the host's march screen.
#include <array>
#include <memory>

#include "CommonLib/Config.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroBattleHeroNode_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroCards.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/HeroSlots.h"
#include "host/CCSafeNotificationCenter.h"

// Shows the picked heroes in three slots and changes the picks, which live in heroHall() rather
// than here. A choice goes through pick(), which only stores it; the slots are drawn again when a
// notification leads to RefreshHeroData.
class EmpireHeroBattleHeroNode : public Layer {
public:
    /// A march begins without heroes.
    static std::shared_ptr<EmpireHeroBattleHeroNode> create();

    void onEnter() override;
    void onSlotClick(Node* sender, int event);
    void RefreshHeroData();

    std::shared_ptr<EmpireHeroBattleHeroNode_ui> ui;

private:
    // The two nodes belong to the layout. card is null if it couldn't be created, so check it
    // before use.
    struct Slot {
        Node* locked;
        Node* empty;
        std::shared_ptr<EmpireHeroBattleHeroCell> card;
    };
    static void pick(int slot, int heroId);

    std::array<Slot, 3> slots_;
    // Read once when the node is created, so a change in the march count shows only in a new node.
    // With the feature closed it is 0, and all slots are locked.
    const int unlockNum = isFunOpenByKey("hero_campaign") ? heroHall().getHeroMarchCount() : 0;
};

namespace {

const ScreenRows screens{{"EmpireHeroBattleHeroNode", creates<&EmpireHeroBattleHeroNode::create>, {}, Shown::Node}};

}  // namespace

std::shared_ptr<EmpireHeroBattleHeroNode> EmpireHeroBattleHeroNode::create() {
    auto node = std::make_shared<EmpireHeroBattleHeroNode>();
    if (!EmpireHeroBattleHeroNode_ui::create(*node)) return nullptr;
    // The picks are shared, so those of an earlier march have to go before RefreshHeroData reads
    // them below.
    heroHall().setTmpBattleHero({});

    int number = 0;
    const auto add = [&](Node* holder, Node* lock, Node* plus, Node* empty, Node* locked) {
        // A copy for the card's callback, because number goes on counting with the next slots.
        const int slot = ++number;
        const auto card = EmpireHeroBattleHeroCell::create([slot] { pick(slot, 0); });
        if (card) holder->addChild(card);
        // With unlockNum at 2, slots 1 and 2 show the plus and slot 3 shows the lock.
        plus->setVisible(slot <= node->unlockNum);
        lock->setVisible(slot > node->unlockNum);
        node->slots_[slot - 1] = {locked, empty, card};
    };
    const EmpireHeroBattleHeroNode_ui& ui = *node->ui;
    add(ui.m_pCellNode1, ui.m_lockIcon1, ui.m_addIcon1, ui.m_pNodeLabel1, ui.m_pNodeUnlockLabel1);
    add(ui.m_pCellNode2, ui.m_lockIcon2, ui.m_addIcon2, ui.m_pNodeLabel2, ui.m_pNodeUnlockLabel2);
    add(ui.m_pCellNode3, ui.m_lockIcon3, ui.m_addIcon3, ui.m_pNodeLabel3, ui.m_pNodeUnlockLabel3);
    node->RefreshHeroData();
    return node;
}

void EmpireHeroBattleHeroNode::onEnter() {
    CCSafeNotificationCenter::observe(this, {MSG_HERO_BATTLE_SELECT, MSG_REF_HERO_ENERGY},
                                      [this] { RefreshHeroData(); });
}

void EmpireHeroBattleHeroNode::RefreshHeroData() {
    const HeroPicks& picks = heroHall().tmpBattleHero();
    int number = 0;
    for (const Slot& slot : slots_) {
        const bool isUnlocked = ++number <= unlockNum;
        // Slots count from 1, and 0 stands for no hero. A locked slot shows none, whatever the
        // picks say.
        const int heroId = isUnlocked ? picks.at(number) : 0;
        slot.locked->setVisible(!isUnlocked);
        slot.empty->setVisible(isUnlocked && heroId == 0);
        if (slot.card) slot.card->setData(heroId);
    }
}

void EmpireHeroBattleHeroNode::pick(int slot, int heroId) {
    HeroPicks picks = heroHall().tmpBattleHero();
    // A heroId of 0 clears the slot, which is what the card's own callback asks for.
    picks.set(slot, heroId);
    heroHall().setTmpBattleHero(std::move(picks));
}

void EmpireHeroBattleHeroNode::onSlotClick(Node* sender, int) {
    // The tag of the sender has to be the slot's number, 1 to 3, as it is compared with unlockNum
    // and handed to pick().
    const int slot = sender->getTag();
    if (slot > unlockNum) return offerSlotResearch(EmpireHeroSelectType::Battle);
    chooseHero(EmpireHeroSelectType::Battle, heroHall().tmpBattleHero(), slot,
               tied(this, [slot](int heroId) { pick(slot, heroId); }));
}
