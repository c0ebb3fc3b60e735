/*
 * Forwards each popup operation to the host's "PopupBaseView" by name, with this popup as the
 * first argument. The popup's state isn't kept here: setters pass their values on, and getters ask
 * the host anew at each call and convert the Value that comes back.
 */
#include "host/PopupBaseView.h"

#include "host/HostObject.h"

template <class... Args>
Value PopupBaseView::host(std::string_view operation, const Args&... arguments) {
    return HostRef(Host::getInstance().find("PopupBaseView")).call(operation, ref(this), arguments...);
}

bool PopupBaseView::init(bool isLua, ViewType viewType) {
    // The view type crosses as a plain int, so its enum values must match the numbers that the
    // host knows.
    return host("init", isLua, static_cast<int>(viewType)).boolean();
}
void PopupBaseView::setTitleName(const std::string& title) { host("setTitleName", title); }
void PopupBaseView::setHDPanelFlag(bool flag) { host("setHDPanelFlag", flag); }
void PopupBaseView::changeBGHeight(Node* background) { host("changeBGHeight", ref(background)); }
float PopupBaseView::getExtendHeight() { return static_cast<float>(host("getExtendHeight").number()); }
void PopupBaseView::closeSelf() { host("closeSelf"); }
void PopupBaseView::setExcluded(bool excluded) { host("setExcluded", excluded); }
void PopupBaseView::setModelLayerOpacity(int opacity) { host("setModelLayerOpacity", opacity); }
void PopupBaseView::setModelLayerDisplay(bool display) { host("setModelLayerDisplay", display); }
void PopupBaseView::setNeedCheckUpperAllAtOneceListenner(bool check) {
    host("setNeedCheckUpperAllAtOneceListenner", check);
}
void PopupBaseView::setCallbackNative(bool native) { host("setCallbackNative", native); }
void PopupBaseView::setCallbackViewName(const std::string& name) { host("setCallbackViewName", name); }
// The fallback is true, so that an answer without a boolean counts as a finished animation and
// doesn't keep callers waiting.
bool PopupBaseView::isAniComplete() { return host("isAniComplete").boolean(true); }
