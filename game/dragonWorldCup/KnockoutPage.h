// What the two pages of the knockout share: their layout, and the bar at its foot for members of the teams.
#pragma once

#include <memory>

#include "DragonWorldCupAgainstView_ui.h"
#include "host/PopupBaseView.h"

class KnockoutPage : public PopupBaseView {
public:
    void onEnter() override;
    void onSelectTimeClick();
    void onFightClick();
    void onManageClick();
    void onPrizeClick();
    void onShare1ButtonClick() { share(); }
    void onShare2ButtonClick() { share(); }
    void onShare3ButtonClick() { share(); }
    void onShare4ButtonClick() { share(); }
    void onShare5ButtonClick() { share(); }
    void onShare6ButtonClick() { share(); }
    void onShare7ButtonClick() { share(); }

    std::shared_ptr<DragonWorldCupAgainstView_ui> ui;

protected:
    /// Nothing when it can't be shown.
    template <class Page>
    static std::shared_ptr<Page> make() {
        auto page = std::make_shared<Page>();
        if (!DragonWorldCupAgainstView_ui::create(*page)) return nullptr;
        static_cast<KnockoutPage&>(*page).begin();
        return page;
    }
    /// The server has told something.
    virtual void refreshView() = 0;
    /// The player's alliance still has somebody to fight.
    void setInFight(bool inFight);

private:
    static void share();
    void begin();
    /// What follows from the clock.
    void tick();

    bool inFight_ = false;
};
