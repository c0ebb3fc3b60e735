// Host events, pushes and login steps of the neutral land.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/NeutralLand/NeutralLandManager.h"

namespace {

// The host's names are matched as text, so they and the key "serveId" keep the spelling that the
// sender uses.
const EventRows events{
    {"open_WorldMineRankView",
     [](const Value&, std::string_view) { openFull("WorldMineRankView", {}, {.needLayout = true}); }},
    {"open_NuetralShop", opensFull<"NeutralShopView">},
    {"open_NeutralLandMinimapIntroView", opensDialog<"NeutralLandMinimapIntroView">},
    {"open_NeurtalSelectPopUpView",
     withData<[](const Dictionary& data) { openDialog("NeutralSelectPopUpView", {data["serveId"]}); }>},
};

// The first push carries the miracle under keys that begin with "miracle", the second under the
// bare ones; each has its own reader.
const PushRows pushes{
    {"push.user.neutral.info", withData<[](const Dictionary& data) { neutralLand().refreshData(data); }>},
    {"push.world.building", withData<[](const Dictionary& data) { neutralLand().refreshMiracleData(data); }>},
};

// The login answer goes through the same reader as the first push.
const LoginRows steps{
    {LoginStep::NeutralLand, [](const Dictionary& login) { neutralLand().initData(login); }},
};

}  // namespace
