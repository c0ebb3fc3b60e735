// A hero who is dead or sits in another player's prison: how long until he is back, and what can be done for him.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/hero/HeroInfo.h"

class HeroMainView_ui;
class Label;
class Node;

class HeroLockedArea {
public:
    explicit HeroLockedArea(const HeroMainView_ui& ui);

    void show(const NewHeroInfo& hero);
    /// Who holds a captured hero, and where; nothing for any other.
    void showCaptor(const NewHeroInfo& hero) const;
    /// Shows what is left of a dead hero's time. True once nothing is left.
    bool countDown(const HeroPtr& hero) const;
    void hideRevival() const;

    void letDie() const;
    /// `sent` runs when the player agreed and the request is on its way.
    void revive(std::function<void()> sent) const;

private:
    bool showTime(const NewHeroInfo& hero) const;
    void addCaptorLine(const std::string& markup, float y, std::function<void()> tapped) const;

    const HeroMainView_ui& ui_;
    std::shared_ptr<Label> capturedLabel_;
    std::string heroId_;
};
