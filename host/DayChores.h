// What the host knows of the things that a player does every day, beside the objects that serve them.
#pragma once

#include "host/GlobalDataObject.h"

namespace dayChores {

/// The day's rewards were not shown yet, and are shown after a login at all.
inline bool isFirstOpenDailyView() { return GlobalData::object().get<bool>("m_isFirstOpenDailyView"); }
inline bool isShownAfterLogin() { return GlobalData::object().get<int>("facebook_gift_k7") == 1; }
inline int wallLevel() { return HostRef::named("FunBuildController").call<int>("getWallLv"); }
/// The button of the subscription, which some stores must not hide behind an event.
inline void showSubscriptionButton(bool isShown) {
    HostRef::named("UIComponent").call("setCalSubscribBtnVisbile", isShown);
}

}  // namespace dayChores
