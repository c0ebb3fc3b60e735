// Host events, pushes and login steps of accounts and of moves between servers.
#include "CommonLib/Events.h"
#include "CommonLib/Lifecycle.h"
#include "CommonLib/Openers.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/association/AssociationManager.h"
#include "game/controller/ServerActionPush.h"
#include "game/deviceAccount/DeviceAccountManager.h"

namespace {

const EventRow events[] = {
    {"open_AssociationEntryView", opensFull<"AssociationEntryView">},
    {"open_DeviceAccountView", opensFull<"DeviceAccount_v2_View">},
    {"open_ChangeServerPage", opensFullWithData<"ChangeServerDescView">},
    {"onOpen_SelectAccountView", opensDialogWithData<"SelectAccountView">},
    {"onOpen_VantorSelectAccountView", opensDialogWithData<"VantorSelectAccountView">},
};
const EventRows eventRows(EventTable::first(), events);

const EventRow moreEvents[] = {
    {"open_SetupUsernameLockView", opensDialog<"SetupUsernameLockView">},
    {"open_CancelUsernameLockView", opensDialog<"CancelUsernameLockView">},
};
const EventRows moreEventRows(EventTable::second(), moreEvents);

const EventRow pushes[] = {
    {"push.sub.effect.user", withData<getPushEffectUser>},
    // The binding screens ask for themselves.
    {"push.associate.info", ignoringData<[] {}>},
};
const EventRows pushRows(EventTable::pushes(), pushes);

const LifecycleRow steps[] = {
    {Moment::LoginData, 100, [](const Dictionary& login) { AssociationManager::getInstance().initAssoConfig(login); }},
    {Moment::LoginData, 150, [](const Dictionary& login) { MergeServerManager::getInstance().initData(login); }},
    {Moment::Purge, 200, [](const Dictionary&) { MergeServerManager::getInstance().purge(); }},
    {Moment::Purge, 270, [](const Dictionary&) { DeviceAccountManager::getInstance().purge(); }},
};
const LifecycleRows stepRows(steps);

}  // namespace
