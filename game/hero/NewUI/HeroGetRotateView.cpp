// The heroes' roulette: one spin a day is free, others cost gold.
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "HeroGetRotateCell_ui.h"
#include "HeroGetRotateView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/Particles.h"
#include "game/utility/PrizeWheel.h"
#include "game/utility/RunningNotices.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/DayEnd.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

/// The free spins and what was won lately: the reply.
constexpr Notification kWheelTold{"generaltrun_openui"};
/// The prizes of a spin: the reply.
constexpr Notification kWheelStops{"generaltrun_openwheel"};

constexpr char kIsQuick[] = "HEROGETROTATE_ISQUICK";

using Win = WheelPrize;

std::vector<Win> winsOf(const Dictionary& reply) {
    std::vector<Win> wins;
    // The reply's entries carry no quality here, so it starts at 0; showOwnWins() takes it from
    // the matching slot later.
    for (const Dictionary& entry : reply.array("list").records())
        wins.push_back({entry.text("item"), entry.integer("num"), 0});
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
    // The price is fixed when the request is made. By the time of the reply the free spin may be
    // used up, and priceOf() would give another sum.
    HeroGetRotateUseItemCmd(const std::string& wheel, int count, int price)
        : LuaCommandBase("generaltrun.openwheel"), price_(price) {
        putParam("num", count);
        putParam("id", wheel);
    }

protected:
    void onReply(const Dictionary& params) override {
        const std::vector<Win> wins = winsOf(params);
        // A reply without prizes costs nothing.
        if (!wins.empty()) {
            GlobalDataCtr::setPlayerGold(std::max(0.0, static_cast<double>(GlobalData::playerInfo().gold()) - price_));
            takeWheelPrizes(wins);
        }
        // Posted after the gold was taken off, so a view that sets its buttons on this news
        // compares prices with the new amount.
        CCSafeNotificationCenter::postNotification(kWheelStops, params);
    }

private:
    int price_;
};

/// The wheel that the configuration describes.
struct Roulette {
    std::string id;
    int gold = 0, minlevel = 0;
    std::vector<WheelPrize> prizes;

    static Roulette read() {
        Roulette wheel;
        for (const auto& [id, row] : getGroupByKey("hero_roulette").records()) {
            // Replaces the whole wheel, so with several rows in the group the last one read stays.
            wheel = {row.text("id", id), row.integer("gold"), row.integer("minlevel"), {}};
            const auto items = splitString(row.text("item"), ";"), counts = splitString(row.text("item_num"), ";"),
                       qualities = splitString(row.text("quality"), ";"),
                       important = splitString(row.text("important"), ";");
            // Lists shorter than the items are allowed: what is missing counts as 0.
            const auto number = [](const std::vector<std::string>& list, std::size_t k) {
                return k < list.size() ? Value(list[k]).integer() : 0;
            };
            for (std::size_t k = 0; k < std::min<std::size_t>(items.size(), PrizeWheel::kSlots); ++k) {
                // The column holds slot numbers counted from 1: "1;3" marks prizes[0] and
                // prizes[2].
                const bool isImportant =
                    std::find(important.begin(), important.end(), std::to_string(k + 1)) != important.end();
                wheel.prizes.push_back({items[k], number(counts, k), number(qualities, k), isImportant});
            }
        }
        return wheel;
    }

    /// The first slot with that prize.
    const WheelPrize* slotOf(const Win& win) const {
        // Item and count must both match, as one item may lie on the wheel in different amounts.
        // Null when the configuration has no such prize.
        const auto slot = std::find_if(prizes.begin(), prizes.end(), [&](const WheelPrize& prize) {
            return prize.itemId == win.itemId && prize.count == win.count;
        });
        return slot == prizes.end() ? nullptr : &*slot;
    }
    bool isImportant(const Win& win) const {
        // Looks through the whole wheel instead of using slotOf(): of two equal slots the second
        // may be the marked one.
        return std::any_of(prizes.begin(), prizes.end(), [&](const WheelPrize& prize) {
            return prize.isImportant && prize.itemId == win.itemId && prize.count == win.count;
        });
    }
};

}  // namespace

// The screen of the roulette. startPanelRun() locks the buttons, starts the wheel and sends the
// request; the reply reaches refreshRewardData(), which keeps the prizes and tells the wheel where
// to stop. When it has stopped, showPlateResult() shows them, and turnEnded() unlocks the screen
// after a rest. A wheel that gives up, or a request that can't be sent, leads straight to
// turnEnded(). The gold and the prizes themselves are booked by the command, not here.
class HeroGetRotateView : public PopupBaseView {
public:
    static std::shared_ptr<HeroGetRotateView> create();

    void onEnter() override;
    // Quick mode ends with the screen, in step with onEnter(), which hides the particles that mark
    // it.
    void onExit() override { KeyValueStore::set(kIsQuick, false); }

    void onClickQuick();
    void onClickBtn_Once() { startPanelRun(1); }
    void onClickBtn_Serial() { startPanelRun(kMany); }

    std::shared_ptr<HeroGetRotateView_ui> ui;

private:
    static constexpr int kMany = 10;

    void update();
    void refreshPlateData(const Dictionary& reply);
    void refreshRewardData(const Dictionary& reply);
    void changePlateData();
    void showButtons() const;
    void showOwnWins();
    void addFlyHint(const Array& news) const;
    void startPanelRun(int count);
    // One spin of the lot is free while normalFree_ is above 0, however many are left. At 100 gold
    // a single spin then costs 0 and ten cost 900; otherwise 100 and 1000.
    int priceOf(int count) const { return (count - (normalFree_ > 0 ? 1 : 0)) * roulette_.gold; }
    void showRewardTip(std::vector<Win> wins) const;
    void hold();
    void showPlateResult();
    void turnEnded();

    PrizeWheel* wheel_ = nullptr;
    Roulette roulette_;
    /// No other spin begins while the wheel turns or its prizes are shown.
    bool isBusy_ = false;
    int normalFree_ = 0;
    /// The next daily reset, in seconds; 0 until it is needed.
    double tomorrowTime_ = 0;
    /// Won, and not shown yet.
    std::vector<Win> results_;
    std::vector<Win> m_self_show_list;
    bool hasOwnList_ = false, hasNews_ = false;
};

/// Something that the player won.
class HeroGetRotateCell : public TableViewCell {
public:
    void refreshCell(const Win& win) {
        constexpr Color3 kColors[] = {{34, 107, 47},  {199, 190, 179}, {86, 229, 120}, {69, 153, 248},
                                      {175, 73, 234}, {232, 119, 31},  {237, 213, 56}};
        // Qualities outside 1 to 6 take the first colour, so a 7 from the configuration doesn't
        // read past the end.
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
    // Only ever shrinks: with 480 of room for a wheel of 600 the scale is 0.8, and with more room
    // than needed it stays 1.
    ui.m_turnNode->setScale(std::min(1.0f, room));
    // The callbacks hold a plain pointer to the view, which adds no ownership.
    wheel->stopped = [view = view.get()] { view->showPlateResult(); };
    wheel->gaveUp = [view = view.get()] {
        view->turnEnded();
        LuaController::flyHint(getLang("E100168"));
    };
    view->roulette_ = Roulette::read();
    wheel->announce(view->roulette_.prizes);
    addParticle(*ui.node_speed_particle, "speedBtn");
    addParticles(*ui.m_bigPNode, "Upgradegift3_", 2);
    // Locked until the first reply, whose refreshPlateData() leads to showButtons(). Before that
    // it is unknown whether a spin is free.
    for (Control* button : {view->ui->m_clickBtn_Once, view->ui->m_clickBtn_serial}) button->setEnabled(false);
    std::make_shared<HeroGetRotateInfoCmd>()->send();
    return view;
}

void HeroGetRotateView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    setTitleName(getLang("169845"));
    ui->node_speed_particle->setVisible(false);
    constexpr float kTick = 0.1f;
    scheduleInScene([this](float) { update(); }, kTick);
    CCSafeNotificationCenter::observe(this, kWheelTold,
                                      [this](const Value& reply) { refreshPlateData(reply.dictionary()); });
    CCSafeNotificationCenter::observe(this, kWheelStops,
                                      [this](const Value& reply) { refreshRewardData(reply.dictionary()); });
}

void HeroGetRotateView::update() {
    // After a free spin the next reset counts, whenever the one before was.
    if (normalFree_ > 0) tomorrowTime_ = 0;
    else if (tomorrowTime_ <= 0) tomorrowTime_ = GlobalData::endOfDay();
    const double left = tomorrowTime_ - getTimeStamp();
    ui->txt_timeCount1->setString(left > 0 ? format_time(left) : "");
    // The reset has passed: at least one spin is free, and a larger number from the server is
    // kept.
    if (left <= 0) normalFree_ = std::max(normalFree_, 1);
}

void HeroGetRotateView::refreshPlateData(const Dictionary& reply) {
    if (reply.has("isTheSameDate")) normalFree_ = reply.integer("isTheSameDate");
    // The list is taken from the first reply that has it. Later wins are appended by
    // refreshRewardData(), so reading it again would double entries.
    if (!hasOwnList_ && reply.has("self_show_list")) {
        hasOwnList_ = true;
        for (const Dictionary& entry : reply.array("self_show_list").records())
            m_self_show_list.push_back({entry.text("itemid"), entry.integer("itemnum"), entry.integer("color")});
    }
    // The notices, too, run once for each opening of the screen.
    if (!hasNews_ && reply.has("show_list")) {
        hasNews_ = true;
        addFlyHint(reply.array("show_list"));
    }
    changePlateData();
}

void HeroGetRotateView::changePlateData() {
    constexpr int kBestFrame = 6;
    // Works on a copy, so the cap on the frames doesn't change the qualities that showOwnWins()
    // reads: a prize of quality 8 gets frame 6 and stays 8 in roulette_.
    std::vector<WheelPrize> prizes = roulette_.prizes;
    for (WheelPrize& prize : prizes) prize.quality = std::min(prize.quality, kBestFrame);
    wheel_->showPrizes(std::move(prizes));
    // News may come while the wheel turns, and the buttons must stay locked then; turnEnded()
    // calls this again.
    if (!isBusy_) showButtons();
    showOwnWins();
}

void HeroGetRotateView::showButtons() const {
    constexpr float kAbovePrice = 14;
    const bool isFree = normalFree_ > 0;
    const double gold = static_cast<double>(GlobalData::playerInfo().gold());
    ui->txt_clickOnce->setString(getLang(isFree ? "164536" : "140457"));
    // Without a price the text sits at the button's own height; with one it moves up by 14 to make
    // room.
    ui->txt_clickOnce->setPositionY(ui->m_clickBtn_Once->getPositionY() + (isFree ? 0 : kAbovePrice));
    ui->node_btnOnceContent->setVisible(!isFree);
    ui->txt_clickOnceGold->setString(CC_ITOA(roulette_.gold));
    ui->txt_clickTen->setString(getLang("140458"));
    // The free spin is taken off here as well, so the label is what the request will cost.
    ui->txt_clickTenGold->setString(CC_ITOA(priceOf(kMany)));
    ui->m_clickBtn_Once->setEnabled(gold >= priceOf(1));
    ui->m_clickBtn_serial->setEnabled(gold >= priceOf(kMany));
}

void HeroGetRotateView::showOwnWins() {
    for (Win& win : m_self_show_list) {
        // Wins that no longer match a slot keep the quality they came with.
        if (const WheelPrize* slot = roulette_.slotOf(win)) win.quality = slot->quality;
    }
    // Turned round, so that what was appended last stands at the top.
    ui->setTableViewDataSource<HeroGetRotateCell>(ui->m_tableView,
                                                  std::vector<Win>(m_self_show_list.rbegin(), m_self_show_list.rend()));
}

void HeroGetRotateView::addFlyHint(const Array& news) const {
    std::vector<std::string> notices;
    for (const Dictionary& won : news.records()) {
        notices.push_back(getLang("101002", won.text("name"), CCCommonUtilsForLua::getNameById(won["itemid"])));
    }
    runNotices(*ui->node_flySystem, notices);
}

void HeroGetRotateView::startPanelRun(int count) {
    if (FunBuildController::getMainCityLv() < roulette_.minlevel)
        return LuaController::flyHint(getLang("103954", roulette_.minlevel));
    if (isBusy_) return;
    // Prizes of a spin on which the wheel had given up may still lie here; they must not be shown
    // with the new ones.
    results_.clear();
    // The wheel gives up after a while, and the next spin may follow, unless the lost one was free.
    const int price = priceOf(count);
    const auto spin = std::make_shared<HeroGetRotateUseItemCmd>(roulette_.id, count, price);
    // It turns before the request is out: a host may answer at once.
    hold();
    wheel_->spin();
    // A request that didn't go out brings no reply, so the lock is lifted here at once.
    if (!spin->send({.about = price == 0 ? "free spin of the hero roulette" : ""})) turnEnded();
}

void HeroGetRotateView::refreshRewardData(const Dictionary& reply) {
    // Any reply uses up the free spins, even one without prizes.
    normalFree_ = 0;
    results_ = winsOf(reply);
    // Without prizes there is no place to stop at. The wheel turns on until it gives up, and that
    // callback ends the turn with a hint.
    if (results_.empty()) return;
    // Appended now, but the table is not refilled here; turnEnded() does that after the prizes
    // were shown, so the list doesn't give the result away.
    if (hasOwnList_) m_self_show_list.insert(m_self_show_list.end(), results_.begin(), results_.end());
    // For ten spins, too, the wheel stops once, at the slot of the first prize.
    wheel_->stopAt(reply.array("list")[0].dictionary().integer("index"));
    if (KeyValueStore::boolean(kIsQuick, true)) wheel_->hurry();
    // The wheel had given up before they came: what was free costs gold now.
    else if (!isBusy_) showButtons();
}

void HeroGetRotateView::hold() {
    isBusy_ = true;
    for (Control* button : {ui->m_clickBtn_Once, ui->m_clickBtn_serial}) button->setEnabled(false);
}

void HeroGetRotateView::showPlateResult() {
    constexpr float kRest = 2.7f;
    // Locks again, because a wheel that had given up has already released the buttons, and late
    // prizes can still bring it here.
    hold();
    // Emptied in the same step, so the prizes can't be shown a second time.
    showRewardTip(std::exchange(results_, {}));
    scheduleOnce([this] { turnEnded(); }, kRest);
}

void HeroGetRotateView::turnEnded() {
    wheel_->rest();
    // Must come before changePlateData(), which leaves the buttons locked while the screen is
    // busy.
    isBusy_ = false;
    changePlateData();
}

void HeroGetRotateView::showRewardTip(std::vector<Win> wins) const {
    // The mark is looked up just now, as winsOf() doesn't set it.
    for (Win& win : wins) win.isImportant = roulette_.isImportant(win);
    flyWheelPrizes(wins);
}

void HeroGetRotateView::onClickQuick() {
    // Whether the particles are visible is the switch itself; the stored key repeats it for
    // refreshRewardData(), which reads it when the prizes arrive.
    const bool isQuick = !ui->node_speed_particle->isVisible();
    ui->node_speed_particle->setVisible(isQuick);
    KeyValueStore::set(kIsQuick, isQuick);
    wheel_->hurry();
}
