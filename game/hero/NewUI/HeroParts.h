// What the screens of one hero share: his picture, the badge of his points, and lists of bonuses.
#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Colors.h"
#include "engine/Sprite.h"
#include "game/hero/HeroInfo.h"
#include "host/ItemId.h"
#include "host/Value.h"

class Label;
class Node;
class ScrollView;

/// Fallen, or in another player's prison.
bool isAway(const NewHeroInfo& hero);
/// Ids of the player's heroes who wait for their return, in order.
std::vector<std::string> fallenHeroes();
/// How many prisoners the player's prison has cells for.
std::size_t prisonPlaces();
/// How far the hero is within his level. `column` of the levels tells what each asks for; without it his kind does.
void showHeroExperience(ProgressBar& bar, Label& text, const NewHeroInfo& hero, std::string column = {});

/// The hero before his background, as high as the window but for what surrounds him.
void showHeroFigure(Node& background, Node& body, const ItemId& heroId);

/// Wood behind a list, hung from where `ground` is.
void showHeroGround(Node& ground);
/// Where a hero is who is not with the player: a cell, the graveyard.
std::shared_ptr<Sprite> createHeroPlace(std::string_view picture);
/// Takes the place of what is in `node`.
void showParticles(Node& node, std::initializer_list<const char*> names);

/// A strip with a place for each hero, of whom one is in sight. It follows a finger, which turns to a neighbour.
class HeroSwipe {
public:
    /// `enough` is the share of a place that the finger must go for that.
    HeroSwipe(Node* strip, float width, float enough) : strip_(strip), width_(width), enough_(enough * width) {}

    /// Where a hero's picture stands on the strip.
    float at(std::size_t place) const { return static_cast<float>(place) * width_; }
    void showPlace(std::size_t place);
    /// Back to the hero in sight.
    void rest();
    void begin(Vec2 touch);
    void follow(Vec2 touch);
    /// -1 for the hero before, 1 for the next one, 0 when the finger didn't go far enough.
    int end(Vec2 touch) const;

private:
    float along(Vec2 touch) const;

    Node* strip_;
    float width_, enough_;
    std::size_t place_ = 0;
    float pressed_ = 0, last_ = 0;
};

/// A bubble with a number that bobs while there is something to do.
struct HeroBadge {
    Node* node;
    Label* number;
    float restY;

    void show(int count) const;
};

/// A line of a list of bonuses.
struct HeroBonus {
    std::string name, value;
    Color3 nameColor = colors::kText, valueColor = colors::kGood;
    /// Of the kind that is configured to come first.
    bool isFirstKind = false;
};
/// How its lines look, which stand in the middle of the list.
struct BonusLine {
    float width = 600, height = 35, font = 18;
    /// Where values begin; 0 when they end at the right edge.
    float column = 400;
    enum class Dividers { None, Below, Around } dividers = Dividers::Around;
};
void showBonusList(ScrollView& list, const std::vector<HeroBonus>& bonuses, BonusLine line = {});
/// What the hero's running buffs give, one line for each kind of bonus; with or without what refining gives.
std::vector<HeroBonus> bonusesOf(const NewHeroInfo& hero, bool withRefined = true);
/// Every kind of bonus with what the hero's running buffs give, also where that is nothing; no hero gives nothing.
std::vector<HeroBonus> allBonusesOf(const NewHeroInfo* hero);
/// `number` with the sign and the unit of a row that has "buff" and "show".
std::string bonusText(const Dictionary& row, const std::string& number);
/// Without decimals, or with one.
std::string bonusNumber(double value);

/// The button that leads to the hero's talents (`HeroTalentButton` in a layout).
template <class Ui>
void showTalentButton(const Ui& ui, const NewHeroInfo& hero) {
    for (Sprite* part : {ui.m_talentSpr, ui.m_talentPtBg}) part->setGray(isAway(hero));
    HeroBadge{ui.m_talentPtNode, ui.m_talentPtLabel, 0}.show(hero.isObtain() ? hero.talentPoint : 0);
}
