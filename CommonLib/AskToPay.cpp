/*
 * Puts a price to the player and runs the payment only after a "yes" to a price that has not
 * risen. `askToPay` drops a question that is already open in the same words; otherwise `ask` shows
 * it with a callback that checks the state and the price again. A risen price leads back into
 * `ask` with the former text. `askForMissing` runs a similar loop for lacking resources, but
 * doesn't look for an open question.
 */
#include "CommonLib/AskToPay.h"

#include <memory>

#include "CommonLib/Lang.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

using Owner = std::shared_ptr<const Object>;

/// The question that is open: the host keeps its answers as long as it shows it.
std::weak_ptr<const std::string> asked;

/// Asked again before it was answered, as by two checks of a march: one question is enough.
bool isOpen(const Wording& wording) {
    const auto open = asked.lock();
    return open && *open == wording.text();
}

// `asked` is only a weak pointer, so the caller has to hold the result. The copy in the answer's
// callback is what makes the question count as open; when the host drops that callback, the same
// words can be asked again.
std::shared_ptr<const std::string> opened(const Wording& wording) {
    auto text = std::make_shared<const std::string>(wording.text());
    asked = text;
    return text;
}

/// A plain question that is asked again in the same words doesn't name its price: the button shows it.
void show(const std::string& text, const std::function<void()>& agreed, const Payment& payment, double price,
          bool isRepeated) {
    YesNoDialog dialog;
    // The first match wins: an alternative outranks the icon, and the icon outranks the currency.
    // A plain question that is repeated falls through to a form that shows the price.
    if (payment.instead) {
        dialog =
            YesNoDialog::show(text, agreed, {.gold = numberText(price), .canShowMulti = true, .no = payment.instead});
        dialog.showPriceOnYesButton(payment.button);
    } else if (payment.button.empty() && !isRepeated) dialog = YesNoDialog::show(text, agreed);
    else if (payment.icon)
        dialog = YesNoDialog::show(text, agreed,
                                   {.gold = numberText(price), .button = payment.button, .icon = payment.icon});
    else if (payment.currency)
        dialog = YesNoDialog::showResCost(text, agreed, payment.button, static_cast<int>(price), *payment.currency);
    else dialog = YesNoDialog::showButtonAndGold(text, agreed, payment.button, price);
    if (payment.canCancel) dialog.showCancelButton();
    if (!payment.yes.empty()) dialog.setYesButtonTitle(payment.yes);
    if (!payment.no.empty()) dialog.setNoButtonTitle(payment.no);
}

void ask(const Owner& owner, const std::shared_ptr<const Payment>& payment,
         const std::shared_ptr<const std::string>& former = {}) {
    const double price = payment->price();
    const auto text = opened(payment->text);
    const auto agreed = [owner, payment, price, text] {
        // This callback still holds the text while it runs. Without the reset, a payment that asks
        // the same words again would be taken for a question already open.
        asked.reset();
        if (payment->holds && !payment->holds()) return CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
        const double now = payment->price();
        // Shown 100 and now 120: the player is asked again, with 120 as the new limit. Shown 100
        // and now 80: he pays 80 without another question.
        if (now > price) return ask(owner, payment, text);
        // `hasGold` has made its offer by the time it returns false, so nothing else has to happen
        // here.
        if (!payment->needsGold || hasGold(now)) payment->pay(static_cast<int>(now));
    };
    // Counts as repeated only if the words came out the same. A text that names its price differs
    // after a rise and stays a plain question.
    show(*text, agreed, *payment, price, former && *former == *text);
}

void ask(const Owner& owner, const std::shared_ptr<const MissingPurchase>& purchase) {
    const int gold = purchase->gold();
    const auto agreed = [owner, purchase, gold] {
        // The same rule as for a payment: a price that went from 50 to 60 is asked again, one that
        // fell to 40 begins the work at once.
        if (purchase->gold() > gold) ask(owner, purchase);
        else purchase->begin();
    };
    ConfirmDialogView::show(purchase->missing(), gold, agreed, purchase->text, purchase->button);
}

// Empty for no owner and for one that no shared pointer holds. The question is shown all the same,
// but then keeps nobody alive.
Owner held(const Object* owner) { return owner ? owner->weak_from_this().lock() : nullptr; }

}  // namespace

// More than a check: with too little gold it also opens the offer, so it belongs where the player
// is about to pay.
bool hasGold(double price) {
    const bool isEnough = price <= GlobalData::playerInfo().gold();
    if (!isEnough) YesNoDialog::gotoPayTips();
    return isEnough;
}

void askToPay(const Object* owner, Payment payment) {
    if (!isOpen(payment.text)) ask(held(owner), std::make_shared<const Payment>(std::move(payment)));
}

void askForMissing(const Object* owner, MissingPurchase purchase) {
    ask(held(owner), std::make_shared<const MissingPurchase>(std::move(purchase)));
}
