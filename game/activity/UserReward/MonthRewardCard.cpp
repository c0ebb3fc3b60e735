// An advert after the login.
#include <cctype>
#include <optional>
#include <utility>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/commonPlus.h"
#include "MonthRewardCard_ui.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "game/activity/UserReward/MonthRewardController.h"
#include "game/activity/firstPop/LoginSloganController.h"
#include "game/controller/ActivityController.h"
#include "game/controller/LiBaoController.h"
#include "host/CCLoadSprite.h"
#include "host/Json.h"
#include "host/LocalController.h"
#include "host/PopupBaseView.h"

namespace {

class MonthRewardCard : public PopupBaseView {
public:
    static std::shared_ptr<MonthRewardCard> create(const Dictionary& advert);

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
    const Node* picture_ = nullptr;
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

std::string languageCode() {
    std::string name = LocalController::getLanguageFileName();
    if (name == "zh_CN") return "CN";
    if (name == "zh_TW") return "TW";
    for (char& letter : name) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return name;
}

/// Loads a sheet of the art and answers the first of its frames that there is; nothing without one.
std::optional<std::string> frameOf(const std::string& sheet, std::initializer_list<std::string> frames) {
    loadLuaResource(contentPackage::root() + "/resources/" + sheet + ".plist");
    for (const std::string& frame : frames) {
        if (CCLoadSprite::getSF(frame)) return frame;
    }
    return {};
}

/// The picture in the player's language, or the one for all.
std::optional<std::string> pictureOf(const Dictionary& advert) {
    const auto name = files::safeName(advert.text("pic_name"));
    if (!name) return {};
    const std::string code = languageCode(), local = *name + "_localize";
    std::optional<std::string> frame;
    if (const auto table = files::read(contentPackage::root() + "/resources/" + local + ".json")) {
        // The suffix of the file for each language.
        const auto suffix = files::safeName(json::parse(*table).value_or(Value()).dictionary().text(code));
        if (suffix) frame = frameOf(local + *suffix, {local + *suffix + ".png"});
    } else {
        const std::string view = *name + "_" + code + "_view_v4";
        frame = frameOf(local, {view + ".jpg", view + ".png"});
    }
    return frame ? frame : frameOf(*name, {*name + "_view_v4.jpg", *name + "_view_v4.png"});
}

std::shared_ptr<MonthRewardCard> MonthRewardCard::create(const Dictionary& advert) {
    auto card = std::make_shared<MonthRewardCard>();
    if (!MonthRewardCard_ui::create(*card)) return nullptr;
    LoginSloganController::getInstance().setShowEnterViewData(advert.text("id"));
    card->go_ = advert.text("go");
    if (const auto frame = pictureOf(advert)) {
        const auto picture = CCLoadSprite::createSprite(*frame);
        card->picture_ = picture.get();
        card->ui->m_bgnode->addChild(picture);
    }
    for (Label* title : {card->ui->m_titleLabel1, card->ui->m_titleLabel2})
        title->setString(getLang(advert.text("name")));
    card->ui->m_contentLabel->setString(getLang(advert.text("slogan")));
    return card;
}

void MonthRewardCard::onClickGo() {
    if (go_ == "monthly_card") {
        openFull("WelfareIntegrateMainView", {"integrateMonthCard"});
    } else if (go_ == "activity") {
        ActivityController::openActivityView();
    } else if (go_ == "pack") {
        LiBaoController::getInstance().showLiBaoView("showGoldBuyPanel", {});
    } else {
        return;
    }
    closeSelf();
}

void MonthRewardCard::onClickClose() {
    if (std::exchange(isClosing_, true)) return;
    closeSelf();
    MonthRewardController::getInstance().closePopup();
}

}  // namespace
