// The growth fund: bought once, and a ladder of rewards for the levels of the castle.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GrowthFundRewardCell_ui.h"
#include "GrowthFundView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/GrowthFundController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PageScreen.h"
#include "game/utility/RewardLines.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/LogController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/TipsView.h"

namespace {

// One level of the ladder with its rewards and the button that claims them. refresh() fills it and
// may be called again for another level.
class GrowthFundRewardCell : public TableViewCell {
public:
    static std::shared_ptr<GrowthFundRewardCell> create();
    static Size getCellSize(std::size_t rewards);

    void refresh(const GrowthFundLevel& level);
    /// The button rests until the list is drawn anew.
    void onBuyBtnClick() {
        ui->m_buyBtn->setEnabled(false);
        // level_ is set by refresh(), which has to come before any tap. The reply posts
        // kGrowthFundChanged, and the page then redraws the list.
        growthFund().getRewardData(*level_);
    }

    std::shared_ptr<GrowthFundRewardCell_ui> ui;

private:
    static constexpr float kLine = 50;

    std::optional<GrowthFundLevel> level_;
    // Read once, when the cell is made; refresh() does not ask again. initRewardList() therefore
    // builds a new table after a purchase on the open page.
    int castle_ = FunBuildController::getMainCityLv();
};

/// The page itself: it fills whatever it is shown in.
class GrowthFundView : public Node {
public:
    static std::shared_ptr<GrowthFundView> create(Size size);

    void onClickRecord();
    void onBuyButtonClick();

    std::shared_ptr<GrowthFundView_ui> ui;

private:
    void listen();
    void refresh();
    void initDataInfo();
    void initRewardList();

    /// When the page was opened.
    bool wasBought_ = growthFund().getDataInfo()->isBuy;
    // The table's callbacks index this copy, so it is replaced before the table is told of a new
    // count.
    std::vector<GrowthFundLevel> levels_;
    // Empty once the fund is bought or while its pack is not on offer.
    GiftPackPtr pack_;
    TableViewExt* table_ = nullptr;
};

const ScreenRows screens{
    {"GrowthFundView",
     [](const Args& args) -> NodePtr {
         if (args.has(0)) return GrowthFundView::create(args.extent(0));
         return PageScreen::create("GrowthFundView", {.title = getLang("9701391")}, &GrowthFundView::create);
     },
     {},
     Shown::Full},
};

// One reward gives 40 + 50 + 20 = 110, three give 210. With none the sum is 60 and the least
// height of 100 holds.
Size GrowthFundRewardCell::getCellSize(std::size_t rewards) {
    constexpr float kWidth = 640, kHead = 40, kFoot = 20, kLeast = 100;
    return {kWidth, std::max(kLeast, kHead + kLine * static_cast<float>(rewards) + kFoot)};
}

/// The framed icon, the name and the count behind it.
void drawReward(Node& line, const RewardEntry& reward) {
    constexpr float kFrame = 46, kIcon = 40, kFont = 18, kText = 60;
    const NodePtr picture = Node::create(), icon = Node::create();
    picture->setPosition(kFrame / 2, 0);
    addPicture(*picture, CCLoadSprite::createSprite("nn_icon_kuang.png"), kFrame);
    picture->addChild(icon);
    line.addChild(picture);
    const auto name = Label::create("", kFont);
    name->setAnchorPoint(0, 0.5F);
    name->setPosition(kText, 0);
    line.addChild(name);
    LibaoCommonFunc::createItemInfoShow(
        reward, {.iconNode = icon.get(), .iconSize = kIcon, .nameLabel = name.get(), .nameWithNum = true});
}

std::shared_ptr<GrowthFundRewardCell> GrowthFundRewardCell::create() {
    auto cell = std::make_shared<GrowthFundRewardCell>();
    CCLoadSprite::loadDynamicResourceByName("manual");
    return GrowthFundRewardCell_ui::create(*cell) ? cell : nullptr;
}

void GrowthFundRewardCell::refresh(const GrowthFundLevel& level) {
    constexpr float kRim = 50, kTitle = 28;
    level_ = level;
    const Size size = getCellSize(level.reward.size());
    // For two rewards the background is 150 high in a cell of 160, so 10 remain between
    // neighbouring levels.
    ui->m_sprBG->setContentSize(ui->m_sprBG->getContentSize().width,
                                kLine * static_cast<float>(level.reward.size()) + kRim);
    ui->m_sprBG->setPositionY(size.height / 2);
    ui->m_btnTxt->setPositionY(size.height - kTitle);
    ui->m_buyBtn->setPositionY(size.height / 2);
    ui->m_btnTxt->setString(getLang("9701395", level.lv));
    showRewardLines(*ui->m_touchlayer, level.reward, kLine, drawReward);

    const auto& fund = growthFund().getDataInfo();
    const bool isClaimed = fund && fund->isBuy && fund->isClaimed(level);
    CCCommonUtilsForLua::setButtonTitle(ui->m_buyBtn, getLang(isClaimed ? "101312" : "138029"));
    // Off for a level that is above the castle's, claimed already, or in a fund not bought. The
    // title above tells only claimed from not claimed.
    ui->m_buyBtn->setEnabled(fund && fund->canClaim(level, castle_));
}

std::shared_ptr<GrowthFundView> GrowthFundView::create(Size size) {
    // Has to precede the construction: wasBought_ reads the fund's data without a check of its
    // own.
    if (!growthFund().getDataInfo()) return nullptr;
    auto view = std::make_shared<GrowthFundView>();
    if (!GrowthFundView_ui::create(*view, ViewType::Titled, size)) return nullptr;
    const auto setting = [](const char* field) { return fieldOf("99050", field); };
    view->ui->m_detailLabel->setString(getLang("9701399", setting("k1")));
    view->ui->m_detailLabel31->setString(getLang("9701400", setting("k2")));
    view->refresh();
    view->listen();
    return view;
}

/// For as long as the page is open: a payment may end long after another screen has covered it.
void GrowthFundView::listen() {
    const auto hear = [this](Notification name, CCSafeNotificationCenter::Handler handler) {
        CCSafeNotificationCenter::registerScriptObserver(this, std::move(handler), name);
    };
    for (const Notification change : {kGrowthFundChanged, GOLDEXCHANGE_LIST_CHANGE, GOLDEXCHANGE_GROUP_LIST_CHANGE})
        hear(change, [this](const Value&) { refresh(); });
    // Undoes the lock set in onBuyButtonClick(), so the player can try again.
    hear(MSG_PAY_FAILED, [this](const Value&) { ui->m_buyButton->setEnabled(true); });
    hear(PAYMENT_COMMAND_RETURN, [this](const Value& packId) {
        const auto& fund = growthFund().getDataInfo();
        // Payments for other packs arrive here too and are passed over.
        if (!fund || packId.text() != fund->exchangeId) return;
        growthFund().setGoldItemBuy();
        refresh();
    });
}

void GrowthFundView::refresh() {
    // The player may be gone while his fund is still shown.
    const bool isKnown = growthFund().getDataInfo().has_value();
    ui->nodeccb->setVisible(isKnown);
    if (!isKnown) return;
    // Both calls dereference the fund's data unchecked, hence the return above.
    initDataInfo();
    initRewardList();
}

void GrowthFundView::initDataInfo() {
    const auto& fund = *growthFund().getDataInfo();
    const bool wasOffered = pack_ != nullptr;
    pack_ = fund.isBuy ? nullptr : packs().getGoldExchangeItemById(fund.exchangeId);
    ui->m_buyNode->setVisible(pack_ != nullptr);
    ui->m_buttonBGNode->setVisible(!fund.isBuy);
    ui->m_hasBuyButton->setVisible(fund.isBuy);
    if (!pack_) return;
    ui->m_detailLabel2->setString(getLang("9701393", pack_->gold_doller));
    CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton,
                                        LuaController::getDollarString(pack_->dollar, pack_->product_id));
    // Logged when the pack appears, not at every refresh; if the offer goes and returns, it is
    // logged once more.
    if (!wasOffered) LogController::postSingleLibaoShowLog(Value(fund.exchangeId).integer());
}

void GrowthFundView::initRewardList() {
    const auto& fund = *growthFund().getDataInfo();
    levels_ = fund.confArr;
    std::optional<Vec2> place;
    if (table_) {
        // An unbought fund, or one bought before the page was opened, keeps its table. If it was
        // bought while the page is open, the table is rebuilt, and this holds for each later
        // refresh too.
        if (!fund.isBuy || wasBought_) return table_->resetCellNum(static_cast<int>(levels_.size()), true, false);
        // The castle may have grown before the purchase: new rows ask for its level.
        place = table_->getContentOffset();
        table_->removeFromParent();
    }
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellNum = static_cast<int>(levels_.size());
    param.cellSizeFunc = [this](TableView&, int idx) {
        return GrowthFundRewardCell::getCellSize(levels_[idx].reward.size());
    };
    param.cells<GrowthFundRewardCell>([this](GrowthFundRewardCell& cell, int idx) { cell.refresh(levels_[idx]); });
    table_ = TableViewExt::addTo(*ui->m_infoList, std::move(param), "m_rewardList");
    // Only the first table is scrolled past the claimed levels; a rebuilt one returns to where the
    // player had left it.
    if (place) return table_->setContentOffset(*place);

    // What was claimed lies above.
    float claimed = 0;
    for (const GrowthFundLevel& row : levels_) {
        // Stops at the first unclaimed level: with 1, 2 and 4 claimed out of 1 to 5, only the rows
        // of 1 and 2 are passed.
        if (!fund.isClaimed(row)) break;
        claimed += GrowthFundRewardCell::getCellSize(row.reward.size()).height;
    }
    // A list shorter than its place stays at the top.
    const float top = table_->getContentOffset().y;
    // With the top at -400, claimed rows of 220 move the offset to -180, and rows of 600 are
    // capped at 0, the end of the list. A short list whose top is 150 stays at 150.
    table_->setContentOffset({0, std::max(top, std::min(top + claimed, 0.0F))});
}

void GrowthFundView::onBuyButtonClick() {
    const auto& fund = growthFund().getDataInfo();
    if (!pack_ || !fund || fund->isBuy) return;
    // When isAsShown() says no, the page is drawn again from the present pack and no payment
    // starts.
    if (!packs().isAsShown(pack_, *this)) return refresh();
    if (!packs().beginPayment(pack_->id)) return;
    // Only a payment that has begun locks the button; a failure unlocks it, and a success redraws
    // the page as bought.
    ui->m_buyButton->setEnabled(false);
    LuaController::callPayment(pack_->id);
}

void GrowthFundView::onClickRecord() {
    const auto& fund = growthFund().getDataInfo();
    if (fund) TipsView::show(getLang("9701397", fund->limitLv));
}

}  // namespace
