// A hero who is yet to be won: who he is, what he asks for, and the button that wins him or leads to what is missing.
#pragma once

#include <memory>
#include <string>

#include "game/hero/HeroInfo.h"

class HeroMainView_ui;
class Node;

class HeroRecruitArea {
public:
    explicit HeroRecruitArea(const HeroMainView_ui& ui);

    void show(const NewHeroInfo& hero);
    void recruit() const;

private:
    void showPicture(const std::string& frame) const;
    void showRequirement(const std::string& markup);
    std::string civilizationNeeded(const NewHeroInfo& hero);
    std::string fragmentsNeeded(const NewHeroInfo& hero);
    /// Green when he can come, red when not.
    const char* mark() const { return ready_ ? "<c 00ff00ff>" : "<c ff0000ff>"; }

    const HeroMainView_ui& ui_;
    std::shared_ptr<Node> stateLabel_, requirement_;
    std::string heroId_;
    /// The civilization that the hero belongs to; 0 for one who is put together from fragments.
    int faction_ = 0;
    std::string fragmentId_;
    /// All that he asks for is there.
    bool ready_ = false;
};
