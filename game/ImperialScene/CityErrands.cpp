// The errands of the city's figures, and the reward boxes on its streets.
#include <algorithm>

#include "CommonLib/Random.h"
#include "game/ImperialScene/ImperialFigures.h"
#include "game/ImperialScene/ImperialNpc.h"
#include "game/ImperialScene/ImperialScene.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "host/FunBuildController.h"
#include "host/ImperialData.h"

// Brings buildingIds_, the sites that have been given workers, in line with what is being built
// now. Ended sites release their workers and leave the list; then new sites call for some.
void ImperialScene::checkNewCreateUpBuild() {
    std::vector<int> sites;
    for (const Value& id : FunBuildController::getCurBuildingUpingBuildId()) sites.push_back(id.integer());
    const auto isSite = [&](int id) { return std::find(sites.begin(), sites.end(), id) != sites.end(); };

    std::erase_if(buildingIds_, [&](int id) {
        if (isSite(id)) return false;
        for (const auto& npc : npcs) {
            const auto worker = std::dynamic_pointer_cast<ImperialWorkerNpc>(npc);
            const bool isThere = worker && worker->state() == NpcState::Working;
            if (isThere && worker->helpBuildData().buildingId == id) worker->setFree();
        }
        return true;
    });
    for (const int id : sites) {
        const bool hasWorkers = std::find(buildingIds_.begin(), buildingIds_.end(), id) != buildingIds_.end();
        // A site is listed only once somebody was sent, so one that found no free worker is tried
        // again at the next call.
        if (!hasWorkers && callFreeNpcGoBuild(id)) buildingIds_.push_back(id);
    }
}

bool ImperialScene::callFreeNpcGoBuild(int buildingId) {
    const auto& locations = FunBuildLocation();
    const auto* location = findIn(locations, ImperialSceneLuaManager::getPosIdByBuildingId(buildingId));
    return location && sendWorkers(buildingId, *location);
}

// Gives each side of the site one worker who is not working, in the order of npcs rather than by
// distance. With two such workers and three sides, the third side gets nobody, yet the result is
// true.
bool ImperialScene::sendWorkers(int buildingId, const BuildLocation& location) {
    auto side = location.sides.begin();
    for (const auto& npc : npcs) {
        if (side == location.sides.end()) break;
        const auto worker = std::dynamic_pointer_cast<ImperialWorkerNpc>(npc);
        if (!worker || worker->state() == NpcState::Working) continue;
        // Sides count streets from 1: side 3 is the line at index 2.
        const StreetLine line = ImperialLines()[*side++ - 1];
        HelpBuildData data;
        data.route = getNearearestRoute(worker->street(), worker->getPosition(), line, line.middle()).points;
        data.endPt = line.middle();
        data.line = line;
        data.buildingId = buildingId;
        data.buildPos = location.pos;
        worker->setGotoHelpBuild(data);
    }
    // True if at least one worker was sent.
    return side != location.sides.begin();
}

// Sends the citizen with the shortest route who is not working. False means that nobody was sent,
// and the box uses this to stay open to taps.
bool ImperialScene::callNpcGetRwd(const ImperialRwdBox* box) {
    if (!box) return false;
    std::shared_ptr<ImperialCitizenNpc> nearest;
    Route best;
    // Also a limit: a route of this length or more is not taken.
    best.length = 1'000'000;
    for (const auto& npc : npcs) {
        const auto citizen = std::dynamic_pointer_cast<ImperialCitizenNpc>(npc);
        if (!citizen || citizen->state() == NpcState::Working) continue;
        Route route = getNearearestRoute(citizen->street(), citizen->getPosition(), box->line, box->getPosition());
        // On equal lengths the citizen found first keeps the errand.
        if (!route.found || route.length >= best.length) continue;
        best = std::move(route);
        nearest = citizen;
    }
    if (!nearest) return false;
    GoRwdData data;
    data.route = std::move(best.points);
    data.line = box->line;
    data.endPt = box->getPosition();
    data.index = box->rwdIdx;
    nearest->setGoToGetRwd(data);
    return true;
}

void ImperialScene::clearBaoxiangs() {
    for (const auto& box : baoxiangs_) box->removeFromParent();
    baoxiangs_.clear();
}

void ImperialScene::refreshAllBaoxiang() {
    constexpr int kBehindFigures = 5;
    // Comes before the race check, so boxes left from earlier disappear even where no new ones are
    // set.
    clearBaoxiangs();
    if (RACE_TYPE_ != 0) return;
    const auto all = ImperialLines();
    // A copy to draw from: each street used is struck off, so no two boxes share one. Five rewards
    // on three streets give three boxes.
    std::vector<StreetLine> free(all.begin(), all.end());
    for (const auto& [index, reward] : citizens().rwds()) {
        if (free.empty()) break;
        const auto street = free.begin() + randomBelow(static_cast<int>(free.size()));
        auto box = ImperialRwdBox::create(index);
        box->line = *street;
        box->setPosition(street->middle());
        // Only after the line and its middle were read, since erasing makes the iterator invalid.
        free.erase(street);
        // Five below the depth for its height, so a figure at the same height is drawn in front of
        // the box.
        addToCity(box, depthAt(box->getPositionY()) - kBehindFigures);
        baoxiangs_.push_back(std::move(box));
    }
}

void ImperialScene::onGetRmvBaoxiang(int rwdIdx) {
    std::erase_if(baoxiangs_, [&](const auto& box) {
        if (box->rwdIdx != rwdIdx) return false;
        box->removeFromParent();
        return true;
    });
}
