// What is asked of the server about the heroes' offices. The answers change the offices of `HeroManager`, also when the
// screens are closed.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// The seats of all offices arrived: the reply.
constexpr Notification kOfficesTold{"HeroOffice_Info_Refresh"};
/// The player changed a seat: the reply.
constexpr Notification kOfficesChanged{"HeroOffice_EnterView_Refresh"};

/// Who holds which office.
class HeroOfficeCmd : public LuaCommandBase {
public:
    HeroOfficeCmd() : LuaCommandBase("heroOffice.info") {}

protected:
    void onReply(const Dictionary& params) override;
};

/// Tells the host, too, who guards its buildings now.
class HeroSeatCmd : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    void onReply(const Dictionary& params) override;
};

class HeroOfficeAppointCmd : public HeroSeatCmd {
public:
    HeroOfficeAppointCmd(const std::string& heroId, const std::string& officeId, const std::string& positionName)
        : HeroSeatCmd("heroOffice.appoint") {
        putParam("heroId", heroId);
        putParam("officeId", officeId);
        putParam("positionName", positionName);
    }
};

class HeroOfficeRemoveCmd : public HeroSeatCmd {
public:
    explicit HeroOfficeRemoveCmd(const std::string& heroId) : HeroSeatCmd("heroOffice.remove") {
        putParam("heroId", heroId);
    }
};
