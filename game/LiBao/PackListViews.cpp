// Screens that sell the gift packs of one place.
#include <iterator>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/RecordList.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/Notifications.h"

namespace {

using Packs = GiftPacks;

LiBaoController& packs() {
    return LiBaoController::getInstance();
}

std::vector<RecordRow> rowsOf(const Packs& list) {
    std::vector<RecordRow> rows;
    for (const GiftPackPtr& pack : list) {
        const double left = pack->secondsLeft(getWorldTime());
        rows.push_back({getLang(pack->name),
                        left > 0 ? getLang("pack_time_left", format_time(left)) : std::string(),
                        LuaController::getDollarString(pack->dollar, pack->product_id), [id = pack->id] {
                            packs().closeForPurchase();
                            packs().callPayment(id);
                        }});
    }
    return rows;
}

Packs ofPlaces(std::initializer_list<const char*> places) {
    Packs all;
    for (const char* place : places) {
        Packs there = packs().getExchangeListByShowType(place);
        std::move(there.begin(), there.end(), std::back_inserter(all));
    }
    return all;
}

class RandomLibao : public RecordDialog {
public:
    static NodePtr create() {
        postEventLog("logRandomLibaoEntrance");
        return build<RandomLibao>(getLang("packs_random"), [] { return rowsOf(ofPlaces({"20"})); },
                                  getLang("packs_sold_out"), {GOLDEXCHANGE_LIST_CHANGE});
    }
};

class LibaoCommonPopupView : public RecordDialog {
public:
    static NodePtr create() {
        return build<LibaoCommonPopupView>(getLang("packs_shop"),
                                           [] {
                                               const auto tabs = packs().getTabShowTypeBySort();
                                               const auto first = tabs.find(1);
                                               return rowsOf(first == tabs.end() ? ofPlaces({"0"}) : first->second);
                                           },
                                           getLang("packs_sold_out"), {GOLDEXCHANGE_LIST_CHANGE});
    }
};

class LuaSubscribeView : public RecordDialog {
public:
    static NodePtr create() {
        return build<LuaSubscribeView>(getLang("packs_subscription"),
                                       [] {
                                           const auto pack = packs().hasItemByType("300");
                                           return rowsOf(pack ? Packs{pack} : Packs{});
                                       },
                                       getLang("packs_sold_out"), {GOLDEXCHANGE_LIST_CHANGE});
    }
};

class FortressSellView : public RecordPage {
public:
    static NodePtr create() {
        return build<FortressSellView>(getLang("packs_expedition"),
                                       [] {
                                           return rowsOf(ofPlaces({"51", "52", "53"}));
                                       },
                                       getLang("packs_sold_out"), {GOLDEXCHANGE_LIST_CHANGE});
    }
};

const ScreenRow screens[] = {
    {"RandomLibao", creates<&RandomLibao::create>},
    {"LibaoCommonPopupView", creates<&LibaoCommonPopupView::create>},
    {"LuaSubscribeView", creates<&LuaSubscribeView::create>},
    {"FortressSellView", creates<&FortressSellView::create>, {}, Shown::Full},
};
const ScreenRows screenRows(screens);

}  // namespace
