/*
 * Lets the player pick how many of an item to use and sends the pick back as a notification whose
 * name the caller supplied. create() ties the picker to the bar and the edit field, and
 * onUseClick() reads the count from it, posts the answer and closes the dialog. No item is used up
 * here, so the listener has to do that with the id and count it receives.
 */
#include "game/CommonPopup/UseItemSelectView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

namespace {

const ScreenRows screens{
    {"UseItemSelectView",
     [](const Args& args) {
         const Dictionary params = args.dictionary(0);
         return UseItemSelectView::create({.itemId = params["itemId"],
                                           .maxNum = params.integer("maxNum"),
                                           .messagePosted = params.text("messagePosted"),
                                           .useTitle = params.text("useTitle"),
                                           .useButtonName = params.text("useButtonName")});
     },
     {Dictionary{{"itemId", "200510"}, {"maxNum", 3}, {"messagePosted", "SelectInNView_UseItemSelect"}}},
     Shown::Dialog,
     "m_subBtn: the count stands at its least"},
};

}  // namespace

std::shared_ptr<UseItemSelectView> UseItemSelectView::create(const Params& params) {
    auto view = std::make_shared<UseItemSelectView>();
    if (!UseItemSelectView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    view->itemId_ = params.itemId.text();
    view->messagePosted_ = params.messagePosted;

    auto& ui = *view->ui;
    view->choice_.start(*ui.m_barNode, *ui.m_editNode, 1, params.maxNum);
    // The limit is read back from the picker, so the button and the label agree with what can be
    // picked. With a limit of 0 the button stays off.
    ui.m_useBtn->setEnabled(view->choice_.most() > 0);
    ui.m_numMaxText->setString("/" + std::to_string(view->choice_.most()));
    ui.m_infoLabel->setString(
        getLang(params.useTitle.empty() ? "104955" : params.useTitle, LibaoCommonFunc::itemName(params.itemId)));
    CCCommonUtilsForLua::setButtonTitle(ui.m_useBtn,
                                        getLang(params.useButtonName.empty() ? "169631" : params.useButtonName));
    return view;
}

void UseItemSelectView::onUseClick() {
    const Dictionary answer{{"id", itemId_}, {"num", choice_.count()}};
    // Without a name there is nobody to answer, and the dialog just closes.
    if (!messagePosted_.empty())
        CCSafeNotificationCenter::postNotification(Notification::fromOutside(messagePosted_), answer);
    closeSelf();
}
