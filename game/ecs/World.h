// The fighters of every fight that is being shown, by id. Each scene names its own with a prefix of its own.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "game/ecs/AnimationComponent.h"
#include "game/ecs/BloodBarComponent.h"
#include "game/ecs/HeroConst.h"
#include "game/ecs/LifeComponent.h"

/// One fighter on one seat. He may lack any of his components.
struct Entity {
    int seatIdx = 0;
    CampType camp = CampType::None;
    std::unique_ptr<LifeComponent> lc;
    std::unique_ptr<AnimationComponent> ac;
    std::unique_ptr<BloodBarComponent> bbc;
};

class World {
public:
    using Entities = std::map<std::string, Entity, std::less<>>;

    static World& getInstance();

    Entity& createOrGetEntity(const std::string& id) { return m_entitys[id]; }
    /// Nothing for an unknown id.
    Entity* getEntity(std::string_view id);
    Entities& getAllEntity() { return m_entitys; }
    void removeEntity(const std::string& id) { m_entitys.erase(id); }
    void removeAllEntity() { m_entitys.clear(); }
    /// All whose ids begin with `prefix`.
    void removeEntities(std::string_view prefix);

private:
    Entities m_entitys;
};
