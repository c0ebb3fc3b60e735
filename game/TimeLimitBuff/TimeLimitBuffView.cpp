// The buffs that the whole server has now.
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/utility/RecordList.h"
#include "host/CommonDevice.h"

namespace {

class TimeLimitBuffView : public RecordDialog {
public:
    static NodePtr create() {
        return build<TimeLimitBuffView>(getLang("server_buffs"), buffs, getLang("server_buffs_none"));
    }

private:
    static Rows buffs() {
        Rows rows;
        for (const auto& [id, entry] : getGroupByKey("server_buff")) {
            const Dictionary row = entry.dictionary();
            const double value = CCCommonUtilsForLua::getEffectValueByNum(row.integer("buff_effect"));
            if (value > 0) rows.push_back({getLang(row.text("name")), "+" + numberText(value) + "%"});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"TimeLimitBuffView", creates<&TimeLimitBuffView::create>}};
const ScreenRows screenRows(screens);

}  // namespace
