// Which picture shows a gift pack: that of its downloaded art in the player's language, or what stands in for it.
#pragma once

#include <string>

#include "game/controller/GiftPack.h"

/// Shown until the art is there.
constexpr char kPackPlaceholder[] = "c513_lbv4_morentu.png";

/// The frame, with its sheet loaded.
std::string packArt(const GiftPack& pack);
/// The same whatever the player's language is.
std::string plainPackArt(const GiftPack& pack);
