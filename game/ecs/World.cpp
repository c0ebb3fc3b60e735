#include "game/ecs/World.h"

World& World::getInstance() {
    static World world;
    return world;
}

Entity* World::getEntity(std::string_view id) {
    const auto found = m_entitys.find(id);
    return found == m_entitys.end() ? nullptr : &found->second;
}

void World::removeEntities(std::string_view prefix) {
    std::erase_if(m_entitys, [&](const auto& entry) { return entry.first.starts_with(prefix); });
}
