// A cell in the strip of an event's page that leads to a tile of the world map.
#pragma once

#include "game/utility/ActivityShowCell.h"

class TileShowCell : public ActivityShowCellModel {
public:
    struct Place {
        /// Asked at the tap; 0 for nowhere.
        std::function<int()> tile;
        /// What a tap that leads nowhere says; empty for nothing.
        std::string refusal = {};
        /// Fits the icon into that many points instead of the usual ones.
        float iconSize = 0;
    };
    static std::shared_ptr<TileShowCell> create(const Look& look, Place place);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

private:
    Place place_;
};
