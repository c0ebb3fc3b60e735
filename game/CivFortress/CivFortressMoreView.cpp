// The fortress building in the city: what the fortress costs and yields, and the way to it.
#include "CivFortressMoreView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/CivFortress/CivFortressController.h"
#include "game/civilization/CivilizationController.h"
#include "host/BuildMoreInfoView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/SceneController.h"

namespace {

// Taken when the caller names no building.
constexpr int kFortressBuilding = 443000072;
// kBelowCap is for counts that may still rise, kEnough for costs that are covered.
constexpr Color3 kTooFew = colors::kRed, kEnough = colors::kGreen, kBelowCap{255, 124, 10};

// create fills in the building and the costs, which need no reply. The player's own fortress is
// asked for on entering, and showState fills in the rest when it has been told.
class CivFortressMoreView : public PopupBaseView {
public:
    /// `dict` names the building in the city: "buildingKey".
    static std::shared_ptr<CivFortressMoreView> create(const Dictionary& dict);
    void onEnter() override;
    void onPlaceButtonClick() const {
        // Before the reply it isn't known whether to place or to view, so the button does nothing.
        if (m_data) fortresses().placeOrViewCivFortrss();
    }
    void onMoreButtonClick() { PopupViewController::addPopupView(BuildMoreInfoView::create(m_buildId)); }

    std::shared_ptr<CivFortressMoreView_ui> ui;

private:
    void showBuilding(const FunBuildInfo& building) const;
    void showCosts() const;
    void showState();

    int m_buildId = 0;
    CivFortressLevel m_xmlData{Dictionary()};
    /// The player's own, once it has been told.
    std::shared_ptr<const CivFortress> m_data;
};

std::shared_ptr<CivFortressMoreView> CivFortressMoreView::create(const Dictionary& dict) {
    const int id = dict.integer("buildingKey", kFortressBuilding);
    const FunBuildInfo building = FunBuildController::getFunbuildForLua(id);
    // The costs and limits go by the building's level, not by the level of a fortress already
    // placed.
    const CivFortressLevel* level = fortresses().getCivFortressXmlData(building.level());
    auto view = std::make_shared<CivFortressMoreView>();
    if (!level || !CivFortressMoreView_ui::create(*view, ViewType::Trade)) return nullptr;
    view->m_buildId = id;
    view->m_xmlData = *level;
    view->showBuilding(building);
    view->showCosts();
    return view;
}

void CivFortressMoreView::showBuilding(const FunBuildInfo& building) const {
    ui->m_nameLabel->setString(getLang("310000"));
    // The star text needs all three: the feature is open, this building type may have stars, and
    // it has reached its highest level.
    const bool hasStars = FunBuildController::building_Miracle_open() &&
                          FunBuildController::checkOpenUpstar(building.type()) &&
                          building.level() >= building.get<int>("maxLv");
    ui->m_flagLabel->setString(getLang(building.get<std::string>(hasStars ? "starDescription" : "description")));
    // The size comes first, since the least offset is worked out from it.
    ui->m_flagScrollView->setScrollSize(ui->m_flagLabel->getContentSize());
    ui->m_flagScrollView->setContentOffset(ui->m_flagScrollView->minContainerOffset());
    ui->m_listScrollView->setScrollSize(ui->m_listScrollNode->getContentSize());
    ui->m_listScrollView->setContentOffset(ui->m_listScrollView->minContainerOffset());
    ui->m_lvLabel->setString("LV." + std::to_string(building.level()));
    ui->m_tenMinLabel->setString(getLang("310041", fortresses().m_productOffTime));
    // An output that isn't configured shows as two dashes.
    ui->m_tenNumLabel->setString(m_xmlData.day_output.empty() ? "--" : m_xmlData.day_output);
    ui->m_dayLabel->setString(getLang("310003"));
    ui->m_timeLabel->setString(getLang("310004"));
    ui->m_resLabel->setString(getLang("310005"));
    ui->m_moreLabel->setString(getLang("102105"));
    ui->m_placeLabel->setString(getLang("111525"));
}

void CivFortressMoreView::showCosts() const {
    const auto show = [](Label* label, double held, const std::string& heldText, double need) {
        label->setString(heldText + "/" + CC_ITOA(need));
        // Compared by the numbers and not by the texts; having exactly what is needed is enough,
        // so 5000 of 5000 is green and 4999 red.
        label->setColor(held < need ? kTooFew : kEnough);
    };
    const ResourceInfo resources = GlobalData::resourceInfo();
    const double score = civilizations().getCivilizationScore();
    show(ui->m_iconNumLabel1, resources.totalWood(), CC_ITOA_K(resources.totalWood()), m_xmlData.wood);
    show(ui->m_iconNumLabel2, resources.totalIron(), CC_ITOA_K(resources.totalIron()), m_xmlData.iron);
    show(ui->m_iconNumLabel3, score, CC_ITOA(score), m_xmlData.integral);
    // A level that costs no iron has no iron row.
    ui->m_resNode2->setVisible(m_xmlData.iron > 0);
}

void CivFortressMoreView::onEnter() {
    // Registered before the request below, so the answer can't come before anyone listens.
    CCSafeNotificationCenter::observe(this, CivFortressController::getInfoNotifyKey, [this] { showState(); });
    fortresses().getCivFortressInfoCmd();
    CCSafeNotificationCenter::postNotification(MSG_MAIN_SCENCE_SAVEPOS);
    // Without a current city scene the move to the building is left out, and the rest still works.
    if (const host::ImperialScene city = SceneController::currentScene()) city.onMoveToBuildAndOpen(m_buildId, 1);
}

void CivFortressMoreView::showState() {
    m_data = fortresses().getCivFortressInfo();
    if (!m_data) return;
    // A record can exist without a fortress on the map; its status then is None.
    const bool isPlaced = m_data->status != CivFortress::None;
    ui->m_placeLabel->setString(getLang(isPlaced ? "115018" : "111525"));
    ui->m_stateLabel->setString(getLang(isPlaced ? "310007" : "310006"));
    const auto show = [](Label* label, int count, int most) {
        label->setString(std::to_string(count) + "/" + std::to_string(most));
        // The other way round from the costs: reaching the limit is bad. With a limit of 3, a
        // count of 2 is orange and 3 is red.
        label->setColor(count >= most ? kTooFew : kBelowCap);
    };
    show(ui->m_dayNumLabel, m_data->beRobNum, m_xmlData.plunder_number);
    show(ui->m_timeNumLabel, m_data->robCount, m_xmlData.plunder_times);
}

// An empty dictionary is enough, as create then takes kFortressBuilding.
const ScreenRows screens{{"CivFortressMoreView", creates<&CivFortressMoreView::create>, {Dictionary()}, Shown::Full}};

}  // namespace
