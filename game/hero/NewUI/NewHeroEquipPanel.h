// The player's pieces of equipment for one slot of a hero, the ways to more of them, and putting one on.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/hero/HeroInfo.h"
#include "host/EquipmentController.h"

class TableViewExt;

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

class NewHeroEquipPanel : public Layer {
public:
    /// Empty for an unknown hero.
    static std::shared_ptr<NewHeroEquipPanel> create(const HeroEquipParam& param);

    /// Lists the pieces anew: after something was put on or taken off, or the hero has grown.
    void refreshView();

    const HeroEquipParam& param() const { return param_; }
    /// The level that decides what may be worn.
    int wearerLevel() const;

private:
    std::vector<std::string> presetRows() const;
    std::vector<std::string> ownedRows() const;

    HeroEquipParam param_;
    /// Nothing for the lord.
    HeroPtr hero_;
    std::vector<std::string> rows_;
    TableViewExt* list_ = nullptr;
};
