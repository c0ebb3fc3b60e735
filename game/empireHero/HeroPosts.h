// The heroes on the posts of the city, as a screen changes them: the garrison, or the offices.
#pragma once

#include <memory>

#include "game/empireHero/EmpireHeroManager.h"

/// What one screen has on its posts. The server hears of it when the player leaves.
class HeroPosts {
public:
    explicit HeroPosts(EmpireHeroSelectType use);

    const HeroPicks& picks() const { return picks_; }
    void set(int slot, int heroId) { picks_.set(slot, heroId); }
    /// The roster has come, or the server has refused: what the player hasn't changed since follows it.
    void reload();
    /// Sends what differs from the list that was sent last. Another player's posts are left alone.
    void save();

private:
    EmpireHeroSelectType use_;
    std::weak_ptr<const void> player_;
    HeroPicks picks_, saved_;
};
