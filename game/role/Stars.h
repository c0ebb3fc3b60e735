// The five stars of a medal or an achievement.
#pragma once

class Node;

constexpr int kStars = 5;

/// `stars` holds one sprite for each, tagged from 0.
void fillStars(Node& stars, int full);
