// The miracle of a kingdom: its defence, what it grants, and who guards it.
#include <algorithm>
#include <array>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "MiracleInfoDetailView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/KingdomMiracle/Miracle.h"
#include "game/KingdomMiracle/MiracleNotifications.h"
#include "game/utility/GarrisonList.h"
#include "game/utility/HeroPictures.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"

namespace {

using enum KingdomMiracleState;

// Carries the view's state, owner and world along with the troops, because a cell has no access to
// the view. They are copies from the moment the list was filled.
struct MiracleRow : GarrisonRow {
    KingdomMiracleState state = Initing;
    int owner = 0;
    int worldId = 0;
};

// One line of the garrison list. The base class fills it and calls back for the status and the
// arrival, which are worded here for a miracle.
class MiracleDetailCell : public GarrisonCell {
public:
    static std::shared_ptr<MiracleDetailCell> create() { return make<MiracleDetailCell>(); }
    void refreshCell(const MiracleRow& row) {
        row_ = row;
        const auto& troops = row.troops;
        // The name is followed by the kingdom, as in "Name(#12)"; a row without troops gets an
        // empty name.
        fill(row, troops ? troops->name + "(#" + std::to_string(troops->serverId) + ")" : "", "165062");
    }

private:
    void sendHome(const std::string& march) const override { KingdomMiracleManager::retreatMiracleMember(march); }
    // Needs a row with troops. While time is left it shows two lines, who is coming and for how
    // long; after that, what the troops do there. The colour goes by the player's own kingdom, not
    // by who owns the miracle.
    void showStatus(double secondsLeft) override {
        constexpr Color3 kFriend{0, 215, 0}, kFoe{215, 0, 0};
        const bool isFriend = row_.troops->serverId == GlobalData::playerInfo().crossFightSrcServerId();
        ui->m_statusTxt->setColor(isFriend ? kFriend : kFoe);
        ui->m_statusTxt->setString(secondsLeft > 0 ? getLang(isFriend ? "165276" : "165277") + "\n" +
                                                         getLang("165278", format_time(secondsLeft))
                                                   : whatTheyDo());
    }
    // Asks for the garrison anew; the answer reaches the view through kMiracleData.
    void onArrived() override { KingdomMiracleManager::getMiracleDetail(row_.worldId); }

    std::string whatTheyDo() const {
        // A defender belongs to the miracle's owner, whether or not that is the player's kingdom.
        // Troops of the same kingdom can thus be friends in colour and attackers in text.
        const bool isDefender = row_.troops->serverId == row_.owner;
        switch (row_.state) {
            case Fixing:
            case Destroying: return getLang(isDefender ? "165044" : "165043");
            case Defending: return getLang(isDefender ? "165279" : "165043");
            default: return {};
        }
    }

    MiracleRow row_;
};

class MiracleDetailView : public GarrisonView {
public:
    MiracleDetailView() : GarrisonView(kMiracleCellTouched) {}
    static std::shared_ptr<MiracleDetailView> create(int cityIndex);
    void onEnter() override;

    void onTipBtnClick() { LuaController::showFAQ("45252"); }
    void onClickChangeName();

    std::shared_ptr<MiracleInfoDetailView_ui> ui;

private:
    // The owner's number follows the name, as in "Name(12)", so miracleOwner must be set before
    // this is called.
    void showName(const std::string& name) const {
        ui->m_statLabel->setString(name + "(" + std::to_string(miracleOwner) + ")");
    }
    /// The defence and the state, each second.
    void tick();
    void onGetData(const Dictionary& reply);
    void showRows(const std::vector<GarrisonRow>& rows) override;
    // This asks by the tile's server, while create asks by the miracle's world; onGetData accepts
    // an answer to either.
    void askForGarrison() override { KingdomMiracleManager::getMiracleDetail(tileServerId()); }
    int tileServerId() const { return WorldController::getCityInfoByIndex(myCityIndex).tileServerId(); }

    // Renewed by tick and read when an answer comes, both for the rows and for whether troops may
    // march in.
    KingdomMiracleState miracleNowState = Initing;
    int miracleOwner = 0;
    int worldId = 0;
};

// Builds the view from the tile's data and asks for the garrison. Returns null when the tile has
// no data or no server, or when the layout can't be made; the layout is tried last, so it isn't
// built for nothing.
std::shared_ptr<MiracleDetailView> MiracleDetailView::create(int cityIndex) {
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    const auto miracle = Miracle::at(cityIndex);
    CCLoadSprite::loadDynamicResourceByName("UIComponent");
    HeroPictures::loadDynamicHeroResource();
    auto view = std::make_shared<MiracleDetailView>();
    if (!miracle || !tile.get("tileServerId") || !MiracleInfoDetailView_ui::create(*view, ViewType::OwnTitle))
        return nullptr;
    view->myCityIndex = cityIndex;
    view->worldId = miracle->worldId;
    view->miracleNowState = miracle->state;
    // An owner of -1 isn't told, and the tile's own server takes its place.
    view->miracleOwner = miracle->owner < 0 ? tile.tileServerId() : miracle->owner;
    view->ui->m_titleTxt->setString(getLang("165009"));
    // Tests the owner from the data, not the one filled in above. A name that is present but empty
    // shows the general one.
    if (miracle->owner >= 0 && tile.getLuaMap().has("name")) view->showName(miracle->shownName());
    const PlayerInfo player = GlobalData::playerInfo();
    // Only a king may rename, and only the miracle that his own kingdom owns.
    view->ui->btn_changeName->setVisible(player.isKing() && view->miracleOwner == player.homeServerId());
    // The answer is heard only after onEnter has set up its observer.
    KingdomMiracleManager::getMiracleDetail(view->worldId);
    return view;
}

void MiracleDetailView::onEnter() {
    GarrisonView::onEnter();
    scheduleInScene([this](float) { tick(); }, 1);
    // The new name is taken from the reply, without waiting for the tile's data to change. A reply
    // without a name leaves the old one in place.
    CCSafeNotificationCenter::observe(this, MSG_NICKNAME_CHANGED, [this](const Value& reply) {
        const std::string name = reply.dictionary().text("nickName");
        if (!name.empty()) showName(name);
    });
    CCSafeNotificationCenter::observe(this, kMiracleData, [this](const Value& reply) {
        if (reply.isDictionary()) onGetData(reply.dictionary());
    });
}

// Reads the tile anew, so a change of state told by the server shows within a second. The state is
// stored before the early returns, as onGetData needs it even when there is nothing to draw.
void MiracleDetailView::tick() {
    const Dictionary data = WorldController::getCityInfoByIndex(myCityIndex).getLuaMap();
    if (!data.has("state")) return;
    const Miracle miracle(data);
    miracleNowState = miracle.state;
    if (miracle.state == Creating || miracle.state == Initing) return;
    // Hidden first, so that it stays hidden if the data turns out to be incomplete.
    ui->node_stateLabel->setVisible(false);
    const auto isTold = [&](const char* key) { return data.has(key); };
    if (!std::ranges::all_of(std::array{"starttime", "updatetime", "maxdef", "curdef", "speed"}, isTold)) return;

    const double now = getTimeStamp(), left = miracle.defence.end - now;
    // A defending miracle has no change under way to count down, but its defence is still written
    // below.
    ui->node_stateLabel->setVisible(miracle.state != Defending);
    ui->m_troopLabel1->setString(getLang(miracle.state == Fixing       ? "165044"
                                         : miracle.state == Destroying ? "165043"
                                                                       : "165081"));
    // Once the time has run out the last text stays until a new report comes.
    if (left > 0) ui->m_troopLabel2->setString(format_time(left));
    // Rounded down, so a defence of 399.8 out of 1000 reads "399/1000" and the full number appears
    // only when it is reached.
    const double value = std::floor(std::max(0.0, miracle.defence.at(now)));
    ui->m_defLabel2->setString(CC_ITOA(value) + "/" + CC_ITOA(miracle.defence.most));
}

// Takes in one garrison answer: first the troop count, then the buff, then what the player may see
// and do, and last the list itself.
void MiracleDetailView::onGetData(const Dictionary& reply) {
    // A late answer may be about another miracle.
    const int asked = reply.dictionary("infoDic").integer("worldid", worldId);
    // Either number may come back, depending on which of the two was asked with. An answer that
    // names no world is taken as being about this one.
    if (asked != worldId && asked != tileServerId()) return;
    const Array army = reply.array("army");
    int sum = 0;
    for (const Dictionary& troops : army.records()) sum += troops.integer("totalTroops");
    if (reply.has("maxSoldiers")) {
        // The shown count is held at the limit: 1200 troops with a limit of 1000 read "1000/1000"
        // and leave no room, while 800 read "800/1000" and do.
        const int most = reply.integer("maxSoldiers"), filled = std::min(sum, most);
        ui->m_tipsLabel->setString(getLang("165042", CC_ITOA(filled) + "/" + CC_ITOA(most)));
        canMarchInto = filled < most;
    } else {
        ui->m_tipsLabel->setString("");
    }
    // From here on canMarchInto can only be turned off, so free room alone isn't enough.
    if (miracleNowState != Initing && miracleNowState != Creating && miracleNowState != Protecting)
        canMarchInto = false;
    const Dictionary buff = reply.dictionary("buf");
    // The text comes from the effect's own entry and takes the value as its parameter; if either
    // is absent, the label stays as it is.
    if (buff.has("effectId") && buff.has("value")) {
        ui->m_timeLabel1->setString(getLang(fieldOf(buff.text("effectId"), "desc"), buff.text("value")));
    }
    if (!GlobalData::playerInfo()) return;
    // Only players of the owning kingdom may see the army. An answer without an owner gives -1.
    isCanSeeArmy = reply.dictionary("owner").integer("serverId", -1) == GlobalData::playerInfo().homeServerId();
    if (!isCanSeeArmy) canMarchInto = false;
    // Comes last, so that both flags are settled before the garrison is taken over.
    takeGarrison(army);
}

// Adds to each row what its cell needs to word the status. The state is the one that tick or
// create stored last.
void MiracleDetailView::showRows(const std::vector<GarrisonRow>& rows) {
    std::vector<MiracleRow> shown;
    for (const GarrisonRow& row : rows) shown.push_back({row, miracleNowState, miracleOwner, worldId});
    ui->updateTableViewDataSource<MiracleDetailCell>(ui->m_infoList, shown);
}

void MiracleDetailView::onClickChangeName() {
    constexpr int kMiracle = 2;
    const auto miracle = Miracle::at(myCityIndex);
    // The tile may have told its world since the view was opened; a 0 isn't taken over, so the
    // known number stays.
    if (miracle && miracle->worldId != 0) worldId = miracle->worldId;
    // The present name is passed as it is stored, so a miracle without one hands over an empty
    // text and not the general name.
    openDialog(
        "CommonChangeNameView",
        {Dictionary{{"changeType", kMiracle}, {"target", worldId}, {"targetNowName", miracle ? miracle->name : ""}}});
}

const ScreenRows screens{{"MiracleDetailView", creates<&MiracleDetailView::create>, {4815}, Shown::Full}};

}  // namespace
