// An alliance as strangers see it: who they are, whom they take, and the way in.
#include <string>

#include "CheckAllianceInfoView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/alliance/AllianceFlag.h"
#include "game/alliance/AllianceWelcome.h"
#include "game/command/AllianceRequests.h"
#include "host/AllianceManager.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

// Shows a copy of the alliance that it is given. The description is drawn once by
// updateAllianceInfo, while showWayIn picks the button again each second and after every reply.
// The replies hold the view only weakly, so it may be closed while a request is under way.
class CheckAllianceInfoView : public PopupBaseView {
public:
    static std::shared_ptr<CheckAllianceInfoView> create(const AllianceInfo& alliance);

    void onApplyClick();
    void onRevokeClick();
    void onEnter() override;

    std::shared_ptr<CheckAllianceInfoView_ui> ui;

private:
    void updateAllianceInfo();
    void showWayIn();

    AllianceInfo alliance_;
};

namespace {

const ScreenRows screens{
    {"CheckAllianceInfoView",
     creates<&CheckAllianceInfoView::create>,
     {Dictionary{{"uid", "a1"},
                 {"name", "Emberguard"},
                 {"shortName", "EMB"},
                 {"leader", "Ysolde"},
                 {"currentNum", 41},
                 {"maxNum", 60},
                 {"totalForce", 48210000},
                 {"language", "115601"},
                 {"recruit", 0},
                 {"castleRestriction", 12},
                 {"intro", "We keep the fire burning."},
                 {"getAllianceIcon", "flag_blue.png"}}},
     Shown::Full},
};

// A limit of zero or less counts as none and is left out. Two spaces part the texts only if both
// limits exist; without limits the result is empty.
std::string restrictionsOf(const AllianceInfo& alliance) {
    std::string text;
    if (alliance.castleRestriction() > 0) text = getLang("alliance_from_castle", alliance.castleRestriction());
    if (alliance.powerRestriction() <= 0) return text;
    return text + (text.empty() ? "" : "  ") + getLang("alliance_from_power", CC_CMDITOA(alliance.powerRestriction()));
}

}  // namespace

std::shared_ptr<CheckAllianceInfoView> CheckAllianceInfoView::create(const AllianceInfo& alliance) {
    auto view = std::make_shared<CheckAllianceInfoView>();
    if (!CheckAllianceInfoView_ui::create(*view)) return nullptr;
    // Before updateAllianceInfo, which reads everything from this member.
    view->alliance_ = alliance;
    view->updateAllianceInfo();
    return view;
}

void CheckAllianceInfoView::onEnter() {
    setTitleName(getLang("alliance_info"));
    // An application may be granted at any time.
    scheduleInScene([this](float) { showWayIn(); }, 1);
}

void CheckAllianceInfoView::updateAllianceInfo() {
    constexpr float kFlag = 140;
    // Gives the short name in brackets right before the full one, as in "(EMB)Emberguard".
    ui->m_nameTxt->setString("(" + alliance_.shortName() + ")" + alliance_.name());
    ui->m_leaderTxt->setString(alliance_.leader());
    ui->m_allianceNumTxt->setString(std::to_string(alliance_.currentNum()) + "/" + std::to_string(alliance_.maxNum()));
    ui->m_forceTxt->setString(CC_CMDITOA(alliance_.totalForce()));
    ui->m_language->setString(getLang(alliance_.language().empty() ? "115600" : alliance_.language()));
    ui->m_introTxt->setString(alliance_.intro());
    ui->m_restrictTxt->setString(restrictionsOf(alliance_));
    showFlag(*ui->m_allianceIcon, alliance_, kFlag);
    showWayIn();
}

void CheckAllianceInfoView::showWayIn() {
    // At most one of the three buttons shows. A stranger who has applied can revoke; otherwise he
    // can join an open alliance or apply to a closed one. Once he is in an alliance all three go,
    // which is how a granted application shows at the next tick.
    const bool isStranger = !GlobalData::playerInfo().isInAlliance();
    const bool isApplied = alliance_.isApplied();
    ui->m_applyBtn->setVisible(isStranger && !isApplied && !alliance_.isOpen());
    ui->m_btnJoin->setVisible(isStranger && !isApplied && alliance_.isOpen());
    ui->bntRevoke->setVisible(isStranger && isApplied);
}

void CheckAllianceInfoView::onApplyClick() {
    // The reply may come after the view is gone. A weak pointer neither keeps the view alive nor
    // leaves the reply with a dead one, and the captured alliance still supplies the name for the
    // message.
    const auto shown = std::weak_ptr(ref(this));
    std::make_shared<ApplyAllianceCommand>(alliance_.uid(), [alliance = alliance_, shown](const Dictionary& reply) {
        const auto view = shown.lock();
        // An alliance in the reply means that the player is in at once, and the message leads on
        // to his own alliance's page. Without one, the application is only noted.
        if (reply.has("alliance")) {
            if (view) view->showWayIn();
            YesNoDialog::show(getLang("115024", alliance.name()), showOwnAlliance);
            return;
        }
        // Set before showWayIn, which reads the flag from the view's alliance_. This relies on
        // copies of AllianceInfo sharing that flag.
        alliance.setApplied(true);
        if (view) view->showWayIn();
        tellApplied(alliance.name());
    })->send();
}

void CheckAllianceInfoView::onRevokeClick() {
    const auto shown = std::weak_ptr(ref(this));
    std::make_shared<CancelAllianceApplyCommand>(alliance_.uid(), [alliance = alliance_, shown](const Dictionary&) {
        // Done whatever the reply holds, and also when the view has been closed, so that the
        // alliance no longer counts as applied to.
        alliance.setApplied(false);
        if (const auto view = shown.lock()) view->showWayIn();
    })->send();
}
