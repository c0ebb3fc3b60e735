// Host events that open the item dialogs, the shared popups and the merchant.
#include "CommonLib/Analytics.h"
#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "host/RewardData.h"

namespace {

/// "rewardId" may name a kind of list behind a bar.
void openRewardList(const Dictionary& data) {
    // "77|1" gives the id "77" and kind 1. The rewards are looked up by the id alone, while the
    // kind picks the title and goes along to the dialog.
    const auto parts = splitString(data.text("rewardId"), "|");
    const std::string rewardId = pieceAt(parts, 0);
    const int showType = Value(pieceAt(parts, 1)).integer();
    const Array rewards = GlobalData::getCachedRewardData(rewardId);
    // Rewards not in the cache are asked for, but the dialog doesn't wait: it opens at once with
    // an empty list and the id.
    if (rewards.empty()) GlobalData::checkAndRequestRewardData(rewardId);
    openDialog("RewardListShowView", {Dictionary{{"rewardId", rewardId},
                                                 {"reward", rewards},
                                                 {"btnName", getLang("confirm")},
                                                 {"titleName", getLang(showType == 0 ? "9200220" : "9200221")},
                                                 {"showtype", showType}}});
}

// Passes the event's value on as it came. The presence of "isLog" is what counts, so even a false
// value there writes the log.
void openMerchant(const Value& data, std::string_view) {
    openFull("MerchantView", {data});
    if (data.dictionary().has("isLog")) postEventLog("logMerchantAvatar");
}

// Each row ties an event name to what opens its screen. Arguments are positional, so their order
// and kind here have to fit what the screen named takes.
const EventRows events{
    {"open_BagExchangeView", withData<[](const Dictionary& data) { openFull("BagExchangeView", {data["itemId"]}); }>},
    {"open_ItemGetMethodView",
     withData<[](const Dictionary& data) { openDialog("ItemGetMethodView", {data.text("itemId")}); }>},
    {"open_ItemStatusView", opensFullWithData<"ItemStatusView">},
    {"open_UseItemStatusView", withData<[](const Dictionary& data) {
         openFull("UseItemStatusView",
                  {data.integer("type"), data.text("title"), data.text("description"), data.boolean("statusFlag")});
     }>},
    {"open_UseToolView", withData<[](const Dictionary& data) {
         // "dict" goes on unconverted, unlike the two texts around it.
         openFull("UseToolView", {data.text("type"), data["dict"], data.text("title")});
     }>},
    {"open_UseResToolView",
     withData<[](const Dictionary& data) { openFull("UseResToolView", {data.integer("resType")}); }>},
    {"open_ComposeMaterialView", withData<[](const Dictionary& data) {
         // Without "ids" there are no recipes to show, so the event does nothing.
         if (data.has("ids")) openDialog("ComposeMaterialView", {data["ids"]});
     }>},
    {"open_CommonChangeNameView", withData<[](const Dictionary& data) { openDialog("CommonChangeNameView", {data}); }>},
    {"open_MerchantExchangeView", opensDialog<"MerchantExchangeView">},
    {"open_MerchantView", openMerchant},
    {"showVipDetailView", opensFull<"VipDetailView">},
    {"openChooseItemView",
     [](const Value& itemId, std::string_view) {
         // The id has to come as text and is handed on as a number; any other kind of value is
         // ignored.
         if (itemId.isText()) openDialog("SelectInNView", {itemId.integer()});
     }},
    {"open_GoodsRewardListView", withData<openRewardList>},
    {"open_NewMerchantView", opensFull<"NewMerchantView">},
    {"open_AllStoreView", opensFull<"AllStoreView">},
};

}  // namespace
