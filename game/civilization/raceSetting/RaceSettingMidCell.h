// A civilization's card in the choice: its portrait, its words, and bars that open into lists of what it offers.
#pragma once

#include <memory>
#include <vector>

#include "RaceSettingMidCell_ui.h"
#include "engine/ScrollView.h"
#include "game/civilization/raceSetting/RaceSettingCell.h"
#include "host/Value.h"

class RaceSettingMidCell : public TableViewCell {
public:
    static std::shared_ptr<RaceSettingMidCell> create(Size size);
    /// `civilization` is a row of the group, or empty for those to come.
    void refresh(const Dictionary& civilization);
    Size cellSizeForTable(TableView*, int idx) const;

    void onEnter() override;

    std::shared_ptr<RaceSettingMidCell_ui> ui;

private:
    enum CivilCellBarIndex : int { Default = 0, Castle = 1, Hero = 2, Dragon = 3 };

    void addBars();
    void showLook() const;
    void onBar(int barIndex);
    void layBars();
    void showFeatures();
    void unfold(bool open) const;

    /// The place of the civilization among those that have a look of their own.
    std::size_t look() const { return static_cast<std::size_t>(type_ - 1); }

    Dictionary row_;
    int type_ = 1;
    int barNum_ = 0;
    int open_ = Default;
    // Measured from the layout.
    float barHeight_ = 0;
    float top_ = 0;
    float unfoldY_ = 0;
    std::vector<RaceFeature> features_;
};
