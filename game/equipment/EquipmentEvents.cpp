// Host events and login steps of equipment: forge, catalogue, knight titles and loadouts.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/controller/EquipmentController.h"
#include "game/controller/QueueController.h"

namespace {

const QueueOwner queueOwner({
    .type = TYPE_MATE,
    .cut = [](const Dictionary& queue) { equipment().endCDCreateTool(queue); },
});

/// The host's suit screen came or went: what was put on counts no longer.
void clearPutOn() {
    // Both are dropped on entering as well as on leaving, so a suit's screen doesn't begin with
    // the stones or pieces chosen on the one before.
    equipment().clearCachedStonePutOnData();
    equipment().clearCachedEquipPutOnData();
}

void openCrystalEquipment(const Value& data, std::string_view) {
    const Dictionary wish = data.dictionary();
    // The presence of "useAnim" is what counts, whatever its value. Without a page the view opens
    // at page 1.
    const FullOptions options =
        wish.has("useAnim") ? FullOptions{.needLayout = true, .useAnimation = true} : FullOptions{};
    openFull("EquipLongjingView", {wish.integer("enterPage", 1)}, options);
}

// Handlers return nothing. Those that answer the host set a key in the dictionary that came with
// the event; the others open a screen or pass the wish on to the controller.
const EventRows events{
    {"open_StoneSelectView", withData<[](const Dictionary& data) {
         // Both values go on as they came. The forge opens the same dialog with a third argument,
         // which is left out here.
         openDialog("StoneSelectView", {data["groupId"], data["posy"]});
     }>},
    {"get_put_stone_id", withData<[](Dictionary data) {
         // Without a group no "itemId" is set, so the asker has to be ready for the key to be
         // absent.
         if (data.has("groupId"))
             data.set("itemId", equipment().getPutOnStoneByEquipGroupId(data.integer("groupId")));
     }>},
    {"suit_detailview_onenter", ignoringData<clearPutOn>},
    {"suit_detailview_onexit", ignoringData<clearPutOn>},
    {"forge_suit_equip_with_stone", withData<[](const Dictionary& data) {
         equipment().startForgeSuitEquipWithStone(data.integer("groupId"), data.text("uuid"));
     }>},
    {"open_EquipmentCreateView",
     withData<[](const Dictionary& data) { openFull("EquipmentCreateView", {data.integer("itemId")}); }>},
    {"createSuitStoneView", withData<[](Dictionary data) {
         // The view is made but not opened: it goes back under "stoneView" for the asker to place.
         // Without a height, or when it can't be made, the key isn't set.
         if (!data.has("height")) return;
         if (const NodePtr view = Screens::getInstance().create("SuitStoneView", {data.integer("height")}))
             data.set("stoneView", view);
     }>},
    {"open_EquipLongjingView", openCrystalEquipment},
    {"open_ToolCreateView", opensDialog<"ToolCreateView">},
    {"open_KnightListView", opensFull<"KnightListView">},
    {"open_BedgeComposeView",
     withData<[](const Dictionary& data) { openFull("BedgeComposeView", {data.integer("type")}); }>},
    {"openQuickEquipView", opensFull<"QuickEquipmentMainView">},
    {"open_SubEquipSelectView", withData<[](const Dictionary& data) {
         openDialog("SubEquipSelectView", {data["groupId"], data["posy"]});
     }>},
    {"get_put_equip_id", withData<[](Dictionary data) {
         // A piece is told by its uuid, where a stone is told by its item id.
         data.set("uuid", equipment().getPutOnEquipByEquipGroupId(data.integer("groupId")));
     }>},
    {"open_NewEquipView", opensFull<"NewEquipMainView">},
    {"open_NewSuitListView", opensFull<"NewSuitListView">},
    {"open_NewEquipListView",
     withData<[](const Dictionary& data) { openFull("NewEquipListView", {data.integer("WeapType")}); }>},
};

const LoginRows steps{
    {LoginStep::ForgeSettings, [](const Dictionary& config) { equipment().initConfigData(config); }},
};

}  // namespace
