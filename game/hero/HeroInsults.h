// What is seen when a prisoner is insulted.
#pragma once

#include <memory>

class Node;

/// An animation that plays once and removes itself, for a `HeroInsultType`. Nothing for insults without one, and while
/// the heroes' art is not there.
std::shared_ptr<Node> getHeroInsultAnimation(int insult);
