/*
 * Keeps one store of fighters for all scenes, which look them up by id or drop their own by
 * prefix.
 */
#include "game/ecs/World.h"

#include "host/Value.h"

World& World::getInstance() {
    static World world;
    return world;
}

Entity* World::getEntity(std::string_view id) { return findIn(m_entitys, id); }

void World::removeEntities(std::string_view prefix) {
    std::erase_if(m_entitys, [&](const auto& entry) { return entry.first.starts_with(prefix); });
}
