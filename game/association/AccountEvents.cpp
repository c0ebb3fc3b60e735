// Host events, pushes and login steps of accounts and of moves between servers.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/association/AssociationManager.h"
#include "game/controller/ServerActionPush.h"

namespace {

// Maps host events to screens, some full and some as dialogs. Event and screen names don't always
// match: open_DeviceAccountView opens DeviceAccount_v2_View, while DeviceAccountView belongs to
// open_DeviceTransferView, so look at both columns before renaming.
const EventRows events{
    {"open_AssociationEntryView", opensFull<"AssociationEntryView">},
    {"open_DeviceAccountView", opensFull<"DeviceAccount_v2_View">},
    {"open_DeviceTransferView", opensFull<"DeviceAccountView">},
    {"open_ChangeServerPage", opensFullWithData<"ChangeServerDescView">},
    {"onOpen_SelectAccountView", opensDialogWithData<"SelectAccountView">},
    {"onOpen_VantorSelectAccountView", opensDialogWithData<"VantorSelectAccountView">},
    {"open_SetupUsernameLockView", opensDialog<"SetupUsernameLockView">},
    {"open_CancelUsernameLockView", opensDialog<"CancelUsernameLockView">},
};

const PushRows pushes{
    {"push.sub.effect.user", withData<getPushEffectUser>},
    // The binding screens ask for themselves.
    {"push.associate.info", ignoringData<[] {}>},
};

// Each step hands the login answer to its manager. AccountBinding fills the settings and bound
// values that the binding screens read; until it has run, the manager works with its defaults.
const LoginRows steps{
    {LoginStep::AccountBinding, [](const Dictionary& login) { associations().initAssoConfig(login); }},
    {LoginStep::ServerMerge, [](const Dictionary& login) { serverMerge().initData(login); }},
};

}  // namespace
