// How a tree of talents is drawn: its talents with the lines between them, and the ground in the colour of its tab.
#pragma once

#include <string>
#include <vector>

#include "game/hero/HeroTalents.h"
#include "game/utility/TalentPlan.h"

class Node;
class ScrollView;

/// Fills the view from its top. What `mastered` opens is celebrated, and `target` is pointed out; both may be empty.
void showTalentTree(ScrollView& view, const TalentTree& tree, const std::vector<PlannedTalent>& shown,
                    const std::string& mastered = {}, const std::string& target = {});

/// Fills `ground` with strips. Tabs are counted from 0 here.
void showTalentGround(Node& ground, Node& particles, std::size_t tab);
