/*
 * Draws one place of a hero list and answers touches on it. The text at that place in the shared
 * list decides what is drawn: a free or closed place, a prisoner, or a hero. For a hero whom the
 * player doesn't own, the drawing goes on to what he still asks for, and this also sets the flag
 * that the button for getting him obeys. Pictures are added without removing earlier ones, so a
 * cell is drawn once, at its creation, and a changed list needs new cells.
 */
#include "game/hero/NewUI/NewHeroHeadCell.h"

#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroRecruiting.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

struct StateLook {
    HeroState state;
    const char* textId;
    Color3 color;
};
constexpr StateLook kFree{HeroState::Free, "164881", {22, 179, 1}};
// A state without a row here is shown with the look of kFree.
constexpr StateLook kStates[] = {{HeroState::March, "164883", {0, 160, 234}},
                                 {HeroState::Garrison, "169607", {255, 174, 0}},
                                 {HeroState::Captured, "164885", {179, 179, 179}},
                                 {HeroState::Dead, "164884", {179, 179, 179}},
                                 {HeroState::Office, "169931", {255, 174, 0}}};

}  // namespace

std::shared_ptr<NewHeroHeadCell> NewHeroHeadCell::create(NewHeroListEntrance entrance,
                                                         std::shared_ptr<const HeroSlots> slots, std::size_t place) {
    auto cell = std::make_shared<NewHeroHeadCell>();
    if (!HeroHeadCell_ui::create(*cell)) return nullptr;
    cell->entrance_ = entrance;
    cell->slots_ = std::move(slots);
    cell->place_ = place;
    cell->setTouchEnabled(true);
    cell->ui->m_getBtn->addHandler(
        kTouchUpInside, [cell = cell.get()](Node*, int) { cell->onClickGet(); }, "onClickGet");
    cell->show();
    return cell;
}

void NewHeroHeadCell::show() {
    if (heroes().getHeroType(entry()) == 1 && CCLoadSprite::getSF("hero_head_bg1.png"))
        ui->m_heroHeadBg->setFrame("hero_head_bg1.png");
    // These start hidden, and the branches below turn on what they need. The casts give the nodes
    // one common type, which the list in the loop requires.
    for (Node* node : {ui->m_lvNode, ui->m_getNode, static_cast<Node*>(ui->m_capture)}) node->setVisible(false);
    const bool isFree = entry() == "empty";
    // Every place but a free one begins with the lock. showPrisoner and showHero take it away, so
    // an entry that matches neither stays locked.
    ui->m_lock->setVisible(!isFree);
    ui->m_statePlate->setVisible(!isFree);
    if (entry() == "lock") ui->m_stateLabel->setString(getLang("103073"));
    if (entrance_ == NewHeroListEntrance::Prison) {
        // This test also protects showPrisoner, whose at() would throw for a key that isn't there,
        // such as "lock" or "empty".
        if (heroes().getPrisonerInfo().contains(entry())) showPrisoner();
    } else if (const HeroPtr hero = heroes().getHeroInfoById(entry())) {
        showHero(*hero);
    }
}

void NewHeroHeadCell::showPrisoner() {
    constexpr float kHeadScale = 1.2f;
    ui->m_capture->setVisible(true);
    ui->m_lock->setVisible(false);
    showState(HeroState::Captured);
    // The entry is the prisoner's key in the map, not a hero id. The picture needs the id of the
    // general behind it.
    const auto head = HeroManager::createHeroHead(heroes().getPrisonerInfo().at(entry()).generalId);
    if (!head) return;
    head->setScale(kHeadScale);
    ui->m_picNode->addChild(head);
}

void NewHeroHeadCell::showHero(const NewHeroInfo& hero) {
    constexpr float kHeadScale = 1.2f;
    constexpr std::uint8_t kNotOwned = 127;
    constexpr float kAboveNeeds = 128;
    const bool owned = hero.isObtain();
    ui->m_capture->setVisible(hero.state == HeroState::Captured);
    ui->m_lock->setVisible(false);
    ui->m_lvNode->setVisible(owned);
    ui->m_lvLabel->setString("Lv" + std::to_string(hero.getLevel()));
    ui->m_stateLabel->setVisible(owned);
    showState(hero.state);
    if (const auto head = HeroManager::createHeroHead(hero.id())) {
        head->setScale(kHeadScale);
        if (!owned) head->setOpacity(kNotOwned);
        CCCommonUtilsForLua::setSpriteGray(head.get(), hero.state == HeroState::Dead);
        ui->m_picNode->addChild(head);
    }
    // What follows is for heroes still to be won: the picture moves to make room for the needs,
    // and type 1 gets another frame than the one show() chose.
    if (owned) return;
    ui->m_picNode->setPositionY(kAboveNeeds);
    if (hero.fieldNumber("type") == 1) ui->m_heroHeadBg->setFrame("hero_head_bg0.png");
    showNeeds(hero);
}

void NewHeroHeadCell::showState(HeroState state) {
    const auto known = std::find_if(std::begin(kStates), std::end(kStates),
                                    [&](const StateLook& look) { return look.state == state; });
    const StateLook& look = known == std::end(kStates) ? kFree : *known;
    ui->m_stateLabel->setString(getLang(look.textId));
    ui->m_stateLabel->setColor(look.color);
}

void NewHeroHeadCell::showNeeds(const NewHeroInfo& hero) {
    constexpr float kIconScale = 0.5f;
    const HeroFragments fragments = fragmentsOf(hero);
    // With civilizations closed the faction counts as 0, so such a hero is shown as one to be won
    // by fragments.
    const int faction = CivilizationController::getFunOpen() ? hero.fieldNumber("faction") : 0;
    itemId_ = fragments.itemId;
    if (!itemId_.empty()) {
        if (const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(itemId_))) {
            icon->setScale(kIconScale);
            ui->m_pieceNode->addChild(icon);
        }
    }
    // The civilization decides the text even if a fragment icon was added above. With neither a
    // faction nor an item, setNeeds isn't called: the button's node stays hidden and ready_ stays
    // false.
    if (faction != 0) {
        showCivilization(hero, faction);
    } else if (!itemId_.empty()) {
        setNeeds(getLang(fragments.enough() ? "169615" : "105086"), std::to_string(fragments.owned),
                 fragments.enough());
        ui->m_totalLabel->setString("/" + std::to_string(fragments.needed));
        // This has to follow setNeeds, which gives the label its text and thereby its width. With
        // 12 of 30 fragments, "/30" is placed right behind "12".
        ui->m_totalLabel->setPositionX(ui->m_nowLabel->getPositionX() + ui->m_nowLabel->getContentSize().width);
    }
}

void NewHeroHeadCell::showCivilization(const NewHeroInfo& hero, int faction) {
    // A hero of another civilization is never ready. The label names that civilization, whatever
    // prestige the player has.
    if (faction != CivilizationController::getCivilizationType()) {
        setNeeds(getLang("169871"), civilizations().getCivilizationNameByType(faction), false);
        return;
    }
    const int level = prestigeNeeded(hero);
    setNeeds(getLang("169869"), prestigeName(level), civilizations().getCurCivilizationPrestigeLevel() >= level);
}

void NewHeroHeadCell::setNeeds(const std::string& description, const std::string& now, bool ready) {
    constexpr float kWidest = 100;
    // onClickGet relies on this value: it recruits when it is true and otherwise shows what is
    // needed. The colour of the label tells the player the same.
    ready_ = ready;
    ui->m_getNode->setVisible(true);
    ui->m_descLabel->setString(description);
    ui->m_nowLabel->setString(now);
    ui->m_nowLabel->setColor(ready ? colors::kWhite : colors::kRed);
    setMaxScaleXByWidth(ui->m_nowLabel, kWidest);
}

void NewHeroHeadCell::onClickGet() {
    const HeroPtr hero = heroes().getHeroInfoById(entry());
    if (!hero) return;
    if (ready_) heroes().recruitHero(Value(entry()).integer());
    else showWhatHeroNeeds(entry(), CivilizationController::getFunOpen() && hero->fieldNumber("faction") != 0, itemId_);
}

bool NewHeroHeadCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchNode, x, y); }

void NewHeroHeadCell::onTap(float x, float y) {
    // isTap accepts each touch, however far it moved, so the place of release must be tested here
    // again.
    if (!isTouchInside(ui->m_touchNode, x, y) || entry() == "empty") return;
    const bool isPrison = entrance_ == NewHeroListEntrance::Prison;
    if (entry() == "lock") {
        if (isPrison) CCCommonUtilsForLua::flyHint(getLang("169745"));
        return;
    }
    // The whole list goes along, places without a hero included, so that the hero's screen can
    // turn to his neighbours.
    Array slots;
    for (const std::string& slot : *slots_) slots.add(slot);
    openFull(isPrison ? "NewHeroPrisonView" : "NewHeroMainView", {entry(), slots});
}
