/*
 * Compares the pushed user with the player: his own account gets a plain message, another a
 * question whose "yes" closes all popups and opens the account view.
 */
#include "game/controller/ServerActionPush.h"

#include "CommonLib/Lang.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/SetAccountView.h"
#include "host/YesNoDialog.h"

void getPushEffectUser(const Dictionary& push) {
    const std::string name = push.text("effectUserName");
    if (push.text("effectUid") == GlobalData::playerInfo().uid()) {
        YesNoDialog::show(getLang("9400629", name));
        return;
    }
    YesNoDialog::show(getLang("9400631", name), [] {
        PopupViewController::removeAllPopupView();
        SetAccountView::show();
    }).showCancelButton();
}
