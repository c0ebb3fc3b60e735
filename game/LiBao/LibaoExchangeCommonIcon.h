// The gift packs' entry on the main screen: the pack that heads the shop, with the time left of it.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "game/controller/GiftPack.h"

class Label;

class LibaoExchangeCommonIcon : public Node {
public:
    /// Nothing while the shop's first tab is empty.
    static std::shared_ptr<LibaoExchangeCommonIcon> create();

    void onEnter() override;

private:
    void update();

    GiftPackPtr itemData;
    std::shared_ptr<Label> m_timeLabel;
};

/// The entry's box: this icon or the host's, as the switch says. Nothing while there is none.
NodePtr createGiftPackBox();
/// What a tap on the box does.
void openGiftPackPopup();
