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
    /// Sends what differs from the posts at opening, or takes back what was sent since. Another player's are left alone.
    void save();

private:
    EmpireHeroSelectType use_;
    /// Gone with the player whose posts they are.
    std::weak_ptr<HeroAutoFightController> idleBattle_;
    HeroPicks picks_, opening_, sent_;
};
