// The way into the throne war: what it is about, who fights along, and its map. On a battlefield it leads home.
#include <memory>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "KingOfAllServerView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/HoldAtTop.h"
#include "game/utility/ScrolledText.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Offers one button with two meanings. create() gives it the text and look for the place where the
// player is, and onLookButtonClick() decides by the same question what it does.
class CrossThroneEntryView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneEntryView> create();

    void onEnter() override {
        UIComponent::showPopupView(HudMode::Plain);
        ui->m_titleTxt->setString(getLang("138316"));
    }
    void onThisButtonClick() { openDialog("CrossThroneAreaView", {"138376", DESPOT_BATTLE}); }
    void onLookButtonClick() {
        // Asked again at the click, not remembered from create(). The condition must match the one
        // there, or the button would do something other than it says.
        if (thrones().isOnBattleServer()) CrossThroneManager::askToGoHome();
        else openFull("CrossThroneWorldView");
    }
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45279"); }

    std::shared_ptr<KingOfAllServerView_ui> ui;
};

namespace {

const ScreenRows screens{{"CrossThroneEntryView", creates<&CrossThroneEntryView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<CrossThroneEntryView> CrossThroneEntryView::create() {
    // Checked before anything is built: with the feature switched off, the player gets a hint and
    // the caller gets null, the same as when the layout can't be made.
    if (!isFunOpenByKey("overlord")) {
        CCCommonUtilsForLua::flyHint(getLang("102192"));
        return nullptr;
    }
    auto view = std::make_shared<CrossThroneEntryView>();
    if (!KingOfAllServerView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    // The label has its text before showScrolled() takes it over, and the list is held at its top
    // last, once its contents and dragging are set.
    ui.m_desLabel->setString(getLang("138319"));
    showScrolled(*ui.m_listNode, *ui.m_desLabel);
    // A text too short to scroll can be dragged, too, and springs back.
    ui.m_listNode->setDragEnabled(true);
    holdAtTop(*ui.m_listNode);
    const bool leadsHome = thrones().isOnBattleServer();
    CCCommonUtilsForLua::setButtonTitle(ui.m_lookButton, getLang(leadsHome ? "140061" : "138320"));
    // Away from a battlefield the button keeps the picture from its layout.
    if (leadsHome) CCCommonUtilsForLua::setButtonSprite(ui.m_lookButton, "mail_red_btn.png");
    return view;
}
