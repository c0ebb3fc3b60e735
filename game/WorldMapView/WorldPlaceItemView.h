// The player moves a structure over the world map and puts it down on four free tiles.
#pragma once

#include <memory>
#include <optional>

#include "game/WorldMapView/LuaWorldController.h"
#include "host/PopupBaseView.h"

class Button;

class WorldPlaceItemView : public PopupBaseView {
public:
    static std::shared_ptr<WorldPlaceItemView> create(const PlaceData& placeData);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;

private:
    void build();
    void addButtons();
    /// Brings the picture back into the window: it and the map move the same way.
    void keepInside(bool isDragged);
    Vec2 getMovePoint() const;
    /// Marks the tiles under the picture.
    void reDraw();
    void confirm();

    PlaceData placeData_;
    /// Places are in window points; on a tablet everything is drawn larger.
    float scale_ = 1;
    Node* box_ = nullptr;
    Node* markers_ = nullptr;
    Button* confirmBtn_ = nullptr;
    /// The lowest of the four tiles; none until the map has come to rest.
    std::optional<Vec2> center_;
    bool isMoving_ = false;
    Vec2 touchStart_, boxStart_;
};
