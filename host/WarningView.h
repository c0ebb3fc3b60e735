// The host's dialog before something that can't be undone.
#pragma once

#include <functional>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/OpenQuestions.h"

class WarningView {
public:
    using Action = std::function<void()>;

    /// Two buttons; an empty title is the host's usual one. Show it with `PopupViewController::addPopupView`.
    static NodePtr create(std::string_view title, std::string_view text, Action confirm, std::string_view confirmTitle,
                          Action other, std::string_view otherTitle) {
        return host().call<NodePtr>("create", title, text, callback(agreed(std::move(confirm))), confirmTitle,
                                    callback(std::move(other)), otherTitle);
    }
    /// The two buttons change places.
    static void exchangeBtnPos(const NodePtr& warning) { host().call("exchangeBtnPos", warning); }

private:
    static HostRef host() { return HostRef::named("WarningView"); }
};
