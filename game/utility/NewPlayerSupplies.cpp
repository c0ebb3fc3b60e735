/*
 * Turns what the host tells of a day's supplies into rewards, and shows the rules that go with
 * them.
 */
#include "game/utility/NewPlayerSupplies.h"

#include <string>
#include <string_view>

#include "CommonLib/Lang.h"
#include "host/GameSettings.h"
#include "host/PortActController.h"
#include "host/TipsView.h"

std::optional<std::vector<RewardEntry>> newPlayerSupplies(int day) {
    const Value told = PortActController::getNewRewardArray(day);
    // No array means an unknown day and gives nullopt; an empty array gives an empty list, so
    // callers can tell the two apart.
    if (!told.isArray()) return std::nullopt;
    std::vector<RewardEntry> supplies;
    for (const Dictionary& record : told.array().records()) {
        const Dictionary value = record.dictionary("value");
        const bool isComplete = record.has("type") && value.has("id") && value.has("num");
        // An incomplete record still adds an entry, so that the third record stays the third
        // supply.
        supplies.push_back(isComplete ? RewardEntry(enumNumber(record["type"]), value["id"], value["num"])
                                      : RewardEntry());
    }
    return supplies;
}

void showNewPlayerRules() {
    std::string text;
    for (const char* id : {"106039", "106040", "106041", "106042", "106043"}) {
        // On this platform the last rule is left out. The string_view makes this compare the text
        // instead of two pointers.
        if (std::string_view(id) == "106043" && GlobalData::isXiaoMiPlatForm()) break;
        text += (text.empty() ? "" : "\n") + getLang(id);
    }
    TipsView::show(text);
}
