// An advert after the login.
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "MonthRewardCard_ui.h"
#include "engine/Sprite.h"
#include "game/activity/UserReward/MonthRewardController.h"
#include "game/activity/firstPop/LoginSloganController.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/DownloadedArt.h"
#include "host/CCLoadSprite.h"
#include "host/PopupBaseView.h"

namespace {

class MonthRewardCard : public PopupBaseView {
public:
    static std::shared_ptr<MonthRewardCard> create(const Dictionary& advert);

    // Claims touches that begin outside the picture, and leaves those on it alone.
    bool onTouchBegan(float x, float y) override { return !isTouchInside(picture_, x, y); }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (!isTouchInside(picture_, x, y)) onClickClose();
    }
    void onClickGo();
    void onClickClose();

    std::shared_ptr<MonthRewardCard_ui> ui;

private:
    std::string go_;
    // Not owned: the background node holds the sprite. Stays null when there is no picture for the
    // advert's name.
    const Node* picture_ = nullptr;
    // Set by the first close, so that later ones do nothing.
    bool isClosing_ = false;
};

const ScreenRows screens{
    {"MonthRewardCard",
     creates<&MonthRewardCard::create>,
     {Dictionary{{"id", "1"},
                 {"pic_name", "pack_winter"},
                 {"name", "advert_packs"},
                 {"slogan", "advert_packs_text"},
                 {"go", "pack"}}}},
};

std::shared_ptr<MonthRewardCard> MonthRewardCard::create(const Dictionary& advert) {
    auto card = std::make_shared<MonthRewardCard>();
    if (!MonthRewardCard_ui::create(*card)) return nullptr;
    // Done after the layout has loaded, so an advert whose card can't be built isn't recorded as
    // shown.
    LoginSloganController::setShowEnterViewData(advert.text("id"));
    card->go_ = advert.text("go");
    if (const auto frame = localizedPicture(advert.text("pic_name"))) {
        const auto picture = CCLoadSprite::createSprite(*frame);
        card->picture_ = picture.get();
        card->ui->m_bgnode->addChild(picture);
    }
    for (Label* title : {card->ui->m_titleLabel1, card->ui->m_titleLabel2})
        title->setString(getLang(advert.text("name")));
    card->ui->m_contentLabel->setString(getLang(advert.text("slogan")));
    return card;
}

// Opens the advert's target and closes the card without asking the controller for the next one, so
// following a link ends the series for now. An unknown target leaves the card open.
void MonthRewardCard::onClickGo() {
    if (go_ == "monthly_card") {
        openFull("WelfareIntegrateMainView", {"integrateMonthCard"});
    } else if (go_ == "activity") {
        ActivityController::openActivityView();
    } else if (go_ == "pack") {
        packs().showLiBaoView("showGoldBuyPanel", {});
    } else {
        return;
    }
    closeSelf();
}

void MonthRewardCard::onClickClose() {
    // The exchange returns the old value, so the first call passes and a second tap stops here.
    // Without it, one card could call closePopup twice and move the series on by two adverts.
    if (std::exchange(isClosing_, true)) return;
    closeSelf();
    // This is what brings up the next advert, if one is left.
    MonthRewardController::getInstance().closePopup();
}

}  // namespace
