#include "CommonLib/AskToPay.h"

#include <memory>
#include <utility>

#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

/// The question that is open: the host keeps its answers as long as it shows it.
std::weak_ptr<const Payment> asked;

void ask(const std::shared_ptr<const Object>& owner, const std::shared_ptr<const Payment>& payment) {
    const int price = payment->price();
    asked = payment;
    const auto agreed = [=] {
        asked.reset();
        if (payment->holds && !payment->holds()) return;
        if (payment->price() != price) return ask(owner, payment);
        if (price > GlobalData::playerInfo().gold()) return YesNoDialog::gotoPayTips();
        payment->pay(price);
    };
    YesNoDialog::showButtonAndGold(payment->text, agreed, payment->button, price);
}

}  // namespace

void askToPay(const Object* owner, Payment payment) {
    // Asked again before it was answered, as by two checks of a march: one question is enough.
    if (const auto open = asked.lock(); open && open->text == payment.text) return;
    ask(owner ? owner->weak_from_this().lock() : nullptr, std::make_shared<const Payment>(std::move(payment)));
}
