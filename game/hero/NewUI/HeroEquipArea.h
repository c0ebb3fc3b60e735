// What a hero wears, in six slots, and the player's pieces for the slot that was chosen.
#pragma once

#include <array>
#include <memory>

#include "game/hero/HeroInfo.h"
#include "game/utility/EquipSlots.h"

class Button;
class HeroMainView_ui;
class NewHeroEquipPanel;

class HeroEquipArea {
public:
    explicit HeroEquipArea(const HeroMainView_ui& ui);

    /// Fills the slots: empty ones for a hero who is not the player's.
    void show(const HeroPtr& hero);
    /// Opens the list of pieces for a site, 0 to 5, or says why not.
    void select(int site);
    void close();
    bool isOpen() const { return selected_ >= 0; }
    void refreshList() const;
    void takeOff(int site) const;

private:
    static constexpr int kSites = 6;

    EquipInfo wornIn(int site) const;
    void openList();
    /// The take-off button and the attributes of what is worn in the chosen site.
    void showWorn() const;

    const HeroMainView_ui& ui_;
    std::array<EquipSlot, kSites> slots_;
    std::array<Button*, kSites> takeOff_;
    HeroPtr hero_;
    int selected_ = -1;
    std::weak_ptr<NewHeroEquipPanel> list_;
};
