// What a player sees who has found an alliance: a word about his application, or his alliance's page.
#pragma once

#include <string>

#include "CommonLib/Lang.h"
#include "host/AllianceManager.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

/// The host's page; it may ask the server for the alliance anew.
inline void openAlliancePage(const AllianceInfo& alliance, bool asksAnew) {
    LuaController::openPopViewInLua(
        {{"name", "AllianceInfoView"}, {"info", alliance}, {"bRef", asksAnew ? "true" : "false"}});
}

/// In place of all that is open.
inline void showOwnAlliance() {
    PopupViewController::removeAllPopupView();
    openAlliancePage(AllianceInfo::own(), false);
}

inline void tellApplied(const std::string& alliance) {
    YesNoDialog::showVariableTitle(getLang("115023", alliance), {}, getLang("115022"));
}
