// A row of the equipment panel: a piece with its attributes, or a way to more of them.
#pragma once

#include <memory>
#include <string>

#include "HeroEquipCell_ui.h"
#include "engine/ScrollView.h"

class NewHeroEquipPanel;

class HeroEquipCell : public TableViewCell {
public:
    /// Rows that lead on instead of showing a piece.
    static constexpr char kMoreEquip[] = "moreEquip";
    static constexpr char kMoreSuit[] = "moreSuit";
    static constexpr char kMoreCrystal[] = "moreLongjing";

    static std::shared_ptr<HeroEquipCell> create(NewHeroEquipPanel& panel);
    static Size sizeOf(const std::string& key);

    /// `key` is a piece's uuid or one of the above.
    void show(const std::string& key, bool isFirst);

    void onPutOnClick();
    void onGetMoreClick();
    void onClickSuitBtn() {}

    std::shared_ptr<HeroEquipCell_ui> ui;

private:
    void showPiece();
    void showMore();
    /// The hero's title; the lord's name in its place.
    static std::string titleOf(const std::string& heroId);
    /// Who wears the piece; nobody gives an empty text.
    std::string wearer() const;

    NewHeroEquipPanel* panel_ = nullptr;
    std::string key_;
};
