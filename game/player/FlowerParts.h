// What both flower screens show of a player: his head, his name, his flowers, and the button that calls for more.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "host/Value.h"

class Button;
class Label;

struct FlowerLord {
    std::string uid, name, abbr, pic;
    int picVer = 0;
    int flowers = 0;
};

/// The members that the sub-layout `FlowerHead` gives to a screen.
class FlowerHead {
public:
    template <class Ui>
    explicit FlowerHead(const Ui& ui)
        : iconNode_(ui.m_iconNode),
          nameLabel_(ui.m_nameLabel),
          flowerLabel_(ui.m_flowerLabel),
          flowerIcon_(ui.m_flowerIcon) {}

    void show(const FlowerLord& lord) const;
    void showFlowers(int count) const;

private:
    Node* iconNode_;
    Label *nameLabel_, *flowerLabel_;
    Node* flowerIcon_;
};

/// Lets a button call for a player's flowers in the chats. It rests until the server allows another call.
class FlowerCanvass : public Node {
public:
    static std::shared_ptr<FlowerCanvass> create(Button* button, const FlowerLord& lord);

    void onEnter() override;
    void press() const;

private:
    void take(const Dictionary& reply);
    void refresh() const;

    Button* button_ = nullptr;
    std::string uid_, name_;
    /// When the next call is possible, in seconds.
    double restsUntil_ = 0;
};
