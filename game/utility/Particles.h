// Effects that are added to a node and last as long as it does.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"

/// Nothing where the host lacks the effect. "particle/NAME" is a file of the host's.
NodePtr addParticle(Node& to, std::string_view name, Vec2 at = {});
/// The effects NAME0, NAME1 and so on, or from another number on.
void addParticles(Node& to, std::string_view name, int count, int first = 0, Vec2 at = {});
/// The same on a node of their own, which goes after a moment.
NodePtr burstParticles(Node& to, std::string_view name, int count, int first = 0);
/// NAME1, NAME2 and so on in place of what is there.
void playParticles(Node& place, std::string_view name, int count);

/// The glow around what waits for a tap.
void addGlow(Node& to);
/// Flames along the four sides of a rectangle.
void addFireFrame(Node& to, const Rect& around);
