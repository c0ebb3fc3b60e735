// The list of equipment for one slot of a hero, for those who show it: his own screen, and the editor of presets.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/Node.h"
#include "host/EquipmentController.h"

/// A piece as an edited preset holds it: who wears it there, not who wears it now.
struct HeroEquipPreset {
    EquipInfo equipData;
    int level = 0;
    bool isSuit = false;
    /// Only heroes wear it.
    bool isHero = false;
    bool m_on = false;
    /// A hero's id, or the lord's.
    std::string m_heroId;
};

struct HeroEquipParam {
    /// In a preset also `SettingListPlayerId`, for the lord.
    std::string heroId;
    /// The panel takes this node's size.
    const Node* baseNode = nullptr;
    /// The site, 0 to 5; 7 is the slot of dragon crystals.
    int equipType = 0;
    /// Puts a piece on. The panel has asked the player where that takes it from somebody.
    std::function<void(const std::string& uuid)> equipCall;
    /// For the editor of presets: the slot's pieces by uuid, and what puts one on there.
    std::map<std::string, HeroEquipPreset> extendData;
    std::function<void(const std::string& uuid)> equipPutOnFun;

    bool isPreset() const { return static_cast<bool>(equipPutOnFun); }
};

/// Empty for an unknown hero.
NodePtr createHeroEquipPanel(const HeroEquipParam& param);
