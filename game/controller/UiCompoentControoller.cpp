/*
 * Keeps track of the main screen's component layer through weak pointers, so that the layer's life
 * is decided elsewhere, and lets create() remove a layer that purge() has merely forgotten.
 */
#include "game/controller/UiCompoentControoller.h"

#include "CommonLib/Config.h"
#include "CommonLib/Screens.h"

namespace {

const LoginDataOwner owner([] { return mainScreen().checkHasInitData(); });

}  // namespace

void UiCompoentControoller::purge() {
    layer_.reset();
    hasInitData_ = false;
}

std::shared_ptr<UiCompoentLayer> UiCompoentControoller::create(const Dictionary& hostNodes) {
    if (const auto earlier = shown_.lock()) earlier->removeFromParent();
    // If no such screen is made, or it has another type, the cast gives null: both weak pointers
    // become empty and the caller gets null.
    const auto layer =
        std::dynamic_pointer_cast<UiCompoentLayer>(Screens::getInstance().create("UiCompoentLuaLayer", {hostNodes}));
    layer_ = shown_ = layer;
    return layer;
}

void UiCompoentControoller::exit(const UiCompoentLayer& layer) {
    if (getCompoentLayer().get() == &layer) layer_.reset();
}
