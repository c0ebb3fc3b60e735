// Host events that open the skills of the lord and his generals.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "host/PlayerInfo.h"

namespace {

/// Of a general that the event names, or of the player's first one.
void openSkillList(const Value& data, std::string_view) {
    const Dictionary wish = data.dictionary();
    Value general = wish["info"];
    if (!general) {
        const Dictionary generals = GlobalData::generals();
        if (generals.empty()) return;
        general = generals.begin()->second;
    }
    openFull("GeneralSkillListPopUpView", {general, wish.text("abilityId", "50000"), wish.text("skillId")});
}

const EventRows events{
    {"open_UseSkillPopUpView", opensDialog<"ActiveSkillView">},
    {"open_GeneralSkillListPopUpView", openSkillList},
};

}  // namespace
