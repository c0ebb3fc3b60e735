// Raises a hero by a star, and shows what the next one brings and costs.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HeroStarCell_ui.h"
#include "HeroStarUpCell_ui.h"
#include "HeroStarUpView_ui.h"
#include "host/ItemId.h"
#include "host/PopupBaseView.h"

/// One star of a hero's row, lit when the hero has it.
class HeroStarCell : public Node {
public:
    /// Nothing for an unknown hero.
    static std::shared_ptr<HeroStarCell> create(const ItemId& heroId, int lv);

    void showUpAni();

    std::shared_ptr<HeroStarCell_ui> ui;

private:
    std::shared_ptr<HeroStarUpCell_ui> newStar_;
};

class HeroStarUpView : public PopupBaseView {
public:
    /// Nothing for an unknown hero.
    static std::shared_ptr<HeroStarUpView> create(const ItemId& heroId);

    void onEnter() override;
    void onStarUpButtonClick();
    void onAddClick();

    std::shared_ptr<HeroStarUpView_ui> ui;

private:
    void refreshView();
    void showStars(int stars);
    void showNextSkill(const std::string& skillId);
    void onStarRaised();

    std::string heroId_;
    std::vector<HeroStarCell*> stars_;
};
