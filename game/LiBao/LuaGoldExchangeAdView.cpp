// A banner for other screens: pages through the gift packs that are on sale in one place, by itself as well.
#include <string>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "CommonLib/commonPlus.h"
#include "Lua_GoldAdCommonSmallCell_ui.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/LuaGoldExchangeMoreListView.h"
#include "game/LiBao/PackPages.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Lua_GoldAdCommonFirstView.h"
#include "game/utility/PackContents.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LogController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"

namespace {

constexpr Size kLarge{640, 570};
constexpr Size kSmall{640, 115};
constexpr char kMainShop[] = "0";

// A carousel in two forms: large cards or small rows. isSmallType is settled at creation and
// decides both what a page is and how it is refreshed, so it must not change later. The packs are
// filled in while creating; entering the screen starts listening, brings the packs up to date and
// starts the timer that turns the pages, and leaving stops it.
class LuaGoldExchangeAdView : public Layer {
public:
    // Heights for the two parts of a large card; small rows do not use them.
    struct ButtonRows {
        float infoY, buyY;
    };
    static std::shared_ptr<LuaGoldExchangeAdView> create(const std::string& showType, bool isSmallType = false,
                                                         std::optional<ButtonRows> buttons = {});

    void onEnter() override;
    void refreshView();
    void recoverScroll();
    void stopScroll();
    /// Shows the packs of a show type, by default the banner's own.
    void setLibaoData(const std::string& type = {}) const { pages_->show(packsOnSale(type)); }

private:
    GiftPacks packsOnSale(const std::string& type = {}) const;
    void onShown(const GiftPackPtr& pack) const;

    std::string show_type;
    bool isSmallType = false;
    std::optional<ButtonRows> buttons_;
    PackPages* pages_ = nullptr;
    // The running schedule, or 0 while the pages stand still.
    int timer_ = 0;
};

std::shared_ptr<LuaGoldExchangeAdView> createBanner(const Args& args) {
    std::optional<LuaGoldExchangeAdView::ButtonRows> buttons;
    // The heights count only as a pair; with one of them missing the card keeps its own layout.
    if (args.has(2) && args.has(3)) {
        buttons = {static_cast<float>(args.number(2)), static_cast<float>(args.number(3))};
    }
    return LuaGoldExchangeAdView::create(args.text(0, kMainShop), args.boolean(1), buttons);
}

const ScreenRows screens{
    {"LuaGoldExchangeAdView", createBanner, {"1"}, Shown::Node},
    {"LuaGoldExchangeAdView.small", createBanner, {"1", true}, Shown::Node},
};

/// A pack in one row. Its button leads to all that the pack holds.
class LuaGoldExchangeAdSmallCell : public TableViewCell {
public:
    static std::shared_ptr<LuaGoldExchangeAdSmallCell> create(const GiftPackPtr& pack, int index) {
        auto cell = std::make_shared<LuaGoldExchangeAdSmallCell>();
        if (!Lua_GoldAdCommonSmallCell_ui::create(*cell)) return nullptr;
        cell->refresh(pack, index);
        return cell;
    }

    // Serves new cells and reused ones. A null pack hides the pack's part and shows a text
    // instead, and a null itemData also turns off the clock and the button.
    void refresh(const GiftPackPtr& pack, int index);
    void onEnter() override {
        scheduleInScene([this](float) { updateLibaoTime(); }, 1);
        // The schedule first fires after a second, so the time is set at once here.
        updateLibaoTime();
    }
    void onClickCostBtn();

    std::shared_ptr<Lua_GoldAdCommonSmallCell_ui> ui;

private:
    void showName(const std::string& name);
    void showIcon(const GiftPack& pack);
    void updateLibaoTime();

    GiftPackPtr itemData;
};

void LuaGoldExchangeAdSmallCell::refresh(const GiftPackPtr& pack, int index) {
    itemData = pack;
    ui->m_evenBg->setVisible(index % 2 == 0);
    ui->m_oddBg->setVisible(index % 2 != 0);
    ui->m_packNode->setVisible(pack != nullptr);
    ui->m_noPackLabel->setString(pack ? "" : getLang("101242"));
    if (!pack) return;
    showName(getLang(pack->name));
    ui->m_goldLabel->setString(getLang("Gold+") + pack->gold_doller);
    ui->m_priceLabel->setString(LuaController::getDollarString(pack->dollar, pack->product_id));
    ui->m_percentLabel->setString(pack->percent + "%");
    showIcon(*pack);
    updateLibaoTime();
}

/// A long name is written smaller, in lines.
void LuaGoldExchangeAdSmallCell::showName(const std::string& name) {
    constexpr float kFont = 30, kWidth = 270, kMostTimes = 1.5F;
    Label& label = *ui->m_nameLabel;
    label.setFontSize(kFont);
    // A reused cell may still have the limits of a longer name. They are lifted before measuring,
    // so that the width is that of the name on one line.
    label.setDimensions({});
    label.setString(name);
    const float times = label.getContentSize().width / kWidth;
    if (times <= 1) return;
    label.setDimensions({kWidth, 0});
    // A name 324 wide is 1.2 times too wide and gets size 25. One of 540 would be 2 times too
    // wide, but the divisor stops at 1.5, so it gets size 20 and relies on the line breaks.
    label.setFontSize(kFont / std::min(times, kMostTimes));
}

// Looks only among frames that are loaded, .png before .jpg. The result is empty if the name is
// refused or neither frame is there.
static std::string stampFrame(const std::string& stamp) {
    const auto name = files::safeName(stamp);
    for (const char* ending : {".png", ".jpg"}) {
        if (name && SpriteFrameCache::getInstance().has(*name + ending)) return *name + ending;
    }
    return {};
}

/// The pack's first stamp, or the second one when that is left out; without both a heap of gold.
void LuaGoldExchangeAdSmallCell::showIcon(const GiftPack& pack) {
    const auto stamps = splitString(pack.m_stamp, "|");
    // A stamp of "a|b" uses a, "0|b" uses b, and "0" alone leads to the heap of gold.
    const bool hasFirst = !stamps[0].empty() && stamps[0] != "0";
    const bool isStamped = hasFirst || stamps.size() > 1;
    const std::string frame = isStamped ? stampFrame(stamps[hasFirst ? 0 : 1]) : "c513_lbv4_gold.png";
    // The text for a pack with only_once set goes with the heap of gold only; for a stamped pack
    // the label is cleared, as the cell may have shown it before.
    ui->m_descLabel->setString(!isStamped && pack.only_once == "1" ? getLang("101224") : "");
    // A stamp whose frame is not loaded hides the icon rather than falling back to the gold.
    ui->m_iconSpr->setVisible(!frame.empty());
    ui->m_iconSpr->setFrame(frame);
}

void LuaGoldExchangeAdSmallCell::updateLibaoTime() {
    // The schedule also runs for a page without a pack.
    if (!itemData) return;
    LibaoCommonFunc::showTimeLeft(*ui->m_timeLabel, *ui->m_clockSpr,
                                  format_time(itemData->secondsLeft(getWorldTime())));
}

void LuaGoldExchangeAdSmallCell::onClickCostBtn() {
    if (!itemData) return;
    postEventLog(LOG_LIBAO_PAGE, {{"itemId", itemData->id}, {"is_smallType", true}});
    packs().setIsNeedRemoveMarkView(true);
    PopupViewController::addPopupView(LuaGoldExchangeMoreListView::create(itemData, true));
}

std::shared_ptr<LuaGoldExchangeAdView> LuaGoldExchangeAdView::create(const std::string& showType, bool isSmallType,
                                                                     std::optional<ButtonRows> buttons) {
    constexpr int kSmallSheets[] = {6, 7, 8, 500, 513};
    constexpr int kLargeSheets[] = {513};
    const std::span<const int> sheets = isSmallType ? std::span<const int>(kSmallSheets) : kLargeSheets;
    for (const int sheet : sheets) loadCommonResource(sheet, true);

    auto view = std::make_shared<LuaGoldExchangeAdView>();
    // The callbacks get a bare pointer: the view holds the carousel as a child, and a shared
    // pointer inside it would keep the two alive for good.
    auto* self = view.get();
    const Size size = isSmallType ? kSmall : kLarge;
    view->setContentSize(size);
    view->setAnchorPoint(0.5F, 0);
    // A layer ignores its anchor when placed unless told otherwise; with this off, its position is
    // the middle of its lower edge.
    view->setIgnoreAnchorPointForPosition(false);
    // These are set before setLibaoData() below, since choosing the packs and making the pages
    // both read them.
    view->show_type = showType;
    view->isSmallType = isSmallType;
    view->buttons_ = buttons;
    const auto pages = PackPages::create({
        .size = size,
        .arrows = isSmallType ? PackPages::Param::Arrows::None : PackPages::Param::Arrows::Always,
        .dotsY = isSmallType ? 10.0F : 20.0F,
        .create = [self](const GiftPackPtr& pack, int item) -> std::shared_ptr<TableViewCell> {
            if (self->isSmallType) return LuaGoldExchangeAdSmallCell::create(pack, item);
            const auto card =
                LibaoCommonView::create({.itemData = pack, .showType = LibaoCommonView::kInBanner, .viewSize = kLarge});
            // The card is checked because its creation may fail; without given heights it stays as
            // its layout has it.
            if (card && self->buttons_) card->setBuyNodePostionY(self->buttons_->infoY, self->buttons_->buyY);
            return card;
        },
        .refresh =
            [isSmallType](TableViewCell& page, const GiftPackPtr& pack, int item) {
                if (isSmallType) static_cast<LuaGoldExchangeAdSmallCell&>(page).refresh(pack, item);
                else static_cast<LibaoCommonView&>(page).refresh(pack);
            },
        .shown = [self](const GiftPackPtr& pack, int) { self->onShown(pack); },
        .picked =
            [](const GiftPackPtr& pack) {
                postEventLog(LOG_LIBAO_PAGE, {{"itemId", pack->id}, {"is_smallType", false}});
                PopupViewController::addPopupView(LuaGoldExchangeMoreListView::create(pack));
            },
        .arrowPressed = [self] { self->recoverScroll(); },
    });
    view->pages_ = pages.get();
    view->addChild(pages);
    if (!isSmallType) Lua_GoldAdCommonFirstView::addTo(*view, {60, 470});
    view->setLibaoData();
    return view;
}

/// Where there are no packs, one page says so.
GiftPacks LuaGoldExchangeAdView::packsOnSale(const std::string& type) const {
    GiftPacks list = packs().getCurLiBaoMapInLua(type.empty() ? show_type : type);
    // The null entry becomes the page that says there is nothing on sale, so the carousel never
    // gets an empty list from here.
    if (list.empty()) list.push_back(nullptr);
    return list;
}

void LuaGoldExchangeAdView::onShown(const GiftPackPtr& pack) const {
    // The page without a pack is logged as -1.
    const std::string id = pack ? pack->id : "-1";
    // This event is for the large banner of the main shop; the log below is written for each
    // banner.
    if (!isSmallType && show_type == kMainShop) postEventLog("GoldShopPageChanged", {{"itemId", id}});
    LogController::postSingleLibaoShowLog(Value(id).integer());
}

void LuaGoldExchangeAdView::onEnter() {
    CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, GOLDEXCHANGE_GROUP_LIST_CHANGE}, [this] {
        // A banner that is not running skips the refresh; onEnter() compares the packs and catches
        // up.
        if (isRunning()) refreshView();
    });
    CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_ADVERTISING_SCROLL, [this] { recoverScroll(); });
    CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_ADVERTISING_STOP_SCROLL, [this] { stopScroll(); });
    // The timer does not outlast the screen; recoverScroll() starts it again on the next entry.
    atExit([this] { stopScroll(); });
    // A pack may have been sold while another screen covered it.
    if (GiftPacks now = packsOnSale(); now != pages_->getPacks()) pages_->show(std::move(now));
    recoverScroll();
}

void LuaGoldExchangeAdView::refreshView() {
    setLibaoData();
    recoverScroll();
}

void LuaGoldExchangeAdView::recoverScroll() {
    constexpr float kSeconds = 10;
    // Stopping first means there is never a second timer, and that the ten seconds start over.
    // After a press on an arrow the new page thus gets its full time.
    stopScroll();
    // A single page has nothing to turn to, and the page without a pack counts as one.
    if (pages_->getPacks().size() < 2) return;
    timer_ = schedule([this](float) { pages_->turnByItself(); }, kSeconds);
}

void LuaGoldExchangeAdView::stopScroll() {
    // The id is set back to 0 as it is used, so stopping twice does nothing the second time.
    if (timer_) unschedule(std::exchange(timer_, 0));
}

}  // namespace
