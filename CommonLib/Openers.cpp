#include "CommonLib/Openers.h"

#include "CommonLib/debug.h"
#include "engine/Press.h"
#include "host/OnItsWay.h"
#include "host/PopupViewController.h"

// What a page asks as it opens is its own question, not a part of the press that opened it: it may always be asked again.

NodePtr openDialog(std::string_view screen, const Args& arguments, const DialogOptions& options) {
    const Press nobodys = Press::none();
    OnItsWay::forget();
    NodePtr view = Screens::getInstance().create(screen, arguments);
    if (!view) MyPrint("view is nil");
    PopupViewController::addPopupView(view, options.useAnimation, options.needLayout);
    return view;
}

NodePtr openFull(std::string_view screen, const Args& arguments, const FullOptions& options) {
    const Press nobodys = Press::none();
    OnItsWay::forget();
    NodePtr view = Screens::getInstance().create(screen, arguments);
    if (!view) MyPrint("view is nil");
    PopupViewController::addPopupInView(view, options.needLayout, options.useAnimation, options.openAnimation,
                                        options.isHD);
    return view;
}

NodePtr openSelf(std::string_view screen, const Args& arguments) {
    const Press nobodys = Press::none();
    return Screens::getInstance().create(screen, arguments);
}

NodePtr createForChat(std::string_view screen, const Args& arguments, bool native) {
    NodePtr view = Screens::getInstance().create(screen, arguments);
    if (const auto popup = std::dynamic_pointer_cast<PopupBaseView>(view)) {
        popup->setCallbackNative(native);
        popup->setCallbackViewName(std::string(screen));
    }
    return view;
}
