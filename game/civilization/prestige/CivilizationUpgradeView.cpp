// The levels of a civilization's prestige.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/civilization/CivilizationController.h"
#include "game/utility/RecordList.h"

namespace {

class CivilizationUpgradeView : public RecordDialog {
public:
    static NodePtr create() {
        return build<CivilizationUpgradeView>(getLang("prestige_levels"), levels, getLang("prestige_no_levels"));
    }

private:
    static Rows levels() {
        const CivilizationController& civilization = CivilizationController::getInstance();
        const int reached = civilization.getCivPresigeLevelByType(CivilizationController::getCivilizationType());
        std::vector<int> all;
        for (const auto& [id, row] : getGroupByKey("reputation_level"))
            all.push_back(row.dictionary().integer("reputation_level"));
        std::sort(all.begin(), all.end());
        Rows rows;
        for (const int level : all) {
            rows.push_back({civilization.getCivPrestigeNameByLevel(level),
                            getLang(level <= reached ? "prestige_reached" : "prestige_ahead", level)});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"CivilizationUpgradeView", creates<&CivilizationUpgradeView::create>}};
const ScreenRows screenRows(screens);

}  // namespace
