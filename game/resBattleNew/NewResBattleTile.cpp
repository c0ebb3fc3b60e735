// What can be done at a tile of the resource battle.
#include "CommonLib/Format.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/WorldMapView/WorldGuideType.h"
#include "game/command/WorldRequests.h"
#include "game/resBattleNew/NewResBattleData.h"
#include "game/resBattleNew/NewResBattleTiles.h"
#include "game/resBattleNew/ResBattle.h"
#include "game/utility/EndOfPeace.h"
#include "game/utility/NeutralTilePopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/RewardData.h"
#include "host/WorldMapView.h"

namespace {

using enum TileButtonState;

// Popup of one tile. initView sets it up and asks for the tile's details; the answer comes later,
// through the observer set in onEnter. The click handlers work from cityIndex, and only
// clickProfile needs the uid from that answer.
class NewResBattleTile : public NeutralTilePopup {
public:
    bool initView(int index);
    void onEnter() override;

private:
    void refreshView() override;
    void announce() const;
    void takeDetail(const Dictionary& detail);

    void clickInformation();
    void clickGoHome();
    void clickMarch();
    void clickOccupy();
    void clickProfile();
    void clickNotice();

    // Empty until takeDetail accepts an answer, so an empty uid can mean that the request is still
    // on its way.
    std::string m_playerUid;
};

bool NewResBattleTile::initView(int index) {
    cityIndex = index;
    setCityIndex(index);
    if (!initTile(true) || !ResBattleTile(index).isThere) return false;
    // The alert is shared by all marches, so one left by an earlier popup is cleared; a deploy
    // opened from here then carries only what clickMarch or clickOccupy sets.
    MarchInfo::setAlert(MarchInfo::Alert::None);
    CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE_SINGLE, index);
    addToParent();
    std::make_shared<WorldDetailCommand>(cityIndex, getCityInfo().tileServerId())->send();
    announce();
    refreshView();
    return true;
}

void NewResBattleTile::onEnter() {
    CCSafeNotificationCenter::observe(this, GET_WORLD_DETAIL_CMD_BACK,
                                      [this](const Value& detail) { takeDetail(detail.dictionary()); });
}

/// The answer for the tile that was open before may come late.
void NewResBattleTile::takeDetail(const Dictionary& detail) {
    // An answer that names no point is accepted unchecked; only one whose point differs from
    // cityIndex is dropped.
    const Dictionary asked = detail.dictionary("infoDic");
    if (detail.empty() || (asked.has("point") && asked.integer("point") != cityIndex)) return;
    m_playerUid = detail.text("uid");
}

void NewResBattleTile::announce() const {
    if (ResBattleTile::occupant(cityIndex)) return;
    const ResBattle battle = ResBattle::current();
    const int state = battle.state();
    const std::string left = format_time(battle ? battle.secondsLeft() : 0);
    if (state == ResBattle::Collecting && !ResBattleTile(cityIndex).hasResources)
        CCCommonUtilsForLua::flyHint(getLang("149647"));
    if (state == ResBattle::Preparing) CCCommonUtilsForLua::flyHint(getLang("149645", left));
    if (state == ResBattle::NotStarted) CCCommonUtilsForLua::flyHint(getLang("149644", left));
}

// The first match decides the buttons. The holder comes before the state of the battle, so a held
// tile offers the same buttons in every state. Two buttons take places 2 and 3, three take 1 to 3,
// and a single one takes place 1.
void NewResBattleTile::refreshView() {
    const ResBattleTile tile(cityIndex);
    if (const std::string reward = tile.rewardId(); !reward.empty()) GlobalData::checkAndRequestRewardData(reward);
    const auto addDetails = [this] { add(2, "115331", ButtonInformation, &NewResBattleTile::clickInformation); };
    const MarchInfo occupant = ResBattleTile::occupant(cityIndex);
    const int state = ResBattle::current().state();
    if (occupant && occupant.ownerType() == PlayerSelf) {
        setButtonCount(2);
        addDetails();
        add(3, "108725", ButtonGoHome, &NewResBattleTile::clickGoHome);
    } else if (occupant && occupant.ownerType() == PlayerOther) {
        setButtonCount(3);
        add(1, "108721", ButtonProfile, &NewResBattleTile::clickProfile);
        addDetails();
        add(3, "108723", ButtonMarch, &NewResBattleTile::clickMarch);
    } else if (occupant) {
        setButtonCount(2);
        addDetails();
        add(3, "108721", ButtonProfile, &NewResBattleTile::clickProfile);
    } else if (state == ResBattle::Collecting && tile.hasResources) {
        setButtonCount(2);
        add(2, "108730", ButtonInformation, &NewResBattleTile::clickNotice);
        add(3, "108720", ButtonOccupy, &NewResBattleTile::clickOccupy);
    } else if (state >= ResBattle::NotStarted && state <= ResBattle::Collecting) {
        // A free tile without resources while collecting, or any free tile before that. With state
        // 1 and resources, the test above fails, 0 <= 1 <= 2 holds, and only the notice is
        // offered.
        setButtonCount(1);
        add(1, "108730", ButtonInformation, &NewResBattleTile::clickNotice);
    }
}

void NewResBattleTile::clickInformation() {
    openDialog("NewResBattlePopupView", {cityIndex});
    closeThis();
}

void NewResBattleTile::clickGoHome() {
    const std::string march = WorldController::getMyMarchUuidAtIndex(cityIndex);
    if (WorldMapView::instance()) WorldMapView::afterMarchCancel({{"marchId", march}});
    closeThis();
}

void NewResBattleTile::clickMarch() {
    // The popup closes right after this call, so the callback holds a copy of the index and not
    // the popup. The attack alert is set inside it and thus stays unset until the callback runs.
    afterWarning([index = cityIndex] {
        MarchInfo::setAlert(MarchInfo::Alert::Attack);
        WorldController::openMarchDeploy(index);
    });
    closeThis();
}

void NewResBattleTile::clickOccupy() {
    const int least = NewResBattleData::getInstance().minLv;
    closeThis();
    const bool isSent = !WorldController::getMyMarchUuidToIndex(cityIndex).empty() ||
                        !WorldController::getMyMarchUuidAtIndex(cityIndex).empty();
    if (isSent) return CCCommonUtilsForLua::flyText(getLang("153017"));
    // The least level itself is enough: with minLv 10, level 9 is refused and level 10 goes on.
    if (FunBuildController::getMainCityLv() < least) return CCCommonUtilsForLua::flyText(getLang("153016", least));
    // Another march on its way doesn't stop the player; it only changes the alert, and the deploy
    // opens all the same.
    if (ResBattleTile::isAimedAt(cityIndex)) MarchInfo::setAlert(MarchInfo::Alert::OthersOnTheirWay);
    WorldController::openMarchDeploy(cityIndex);
}

void NewResBattleTile::clickProfile() {
    // While the answer is awaited the popup stays open, so that a later tap can use the uid.
    if (m_playerUid.empty() && isRequested("world.get.detail")) return tellAnswerAwaited();
    closeThis();
    LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", m_playerUid}});
}

void NewResBattleTile::clickNotice() {
    closeThis();
    openDialog("TipsWithPicView", {static_cast<int>(WorldGuideType::NewResBattle)});
}

const LuaTileRows tiles{{WorldCityType::NewResourceBattleTile, createNewResBattleTile, addNewResBattleUnders,
                         [](const CityInfo& tile) { return ResBattleTile(tile.cityIndex()).name(); }}};

}  // namespace

NodePtr createNewResBattleTile(int cityIndex) {
    const auto tile = std::make_shared<NewResBattleTile>();
    // A tile that initView refuses is dropped here, before it was added to the map or its details
    // were asked for.
    return tile->initView(cityIndex) ? tile : nullptr;
}
