// The questions before something is spent. They keep what was asked, and nobody pays what he was not shown.
#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "engine/Object.h"
#include "host/ConfirmDialogView.h"
#include "host/ResourceType.h"

/// Whether the player has that much gold. Who hasn't is offered some.
bool hasGold(double price);

/// A text, or what makes it: one that names a price or a count is made anew when the player has to be asked again.
class Wording {
public:
    template <std::convertible_to<std::string> Text>
    Wording(Text text) : make_([text = std::string(std::move(text))] { return text; }) {}
    template <std::invocable Function>
    requires(!std::convertible_to<Function, std::string>) Wording(Function make) : make_(std::move(make)) {}
    std::string text() const { return make_(); }

private:
    std::function<std::string()> make_;
};

/// What is asked. Its functions keep what they need by value (`[id = row_.itemId]`) and never the row or its `this`: a
/// list may be filled anew meanwhile.
struct Payment {
    Wording text;
    /// What the "yes" is called, with the price beside it. A question without it is a plain one.
    std::string button = {};
    /// Asked again at the "yes": nobody pays more than he was shown. A fraction is the host's to round.
    std::function<double()> price;
    /// Whether what was asked about is still there; if not, the player hears so. Left out where the server decides.
    std::function<bool()> holds = {};
    std::function<void(int price)> pay;
    /// A `WorldResourceType` for a question that tells the cost by its kind; without it the button names gold.
    std::optional<int> currency = {};
    /// Who has too little gold at the "yes" is offered some. Without it, whoever sells says what is lacking.
    bool needsGold = false;
    bool canCancel = false;
    /// Text ids for the answers of a plain question.
    std::string yes = {}, no = {};
    /// What a question offers in place of the payment, under the name `no`.
    std::function<void()> instead = {};
    /// Beside the price on the button of a plain question; an empty one leaves the picture to the host.
    std::optional<std::string> icon = {};
};

/// Pays at the "yes" if all is as it was asked. The player is asked again when the price has risen. `owner` lives as long
/// as the question.
void askToPay(const Object* owner, Payment payment);

/// Gold for the resources that a work lacks. `gold` and `missing` are asked again at the "yes".
struct MissingPurchase {
    std::function<MissingResources()> missing;
    std::function<int()> gold;
    std::string text = {};
    std::string button = {};
    std::function<void()> begin;
};

/// Begins the work when the player agrees to pay for what it lacks.
void askForMissing(const Object* owner, MissingPurchase purchase);
