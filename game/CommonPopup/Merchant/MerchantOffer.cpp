/*
 * Turns records of the server, records of the host and the answer of the purchase dialog into one
 * kind of offer, then names, draws, prices and compares it. The constructors settle `type`, and
 * the methods that name and draw branch on it, since equipment, resources and items have different
 * sources. `best` and `agreed` rename fields on a copy and pass it to the server's constructor, so
 * its defaults hold for them too. The free functions at the end apply the same split of ids to the
 * currency.
 */
#include "game/CommonPopup/Merchant/MerchantOffer.h"

#include "CommonLib/AskToPay.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/ItemTip.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/EquipmentController.h"
#include "host/YesNoDialog.h"

namespace {

// Resources and items share one range of ids: those from 0 up to, but not including,
// `WorldResource_Max` are resources. This holds for what is sold and for what it is paid with.
bool isResourceKind(int id) { return id >= 0 && id < WorldResourceType::WorldResource_Max; }

}  // namespace

// The id outranks the record's `type`: one in the resource range makes a resource whatever the
// record says. Without a type it is an item, without `priceType` it costs gold.
MerchantOffer::MerchantOffer(const Dictionary& record)
    : type(isResourceKind(record.integer("itemId")) ? Resource : record.integer("type", Item)),
      itemId(record.integer("itemId")),
      itemNum(record.integer("itemNum")),
      num(record.integer("num")),
      color(record.integer("color")),
      price(record.integer("price")),
      priceType(record.integer("priceType", WorldResourceType::Gold)),
      priceHot(record.integer("price_hot")),
      kind(record.integer("kind", -1)) {}

MerchantOffer::MerchantOffer(const MerchantToolInfo& record)
    : isHosts(true),
      type(isResourceKind(record.itemId()) ? Resource : record.type()),
      itemId(record.itemId()),
      itemNum(record.itemNum()),
      num(record.num()),
      color(record.color()),
      price(record.price()),
      priceType(record.priceType()),
      priceHot(record.priceHot()) {
    // Waits for the body because `fullPrice` reads the other members. From here on `priceHot` may
    // be a computed price, and `MerchantPrice::show` needn't know the difference.
    priceHot = fullPrice();
}

std::optional<MerchantOffer> MerchantOffer::best(const Dictionary& record) {
    // "200;5" gives item 200, five pieces. Any other number of parts, as in an empty text, gives
    // no offer.
    const auto goods = splitString(record.text("goodsId"), ";");
    if (goods.size() != 2) return {};
    Dictionary offer = record.copy();
    offer.set("itemId", goods[0]);
    offer.set("itemNum", goods[1]);
    return MerchantOffer(offer);
}

std::optional<MerchantOffer> MerchantOffer::agreed(const Dictionary& answer) {
    for (const char* field : {"itemId", "maxNum", "singlePoint", "index", "priceType"}) {
        // Without this test, an answer that lacks `priceType` would pass for one paid in gold.
        if (!answer.has(field)) return {};
    }
    Dictionary record = answer.copy();
    // The constructor reads other names than the dialog uses, so count and price are entered again
    // under its own.
    record.set("itemNum", answer["maxNum"]);
    record.set("price", answer["singlePoint"]);
    MerchantOffer offer(record);
    offer.place = static_cast<std::size_t>(answer.integer("index"));
    return offer;
}

// A resource would come out as `R_GOODS` too; `showGoods` and `showTip` turn resources aside
// before they get here.
RewardEntry MerchantOffer::goods() const { return {type == Equipment ? R_EQUIP : R_GOODS, itemId, itemNum}; }

std::string MerchantOffer::name() const {
    // The equipment's record holds a text key, hence `getLang`; the other names are returned as
    // they come.
    if (type == Equipment) return getLang(host::EquipmentController::getEquipInfoById(itemId).getName());
    if (isResource()) return CCCommonUtilsForLua::getResourceNameByType(itemId);
    return isHosts ? ToolController::getToolInfoByIdForLua(itemId).getName() : LibaoCommonFunc::itemName(itemId);
}

std::string MerchantOffer::description() const {
    if (type == Equipment) return getLang(host::EquipmentController::getEquipInfoById(itemId).getDes());
    return isHosts ? getLang(ToolController::getToolInfoByIdForLua(itemId).des())
                   : LibaoCommonFunc::descriptionOf(goods());
}

std::string MerchantOffer::title() const {
    return name() + "  x" + (isResource() ? CC_CMDITOA(itemNum) : CC_ITOA(itemNum));
}

std::string MerchantOffer::nameAndCount() const { return name() + " ×" + CC_CMDITOA(itemNum); }

void MerchantOffer::tellBought() const {
    CCCommonUtilsForLua::flyHint(getLang("104918", name() + " x" + CC_CMDITOA(itemNum)));
}

void MerchantOffer::showGoods(Node& place, float size, float resourceSize) const {
    if (!isResource()) {
        LibaoCommonFunc::createItemInfoShow(goods(), {.iconNode = &place, .iconSize = size});
        return;
    }
    constexpr int kWhite = 0;
    place.removeAllChildren();
    addOnGround(place, kWhite, size, CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(itemId)),
                resourceSize);
}

void MerchantOffer::showTip(Node& pressed, float reach) const {
    // Passes an empty tip instead of skipping the call, as `pressed` may have shown other goods
    // before.
    if (isResource()) return setItemTip(pressed, {});
    setItemTip(pressed, ItemTip{.name = name(), .text = description(), .reach = reach});
}

int MerchantOffer::fullPrice() const {
    // Only an item sold for gold without a `priceHot` of its own is worked out below; the rest
    // return the field as it is, 0 included.
    if (priceHot > 0 || type != Item || priceType != WorldResourceType::Gold) return priceHot;
    // Multiplied as `double`, since 50,000 each for 50,000 pieces is already 2.5 billion, more
    // than a 32-bit `int` holds.
    return Value(static_cast<double>(MerchantTools::price_hot(itemId)) * itemNum).integer();
}

// Leaves out `num`, `place` and `canPlay`, so an offer still matches after its stock has changed,
// which `operator==` would deny.
bool MerchantOffer::isSoldAs(const MerchantOffer& other) const {
    return holdsWhat(other) && price == other.price && priceType == other.priceType;
}

bool MerchantOffer::holdsWhat(const MerchantOffer& other) const {
    return itemId == other.itemId && itemNum == other.itemNum;
}

void MerchantPrice::show(const MerchantOffer& offer) const {
    constexpr float kIcon = 40, kMiddle = 28, kUpper = 40;
    const int full = offer.priceHot;
    icon_->removeAllChildren();
    addPicture(*icon_, CCLoadSprite::createSprite(currencyIcon(offer.priceType)), kIcon);
    // With a full price to strike out, the current one moves up from 28 to 40 to make way for it.
    now_->setPositionY(full > 0 ? kUpper : kMiddle);
    now_->setString(CC_CMDITOA(offer.price));
    origin_->setVisible(full > 0);
    originPrice_->setString(CC_CMDITOA(full));
    // Comes after the text is set, as the label's width changes with it.
    strikeOut(*originLine_, *originPrice_);
}

std::string currencyIcon(int priceType) {
    return isResourceKind(priceType) ? CCCommonUtilsForLua::getResourceIconByType(priceType)
                                     : CCCommonUtilsForLua::getIcon(priceType);
}

void frameCurrency(Node& place, int priceType) {
    constexpr float kFrame = 0.4f, kItem = 35;
    // A resource keeps the bare icon from `MerchantPrice::show`. For an item that icon is cleared
    // and added again, so it lies above the frame.
    if (isResourceKind(priceType)) return;
    place.removeAllChildren();
    if (const auto frame = CCLoadSprite::createSprite("Items_icon_kuang2.png")) {
        frame->setScale(kFrame);
        place.addChild(frame);
    }
    addPicture(place, CCLoadSprite::createSprite(currencyIcon(priceType)), kItem);
}

// Not a silent test: a lacking resource opens a dialog and a lacking item raises a hint, so it
// belongs to the moment of purchase, not to drawing.
bool canPay(int price, int priceType) {
    if (priceType == WorldResourceType::Gold) return hasGold(price);
    if (isResourceKind(priceType)) {
        const bool isEnough = CCCommonUtilsForLua::isEnoughResourceByType(priceType, price);
        if (!isEnough) YesNoDialog::gotoPayTips();
        return isEnough;
    }
    const ToolInfo item = ToolController::getToolInfoByIdForLua(priceType);
    // Owning exactly the price is enough: 30 pieces pay for 30.
    const bool isEnough = !item || item.getCNT() >= price;
    if (!isEnough) CCCommonUtilsForLua::flyHint(getLang("150334"));
    return isEnough;
}
