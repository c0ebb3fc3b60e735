// The advert cards that a player sees after the login: which of them are for him, now and today.
#pragma once

#include <optional>
#include <set>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class LoginSloganController : public Controller<LoginSloganController> {
public:
    void sendGetData();
    /// Shows the cards now, or as soon as they have arrived.
    void showEnterView();
    /// Each player sees the cards once in a run of the game, however often he logs in.
    void purge();
    /// A card came before the player's eyes.
    static void setShowEnterViewData(const std::string& cardId);

private:
    void takeIn(const Array& configs);
    void show();

    /// The cards for this player, in the server's order; nothing before they arrive.
    std::optional<Array> cards_;
    bool isWanted_ = false;
    std::set<std::string> shownTo_;
};
