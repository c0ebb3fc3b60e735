#include "game/LiBao/SevenDayPay/SevenDayPage.h"

#include <algorithm>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/UnderFinger.h"
#include "game/LiBao/SevenDayPay/SevenDayPayController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/PayController.h"
#include "host/YesNoDialog.h"

namespace {

/// Row 99032 lists the pages with a lucky draw, as the server counts them.
bool isDrawPage(int page) {
    const auto pages = splitString(fieldOf("99032", "k4"), ";");
    return std::find(pages.begin(), pages.end(), std::to_string(page - 1)) != pages.end();
}

/// The same packs in the same places, with the same contents and prices.
bool hasSameOffers(const SevenDayRecord& one, const SevenDayRecord& other) {
    return std::ranges::equal(one.stages, other.stages, [](const SevenDayStage& a, const SevenDayStage& b) {
        return Value(a.record) == Value(b.record);
    });
}

const ScreenRows screens{
    {"SevenDayPage", creates<&SevenDayPage::create>, {1, Array{640, 900}}, Shown::Node},
};

}  // namespace

std::shared_ptr<SevenDayPage> SevenDayPage::create(int page, Size size, bool onlyDraw) {
    if (onlyDraw) sevenDayPacks().init();
    auto node = std::make_shared<SevenDayPage>();
    node->setContentSize(size);
    node->pageIndex_ = page;
    node->onlyDraw_ = onlyDraw;
    node->typeFlag_ = isDrawPage(page);
    return node;
}

void SevenDayPage::onEnter() {
    constexpr float kTick = 0.05F;
    if (onlyDraw_) atExit([] { sevenDayPacks().onExit(); });
    CCSafeNotificationCenter::observe(this, SEVEN_DAY_PAY_FINISH, [this] {
        YesNoDialog::show(getLang("E100076"));
        // The rows show again when the answer tells what is on sale now.
        hideRows();
        askAnew(true);
    });
    CCSafeNotificationCenter::observe(this, Notification::fromOutside(SevenDayPayController::pageNotice(pageIndex_)),
                                      [this] { hasGotDayInfo(); });
    scheduleInScene([this](float) { update(); }, kTick);
    askAnew(curDataInfo_ && curDataInfo_->isOrdered);
}

void SevenDayPage::askAnew(bool isOld) {
    if (curDataInfo_) curDataInfo_->isOld = isOld;
    sevenDayPacks().get7DayInfoByPage(this, pageIndex_);
}

void SevenDayPage::hasGotDayInfo() {
    const SevenDayRecordPtr record = sevenDayPacks().getGoldList(pageIndex_);
    if (!record) return;
    curDataInfo_ = record;
    if (!isBusy()) show();
}

void SevenDayPage::show() {
    const bool hasDraw = typeFlag_ && curDataInfo_->hasDraw;
    // A list leaves out the packs without goods.
    if (!hasDraw)
        std::erase_if(curDataInfo_->stages, [](const SevenDayStage& each) { return each.record.text("item").empty(); });
    if (shown_ && !hasSameOffers(*shown_, *curDataInfo_)) underFinger::changedByItself(*this);
    shown_ = curDataInfo_;
    if (hasDraw != typeFlag_) {
        // Without prizes the page stays a list, so as not to change under the finger; one that only draws waits.
        typeFlag_ = onlyDraw_;
        if (look_) look_->removeFromParent();
        look_ = nullptr;
    }
    if (!hasDraw && onlyDraw_) return;
    if (!look_) {
        const auto look = hasDraw ? createSevenDayDraw(pageIndex_, getContentSize())
                                  : createSevenDayStages(pageIndex_, getContentSize());
        if (!look) return;
        look_ = look.get();
        addChild(look);
    }
    look_->show(curDataInfo_);
}

void SevenDayPage::update() {
    if (curDataInfo_ && curDataInfo_->opensAt > 0 && curDataInfo_->wait() <= 0) {
        curDataInfo_->opensAt = 0;
        sevenDayPacks().get7DayInfoByPage(this, pageIndex_);
    }
    if (shown_ != curDataInfo_ && !isBusy()) show();
    if (look_) look_->newPageUpdate();
}
