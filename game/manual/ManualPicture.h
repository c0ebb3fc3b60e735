// The pictures of the growth manual's chapters, which come in a pack of their own.
#pragma once

#include <string>

#include "CommonLib/Display.h"

/// Fills `place`, which shows its middle; another picture stands in until the pack is there.
inline void showManualPicture(Node& place, const std::string& name) {
    place.removeAllChildren();
    const NodePtr picture =
        createDynamicResSpr("manual", "manual.plist", name + ".png", "Common/common506.plist", "57084_ad1.png");
    if (!picture) return;
    const Size size = place.getContentSize();
    picture->setPosition(size.width / 2, size.height / 2);
    place.addChild(picture);
}
