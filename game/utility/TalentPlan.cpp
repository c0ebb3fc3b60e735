/*
 * Reads a tree of talents from configuration fields, where lists separated by "|" describe the
 * talents by position. plannedTalents joins the lists by index into records, and gets each list
 * through talentTreeField, which prefers the lord's group and otherwise looks in the tree's own
 * row.
 */
#include "game/utility/TalentPlan.h"

#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/DBXMLManager.h"
#include "host/Value.h"

std::string talentTreeField(const std::string& tree, const char* name) {
    const Dictionary lords = DBXMLManager::getGroupByKey("ab");
    return lords.has(tree) ? lords.dictionary(tree).text(name) : fieldOf(tree, name);
}

std::vector<PlannedTalent> plannedTalents(const std::string& tree) {
    const auto field = [&](const char* name) { return splitString(talentTreeField(tree, name), "|"); };
    const auto ids = field("skill"), places = field("position"), relations = field("relation");
    std::vector<PlannedTalent> talents;
    for (std::size_t i = 0; i < ids.size() && i < places.size(); ++i) {
        const auto place = splitString(places[i], ";");
        // "3;2" gives row 3 and column 2; fewer than two parts are no place.
        if (place.size() < 2) continue;
        PlannedTalent talent{ids[i], Value(place[0]).integer(), Value(place[1]).integer(), {}};
        for (const std::string& id : splitString(pieceAt(relations, i), ";")) {
            // An empty relation thus leaves `next` empty.
            if (!id.empty()) talent.next.push_back(id);
        }
        talents.push_back(std::move(talent));
    }
    return talents;
}
