/*
 * Builds the popup of a neutral tower and chooses its buttons by who holds the tower. The free
 * function at the end leads to create, which prepares the popup, checks that the fight is open and
 * running, and only then adds it to its parent and fills it. Filling reads the tile's data anew
 * and takes one of three ways: information alone while there is no data, attack buttons for a
 * hostile tower, or support buttons for one held by the player's side.
 */
#include "game/NeutralLand/NeutralTowerTilePopup.h"

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/utility/NeutralTilePopup.h"
#include "host/AllianceManager.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"

namespace {

using enum TileButtonState;

class NeutralTowerTilePopup : public NeutralTilePopup {
public:
    static NodePtr create(int index) {
        auto popup = std::make_shared<NeutralTowerTilePopup>();
        if (!popup->prepare(index, WorldCityType::NeutralLand_Tower)) return nullptr;
        const bool isOpen = isFunOpenByKey("neutral_server_fight");
        // The hint tells the two refusals apart: a closed feature shows 169042, an open one
        // outside the fight state shows 165212. Either way the prepared popup is dropped before it
        // gets a parent.
        if (!isOpen || neutralLand().m_state != NeutralLandFight) {
            CCCommonUtilsForLua::flyHint(getLang(isOpen ? "165212" : "169042"));
            return nullptr;
        }
        popup->addToParent();
        popup->refreshView();
        return popup;
    }

private:
    void refreshView() override;
    // A tower is friendly only if its server and alliance match the player's and its "configId" is
    // empty. Data without "owner" falls back to the server of the tile.
    bool isHostile(const Dictionary& tower) const {
        const PlayerInfo player = GlobalData::playerInfo();
        const std::string holders = tower.text("allianceid");
        const int holder = tower.has("owner") ? tower.integer("owner") : tile().tileServerId();
        if (holder != player.crossFightSrcServerId() || holders != player.allianceId() ||
            !tower.text("configId").empty())
            return true;
        // Two players without an alliance are no allies.
        return holders.empty() && !hasTroopsHere();
    }

    void clickInformation() {
        if (!tile()) return;
        openFull("NeutralTowerDetailView", {cityIndex});
        closeThis();
    }
    void clickAllianceRally() {
        if (!GlobalData::playerInfo().isInAlliance()) {
            CCCommonUtilsForLua::flyHint(getLang("115218"));
            return closeThis();
        }
        if (tile().getLuaMap().has("owner")) rally(AllianceManager::openAllianceMassView);
    }
};

void NeutralTowerTilePopup::refreshView() {
    const PlayerInfo player = GlobalData::playerInfo();
    // Leaves the popup as it is when the tile or the player is gone, or the player is at home.
    if (!tile() || !player || !player.isAwayFromHome()) return;
    const Dictionary tower = tile().getLuaMap();
    if (tower.empty()) {
        setButtonCount(1);
        return add(1, "115331", ButtonInformation, &NeutralTowerTilePopup::clickInformation);
    }
    if (isHostile(tower)) {
        const bool canScout = tower.text("configId").empty() && hasWatchTower();
        setButtonCount(canScout ? 4 : 3);
        add(2, "115331", ButtonInformation, &NeutralTowerTilePopup::clickInformation);
        add(3, "108723", ButtonMarch, &NeutralTowerTilePopup::clickMarch);
        // The places depend on the count: four buttons fill places 2 to 5, while three fill 1 to
        // 3, so the rally button moves to 1 when there is no scouting.
        add(canScout ? 4 : 1, "108726", ButtonRally, &NeutralTowerTilePopup::clickAllianceRally);
        if (canScout) add(5, "108722", ButtonScout, &NeutralTowerTilePopup::clickScout);
        return;
    }
    const bool isHere = hasTroopsHere();
    setButtonCount(isHere ? 3 : 2);
    add(2, "115331", ButtonInformation, &NeutralTowerTilePopup::clickInformation);
    // Two buttons take places 2 and 3. When the way home needs place 3, support moves to 1.
    add(isHere ? 1 : 3, "108728", ButtonSupport, &NeutralTowerTilePopup::clickSupport);
    if (isHere) add(3, "108725", ButtonGoHome, &NeutralTowerTilePopup::clickGoHome);
}

}  // namespace

NodePtr createNeutralTowerTilePopup(int cityIndex) { return NeutralTowerTilePopup::create(cityIndex); }
