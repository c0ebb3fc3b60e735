// One page of the VIP levels: what a level gives, and on some the way into the SVIP store.
#pragma once

#include <memory>

#include "engine/ScrollView.h"

class VipPageCell : public TableViewCell {
public:
    static std::shared_ptr<VipPageCell> create(Size size);
    /// `page` is its number: 1 to 10 for VIP levels, from 11 on for SVIP levels.
    void refresh(int page);
    /// Whether the player may scroll it up and down; a page without more to show never does.
    void setScrollViewEnabled(bool isEnabled);

private:
    ScrollView* area_ = nullptr;
};
