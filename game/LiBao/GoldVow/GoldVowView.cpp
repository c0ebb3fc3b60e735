// The fountain of gold: new players invest some, and get more back.
#include <array>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldVowView_ui.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/GoldVow/GoldVowController.h"
#include "game/utility/PageScreen.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/LuaController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

/// Without a wish left, the fountain's own screen leaves the last word to the server; in the welfare center it rests.
enum class Place : std::uint8_t { OwnScreen, WelfareCenter };

/// The page itself: it fills whatever it is shown in.
class GoldVowView : public Node {
public:
    static std::shared_ptr<GoldVowView> create(Size size, Place place);

    void onEnter() override;
    void oninvestButtonClick();
    void onClickRecord();

    std::shared_ptr<GoldVowView_ui> ui;

private:
    void initViewData();
    void update();
    void showPicture();
    void onGetWishResult();
    void playReturn();
    bool canWish() const;

    Place place_ = Place::OwnScreen;
};

// A size as first argument means that the page is embedded in the welfare center; without one it
// gets a full screen of its own, and PageScreen supplies the size.
NodePtr createScreen(const Args& args) {
    if (args.has(0)) return GoldVowView::create(args.extent(0), Place::WelfareCenter);
    return PageScreen::create("GoldVowView",
                              {.title = getLang("9401189"),
                               .viewType = ViewType::Shop,
                               .entered = [](PopupBaseView&) { UIComponent::showPopupView(HudMode::Shop); }},
                              [](Size size) { return GoldVowView::create(size, Place::OwnScreen); });
}

const ScreenRows screens{{"GoldVowView", &createScreen, {}, Shown::Full}};

// Returns nothing before the login data has come or if the layout fails.
std::shared_ptr<GoldVowView> GoldVowView::create(Size size, Place place) {
    if (!goldVow().getDataInfo()) return nullptr;
    auto view = std::make_shared<GoldVowView>();
    view->place_ = place;
    const std::array sheets = place == Place::OwnScreen ? std::array{500, 7} : std::array{11, 305};
    for (const int sheet : sheets) CCLoadSprite::doResourceByCommonIndex(sheet, true);
    if (!GoldVowView_ui::create(*view, ViewType::Titled, size)) return nullptr;
    return view;
}

/// The fountain's own picture may not be downloaded yet.
void GoldVowView::showPicture() {
    CCLoadSprite::loadDynamicResourceByName("manual");
    const bool hasOwn = CCLoadSprite::getSF("gold_vow_bg.png");
    constexpr float kTaller = 2.5F;
    // Only the substitute picture on the own screen is stretched, to 2.5 times its height;
    // otherwise the scale is set back to 1, since the picture may change between two calls.
    ui->m_picSprite->setScaleY(!hasOwn && place_ == Place::OwnScreen ? kTaller : 1);
    if (hasOwn) {
        ui->m_picSprite->setFrame("gold_vow_bg.png");
    } else if (place_ == Place::OwnScreen) {
        ui->m_picSprite->setFrame("daily_activity_1.png");
    } else if (CCLoadSprite::getSF("Daily-log_tu.png")) {
        ui->m_picSprite->setFrame("Daily-log_tu.png");
    }
}

void GoldVowView::onEnter() {
    CCSafeNotificationCenter::observe(this, kGoldVowWished, [this] { onGetWishResult(); });
    // The next wish may cost more by now. The button of a refused one stays off.
    const bool isOn = ui->m_investButton->isEnabled();
    // Sets the button by canWish() alone, which is why its former state was read first.
    initViewData();
    if (!isOn) ui->m_investButton->setEnabled(false);
    scheduleInScene([this](float) { update(); }, 1);
}

void GoldVowView::initViewData() {
    const auto& vow = goldVow().getDataInfo();
    // The player may be gone while his fountain is still shown.
    ui->nodeccb->setVisible(vow.has_value());
    if (!vow) return;
    showPicture();
    const auto cost = vow->nextCost();
    ui->m_surplusNumLabel->setString(vow->remain);
    ui->m_investNumLabel->setString(cost ? CC_ITOA(*cost) : "");
    ui->m_investNumLabel->setVisible(cost.has_value());
    ui->m_investGoldSign->setVisible(cost.has_value());
    ui->m_investLabel->setString(getLang(cost ? "180118" : "9401191"));
    const float middle = ui->m_investButton->getPositionY();
    constexpr float kAbovePrice = 20;
    // The text makes room for the price: with the button at 100 it stands at 120, and without a
    // price at 100.
    ui->m_investLabel->setPositionY(cost ? middle + kAbovePrice : middle);
    ui->m_investButton->setEnabled(canWish());
    update();
}

/// The server alone decides about a wish after the end.
bool GoldVowView::canWish() const {
    const auto& vow = goldVow().getDataInfo();
    // With three prices, wished 2 and remain 0 there is still a price: the own screen lets the
    // wish through, the welfare center does not. Once nextCost() is empty, neither does.
    return vow && vow->nextCost() && (vow->remain > 0 || place_ == Place::OwnScreen);
}

void GoldVowView::update() {
    const auto& vow = goldVow().getDataInfo();
    // No endless loop: without a vow, initViewData() hides the page and returns before it would
    // call update().
    if (!vow) return initViewData();
    const double left = vow->endTime - getTimeStamp();
    ui->m_timeLabel->setString(getLang(left > 0 ? "108659" : "9401191"));
    ui->m_timeNumLabel->setString(left > 0 ? format_time(left) : "");
}

void GoldVowView::oninvestButtonClick() {
    const auto& vow = goldVow().getDataInfo();
    // canWish() comes first: it makes sure of both the vow and its price, which are dereferenced
    // right after.
    if (!canWish() || !hasGold(*vow->nextCost())) return;
    // Off before sending, so a second tap cannot send another wish while the first is under way.
    // It comes back at once only if the sending failed; otherwise the result redraws the page.
    ui->m_investButton->setEnabled(false);
    if (!goldVow().getWishData()) ui->m_investButton->setEnabled(true);
}

// Runs on kGoldVowWished, after the controller has updated the vow. initViewData() must precede
// playReturn(): it may enable the button, which playReturn() then turns off for the flight of the
// coins.
void GoldVowView::onGetWishResult() {
    initViewData();
    if (place_ == Place::WelfareCenter) tellWelfareTips("integrateGoldVow");
    const auto& vow = goldVow().getDataInfo();
    if (!vow || !vow->addGold) return;
    ui->m_animNode->removeAllChildren();
    playReturn();

    constexpr float kSize = 40, kUp = 250;
    const auto amount = Label::create("+" + CC_ITOA(*vow->addGold), kSize, "pve_fnt_boss.fnt");
    amount->setName("m_gainLabel");
    amount->setPosition(0, kUp);
    amount->setOpacity(0);
    amount->setScale(5);
    // Invisible and at scale 5 at first, the amount shrinks to scale 2 while it fades in, stands,
    // fades out and removes itself: 0.25 + 0.2 + 1.1 + 0.05 + 0.1 = 1.7 seconds.
    amount->runAction(actions::sequence(
        {actions::delay(0.25F), actions::spawn({actions::fadeIn(0.2F), actions::scaleTo(0.2F, 2)}),
         actions::delay(1.1F), actions::delay(0.05F), actions::fadeOut(0.1F), actions::removeSelf()}));
    ui->m_animNode->addChild(amount);
}

/// The coins that fly out of the fountain, once they were downloaded.
void GoldVowView::playReturn() {
    const std::string folder = files::writablePath() + "/dresource/", data = folder + "skinparticle/goldVow_anim.json";
    // The animation is an extra: without its file or after a failed load, the button keeps the
    // state initViewData() gave it.
    if (!files::exists(data)) return;
    const auto coins = std::dynamic_pointer_cast<SkeletonAnimation>(
        ZKSkeletonAnimation::create(data, folder + "sk_goldVow_anim.atlas"));
    if (!coins) return;
    // Larger than any window, so that it is never taken for being out of sight.
    coins->setContentSize(99999, 99999);
    coins->setAnimation(0, "animation", false);
    // Captures a raw pointer, because a shared one in the node's own callback would keep the node
    // alive in a cycle.
    coins->finished = [this, coins = coins.get()] {
        constexpr float kSeconds = 0.2F;
        coins->runAction(actions::sequence(
            {actions::spawn({actions::scaleTo(kSeconds, 0.05F), actions::moveBy(kSeconds, {320, 560})}),
             actions::call([this] { ui->m_investButton->setEnabled(canWish()); }), actions::removeSelf()}));
    };
    // Off until the coins have shrunk away, when the callback above asks canWish() again.
    ui->m_investButton->setEnabled(false);
    ui->m_animNode->addChild(coins);
}

void GoldVowView::onClickRecord() {
    std::string text;
    int number = 0;
    // Numbers follow the order of the record: gains of 50 and 80 become entries 1 and 2. An empty
    // record gives no text and so a hint instead of a dialog.
    for (const int gain : GoldVowController::getRecord()) {
        if (!text.empty()) text += "\n";
        text += getLang("9401350", gain, ++number);
    }
    if (text.empty()) LuaController::flyHint(getLang("9401351"));
    else YesNoDialog::show(text);
}

}  // namespace
