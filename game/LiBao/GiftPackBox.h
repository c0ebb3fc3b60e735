// The entry of the gift packs on the main screen.
#pragma once

#include "engine/Node.h"

/// The entry's box: this icon or the host's, as the switch says. Nothing while there is none.
NodePtr createGiftPackBox();
/// What a tap on the box does.
void openGiftPackPopup();
