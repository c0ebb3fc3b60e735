// Goods for honour: two offers a row.
#include <algorithm>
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
#include "game/command/ArmedCommand.h"
#include "game/utility/CellRow.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/ToolController.h"

namespace {

/// In honour; nothing for what the shop's catalogue lacks.
std::optional<int> catalogued(const Dictionary& offer) {
    const AvatarSellItem sold = ToolController::getSellItemInfoBySellId(offer.integer("shopId"));
    return sold ? std::optional(sold.price()) : std::nullopt;
}

bool canBuy(const Dictionary& offer) {
    const ArmedRankInfo player = ArmedRankController::getArmedRankInfo();
    const auto price = catalogued(offer);
    return price && player.getArmedHonor() >= *price && player.getLevel() >= offer.integer("needRank") &&
           offer.integer("leftBuyTimes") != 0;
}

}  // namespace

class ArmedItemCell : public Layer {
public:
    struct Row {
        Dictionary offer;
        std::function<void()> buy;
    };
    static std::shared_ptr<ArmedItemCell> create(int) {
        auto cell = std::make_shared<ArmedItemCell>();
        return ArmedItemCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const Row& row, int);
    void onGetClick() { row_.buy(); }

    std::shared_ptr<ArmedItemCell_ui> ui;

private:
    Row row_;
};

void ArmedItemCell::refreshCell(const Row& row, int) {
    constexpr float kIcon = 92;
    row_ = row;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(row.offer.integer("itemId"));
    const auto price = catalogued(row.offer);
    // What can't be told keeps its place empty, so that the others keep theirs.
    setVisible(tool && price);
    if (!isVisible()) return;
    const int left = row.offer.integer("leftBuyTimes"), rank = row.offer.integer("needRank");
    ui->m_itemName->setString(tool.getName());
    ui->m_itemNum->setString(left >= 0 ? CC_ITOA(left) : std::string());
    ui->m_itemNumBackImage->setVisible(left >= 0);
    ui->m_priceDesc->setString(getLang("171050", ArmedRankController::getArmedLevelName(rank)));
    ui->m_priceDesc->setVisible(ArmedRankController::getArmedRankInfo().getLevel() < rank);
    ui->m_itemPrice->setString(CC_ITOA(*price));
    ui->m_btnGet->setEnabled(canBuy(row.offer));
    ui->m_itemImage->removeAllChildren();
    addOnGround(
        *ui->m_itemImage, tool.color(), kIcon,
        CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(row.offer.integer("itemId")), CCLoadSpriteType_GOODS),
        kIcon);
}

std::shared_ptr<ArmedItemShopView> ArmedItemShopView::create(Size size) {
    auto tab = std::make_shared<ArmedItemShopView>();
    tab->ui = CCBReaderLoad<ArmedItemShop_ui>(*tab, 0, size);
    if (!tab->ui) return nullptr;
    tab->ui->addTo(*tab);
    tab->ask("military.rank.shop.item");
    return tab;
}

void ArmedItemShopView::ask(const std::string& name, const std::string& shopId) {
    const auto command = ArmedCommand::create(name, this, [this](const Dictionary& reply) {
        if (!reply["itemArr"].isArray()) return;
        offers_ = reply.array("itemArr");
        list();
    });
    if (shopId.empty()) {
        command->send();
        return;
    }
    command->putParam("shopId", shopId);
    command->putParam("num", 1);
    command->send();
}

void ArmedItemShopView::list() {
    std::vector<ArmedItemCell::Row> rows;
    for (const Value& offer : offers_) {
        rows.push_back({offer.dictionary(), [this, id = offer.dictionary().text("shopId")] { buy(id); }});
    }
    using Pair = CellRow<ArmedItemCell, 2>;
    ui->updateTableViewDataSource<Pair>(ui->m_listNode, Pair::split(rows));
}

double ArmedItemShopView::priceOf(const std::string& shopId) const {
    const auto offer = std::find_if(offers_.begin(), offers_.end(),
                                    [&](const Value& each) { return each.dictionary().text("shopId") == shopId; });
    return offer != offers_.end() && canBuy((*offer).dictionary()) ? *catalogued((*offer).dictionary()) : -1;
}

void ArmedItemShopView::buy(const std::string& shopId) {
    askForHonour(
        this, [this, shopId] { return priceOf(shopId); }, [this, shopId] { ask("military.rank.item.buy", shopId); });
}
