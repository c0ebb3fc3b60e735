// The heroes' roulette: one spin a day is free, others cost gold.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Awaited.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "CommonLib/SendAbout.h"
#include "CommonLib/Tables.h"
#include "HeroGetRotateCell_ui.h"
#include "HeroGetRotateView_ui.h"
#include "engine/Label.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/Particles.h"
#include "game/utility/PrizeWheel.h"
#include "game/utility/RunningNotices.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

/// The free spins and what was won lately: the reply.
constexpr Notification kWheelTold{"generaltrun_openui"};
/// The prizes of a spin: the reply, with the "spin" that it belongs to.
constexpr Notification kWheelStops{"generaltrun_openwheel"};
/// The server refused a spin: its number.
constexpr Notification kSpinRefused{"generaltrun_refused"};

constexpr char kIsQuick[] = "HEROGETROTATE_ISQUICK";
/// What one spin costs depends on the one before.
constexpr char kSpin[] = "hero roulette";

using Win = WheelPrize;

std::vector<Win> winsOf(const Dictionary& reply) {
    std::vector<Win> wins;
    for (const Value& entry : reply.array("list"))
        wins.push_back({entry.dictionary().text("item"), entry.dictionary().integer("num")});
    return wins;
}

class HeroGetRotateInfoCmd : public LuaCommandBase {
public:
    HeroGetRotateInfoCmd() : LuaCommandBase("generaltrun.openui") {}

protected:
    void onReply(const Dictionary& params) override { CCSafeNotificationCenter::postNotification(kWheelTold, params); }
};

/// Takes the prizes in and the price off, whether or not the wheel is still open.
class HeroGetRotateUseItemCmd : public LuaCommandBase {
public:
    HeroGetRotateUseItemCmd(const std::string& wheel, int count, int price, int number)
        : LuaCommandBase("generaltrun.openwheel"), price_(price), number_(number) {
        putParam("num", count);
        putParam("id", wheel);
    }

protected:
    void onReply(const Dictionary& params) override {
        const std::vector<Win> wins = winsOf(params);
        if (!wins.empty()) {
            GlobalDataCtr::setPlayerGold(std::max(0.0, static_cast<double>(GlobalData::playerInfo().gold()) - price_));
            takeWheelPrizes(wins);
        }
        Dictionary told = params.copy();
        told.set("spin", number_);
        CCSafeNotificationCenter::postNotification(kWheelStops, told);
    }
    void errorCallBack(const Dictionary& params) override {
        LuaCommandBase::errorCallBack(params);
        CCSafeNotificationCenter::postNotification(kSpinRefused, number_);
    }

private:
    int price_, number_;
};

/// The wheel that the configuration describes.
struct Roulette {
    std::string id;
    int gold = 0, minlevel = 0;
    std::vector<WheelPrize> prizes;

    static Roulette read() {
        Roulette wheel;
        for (const auto& [id, value] : getGroupByKey("hero_roulette")) {
            const Dictionary row = value.dictionary();
            wheel = {row.text("id", id), row.integer("gold"), row.integer("minlevel"), {}};
            const auto items = splitString(row.text("item"), ";"), counts = splitString(row.text("item_num"), ";"),
                       qualities = splitString(row.text("quality"), ";"),
                       important = splitString(row.text("important"), ";");
            const auto number = [](const std::vector<std::string>& list, std::size_t k) {
                return k < list.size() ? Value(list[k]).integer() : 0;
            };
            for (std::size_t k = 0; k < std::min<std::size_t>(items.size(), PrizeWheel::kSlots); ++k) {
                const bool isImportant =
                    std::find(important.begin(), important.end(), std::to_string(k + 1)) != important.end();
                wheel.prizes.push_back({items[k], number(counts, k), number(qualities, k), isImportant});
            }
        }
        return wheel;
    }

    /// The first slot with that prize.
    const WheelPrize* slotOf(const Win& win) const {
        const auto slot = std::find_if(prizes.begin(), prizes.end(), [&](const WheelPrize& prize) {
            return prize.itemId == win.itemId && prize.count == win.count;
        });
        return slot == prizes.end() ? nullptr : &*slot;
    }
    bool isImportant(const Win& win) const {
        return std::any_of(prizes.begin(), prizes.end(), [&](const WheelPrize& prize) {
            return prize.isImportant && prize.itemId == win.itemId && prize.count == win.count;
        });
    }
};

}  // namespace

class HeroGetRotateView : public PopupBaseView {
public:
    static std::shared_ptr<HeroGetRotateView> create();

    void onEnter() override;
    void onExit() override { setQuick(false); }

    void onClickQuick();
    void onClickBtn_Once() { startPanelRun(1); }
    void onClickBtn_Serial() { startPanelRun(kMany); }

    std::shared_ptr<HeroGetRotateView_ui> ui;

private:
    static constexpr int kMany = 10;

    void ask();
    void update();
    void refreshPlateData(const Dictionary& reply);
    void refreshRewardData(const Dictionary& reply);
    void changePlateData();
    void showButtons() const;
    void showOwnWins();
    void addFlyHint(const Array& news) const;
    void startPanelRun(int count);
    int priceOf(int count) const { return (count - (normalFree_ > 0 ? 1 : 0)) * roulette_.gold; }
    void showRewardTip(std::vector<Win> wins) const;
    void showPlateResult();
    void turnEnded();
    bool isQuick() const { return ui->node_speed_particle->isVisible(); }
    void setQuick(bool quick) const {
        ui->node_speed_particle->setVisible(quick);
        KeyValueStore::set(kIsQuick, quick ? 1 : 0);
    }

    PrizeWheel* wheel_ = nullptr;
    Roulette roulette_;
    /// The server has told how things stand.
    bool isReady_ = false;
    /// Until the wheel stands as at first, there is no other spin.
    bool isBusy_ = false;
    int normalFree_ = 0;
    /// The next daily reset, in seconds; 0 while the free spin waits.
    double tomorrowTime_ = 0;
    Awaited asked_;
    double askedAt_ = 0;
    int spin_ = 0;
    std::vector<Win> results_;
    std::vector<Win> m_self_show_list;
    bool hasOwnList_ = false, hasNews_ = false;
};

/// Something that the player won.
class HeroGetRotateCell : public TableViewCell {
public:
    static std::shared_ptr<HeroGetRotateCell> create(int) {
        auto cell = std::make_shared<HeroGetRotateCell>();
        return HeroGetRotateCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const Win& win, int) {
        constexpr Color3 kColors[] = {{34, 107, 47},  {199, 190, 179}, {86, 229, 120}, {69, 153, 248},
                                      {175, 73, 234}, {232, 119, 31},  {237, 213, 56}};
        const Color3 color = kColors[win.quality >= 1 && win.quality <= 6 ? win.quality : 0];
        ui->txt_title->setString(CCCommonUtilsForLua::getNameById(win.itemId));
        ui->txt_num->setString("x" + std::to_string(win.count));
        ui->txt_title->setColor(color);
        ui->txt_num->setColor(color);
    }

    std::shared_ptr<HeroGetRotateCell_ui> ui;
};

namespace {

const ScreenRows screens{{"HeroGetRotateView", creates<&HeroGetRotateView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<HeroGetRotateView> HeroGetRotateView::create() {
    auto view = std::make_shared<HeroGetRotateView>();
    if (!HeroGetRotateView_ui::create(*view)) return nullptr;
    const HeroGetRotateView_ui& ui = *view->ui;
    const auto wheel = PrizeWheel::create(*ui.m_turnNode, *ui.m_turnCenterNode, *ui.baseNode);
    if (!wheel) return nullptr;
    view->wheel_ = wheel.get();
    // On a short window the list below needs its place, too.
    const float room = ui.m_wheelNode->getContentSize().height / ui.m_turnNode->getContentSize().height;
    ui.m_turnNode->setScale(std::min(1.0f, room));
    wheel->stopped = [view = view.get()] { view->showPlateResult(); };
    wheel->gaveUp = [view = view.get()] {
        view->turnEnded();
        CCCommonUtilsForLua::flyHint(getLang("E100168"));
    };
    view->roulette_ = Roulette::read();
    if (const NodePtr glow = ParticleController::createParticle("speedBtn")) ui.node_speed_particle->addChild(glow);
    addParticles(*ui.m_bigPNode, "Upgradegift3_", 2);
    view->showButtons();
    return view;
}

void HeroGetRotateView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("169845"));
    setQuick(false);
    CCSafeNotificationCenter::observe(this, kWheelTold,
                                      [this](const Value& reply) { refreshPlateData(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kWheelStops,
                                      [this](const Value& reply) { refreshRewardData(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kSpinRefused, [this](const Value& spin) {
        if (spin.integer() != spin_ || !wheel_->isTurning()) return;
        wheel_->rest();
        turnEnded();
    });
    CCSafeNotificationCenter::observe(this, MSG_CITY_RESOURCES_UPDATE, [this] { showButtons(); });
    CCSafeNotificationCenter::observe(this, kAnswerLost, [this](const Value& subject) {
        if (subject.text() != kSpin) return;
        // The free spin may be used up.
        isReady_ = false;
        showButtons();
        ask();
    });
    ask();
    scheduleInScene([this](float) { update(); }, 0.5f);
}

void HeroGetRotateView::ask() {
    const auto request = std::make_shared<HeroGetRotateInfoCmd>();
    asked_ = Awaited(request);
    askedAt_ = getTimeStamp();
    request->send();
}

void HeroGetRotateView::update() {
    // A refusal isn't the last word, and only the server knows when the next free spin is there.
    constexpr double kPause = 15;
    const double now = getTimeStamp();
    if (isReady_ && normalFree_ <= 0 && tomorrowTime_ <= 0) tomorrowTime_ = GlobalDataCtr::getTomorrowTime();
    const double left = normalFree_ > 0 || !isReady_ ? 0 : tomorrowTime_ - now;
    ui->txt_timeCount1->setString(left > 0 ? format_time(left) : "");
    const bool wantsNews = !isReady_ || (normalFree_ <= 0 && left <= 0);
    if (wantsNews && isReady_) showButtons();
    if (wantsNews && !isBusy_ && !asked_.isOut() &&
        (now - askedAt_ >= kPause || (isReady_ && askedAt_ < tomorrowTime_)))
        ask();
}

void HeroGetRotateView::refreshPlateData(const Dictionary& reply) {
    isReady_ = true;
    if (reply.has("isTheSameDate")) normalFree_ = reply.integer("isTheSameDate");
    if (normalFree_ > 0) tomorrowTime_ = 0;
    if (!hasOwnList_ && reply.has("self_show_list")) {
        hasOwnList_ = true;
        for (const Value& entry : reply.array("self_show_list"))
            m_self_show_list.push_back({entry.dictionary().text("itemid"), entry.dictionary().integer("itemnum")});
    }
    if (!hasNews_ && reply.has("show_list")) {
        hasNews_ = true;
        addFlyHint(reply.array("show_list"));
    }
    if (!isBusy_) changePlateData();
    update();
}

void HeroGetRotateView::changePlateData() {
    wheel_->showPrizes(roulette_.prizes);
    showButtons();
    showOwnWins();
}

void HeroGetRotateView::showButtons() const {
    constexpr float kAbovePrice = 14;
    const bool isFree = normalFree_ > 0;
    const double gold = static_cast<double>(GlobalData::playerInfo().gold());
    ui->txt_clickOnce->setString(getLang(isFree ? "164536" : "140457"));
    ui->txt_clickOnce->setPositionY(ui->m_clickBtn_Once->getPositionY() + (isFree ? 0 : kAbovePrice));
    ui->node_btnOnceContent->setVisible(!isFree);
    ui->txt_clickOnceGold->setString(CC_ITOA(roulette_.gold));
    ui->txt_clickTen->setString(getLang("140458"));
    ui->txt_clickTenGold->setString(CC_ITOA(priceOf(kMany)));
    // After the daily reset the news of the free spin comes first.
    const bool isOutdated = normalFree_ <= 0 && tomorrowTime_ > 0 && getTimeStamp() >= tomorrowTime_;
    const bool canSpin = isReady_ && !isBusy_ && !isOutdated;
    ui->m_clickBtn_Once->setEnabled(canSpin && gold >= priceOf(1));
    ui->m_clickBtn_serial->setEnabled(canSpin && gold >= priceOf(kMany));
}

void HeroGetRotateView::showOwnWins() {
    for (Win& win : m_self_show_list) {
        if (const WheelPrize* slot = roulette_.slotOf(win)) win.quality = slot->quality;
    }
    ui->setTableViewDataSource<HeroGetRotateCell>(ui->m_tableView,
                                                  std::vector<Win>(m_self_show_list.rbegin(), m_self_show_list.rend()));
}

void HeroGetRotateView::addFlyHint(const Array& news) const {
    std::vector<std::string> notices;
    for (const Value& entry : news) {
        const Dictionary won = entry.dictionary();
        notices.push_back(getLang("101002", won.text("name"), CCCommonUtilsForLua::getNameById(won["itemid"])));
    }
    runNotices(*ui->node_flySystem, notices);
}

void HeroGetRotateView::startPanelRun(int count) {
    if (FunBuildController::getMainCityLv() < roulette_.minlevel)
        return CCCommonUtilsForLua::flyHint(getLang("103954", roulette_.minlevel));
    if (isBusy_) return;
    const auto request = std::make_shared<HeroGetRotateUseItemCmd>(roulette_.id, count, priceOf(count), ++spin_);
    if (!sendAbout(kSpin, request)) return;
    // The free spin is one of this day, whenever the answer comes.
    tomorrowTime_ = GlobalDataCtr::getTomorrowTime();
    isBusy_ = true;
    results_.clear();
    wheel_->spin();
    showButtons();
}

void HeroGetRotateView::refreshRewardData(const Dictionary& reply) {
    const std::vector<Win> wins = winsOf(reply);
    normalFree_ = 0;
    if (hasOwnList_) m_self_show_list.insert(m_self_show_list.end(), wins.begin(), wins.end());
    if (wins.empty()) return;
    // The answer to a spin that was given up: the wheel has no part in it any more.
    if (reply.integer("spin") != spin_ || !wheel_->isTurning()) {
        showRewardTip(wins);
        if (!isBusy_) changePlateData();
        return;
    }
    results_ = wins;
    wheel_->stopAt(reply.array("list")[0].dictionary().integer("index"));
    if (isQuick()) wheel_->hurry();
}

void HeroGetRotateView::showPlateResult() {
    constexpr float kRest = 2.7f;
    showRewardTip(results_);
    results_.clear();
    scheduleOnce([this] { turnEnded(); }, kRest);
}

void HeroGetRotateView::turnEnded() {
    wheel_->rest();
    isBusy_ = false;
    changePlateData();
}

void HeroGetRotateView::showRewardTip(std::vector<Win> wins) const {
    for (Win& win : wins) win.isImportant = roulette_.isImportant(win);
    flyWheelPrizes(wins);
}

void HeroGetRotateView::onClickQuick() {
    setQuick(!isQuick());
    wheel_->hurry();
}
