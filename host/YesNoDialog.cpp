/*
 * Opens the host's confirmation dialogs through calls by name on two host objects, and alters a
 * dialog once it is open. Each opening function wraps the yes action and returns the host's dialog
 * as a `YesNoDialog`, on which the member functions then work. The arguments go over by position,
 * so their order here has to match what the host expects.
 */
#include "host/YesNoDialog.h"

#include "engine/Label.h"
#include "host/LuaController.h"
#include "host/OpenQuestions.h"

namespace {

HostRef notices() { return HostRef::named("TemporaryViewNoticController"); }
HostRef dialogs() { return HostRef::named("YesNoDialog"); }

}  // namespace

YesNoDialog YesNoDialog::show(std::string_view text, Action yes) {
    return notices().call<YesNoDialog>("YesNoDialog:show", text, callback(agreed(std::move(yes))));
}

// Options left unset are still passed, so that the later ones keep their positions. Only the yes
// goes through `agreed`; `no` and `closed` are handed over as they are.
YesNoDialog YesNoDialog::show(std::string_view text, Action yes, const Options& options) {
    return notices().call<YesNoDialog>("YesNoDialog:show", text, callback(agreed(std::move(yes))), options.gold,
                                       options.canShowMulti, callback(options.no), callback(options.closed),
                                       options.button, options.icon, options.showFAQ);
}

// Leaves out `agreed`, which wraps the yes in the other functions; that is what lets this answer
// hold after a new login.
YesNoDialog YesNoDialog::showForDevice(std::string_view text, Action yes) {
    return notices().call<YesNoDialog>("YesNoDialog:show", text, callback(std::move(yes)));
}

YesNoDialog YesNoDialog::showYesDialog(std::string_view text, Action yes, bool canCancel) {
    // Without an action the text alone is enough. An empty action with `canCancel` off still takes
    // the long call, since only that one carries the flag.
    if (!yes && canCancel) return dialogs().call<YesNoDialog>("showYesDialog", text);
    return dialogs().call<YesNoDialog>("showYesDialog", text, false, callback(agreed(std::move(yes))), canCancel);
}

YesNoDialog YesNoDialog::showVariableTitle(std::string_view text, Action yes, std::string_view title) {
    return dialogs().call<YesNoDialog>("showVariableTitle", text, callback(agreed(std::move(yes))), title);
}

YesNoDialog YesNoDialog::showTime(std::string_view text, Action yes, std::optional<int> seconds,
                                  std::optional<std::string_view> button, std::optional<bool> isBuild,
                                  std::optional<int> sumTime, std::optional<int> sumGold) {
    return notices().call<YesNoDialog>("YesNoDialog:showTime", text, callback(agreed(std::move(yes))), seconds, button,
                                       isBuild, sumTime, sumGold);
}

YesNoDialog YesNoDialog::showButtonAndGold(std::string_view text, Action yes, std::string_view button, double gold) {
    return dialogs().call<YesNoDialog>("showButtonAndGold", text, callback(agreed(std::move(yes))), button, gold);
}

YesNoDialog YesNoDialog::showResCost(std::string_view text, Action yes, std::string_view button, int amount,
                                     int resource) {
    return dialogs().call<YesNoDialog>("showResCost", text, callback(agreed(std::move(yes))), button, false, amount,
                                       resource);
}

// The host takes the button's text after the two times, unlike the order of the fields in
// `QueueOffer`.
YesNoDialog YesNoDialog::showQueueConfirm(const QueueOffer& offer, Action yes) {
    return dialogs().call<YesNoDialog>("showQueueConfirm", offer.text, callback(agreed(std::move(yes))), offer.second,
                                       offer.line, offer.remaining, offer.needed, offer.button, offer.gold);
}

void YesNoDialog::gotoPayTips() { dialogs().call("gotoPayTips"); }

void YesNoDialog::showCancelButton() const { notices().call("YesNoDialog:showCancelButton", *this); }

// Takes a text id and looks it up; `showPriceOnYesButton` calls the host directly because its text
// is already final.
void YesNoDialog::setYesButtonTitle(std::string_view title) const {
    call("setYesButtonTitle", LuaController::getLang(title));
}
void YesNoDialog::setNoButtonTitle(std::string_view title) const {
    call("setNoButtonTitle", LuaController::getLang(title));
}

void YesNoDialog::showPriceOnYesButton(std::string_view text) const {
    constexpr float kCoinBefore = 20;
    const auto label = get<std::shared_ptr<Label>>("m_btnText");
    const auto price = get<NodePtr>("m_goldNum");
    const auto coin = get<NodePtr>("m_goldIcon");
    const auto button = get<NodePtr>("m_btnOk");
    // A host without these parts writes the text itself.
    if (!label || !price || !coin || !button) return void(call("setYesButtonTitle", text));
    // Empties the host's own title, as the text goes into the label above the price instead.
    call("setYesButtonTitle", "");
    const Vec2 place = button->getPosition();
    // A quarter of the height: on a button 80 high the text sits 20 above the button's position
    // and the price 20 below.
    const float half = button->getContentSize().height / 4;
    label->setVisible(true);
    label->setString(std::string(text));
    label->setPosition(place + Vec2{0, half});
    price->setPosition(place - Vec2{0, half});
    // Measured from the price, so it must come after the price has been moved.
    coin->setPosition(price->getPosition() - Vec2{kCoinBefore, 0});
}
