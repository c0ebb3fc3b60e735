// Host events, pushes and login steps of rankings, military rank, arena and the player's profile.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Arena/ArenaController.h"
#include "game/Login.h"
#include "host/PopupViewController.h"

namespace {

// Serves both chat events: the one ending in 1 passes true, the one ending in 0 false. As a
// template parameter the flag leaves the function with the signature that the table expects.
template <bool native>
void renameFromChat(const Value& data, std::string_view) {
    // Data of another kind opens nothing.
    if (!data.isDictionary()) return;
    const Dictionary request = data.dictionary();
    PopupViewController::addPopupView(
        createForChat("ChangeNickNameView", {request.text("uuid"), request.boolean("guide")}, native));
}

const EventRows events{
    {"open_AllRankListPopUpView", opensFull<"AllRankListPopUpView">},
    {"open_ArmedStateView", opensFull<"ArmedStateView">},
    {"open_armed_item_shop_enter_view", opensFull<"ArmedItemsShopEnterView">},
    {"open_AchievementView",
     [](const Value& data, std::string_view) { openFull("WallOfHonor", {data.dictionary().integer("openType")}); }},
    {"open_ChangeNickNameView", withData<[](const Dictionary& data) {
         openDialog("ChangeNickNameView", {data.text("uuid"), data.boolean("guide")});
     }>},
    {"open_FlowerRank",
     [](const Value&, std::string_view) {
         // Has to equal Ranking::Flowers in PlayerRankListView.cpp, whose create turns the number
         // into that enum.
         constexpr int kFlowers = 7;
         openFull("PlayerRankListView", {kFlowers});
     }},
    {"open_ChangeNickNameView_fromchat_1", renameFromChat<true>},
    {"open_ChangeNickNameView_fromchat_0", renameFromChat<false>},
};

// Both pushes go to the same arena() controller that the login step below fills, so nothing is
// stored here.
const PushRows pushes{
    {"push.arena.state", withData<[](const Dictionary& data) { arena().pushArenaData(data); }>},
    {"push.arena.score", withData<[](const Dictionary& data) { arena().scroePushHandler(data); }>},
};

const LoginRows steps{
    {LoginStep::Arena, [](const Dictionary& login) { arena().initData(login); }},
};

}  // namespace
