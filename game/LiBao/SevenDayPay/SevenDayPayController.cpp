/*
 * Sends the requests about the packs to the server and turns the replies into stored records,
 * notices and popups. A page's info is kept as its latest record, and the page's notice tells
 * screens to fetch it. A draw runs as a command of its own: its gold is booked first, then the
 * result is stored, handed to the caller's function and announced. Opening a box ends by asking
 * for the page again, so that the server's view replaces the local one. Payment starts here too,
 * but the host carries it out.
 */
#include "game/LiBao/SevenDayPay/SevenDayPayController.h"

#include <utility>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/LiBao/SevenDayPay/SevenDayPrizes.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/EnumNumber.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PayController.h"
#include "host/PortActController.h"
#include "host/ShowItemListView.h"

namespace {

/// A draw has its prize, or was refused.
constexpr Notification kDrawn{"SevenDayDrawReward"};

/// The server counts pages from 0.
int sent(int page) { return page - 1; }

/// Takes in what was drawn, before any light has begun to run.
SevenDayDrawn takeDrawn(const Dictionary& reply) {
    // The end of the bonus stays 0 and the rewards stay unset unless the reply brings them.
    // tellDrawn takes unset rewards as the sign of a bonus prize.
    SevenDayDrawn drawn{reply.text("id"), static_cast<int>(tonumber(reply["drawcount"]))};
    if (const Value end = reply.dictionary("buff")["endTime"]) drawn.bonusEnd = changeTime(secondsOf(end));
    if (!reply.has("reward")) return drawn;
    drawn.rewards = reply.array("reward");
    for (const Dictionary& reward : drawn.rewards->records()) {
        // The gold is set to the total from the reply and not added up, so gold without a total
        // leaves the player's number as it is.
        if (enumNumber(reward["type"]) == R_GOLD && reward.has("total"))
            GlobalDataCtr::setPlayerGold(tonumber(reward["total"]));
    }
    // Posted after the gold is set, so that listeners read the new amount.
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
    return drawn;
}

// One draw on one page. The function given to it receives the result, while the two notices tell
// other listeners how the draw ended.
class PaySevenDayDrawCommand : public LuaCommandBase {
public:
    PaySevenDayDrawCommand(int page, std::function<void(const SevenDayDrawn&)> show)
        : LuaCommandBase("sevenday.lucky.draw"), show_(std::move(show)) {
        putParam("page", sent(page));
    }
    /// An answer without data brings no prize.
    bool handleReceive(const Dictionary& reply) override {
        if (!LuaCommandBase::handleReceive(reply)) return false;
        if (!reply["params"].isDictionary()) CCSafeNotificationCenter::postNotification(kNotDrawn);
        return true;
    }

protected:
    void onReply(const Dictionary& reply) override {
        const SevenDayDrawn drawn = takeDrawn(reply);
        // The result is stored before anyone is told, so a listener to the notice can already read
        // it through getDrawReward.
        sevenDayPacks().setDrawReward(drawn);
        show_(drawn);
        CCSafeNotificationCenter::postNotification(kDrawn);
    }
    // A refusal ends in the same notice as an answer without data, so a waiting screen handles
    // both in one place.
    void errorCallBack(const Dictionary& reply) override {
        LuaCommandBase::errorCallBack(reply);
        CCSafeNotificationCenter::postNotification(kNotDrawn);
    }

private:
    std::function<void(const SevenDayDrawn&)> show_;
};

}  // namespace

void SevenDayPayController::get7DayInfoByPage(const Asker& asker, int page) {
    // The ask is counted up and captured before the request goes out. If page 2 is asked for
    // twice, the answers carry 1 and 2; the first finds 2 in asks_ and is dropped. Neither init
    // nor onExit resets the counts, so a late answer to an earlier screen can't pass for a newer
    // one.
    request(asker, "sevenday.info", {{"page", sent(page)}}, [this, page, ask = ++asks_[page]](const Dictionary& reply) {
        // An answer that was on its way before a purchase would sell the same pack again.
        if (ask == asks_[page]) setGoldList(page, std::make_shared<SevenDayRecord>(reply));
    });
}

SevenDayRecordPtr SevenDayPayController::getGoldList(int page) const { return valueIn(goldList, page); }

// The new record replaces the old one whole, so its marks for an ordered or outdated pack start as
// false again. It must be in the map before the notice goes out, because listeners fetch it from
// there.
void SevenDayPayController::setGoldList(int page, const SevenDayRecordPtr& record) {
    goldList[page] = record;
    CCSafeNotificationCenter::postNotification(Notification::fromOutside(pageNotice(page)));
}

/// The text and the picture that stand for a reward in the list of a box; no picture for what it can't show.
static std::pair<std::string, std::string> lookInBox(const RewardEntry& reward) {
    switch (reward.type) {
        case R_WOOD: return {getLang("150827"), "ui_wood.png"};
        case R_STONE: return {getLang("150829"), "ui_stone.png"};
        case R_IRON: return {getLang("150828"), "ui_iron.png"};
        case R_FOOD: return {getLang("150826"), "ui_food.png"};
        case R_GOLD: return {getLang("101134"), "ui_gold.png"};
        case R_GOODS: return {CCCommonUtilsForLua::getNameById(reward.id), fieldOf(reward.id, "icon") + ".png"};
        default: return {};
    }
}

void SevenDayPayController::loodReward(const std::string& stageId) {
    request(&getInstance(), "sevenday.look.reward", {{"id", stageId}}, [](const Dictionary& reply) {
        Array rows;
        for (const RewardEntry& reward : readRewards(reply.array("reward_arr"))) {
            const auto [text, icon] = lookInBox(reward);
            // An empty picture name is how lookInBox marks a kind of reward that has no row here.
            if (!icon.empty())
                rows.add(Dictionary{{"desStr", text}, {"iconStr", icon}, {"count", reward.count.integer()}});
        }
        ShowItemListView::show(rows, "180150");
    });
}

void SevenDayPayController::RwdCommand(int page, const std::string& stageId, std::function<void()> opened) {
    request(&getInstance(), "sevenday.reward", {{"page", sent(page)}, {"id", stageId}},
            [page, opened = std::move(opened)](const Dictionary& reply) {
                // The box is marked as opened in the record at hand first, so it changes at once.
                // The request after it then brings the server's own record for the page.
                createTableFlyReward(reply.array("reward"));
                opened();
                sevenDayPacks().get7DayInfoByPage(&sevenDayPacks(), page);
            });
}

void SevenDayPayController::DrawCommand(int page, std::function<void(const SevenDayDrawn&)> show) {
    std::make_shared<PaySevenDayDrawCommand>(page, std::move(show))->send();
}

void SevenDayPayController::tellDrawn(const SevenDayDrawn& drawn) {
    // What counts is whether a reward list came at all, even an empty one. Without it the prize is
    // looked up in the configuration, and an unknown id shows nothing.
    if (drawn.rewards) {
        PortActController::flyReward(*drawn.rewards, true);
        return;
    }
    const sevenDayPrizes::Row row(drawn.prize);
    if (!row.isKnown()) return;
    constexpr float kShine = 1.25F;
    const NodePtr picture = row.picture();
    if (const auto shine = CCLoadSprite::createSprite("Commond_VIP_12.png")) {
        // The order of -1 puts the shine behind the ground and the icon, and its larger scale lets
        // it stand out around them.
        shine->setScale(kShine);
        picture->addChild(shine, -1);
    }
    openDialog("NewFunTipsView", {row.name(), "", row.description(), picture});
}

void SevenDayPayController::callPayment(SevenDayRecord& record, const SevenDayStage& stage) {
    // The order matters: beginPayment is asked only for a pack that can be bought, and the record
    // is marked as ordered only when both agree.
    if (!record.canBuy(stage) || !packs().beginPayment(stage.exchangeId)) return;
    record.isOrdered = true;
    Dictionary item = stage.record.copy();
    // In the stage's record the id is that of the stage, but the host sells under the exchange id.
    // The change is made in a copy, so the stage keeps its own id.
    item.set("id", stage.exchangeId);
    PayController::callPayment(GoldExchangeItem::create1(item));
}
