// A watch tower of the neutral land: who holds it, what that grants, and who guards it.

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "NeutralTowerDetailView_ui.h"
#include "engine/Label.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/NeutralLand/NeutralLandNotifications.h"
#include "game/utility/GarrisonList.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/PlayerInfo.h"
#include "host/WorldController.h"
#include "host/ZKHyperlinkText.h"

namespace {

class NeutralTowerDetailCell : public GarrisonCell {
public:
    static std::shared_ptr<NeutralTowerDetailCell> create() { return make<NeutralTowerDetailCell>(); }
    // A row without troops is filled with an empty name.
    void refreshCell(const GarrisonRow& row) { fill(row, row.troops ? row.troops->name : "", "165214"); }

private:
    void sendHome(const std::string& march) const override { KingdomMiracleManager::retreatMiracleMember(march); }
    void showStatus(double secondsLeft) override {
        // The status is cleared once no time is left, so a march that has arrived shows no
        // countdown.
        ui->m_statusTxt->setString(secondsLeft > 0 ? getLang("115131", format_time(secondsLeft)) : "");
    }
};

// Shows a tower from two sources: the tile on the map gives the name, the owner and the item, and
// the server's answer gives the garrison. GarrisonView drives the list and calls back here for the
// request and for the rows; parseInfo turns an answer into the rows and the two permissions.
class NeutralTowerDetailView : public GarrisonView {
public:
    NeutralTowerDetailView() : GarrisonView(kNeutralTowerCellTouched) {}
    static std::shared_ptr<NeutralTowerDetailView> create(int cityIndex);
    void onEnter() override {
        GarrisonView::onEnter();
        CCSafeNotificationCenter::observe(this, kNeutralTowerData,
                                          [this](const Value& reply) { parseInfo(reply.dictionary()); });
    }

    std::shared_ptr<NeutralTowerDetailView_ui> ui;

private:
    // Read from the map on each call, so it can be empty if the tile has lost its details
    // meanwhile.
    Dictionary tower() const { return WorldController::getCityInfoByIndex(myCityIndex).getLuaMap(); }
    void showHolder(const Dictionary& tower) const;
    void showEffect(const std::string& item) const;
    void parseInfo(const Dictionary& reply);
    void showRows(const std::vector<GarrisonRow>& rows) override {
        ui->updateTableViewDataSource<NeutralTowerDetailCell>(ui->m_infoList, rows);
    }
    void askForGarrison() override {
        const Dictionary data = tower();
        if (!data.empty()) NeutralLandManager::getTowerDetail(data.integer("worldid", -1), data.text("uuid"));
    }
};

std::shared_ptr<NeutralTowerDetailView> NeutralTowerDetailView::create(int cityIndex) {
    const CityInfo tile = WorldController::getCityInfoByIndex(cityIndex);
    for (const char* pack : {"UIComponent", "newHero"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<NeutralTowerDetailView>();
    // All conditions on the tile are tested before the layout is built, so a tile without a server
    // id or details costs no screen.
    if (!tile || !tile.get("tileServerId") || tile.getLuaMap().empty() ||
        !NeutralTowerDetailView_ui::create(*view, ViewType::OwnTitle))
        return nullptr;
    // Must come before askForGarrison, which finds the tower through this index.
    view->myCityIndex = cityIndex;
    view->showHolder(tile.getLuaMap());
    view->askForGarrison();
    return view;
}

void NeutralTowerDetailView::showHolder(const Dictionary& tower) const {
    const std::string name = CCCommonUtilsForLua::getNameById(tower.text("itemid"));
    ui->m_titleTxt->setString(name);
    // A tower named Keep that is held by Abc reads "Keep(Abc)", and without an owner just "Keep".
    ui->m_statLabel->setString(tower.has("owner") ? name + "(" + tower.text("owner") + ")" : name);
}

void NeutralTowerDetailView::showEffect(const std::string& item) const {
    constexpr float kWidth = 400;
    Array numbers;
    // The numbers of the effect are stored in one field and fill the places of the description in
    // their order: "5;10" gives 5 for the first and 10 for the second.
    for (const std::string& number : splitString(fieldOf(item, "base_num"), ";")) numbers.add(number);
    ui->m_buffNode->removeAllChildren();
    const NodePtr text = ZKHyperlinkText::create(
        "<s 20><c ffffffff>" + getLangWithTable(fieldOf(item, "base_desc"), numbers), kWidth, true);
    if (!text) return;
    text->setAnchorPoint(0.5F, 0.5F);
    ui->m_buffNode->addChild(text);
}

void NeutralTowerDetailView::parseInfo(const Dictionary& reply) {
    const Dictionary data = tower(), asked = reply.dictionary("infoDic");
    // The late answer about a tower that was looked at before.
    if (asked.has("uuid") && asked.text("uuid") != data.text("uuid")) return;
    // An answer without an alliance id reads as "1", which keeps it apart from a holder whose
    // alliance id is there but empty.
    const std::string item = data.text("itemid"), holders = reply.dictionary("owner").text("allianceId", "1");
    const bool isNpc = !data.text("configId").empty();
    Array army = reply.array("army");
    // The tower's own guards come as bare soldiers without a player. They are put together as one
    // garrison entry with the tower's name and icon, and with their sum: 300 and 200 make 500
    // troops.
    if (isNpc && reply.has("soldiers")) {
        int troops = 0;
        for (const Dictionary& soldiers : reply.array("soldiers").records()) troops += soldiers.integer("count");
        army = {Dictionary{{"name", CCCommonUtilsForLua::getNameById(item)},
                           {"pic", fieldOf(item, "icon")},
                           {"totalTroops", troops},
                           {"soldiers", reply["soldiers"]}}};
    }
    int sum = 0;
    for (const Dictionary& troops : army.records()) sum += troops.integer("totalTroops");
    // Full means closed: with a maximum of 500, 499 troops leave room and 500 don't. If the answer
    // gives no maximum, the earlier value stays.
    if (reply.has("maxSoldiers")) canMarchInto = sum < reply.integer("maxSoldiers");
    showEffect(item);
    ui->m_tipsLabel->setString(getLang("165214"));

    // Two players without an alliance are no allies: only his own troops make the tower his.
    const bool isAlly = !holders.empty() || !WorldController::isSelfMarchAtCityIndex(myCityIndex).empty();
    // The garrison is open to view if the tower's own guards hold it or the holder's alliance is
    // the player's. With both alliance ids empty they would match as well, which is why isAlly is
    // asked too.
    isCanSeeArmy = isNpc || (isAlly && holders == GlobalData::playerInfo().allianceId());
    // Has to follow the check of the maximum, as it overrules it: whoever can't see the army can't
    // join it, even with room left.
    if (!isCanSeeArmy) canMarchInto = false;
    // Comes last, when both permissions already hold what this answer says.
    takeGarrison(army);
}

const ScreenRows screens{{"NeutralTowerDetailView", creates<&NeutralTowerDetailView::create>, {4835}, Shown::Full}};

}  // namespace
