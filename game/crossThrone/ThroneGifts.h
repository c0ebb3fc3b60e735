// The gifts that the holder of the throne here hands out, and who has received them.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/crossThrone/ThronePlayer.h"
#include "host/Value.h"

struct ThroneGift {
    /// Of the reward that it holds.
    std::string id;
    /// Text ids.
    std::string name, des;
    /// Without its ending.
    std::string icon;
    std::string color;
    /// How many players may receive it.
    int limit = 0;
    std::vector<ThronePlayer> players;

    int left() const;
};

class ThroneGifts : public Controller<ThroneGifts> {
public:
    /// Reads what the battle server here has, and asks who has received it: "crossThrone.gift" tells when that is known.
    void open(const std::string& holder);
    void takeReceived(const Dictionary& reply);
    void takeGiven(const Dictionary& reply);

    const std::vector<ThroneGift>& all() const { return gifts_; }
    /// Nothing for a gift that this throne doesn't have.
    const ThroneGift* find(const std::string& id) const;

private:
    ThroneGift* own(const std::string& id);

    std::vector<ThroneGift> gifts_;
};

inline ThroneGifts& throneGifts() { return ThroneGifts::getInstance(); }
