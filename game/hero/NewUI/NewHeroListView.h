// The player's heroes and those who can be won, his prisoners, or his dead, three a row.
#pragma once

#include <memory>

#include "CommonLib/LuaCommandBase.h"
#include "HeroListView_ui.h"
#include "game/hero/NewUI/NewHeroHeadCell.h"
#include "host/PopupBaseView.h"

/// Has the server bring the experience of the heroes in office up to date.
class HeroInfoRefreshCmd : public LuaCommandBase {
public:
    HeroInfoRefreshCmd() : LuaCommandBase("heroOffice.refreshExp") {}

private:
    void onReply(const Dictionary& params) override;
};

class NewHeroListView : public PopupBaseView {
public:
    /// Nothing, and a word why, when the prison or the graveyard is empty.
    static std::shared_ptr<NewHeroListView> create(NewHeroListEntrance entrance);

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<HeroListView_ui> ui;

private:
    void addBackground() const;
    HeroSlots hallSlots() const;
    HeroSlots prisonSlots() const;
    HeroSlots graveyardSlots() const;
    /// Adds closed or free places until the rows and the window are full.
    void fillUp(HeroSlots& slots, const char* with) const;
    void build();

    NewHeroListEntrance entrance_{};
    /// The list was built once: it needn't wait for the server any more.
    bool isBuilt_ = false;
};
