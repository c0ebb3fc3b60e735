// The gold shop's forms without tabs: one long list, or gift packs on a banner over the amounts of gold.
#include <utility>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "LibaoFallsView_ui.h"
#include "LuaGoldExchangeView_NEW_ui.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/LuaGoldExchangeItemView_NEW.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/TableViewExt.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

constexpr Size kCard{640, 980};

/// A full screen with one list of packs: cards for shop packs, rows for gold.
template <class Ui>
class PackShop : public PopupBaseView {
public:
    void onEnter() override { setTitleName(getLang("101221")); }

    // The rows in the order of the list. build() asks once, so a later change of the packs does
    // not reach an open shop.
    virtual GiftPacks packs() const = 0;

    std::shared_ptr<Ui> ui;

protected:
    // Returns nothing if the layout fails. The order matters: the layout supplies m_infoList, and
    // the table's callbacks index list_, so both must be there before addList(). The virtual
    // packs() reaches Shop's version because the object is fully constructed by then.
    template <class Shop>
    static std::shared_ptr<Shop> build() {
        auto shop = std::make_shared<Shop>();
        if (!Ui::create(*shop, ViewType::Shop)) return nullptr;
        shop->list_ = shop->packs();
        shop->addList();
        return shop;
    }

private:
    // Must choose by the same test as createRow(), or a row would be given the size of the other
    // kind.
    static Size sizeOf(const GiftPackPtr& pack) {
        return pack->type == GiftPack::kShopPack ? kCard : LuaGoldExchangeItemView_NEW::kSize;
    }
    static NodePtr createRow(const GiftPackPtr& pack) {
        if (pack->type != GiftPack::kShopPack) return LuaGoldExchangeItemView_NEW::create(pack);
        return LibaoCommonView::create({.itemData = pack, .showType = LibaoCommonView::kInList, .viewSize = kCard});
    }
    void addList() {
        TableViewExt::Param param;
        param.direction = Direction::Vertical;
        // The callbacks hold this and read list_ at each call, so the shop has to outlive its
        // table.
        param.numFunc = [this] { return list_.size(); };
        param.cellSizeFunc = [this](TableView&, int idx) { return sizeOf(list_[idx]); };
        param.cells([this](TableViewCell& cell, int idx) {
            // A cell may come back for another index, so its former row goes first. If no row
            // could be made, the cell stays blank at its full size.
            cell.removeAllChildren();
            if (const NodePtr row = createRow(list_[idx])) cell.addChild(row);
        });
        TableViewExt::addTo(*ui->m_infoList, std::move(param), "m_packList");
    }

    GiftPacks list_;
};

class LibaoFallsView : public PackShop<LibaoFallsView_ui> {
public:
    static std::shared_ptr<LibaoFallsView> create() {
        auto shop = build<LibaoFallsView>();
        if (shop) addWrapSprite(shop->ui->m_bgNode, "technology_09.png", shop->ui->m_infoList->getContentSize().height);
        return shop;
    }

    GiftPacks packs() const override {
        // The :: is needed: inside the class, packs() names this very method and would call itself
        // without end. Gold packs are appended after the others, so they end the list.
        GiftPacks all = ::packs().getCurLiBaoMapInLua("0");
        for (const GiftPackPtr& gold : goldPackList()) all.push_back(gold);
        return all;
    }
};

class LuaGoldExchangeView_NEW : public PackShop<LuaGoldExchangeView_NEW_ui> {
public:
    static std::shared_ptr<LuaGoldExchangeView_NEW> create() {
        auto shop = build<LuaGoldExchangeView_NEW>();
        // The background and the banner below reach into shop->ui, so a failed build ends here.
        if (!shop) return nullptr;
        CCCommonUtilsForLua::makeBatchBG(shop->ui->m_bgNode, {0, 0});
        shop->ui->m_adNode->addChild(Screens::getInstance().create("LuaGoldExchangeAdView", {"0", false}));
        return shop;
    }
    GiftPacks packs() const override { return goldPackList(); }
};

const ScreenRows screens{
    {"LibaoFallsView", creates<&LibaoFallsView::create>, {}, Shown::Full, kSaleStays},
    {"LuaGoldExchangeView_NEW", creates<&LuaGoldExchangeView_NEW::create>, {}, Shown::Full},
};

}  // namespace
