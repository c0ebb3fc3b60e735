// Small signs that tell what a missing picture stands for.
#pragma once

#include "engine/Painter.h"

enum class Sign {
    None,
    Close,
    Plus,
    Minus,
    Left,
    Right,
    Up,
    Down,
    Tick,
    Info,
    Coin,
    Gem,
    Star,
    Shield,
    Person,
    Scroll,
    Clock,
    Chest,
    Flask,
    Log,
    Ingot,
    Wheat,
    Lock,
    Hills
};

/// `size`: pixels of its sides.
std::unique_ptr<Texture> paintSign(Sign sign, painting::Ink color, int size = 64);
