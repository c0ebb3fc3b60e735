// Feeds a hero: lists the experience items that this hero may use, the best first.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "HeroUseItemCell_ui.h"
#include "HeroUseItemView_ui.h"
#include "engine/ScrollView.h"
#include "game/hero/HeroInfo.h"
#include "host/PopupBaseView.h"

class HeroUseItemCell : public TableViewCell {
public:
    struct Row {
        int itemId = 0;
        HeroUseItemType kind = HeroUseItemType::HeroExp;
        std::string heroId;
        /// Experience up to the hero's present limit.
        double needed = 0;
    };

    static std::shared_ptr<HeroUseItemCell> create(int);
    void refreshCell(const Row& row, int);

    void onClickUseBtn();

    std::shared_ptr<HeroUseItemCell_ui> ui;

private:
    Row row_;
    int useCount_ = 0;
};

class HeroUseItemView : public PopupBaseView {
public:
    static std::shared_ptr<HeroUseItemView> create(HeroUseItemType kind, const std::string& heroId);

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<HeroUseItemView_ui> ui;

private:
    void showGround();
    /// False when there is nothing to show of the hero's experience.
    bool showLevel();
    void findItems();
    void showItems();
    void refresh();

    HeroUseItemType kind_ = HeroUseItemType::HeroExp;
    std::string heroId_;
    std::vector<int> items_;
};
