// The first popup after the player has entered the game: at most one for each time that the host asks.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Object.h"

class firstPopController : public Controller<firstPopController> {
public:
    void activityShowEnterView();
    /// Opens the monthly card as soon as its packs are there.
    void month_pop_open();

private:
    /// How often a popup may come in a day (0 for any number of times), and its share of the draws.
    struct Rule {
        std::string popup;
        int count;
        int weight;
    };
    static std::vector<Rule> getShowEnterViewConfig();

    /// When the last popup was chosen, on the world clock.
    std::optional<double> lastTime_;
    /// Observes the packs while the monthly card waits for them.
    std::shared_ptr<Object> waiting_;
};
