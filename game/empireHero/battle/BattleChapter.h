// A chapter of the idle battles: its row of the group "new_chapter", and what opens it.
#pragma once

#include <string>

class BattleChapter {
public:
    explicit BattleChapter(std::string id) : id_(std::move(id)) {}

    /// The one before it is finished; true for a chapter that follows none.
    bool isNextInStory() const;
    /// The level of the hero hall that it takes.
    int hallLevel() const;
    bool hasHall() const;
    bool isOpen() const;

private:
    std::string field(const char* name) const;

    std::string id_;
};
