// The player's lord and his talents, for whoever asks about them.
#pragma once

#include <memory>

#include "CommonLib/Controller.h"
#include "host/GeneralManager.h"

class LuaCommandBase;

class SkillController : public Controller<SkillController> {
public:
    /// Empty before he is known.
    static LordInfo getGeneralInfo();
    /// His talents by page, tree and id, and those of the page in use.
    static Dictionary getGeneralSkillMaps() { return getGeneralInfo().generalSkillMaps(); }
    static Dictionary getCurSkillList();

    /// A talent of the shown tree has changed since the tree was last saved.
    bool isTreeChanged = false;

    /// While the points of a page are being taken back, nothing is raised or saved: it would spend them again.
    bool isResetting() const;
    void setResetting(const std::shared_ptr<LuaCommandBase>& request);

private:
    std::weak_ptr<LuaCommandBase> reset_;
    double resetSince_ = 0;
};
