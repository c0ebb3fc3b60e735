// The player's pieces of equipment for one slot of a hero, the ways to more of them, and putting one on.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/hero/HeroInfo.h"
#include "game/hero/NewUI/HeroEquipParam.h"

class TableViewExt;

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
