// The gold-coin carnival: while its pool lasts, every purchase brings some of its gold. It opens as an event, and after a
// purchase with what that one has brought.
#include <algorithm>
#include <memory>
#include <optional>
#include <string>

#include "Activity_GoldCoinCarnival_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

namespace {

// Goes into the row of screens below as the sample id, which create ignores.
constexpr char kEvent[] = "57161";
/// The server has told how things stand.
constexpr Notification kCarnivalInfo{"msg_get_coin_info"};

/// Whatever the server leaves out is 0.
struct Carnival {
    // The default argument gives a record of zeros, which is what latest() holds before the first
    // answer. For lastBonus just the number 1 counts as yes.
    explicit Carnival(const Dictionary& record = {})
        : totalGold(tonumber(record["totalGold"])),
          remainGold(tonumber(record["remainGold"])),
          maxLucky(tonumber(record["maxLucky"])),
          luckyNum(tonumber(record["luckyNum"])),
          getGold(tonumber(record["getGold"])),
          lastGold(tonumber(record["lastGold"])),
          lastLuckyNum(tonumber(record["lastLuckyNum"])),
          lastBonus(tonumber(record["lastBonus"]) == 1) {}

    // remainGold decides whether the carnival is still on: show treats 0 or less as an empty pool.
    // What has been drawn so far is not sent but worked out as totalGold less remainGold.
    double totalGold, remainGold, maxLucky, luckyNum, getGold;
    /// Of the player's last purchase.
    double lastGold, lastLuckyNum;
    bool lastBonus;
};

/// As the server has told it last.
Carnival& latest() {
    // One record for the whole program, made at the first call. The command writes it and the
    // panel reads it, so neither has to know the other.
    static Carnival carnival;
    return carnival;
}

class GoldCoinCmdGetInfo : public LuaCommandBase {
public:
    GoldCoinCmdGetInfo() : LuaCommandBase("paylottery.info") {}

private:
    void onReply(const Dictionary& reply) override {
        // The whole record is replaced before the notice goes out, because the observers read
        // latest() and not the reply. A field that is missing this time falls back to 0 and does
        // not keep its old value.
        latest() = Carnival(reply);
        CCSafeNotificationCenter::postNotification(kCarnivalInfo);
    }
};

// One panel with two faces on the same labels: the state of the pool, or the result of the last
// purchase. create settles which, onEnter asks the server, and show fills the labels whenever an
// answer comes in.
class Activity_GoldCoinCarnival : public PanelPopup {
public:
    static std::shared_ptr<Activity_GoldCoinCarnival> create(const std::string& id, int from);

    void onEnter() override;
    void onGoTowardBtn();
    void onTipBtnClick() { YesNoDialog::show(getLang("9401150")); }

    std::shared_ptr<Activity_GoldCoinCarnival_ui> ui;

private:
    void addPicture() const;
    void update();
    void show(const Carnival& carnival);
    void showPool(const Carnival& carnival) const;
    void showPurchase(const Carnival& carnival) const;
    void showLuck(const Carnival& carnival) const;

    // Set in create from a "from" other than 0, and not changed afterwards.
    bool isAfterPurchase_ = false;
    // Turns true with the first answer and stays so; until then the button for buying does
    // nothing.
    bool isKnown_ = false;
    /// Since the last answer; nothing while one is on its way.
    std::optional<int> seconds_;
};

const ScreenRows screens{{"Activity_GoldCoinCarnival", creates<&Activity_GoldCoinCarnival::create>, {kEvent, 1}}};

std::shared_ptr<Activity_GoldCoinCarnival> Activity_GoldCoinCarnival::create(const std::string&, int from) {
    auto view = std::make_shared<Activity_GoldCoinCarnival>();
    if (!Activity_GoldCoinCarnival_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->isAfterPurchase_ = from != 0;
    // Without an answer there is no share to draw, so the bar stays hidden until showLuck finds
    // one above 0.
    view->ui->m_progress->setVisible(false);
    view->addPicture();
    view->watchOutside(view->ui->m_bgNode);
    return view;
}

void Activity_GoldCoinCarnival::addPicture() const {
    constexpr float kScale = 1.3F;
    const auto picture = CCLoadSprite::createSprite("yue_ka.png");
    if (!picture) return;
    picture->setScale(kScale);
    picture->setAnchorPoint(0, 0);
    ui->m_bgPicNode->addChild(picture);
}

void Activity_GoldCoinCarnival::onEnter() {
    // Observing comes before sending, so that no answer can slip by unheard.
    CCSafeNotificationCenter::observe(this, kCarnivalInfo, [this] { show(latest()); });
    seconds_.reset();
    std::make_shared<GoldCoinCmdGetInfo>()->send();
    scheduleInScene([this](float) { update(); }, 1);
}

/// The pool is asked for anew after a minute, as other players draw from it, too.
void Activity_GoldCoinCarnival::update() {
    constexpr int kRenewal = 61;
    // The timer ticks once a second and show puts the count at 0, so the 61st tick after an answer
    // sends the next request. The count is emptied first, which keeps further ticks from sending
    // while that request is open.
    if (!seconds_ || ++*seconds_ < kRenewal) return;
    seconds_.reset();
    std::make_shared<GoldCoinCmdGetInfo>()->send();
}

void Activity_GoldCoinCarnival::show(const Carnival& carnival) {
    isKnown_ = true;
    seconds_ = 0;
    if (isAfterPurchase_) showPurchase(carnival);
    else showPool(carnival);
    showLuck(carnival);
    // An empty pool leaves the panel open, but changes the text and disables the button. As later
    // answers pass through here too, the button follows the pool.
    const bool isEmpty = carnival.remainGold <= 0;
    ui->m_everydayLabel->setString(getLang(isEmpty ? "105801" : "9401153"));
    ui->m_participateButton->setEnabled(!isEmpty);
}

void Activity_GoldCoinCarnival::showPool(const Carnival& carnival) const {
    ui->m_congratulationLabel->setString(getLang("9401144"));
    ui->m_goldCionLabel->setString(CC_ITOA(carnival.remainGold));
    ui->m_goldCionLeftLabel->setString(getLang("9401145"));
    // With 1000 in all and 400 remaining, this shows the 600 that are gone.
    ui->m_goldCionLeftNumLabel->setString(CC_ITOA(carnival.totalGold - carnival.remainGold));
    ui->m_acquireLabel->setString(getLang("9401146"));
    ui->m_goldCion2Label->setString(CC_ITOA(carnival.getGold));
}

void Activity_GoldCoinCarnival::showPurchase(const Carnival& carnival) const {
    ui->m_congratulationLabel->setString(getLang(carnival.lastBonus ? "9401155" : "9401151"));
    ui->m_goldCionLabel->setString(CC_ITOA(carnival.lastGold));
    ui->m_goldCionLeftLabel->setString(getLang("9401152"));
    ui->m_goldCionLeftNumLabel->setString(CC_ITOA(carnival.lastLuckyNum));
    // The number in the middle is lastLuckyNum here and no amount of gold, so the gold sign beside
    // it goes. The remaining pool moves down to the last line.
    ui->m_goldSign->setVisible(false);
    ui->m_acquireLabel->setString(getLang("9401144"));
    ui->m_goldCion2Label->setString(CC_ITOA(carnival.remainGold));
}

void Activity_GoldCoinCarnival::showLuck(const Carnival& carnival) const {
    ui->m_barNumTxt->setString(getLang("9401147") + " " + numberText(carnival.luckyNum) + "/" +
                               numberText(carnival.maxLucky));
    // The check keeps a maxLucky of 0 from being divided by. 30 of 120 fills a quarter of the bar;
    // 150 of 120 fills it just once, though the text above still says 150/120.
    const double part = carnival.maxLucky > 0 ? std::clamp(carnival.luckyNum / carnival.maxLucky, 0.0, 1.0) : 0;
    ui->m_progress->setVisible(part > 0);
    ui->m_progress->setScaleX(static_cast<float>(part));
}

void Activity_GoldCoinCarnival::onGoTowardBtn() {
    if (!isKnown_) return;
    // The popups go first, this one among them, so that whatever the packs open next is not
    // cleared away with them.
    PopupViewController::removeAllPopupView();
    packs().showLiBaoView("showGoldBuyPanel");
}

}  // namespace
