// A banner for other screens: pages through the gift packs that are on sale in one place.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldExchangeAdPage_ui.h"
#include "Lua_GoldAdCommonSmallCell_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "game/LiBao/PackArt.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/TableViewCircle.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/Value.h"

class TableViewCell;

class LuaGoldExchangeAdView : public Layer {
public:
    /// The small form is one row high.
    static std::shared_ptr<LuaGoldExchangeAdView> create(const std::string& showType, bool isSmallType = false);

    void onEnter() override;

private:
    void refreshView();
    void addTurnButton(float x, int step);
    std::shared_ptr<TableViewCell> createPage() const;

    std::string showType_;
    bool isSmall_ = false;
    GiftPacks packs_;
    TableViewCircle* pages_ = nullptr;
    int shown_ = 0;
};

namespace {

constexpr Size kLarge{640, 570};
constexpr Size kSmall{640, 115};

const ScreenRow screens[] = {
    {"LuaGoldExchangeAdView",
     [](const Args& args) { return LuaGoldExchangeAdView::create(args.text(0, "0"), args.boolean(1)); },
     {"1"},
     Shown::Node},
    {"LuaGoldExchangeAdView.small",
     [](const Args& args) { return LuaGoldExchangeAdView::create(args.text(0, "0"), args.boolean(1)); },
     {"1", true},
     Shown::Node},
};
const ScreenRows rows(screens);

/// One gift pack, in either form.
class Page : public TableViewCell {
public:
    /// Nothing where there is no pack.
    virtual void show(const GiftPackPtr& pack) = 0;
};

template <class Ui>
class PackPage : public Page {
public:
    static std::shared_ptr<PackPage> create() {
        auto page = std::make_shared<PackPage>();
        return Ui::create(*page) ? page : nullptr;
    }

    void show(const GiftPackPtr& pack) override {
        constexpr float kPicture = 0.8F;
        pack_ = pack;
        ui->m_nameLabel->setString(getLang(pack ? pack->name : "101242"));
        for (Node* part : {static_cast<Node*>(ui->m_buyBtn), static_cast<Node*>(ui->m_goldLabel),
                           static_cast<Node*>(ui->m_timeLabel), ui->m_iconNode}) {
            part->setVisible(pack != nullptr);
        }
        if (!pack) return;
        ui->m_goldLabel->setString(getLang("libao_gold", CC_CMDITOA(pack->gold_doller)));
        CCCommonUtilsForLua::setButtonTitle(ui->m_buyBtn, LuaController::getDollarString(pack->dollar, pack->product_id));
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(packArt(*pack)),
                   kPicture * std::min(getContentSize().height, 250.0F));
        showTime();
    }
    void onEnter() override {
        scheduleInScene([this](float) { showTime(); }, 1);
    }
    void onClickCostBtn() {
        const std::string id = pack_->id;
        LiBaoController::getInstance().closeForPurchase();
        LiBaoController::getInstance().callPayment(id, LiBaoController::kCardTop);
    }

    std::shared_ptr<Ui> ui;

private:
    void showTime() { ui->m_timeLabel->setString(format_time(pack_ ? pack_->secondsLeft(getWorldTime()) : 0)); }

    GiftPackPtr pack_;
};

/// In the place of packs where there are none.
GiftPacks packsOf(const std::string& showType) {
    GiftPacks packs = LiBaoController::getInstance().getCurLiBaoMapInLua(showType);
    if (packs.empty()) packs.push_back(nullptr);
    return packs;
}

}  // namespace

std::shared_ptr<LuaGoldExchangeAdView> LuaGoldExchangeAdView::create(const std::string& showType, bool isSmallType) {
    auto view = std::make_shared<LuaGoldExchangeAdView>();
    const Size size = isSmallType ? kSmall : kLarge;
    view->setContentSize(size);
    view->setAnchorPoint(0.5F, 0);
    view->setIgnoreAnchorPointForPosition(false);
    view->showType_ = showType;
    view->isSmall_ = isSmallType;
    view->packs_ = packsOf(showType);

    auto* self = view.get();
    TableViewCircle::Param pages;
    pages.size = size;
    pages.cellSize = size;
    pages.numFunc = [self] { return static_cast<int>(self->packs_.size()); };
    pages.createFunc = [self](int item) {
        auto page = self->createPage();
        if (page) static_cast<Page&>(*page).show(self->packs_[static_cast<std::size_t>(item)]);
        return page;
    };
    pages.refreshFunc = [self](TableViewCell& page, int item) {
        static_cast<Page&>(page).show(self->packs_[static_cast<std::size_t>(item)]);
    };
    pages.cellMoveEvent = [self](TableViewCell*, int item) { self->shown_ = item; };
    const auto list = TableViewCircle::create(pages);
    view->pages_ = list.get();
    view->addChild(list);
    if (!isSmallType) {
        constexpr float kFromSide = 50;
        view->addTurnButton(kFromSide, -1);
        view->addTurnButton(size.width - kFromSide, 1);
    }
    return view;
}

std::shared_ptr<TableViewCell> LuaGoldExchangeAdView::createPage() const {
    if (isSmall_) return PackPage<Lua_GoldAdCommonSmallCell_ui>::create();
    return PackPage<GoldExchangeAdPage_ui>::create();
}

void LuaGoldExchangeAdView::addTurnButton(float x, int step) {
    constexpr Size kSize{62, 62};
    const auto button = Button::create("", 20, step < 0 ? "arrow_left_btn.png" : "arrow_right_btn.png", kSize);
    button->setPosition(x, getContentSize().height / 2);
    button->addHandler(kTouchUpInside, [this, step](Node*, int) { pages_->moveNextCell(shown_ + step); });
    addChild(button, 1);
}

void LuaGoldExchangeAdView::onEnter() {
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, GOLDEXCHANGE_GROUP_LIST_CHANGE},
                                      [this] { refreshView(); });
}

void LuaGoldExchangeAdView::refreshView() {
    packs_ = packsOf(showType_);
    pages_->reloadData();
}
