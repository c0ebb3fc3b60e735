// A fortress: its store, its countdowns, its defence and the troops in it.
#include <algorithm>
#include <cmath>
#include <set>

#include "CivFortressInfoView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/CivFortress/CivFortressInfoCell.h"
#include "game/CivFortress/CivFortressMarches.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/gameConst.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

namespace {

CivFortressController& fortresses() { return CivFortressController::getInstance(); }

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
    void take(const std::shared_ptr<const CivFortress>& fortress);
    void show();
    void showTroops();
    void showAction();
    void tick();
    void showConstruction();
    void showProduction();
    void showCollection() const;
    void askWhenOver(double left);

    bool beSelf() const { return relation_ == CivFortressRelation::Own; }
    bool beMyAli() const { return relation_ != CivFortressRelation::Other; }

    int cityIndex = 0;
    std::string m_allianceId;
    std::shared_ptr<const CivFortress> m_dataMap;
    CivFortressLevel m_fortressData{Dictionary()};
    CivFortressRelation relation_ = CivFortressRelation::Other;
    /// The owner's record has arrived; until then only what the map knows is there.
    bool hasInit = false;
    double askedAt_ = 0;
    /// What the button offers: to call his troops back, or to send some.
    bool recalls_ = false;
    std::vector<CivFortressInfoRow> m_armyData;
    /// Troops whose rows the player has opened, by their place among them.
    std::set<std::size_t> open_;
};

std::shared_ptr<CivFortressInfoView> CivFortressInfoView::create(const Dictionary& dataMap, int index) {
    const CityInfo city = WorldController::getCityInfoByIndex(index);
    const auto known = std::make_shared<CivFortress>(dataMap.empty() ? city.getLuaMap() : dataMap);
    const CivFortressLevel* level = fortresses().getCivFortressXmlData(known->level);
    auto view = std::make_shared<CivFortressInfoView>();
    if (!city || !level || !CivFortressInfoView_ui::create(*view)) return nullptr;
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
    ui->m_enterButton->setVisible(false);
    const NodePtr figure = CivFortressController::getCivFortressFigure();
    figure->setPositionY(figure->getPositionY() - kLower);
    ui->m_picNode->addChild(figure);
    for (Node* place : {ui->m_fireNode1, ui->m_fireNode2}) {
        if (const auto fire = ParticleFireAni::create()) place->addChild(fire);
    }
}

void CivFortressInfoView::onEnter() {
    const auto onTile = [this](const Value& index) {
        if (!index || index.integer() == cityIndex) ask();
    };
    CCSafeNotificationCenter::observe(this, msg_civfortress_beAttack_update, onTile);
    CCSafeNotificationCenter::observe(this, MSG_MAP_UPDATE_SINGLE, onTile);
    CCSafeNotificationCenter::observe(this, MSG_TROOPS_CHANGE, [this] { ask(); });
    ask();
    scheduleInScene([this](float) { tick(); }, 1);
}

// --- The owner's record.

void CivFortressInfoView::ask() {
    askedAt_ = Director::getInstance().now();
    fortresses().getOtherCivFortressInfo(m_dataMap->uid, tied(this, [this](const auto& fortress) { take(fortress); }));
}

void CivFortressInfoView::take(const std::shared_ptr<const CivFortress>& fortress) {
    // It has fallen, or its owner has torn it down.
    if (fortress->status == CivFortress::None || fortress->def == 0) return closeSelf();
    m_dataMap = fortress;
    relation_ = relationTo(fortress->uid, m_allianceId);
    hasInit = true;
    show();
    ui->m_listNode->setVisible(beMyAli());
    ui->m_closedNode->setVisible(!beMyAli());
    if (beMyAli()) showTroops();
}

void CivFortressInfoView::show() {
    const int most = m_fortressData.soldier_max;
    tick();
    ui->m_minuteLabel2->setString(m_dataMap->output);
    ui->m_defenseLabel2->setString(outOf(m_dataMap->def.value_or(0), m_fortressData.value_f));
    ui->m_peopleLabel2->setString(beMyAli() ? outOf(std::min(m_dataMap->ownSoldiers(), most), most)
                                            : "******/" + CC_ITOA(most));
    showAction();
}

void CivFortressInfoView::showAction() {
    recalls_ = beMyAli() && hasTroopsAt(cityIndex);
    const char* action = !beMyAli() ? "310009" : recalls_ ? "108572" : "115333";
    CCCommonUtilsForLua::setButtonTitle(ui->m_enterButton, getLang(action));
}

void CivFortressInfoView::showTroops() {
    m_armyData = {{m_dataMap}};
    for (std::size_t i = 0; i < m_dataMap->army.size(); ++i) {
        const auto toggle = [this, i] {
            if (!open_.erase(i)) open_.insert(i);
            showTroops();
        };
        m_armyData.push_back({m_dataMap, &m_dataMap->army[i], open_.contains(i), toggle});
    }
    ui->updateTableViewDataSource<CivFortressInfoCell>(ui->m_listTableView, m_armyData);
}

Size CivFortressInfoView::cellSizeForTable(TableView*, int idx) const {
    const auto row = static_cast<std::size_t>(idx);
    return row < m_armyData.size() ? m_armyData[row].size() : CivFortressInfoRow().size();
}

// --- What changes with the time.

void CivFortressInfoView::tick() {
    if (!hasInit) return;
    const bool isBeingBuilt = m_dataMap->isUnderConstruction();
    ui->m_ingNode->setVisible(isBeingBuilt);
    ui->m_stateLabel->setVisible(!isBeingBuilt);
    ui->m_buttonNode2->setVisible(isBeingBuilt && beSelf());
    ui->m_enterButton->setVisible(!isBeingBuilt || !beSelf());
    // The owner has a second button beside it.
    constexpr float kBeside = 140;
    ui->m_enterButton->setPositionX(ui->m_tipsLabel->getPositionX() - (beSelf() ? kBeside : 0));
    ui->m_allLabel2->setString(outOf(m_dataMap->resourceNum, m_fortressData.storage_ceiling));
    if (isBeingBuilt) showConstruction();
    else showProduction();
    showCollection();
}

void CivFortressInfoView::showConstruction() {
    const double left = m_dataMap->buildTime - getTimeStamp();
    ui->m_ingLabel1->setString(getLang("115305"));
    ui->m_ingLabel2->setString(format_time(std::max(0.0, std::floor(left))));
    ui->m_goldNumLabel1->setString(CCCommonUtilsForLua::getGoldByTime(std::max(0.0, left)));
    ui->m_timeLabel2->setString("--");
    askWhenOver(left);
}

void CivFortressInfoView::showProduction() {
    constexpr int kSecondsInMinute = 60;
    ui->m_stateLabel->setString(getLang(m_dataMap->isGuarded ? "310011" : "310012"));
    if (m_dataMap->lastOutputTime <= 0) return;
    const double next = m_dataMap->lastOutputTime + fortresses().m_productOffTime * kSecondsInMinute;
    const double left = next - getTimeStamp();
    ui->m_timeLabel2->setString(format_time(std::max(0.0, std::floor(left))));
    askWhenOver(left);
}

/// The server may need a moment, or leave things as they are: a full store makes nothing more.
void CivFortressInfoView::askWhenOver(double left) {
    constexpr double kPause = 5;
    if (left <= 0 && Director::getInstance().now() - askedAt_ >= kPause) ask();
}

void CivFortressInfoView::showCollection() const {
    ui->m_getBaseNode->setVisible(beSelf() && !m_dataMap->isUnderConstruction());
    const double last = m_dataMap->lastSettleTime;
    const double wait = last > 0 ? last + fortresses().m_productRewardTime - getTimeStamp() : 0;
    ui->m_getTimeLabel->setVisible(wait > 0);
    ui->m_getTimeLabel->setString(format_time(std::max(0.0, std::floor(wait))));
    ui->m_getBtn->setEnabled(wait <= 0 && m_dataMap->resourceNum > 0);
}

// --- Buttons.

void CivFortressInfoView::onGetButtonClick() {
    fortresses().settleCivFortress([view = weak_from_this()](int gainCount) {
        const Dictionary item{{"id", fortresses().m_productId}, {"num", std::to_string(gainCount)}};
        PortActController::flyReward(Array{Dictionary{{"type", "7"}, {"value", item}}}, false);
        if (const auto open = view.lock()) std::static_pointer_cast<CivFortressInfoView>(open)->tick();
    });
}

void CivFortressInfoView::onUpButtonClick() {
    const auto left = [] {
        const auto own = fortresses().getCivFortressInfo();
        return own && own->isUnderConstruction() ? own->buildTime - getTimeStamp() : 0;
    };
    if (left() <= 0) return;
    if (GlobalDataCtr::getPlayerGold() < CCCommonUtilsForLua::getGoldByTime(left())) {
        CCCommonUtilsForLua::flyHint(getLang("104912"));
        return;
    }
    YesNoDialog::show(getLang("150657"), [view = weak_from_this(), left] {
        if (left() <= 0) return;
        fortresses().speedUpCivFortress(true);
        if (const auto open = view.lock()) std::static_pointer_cast<CivFortressInfoView>(open)->closeSelf();
    });
}

void CivFortressInfoView::onCancelButtonClick() {
    YesNoDialog::show(getLang("310040"), [view = weak_from_this()] {
        // Meanwhile it may have been finished: nobody asked whether that is to be torn down.
        const auto own = fortresses().getCivFortressInfo();
        if (!own || !own->isUnderConstruction() || own->buildTime <= getTimeStamp()) return;
        fortresses().removeCivFortress();
        if (const auto open = view.lock()) std::static_pointer_cast<CivFortressInfoView>(open)->closeSelf();
    });
}

void CivFortressInfoView::onEnterButtonClick() {
    if (!beMyAli()) {
        attackFortress(*m_dataMap, cityIndex);
        return;
    }
    // His troops have come or gone since: first the button says so.
    if (recalls_ != hasTroopsAt(cityIndex)) return showAction();
    Dictionary march;
    switch (recallTroops(cityIndex, march)) {
        case Recall::Nobody: stationTroops(*m_dataMap, relation_, cityIndex); break;
        case Recall::AtOnce: closeSelf(); break;
        case Recall::ByItem:
            if (CCCommonUtilsForLua::isTestPlatformAndServer("use_tool_ui"))
                openFull("UseToolView", {USE_TOOL_MARCH_CANCEL, march, "104039"});
            else
                LuaController::openPopViewInLua(
                    {{"name", "UseToolView"}, {"type", USE_TOOL_MARCH_CANCEL}, {"dict", march}});
            break;
    }
}

const ScreenRows screens{
    {"CivFortressInfoView", creates<&CivFortressInfoView::create>, {Dictionary(), 727193}, Shown::Full}};

}  // namespace
