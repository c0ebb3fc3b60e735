// What the workshop sells: further places for materials that wait, and the material that another screen needs.
#include <algorithm>
#include <cmath>
#include <limits>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/controller/WorkshopController.h"
#include "game/equipment/ForgePictures.h"
#include "game/equipment/ToolCreateView.h"
#include "game/utility/CountQuestion.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/LuaController.h"
#include "host/MaterialWorkshop.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

// The number of places without a VIP condition. The same 5 stands in ToolCreateView.cpp and, as
// kFirstOfVip, in the cell, so the three must change together.
constexpr int kPlainCells = 5;

// The zeros matter: openCell falls back on a default Cost when the price can no longer be read.
struct Cost {
    int kind = 0;
    int amount = 0;
};

// The table is read in two runs of rows: cell 4 takes row 100105, cell 5 takes row 100151. The
// text has the form "kind|amount", so "5|2000" gives kind 5 and amount 2000. Only the further
// places have a default; a plain place with no text, or with other than two parts, yields nothing.
std::optional<Cost> costOf(int cell) {
    const int row = cell < kPlainCells ? 100101 + cell : 100146 + cell;
    std::string cost = fieldOf(row, "queue_unlock");
    if (cost.empty() && cell >= kPlainCells) cost = "5|2000";
    const auto parts = splitString(cost, "|");
    if (parts.size() != 2) return {};
    return Cost{Value(parts[0]).integer(), Value(parts[1]).integer()};
}

/// Why the player's VIP level doesn't grant a place; empty when it does.
const char* refusalOf(int cell) {
    if (cell < kPlainCells) return "";
    const int level = GlobalData::playerInfo().SVIPLevel();
    // Level 1 reads row 7010, level 2 row 7011. Level 0 has no row of its own and grants nothing.
    const int granted = level == 0 ? 0 : static_cast<int>(tonumber(fieldOf(7010 - 1 + level, "queue_num")));
    // With 2 places granted, cells 5 and 6 pass and cell 7 is refused.
    return granted == 0 ? "137603" : cell > kPlainCells - 1 + granted ? "137601" : "";
}

/// The host decides about the place all the same.
void tellShortage(int kind, int amount) {
    // Silver and the kinds above Gold are not compared here, so for them no shortage is told.
    const bool isCompared = kind <= WorldResourceType::Gold && kind != WorldResourceType::Silver;
    if (!isCompared || CCCommonUtilsForLua::isEnoughResourceByType(kind, amount)) return;
    if (kind == WorldResourceType::Gold) YesNoDialog::gotoPayTips();
    else CCCommonUtilsForLua::flyText(getLang("102197"));
}

// The capacity counts the anvil as well. With a capacity of 3, cells 0 and 1 are open and cell 2
// is the first locked one.
int firstLocked() { return std::max(0, MaterialWorkshop::capacity() - 1); }

}  // namespace

void ToolCreateView::tapCell(int cell) {
    // Whichever locked cell is tapped, the offer is for the first locked one, so places open in
    // order.
    if (cells_[cell]->isLocked()) return openCell();
    if (cell >= kPlainCells && !WorkshopController::isVip()) YesNoDialog::show(getLang("137604"));
}

void ToolCreateView::openCell() {
    const int cell = firstLocked();
    if (const std::string refusal = refusalOf(cell); !refusal.empty()) {
        YesNoDialog::show(getLang(refusal));
        return;
    }
    // Without a readable price nothing is asked and nothing is opened.
    const auto cost = costOf(cell);
    if (!cost) return;
    workshop().showCost(cost->amount);
    askToPay(this, {.text = getLang("135012"),
                    .button = getLang(cost->amount > 0 ? "102148" : "103672"),
                    .price = [cell] { return costOf(cell).value_or(Cost()).amount; },
                    // Only the place that the player was asked about is paid for.
                    .holds = [cell] { return cell == firstLocked(); },
                    .pay =
                        [cell, kind = cost->kind](int amount) {
                            // The shortage is only told; the request to open the place follows in
                            // either case.
                            tellShortage(kind, amount);
                            WorkshopController::openCell(cell);
                        },
                    .currency = cost->kind});
}

// Turns the buy offer on for one material and remembers where the player came from, so that
// onFadedOut can lead back there. An unknown material changes nothing.
void ToolCreateView::need(int material, int forEquip, bool isForge) {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(material);
    if (!tool) return;
    // showColor below replaces the materials in the slots, so a drag must not outlive it.
    cancelDrag();
    from_ = isForge ? From::Forge : From::Materials;
    needed_ = material;
    neededFor_ = forEquip;
    const double gold = tool.get<double>("crt_gold"), whole = tool.get<double>("crt_cd"),
                 time = WorkshopController::makeTime(material);
    // From the materials screen the full price counts. From the forge it shrinks with the making
    // time: 100 gold, a whole time of 3600 and a making time of 900 give 25, and never less than
    // 1. If one of the three is missing, the price comes from the time alone.
    if (!isForge) neededPrice_ = static_cast<int>(gold);
    else if (time > 0 && gold > 0 && whole > 0)
        neededPrice_ = std::max(1, static_cast<int>(std::floor(gold * time / whole + 0.5)));
    else neededPrice_ = CCCommonUtilsForLua::getGoldByTime(time);

    constexpr float kIcon = 80;
    ui->m_boxBtn->setVisible(false);
    ui->m_buyNode->setVisible(true);
    showForgeItem(*ui->m_buySprNode, material, kIcon);
    ui->m_price->setString(CC_CMDITOA(neededPrice_));
    // The slots turn to the needed material's colour, which showColor also stores as the player's
    // choice.
    color_ = std::clamp(tool.color(), 0, std::max(0, MaterialWorkshop::maxColor()));
    showColor();
}

void ToolCreateView::onBuyBtnClick() {
    // This also keeps the division by neededPrice_ below from meeting a zero.
    if (needed_ == 0 || neededPrice_ <= 0) return;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(needed_);
    // The id is copied, so a later call of need cannot change what this question buys.
    const auto buy = [id = needed_](int count, int) {
        ToolController::buyMaterial(id, count,
                                    [] { CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK); });
    };
    constexpr int kHoldsUnits = 3;
    StorePack pack{.units = 0};
    if (tool.type() == kHoldsUnits && !tool.getPara().empty()) pack.units = static_cast<int>(tonumber(tool.getPara()));
    // What they cost together is a whole number, too.
    const int most = std::min(affordable(static_cast<double>(GlobalData::playerInfo().gold()), neededPrice_),
                              std::numeric_limits<int>::max() / neededPrice_);
    askForCount(ui->m_buyBg, most,
                {.item = needed_,
                 .price =
                     [price = neededPrice_] {
                         return UnitPrice{price, int{WorldResourceType::Gold}};
                     },
                 .buy = buy,
                 .pack = pack,
                 .from = {}});
}

void ToolCreateView::onFadedOut() {
    // Everything needed is copied before closeSelf, so nothing below reads a member of the closed
    // view.
    const From from = from_;
    const int material = needed_, piece = neededFor_;
    const bool goesToBag = goesToBag_;
    closeSelf();
    // The bag button wins over the place the player came from. If neither is set, nothing opens
    // after the workshop.
    if (goesToBag) {
        LuaController::openPopViewInLua({{"name", "EquipmentBagView"}, {"isFromWorkshop", true}});
    } else if (from == From::Materials) {
        // The bag is opened first and the material's screen after it.
        LuaController::openPopViewInLua({{"name", "EquipmentBagView"}, {"isFromWorkshop", "0"}});
        LuaController::openPopViewInLua({{"name", "MateCreateView"},
                                         {"itemId", std::to_string(material)},
                                         {"type", "0"},
                                         {"count", "0"},
                                         {"nextCount", "0"}});
    } else if (from == From::Forge && piece > 0) {
        LuaController::openPopViewInLua({{"name", "EquipmentCreateView"}, {"itemId", std::to_string(piece)}});
    }
}
