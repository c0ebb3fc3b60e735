// What the screens of one hero share: his picture, the badge of his points, and lists of bonuses.
#pragma once

#include <string>
#include <vector>

#include "engine/Sprite.h"
#include "game/hero/HeroInfo.h"
#include "host/ItemId.h"
#include "host/Value.h"

class Label;
class Node;
class ScrollView;

/// Fallen, or in another player's prison.
bool isAway(const NewHeroInfo& hero);

/// The hero before his background, as high as the window but for what surrounds him.
void showHeroFigure(Node& background, Node& body, const ItemId& heroId);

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
    Color3 nameColor{255, 255, 255}, valueColor{255, 255, 255};
};
/// A line's height, and the share of the list's width that stays free on either side.
struct BonusLine {
    float height = 35, side = 0.12f;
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
    ui.m_talentSpr->setGray(isAway(hero));
    HeroBadge{ui.m_talentPtNode, ui.m_talentPtLabel, 0}.show(hero.isObtain() ? hero.talentPoint : 0);
}
