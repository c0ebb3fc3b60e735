#include "CommonLib/AskToPay.h"

#include <memory>
#include <utility>

#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

void ask(const std::shared_ptr<const Object>& owner, const std::shared_ptr<const Payment>& payment) {
    const int price = payment->price();
    const auto agreed = [=] {
        if (payment->holds && !payment->holds()) return;
        if (payment->price() != price) return ask(owner, payment);
        if (price > GlobalData::playerInfo().gold()) return YesNoDialog::gotoPayTips();
        payment->pay(price);
    };
    YesNoDialog::showButtonAndGold(payment->text, agreed, payment->button, price);
}

}  // namespace

void askToPay(const Object* owner, Payment payment) {
    ask(owner ? owner->weak_from_this().lock() : nullptr, std::make_shared<const Payment>(std::move(payment)));
}
