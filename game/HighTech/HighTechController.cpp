#include "game/HighTech/HighTechController.h"

#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "game/HighTech/HighTechNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

void HighTechController::initServerData(const Dictionary& login) {
    if (!login.has("sagetower_science")) return;
    const Array sciences = login.array("sagetower_science");
    if (!isBuilt_) {
        sciences_ = sciences;
        return;
    }
    for (const Value& science : sciences) updateScience(science.dictionary());
}

void HighTechController::build() {
    isBuilt_ = true;
    for (const auto& [id, row] : getGroupByKey("saga_tower_science_base")) researches_[id];
    for (const auto& [id, entry] : getGroupByKey("saga_tower_science_up")) {
        const Dictionary row = entry.dictionary();
        const auto research = researches_.find(row.text("science_id"));
        if (research == researches_.end()) continue;
        const auto numbers = splitString(row.text("effect"), ";");
        const auto values = splitString(row.text("value"), ";");
        auto& effects = research->second.effects[row.integer("science_lv")];
        for (std::size_t i = 0; i < numbers.size() && i < values.size(); ++i) {
            if (!numbers[i].empty()) effects[Value(numbers[i]).integer()] = Value(values[i]).number();
        }
    }
    for (const Value& science : std::exchange(sciences_, {})) updateScience(science.dictionary());
}

HighTechData* HighTechController::find(const std::string& researchId) {
    if (!isBuilt_) build();
    const auto research = researches_.find(researchId);
    return research == researches_.end() ? nullptr : &research->second;
}

void HighTechController::updateScience(const Dictionary& science) {
    HighTechData* research = find(science.text("id"));
    if (!research) return;
    research->level = science.integer("level");
    research->finishTime = GlobalData::changeTime(science.number("endtime") / 1000);
}

void HighTechController::endCDSearch(const Dictionary& queue) {
    if (!queue.has("itemObj")) return;
    const Dictionary item = queue.dictionary("itemObj");
    const Dictionary science = item.dictionary("science");
    if (science.empty()) return;
    updateScience(science);
    if (item.boolean("finished")) {
        endFinishSearch(science.text("id"));
    } else {
        CCSafeNotificationCenter::postNotification(kResearchSpedUp, science["id"]);
    }
}

void HighTechController::endFinishSearch(const std::string& researchId) {
    HighTechData* research = find(researchId);
    if (!research) return;
    research->finishTime = 0;
    // The level's effects take the place of those of the level below.
    const auto change = [&](int level, double sign) {
        for (const auto& [effect, value] : research->effects[level]) {
            GlobalData::setEffectValueByNum(effect, GlobalData::getEffectValueByNum(effect) + sign * value);
        }
    };
    change(research->level, 1);
    if (research->level > 0) change(research->level - 1, -1);
    CCSafeNotificationCenter::postNotification(kResearchFinished, researchId);
}

void HighTechController::endCancelSearch(const Dictionary& queue) {
    const Dictionary science = queue.dictionary("science");
    if (science.empty()) return;
    updateScience(science);
    CCSafeNotificationCenter::postNotification(kResearchCancelled, science["id"]);
}
