// The host's own part of the main screen: the city or the world map behind it, the player's bar, and the nodes that
// features fill.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"

class Button;
class Label;
class Sprite;

class MainScreen {
public:
    static constexpr std::size_t kStockCount = 5;

    static MainScreen& getInstance();

    /// Builds it into the layers of the running host, in place of an earlier one.
    void build();
    /// What the host hands over when it asks for the component layer, by the names that the event uses.
    const std::vector<std::pair<std::string, NodePtr>>& hostNodes() const { return hostNodes_; }

private:
    void buildPlayerBar(Node& layer);
    void buildFoot(Node& layer);
    void buildMapTools(Node& layer);
    void refresh() const;
    void showMedal() const;
    void showScene() const;

    std::vector<std::pair<std::string, NodePtr>> hostNodes_;
    std::weak_ptr<Label> name_, gold_, vip_;
    std::weak_ptr<Node> medal_;
    std::weak_ptr<Button> quill_;
    std::array<std::weak_ptr<Label>, kStockCount> stocks_;
    std::weak_ptr<Node> city_, world_, mapTools_;
    std::weak_ptr<Button> position_;
    std::weak_ptr<Button> sceneButton_;
    std::weak_ptr<Sprite> scenePicture_;
};
