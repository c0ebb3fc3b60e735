// The pages behind the guide's cover: a menu of topics, and what they tell.
#pragma once

#include <memory>
#include <string>

#include "game/utility/GuideBook.h"

/// The five topics.
std::shared_ptr<GuidePage> createTopicMenu();
/// A kind of soldier with its special skills (Glory6Introduce4.cpp).
std::shared_ptr<GuidePage> createArmyPage(const std::string& armyId);

enum IntroduceText : int {
    page_type_knight = 1,    ///< the new army as a whole
    page_type_knight_1 = 2,  ///< its kinds
    page_type_knight_2,
    page_type_knight_3,
    page_type_knight_4,
    page_type_lode,
    page_type_kingdom,
};
enum IntroType : int { intro_type_background = 1, intro_type_howtoplay = 2 };
std::shared_ptr<GuidePage> createTextPage(int page, IntroType type);
