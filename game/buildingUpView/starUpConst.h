// What the star-up screen and its rows share.
#pragma once

constexpr int kHonourBadge = 200065;
/// The switch under which badges are sold elsewhere.
constexpr char kBadgeSale[] = "sale_badge";
