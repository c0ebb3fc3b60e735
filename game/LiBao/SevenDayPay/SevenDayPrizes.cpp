/*
 * Reads a prize's row from the configuration once and builds its texts and its picture from it.
 */
#include "game/LiBao/SevenDayPay/SevenDayPrizes.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

namespace sevenDayPrizes {

Row::Row(const std::string& prizeId) : fields_(getGroupByKey("luck_draw").dictionary(prizeId)) {}

std::string Row::name() const { return getLang(fields_.text("name"), fields_.text("num1")); }

std::string Row::description() const {
    // The two numbers of the row fill the places in the translated text.
    return getLang(fields_.text("description"), fields_.text("num1"), fields_.text("num2"));
}

NodePtr Row::picture() const {
    constexpr float kGround = 108, kIcon = 106;
    const NodePtr picture = Node::create();
    // An unknown prize gives an empty node and not null, so callers can add it without a check.
    if (!isKnown()) return picture;
    // The ground goes in first so that the icon lies on top.
    addPicture(*picture, CCLoadSprite::createSprite("tool_" + fields_.text("color") + ".png"), kGround);
    addPicture(*picture, CCLoadSprite::createSprite(fields_.text("icon") + ".png"), kIcon);
    return picture;
}

}  // namespace sevenDayPrizes
