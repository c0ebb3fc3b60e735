// The way into one shop, for lists of shops: its name, its picture and a button.
#include "AllStoreCell_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/shop/ShopType.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"

namespace {

class AllStoreCell : public Node {
public:
    /// With its shop: "dialog" (a text id), "icon", "type" and "show", which is below 0 for a closed one.
    static std::shared_ptr<AllStoreCell> create(const Dictionary& entry);

    void refreshCell(const Dictionary& entry);
    void onEnterClick();

    std::shared_ptr<AllStoreCell_ui> ui;

private:
    ShopType type_{};
};

const ScreenRows screens{
    {"AllStoreCell",
     creates<&AllStoreCell::create>,
     {Dictionary{{"dialog", "shop_dragon"}, {"icon", "long_shop.png"}, {"type", "18"}, {"show", 20}}},
     Shown::Node}};

void openSvipStore() {
    // There are no goods for a store that was never opened.
    if (GlobalData::playerInfo().svipShopLevel() < 1) CCCommonUtilsForLua::flyHint(getLang("shop_svip_inactive"));
    else openFull("VipStoreView");
}

std::shared_ptr<AllStoreCell> AllStoreCell::create(const Dictionary& entry) {
    auto cell = std::make_shared<AllStoreCell>();
    if (!AllStoreCell_ui::create(*cell)) return nullptr;
    cell->refreshCell(entry);
    return cell;
}

void AllStoreCell::refreshCell(const Dictionary& entry) {
    const bool isOpen = entry.number("show") >= 0;
    ui->m_nameLabel->setString(getLang(entry.text("dialog")));
    CCCommonUtilsForLua::setButtonTitle(ui->m_enterButton, getLang(isOpen ? "105850" : "146337"));
    ui->m_enterButton->setEnabled(isOpen);
    if (const std::string icon = entry.text("icon"); CCLoadSprite::getSF(icon)) ui->m_picSprite->setFrame(icon);
    type_ = static_cast<ShopType>(entry.integer("type"));
}

void AllStoreCell::onEnterClick() {
    switch (type_) {
        case ShopType::Bag: LuaController::openPopViewInLua(Dictionary{{"name", "StoreView"}}); break;
        case ShopType::Alliance: LuaController::openPopViewInLua(Dictionary{{"name", "AllianceShopView"}}); break;
        case ShopType::Svip: openSvipStore(); break;
        case ShopType::MilitaryRank: openFull("ArmedItemsShopEnterView"); break;
        case ShopType::Skins: openFull("AvatarView"); break;
        case ShopType::Miracle: openFull("NeutralShopView"); break;
        case ShopType::Dragon: openFull("DragonShopView"); break;
        case ShopType::Prestige: openFull("CivilizationShopView"); break;
        // These shops have no screen of their own.
        case ShopType::Kingdom:
        case ShopType::ItemExchange:
        case ShopType::GroupPurchase:
        case ShopType::Event: break;
    }
}

}  // namespace
