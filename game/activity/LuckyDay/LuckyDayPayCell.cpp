/*
 * Builds the part of a page that shows either the gift packs of one show type, each with a buy
 * button, or, if none is on sale, a text about an effect that is running. initView makes that
 * choice and builds everything anew: at creation, on entering, and after notices about a payment
 * or a changed group of packs. goldItemList is filled along with the buttons and tells which
 * payments concern the cell. With neither packs nor an effect, createLuckyDayPayCell returns null.
 */
#include "game/activity/LuckyDay/LuckyDayPayCell.h"

#include <algorithm>
#include <optional>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/controller/GiftPack.h"
#include "game/controller/LiBaoController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

namespace {

class LuckyDayPayCell : public Node {
public:
    static std::shared_ptr<LuckyDayPayCell> create();

    void onEnter() override;

private:
    /// False when there is nothing to show.
    bool initView();
    void showPacks(const GiftPacks& packs);
    bool showEffect();
    void buy(GiftPackPtr pack);

    /// Ids of the packs that it shows.
    std::vector<std::string> goldItemList;
};

// Selects the packs and also filters the notices about changed groups, so the two must stay the
// same.
constexpr char kShowType[] = "57";
constexpr int kSheets = 513;
// The width of the cell with packs, and the least height of a row.
constexpr Size kRow{500, 60};

std::shared_ptr<Label> line(const std::string& text, float width) {
    constexpr float kFontSize = 18;
    const auto label = Label::create(text, kFontSize);
    label->setColor({147, 122, 92});
    // Only the width is fixed; the height of 0 leaves it to the text, which wraps and grows
    // downward in lines.
    label->setDimensions({width, 0});
    return label;
}

/// The text of the first effect that runs.
std::optional<std::string> runningEffect() {
    const double now = getWorldTime();
    for (const auto& [id, row] : getGroupByKey("pay_lucky_day").records()) {
        const auto statuses = splitString(row.text("status_id"), ";"),
                   values = splitString(row.text("effect_num"), ";");
        if (row.text("effect_num").empty()) continue;
        for (std::size_t i = 0; i < statuses.size(); ++i) {
            const int status = static_cast<int>(tonumber(statuses[i]));
            // Statuses and values belong together by position: with "7;8" and "10;20", a running 8
            // puts 20 into the text. A status counts as running while its end lies ahead of the
            // world time.
            if (status != 0 && GlobalData::getEndTimeByStatus(status) > now)
                return getLang(row.text("dialog"), pieceAt(values, i));
        }
    }
    return {};
}

}  // namespace

std::shared_ptr<LuckyDayPayCell> LuckyDayPayCell::create() {
    if (!isFunOpenByKey("pay_lucky_day")) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto cell = std::make_shared<LuckyDayPayCell>();
    return cell->initView() ? cell : nullptr;
}

void LuckyDayPayCell::onEnter() {
    // A pack may have been sold while another screen lay over the page.
    initView();
    // Payments for packs that are not on show here are ignored.
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [this](const Value& pack) {
        if (std::find(goldItemList.begin(), goldItemList.end(), pack.text()) != goldItemList.end()) initView();
    });
    CCSafeNotificationCenter::observe(this, GOLDEXCHANGE_GROUP_LIST_CHANGE, [this](const Value& showType) {
        if (showType.text() == kShowType) initView();
    });
}

bool LuckyDayPayCell::initView() {
    // Children and ids go together. Without this each new build would add a second set of rows
    // over the old ones.
    removeAllChildren();
    goldItemList.clear();
    if (!packs().checkHasGoldItemByShowType(kShowType)) return showEffect();
    showPacks(packs().getCurLiBaoMapInLua(kShowType));
    return true;
}

void LuckyDayPayCell::showPacks(const GiftPacks& packs) {
    constexpr float kTextWidth = 300, kTextX = -250, kButtonX = 150, kGap = 20;
    constexpr Size kButton{190, 54};
    constexpr int kButtonFont = 20;
    float height = 0;
    for (const auto& pack : packs) {
        const auto slogan = line(getLang(pack->m_slogan), kTextWidth);
        // A long slogan stretches its row, a short one still gets 60. Slogans 40 and 90 high give
        // rows of 60 and 90: the first is centred at 30, the second starts at 80 after the gap and
        // is centred at 125, and the height comes to 190.
        const float row = std::max(slogan->getContentSize().height, kRow.height);
        slogan->setAnchorPoint(0, 0.5f);
        slogan->setAlignment(HAlign::Left);
        slogan->setPosition(kTextX, height + row / 2);
        addChild(slogan);

        const std::string price = LuaController::getDollarString(pack->dollar, pack->product_id);
        const auto button = Button::create(price, kButtonFont, "Btn_Buy_gold_new.png", kButton);
        button->setName("m_buyBtn" + pack->id);
        button->setPosition(kButtonX, height + row / 2);
        // The handler holds the very pack that was drawn, so buy can compare it with how things
        // stand at the tap.
        button->addHandler(kTouchUpInside, [this, pack](Node*, int) { buy(pack); });
        addChild(button);
        goldItemList.push_back(pack->id);
        height += row + kGap;
    }
    // Announced packs may still be on their way.
    setContentSize({kRow.width, packs.empty() ? 2 * kRow.height : height});
}

bool LuckyDayPayCell::showEffect() {
    const auto text = runningEffect();
    // Makes initView return false, on which create gives up the cell.
    if (!text) return false;
    const auto label = line(*text, kRow.width);
    label->setAnchorPoint(0.5f, 0);
    setContentSize(label->getContentSize());
    addChild(label);
    return true;
}

/// Closes one popup for each pack that is on sale.
void LuckyDayPayCell::buy(GiftPackPtr pack) {
    // A pack that has changed since it was drawn is not paid for; the rows are built again, and
    // the player can choose anew.
    if (!packs().isAsShown(pack, *this)) {
        initView();
        return;
    }
    for (std::size_t i = 0; i < goldItemList.size(); ++i) PopupViewController::removeLastPopupView();
    constexpr int kFromPage = 10;
    packs().callPayment(pack->id, kFromPage);
}

NodePtr createLuckyDayPayCell() { return LuckyDayPayCell::create(); }
