// Host events and login steps of the gift packs.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/controller/LiBaoController.h"
#include "host/LuaController.h"

namespace {

/// Builds the sale into the place that the host keeps for it.
void openSalePage(const Value& data, std::string_view) {
    const Dictionary page = data.dictionary();
    // The host's node goes in as the view's first argument, so without one there is nothing to
    // build into and the event ends without effect.
    if (const NodePtr place = LuaController::getSaleViewContainer())
        openSelf("LuaGoldExchangeView", {place, page["2"], page["3"]});
}

// Each row ties an event key to what it sets off. Updating and deleting a pack share one
// controller method, told apart by the flag at the end, so a change to that method touches both.
const EventRows events{
    {"openFallsLibaoView", opensFull<"LibaoFallsView">},
    {"open_randomLibao", opensDialogWithData<"RandomLibao">},
    {"open_GoldExchangeView", openSalePage},
    {"createGoldExchangeAdView", withData<[](Dictionary data) {
         // The view gets its place's "show_type" and size as a list of two arguments, in that
         // order.
         const NodePtr advert =
             Screens::getInstance().create("LuaGoldExchangeAdView", {data["show_type"], data.boolean("isSmall")});
         // Written only when a view was made; after a failed create the entry stays as it was,
         // instead of holding a null node.
         if (advert) data.set("advNode", advert);
     }>},
    {"open_LuaLiBaoController", withData<[](const Dictionary& data) { packs().getCurLiBaoMap(data); }>},
    {"push_initLibao", [](const Value& data, std::string_view) { packs().initLibaoData(data.array()); }},
    {"push_insertNewLibao",
     [](const Value& data, std::string_view) {
         // Data of another kind is dropped here, so the controller isn't called with it.
         if (data.isArray()) packs().insertNewLibao(data.array());
     }},
    {"refresh_LibaoItemData",
     [](const Value& data, std::string_view) {
         // The same guard as for a new pack.
         if (data.isArray()) packs().refreshLibaoItemData(data.array());
     }},
    {"update_LibaoItemData", withData<[](const Dictionary& data) { packs().updateLibaoItemData(data, false); }>},
    {"delete_LibaoItemData", withData<[](const Dictionary& data) { packs().updateLibaoItemData(data, true); }>},
    {"newRefreshExchangeData", withData<[](const Dictionary& data) { packs().onNewRefreshExchangeData(data); }>},
    {"push_GiftPopCount", withData<[](const Dictionary& data) { packs().countPopupItem(data); }>},
    {"showLiBaoView", [](const Value& data, std::string_view key) { packs().showLiBaoView(key, data); }},
    {"get_libao_data", ignoringData<[] { LiBaoController::getExchangeDataRefersh(); }>},
};

// Hands the login configuration to the controller at this step.
const LoginRows steps{
    {LoginStep::GiftPackSettings, [](const Dictionary& config) { packs().initConfigData(config); }},
};

}  // namespace
