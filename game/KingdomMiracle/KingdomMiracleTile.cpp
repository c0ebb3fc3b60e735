/*
 * Shows the popup over the miracle's tile, with the defence as its title and buttons that fit the
 * player's side. Creation checks the tile and the feature switch, then adds the popup and lays out
 * its buttons. After it enters, a timer renews the title each second. Nothing of the miracle is
 * stored here: the buttons, the title and the information click each read it anew from the tile's
 * data, so they follow what the server has told last.
 */
#include "game/KingdomMiracle/KingdomMiracleTile.h"

#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "game/KingdomMiracle/Miracle.h"
#include "game/utility/NeutralTilePopup.h"
#include "host/AllianceManager.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

namespace {

using enum KingdomMiracleState;
using enum TileButtonState;

// Marching, scouting, supporting and going home come from the base class; this one adds
// information, the kingdom's rally and the moving defence.
class KingdomMiracleTile : public NeutralTilePopup {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<KingdomMiracleTile>();
        if (!tile->prepare(index, WorldCityType::KingdomMiracle)) return nullptr;
        if (!isFunOpenByKey("neutral_server_fight")) {
            CCCommonUtilsForLua::flyHint(getLang("169042"));
            return nullptr;
        }
        tile->setTitleIcon("territory_def.png");
        tile->addToParent();
        tile->refreshView();
        return tile;
    }

    void onEnter() override {
        NeutralTilePopup::onEnter();
        // Shown once at once, since the timer first fires only after a second.
        showDefence();
        scheduleInScene([this](float) { showDefence(); }, 1);
    }

private:
    void refreshView() override;
    void showAttack();
    void showDefence();

    // A miracle still being created has a dialog of its own; from then on the full view opens.
    // Without data, or before creation begins, the click does nothing and the popup stays.
    void clickInformation() {
        const auto miracle = Miracle::at(cityIndex);
        if (!miracle || miracle->state == Initing) return;
        if (miracle->state == Creating) openDialog("MiracleDetailViewUnlock", {cityIndex});
        else openFull("MiracleDetailView", {cityIndex});
        closeThis();
    }
    void clickKingdomRally() {
        constexpr int kKing = 216000, kLastOfficer = 216008;
        const int officer = Value(GlobalData::playerInfo().officer()).integer();
        // Both ends of the range are included: 216000 and 216008 may call a rally, 216009 gets the
        // hint.
        if (officer < kKing || officer > kLastOfficer) return CCCommonUtilsForLua::flyHint(getLang("165089"));
        rally(AllianceManager::openKingdomMassView);
    }
};

// Sorts the player into one of three cases: nothing to do yet but look, attack a miracle held by
// others, or support one held by the player's own kingdom.
void KingdomMiracleTile::refreshView() {
    const PlayerInfo player = GlobalData::playerInfo();
    // Only who came here for the fight can do something.
    if (!tile() || !player || !player.isAwayFromHome()) return;
    const auto miracle = Miracle::at(cityIndex);
    if (miracle && miracle->state == Initing) return;
    if (!miracle || miracle->state == Creating || miracle->state == Protecting) {
        setButtonCount(1);
        return add(1, "115331", ButtonInformation, &KingdomMiracleTile::clickInformation);
    }
    // While the miracle falls, the kingdom that took it counts as its holder. With owner 5 and
    // occupier 7, players of 7 are offered support and players of 5 the attack; in the other
    // states it is the reverse.
    const int holder = miracle->state == Destroying ? miracle->occupy : miracle->owner;
    if (holder != player.homeServerId()) return showAttack();

    // This compares the reported value, not the one worked out for the present moment.
    const bool isWhole = miracle->defence.value >= miracle->defence.most;
    const bool isHere = hasTroopsHere();
    // With troops here three buttons fill slots 1 to 3; without them two fill slots 2 and 3.
    const int slot = isHere ? 1 : 3;
    setButtonCount(isHere ? 3 : 2);
    add(2, "115331", ButtonInformation, &KingdomMiracleTile::clickInformation);
    // The three buttons lead to the same action and differ only in text and look: support while it
    // falls, station when the defence is whole, repair when it isn't.
    if (miracle->state == Destroying) add(slot, "108728", ButtonSupport, &KingdomMiracleTile::clickSupport);
    else if (isWhole) add(slot, "115333", ButtonStation, &KingdomMiracleTile::clickSupport);
    else add(slot, "115334", ButtonRepair, &KingdomMiracleTile::clickSupport);
    if (isHere) add(3, "108725", ButtonGoHome, &KingdomMiracleTile::clickGoHome);
}

// A rally and a march are offered to everyone who gets here, scouting only to a player with a
// watchtower. With it the four buttons take slots 2 to 5, without it the three take slots 1 to 3,
// so the rally moves from 1 to 4.
void KingdomMiracleTile::showAttack() {
    const bool canScout = hasWatchTower();
    setButtonCount(canScout ? 4 : 3);
    add(2, "115331", ButtonInformation, &KingdomMiracleTile::clickInformation);
    add(3, "108723", ButtonMarch, &KingdomMiracleTile::clickMarch);
    add(canScout ? 4 : 1, "165056", ButtonKingdomRally, &KingdomMiracleTile::clickKingdomRally);
    if (canScout) add(5, "108722", ButtonScout, &KingdomMiracleTile::clickScout);
}

// Writes the defence as the title. Only a miracle being mended or falling needs the time; in the
// other states the reported value stands.
void KingdomMiracleTile::showDefence() {
    constexpr Color3 kWhole{190, 0, 0}, kRising{0, 190, 13}, kFalling{220, 176, 0};
    const auto miracle = Miracle::at(cityIndex);
    if (!miracle || miracle->state == Initing) return;
    const MiracleDefence& defence = miracle->defence;
    const bool isStill = miracle->state != Fixing && miracle->state != Destroying;
    setTitleString(CC_ITOA(isStill ? defence.value : std::floor(defence.at(getTimeStamp()))));
    // The order of the tests matters: whole is asked only of a defence that stands still. A still
    // one that isn't whole, say 700 of 1000, gets the same colour as one being mended.
    setTitleColor(isStill && defence.value >= defence.most ? kWhole
                  : miracle->state == Destroying           ? kFalling
                                                           : kRising);
}

}  // namespace

NodePtr createKingdomMiracleTile(int cityIndex) { return KingdomMiracleTile::create(cityIndex); }
