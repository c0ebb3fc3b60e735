// The player's lord and his talents, for whoever asks about them.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "CommonLib/Awaited.h"
#include "CommonLib/Controller.h"
#include "host/GeneralManager.h"

class SkillController : public Controller<SkillController> {
public:
    /// Empty before he is known.
    static LordInfo getGeneralInfo();
    static Dictionary getCurSkillList();

    /// A talent of the shown tree has changed since the tree was last saved.
    bool isTreeChanged = false;

    /// While the points of a page are being taken back, nothing is raised or saved: it would spend them again.
    bool isResetting() const { return reset_.isOut(); }
    void setResetting(const std::shared_ptr<LuaCommandBase>& request) { reset_ = Awaited(request); }
    /// A skill of the lord's is being used, from whatever screen.
    bool isUsing(const std::string& skillId) const;
    bool isUsingAny() const;
    void setUsing(const std::string& skillId, const std::shared_ptr<LuaCommandBase>& request) {
        uses_[skillId] = Awaited(request);
    }

private:
    Awaited reset_;
    std::map<std::string, Awaited> uses_;
};
