// Pictures of heroes, from the packs that the host downloads.
#pragma once

#include <memory>

#include "host/ItemId.h"

class Node;
class Sprite;

struct HeroPictures {
    /// Loads the packs of heroes and, once these are there, of their heads.
    static void loadDynamicHeroResource();
    /// The whole hero, animated where there is art for it and `bePic` does not forbid it. 700 points high unless said
    /// otherwise, standing on its bottom centre.
    static std::shared_ptr<Node> createHeroBody(const ItemId& heroId, float height = 0, bool bePic = false);
    static std::shared_ptr<Sprite> createHeroHead(const ItemId& heroId);
    /// What the hero stands before, from its bottom centre.
    static std::shared_ptr<Sprite> createHeroBackground(const ItemId& heroId);
};
