// The gold shop's forms without tabs: one long list, or gift packs on a banner over the amounts of gold.
#include <algorithm>
#include <utility>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "LibaoFallsView_ui.h"
#include "LuaGoldExchangeView_NEW_ui.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/LuaGoldExchangeItemView_NEW.h"
#include "game/LiBao/ShownOffer.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/TableViewExt.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

constexpr Size kCard{640, 980};

/// A full screen with one list of packs: cards for shop packs, rows for gold.
template <class Ui>
class PackShop : public PopupBaseView {
public:
    void onEnter() override {
        setTitleName(getLang("101221"));
        CCSafeNotificationCenter::observe(this, kGiftPacksChanged, [this] { refresh(); });
    }

    virtual GiftPacks packs() const = 0;

    std::shared_ptr<Ui> ui;

protected:
    template <class Shop>
    static std::shared_ptr<Shop> build() {
        auto shop = std::make_shared<Shop>();
        if (!Ui::create(*shop, ViewType::Shop)) return nullptr;
        shop->list_ = shop->packs();
        shop->addList();
        return shop;
    }

private:
    static Size sizeOf(const GiftPackPtr& pack) {
        return pack->type == GiftPack::kShopPack ? kCard : LuaGoldExchangeItemView_NEW::kSize;
    }
    static NodePtr createRow(const GiftPackPtr& pack) {
        if (pack->type != GiftPack::kShopPack) return LuaGoldExchangeItemView_NEW::create(pack);
        return LibaoCommonView::create({.itemData = pack, .showType = LibaoCommonView::kInList, .viewSize = kCard});
    }
    void fill(TableViewCell& cell, int idx) const {
        cell.removeAllChildren();
        if (const NodePtr row = createRow(list_[static_cast<std::size_t>(idx)])) cell.addChild(row);
    }
    void addList() {
        TableViewExt::Param param;
        param.size = ui->m_infoList->getContentSize();
        param.direction = Direction::Vertical;
        param.numFunc = [this] { return static_cast<int>(list_.size()); };
        param.cellSizeFunc = [this](TableView&, int idx) { return sizeOf(list_[static_cast<std::size_t>(idx)]); };
        param.createFunc = [this](int idx) {
            auto cell = TableViewCell::create();
            fill(*cell, idx);
            return cell;
        };
        param.refreshFunc = [this](TableViewCell& cell, int idx) { fill(cell, idx); };
        const auto table = TableViewExt::create(std::move(param));
        table_ = table.get();
        table->setName("m_packList");
        ui->m_infoList->addChild(table);
    }
    /// What stays in the list stays under the finger.
    void refresh() {
        const GiftPacks former = std::exchange(list_, packs());
        if (!areSameOffers(former, list_)) ShownOffer::packsMoved();
        const float scrolled = placeAfter(former, table_->getContentOffset().y - table_->minContainerOffset().y);
        table_->resetListByNumChange(static_cast<int>(list_.size()));
        const float low = table_->minContainerOffset().y, high = table_->maxContainerOffset().y;
        table_->setContentOffset({0, std::clamp(low + scrolled, low, std::max(low, high))});
    }
    /// How far to scroll so that the first pack in view that is still there doesn't move.
    float placeAfter(const GiftPacks& former, float scrolled) const {
        float start = 0;
        for (const GiftPackPtr& pack : former) {
            const float end = start + sizeOf(pack).height;
            float now = 0;
            for (const GiftPackPtr& other : list_) {
                if (end > scrolled && other->id == pack->id) return scrolled + now - start;
                now += sizeOf(other).height;
            }
            start = end;
        }
        return scrolled;
    }

    GiftPacks list_;
    TableViewExt* table_ = nullptr;
};

class LibaoFallsView : public PackShop<LibaoFallsView_ui> {
public:
    static std::shared_ptr<LibaoFallsView> create() { return build<LibaoFallsView>(); }

    GiftPacks packs() const override {
        GiftPacks all = LiBaoController::getInstance().getCurLiBaoMapInLua("0");
        for (const GiftPackPtr& gold : goldPackList()) all.push_back(gold);
        return all;
    }
};

class LuaGoldExchangeView_NEW : public PackShop<LuaGoldExchangeView_NEW_ui> {
public:
    static std::shared_ptr<LuaGoldExchangeView_NEW> create() {
        auto shop = build<LuaGoldExchangeView_NEW>();
        if (!shop) return nullptr;
        if (const NodePtr banner = Screens::getInstance().create("LuaGoldExchangeAdView", {"0", false}))
            shop->ui->m_adNode->addChild(banner);
        return shop;
    }
    GiftPacks packs() const override { return goldPackList(); }
};

const ScreenRows screens{
    {"LibaoFallsView", creates<&LibaoFallsView::create>, {}, Shown::Full},
    {"LuaGoldExchangeView_NEW", creates<&LuaGoldExchangeView_NEW::create>, {}, Shown::Full},
};

}  // namespace
