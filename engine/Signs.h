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
    Hills,
    Sword,
    Bow,
    Horse,
    Dragon,
    Flag,
    Castle,
    Hammer,
    Eye,
    Lens,
    Cross,
    Helmet,
    Ring,
    Boots,
    Armour,
    Legs,
    Book,
    Pack,
    Bolt,
    Heart,
    Key,
    Flower,
    Egg,
    Wheel,
    Skull,
    Dot
};

/// `size`: pixels of its sides.
std::unique_ptr<Texture> paintSign(Sign sign, painting::Ink color, int size = 64);
