// Choosing a civilization: the question, the request, and what follows. Both choice screens do it the same way.
#pragma once

#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "host/PopupBaseView.h"
#include "host/Value.h"

class Button;
class Label;

/// The rows of "civilization" by their type.
std::vector<Dictionary> civilizationRows();

class RaceChoice : public PopupBaseView {
public:
    void onEnter() override;

protected:
    /// Why the choice is open.
    enum ShowType : int {
        ByPlayer = 0,
        /// The host asked for it: there is no way out but a choice.
        ByHost = 1,
        /// The same in the tutorial; the city hears of the choice.
        ByTutorial = 2,
    };

    /// The tutorial's pointing would lie over the choice.
    void clearGuide() const;
    /// What the choose button says of a civilization: its line stands in the middle, or above the cost of a change.
    void showChoice(int type, Label& line, Node& cost, Button& choose);
    /// How many the player had of the item that a change costs, when the card was shown.
    int held() const { return held_; }
    /// Asks, and sends the choice. Leads to the item that a change costs when the player has too few. The civilization's
    /// art is the pack `artPack` with a number.
    void choose(const Dictionary& civilization, std::string_view artPack, Button& choose);

    int showType_ = ByPlayer;
    /// The notice that the art is on its way shows over everything.
    bool enforcesNotice_ = false;

private:
    void onChosen(int art);
    void tellCity() const;

    int held_ = 0;
};

/// A place for particles in the middle of an area.
Node* addParticleHolder(Node& area);
/// Fills it with the particles of a civilization.
void showRaceParticles(Node& holder, int type);
