// A row of the hero lists: four places, each with a hero's card and a mark.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "CommonLib/NodeHelpers.h"
#include "engine/Node.h"

constexpr std::size_t kHeroesInRow = 4;

// Call addTo() once to make the cards, then show() whenever the heroes change; mark() and heroAt()
// go by the list that show() kept, so they come after it. Card needs a static create() that
// returns a shared pointer, null on failure.
template <class Card>
class HeroPlaces {
public:
    template <class Ui>
    void addTo(const Ui& ui) {
        add(ui.m_pNode1, ui.m_pNodeCell1, ui.m_pOk1, ui.m_touchNode1);
        add(ui.m_pNode2, ui.m_pNodeCell2, ui.m_pOk2, ui.m_touchNode2);
        add(ui.m_pNode3, ui.m_pNodeCell3, ui.m_pOk3, ui.m_touchNode3);
        add(ui.m_pNode4, ui.m_pNodeCell4, ui.m_pOk4, ui.m_touchNode4);
    }
    /// `fill(card, hero)` for each; places that are left over are hidden.
    template <class Fill>
    void show(const std::vector<int>& heroes, const Fill& fill) {
        heroes_ = heroes;
        for (std::size_t i = 0; i < places_.size(); ++i) {
            // With three heroes the fourth place is hidden; heroes beyond the last place aren't
            // shown.
            places_[i].node->setVisible(i < heroes_.size());
            if (i < heroes_.size()) fill(*places_[i].card, heroes_[i]);
        }
    }
    template <class Test>
    void mark(const Test& isMarked) const {
        for (std::size_t i = 0; i < places_.size(); ++i)
            places_[i].mark->setVisible(i < heroes_.size() && isMarked(heroes_[i]));
    }
    /// 0 for none.
    int heroAt(float x, float y) const {
        // Stops at the shorter of both lists, so a hidden place can't answer a touch with a hero.
        for (std::size_t i = 0; i < std::min(places_.size(), heroes_.size()); ++i) {
            if (isTouchInside(places_[i].touch, x, y)) return heroes_[i];
        }
        return 0;
    }

private:
    // The plain pointers are nodes of the layout given to addTo(), which has to outlive this
    // object's use of them.
    struct Place {
        Node* node;
        Node* mark;
        Node* touch;
        std::shared_ptr<Card> card;
    };
    void add(Node* node, Node* holder, Node* mark, Node* touch) {
        const auto card = Card::create();
        if (!card) return;
        card->setAnchorPoint(0.5f, 0.5f);
        card->setPosition(holder->getContentSize().width / 2, holder->getContentSize().height / 2);
        holder->addChild(card);
        places_.push_back({node, mark, touch, card});
    }

    std::vector<Place> places_;
    std::vector<int> heroes_;
};
