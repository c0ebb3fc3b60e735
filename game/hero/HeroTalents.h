// Whose talents a tree shows: a hero's, or those that a caller plans for himself, of which the server hears nothing.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/hero/HeroManager.h"

/// Talents that are only planned. The caller keeps it.
struct TalentPreview {
    /// Levels by talent id.
    HeroTalents talent;
    int leftPoint = 0;
    /// A tap on a talent of the tree.
    std::function<void(const std::string& skillId)> touchCellFunc = {};
    /// Some levels of a talent are wanted; their points are taken already. The caller adds them to `talent`.
    std::function<void(const std::string& skillId, int levels)> onUpdateClick = {};
};

/// One tree of a hero's, or of the lord's while it is only planned.
struct TalentTree {
    std::string heroId;
    /// The row that plans it.
    std::string group;
    /// 1 to 3.
    int tab = 1;
    std::shared_ptr<TalentPreview> preview = {};

    int level(const std::string& skillId) const;
    /// Those that can still be spent.
    int points() const;
    /// The first one can be learned, and each that a mastered one leads to.
    bool isLearnable(const std::string& skillId) const;
    bool isMastered(const std::string& skillId) const;
    /// A hero who is away can't learn.
    bool canLearn() const;
    /// Points spent in the tree.
    int spent() const;
};

int talentMaxLevel(const std::string& skillId);
