/*
 * Lays out the battlefield on the world map and counts the score of the towers that the player's
 * marches hold. open must register the two callbacks before marches can take towers; begin then
 * places towers and castles and resets the score. A march that wins a tower is stamped with the
 * time, and its score is worked out from that stamp, either while it stays or when it leaves.
 */
#include "local/game/DragonField.h"

#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "host/WorldCityType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/game/Garrisons.h"
#include "local/game/Marches.h"
#include "local/game/NeutralLand.h"
#include "local/game/WorldTiles.h"

namespace {

constexpr char kLand[] = "dragonField", kHeldSince[] = "heldSince";
constexpr int kMiddle = 600;

// Offsets are counted from the field's middle, so x 3 and y 0 give the tile at 603, 600.
void place(Dictionary& tiles, int x, int y, const Dictionary& tile) {
    tiles.set(std::to_string(WorldTiles::indexOf(kMiddle + x, kMiddle + y)), tile);
}

}  // namespace

void DragonField::open() {
    host_.neutralLand().setGarrison(WorldCityType::AllianceTower,
                                    {.arrive = [this](const Dictionary& march) { return arrive(march); },
                                     .leave = [this](const Dictionary& march) { leave(march); }});
}

void DragonField::begin(const Side& one, const Side& other, bool isFighting) {
    constexpr int kGuards = 400, kLevel = 28;
    isFighting_ = isFighting;
    earned_ = 0;
    Dictionary tiles;
    for (const auto& [x, y] : {std::pair{0, -3}, {3, 0}, {0, 3}, {-3, 0}})
        place(tiles, x, y,
              {{"cityType", static_cast<int>(WorldCityType::AllianceTower)}, {"level", 1}, {"troops", kGuards}});
    int side = -1;
    for (const Side& lords : {one, other}) {
        int apart = -1;
        for (const std::string& lord : lords) {
            // The first side's castles stand at 596, 594 and 596, 598, the second's at 604, 602
            // and 604, 606, outside the ring of towers.
            place(tiles, 4 * side, 4 * side + 2 * apart,
                  {{"cityType", static_cast<int>(WorldCityType::PlayerCity)}, {"level", kLevel}, {"name", lord}});
            apart = 1;
        }
        side = 1;
    }
    Dictionary world = host_.object("WorldController")->data;
    if (DragonWorldCupManager::isDragonGlobalServer()) world.set("tiles", tiles);
    else
        world.dictionary("lands").set(kLand, Dictionary{{"selfPoint", Dictionary{{"x", kMiddle}, {"y", kMiddle}}},
                                                        {"tiles", tiles},
                                                        {"m_marchInfo", Dictionary()}});
}

bool DragonField::arrive(Dictionary march) const {
    // False tells the caller that the march wasn't handled here.
    if (!DragonWorldCupManager::isDragonGlobalServer()) return false;
    Dictionary tower = buildingAt(host_, march.integer("endPointIndex"));
    // A tie goes to the guards: against 400 of them a strength of 400 is sent home and 401 takes
    // the tower. Who only watches is sent home whatever the strength.
    if (!isFighting_ || tower.integer("troops") >= strengthOf(march)) {
        host_.hint(host_.text(isFighting_ ? "host_building_held" : "worldcup_only_watching"));
        callMarchBack(host_, march.text("uuid"));
        return true;
    }
    tower.remove("troops");
    // The stamp must be set before the march stays, because earnedBy gives nothing without it.
    march.set(kHeldSince, host_.worldTime());
    host_.hint(host_.text("worldcup_tower_taken"));
    return stay(march);
}

void DragonField::leave(const Dictionary& march) { earned_ += earnedBy(march); }

double DragonField::earnedBy(const Dictionary& march) const {
    constexpr double kInSecond = 5;
    // Holding a tower for 12 seconds brings 60.
    return march.has(kHeldSince) ? (host_.worldTime() - march.number(kHeldSince)) * kInSecond : 0;
}

int DragonField::score() const {
    // Score banked by marches that left is joined with what the present ones have earned so far;
    // the fraction is dropped only at the end.
    double score = earned_;
    for (const auto& [uuid, march] : host_.object("WorldController")->data.dictionary("m_marchInfo").records())
        score += earnedBy(march);
    return static_cast<int>(score);
}
