// Before a challenge: the monsters of a stage, and what a victory brings.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroBeginChallengeView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/EmpireHeroEmbattleHeroCell.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PackContents.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/DBXMLManager.h"

// Shows what awaits the player in a stage and starts the challenge. create looks the stage up by
// its id and passes two of its text fields on: one becomes monster cards on six places with their
// summed power, the other a centred row of reward icons. The id is kept for the begin button,
// which hands it to the manager and then closes the popup.
class EmpireHeroBeginChallengeView : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroBeginChallengeView> create(const std::string& phaseId);

    void onBeginBtn();

    std::shared_ptr<EmpireHeroBeginChallengeView_ui> ui;

private:
    // Takes monster ids parted by ";", where the position in the list decides the place.
    void showMonsters(const std::string& monsters);
    void showRewards(const std::string& rewards);

    std::string phaseId_;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroBeginChallengeView", creates<&EmpireHeroBeginChallengeView::create>, {"1701003"}},
};

}  // namespace

std::shared_ptr<EmpireHeroBeginChallengeView> EmpireHeroBeginChallengeView::create(const std::string& phaseId) {
    auto view = std::make_shared<EmpireHeroBeginChallengeView>();
    if (!EmpireHeroBeginChallengeView_ui::create(*view)) return nullptr;
    view->phaseId_ = phaseId;
    const EmpireHeroBeginChallengeView_ui& ui = *view->ui;
    view->watchOutside(ui.m_touchNode);
    ui.m_titleLabel->setString(getLang("700076"));
    ui.m_bottomLabel->setString(getLang("700209"));
    ui.m_frontLabel->setString(getLang("700210"));
    const Dictionary stage = DBXMLManager::getObjectByKey(phaseId);
    // An unknown stage still gives a popup, with its titles but without monsters, power or
    // rewards.
    if (stage.empty()) return view;
    view->showMonsters(stage.text("monster"));
    view->showRewards(stage.text("boss_reward"));
    return view;
}

void EmpireHeroBeginChallengeView::showMonsters(const std::string& monsters) {
    Node* const places[] = {ui->m_pCellNode1, ui->m_pCellNode2, ui->m_pCellNode3,
                            ui->m_pCellNode4, ui->m_pCellNode5, ui->m_pCellNode6};
    double power = 0;
    std::size_t seat = 0;
    for (const std::string& id : splitString(monsters, ";")) {
        // Ids beyond the sixth are neither shown nor added to the power.
        if (seat == std::size(places)) break;
        // The place is used up before the id is checked, so an empty id leaves a gap: from "a", ""
        // and "b" the cards land on places 1 and 3.
        Node* const place = places[seat++];
        if (id.empty()) continue;
        if (const auto card = EmpireHeroEmbattleHeroCell::create()) {
            card->setMonster(id);
            place->addChild(card);
        }
        // Counted even when the card could not be made, so the total depends on the ids and not on
        // what is drawn.
        power += Value(fieldOf(id, "power")).number();
    }
    ui->m_powerTitle->setString(getLang("700249") + " : " + CC_ITOA(power));
}

void EmpireHeroBeginChallengeView::showRewards(const std::string& rewards) {
    constexpr float kApart = 120, kIcon = 90, kTouch = 100, kFont = 20, kCount = 40;
    std::vector<RewardEntry> items;
    LibaoCommonFunc::parseFunction(items, rewards, R_GOODS);
    // The icons run from left to right in the reverse of the parsed order.
    std::ranges::reverse(items);

    const Size area = ui->m_iconListNode->getContentSize();
    // Centres the row: the first icon moves left by half of the distance between first and last.
    // Three items start 120 left of the middle, then follow at the middle and 120 right of it; two
    // start 60 left of it.
    float x = area.width / 2 - kApart * static_cast<float>(items.size() - 1) / 2;
    for (const RewardEntry& item : items) {
        const NodePtr place = Node::create();
        place->setPosition(x, area.height / 2);
        x += kApart;
        place->addChild(CCLoadSprite::createSprite("n_Items_icon_kuang.png"));
        const NodePtr icon = Node::create();
        place->addChild(icon);
        const auto count = Label::create(item.countText(" X"), kFont);
        // Anchored at its lower right corner, so a longer count grows to the left and stays within
        // the icon's corner.
        count->setAnchorPoint(1, 0);
        count->setPosition(kCount, -kCount);
        // The higher order keeps the count above the frame and the icon, which are added with the
        // default one.
        place->addChild(count, 1);
        ui->m_iconListNode->addChild(place);
        // Only a raw pointer is passed here; the node itself is held by place, which has been
        // added to the list.
        LibaoCommonFunc::createItemInfoShow(item, {.iconNode = icon.get(), .iconSize = kIcon});
        const NodePtr touched = Node::create();
        touched->setAnchorPoint(0.5f, 0.5f);
        // Slightly larger than the icon of 90, yet below the spacing of 120, so the touch areas of
        // neighbours leave 20 between them.
        touched->setContentSize(kTouch, kTouch);
        place->addChild(touched);
        setItemTip(*touched, goodsTip(item.id));
    }
}

void EmpireHeroBeginChallengeView::onBeginBtn() {
    // Called before closing, while phaseId_ still belongs to a live view.
    EmpireHeroManager::beginChallenge(phaseId_);
    closeSelf();
}
