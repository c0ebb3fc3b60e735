// The hint that flies over the window.
#pragma once

#include "host/SceneController.h"

class FlyingHint {
public:
    /// What the host tells its hints by.
    static constexpr int kTag = 19999;

    /// Doesn't wait for those before it.
    static void showAtOnce(std::string_view text) {
        constexpr int kSeconds = 3;
        HostRef::named("FlyHint").call("createNoWait", "", "", text, kSeconds, 0);
    }
    /// Takes it away before its end, so that it doesn't lie over the next one.
    static void dismiss() {
        const NodePtr layer = SceneController::hintLayer();
        Node* shown = layer ? layer->getChildByTag(kTag) : nullptr;
        if (!shown) return;
        const NodePtr hint = ref(shown);
        hint->stopAllActions();
        hint->removeFromParent();
        HostRef::named("PopupViewController").call("removePopFlyHint", hint);
    }
};
