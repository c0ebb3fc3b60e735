// Goods for honour: two offers a row.
#include <functional>
#include <optional>

#include "ArmedItemCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/MilitaryRank/ArmedShopTabs.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/utility/CellRow.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/ToolController.h"

namespace {

/// In honour; nothing for what the shop's catalogue lacks.
std::optional<int> priceOf(const std::string& shopId) {
    const AvatarSellItem sold = ToolController::getSellItemInfoBySellId(shopId);
    // An optional keeps a price of 0 apart from an offer that the catalogue lacks.
    return sold ? std::optional(sold.price()) : std::nullopt;
}

}  // namespace

// Shows one offer. refreshCell copies the row, so that a later click can still call its buy after
// the caller's rows are gone.
class ArmedItemCell : public Layer {
public:
    struct Row {
        Dictionary offer;
        /// As the answer that brought the offer left them.
        double honour = 0;
        int level = 0;
        std::function<void()> buy;
    };
    void refreshCell(const Row& row);
    void onGetClick() { row_.buy(); }

    std::shared_ptr<ArmedItemCell_ui> ui;

private:
    Row row_;
};

void ArmedItemCell::refreshCell(const Row& row) {
    constexpr float kShare = 0.8f;
    row_ = row;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(row.offer.integer("itemId"));
    const auto price = priceOf(row.offer.text("shopId"));
    // What can't be told keeps its place empty, so that the others keep theirs.
    setVisible(tool && price);
    // Needed before the price is read below: an empty optional must not be dereferenced.
    if (!isVisible()) return;
    // A negative "leftBuyTimes" means no limit: the count and its ground are hidden and buying
    // stays open. At 0 the count shows and the button is off.
    const int left = row.offer.integer("leftBuyTimes"), rank = row.offer.integer("needRank");
    for (Marquee* text : {ui->m_itemName, ui->m_priceDesc}) fitMarqueeStyle(text);
    ui->m_itemName->setString(tool.getName());
    ui->m_itemNum->setString(left >= 0 ? CC_ITOA(left) : std::string());
    ui->m_itemNumBackImage->setVisible(left >= 0);
    ui->m_priceDesc->setString(getLang("171050", ArmedRankController::getArmedLevelName(rank)));
    // The rank that is needed is named only to a player below it.
    ui->m_priceDesc->setVisible(row.level < rank);
    ui->m_itemPrice->setString(CC_ITOA(*price));
    // For a price of 200 and rank 3, honour 200 at level 3 is enough; honour 199, level 2 or
    // nothing left turns the button off.
    ui->m_btnGet->setEnabled(row.honour >= *price && row.level >= rank && left != 0);
    ui->m_itemImage->removeAllChildren();
    addPicture(
        *ui->m_itemImage,
        CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(row.offer.integer("itemId")), CCLoadSpriteType_GOODS),
        ui->m_itemImage->getContentSize().width * kShare, false);
}

void ArmedItemShopView::list(const Array& offers) {
    // Read once for the whole list, so that its buttons judge by the same figures until list runs
    // again.
    const ArmedRankInfo player = ArmedRankController::getArmedRankInfo();
    std::vector<ArmedItemCell::Row> rows;
    for (const Dictionary& offer : offers.records()) {
        // The id is copied into the callback, because `offer` ends with this turn of the loop. The
        // view itself is held as a bare pointer and must outlive its cells.
        rows.push_back(
            {offer, player.getArmedHonor(), player.getLevel(), [this, id = offer.text("shopId")] { buy(id); }});
    }
    using Pair = CellRow<ArmedItemCell, 2>;
    ui->setTableViewDataSource<Pair>(ui->m_listNode, Pair::split(rows));
}

void ArmedItemShopView::buy(const std::string& shopId) {
    askForHonour(
        this, [shopId] { return priceOf(shopId).value_or(-1); },
        [this, shopId] {
            // One piece a purchase, whatever number is left.
            ask("military.rank.item.buy", {{"shopId", shopId}, {"num", 1}});
        });
}
