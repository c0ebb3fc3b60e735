/*
 * Fills a reward row and answers a tap on it with a hint. refreshCell keeps a copy of the info,
 * and onTap chooses its text from that copy, so a row must be refreshed before it is tapped.
 */
#include "game/LiBao/Lua_GoldMoreInfoCell.h"

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "Lua_GoldMoreInfoCell_ui.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/LuaController.h"

namespace {

const ScreenRows screens{
    {"Lua_GoldMoreInfoCell",
     [](const Args& args) {
         auto cell = Lua_GoldMoreInfoCell::create();
         if (!cell) return cell;
         // A first argument of 1 means equipment, anything else goods. The defaults below show
         // five of the goods 200201.
         cell->refreshCell({{args.integer(0) == 1 ? R_EQUIP : R_GOODS, args.value(1), args.value(2)}});
         cell->setAnchorPoint(0.5F, 0.5F);
         // A layer ignores its anchor point by default, so the centring above needs this.
         cell->setIgnoreAnchorPointForPosition(false);
         return cell;
     },
     {0, "200201", 5},
     Shown::Node},
};

}  // namespace

std::shared_ptr<Lua_GoldMoreInfoCell> Lua_GoldMoreInfoCell::create() {
    auto cell = std::make_shared<Lua_GoldMoreInfoCell>();
    if (!Lua_GoldMoreInfoCell_ui::create(*cell)) return nullptr;
    // Lets the list beneath see the touch too, so it can still be dragged by its rows.
    cell->setSwallowsTouches(false);
    return cell;
}

void Lua_GoldMoreInfoCell::refreshCell(const Info& info) {
    constexpr float kIcon = 58;
    info_ = info;
    LibaoCommonFunc::createItemInfoShow(
        info.item,
        {.iconNode = ui->m_iconNode, .iconSize = kIcon, .nameLabel = ui->m_nameLabel, .numLabel = ui->m_numLabel});
}

bool Lua_GoldMoreInfoCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_mainNode, x, y); }

void Lua_GoldMoreInfoCell::onTap(float, float) {
    const RewardEntry& item = info_.item;
    // Equipment gets no hint. Where amounts aren't told, neither does anything without an item
    // name.
    if (item.type == R_EQUIP || (!info_.tellsAmounts && LibaoCommonFunc::itemName(item.id).empty())) return;
    const bool isAmount = !item.isItem() || item.isResource();
    LuaController::flyHint(isAmount ? LibaoCommonFunc::nameOf(item)
                                    : LibaoCommonFunc::itemName(item.id) + "\n" + LibaoCommonFunc::descriptionOf(item));
}
