// A gift pack drawn by chance. The player may draw another one as often as he likes, and buys what he sees.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Random.h"
#include "CommonLib/Screens.h"
#include "GoldExchangeRandomCell_ui.h"
#include "GoldExchangeRandomView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/PackArt.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PackContents.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewExt.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"

namespace {

constexpr char kRandomPacks[] = "20";
constexpr Size kRow{560, 160};
// Must match the number of slots in the cell. The row count and rowAt() are worked out from it
// too.
constexpr std::size_t kColumns = 4;

/// Four items side by side.
class GoldExchangeRandomCell : public TableViewCell {
public:
    void refresh(std::span<const RewardEntry> items) {
        const Slot slots[kColumns] = {
            {ui->m_node_1, ui->m_iconNode1, ui->m_nameLabel1, ui->m_numLabel1, ui->m_farLayer1, ui->m_nearLayer1},
            {ui->m_node_2, ui->m_iconNode2, ui->m_nameLabel2, ui->m_numLabel2, ui->m_farLayer2, ui->m_nearLayer2},
            {ui->m_node_3, ui->m_iconNode3, ui->m_nameLabel3, ui->m_numLabel3, ui->m_farLayer3, ui->m_nearLayer3},
            {ui->m_node_4, ui->m_iconNode4, ui->m_nameLabel4, ui->m_numLabel4, ui->m_farLayer4, ui->m_nearLayer4},
        };
        // Visibility is set both ways, so a cell that showed a short last row before can show a
        // full one again. A row of two items hides slots three and four.
        for (std::size_t i = 0; i < kColumns; ++i) {
            slots[i].node->setVisible(i < items.size());
            if (i < items.size()) slots[i].show(items[i]);
        }
    }

    std::shared_ptr<GoldExchangeRandomCell_ui> ui;

private:
    struct Slot {
        Node* node;
        Node* icon;
        Label* name;
        Label* count;
        Node* farLayer;
        Node* nearLayer;

        /// More of an item lie on a heap, whose count stands further out.
        void show(const RewardEntry& item) const {
            constexpr float kIcon = 86, kCountX = 110, kStep = 5;
            // A cell can be refreshed again and again, and icons would pile up without this.
            icon->removeAllChildren();
            CCCommonUtilsForLua::createGoodsIcon(item.id, icon, {kIcon, kIcon});
            setItemTip(*node, goodsTip(item.id));
            name->setString(LibaoCommonFunc::itemName(item.id));
            const double number = item.count.number();
            count->setString(numberText(number));
            // A count of 1 or less gives 0 extra layers, 2 gives 1, and 3 or more gives 2. The
            // count label then stands at 100, 105 or 110.
            const int layers = static_cast<int>(std::clamp(number, 1.0, 3.0)) - 1;
            nearLayer->setVisible(layers >= 1);
            farLayer->setVisible(layers >= 2);
            count->setPositionX(kCountX - kStep * static_cast<float>(2 - layers));
        }
    };
};

class RandomLibao : public PanelPopup {
public:
    static std::shared_ptr<RandomLibao> create();

    void onEnter() override;
    void onClickRefreshBtn() { draw(); }
    void onClickCostBtn();

    std::shared_ptr<GoldExchangeRandomView_ui> ui;

private:
    void draw();
    void show();
    void showItems();
    void showTime();
    std::span<const RewardEntry> rowAt(int idx) const;

    GiftPacks offers_;
    GiftPackPtr curItem;
    // The rows given to the cells are spans into this vector, so they hold only until the next
    // showItems() refills it.
    std::vector<RewardEntry> items_;
    TableViewExt* list_ = nullptr;
};

const ScreenRows screens{
    {"RandomLibao", creates<&RandomLibao::create>, {}, Shown::Dialog, "next player: the draw is by chance"},
};

std::shared_ptr<RandomLibao> RandomLibao::create() {
    postEventLog("logRandomLibaoEntrance");
    auto view = std::make_shared<RandomLibao>();
    if (!GoldExchangeRandomView_ui::create(*view)) return nullptr;
    return view;
}

// Without offers nothing is drawn and no timer starts, which matters because showTime()
// dereferences curItem. For the same reason the timer is set up only after draw() has chosen a
// pack.
void RandomLibao::onEnter() {
    offers_ = packs().getExchangeListByShowType(kRandomPacks);
    if (offers_.empty()) return;
    curItem = nullptr;
    draw();
    scheduleInScene([this](float) { showTime(); }, 1);
}

// Picks among the packs that have items and are not the current one, so a new draw shows something
// else wherever it can. With A on show, B, and C without items, B is certain to come.
void RandomLibao::draw() {
    if (offers_.empty()) return;
    GiftPacks others;
    std::copy_if(offers_.begin(), offers_.end(), std::back_inserter(others),
                 [&](const GiftPackPtr& pack) { return !(curItem && pack->id == curItem->id) && !pack->item.empty(); });
    if (offers_.size() > 1 && !others.empty()) {
        curItem = others[randomBelow(static_cast<int>(others.size()))];
    } else if (!curItem) {
        // With a single offer, or when no pack has items, the first offer is taken, even one
        // without items. A pack that already shows simply stays. Either way curItem is set once
        // there are offers.
        curItem = offers_.front();
    }
    postEventLog("logRandomLibaoRandom", {{"itemId", curItem->id}});
    show();
}

// Needs curItem to be set; draw() sees to that, and onClickCostBtn() checks it first.
void RandomLibao::show() {
    const GiftPack& pack = *curItem;
    ui->m_titleLabel->setString(getLang(pack.name));
    ui->m_oldPriceLabel->setString(LuaController::getDollarString(pack.oldprice));
    strikeOut(*ui->m_oldPriceSign, *ui->m_oldPriceLabel);
    ui->m_newPriceLabel->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    ui->m_percentLabel->setString(pack.percent + "%");
    ui->m_getGoldNumText->setString(CC_CMDITOA(pack.gold_doller));
    if (const std::string text = LibaoCommonFunc::getItemLangDes(pack); !text.empty())
        ui->m_upDesLabel->setString(text);
    // A bought pack can still be drawn. It shows as sold out and its button is off.
    ui->m_soleOutSpr->setVisible(pack.bought);
    ui->m_costBtn->setEnabled(!pack.bought);
    ui->m_descLabel->setVisible(pack.only_once == "1");
    ui->m_titleSpr->setFrame(downloadedPicture(pack.popup_image).value_or(kPackPlaceholder));
    showItems();
    showTime();
}

// Called on each show() and by the timer set to one second. When the pack's time is up, all popups
// are closed, not just this one.
void RandomLibao::showTime() {
    const double left = curItem->secondsLeft(getWorldTime());
    if (left <= 0) return PopupViewController::removeAllPopupView();
    LibaoCommonFunc::showTimeLeft(*ui->m_timeLabel, *ui->m_clockSpr, format_time(left));
}

std::span<const RewardEntry> RandomLibao::rowAt(int idx) const {
    // The last row may be short: with 10 items, row 2 starts at 8 and takes min(4, 10 - 8) = 2.
    // The index must stay below the row count from showItems(), or the subtraction would wrap
    // around.
    const std::size_t first = static_cast<std::size_t>(idx) * kColumns;
    return std::span(items_).subspan(first, std::min(kColumns, items_.size() - first));
}

void RandomLibao::showItems() {
    // Cleared once for both calls below, which fill the same list: goods, then equipment.
    items_.clear();
    LibaoCommonFunc::parseFunction(items_, curItem->item, R_GOODS);
    LibaoCommonFunc::parseFunction(items_, curItem->equipment, R_EQUIP);
    // Rounded up, so that a rest gets a row of its own: 10 items make (10 + 3) / 4 = 3 rows, and
    // none make 0.
    const int count = static_cast<int>((items_.size() + kColumns - 1) / kColumns);
    // The table is built on the first draw. Later ones only give it the new count, as its cells
    // read items_ through rowAt().
    if (list_) {
        list_->resetListByNumChange(count);
        return;
    }
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = kRow;
    param.cellNum = count;
    param.cells<GoldExchangeRandomCell>([this](GoldExchangeRandomCell& cell, int idx) { cell.refresh(rowAt(idx)); });
    list_ = TableViewExt::addTo(*ui->m_listNode, std::move(param));
}

void RandomLibao::onClickCostBtn() {
    if (!curItem) return;
    // If the pack no longer matches what the player sees, the tap only shows it anew, and buying
    // takes another tap.
    if (!packs().isAsShown(curItem, *this)) return show();
    // Copied before closeSelf(), so that nothing of this view is read once it is closed.
    const std::string id = curItem->id;
    closeSelf();
    packs().callPayment(id, LiBaoController::kRandomPack);
}

}  // namespace
