/*
 * Fills the eight captions and values of a soldier layout from one table, so that an attribute's
 * labels, text key and number format stand together in one row.
 */
#include "game/soldier/SoldierAttributes.h"

#include <algorithm>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "host/ArmyController.h"

void showAttributes(const ArmyInfo& info, const SoldierLabels& labels) {
    /// Ranges are held in tenths, and nobody reaches less than one.
    const double range = std::max(1.0, info.range() / 10);
    // Power keeps one decimal and upkeep two. A stored range of 45 becomes 4.5, while one of 5
    // would be 0.5 and is raised to 1.
    const struct {
        const AttributeLabels& labels;
        const char* caption;
        std::string value;
    } rows[] = {
        {labels.power, "105034", decimals(info.power(), 1)},
        {labels.attack, "103600", CC_CMDITOA(info.attack())},
        {labels.defence, "103601", CC_CMDITOA(info.defence())},
        {labels.life, "103605", CC_CMDITOA(info.health())},
        {labels.speed, "103602", CC_CMDITOA(info.speed())},
        {labels.load, "103604", CC_CMDITOA(ArmyController::getLoad(info))},
        {labels.range, "103603", CC_CMDITOA(range)},
        {labels.upkeep, "103606", decimals(info.upkeep(), 2)},
    };
    for (const auto& row : rows) {
        row.labels.caption->setString(getLang(row.caption) + ": ");
        row.labels.value->setString(row.value);
    }
}
