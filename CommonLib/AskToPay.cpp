#include "CommonLib/AskToPay.h"

#include <memory>

#include "CommonLib/Lang.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"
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

std::shared_ptr<const std::string> opened(const Wording& wording) {
    auto text = std::make_shared<const std::string>(wording.text());
    asked = text;
    return text;
}

/// The currencies have small numbers, items have large ones.
bool isResource(const ItemId& currency) {
    constexpr int kResources = 100;
    return currency.number() < kResources;
}

/// False when the player has less; he is told.
bool canPay(int price, const ItemId& currency) {
    if (currency.number() == WorldResourceType::Gold) {
        if (price <= GlobalData::playerInfo().gold()) return true;
        YesNoDialog::gotoPayTips();
        return false;
    }
    const bool isEnough = isResource(currency) ? CCCommonUtilsForLua::isEnoughResourceByType(currency.number(), price)
                                               : ToolController::getToolInfoByIdForLua(currency).getCNT() >= price;
    if (!isEnough) CCCommonUtilsForLua::flyHint(getLang("host_not_enough"));
    return isEnough;
}

void show(const std::string& text, const std::function<void()>& agreed, const Payment& payment, int price) {
    const ItemId& currency = payment.currency;
    if (currency.number() == WorldResourceType::Gold) {
        YesNoDialog::showButtonAndGold(text, agreed, payment.button, price);
    } else if (isResource(currency)) {
        YesNoDialog::showResCost(text, agreed, payment.button, price, currency.number());
    } else {
        YesNoDialog::show(
            text, agreed,
            {.gold = std::to_string(price), .button = payment.button, .icon = CCCommonUtilsForLua::getIcon(currency)});
    }
}

void ask(const Owner& owner, const std::shared_ptr<const Payment>& payment) {
    const int price = payment->price();
    const auto text = opened(payment->text);
    const auto agreed = [owner, payment, price, text] {
        asked.reset();
        if (payment->holds && !payment->holds()) return;
        const int now = payment->price();
        if (now > price) return ask(owner, payment);
        if (canPay(now, payment->currency)) payment->pay(now);
    };
    show(*text, agreed, *payment, price);
}

void ask(const Owner& owner, const std::shared_ptr<const MissingPurchase>& purchase) {
    const int gold = purchase->gold();
    const auto agreed = [owner, purchase, gold] {
        if (purchase->gold() > gold) ask(owner, purchase);
        else purchase->begin();
    };
    ConfirmDialogView::show(purchase->missing(), gold, agreed, purchase->text, purchase->button);
}

void ask(const Owner& owner, const std::shared_ptr<const Question>& question) {
    const auto text = opened(question->text);
    const auto agreed = [owner, question, text] {
        asked.reset();
        if (question->holds && !question->holds()) return;
        if (question->text.text() != *text) return ask(owner, question);
        question->act();
    };
    const auto dialog = YesNoDialog::show(*text, agreed);
    dialog.showCancelButton();
    if (!question->button.empty()) dialog.setYesButtonTitle(question->button);
}

Owner held(const Object* owner) { return owner ? owner->weak_from_this().lock() : nullptr; }

}  // namespace

void askToPay(const Object* owner, Payment payment) {
    if (!isOpen(payment.text)) ask(held(owner), std::make_shared<const Payment>(std::move(payment)));
}

void askForMissing(const Object* owner, MissingPurchase purchase) {
    ask(held(owner), std::make_shared<const MissingPurchase>(std::move(purchase)));
}

void askFirst(const Object* owner, Question question) {
    if (!isOpen(question.text)) ask(held(owner), std::make_shared<const Question>(std::move(question)));
}
