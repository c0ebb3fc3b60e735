/*
 * Draws one card of the dragon list and answers the taps on it. refreshCell stores the row and
 * draw rebuilds the card from it: a known dragon gets its state, a kind still to be won gets its
 * condition, and one just won stays bare until its dragon is known. Taps go through targetAt to a
 * handler, which reads the dragon again rather than relying on what was drawn. An egg can take two
 * steps, fusing the pieces and then using the result, and both run under the same OnItsWay order,
 * so the first has to end before the second begins.
 */
#include "game/NewDragon/DragonListCell_New.h"

#include <optional>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonPictures.h"
#include "game/civilization/CivilizationController.h"
#include "game/command/DragonCivUnlockCmd.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FusedItems.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/OnItsWay.h"
#include "host/PropSpeedupView.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

// A kind may have no egg, so an empty id counts as none held and is not looked up.
int heldOf(const std::string& itemId) {
    return itemId.empty() ? 0 : ToolController::getToolInfoByIdForLua(itemId).getCNT();
}

struct Pieces {
    std::string itemId;
    int needed = 0;
};
/// What makes one egg of a kind; nothing for a kind whose egg isn't made of pieces.
std::optional<Pieces> piecesOf(const std::string& kind) {
    // "2001;10" gives item 2001 and 10 pieces; a field without exactly two parts gives nothing.
    const auto parts = splitString(fieldOf(kind, "egg_piece_id"), ";");
    if (parts.size() != 2) return std::nullopt;
    return Pieces{parts[0], Value(parts[1]).integer()};
}

/// The civilization and its level that a kind asks for; 0 and 0 for none.
std::pair<int, int> getDragonUnlockCivilizationTypeAndLevel(const std::string& kind) {
    // "2;5" gives civilization 2 at level 5.
    const auto parts = splitString(fieldOf(kind, "reputation_condition"), ";");
    if (parts.size() != 2) return {0, 0};
    return {static_cast<int>(tonumber(parts[0])), static_cast<int>(tonumber(parts[1]))};
}

void openDragonBag() { LuaController::openPopViewInLua({{"name", "DragonBagView"}}); }

}  // namespace

// The handlers read row_ when a notice arrives, not when they are registered, so a cell that has
// been given another row answers for the dragon it shows now.
void DragonListCell_New::onEnter() {
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    CCSafeNotificationCenter::observe(this, MSG_FUSE_ITEM_END, [this](const Value& piece) {
        const std::optional<Pieces> pieces = piecesOf(row_.baseId);
        // The egg of a dragon that he has would be lost.
        if (!row_.uuid.empty() || !pieces || piece.text() != pieces->itemId) return;
        // fusePieces began this order. It has to end first, because useEgg begins the same one and
        // does nothing if that is refused.
        OnItsWay::end(order());
        if (isRunning()) useEgg();
    });
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this](const Value& item) {
        // A kind without an egg has an empty egg_id, which an empty notice would match; hence the
        // first test.
        if (!item.text().empty() && item.text() == field("egg_id")) showAsOwned();
    });
    CCSafeNotificationCenter::observe(this, NOTIFY_DRAGON_CIV_UNLOCK_BACK, [this](const Value& kind) {
        if (kind.text() == row_.baseId) showAsOwned();
    });
}

std::string DragonListCell_New::field(const char* name) const { return fieldOf(row_.baseId, name); }

// The row is stored before drawing because dragon() and field() both read it.
void DragonListCell_New::refreshCell(const DragonListRow& row) {
    row_ = row;
    draw();
}

// Cells are reused and redrawn, so this first blanks the labels and hides the optional nodes. The
// show methods then switch on only what their case needs, and rely on that clean start.
void DragonListCell_New::draw() {
    const DragonObject dragon = this->dragon();
    ui->m_nameLabel->setString(CCCommonUtilsForLua::getNameById(row_.baseId));
    for (Label* label : {ui->m_civRedLabel, ui->m_civWhiteLabel, ui->m_ownCountLabel, ui->m_needCountLabel,
                         ui->m_eggLabel, ui->m_timeLabel})
        label->setString("");
    const bool isGrown = dragon && dragon.getState() == DragonState::Normal;
    ui->m_dragonNode->setVisible(isGrown);
    ui->m_eggNode->setVisible(!isGrown);
    ui->m_speedNode->setVisible(false);
    ui->m_getNode->setVisible(false);
    // One that was just won keeps its lock until the dragon is known.
    if (dragon || !row_.obtain) ui->m_lock->setVisible(!row_.obtain);
    // setGround adds two sprites each time, which would pile up without this.
    ui->m_bgLayer->removeAllChildren();
    initDragonModel(dragon);
    // A row marked obtained whose dragon isn't known yet takes neither branch: it keeps its name
    // and egg, but has no ground, state or button.
    if (dragon) showOwned(dragon);
    else if (!row_.obtain) showWaysToGet();
}

void DragonListCell_New::showOwned(const DragonObject& dragon) {
    const bool isActive = dragon.getUseFlag() == 1;
    // The journey picture needs a grown dragon as well as the exploring state; any other
    // combination gets the cave.
    setGround(dragon.getState() == DragonState::Normal && dragon.getExploreState() == DragonExploreState::Exploring
                  ? "dExploreMiniBgNew.png"
                  : "dCaveMiniBgNew.png");
    ui->m_levelLabel->setString(dragon.getLevel());
    ui->m_powerLabel->setString(CC_CMDITOA(dragon.getPower()));
    ui->m_intimacyLabel->setString(CC_ITOA(dragon.getIntimacy()));
    switch (dragon.getState()) {
        case DragonState::Normal:
            ui->m_stateLabel->setString(getLang(isActive ? "169629" : "137781"));
            // The sign is gray for a grown dragon that isn't in use; a tap on it leads to
            // onClickActive.
            CCCommonUtilsForLua::setSpriteGray(ui->m_active, !isActive);
            break;
        case DragonState::Hatching:
            ui->m_eggLabel->setString(getLang("164556"));
            ui->m_speedNode->setVisible(true);
            // Written at once, so that the label isn't blank until the next tick of onEnterFrame.
            showTimeLeft(dragon);
            break;
        case DragonState::Hatched: ui->m_eggLabel->setString(getLang("164600")); break;
        case DragonState::UnActive: break;
    }
}

// The civilization condition goes before the pieces, in the same order as in onClickGet, so that
// the button does what the card shows. A kind with neither keeps the button hidden.
void DragonListCell_New::showWaysToGet() {
    setGround("dCaveMiniBgNew.png");
    if (!field("reputation_condition").empty()) showCivilization();
    else if (!field("egg_piece_id").empty()) showPieces();
}

void DragonListCell_New::showCivilization() {
    ui->m_getNode->setVisible(true);
    showGetButton("");
    const auto [type, level] = getDragonUnlockCivilizationTypeAndLevel(row_.baseId);
    const std::string name = civilizations().getCivilizationNameByType(type);
    // The level is compared only within the right civilization, since the prestige level read
    // below is that of the player's current one.
    if (CivilizationController::getCivilizationType() != type) {
        ui->m_civRedLabel->setString(getLang("169871") + " " + name);
        return;
    }
    // White means that the condition is met: with level 5 asked for, a player at 5 sees white and
    // one at 4 sees red.
    Label* label = civilizations().getCurCivilizationPrestigeLevel() >= level ? ui->m_civWhiteLabel : ui->m_civRedLabel;
    label->setString(name + " " + civilizations().getCivPrestigeNameByLevel(level));
}

void DragonListCell_New::showPieces() {
    const std::optional<Pieces> pieces = piecesOf(row_.baseId);
    ui->m_getNode->setVisible(true);
    // Kept for onClickGet, which judges by the count on the card instead of counting again.
    ownPieces_ = pieces ? heldOf(pieces->itemId) : 0;
    // An egg already held is enough, whatever the number of pieces.
    const bool isReady = heldOf(field("egg_id")) > 0 || (pieces && ownPieces_ >= pieces->needed);
    showGetButton(isReady ? getLang("146314") : "");
    // The counts are shown only while pieces are lacking: 7 held of 10 reads as a red 7 followed
    // by "/10".
    if (isReady || !pieces) return;
    ui->m_ownCountLabel->setString(ownPieces_);
    ui->m_ownCountLabel->setColor(colors::kRed);
    ui->m_needCountLabel->setString("/" + std::to_string(pieces->needed));
}

/// A button that leads to more has a sign instead of a title.
void DragonListCell_New::showGetButton(const std::string& title) {
    CCCommonUtilsForLua::setButtonTitle(ui->m_getBtn, title);
    ui->m_moreSpr->setVisible(title.empty());
}

// Called at each draw, so the former figure is removed first. Everything but a grown dragon is
// shown as an egg, including kinds that the player doesn't have.
void DragonListCell_New::initDragonModel(const DragonObject& dragon) {
    ui->m_dragon->removeAllChildren();
    constexpr float kWidth = 400;
    if (dragon && dragon.getState() == DragonState::Normal) addDragonModel(*ui->m_dragon, dragon, kWidth);
    else addDragonEgg(*ui->m_dragon, row_.baseId);
}

void DragonListCell_New::setGround(const char* picture) {
    const Size room = ui->m_bgLayer->getContentSize();
    const auto add = [&](const char* name, float margin) {
        const auto sprite = CCLoadSprite::createSprite(name);
        if (!sprite) return;
        const Size size = sprite->getContentSize();
        // Width and height are scaled apart, so the picture fills the room whatever its
        // proportions. With a room 200 wide, a margin of 8 and a picture 92 wide, the horizontal
        // scale is (200 - 16) / 92 = 2.
        sprite->setScale((room.width - 2 * margin) / size.width, (room.height - 2 * margin) / size.height);
        sprite->setPosition(room.width / 2, room.height / 2);
        // Mirrored with the layout, so that the picture's dark side lies behind the texts.
        sprite->setFlippedX(CCCommonUtilsForLua::isFlip());
        ui->m_bgLayer->addChild(sprite);
    };
    // The frame's corners are round.
    constexpr float kInFrame = 8;
    add(picture, kInFrame);
    // Without a margin the frame spans the whole room, while the picture before it ends 8 short of
    // each edge.
    add("dragonListCell.png", 0);
}

void DragonListCell_New::showTimeLeft(const DragonObject& dragon) {
    ui->m_timeLabel->setString(format_time(dragon.getHatchFinishTime() - getTimeStamp()));
}

void DragonListCell_New::onEnterFrame() {
    const DragonObject dragon = this->dragon();
    if (!dragon || dragon.getState() != DragonState::Hatching) return;
    // The cell doesn't end the hatching itself. Once the time is up, each tick calls for an update
    // until the dragon read back is no longer Hatching.
    if (dragon.getHatchFinishTime() > getTimeStamp()) showTimeLeft(dragon);
    else DragonController::updateDragonInfoByUuid(row_.uuid);
}

// The first match wins, so the dragon goes before the two buttons where they overlap. Hidden
// targets are passed over.
Node* DragonListCell_New::targetAt(float x, float y) const {
    for (Node* target : {ui->m_dragon, static_cast<Node*>(ui->m_active), static_cast<Node*>(ui->m_speed)}) {
        if (target->isShown() && target->isPointInside({x, y})) return target;
    }
    return nullptr;
}

// A touch that hits no target is not taken by the cell.
bool DragonListCell_New::onTouchBegan(float x, float y) { return targetAt(x, y) != nullptr; }

void DragonListCell_New::onTap(float x, float y) {
    const Node* target = targetAt(x, y);
    if (target == ui->m_dragon) onClickDragon();
    else if (target == ui->m_active) onClickActive();
    else if (target == ui->m_speed) onClickSpeed();
}

void DragonListCell_New::onClickDragon() {
    // Only an obtained row has a dragon to open the cave with; the others lead to the bag or to a
    // preview of the kind.
    if (row_.obtain) {
        openFull("DragonCave_New", {Dictionary{{"uuid", row_.uuid}}});
        return;
    }
    const std::optional<Pieces> pieces = piecesOf(row_.baseId);
    if (field("reputation_condition").empty() &&
        (heldOf(field("egg_id")) > 0 || (pieces && ownPieces_ > pieces->needed)))
        return openDragonBag();
    // Only the kind is known here, so the fields that would describe a particular dragon are left
    // empty or "0".
    openFull("DragonPreview_New", {Dictionary{{"baseId", row_.baseId},
                                              {"itemId", ""},
                                              {"fromShare", "0"},
                                              {"power", "0"},
                                              {"owner", ""},
                                              {"name", ""},
                                              {"skill", ""},
                                              {"skillLv", ""}}});
}

void DragonListCell_New::onClickActive() {
    const DragonObject dragon = this->dragon();
    if (!dragon || dragon.getState() != DragonState::Normal) return;
    if (dragon.getUseFlag() == 1) return CCCommonUtilsForLua::flyHint(getLang("164563"));
    if (dragon.getInMarch()) return CCCommonUtilsForLua::flyHint(getLang("164580"));
    // Changing needs a dragon to change from; without one in use nothing is asked.
    if (!DragonController::getActiveDragonInfo()) return;
    YesNoDialog::show(getLang("164564", CCCommonUtilsForLua::getNameById(row_.baseId)),
                      [uuid = row_.uuid] { DragonController::changeActiveDragon(uuid); });
}

void DragonListCell_New::onClickSpeed() {
    // Read again, as the hatching may have ended since the card was drawn.
    const DragonObject dragon = this->dragon();
    if (dragon && dragon.getState() == DragonState::Hatching)
        PropSpeedupView::showForDragon(DragonController::getDragonIndexByUuid(row_.uuid), dragon.getHatchFinishTime());
}

// Tries the ways from the nearest to the farthest: a held egg is used before pieces are spent on
// another, and only a player with neither is shown where to get one.
void DragonListCell_New::onClickGet() {
    const std::optional<Pieces> pieces = piecesOf(row_.baseId);
    if (!field("reputation_condition").empty()) unlockByCivilization();
    else if (heldOf(field("egg_id")) > 0) useEgg();
    else if (pieces && ownPieces_ >= pieces->needed) fusePieces();
    else if (const std::string egg = field("egg_id"); !egg.empty()) openDialog("ItemGetMethodView", {egg});
}

void DragonListCell_New::useEgg() {
    const std::string egg = field("egg_id");
    // The order is begun last, so it isn't left open when there is no egg to use.
    if (heldOf(egg) > 0 && OnItsWay::begin(order())) ToolController::useTool(egg, 1);
}

void DragonListCell_New::fusePieces() {
    // Dereferenced without a test: the only caller, onClickGet, has already checked that the kind
    // has pieces.
    const std::string piece = piecesOf(row_.baseId)->itemId;
    const std::string egg = fieldOf(piece, "para1");
    // The order begun here stays open until the MSG_FUSE_ITEM_END handler ends it and goes on to
    // use the egg.
    if (egg.empty()) openDragonBag();
    else if (OnItsWay::begin(order())) useToolForFuse(piece, 1, true, egg);
}

// Both conditions are tested before sending, the civilization first because the level is that of
// the current one. The card changes only when the notice with this kind comes back.
void DragonListCell_New::unlockByCivilization() {
    const auto [type, level] = getDragonUnlockCivilizationTypeAndLevel(row_.baseId);
    if (CivilizationController::getCivilizationType() != type) CCCommonUtilsForLua::flyText(getLang("169872"));
    else if (civilizations().getCurCivilizationPrestigeLevel() < level) CCCommonUtilsForLua::flyText(getLang("169870"));
    else std::make_shared<DragonCivUnlockCmd>(row_.baseId)->send();
}

/// The egg was used, or the civilization has answered: the list shows the new dragon as soon as it is known.
void DragonListCell_New::showAsOwned() {
    // The row's uuid stays as it is, so draw finds no dragon yet and merely takes the button away;
    // the full card needs a new row from refreshCell.
    row_.obtain = true;
    draw();
}
