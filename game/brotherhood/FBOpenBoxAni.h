// What flies out of an opened treasure box.
#pragma once

#include <memory>

#include "BaozangCoin_v2_ui.h"
#include "engine/Node.h"

/// Coins, more of them for a higher multiple of the gold. They remove themselves.
class FBOpenBoxAni : public Node {
public:
    static std::shared_ptr<FBOpenBoxAni> create(int multiple);

    std::shared_ptr<BaozangCoin_v2_ui> ui;
};

/// The multiple itself; nothing without a picture of it.
NodePtr multiplePicture(int multiple);
