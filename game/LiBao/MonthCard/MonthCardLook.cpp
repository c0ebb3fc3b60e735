/*
 * Turns a card and its pack into pictures, texts and a reward dialog, and keeps nothing between
 * calls. The small daily picture comes from the pack's gift_show text, while the full reward list
 * comes from the card record. Both entry pointers are used without a check, so an entry has to be
 * complete.
 */
#include "game/LiBao/MonthCard/MonthCardLook.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

namespace {

constexpr char kGold[] = "1";

// Gold has a fixed picture; other ids are looked up by their icon field. The ending is added only
// where the name lacks it.
std::string pictureOf(const std::string& gift) {
    const std::string icon = gift == kGold ? "UI_Glod_Coin" : fieldOf(gift, "icon");
    return icon.find(".png") == std::string::npos ? icon + ".png" : icon;
}

}  // namespace

void monthCardLook::showDailyGift(const MonthCardEntry& card, Node& icon, Label& amount) {
    constexpr float kIconSize = 50;
    const MonthCardInfo& data = *card.monthData;
    const auto parts = splitString(card.goldItem->gift_show, ";");
    // A running card keeps the option it was bought with; before that, the stored choice counts.
    const int option = !data.options ? 1 : data.mBuy ? data.index : data.chosenOption();
    const auto chosen = static_cast<std::size_t>(std::max(1, option) - 1);
    // From "7|5;8|9", option 2 gives picture 8 with amount 9, and option 3 falls back to the first
    // part. A part without "|" shows the coin and no amount.
    const auto fields = splitString(chosen < parts.size() ? parts[chosen] : parts.front(), "|");
    const bool isTold = fields.size() > 1;
    icon.removeAllChildren();
    if (const auto picture = CCLoadSprite::createSprite(pictureOf(isTold ? fields[0] : kGold))) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kIconSize);
        icon.addChild(picture);
    }
    amount.setString(isTold ? fields[1] : std::string());
}

void monthCardLook::showBackground(Sprite& picture, const GiftPack& pack, std::string_view prefix,
                                   const std::string& own) {
    std::string frame = "yue_ka.png";
    // The last name that has a frame wins, so `own` goes before the pack's id, and yue_ka.png
    // stays only when neither exists.
    for (const std::string& name : {pack.id, own}) {
        const std::string candidate = std::string(prefix) + name + ".png";
        if (CCLoadSprite::getSF(candidate)) frame = candidate;
    }
    picture.setFrame(frame);
    picture.setFlippedX(CCCommonUtilsForLua::isFlip());
}

void monthCardLook::showRewards(const MonthCardEntry& card) {
    openDialog("activityRewardList", {Array{Dictionary{{"name", card.goldItem->name},
                                                       {"tips", getLang("9400842")},
                                                       {"reward", card.monthData->dailyReward()}}}});
}
