// One kind of soldier or trap: its attributes, how many are at home, and their dismissal.
#include <array>
#include <memory>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "SoldierInfoView_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/soldier/Dismissal.h"
#include "game/soldier/SoldierAttributes.h"
#include "game/soldier/TipsNewView.h"
#include "host/BuildingType.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// Shows the attributes of one kind and a panel for dismissing some of it, whose counting and
// asking are left to Dismissal. create stores the kind and the building, then showKind fills the
// layout and hands the panel's controls to dismissal_. Touches do the rest: m_jieguSp opens the
// panel, a touch outside m_bgColorLayerS closes it, and with the panel closed one outside
// m_touchNode leaves the view.
class SoldierInfoView : public PopupBaseView {
public:
    static std::shared_ptr<SoldierInfoView> create(const ArmyInfo& info, int buildingId);

    void onOkclick();
    void onAddClick() { dismissal_.add(1); }
    void onSubClick() { dismissal_.add(-1); }
    /// The button's tag is the attribute.
    void onInfoDetailClick(Node* sender, int event);
    void onCloseclick();

    void onEnter() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<SoldierInfoView_lua_ui> ui;

private:
    void showKind();
    void showTrapWorkshop();
    void showDismissal(bool isShown);

    ArmyInfo m_info;
    int m_buildingId = 0;
    Dismissal dismissal_;
};

namespace {

constexpr std::array kSheets = {502, 510};
// Dividing a building's id by this leaves its type: 423000001 gives 423000.
constexpr int kBuildingsOfType = 1000;

NodePtr open(const Args& args) {
    const Value info = args.value(0);
    // A text or a number is taken as the id of a kind to look up; anything else is read as the
    // kind's own data.
    return SoldierInfoView::create(info.isText() || info.isNumber() ? ArmyInfo::byId(info.text()) : ArmyInfo(info),
                                   args.integer(1));
}

const ScreenRows screens{
    {"SoldierInfoView", open, {"107001", 423000001}},
    {"SoldierInfoView.trap", open, {"107910", 416000000}},
};

}  // namespace

std::shared_ptr<SoldierInfoView> SoldierInfoView::create(const ArmyInfo& info, int buildingId) {
    auto view = std::make_shared<SoldierInfoView>();
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, true);
    if (!SoldierInfoView_lua_ui::create(*view)) return nullptr;
    // Both fields must be set before showKind, which reads them to fill the labels and to choose
    // the trap layout.
    view->m_info = info;
    view->m_buildingId = buildingId;
    view->showKind();
    view->setTouchEnabled(true);
    return view;
}

void SoldierInfoView::showKind() {
    for (Button* button : {ui->m_infoBtn0, ui->m_infoBtn1, ui->m_infoBtn2}) {
        const std::string icon = m_info.getAttrIcon(button->getTag());
        // An attribute without an icon hides its button, so onInfoDetailClick is not reached for
        // it.
        button->setVisible(!icon.empty());
        if (!icon.empty()) CCCommonUtilsForLua::setButtonSprite(button, icon + ".png");
    }
    ui->m_iconSp->setFrame(m_info.getBodyIcon());
    ui->m_nameTxt->setString(m_info.getName());
    showAttributes(m_info, soldierLabels(*ui));
    ui->m_countTxt->setString(getLang("104907", ""));

    const std::string dismiss = getLang(m_info.isArmy() ? "102135" : "102121");
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, dismiss);
    ui->m_jieguTxt->setString(dismiss);
    // The callback reads m_info anew at each call. It may hold the view's pointer because
    // dismissal_ is a member and ends with the view.
    dismissal_.start({ui->m_sliderContainer, ui->m_editBoxNode, ui->m_okBtn, ui->m_countNum},
                     [this] { return m_info; });
    showDismissal(false);
    // Comes last because it rearranges and hides rows that the steps above have filled.
    if (m_buildingId / kBuildingsOfType == FUN_BUILD_FORT) showTrapWorkshop();
}

void SoldierInfoView::showTrapWorkshop() {
    constexpr float kLower = 20;
    constexpr int kFirstFire = 2, kLastFire = 6;
    ui->m_iconSp->setPositionY(ui->m_iconSp->getPositionY() - kLower);
    for (int fire = kFirstFire; fire <= kLastFire; ++fire) {
        ui->m_icon->addChild(ParticleController::createParticle("WeaponsFire_Wood_" + std::to_string(fire)));
    }
    // Range and power move to the places of defence and life, which are hidden just below; without
    // this the remaining rows would have gaps.
    ui->m_rangeNode->setPosition(ui->m_defenseNode->getPosition());
    ui->m_fightNode->setPosition(ui->m_lifeNode->getPosition());
    for (Node* row : {ui->m_defenseNode, ui->m_lifeNode, ui->m_speedNode, ui->m_weightNode, ui->m_upkeepNode}) {
        row->setVisible(false);
    }
}

void SoldierInfoView::onEnter() {
    CCSafeNotificationCenter::observe(this, ARMY_NUM_CHANGE, [this] { dismissal_.follow(); });
}

void SoldierInfoView::onCleanup() {
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, false);
}

void SoldierInfoView::showDismissal(bool isShown) {
    ui->m_jieguNode->setVisible(isShown);
    // The attribute buttons rest while the panel is open, so that a tap meant for the panel cannot
    // open a tip.
    for (Button* button : {ui->m_infoBtn0, ui->m_infoBtn1, ui->m_infoBtn2}) button->setEnabled(!isShown);
}

void SoldierInfoView::onOkclick() {
    dismissal_.ask(this);
    // The panel closes whatever comes of the question.
    showDismissal(false);
}

void SoldierInfoView::onInfoDetailClick(Node* sender, int) {
    const ArmyInfo::Attribute attribute = m_info.getAttrDesc(sender->getTag());
    PopupViewController::addPopupView(TipsNewView::create(getLang(attribute.title), getLang(attribute.description)));
}

void SoldierInfoView::onCloseclick() { PopupViewController::goBackPopupView(); }

bool SoldierInfoView::onTouchBegan(float x, float y) {
    if (ui->m_jieguNode->isVisible() && !isTouchInside(ui->m_bgColorLayerS, x, y)) {
        // The tap that closes the keyboard leaves the panel open.
        return !std::exchange(dismissal_.m_editOpen, false);
    }
    // Only touches that onTouchEnded acts on are claimed. Others inside the window just end the
    // editing state.
    if (isTouchInside(ui->m_jieguSp, x, y) || !isTouchInside(ui->m_touchNode, x, y)) return true;
    dismissal_.m_editOpen = false;
    return false;
}

void SoldierInfoView::onTouchEnded(float x, float y) {
    // Tested first, so a tap outside both the panel and the window closes only the panel; a second
    // one is needed to leave the view.
    if (ui->m_jieguNode->isVisible() && !isTouchInside(ui->m_bgColorLayerS, x, y)) {
        showDismissal(false);
    } else if (isTouchInside(ui->m_jieguSp, x, y)) {
        showDismissal(true);
    } else if (!isTouchInside(ui->m_touchNode, x, y)) {
        onCloseclick();
    }
}
