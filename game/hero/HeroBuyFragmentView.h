// Sells a hero's fragments for gold, by the pack.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "HeroBuyFragmentView_ui.h"
#include "game/hero/HeroBuyFragmentCell.h"
#include "game/hero/HeroRecruiting.h"
#include "game/utility/ItemRow.h"
#include "host/PopupBaseView.h"

class HeroBuyFragmentView : public PopupBaseView {
public:
    static std::shared_ptr<HeroBuyFragmentView> create(const std::string& heroId);

    void onEnter() override;
    void onExit() override;
    /// Leads to the trials in which heroes are won.
    void onClickBuyBtn();

    std::shared_ptr<HeroBuyFragmentView_ui> ui;

private:
    /// What was bought last, several packs at once; the server's answer tells of it.
    struct Purchase {
        int pieces = 0;
        std::string itemName;
    };

    void showTrials() const;
    void addBackground() const;
    void refresh();
    void showHeader(const HeroFragments& fragments) const;
    std::vector<HeroBuyFragmentCell::Row> packs(const HeroFragments& fragments);
    void onBought();

    std::string heroId_;
    /// Of the hero's fragments.
    std::string itemName_;
    std::shared_ptr<Label> owned_, needed_;
    std::optional<Purchase> purchase_;
    Waiting waiting_;
};
