// The pages of the guide to the civilizations.
#pragma once

#include <memory>

#include "game/utility/GuideBook.h"

/// The menu: background, buildings, heroes, dragons and the kingdom.
std::shared_ptr<GuidePage> createCivilizationTopics();
