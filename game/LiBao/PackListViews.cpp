// The subscription, and how it is bought.
#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/RecordList.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

namespace {

using Packs = GiftPacks;

LiBaoController& packs() { return LiBaoController::getInstance(); }

// Each pack is dereferenced unchecked, so the list must hold no empty pointer. A pack with 0 or
// fewer seconds left gets an empty time text instead of a count.
std::vector<RecordRow> rowsOf(const Packs& list) {
    std::vector<RecordRow> rows;
    for (const GiftPackPtr& pack : list) {
        const double left = pack->secondsLeft(getWorldTime());
        rows.push_back({getLang(pack->name), left > 0 ? getLang("pack_time_left", format_time(left)) : std::string(),
                        LuaController::getDollarString(pack->dollar, pack->product_id), [id = pack->id] {
                            // The row keeps only a copy of the pack's id, so a tap does not depend
                            // on the pack object still being there. The dialog is closed before
                            // the payment starts.
                            packs().closeForPurchase();
                            packs().callPayment(id);
                        }});
    }
    return rows;
}

class LuaSubscribeView : public RecordDialog {
public:
    static NodePtr create() {
        return build<LuaSubscribeView>(getLang("packs_subscription"),
                                       [] {
                                           // The pack is looked up inside the function, at each
                                           // call. An empty pointer becomes an empty list here,
                                           // because rowsOf() could not take it.
                                           const auto pack = packs().hasItemByType("300");
                                           return rowsOf(pack ? Packs{pack} : Packs{});
                                       },
                                       getLang("packs_sold_out"), {GOLDEXCHANGE_LIST_CHANGE});
    }
};

const ScreenRow screens[] = {
    {"LuaSubscribeView", creates<&LuaSubscribeView::create>},
};
const ScreenRows screenRows(screens);

}  // namespace
