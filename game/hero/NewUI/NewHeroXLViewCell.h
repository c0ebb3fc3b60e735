// A place for a refined attribute: its value and what the last refine would make of it, or what it takes to open it.
#pragma once

#include <map>

#include "HeroPropertyCellForLua_ui.h"
#include "engine/Node.h"
#include "game/hero/HeroRefining.h"

/// What has just been done, and so which change a slot shows.
enum class HeroXLType { Active = 1, Kinds = 2, Values = 3, Other = 4, Lock = 5, Saved = 6 };

class NewHeroXLViewCell : public Layer {
public:
    /// `place` counts from 1. `shares` remembers how far each slot's bar reached, for the next one to start from.
    static std::shared_ptr<NewHeroXLViewCell> create(int place, const HeroPtr& hero, HeroXLType type,
                                                     std::map<int, float>& shares);

    /// Turned over to show something new.
    static void flip(Node& node);

    // Layout callbacks.
    void onLockClick();
    void onUnlockClick();
    void onOpenClick();
    void onGetClick();
    void onClosedClick();

    std::shared_ptr<HeroPropertyCellForLua_ui> ui;

private:
    /// What the last refine would make of it; nothing when there is none to save.
    const RefineSlot* rolled() const;
    void showOpen(const RefineSlot& slot, HeroXLType type, std::map<int, float>& shares);
    void showChange(const RefineSlot& slot, const Dictionary& kind, HeroXLType type, std::map<int, float>& shares);
    void showSaved(float share, std::map<int, float>& shares);
    void showClosed();
    void lock(bool isLocked);
    int heroId() const { return Value(hero_->id()).integer(); }

    int place_ = 0;
    HeroPtr hero_;
};
