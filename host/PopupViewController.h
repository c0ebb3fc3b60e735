// The host's stack of popups.
#pragma once

#include <optional>

#include "host/HostObject.h"
#include "host/PopupBaseView.h"

/// A covered screen opens nothing and closes only itself. A missing view is never handed to the host.
class PopupViewController {
public:
    /// Shows a view as a dialog over the current screen.
    static void addPopupView(const NodePtr& view, std::optional<bool> useAnimation = {},
                             std::optional<bool> needLayout = {});
    /// Shows a view as a full screen.
    static void addPopupInView(const NodePtr& view, std::optional<bool> needLayout = {},
                               std::optional<bool> useAnimation = {}, std::optional<bool> openAnimation = {},
                               std::optional<bool> isHD = {});
    /// Shows a text in the host's tip popup.
    static void addPopupTipsView(std::string_view text) { host().call("addPopupTipsView", text); }
    static void removePopupView(Node* view) { host().call("removePopupView", ref(view)); }
    static void removeLastPopupView() { order("removeLastPopupView"); }
    /// Each screen has been left when this returns.
    static void removeAllPopupView() { order("removeAllPopupView"); }
    /// Clears excluded popups too.
    static void forceClearAll(bool animated = false) { host().call("forceClearAll", animated); }
    static void goBackPopupView() { order("goBackPopupView"); }
    static std::shared_ptr<Node> getCurrentPopupView() {
        return host().call<std::shared_ptr<Node>>("getCurrentPopupView");
    }
    static int getCurrViewCount() { return host().call<int>("getCurrViewCount"); }
    /// The host opens popups now.
    static bool getCanPopPushView() { return host().call<bool>("getCanPopPushView"); }

private:
    static void order(std::string_view operation);
    static HostRef host() { return HostRef::named("PopupViewController"); }
};
