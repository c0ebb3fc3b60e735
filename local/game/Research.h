// The researches of the player that this game has: those that open places for heroes, or teach the lord a skill.
#pragma once

#include <string>

class LocalHost;

constexpr int kEveryTab = 0;
/// Lists a tab's researches, rows of the configuration group `science`, with one in view.
void openResearch(LocalHost& host, int tab, const std::string& science);
