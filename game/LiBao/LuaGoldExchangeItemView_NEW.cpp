/*
 * Decides which amounts of gold the shop lists, draws each as a row and starts its payment.
 * goldPackList supplies the plain packs, and a row keeps its plain pack while refresh looks for a
 * better offer of the same price to sell in its place. Texts, buttons and payment then follow the
 * chosen pack, so what is drawn and what is paid for come from the same member. The top-up entry
 * is an exception throughout: it has no price or gold and takes its own branch in refresh and in
 * doPay.
 */
#include "game/LiBao/LuaGoldExchangeItemView_NEW.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "host/CCLoadSprite.h"
#include "host/LuaController.h"
#include "host/PayController.h"
#include "host/PopupViewController.h"

namespace {

constexpr char kFirstPurchase[] = "2";

/// An offer of the same price brings more: the row sells that instead. Of several, the one with the most gold.
GiftPackPtr bestOfPrice(const GiftPackPtr& plain) {
    GiftPackPtr best = plain;
    for (const auto& [id, pack] : packs().getGoldExchangeList()) {
        const bool isOffer = pack->type == kFirstPurchase || (pack->type == GiftPack::kShopPack && pack->isClosed());
        // Prices are compared as text, so an offer stands in only where its price is written
        // exactly like that of the plain pack.
        if (!isOffer || pack->bought || pack->dollar != plain->dollar) continue;
        // The first offer found replaces the plain pack even if it holds less gold. After that
        // only more gold wins: of offers with 500, 800 and 800, the first with 800 stays.
        if (best == plain || tonumber(pack->gold_doller) > tonumber(best->gold_doller)) best = pack;
    }
    return best;
}

// Takes the picture's number from the product id: "gold_3" gives 3, "gold_9" is held at 5, and an
// id that leaves no plain number gives 1.
std::string iconOf(const std::string& productId) {
    constexpr int kLargest = 5;
    constexpr std::string_view kPrefix = "gold_";
    double size = 0;
    const std::size_t at = productId.find(kPrefix);
    const std::string number = at == std::string::npos ? productId : std::string(productId).erase(at, kPrefix.size());
    const int icon = spellsNumber(number, size) ? std::clamp(Value(size).integer(), 1, kLargest) : 1;
    return "Icon_Gold_0" + std::to_string(icon) + "_gold_new.png";
}

}  // namespace

GiftPacks goldPackList() {
    GiftPacks list;
    for (const auto& [id, pack] : packs().getGoldExchangeList()) {
        if (pack->type == GiftPack::kPopupGold && pack->popup_image != "hide") list.push_back(pack);
    }
    // Compared as numbers, since as text "19.99" would come before "9.99". Packs of equal price
    // keep the catalogue's order.
    std::stable_sort(list.begin(), list.end(), [](const GiftPackPtr& a, const GiftPackPtr& b) {
        return tonumber(a->dollar) < tonumber(b->dollar);
    });
    // Added after the sorting, so it stays last whatever the prices are.
    if (const std::string channel = GlobalDataCtr::getAnalyticID(); channel == "mycard" || channel == "gash") {
        list.push_back(
            std::make_shared<GiftPack>(Dictionary{{"id", LuaGoldExchangeItemView_NEW::kTopUp}, {"type", "1"}}));
    }
    return list;
}

// The pack must not be null, as refresh reads it at once. If the layout fails to load, the row
// comes back blank but with its size, so a list can still place it.
std::shared_ptr<LuaGoldExchangeItemView_NEW> LuaGoldExchangeItemView_NEW::create(GiftPackPtr pack) {
    constexpr float kGap = 3;
    auto row = std::make_shared<LuaGoldExchangeItemView_NEW>();
    row->setContentSize(kSize);
    row->plain_ = std::move(pack);
    if (!CCBReaderLoad<LuaGoldExchangeItemView_NEW_ui>(*row)) return row;
    row->ui->nodeccb->setPosition(0, kGap);
    row->addChild(row->ui->nodeccb);
    row->refresh();
    return row;
}

void LuaGoldExchangeItemView_NEW::refresh() {
    ui->m_hotLabel->setString(getLang("101224"));
    // The row is drawn again after a failed check in doPay, and the old icon would otherwise stay
    // under the new one.
    ui->m_iconNode->removeAllChildren();
    itemData_ = plain_;
    if (plain_->id == kTopUp) {
        showTopUp();
        return;
    }
    itemData_ = bestOfPrice(plain_);
    const GiftPack& pack = *itemData_;
    const double gold = tonumber(pack.gold_doller);
    const bool isFirst = pack.type == kFirstPurchase;
    const bool isOffer = pack.type == GiftPack::kShopPack;
    const bool hasBonus = isFirst || isOffer || pack.price > 0;
    ui->m_iconNode->addChild(CCLoadSprite::createSprite(iconOf(pack.product_id)));
    ui->m_dollerNum->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    ui->m_greenBtn->setVisible(hasBonus);
    ui->m_blueBtn->setVisible(!hasBonus);
    ui->m_dollerNum->setPositionY((hasBonus ? ui->m_greenBtn : ui->m_blueBtn)->getPositionY());
    ui->m_hotNode->setVisible(hasBonus);
    ui->m_desText->setString(getLang(isFirst ? "101238" : isOffer ? "101237" : hasBonus ? "101236" : "gold_plain"));
    // gold_doller includes the bonus, so the two are shown apart: 1200 with a price field of 200
    // reads as 1000 and +200.
    ui->m_goldNum->setString(CC_CMDITOA(hasBonus ? gold - pack.price : gold));
    ui->m_goldAddNum->setString(hasBonus ? "+" + CC_CMDITOA(pack.price) : std::string());
    // Has to follow the setting of m_goldNum, whose width decides where the bonus begins.
    ui->m_goldAddNum->setPositionX(ui->m_goldNum->getPositionX() + ui->m_goldNum->getContentSize().width);
}

void LuaGoldExchangeItemView_NEW::showTopUp() {
    const bool isMyCard = GlobalDataCtr::getAnalyticID() == "mycard";
    if (const auto logo = CCLoadSprite::createSprite(isMyCard ? "mycard.png" : "cash.png")) {
        logo->setScale(isMyCard ? 0.75F : 0.8F);
        ui->m_iconNode->addChild(logo);
    }
    ui->m_hotNode->setVisible(false);
    ui->m_blueBtn->setVisible(false);
    ui->m_dollerNum->setString(getLang("101026"));
}

void LuaGoldExchangeItemView_NEW::doPay() {
    const GiftPack& pack = *itemData_;
    if (pack.id == kTopUp) {
        // The payment gets its usual fields, empty but for the id. Neither isAsShown nor
        // beginPayment is asked here.
        Dictionary fields{{"id", pack.id}};
        for (const char* field :
             {"type", "gold_doller", "dollar", "name_doller", "gift", "item", "percent", "oldprice", "product_id"})
            fields.set(field, "");
        PayController::callPayment(GoldExchangeItem::create1(fields));
        return;
    }
    if (!packs().isAsShown(itemData_, *this)) {
        // refresh starts from plain_, so a plain pack has to be handed back to it first. Nothing
        // is paid on this tap; the player sees the row drawn again and can tap once more.
        if (itemData_->id == plain_->id) plain_ = itemData_;
        return refresh();
    }
    if (!packs().beginPayment(pack.id)) return;
    Dictionary fields{{"oldprice", pack.oldprice}};
    for (const auto& [field, text] : {std::pair{"id", &pack.id},
                                      {"type", &pack.type},
                                      {"gold_doller", &pack.gold_doller},
                                      {"dollar", &pack.dollar},
                                      {"name_doller", &pack.name_doller},
                                      {"gift", &pack.gift},
                                      {"item", &pack.item},
                                      {"percent", &pack.percent},
                                      {"product_id", &pack.product_id}}) {
        // Empty fields are left out altogether, except oldprice, which is set in any case.
        if (!text->empty()) fields.set(field, *text);
    }
    PayController::callPayment(GoldExchangeItem::create1(fields));
    // Buying plain gold leaves the shop open; buying an offer closes the popups.
    if (pack.type != GiftPack::kPopupGold) PopupViewController::removeAllPopupView();
}
