// The host's own part of the main screen: the city behind it, the player's bar, and the nodes that features fill.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Node.h"
#include "host/Value.h"

class Label;

class MainScreen {
public:
    static MainScreen& getInstance();

    /// Builds it into the layers of the running host, in place of an earlier one.
    void build();
    /// What the host hands over when it asks for the component layer, by the names that the event uses.
    const std::vector<std::pair<std::string, NodePtr>>& hostNodes() const { return hostNodes_; }

private:
    void buildCity(Node& layer) const;
    void buildPlayerBar(Node& layer);
    void buildIndexButton(Node& layer) const;
    void refresh() const;

    std::vector<std::pair<std::string, NodePtr>> hostNodes_;
    std::weak_ptr<Label> name_, gold_;
};
