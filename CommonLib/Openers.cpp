/*
 * Creates screens by name through `Screens` and, for dialogs and full views, hands them to the
 * popup controller. The two other openers only create: one for screens that show themselves, one
 * that marks the screen for its way back to chat.
 */
#include "CommonLib/Openers.h"

#include "CommonLib/debug.h"
#include "host/OnItsWay.h"
#include "host/PopupViewController.h"

NodePtr openDialog(std::string_view screen, const Args& arguments, const DialogOptions& options) {
    OnItsWay::forget();
    NodePtr view = Screens::getInstance().create(screen, arguments);
    if (!view) MyPrint("view is nil");
    PopupViewController::addPopupView(view, options.useAnimation, options.needLayout);
    return view;
}

NodePtr openFull(std::string_view screen, const Args& arguments, const FullOptions& options) {
    OnItsWay::forget();
    NodePtr view = Screens::getInstance().create(screen, arguments);
    if (!view) MyPrint("view is nil");
    // Layout comes before animation here, the reverse of `addPopupView`. Both are optional
    // booleans, so a swap would compile unnoticed.
    PopupViewController::addPopupInView(view, options.needLayout, options.useAnimation, options.openAnimation,
                                        options.isHD);
    return view;
}

NodePtr openSelf(std::string_view screen, const Args& arguments) {
    return Screens::getInstance().create(screen, arguments);
}

NodePtr createForChat(std::string_view screen, const Args& arguments, bool native) {
    NodePtr view = Screens::getInstance().create(screen, arguments);
    // The cast gives null for a screen that wasn't built and for one that is no `PopupBaseView`;
    // either is returned unmarked.
    if (const auto popup = std::dynamic_pointer_cast<PopupBaseView>(view)) {
        popup->setCallbackNative(native);
        popup->setCallbackViewName(std::string(screen));
    }
    return view;
}
