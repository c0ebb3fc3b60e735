// `WarningView`: the host's dialog before something that can't be undone.
#include "engine/Control.h"
#include "local/Dialogs.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"

// Gives the host's object two methods: "create" builds a dialog on the host's popup stack and
// returns it, and "exchangeBtnPos" takes such a dialog and swaps the places of its two buttons,
// which it finds by name.
static void addWarningView(LocalHost& host) {
    const auto warnings = host.object("WarningView");
    warnings->offer("create", [&host](const std::string& title, const std::string& text, const Value& confirm,
                                      const std::string& confirmTitle, const Value& other,
                                      const std::string& otherTitle) {
        DialogContent content{.title = title, .text = text, .yesTitle = confirmTitle, .noTitle = otherTitle};
        content.cancel = true;
        // The cross depends on the second button's title: without that title there is no cross.
        content.cross = !otherTitle.empty();
        content.yes = confirm;
        content.no = other;
        auto view = std::make_shared<HostDialog>(std::static_pointer_cast<PopupStack>(ref(&host.popups())), content);
        view->tell();
        return view;
    });
    warnings->offer("exchangeBtnPos", [](const NodePtr& warning) {
        Node* const yes = warning ? warning->findByName("host_yes") : nullptr;
        Node* const no = warning ? warning->findByName("host_no") : nullptr;
        // Without a dialog, or with one button missing, there is nothing to swap.
        if (!yes || !no) return;
        const Vec2 place = yes->getPosition();
        yes->setPosition(no->getPosition());
        no->setPosition(place);
    });
}

// Built during static initialisation, which hands over the function although no other file can
// name it.
static const LocalPart part(addWarningView);
