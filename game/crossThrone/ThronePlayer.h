// A player as the throne screens show him: the holder of a throne, a past one, or who received a gift.
#pragma once

#include <string>

#include "host/Value.h"

class Label;
class Node;

struct ThronePlayer {
    ThronePlayer() = default;
    explicit ThronePlayer(const Dictionary& record);

    /// Empty for nobody.
    std::string uid;
    std::string name;
    /// Name of a head's picture; empty for the usual one.
    std::string pic;
    int picVer = 0;
    /// The number of his home server, and his alliance's abbreviation.
    std::string kingdom, abbr;

    /// "#12(ABC)", each part only when there is one.
    std::string home() const;
    /// "#12(ABC)Ann".
    std::string displayName() const { return home() + name; }
    /// For a screen that is opened by name: the same player with his whole name.
    Dictionary record() const;
};

/// Draws a player's head in place of what the node shows; his own picture takes its place once it is loaded.
void showThroneHead(Node* place, const ThronePlayer& player, float size);
/// The present holder above a list. An empire's page shows nothing but his head.
void showThroneHolder(Node* head, Label* name, const ThronePlayer& holder);
