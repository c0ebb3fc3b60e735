// Shares the tournament at a social network, and says what the first time brings.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupShareView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/DragonWorldCupShareRewardCell.h"
#include "game/utility/PanelPopup.h"
#include "host/AppLibHelper.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameController.h"
#include "host/ResourceInfo.h"
#include "host/ShareSettings.h"
#include "host/SocialShareController.h"

namespace {

// The page asks for the rewards when it is created, and refreshView lists them once
// kWorldCupShareRewards arrives. The share buttons only start a share; its outcome comes later as
// a message, and shareSuccess then reports it and closes the page.
class DragonWorldCupShareView : public PanelPopup {
public:
    static std::shared_ptr<DragonWorldCupShareView> create();

    void onEnter() override;
    void onFaceBookShare();
    void onSinaShare() {
        hasShared_ = true;
        SocialShareController::shareWeiBo(eSocialShareTrigger_DragonBattle);
    }
    void onWebChatShare() {
        hasShared_ = true;
        SocialShareController::shareWeiXin(eSocialShareTrigger_DragonBattle);
    }
    void onOkBtnClick() { closeSelf(); }

    std::shared_ptr<DragonWorldCupShareView_ui> ui;

private:
    // The rewards are read from the reply's "reward" array, one tile for each.
    void refreshView(const Dictionary& reply) {
        ui->setTableViewDataSource<DragonWorldCupShareRewardCell>(ui->m_listNode, readRewards(reply.array("reward")));
    }
    void shareSuccess();

    // Set by a button as it starts a share, and never cleared while the page lives. It lets the
    // observer in onEnter accept a result that arrives while the page isn't running.
    bool hasShared_ = false;
};

std::shared_ptr<DragonWorldCupShareView> DragonWorldCupShareView::create() {
    auto view = std::make_shared<DragonWorldCupShareView>();
    if (!DragonWorldCupShareView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    view->watchOutside(ui.m_clickArea, Closes::ReleasedOutside, 30);
    ui.m_listNode->setBounceable(false);
    // Exactly one of the two groups of buttons is visible. The titles below are set on the buttons
    // of both, which saves another distinction.
    const bool isChina = GlobalData::isChinaPlatForm();
    ui.m_shareNodeCN->setVisible(isChina);
    ui.m_shareNodeEN->setVisible(!isChina);
    ui.m_titleLabel->setString(getLang("5200123"));
    for (Button* button : {ui.m_btnFBShare, ui.m_btnSinaShare, ui.m_btnWCShare})
        CCCommonUtilsForLua::setButtonTitle(button, getLang("107098"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_okBtn, getLang("confirm"));
    std::make_shared<DragonWorldCupGetShareRewardCmd>()->send({.sign = ui.m_listNode});
    return view;
}

void DragonWorldCupShareView::onEnter() {
    // The message doesn't tell which page began the share. It counts when this page is running or
    // has started a share itself; otherwise it is ignored.
    CCSafeNotificationCenter::observe(this, {MSG_FB_FEED_RESULT, MSG_WEIBO_FEED_RESULT}, [this] {
        // Behind another screen, the share may be that one's.
        if (isRunning() || hasShared_) shareSuccess();
    });
    // onFaceBookShare raises this flag, which is global and would otherwise outlast the page.
    atExit([] { GlobalData::setIsBind(false); });
    CCSafeNotificationCenter::observe(this, kWorldCupShareRewards,
                                      [this](const Value& reply) { refreshView(reply.dictionary()); });
}

void DragonWorldCupShareView::onFaceBookShare() {
    // Logging in doesn't go on to the share by itself: the player has to press the button again
    // afterwards.
    if (!FBUtiliesInLua::fbIsLogin()) {
        FBUtiliesInLua::fbLogin();
        return;
    }
    ui->m_btnFBShare->setEnabled(false);
    GlobalData::setIsBind(true);
    const Dictionary feed = GlobalData::shareFbmap("wag_fb");
    if (feed.empty()) return;
    // Set only now that there is something to publish, and before the dialog opens, so that its
    // result finds the flag.
    hasShared_ = true;
    // In the feed, name and caption are keys of texts and go through getLang; the description, the
    // links and the reference are passed on as they stand.
    FBUtiliesInLua::fbPublishFeedDialog(getLang(feed.text("name")), getLang(feed.text("caption")),
                                        feed.text("linkDescription"), feed.text("link"), feed.text("pictureUrl"),
                                        feed.text("ref"));
    AppLibHelper::triggerEventPromotionForAdwords(eTriggerEventPromotion_Share);
    GameController::showWaitInterface1(ui->m_btnFBShare);
    // There the network doesn't always tell how it ended.
    if (CCCommonUtilsForLua::isAndroid()) std::make_shared<DragonWorldCupShareCmd>()->send();
}

/// Reported at once: whoever closes the dialog now has shared all the same.
void DragonWorldCupShareView::shareSuccess() {
    constexpr float kShown = 0.5f;
    std::make_shared<DragonWorldCupShareCmd>()->send();
    // The page stays for half a second after the result before it closes.
    scheduleOnce([this] { closeSelf(); }, kShown);
}

const ScreenRows screens{{"DragonWorldCupShareView", creates<&DragonWorldCupShareView::create>}};

}  // namespace
