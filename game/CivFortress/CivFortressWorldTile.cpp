// What can be done at a fortress on the world map.
#include "CommonLib/Lang.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "game/CivFortress/CivFortressAddUnders.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/CivFortress/CivFortressMarches.h"
#include "game/utility/EndOfPeace.h"
#include "game/utility/gameConst.h"
#include "host/AllianceManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PropSpeedupView.h"

namespace {

// create settles the relation and the buttons from what the map knows, once. onEnter then fetches
// the owner's record, and the actions read their checks from it, so a tap can still be refused
// though the button was offered.
class CivFortressWorldTile : public NewBaseTileLuaInfo {
public:
    static NodePtr create(int index) {
        auto tile = std::make_shared<CivFortressWorldTile>();
        tile->setCityIndex(index);
        if (!tile->initTile(true)) return nullptr;
        const CityInfo city = tile->getCityInfo();
        const Dictionary data = city.getLuaMap();
        // Checked before anything is posted or added, so a tile without data isn't put on the map.
        if (!city || data.empty()) return nullptr;
        CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
        tile->cityIndex = index;
        tile->m_luaMap = std::make_shared<CivFortress>(data);
        tile->relation_ = relationTo(tile->m_luaMap->uid, city.allianceId());
        tile->addToParent();
        // Needs cityIndex, m_luaMap and relation_, so it comes after all three are set.
        tile->fillButtons();
        return tile;
    }

    /// The buttons stay as they are; what they do goes by the newest record.
    void onEnter() override {
        const auto told = [this](const auto& fortress) { m_luaMap = fortress; };
        fortresses().getOtherCivFortressInfo(m_luaMap->uid, tied(this, told));
    }

private:
    using Action = void (CivFortressWorldTile::*)();

    void add(int slot, const char* text, TileButtonState state, Action action) {
        setButton(slot, getLang(text), state, [this, action] {
            // An action may close the tile and drop its last owner; this keeps it until the action
            // has returned.
            const auto alive = ref(this);
            (this->*action)();
        });
    }
    void addStation(int slot) {
        // Troops still on their way count as well, so their owner is offered the way home and not
        // a second march.
        if (hasTroopsAt(cityIndex))
            add(slot, "169780", TileButtonState::ButtonGoHome, &CivFortressWorldTile::clickGoHome);
        else add(slot, "115333", TileButtonState::ButtonStation, &CivFortressWorldTile::clickZhuShou);
    }
    void fillButtons();

    void clickInformation() {
        openFull("CivFortressInfoView", {m_luaMap->record, cityIndex});
        closeThis();
    }
    void clickItemSpeed() {
        const CivFortressLevel* level = fortresses().getCivFortressXmlData(m_luaMap->level);
        if (!level) return;
        PropSpeedupView::showForFortress(level->time, m_luaMap->buildTime);
        closeThis();
    }
    void clickCivFortressRemove() {
        // Weak, so the removal goes out even if the tile has been closed while the question stood.
        YesNoDialog::show(getLang("310040"), [tile = weak_from_this()] {
            fortresses().removeCivFortress();
            if (const auto open = tile.lock()) std::static_pointer_cast<CivFortressWorldTile>(open)->closeThis();
        });
    }
    void clickZhuShou() {
        if (isTooEarly(*m_luaMap)) return;
        // 0 sets no limit: it stays so for the owner, and for an ally when no maximum is told.
        int room = 0;
        if (relation_ == CivFortressRelation::Ally && m_luaMap->maxAidSoldierCount > 0) {
            const CivFortressLevel* level = fortresses().getCivFortressXmlData(m_luaMap->level);
            // With 5000 allowed and 3200 there, 1800 may still come.
            room = m_luaMap->maxAidSoldierCount - m_luaMap->alliedSoldiers();
            // The number of marches is limited as well, but only when the level is configured.
            const bool isFull = level && m_luaMap->alliedMarches() >= level->garrison_quantity;
            // No room has to be refused here, since openStationing would take the 0 for any
            // number. When both limits are reached, the text for the marches is the one shown.
            if (isFull || room <= 0) return CCCommonUtilsForLua::flyHint(getLang(isFull ? "310050" : "115598"));
        }
        openStationing(relation_, cityIndex, room);
        closeThis();
    }
    void clickGoHome() {
        Dictionary march;
        const Recall recall = recallTroops(cityIndex, march);
        if (recall == Recall::Nobody) return;
        closeThis();
        // Troops that stood there have already been called home by recallTroops; those on the
        // march still need the item.
        if (recall == Recall::ByItem) openFull("UseToolView", {USE_TOOL_MARCH_CANCEL, march, "104039"});
    }
    void clickAttack() {
        if (attackFortress(*m_luaMap, cityIndex)) closeThis();
    }
    void clickScout() {
        if (isTooEarly(*m_luaMap)) return;
        closeThis();
        // The tile is closed by now, so the index is copied and the tile isn't touched.
        afterWarning([index = cityIndex] { WorldController::openScoutView(index); });
    }
    void clickRally() {
        const PlayerInfo player = GlobalData::playerInfo();
        if (!player) return;
        if (!player.isInAlliance()) {
            CCCommonUtilsForLua::flyHint(getLang("115218"));
            return closeThis();
        }
        if (!getCityInfo()) return;
        // Unlike with scouting, the tile stays open during the question and closes after the
        // alliance's view has been opened, if it still exists.
        afterWarning([index = cityIndex, tile = weak_from_this()] {
            AllianceManager::openAllianceMassView(index);
            if (const auto open = tile.lock()) std::static_pointer_cast<CivFortressWorldTile>(open)->closeThis();
        });
    }

    int cityIndex = 0;
    std::shared_ptr<const CivFortress> m_luaMap;
    CivFortressRelation relation_ = CivFortressRelation::Other;
};

// The slot numbers depend on the count: one button takes slot 1, two take 2 and 3, three take 1 to
// 3, and four take 2 to 5. Change both together.
void CivFortressWorldTile::fillButtons() {
    using enum TileButtonState;
    const bool isBeingBuilt = m_luaMap->isUnderConstruction();
    const auto addInformation = [this](int slot) {
        add(slot, "115331", ButtonEnterCity, &CivFortressWorldTile::clickInformation);
    };
    switch (relation_) {
        case CivFortressRelation::Own:
            setButtonCount(3);
            add(1, "102121", ButtonMass, &CivFortressWorldTile::clickCivFortressRemove);
            addInformation(2);
            if (isBeingBuilt) add(3, "104903", ButttonTreasureMapSPD, &CivFortressWorldTile::clickItemSpeed);
            else addStation(3);
            break;
        case CivFortressRelation::Ally:
            setButtonCount(2);
            addInformation(2);
            addStation(3);
            break;
        case CivFortressRelation::Other:
            setButtonCount(isBeingBuilt ? 1 : 4);
            // An unfinished fortress can't be attacked yet, so a stranger can just look at it.
            if (isBeingBuilt) return addInformation(1);
            addInformation(2);
            add(3, "108607", ButtonMarch, &CivFortressWorldTile::clickAttack);
            add(4, "108722", ButtonScout, &CivFortressWorldTile::clickScout);
            add(5, "108726", ButtonRally, &CivFortressWorldTile::clickRally);
            break;
    }
}

const LuaTileRows tiles{{WorldCityType::Civilization_castle, CivFortressWorldTile::create, addCivFortressUnders,
                         [](const CityInfo&) { return getLang("310000"); }}};

}  // namespace
