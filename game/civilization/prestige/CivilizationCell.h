// A card of the prestige screen: the player's own civilization at length, or his prestige in another one.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "CivilizationCell_ui.h"
#include "engine/ScrollView.h"

class CivilizationCell : public TableViewCell {
public:
    static constexpr Size kOwn{640, 490};
    static constexpr Size kOther{640, 150};

    static std::shared_ptr<CivilizationCell> create();
    /// The player's prestige in a civilization; type 0 for his own one.
    struct Card {
        int type = 0;
        double prestige = 0;
    };
    void refreshCell(const Card& card);

    /// All buffs, level by level.
    void onClickBuffMore();
    /// Where to get more prestige.
    void onGetMorePresClick();
    void onChangeButtonClick();

    /// The area that a step of the tutorial points at; from then on taps on one are reported.
    Node* getGuideNode(std::string_view key);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float, float) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override;

    std::shared_ptr<CivilizationCell_ui> ui;

private:
    void draw();
    void setTitleData();
    void setProgress(double prestige);
    void showBar(float share) const;
    void showHead() const;
    void setBuffs(int type, double prestige);
    void setCellData();
    void showEmblem(Node& place, int type, float size) const;
    bool isOnGuide(float x, float y) const;
    /// How far the download of the civilization's art is.
    void update();

    int type_ = 0;
    std::string guideKey_;
    Node* bubble_ = nullptr;
    int timer_ = 0;
    double prestige_ = 0;
};
