// One place of the hero lists: a hero, a prisoner, a free place or one that is not open.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HeroHeadCell_ui.h"
#include "game/hero/HeroInfo.h"

enum class NewHeroListEntrance { HallOfHero = 1, Prison = 2, Graveyard = 3 };

/// What a list shows, three a row: hero ids or keys of prisoners, "empty" for a free place, "lock" for a closed one.
using HeroSlots = std::vector<std::string>;

class NewHeroHeadCell : public Node {
public:
    static std::shared_ptr<NewHeroHeadCell> create(NewHeroListEntrance entrance, std::shared_ptr<const HeroSlots> slots,
                                                   std::size_t place);

    bool onTouchBegan(float x, float y) override;
    /// However far the finger went: the list scrolls along.
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;
    void onClickGet();

    std::shared_ptr<HeroHeadCell_ui> ui;

private:
    const std::string& entry() const { return (*slots_)[place_]; }
    void show();
    void showPrisoner();
    void showHero(const NewHeroInfo& hero);
    void showState(HeroState state);
    void showNeeds(const NewHeroInfo& hero);
    void showCivilization(const NewHeroInfo& hero, int faction);
    void setNeeds(const std::string& description, const std::string& now, bool ready);

    NewHeroListEntrance entrance_{};
    std::shared_ptr<const HeroSlots> slots_;
    std::size_t place_ = 0;
    /// The hero's fragments.
    std::string itemId_;
    /// All that the hero asks for is there.
    bool ready_ = false;
};
