// An alliance that the search has found: who they are, and for a player without one the way in.
#include <string>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SearchAllianceInfoView_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/alliance/AllianceFlag.h"
#include "game/alliance/AllianceWelcome.h"
#include "game/command/AllianceRequests.h"
#include "game/utility/ParticleFireAni.h"
#include "game/utility/Particles.h"
#include "game/utility/ScrolledText.h"
#include "host/AllianceManager.h"
#include "host/ChatController.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/MailController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

// The page has two parts that are filled apart: showAlliance() writes who they are each time the
// page is entered, while showWayIn() picks the buttons, first in create() and again after an
// answer has changed whether the player has applied.
class SearchAllianceInfoView : public PopupBaseView {
public:
    static std::shared_ptr<SearchAllianceInfoView> create(const AllianceInfo& alliance);

    void applyAlliacne();
    void joinAlliacne();
    void revokeAlliacne();
    void onMailClick() { MailController::openMailDialogViewFirst(alliance_.leader(), alliance_.leaderUid()); }
    void onMemberClick();
    void onCommentClick();

    void onEnter() override;
    // An answer to the comment check may still be due when the page closes, so its sign is taken
    // away here too.
    void onExit() override { waiting_.remove(); }

    std::shared_ptr<SearchAllianceInfoView_lua_ui> ui;

private:
    void showAlliance();
    void showWayIn();
    void showBar(bool isShown);
    bool isOwn() const;
    bool isOfThisKingdom() const { return alliance_.serverId() == GlobalData::playerInfo().homeServerId(); }

    AllianceInfo alliance_;
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{
    {"SearchAllianceInfoView",
     creates<&SearchAllianceInfoView::create>,
     {Dictionary{{"uid", "a1"},
                 {"name", "Emberguard"},
                 {"shortName", "EMB"},
                 {"leader", "Aldric"},
                 {"leaderUid", "a1_leader"},
                 {"currentNum", 28},
                 {"getSelfAllianceNum", 60},
                 {"totalForce", 25676000},
                 {"language", "115603"},
                 {"serverId", 12},
                 {"recruit", 1},
                 {"intro", "We help each other build and march together when the bells ring."},
                 {"getAllianceIcon", "flag_blue_1.png"}}},
     Shown::Full,
     "m_btnComment: without a good answer its sign stays until the page closes"},
};

bool isMember() { return GlobalData::playerInfo().isInAlliance(); }

}  // namespace

// The alliance must be stored before showWayIn(), which reads it to choose the buttons.
std::shared_ptr<SearchAllianceInfoView> SearchAllianceInfoView::create(const AllianceInfo& alliance) {
    auto view = std::make_shared<SearchAllianceInfoView>();
    if (!SearchAllianceInfoView_lua_ui::create(*view)) return nullptr;
    view->alliance_ = alliance;
    addWrapSprite(view->ui->m_groundNode, "technology_09.png", view->ui->m_groundNode->getPositionY());
    for (Node* place : {view->ui->m_fireNode1, view->ui->m_fireNode2}) place->addChild(ParticleFireAni::create());
    // The frame is measured from the apply button but also burns for the join button, as both
    // share m_lightNode.
    addFireFrame(*view->ui->m_lightNode, view->ui->m_applyBtn->getBoundingBox());
    view->showWayIn();
    return view;
}

void SearchAllianceInfoView::onEnter() {
    showAlliance();
    GlobalData::playerInfo().setChatView(true);
}

void SearchAllianceInfoView::showAlliance() {
    constexpr float kFlag = 140;
    // Gives, for example, "(EMB) Emberguard", and below it "28/60" for the members.
    ui->m_nameTxt->setString("(" + alliance_.shortName() + ") " + alliance_.name());
    ui->m_membersTxt->setString(std::to_string(alliance_.currentNum()) + "/" +
                                std::to_string(alliance_.getSelfAllianceNum()));
    ui->m_leaderTxt->setString(getLang("115015", alliance_.leader()));
    ui->m_powerTxt->setString(CC_ITOA(alliance_.totalForce()));
    // An alliance that names no language gets the text 115600 in its place.
    ui->m_language->setString(getLang(alliance_.language().empty() ? "115600" : alliance_.language()));
    ui->m_announceTxt->setString(alliance_.intro());
    showScrolled(*ui->m_textNode, *ui->m_announceTxt);
    showFlag(*ui->m_allianceIcon, alliance_, kFlag);
}

// Membership is asked first, so the uid of the player's own alliance counts only while he is in
// one.
bool SearchAllianceInfoView::isOwn() const { return isMember() && AllianceInfo::own().uid() == alliance_.uid(); }

// At most one of the three buttons shows. Whoever has applied can only revoke; otherwise a closed
// alliance offers apply and an open one offers join. Join also needs isInSelfServer, so an open
// alliance can leave no button at all, and then the light goes out as well.
void SearchAllianceInfoView::showWayIn() {
    const bool isApplied = alliance_.isApplied(), isOpen = alliance_.isOpen();
    ui->m_applyBtn->setVisible(!isApplied && !isOpen);
    ui->m_joinAlliance->setVisible(!isApplied && isOpen && GlobalData::playerInfo().get<bool>("isInSelfServer"));
    ui->m_rovkeBtn->setVisible(isApplied);
    // A request locks the button that sent it, so both are unlocked whenever the choice is made
    // anew.
    for (Button* button : {ui->m_applyBtn, ui->m_joinAlliance}) button->setEnabled(true);
    ui->m_lightNode->setVisible(ui->m_applyBtn->isVisible() || ui->m_joinAlliance->isVisible());
    ui->m_btnMember->setEnabled(isOfThisKingdom());
    showBar(!isMember() && isOfThisKingdom());
}

/// While the bar at the foot is hidden, the areas above have its room.
void SearchAllianceInfoView::showBar(bool isShown) {
    // The sizes below change by a difference, not to a fixed value. Without this return, a second
    // call with the same state would add or take the height of the bar again.
    if (ui->m_bottomNode->isVisible() == isShown) return;
    ui->m_bottomNode->setVisible(isShown);
    const float bar = ui->m_bottomNode->getContentSize().height;
    // With a bar of 100, hiding it turns an area of height 300 at y 100 into one of height 400 at
    // y 0. Showing it again uses -100 and restores both numbers.
    const float gained = isShown ? -bar : bar;
    for (Node* area : std::initializer_list<Node*>{ui->m_funList, ui->m_textNode}) {
        const Size size = area->getContentSize();
        area->setContentSize(size.width, size.height + gained);
        area->setPositionY(area->getPositionY() - gained);
    }
    // The text area has a new height, so the scrolling has to be worked out again for the same
    // text.
    showScrolled(*ui->m_textNode, *ui->m_announceTxt);
}

// The way in. What is sent holds, also for whoever has left the page meanwhile.

void SearchAllianceInfoView::applyAlliacne() {
    // Locked against a second request; showWayIn() unlocks it when the answer is in.
    ui->m_applyBtn->setEnabled(false);
    const auto shown = std::weak_ptr(ref(this));
    // The callback has its own copy of the alliance and only a weak hold on the page, so the
    // application is noted even if the page has closed.
    std::make_shared<ApplyAllianceCommand>(alliance_.uid(), [alliance = alliance_, shown](const Dictionary&) {
        alliance.setApplied(true);
        AllianceManager::setNeedRefresh(true);
        // showWayIn() reads the page's alliance_, not the copy set above, so the change to the
        // revoke button relies on both sharing the applied mark. The mark must be set first.
        if (const auto view = shown.lock()) view->showWayIn();
    })->send();
}

void SearchAllianceInfoView::joinAlliacne() {
    ui->m_joinAlliance->setEnabled(false);
    const auto shown = std::weak_ptr(ref(this));
    std::make_shared<ApplyAllianceCommand>(alliance_.uid(), [alliance = alliance_, shown](const Dictionary&) {
        if (const auto view = shown.lock()) view->ui->m_joinAlliance->setEnabled(true);
        // Asked when the answer is here, not before sending, since joining is what changes it. The
        // popups go before the alliance page opens, so that it isn't cleared away with them.
        if (isMember()) {
            PopupViewController::removeAllPopupView();
            openAlliancePage(alliance, true);
        }
        ChatController::sendAllianceChat(getLang("115188") + " (" + getLang("115181") + ")", "115188");
    })->send();
}

// After the answer the page returns to apply or join. The mark and the refresh come before the
// check for the page, as they hold without it.
void SearchAllianceInfoView::revokeAlliacne() {
    const auto shown = std::weak_ptr(ref(this));
    std::make_shared<CancelAllianceApplyCommand>(alliance_.uid(), [alliance = alliance_, shown](const Dictionary&) {
        alliance.setApplied(false);
        AllianceManager::setNeedRefresh(true);
        const auto view = shown.lock();
        if (!view) return;
        view->showWayIn();
        // Whoever could apply from abroad may join from there.
        view->ui->m_joinAlliance->setVisible(alliance.isOpen());
        // One of the two buttons is visible by now: apply from showWayIn() if the alliance is
        // closed, or join from the line above. showWayIn() may have put the light out for an open
        // alliance, so this must follow it.
        view->ui->m_lightNode->setVisible(true);
    })->send();
}

void SearchAllianceInfoView::onMemberClick() {
    // The same condition that enables m_btnMember in showWayIn().
    if (!isOfThisKingdom()) return;
    const bool isOther = AllianceInfo::own().uid() != alliance_.uid();
    LuaController::openPopViewInLua({{"name", "AllianceInfoMembersView"},
                                     {"allianceId", alliance_.uid()},
                                     {"isApply", isOther ? "true" : "false"},
                                     {"clickType", "0"}});
}

// A player's own alliance opens its comments at once. For another one the server is asked first,
// and the chat opens only if the reply has "enable" set; otherwise a hint says no.
void SearchAllianceInfoView::onCommentClick() {
    if (isOwn()) {
        PopupViewController::addPopupInView(ChatController::createComments(alliance_.uid()), false);
        return;
    }
    const auto check = std::make_shared<AllianceCommentCheck>(alliance_.uid(), [this](const Dictionary& reply) {
        waiting_.remove();
        if (!reply.boolean("enable")) return CCCommonUtilsForLua::flyText(getLang("E100080"));
        LuaController::openPopViewInLua(
            {{"name", "ChatView"}, {"type", "3"}, {"allianceId", alliance_.uid()}, {"countryType", "0"}});
    });
    // The callback holds a bare this, where the requests above hold a weak pointer, so the check
    // is tied to the page before it goes out.
    check->tieTo(this);
    // Shown before sending: if the answer came at once, a sign put up afterwards would have
    // nothing left to remove it.
    waiting_.show(ui->m_btnComment);
    check->send();
}
