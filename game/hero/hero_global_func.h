// What the host asks about heroes. Before the login data has come there is nothing to say.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "host/Value.h"

class Node;

/// The hero shown on a building; empty for none.
std::string getHeroIdByBuildingKey(std::string_view buildingKey);
/// The free refines as they were last counted.
Value getHeroXlRefineData();
/// Owned heroes who are free to march.
Value getCanMarchHeroId();
Value getAllHeroId();
/// A copy of a hero's record, without what refining keeps.
Value getHeroInfoById(const Value& heroId);
void addHeroExperience(const Value& heroId, const Value& itemUuid, const Value& count);
/// What is played over a prisoner, or nothing.
std::shared_ptr<Node> getHeroInsultAnimation(int insult);
