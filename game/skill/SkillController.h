// The player's lord and his talents, for whoever asks about them.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "host/GeneralManager.h"

class SkillController : public Controller<SkillController> {
public:
    /// Empty before he is known.
    static LordInfo getGeneralInfo();
    static Dictionary getGeneralSkillMaps() { return getGeneralInfo().generalSkillMaps(); }
    static Dictionary getCurSkillList();

    /// A talent of the shown tree has changed since the tree was last saved.
    bool isTreeChanged = false;

    /// What the reset of a page is about: meanwhile nothing is raised or saved there, as it would spend the points again.
    static std::string resetOf(int page) { return "talent page " + std::to_string(page); }
    /// The same for a tree that is given away.
    static std::string exchangeOf(const std::string& tree) { return "talent tree " + tree; }
    static bool isResetting(int page, const std::string& tree);

    /// A skill of the lord's was used or ended, and no list of skills has seen the answer yet.
    bool isSkillAwaited = false;
};

inline SkillController& talents() { return SkillController::getInstance(); }
