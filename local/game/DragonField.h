// The dragons' battlefield: towers that bring score for as long as the player's troops hold them, between the castles of both
// sides.
#pragma once

#include <array>
#include <string>

#include "host/Value.h"

class LocalHost;

class DragonField {
public:
    /// Two of its lords.
    using Side = std::array<std::string, 2>;

    explicit DragonField(LocalHost& host) : host_(host) {}

    /// From now on troops may hold towers there.
    void open();
    /// Lays out a battle; who only watches it sends no troops.
    void begin(const Side& one, const Side& other, bool isFighting);
    /// What the player has earned in it until now.
    int score() const;

private:
    bool arrive(Dictionary march) const;
    void leave(const Dictionary& march);
    double earnedBy(const Dictionary& march) const;

    LocalHost& host_;
    bool isFighting_ = false;
    double earned_ = 0;
};
