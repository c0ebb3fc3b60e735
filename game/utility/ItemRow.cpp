/*
 * Fills the widgets of an item row, switches its buttons, and opens the two ways to choose a
 * count: a question for buying with gold, and the host's popup for using. A row owns none of its
 * widgets, so it may be used only while its layout lives.
 */
#include "game/utility/ItemRow.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/CountQuestion.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/ResourceType.h"

void ItemRow::show(const ToolInfo& tool, float iconSize) const {
    // Cleared before the test, so that a row shown again with an empty tool doesn't keep the
    // former icon.
    picNode->removeAllChildren();
    if (tool) CCCommonUtilsForLua::createGoodsIcon(tool.itemId(), picNode, {iconSize, iconSize});
    nameLabel->setString(tool.getName());
    desLabel->setString(getLang(tool.des()));
    numLabel->setString(tool.getCNT());
    priceLabel->setString(CC_CMDITOA(tool.price()));
    CCCommonUtilsForLua::setButtonTitle(useBtn, getLang("102137"));
    buyLabel->setString(getLang("104906"));
}

void ItemRow::offer(bool use, bool buy) const {
    useBtn->setVisible(use);
    useBtn->setEnabled(use);
    buyNode->setVisible(buy);
    buyBtn->setEnabled(buy);
}

// Rounds down, then clamps before the cast, because a double too large for an int can't be
// converted. A purse of 250 at a price of 100 gives 2, but so small a purse as 50 still gives 1,
// so the result doesn't prove that the player can pay.
int affordable(double purse, double price) {
    if (price <= 0) return 1;
    return static_cast<int>(std::clamp<double>(std::floor(purse / price), 1, std::numeric_limits<int>::max()));
}

void askToBuy(const ToolInfo& tool, const Node* picNode, int most, const std::function<void(int count)>& buy) {
    askForCount(picNode, most,
                {.item = tool.itemId(),
                 .price =
                     [tool] {
                         return UnitPrice{tool.price(), int{WorldResourceType::Gold}};
                     },
                 .buy = [buy](int count, int) { buy(count); }});
}

void openHostCountPicker(int itemId, std::string_view opFrom) {
    LuaController::openPopViewInLua(
        {{"name", "ToolNumSelectView"}, {"itemId", std::to_string(itemId)}, {"opFrom", opFrom}, {"targetId", ""}});
}
