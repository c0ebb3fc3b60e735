// A fortress: its store, its countdowns, its defence and the troops in it.
#include <algorithm>
#include <optional>

#include "CivFortressInfoView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/CivFortress/CivFortressInfoCell.h"
#include "game/CivFortress/CivFortressMarches.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/gameConst.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

// The screen is built from what the map knows, then asks for the owner's record on entering. take
// installs that record and works out the relation, which decides the buttons and the troop list.
// From then on a tick each second redraws the countdowns, and one that has run out asks again.
class CivFortressInfoView : public PopupBaseView {
public:
    /// `dataMap` is what the map knows of the fortress.
    static std::shared_ptr<CivFortressInfoView> create(const Dictionary& dataMap, int index);
    void onEnter() override;
    Size cellSizeForTable(TableView*, int idx) const;

    void onGetButtonClick();
    void onUpButtonClick();
    void onEnterButtonClick();
    void onCancelButtonClick();

    std::shared_ptr<CivFortressInfoView_ui> ui;

private:
    void showTexts(const std::string& owner);
    void ask();
    void take(const std::shared_ptr<CivFortress>& fortress);
    void show();
    void showButtons();
    void showTroops();
    void tick();
    void showConstruction();
    void showProduction();
    void showStore(int stored) const;
    void showCollection() const;

    bool beSelf() const { return relation_ == CivFortressRelation::Own; }
    bool beMyAli() const { return relation_ != CivFortressRelation::Other; }

    int cityIndex = 0;
    std::string m_allianceId;
    // The map's record at first, then the newest one from the server. Const here, yet for the
    // player's own fortress the controller holds the same object and can change it.
    std::shared_ptr<const CivFortress> m_dataMap;
    CivFortressLevel m_fortressData{Dictionary()};
    // Stays Other until the owner's record has come, whoever the owner is.
    CivFortressRelation relation_ = CivFortressRelation::Other;
    /// The owner's record has arrived, and no newer one is on its way.
    bool hasInit = false;
    /// What it costs to end the construction now, once that is known.
    std::optional<int> needGold;
    // Row 0 is the sum. The others point into the record's army, and each also shares the record,
    // so the pointers hold after m_dataMap moves on to a newer one.
    std::vector<CivFortressInfoRow> m_armyData;
};

std::shared_ptr<CivFortressInfoView> CivFortressInfoView::create(const Dictionary& dataMap, int index) {
    const CityInfo city = WorldController::getCityInfoByIndex(index);
    // An empty dataMap means the caller has only the tile index, and the record comes from the
    // tile.
    const auto known = std::make_shared<CivFortress>(dataMap.empty() ? city.getLuaMap() : dataMap);
    const CivFortressLevel* level = fortresses().getCivFortressXmlData(known->level);
    auto view = std::make_shared<CivFortressInfoView>();
    if (!WorldMapView::instance() || !city || !level || !CivFortressInfoView_ui::create(*view)) return nullptr;
    view->cityIndex = index;
    view->m_allianceId = city.allianceId();
    view->m_dataMap = known;
    view->m_fortressData = *level;
    view->showTexts(city.playerName());
    return view;
}

void CivFortressInfoView::showTexts(const std::string& owner) {
    constexpr float kLower = 100;
    setTitleName(getLang("310033", owner));
    ui->m_minuteLabel1->setString(getLang("310002", fortresses().m_productOffTime));
    ui->m_levelLabel->setString("Lv." + std::to_string(m_fortressData.level));
    // Hidden until show: relation_ is still Other, and a tap would be handled as an attack, even
    // on the player's own fortress.
    ui->m_enterButton->setVisible(false);
    const NodePtr figure = CivFortressController::getCivFortressFigure().first;
    figure->setPositionY(figure->getPositionY() - kLower);
    ui->m_picNode->addChild(figure);
    for (Node* place : {ui->m_fireNode1, ui->m_fireNode2}) {
        if (const auto fire = ParticleFireAni::create()) place->addChild(fire);
    }
}

void CivFortressInfoView::onEnter() {
    ask();
    scheduleInScene([this](float) { tick(); }, 1);
}

void CivFortressInfoView::ask() {
    // Stops tick until the reply, so a countdown that has run out asks once and not every second.
    hasInit = false;
    fortresses().getOtherCivFortressInfo(m_dataMap->uid, tied(this, [this](const auto& fortress) { take(fortress); }));
}

void CivFortressInfoView::take(const std::shared_ptr<CivFortress>& fortress) {
    m_dataMap = fortress;
    relation_ = relationTo(fortress->uid, m_allianceId);
    // From here the controller and this screen share one record, so what collecting changes in it
    // shows here as well.
    if (beSelf()) fortresses().setCivFortressInfo(fortress);
    // Must precede show, whose tick does nothing while this is false.
    hasInit = true;
    show();
    ui->m_listNode->setVisible(beMyAli());
    if (beMyAli()) showTroops();
}

void CivFortressInfoView::show() {
    const int most = m_fortressData.soldier_max;
    tick();
    ui->m_minuteLabel2->setString(m_dataMap->output);
    ui->m_defenseLabel2->setString(outOf(m_dataMap->def.value_or(0), m_fortressData.value_f));
    // Own soldiers above the limit are written as the limit: 3500 with room for 3000 gives 3000 of
    // 3000. Strangers see asterisks in place of the number.
    ui->m_peopleLabel2->setString(beMyAli() ? outOf(std::min(m_dataMap->ownSoldiers(), most), most)
                                            : "******/" + CC_ITOA(most));
    showStore(m_dataMap->resourceNum);
    showButtons();
}

void CivFortressInfoView::showStore(int stored) const {
    ui->m_allLabel2->setString(outOf(stored, m_fortressData.storage_ceiling));
}

void CivFortressInfoView::showButtons() {
    const bool isHisSite = beSelf() && m_dataMap->isUnderConstruction();
    ui->m_buttonNode2->setVisible(isHisSite);
    ui->m_enterButton->setVisible(!isHisSite);
    const char* action = !beMyAli() ? "310009" : hasTroopsAt(cityIndex) ? "108572" : "115333";
    CCCommonUtilsForLua::setButtonTitle(ui->m_enterButton, getLang(action));
    // The owner has a second button beside it.
    constexpr float kBeside = 140;
    // Measured from the label and not from the button itself, so calling this again doesn't push
    // the button further left.
    ui->m_enterButton->setPositionX(ui->m_tipsLabel->getPositionX() - (beSelf() ? kBeside : 0));
}

/// The sum, and a closed row for each player's troops.
void CivFortressInfoView::showTroops() {
    const auto list = [this] { ui->updateTableViewDataSource<CivFortressInfoCell>(ui->m_listTableView, m_armyData); };
    m_armyData = {{m_dataMap}};
    for (const StationedTroops& troops : m_dataMap->army) {
        // Before the push the size is the index of the row to come: 1 for the first troops, after
        // the sum. The index is kept rather than a pointer, since m_armyData can move its rows as
        // it grows.
        const auto toggle = [this, list, row = m_armyData.size()] {
            m_armyData[row].isOpen = !m_armyData[row].isOpen;
            list();
        };
        m_armyData.push_back({m_dataMap, &troops, false, toggle});
    }
    list();
}

Size CivFortressInfoView::cellSizeForTable(TableView*, int idx) const { return m_armyData[idx].size(); }

void CivFortressInfoView::tick() {
    if (!hasInit) return;
    const bool isBeingBuilt = m_dataMap->isUnderConstruction();
    ui->m_ingNode->setVisible(isBeingBuilt);
    ui->m_stateLabel->setVisible(!isBeingBuilt);
    if (isBeingBuilt) showConstruction();
    else showProduction();
    showCollection();
}

void CivFortressInfoView::showConstruction() {
    const double left = m_dataMap->buildTime - getTimeStamp();
    ui->m_ingLabel1->setString(getLang("115305"));
    if (left <= 0) return ask();
    needGold = CCCommonUtilsForLua::getGoldByTime(left);
    ui->m_ingLabel2->setString(format_time(left));
    ui->m_goldNumLabel1->setString(*needGold);
}

void CivFortressInfoView::showProduction() {
    constexpr int kSecondsInMinute = 60;
    ui->m_stateLabel->setString(getLang(m_dataMap->isGuarded ? "310011" : "310012"));
    if (m_dataMap->lastOutputTime <= 0) return;
    // Minutes become seconds: a last production at 1000 with 10 minutes between two gives 1600, so
    // at 1500 there are 100 left.
    const double next = m_dataMap->lastOutputTime + fortresses().m_productOffTime * kSecondsInMinute;
    const double left = next - getTimeStamp();
    if (left <= 0) return ask();
    ui->m_timeLabel2->setString(format_time(left));
}

void CivFortressInfoView::showCollection() const {
    ui->m_getBaseNode->setVisible(beSelf() && !m_dataMap->isUnderConstruction());
    const double last = m_dataMap->lastSettleTime;
    // No former collection means no wait. With one at 1000 and 3600 seconds between, at 4000 there
    // are 600 to go and the button stays off; from 4600 on it needs only something in the store.
    const double wait = last > 0 ? last + fortresses().m_productRewardTime - getTimeStamp() : 0;
    ui->m_getTimeLabel->setVisible(wait > 0);
    ui->m_getTimeLabel->setString(format_time(wait));
    ui->m_getBtn->setEnabled(wait <= 0 && m_dataMap->resourceNum > 0);
}

void CivFortressInfoView::onGetButtonClick() {
    ui->m_getBtn->setEnabled(false);
    // The reward flies even when the screen has been closed meanwhile; only the labels need it
    // open, hence the weak pointer.
    fortresses().settleCivFortress([view = weak_from_this()](int gainCount) {
        const Dictionary item{{"id", fortresses().m_productId}, {"num", std::to_string(gainCount)}};
        PortActController::flyReward(Array{Dictionary{{"type", "7"}, {"value", item}}}, false);
        const auto open = std::static_pointer_cast<CivFortressInfoView>(view.lock());
        if (!open) return;
        open->showStore(0);
        open->showCollection();
    });
}

void CivFortressInfoView::onUpButtonClick() {
    // Empty until showConstruction has worked out a price, so no question is put without one.
    if (!needGold) return;
    if (GlobalData::playerInfo().gold() < *needGold) return CCCommonUtilsForLua::flyHint(getLang("104912"));
    YesNoDialog::show(getLang("150657"), tied(this, [this] {
                          fortresses().speedUpCivFortress(true);
                          closeSelf();
                      }));
}

void CivFortressInfoView::onCancelButtonClick() {
    YesNoDialog::show(getLang("310040"), tied(this, [this] {
                          fortresses().removeCivFortress();
                          closeSelf();
                      }));
}

// A stranger's fortress is attacked. At one's own or an ally's, recallTroops first tries to call
// back the player's troops, and only when there are none are new ones chosen.
void CivFortressInfoView::onEnterButtonClick() {
    if (!beMyAli()) {
        attackFortress(*m_dataMap, cityIndex);
        return;
    }
    Dictionary march;
    switch (recallTroops(cityIndex, march)) {
        case Recall::Nobody: openStationing(relation_, cityIndex); break;
        case Recall::AtOnce: closeSelf(); break;
        // Troops on their way need an item, so the dialog gets march with their marchId, and this
        // screen stays open.
        case Recall::ByItem:
            if (CCCommonUtilsForLua::isTestPlatformAndServer("use_tool_ui"))
                openFull("UseToolView", {USE_TOOL_MARCH_CANCEL, march, "104039"});
            else
                LuaController::openPopViewInLua(
                    {{"name", "UseToolView"}, {"type", USE_TOOL_MARCH_CANCEL}, {"dict", march}});
            break;
    }
}

// The tile on the map opens this by name and passes the record and the tile index, in the order
// create takes them.
const ScreenRows screens{
    {"CivFortressInfoView", creates<&CivFortressInfoView::create>, {Dictionary(), 727193}, Shown::Full}};

}  // namespace
