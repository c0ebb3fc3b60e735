/*
 * Asks how many of an item to buy, in the host's purchase dialog. `ask` shows the price of the
 * moment and fetches it again at the "yes": a higher one opens a new dialog, any other goes to
 * `buy` with the count. The question is shared, so it lives on in the callback and in each
 * repeated dialog.
 */
#include "game/utility/CountQuestion.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "CommonLib/Lang.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"

namespace {

// What the player has of a currency: gold, a resource for numbers below 100, or else the count of
// that tool.
double purseOf(const ItemId& currency) {
    constexpr int kResources = 100;
    if (currency.number() == WorldResourceType::Gold) return static_cast<double>(GlobalData::playerInfo().gold());
    if (currency.number() < kResources) return CCCommonUtilsForLua::getCurResourceByType(currency.number());
    return ToolController::getToolInfoByIdForLua(currency).getCNT();
}

void ask(const std::shared_ptr<const CountQuestion>& question, Vec2 from, int most) {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(question->item);
    const UnitPrice price = question->price();
    // Created empty and filled below, because the callback needs the dialog before showForLua2 has
    // returned it.
    const auto dialog = std::make_shared<StoreBuyConfirmDialog>();
    const auto agreed = [question, from, most, shown = price.amount, dialog](int count) {
        if (question->goesAtOnce) {
            CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN);
            dialog->closeSelf();
        }
        const UnitPrice now = question->price();
        // Shown at 10 and now 12, the price is asked about anew, and the chosen count is dropped;
        // at 8 the purchase goes through for 8.
        if (now.amount > shown) ask(question, from, std::min(most, affordable(purseOf(now.currency), now.amount)));
        else question->buy(count, now.amount);
    };
    *dialog = StoreBuyConfirmDialog::showForLua2(
        CCCommonUtilsForLua::getIcon(std::to_string(tool.itemId())), tool.getName(), getLang(tool.des()), price.amount,
        question->color.value_or(tool.color()), agreed, from, price.currency, question->pack);
    if (*dialog) dialog->showSliderBar(most);
}

}  // namespace

void askForCount(const Node* picNode, int most, CountQuestion question) {
    // Converted at once, so that nothing needs `picNode` after this call.
    const Vec2 from = picNode->convertToWorldSpace(question.from);
    ask(std::make_shared<const CountQuestion>(std::move(question)), from, most);
}
