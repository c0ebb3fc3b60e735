// The player's prestige: his own civilization, and how the others think of him.
#include <string>
#include <vector>

#include "CivilizationView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "game/civilization/CivilizationCmd.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/civilization/prestige/CivilizationCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/GuideController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// The page opens with its three buttons disabled. getDataBack() takes the server's reply, stores
// the limits, fills the list and enables the buttons. While the tutorial waits for a tap, the
// buttons answer to it instead of opening their screens.
class CivilizationView : public PopupBaseView {
public:
    static std::shared_ptr<CivilizationView> create();

    void onShopButtonClick() {
        // A tap that the tutorial waited for is reported to it and opens nothing here.
        if (!tellGuide()) openFull("CivilizationShopView");
    }
    void onDonateButtonClick() {
        if (!tellGuide()) openFull("CivilizationDonateView", {}, {.needLayout = true});
    }
    void onDetailButtonClick() {
        if (!tellGuide()) openFull("CivilizationDetailView", {}, {.needLayout = true});
    }
    void onHelpButtonClick() { LuaController::showFAQ("45269"); }
    // Must match the order in getDataBack(), where the player's own card is the first row and the
    // others follow.
    Size cellSizeForTable(TableView*, int idx) { return idx == 0 ? CivilizationCell::kOwn : CivilizationCell::kOther; }

    Node* getGuideNode(std::string_view key) override;
    void onEnter() override;
    // The touch has to be claimed here, or onTouchEnded() would not be called for it.
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<CivilizationView_ui> ui;

private:
    void enableButtons(bool enabled);
    void getDataBack(const Dictionary& reply);
    /// True when the tutorial waited for this tap.
    bool tellGuide();

    // The tutorial step that waits for a tap, set by getGuideNode(); empty when there is none.
    std::string guideKey_;
};

namespace {

const ScreenRows screens{{"CivilizationView", creates<&CivilizationView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<CivilizationView> CivilizationView::create() {
    for (const int sheets : {105, 520}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    for (const char* pack : {"dragonCave", "science"}) CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<CivilizationView>();
    if (!CivilizationView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const auto& ui = *view->ui;
    CCCommonUtilsForLua::setButtonTitle(ui.m_shopButton, getLang("190368"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_donateButton, getLang("190369"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_detailButton, getLang("190366"));
    // The buttons stay off until getDataBack() has stored the values from the reply.
    view->enableButtons(false);
    ui.m_titleTxt->setString(getLang("190405"));
    std::make_shared<CivilizationCmd>()->send();
    ui.m_listTableView->setBounceable(false);
    return view;
}

void CivilizationView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // Both notifications carry the same kind of dictionary, so a change of civilization rebuilds
    // the list in the same way as the first reply.
    const auto refresh = [this](const Value& reply) { getDataBack(reply.dictionary()); };
    CCSafeNotificationCenter::observe(this, kCivilizationInfo, refresh);
    // The player may choose another civilization above this page.
    CCSafeNotificationCenter::observe(this, kCivilizationDonateInfo, refresh);
}

void CivilizationView::enableButtons(bool enabled) {
    for (Button* button : {ui->m_shopButton, ui->m_donateButton, ui->m_detailButton}) button->setEnabled(enabled);
}

void CivilizationView::getDataBack(const Dictionary& reply) {
    // A field that is absent leaves the stored limit as it was, and the score is treated alike
    // when its text is empty. A score of "0" is not empty and is stored.
    if (reply.has("civilizationValueLimit"))
        civilizations().setCivilizationValueLimit(reply.number("civilizationValueLimit"));
    if (!reply.text("civilization_score").empty())
        CivilizationController::setCivilizationScore(reply.number("civilization_score"));
    // Begins with one default card, which keeps the first row for the player's own civilization
    // even if the reply has no records.
    std::vector<CivilizationCell::Card> cards{{}};
    for (const Dictionary& record : reply.array("prestiges").records()) {
        const int type = record.integer("civilization_type");
        // Leaves out type 0, records without prestige and the player's own type, which already has
        // the first row. If his type is 2 and the reply lists 1, 2 and 3, the rows are his own, 1
        // and 3.
        if (type != 0 && record.has("civilization_prestige") && type != CivilizationController::getCivilizationType())
            cards.push_back({type, record.number("civilization_prestige")});
    }
    ui->updateTableViewDataSource<CivilizationCell>(ui->m_listTableView, std::move(cards));
    enableButtons(true);
    // Comes after the list is filled, because getGuideNode() looks for most of its nodes in the
    // first cell.
    GuideController::triggerWhenDue("3504000");
}

Node* CivilizationView::getGuideNode(std::string_view key) {
    // Only this step is remembered for a later tap. Its node depends on whether the device is a
    // tablet.
    if (key == "Civilization_guide4") {
        guideKey_ = key;
        return CCCommonUtilsForLua::isIosAndroidPad() ? ui->m_guideNode44 : ui->m_guideNode4;
    }
    // The cell may not exist yet, for instance before the reply, and then there is no node to
    // point at.
    auto* own = dynamic_cast<CivilizationCell*>(ui->m_listTableView->cellAtIndex(0));
    return own ? own->getGuideNode(key) : nullptr;
}

bool CivilizationView::tellGuide() {
    if (guideKey_.empty()) return false;
    // The key is cleared before the notification goes out. The next tap therefore opens its screen
    // as usual, and a new key that is set during the notification isn't lost.
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, std::exchange(guideKey_, {}));
    return true;
}

void CivilizationView::onTouchEnded(float x, float y) {
    // Without a waiting step a touch here does nothing. Otherwise a touch that ends inside
    // m_guideNode44 also counts as the tap, without going through a button.
    if (!guideKey_.empty() && isTouchInside(ui->m_guideNode44, x, y))
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, guideKey_);
}
