// How lists write an amount that is won or promised. What a player owns is a plain number.
#pragma once

#include <string>

#include "host/Value.h"

class Label;

/// "X1,500", which a label shows with a times sign; empty when it is no number.
std::string wonAmount(const Value& amount);
/// The same on a tile that is so wide: what would run over its edge is shortened, "X50K".
void showTileAmount(Label& label, const Value& amount, float room);
