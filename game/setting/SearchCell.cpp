/*
 * Draws one slot of the search grid and opens what it shows when tapped. The slot is a variant,
 * and its type decides everything: which half of the layout is visible, which show() fills it,
 * which area takes touches and which screen a tap opens. setData() serves new cells and reused
 * ones alike, so it has to clear whatever the last slot left behind. A touch darkens the card in
 * onTouchBegan(), and its end or cancelling brings the colour back.
 */
#include "game/setting/SearchCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/AllianceFlag.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/soundConst.h"
#include "host/SoundController.h"

// Doubles the layout where SearchView doubles the place for it: both use sized() with a second
// value twice the first, so the two must change together.
std::shared_ptr<SearchCell> SearchCell::create(const SearchSlot& slot) {
    auto cell = std::make_shared<SearchCell>();
    if (!SearchCell_lua_ui::create(*cell)) return nullptr;
    cell->ui->nodeccb->setScale(sized(1, 2));
    cell->setData(slot);
    return cell;
}

void SearchCell::setData(const SearchSlot& slot) {
    slot_ = slot;
    ui->m_playerNode->setVisible(std::holds_alternative<PlayerSearchInfo>(slot));
    ui->m_allianceNode->setVisible(std::holds_alternative<AllianceInfo>(slot));
    // Only the show() for a tip writes this label, so an old tip would otherwise stay on a reused
    // cell that now has a player or an alliance.
    ui->m_tipLabel->setString("");
    std::visit([this](const auto& content) { show(content); }, slot);
    // A reused cell may still be dark from a touch.
    tint(false);
}

void SearchCell::show(const PlayerSearchInfo& player) const {
    // The head is added anew each time, so the old one must go first. If there is no picture for
    // this player, the place stays empty.
    ui->m_playerIconNode->removeAllChildren();
    if (const auto head = middleHead(player.pic)) {
        head->setScale(0.8f);
        ui->m_playerIconNode->addChild(head);
    }
    ui->m_playerNameLabel->setString(player.name);
    ui->m_myAlliLabel->setString(player.abbr.empty() ? getLang("108714") : player.abbr);
    // Kingdom 0 counts as known and is shown; for -1 only the word in front remains.
    ui->m_kingdomLabel->setString(getLang("108755") + (player.serverId >= 0 ? std::to_string(player.serverId) : ""));
}

void SearchCell::show(const AllianceInfo& alliance) const {
    constexpr float kFlag = 132;
    showFlag(*ui->m_allianceIconNode, alliance, kFlag);
    ui->m_alliNameLabel->setString("(" + alliance.shortName() + ") " + alliance.name());
    ui->m_leaderLabel->setString(getLang("115015", alliance.leader()));
    ui->m_numLabel->setString(std::to_string(alliance.currentNum()) + "/" + std::to_string(alliance.maxNum()));
    ui->m_forceLabel->setString(CC_ITOA(alliance.totalForce()));
    ui->m_alliLanLabel->setString(getLang(alliance.language()));
}

/// What a finger lies on grows dark.
void SearchCell::tint(bool isHeld) const {
    constexpr Color3 kHeld{128, 128, 128}, kFree{255, 255, 255};
    for (Node* part :
         std::initializer_list<Node*>{ui->m_flagBg, ui->m_playerIconNode, ui->m_bg, ui->m_allianceIconNode})
        part->setColor(isHeld ? kHeld : kFree);
}

// Players and alliances have an area each. A tip has none, so it gives false everywhere and can be
// neither darkened nor opened.
bool SearchCell::isOnCard(Vec2 at) const {
    if (std::holds_alternative<PlayerSearchInfo>(slot_)) return ui->m_clickNode1->isPointInside(at);
    return std::holds_alternative<AllianceInfo>(slot_) && ui->m_clickNode->isPointInside(at);
}

// The result says whether the cell takes the touch: one beside the card is let go, and nothing
// darkens.
bool SearchCell::onTouchBegan(float x, float y) {
    const bool isHeld = isOnCard({x, y});
    if (isHeld) tint(true);
    return isHeld;
}

bool SearchCell::isTap(const Touch& touch) const {
    return isTouchTriggered(touch.location.x, touch.location.y, touch.start, 10);
}

void SearchCell::onTap(float x, float y) {
    // Tests the place again, as the finger may have left the card. It also keeps tips out, so in
    // the else branch below the slot can only be an alliance and std::get can't throw.
    if (!isOnCard({x, y})) return;
    SoundController::playEffects(Music_Sfx_click_button);
    if (const auto* player = std::get_if<PlayerSearchInfo>(&slot_))
        openDialog("SearchPlayerInfoBtnView", {player->name, player->uid});
    else openFull("SearchAllianceInfoView", {Value(std::get<AllianceInfo>(slot_))});
}
