// The player's active dragon at home in the city, beside its cave.
#pragma once

#include <string>

#include "engine/Node.h"

class LocalHost;

class CityDragon {
public:
    CityDragon(LocalHost& host, Node& layer);

    /// Shows the dragon or its egg as it is now. One that travels or marches is away.
    void refresh();
    /// False when the tap was beside it. `scale`: of the menu with what can be done with a grown dragon.
    bool tap(Vec2 place, float scale);
    bool closeMenu();
    bool isMenuOpen() const { return !menu_.expired(); }

private:
    void openMenu(float scale);
    NodePtr makePicture(const std::string& kind, bool isBorn) const;

    LocalHost& host_;
    NodePtr home_;
    Node* bubble_ = nullptr;
    std::weak_ptr<Node> menu_;
    std::string shown_;
};
