// Small pictures that the screens of the hero hall share.
#pragma once

#include <string>

class Node;

/// A row of stars around the middle of `row`, `apart` points from one to the next.
void showHeroStars(Node* row, int stars, float apart = 14);
/// A skill's picture alone in `holder`; nothing for an empty name.
void showSkillIconIn(Node* holder, const std::string& frame);
