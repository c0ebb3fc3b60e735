// One piece of crystal gear in the chain of its colour.
#pragma once

#include <memory>

#include "EquipLongjingCell_ui.h"
#include "engine/Node.h"

class EquipLongjingCell : public Layer {
public:
    /// `toNext` leads to the next piece; nothing at the end of the chain.
    static std::shared_ptr<EquipLongjingCell> create(int itemId, std::optional<Vec2> toNext);

    void onEnter() override;
    /// Whether the finger was let go on this piece, which then opens.
    bool cellTouchEnded(float x, float y);

    std::shared_ptr<EquipLongjingCell_ui> ui;

private:
    enum class State { Worn, Owned, ForSale, Locked, Unknown };
    void makeDataState();
    void showLink(bool isLit);

    int itemId_ = 0, equipId_ = 0;
    std::optional<Vec2> toNext_;
    std::string uuid_;
    State state_ = State::Unknown;
};
