// Choosing a civilization: the question, the request, and what follows. Both choice screens do it the same way.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "host/Notification.h"
#include "host/Value.h"

class Label;
class PopupBaseView;

/// A civilization was chosen: the reply, with "art", a `RaceArt`.
constexpr Notification kRaceSettingRefresh{"Race_Setting_Refresh"};

/// What the host says when it is to show a civilization's art.
enum RaceArt : int {
    Loading = 0,   ///< it is not there yet
    Switched = 1,  ///< the city shows it now
    Ready = 2,
};

/// Why the choice is open.
enum RaceShowType : int {
    ByPlayer = 0,
    /// The host asked for it: there is no way out but a choice.
    ByHost = 1,
    /// The same in the tutorial; the city hears of the choice.
    ByTutorial = 2,
};

/// The rows of "civilization" by their type.
std::vector<Dictionary> civilizationRows();

/// Asks, and sends the choice. Leads to the item that a change costs when the player has too few. The civilization's
/// art is the pack `artPack` with a number.
void chooseRace(const Dictionary& civilization, std::string_view artPack);
/// What a change costs and how many the player has; false when the choice of that civilization is free, or made already.
struct RaceCost {
    int held = 0;
    int needed = 0;
};
bool costsItem(int type, RaceCost& cost);
/// The line of the choose button stands in the middle, or above the cost.
void placeSelectLabel(Label& label, Node& cost, bool showsCost);

/// Closes the choice screen when it has done its work. `enforced`: the notice shows over everything.
void onRaceChosen(PopupBaseView& screen, int showType, const Value& reply, bool enforced);
/// Call it in `create`: keeps the player in a choice that the host asked for.
void holdPlayer(PopupBaseView& screen, int showType);
/// Call it in `onEnter`: nor does he leave the game there.
void lockExit(PopupBaseView& screen, int showType);
/// The tutorial's pointing would lie over the choice.
void clearGuide(int showType);

/// A place for particles in the middle of an area.
Node* addParticleHolder(Node& area);
/// Fills it with the particles of a civilization.
void showRaceParticles(Node& holder, int type);
