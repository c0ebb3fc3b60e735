// What players in the European Union agree to before they play.
#include <memory>
#include <string>

#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "PermitDisapprovalViewForEU_ui.h"
#include "PermitViewForEU_ui.h"
#include "engine/Browser.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/Links.h"
#include "game/utility/ScrolledText.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonText.h"
#include "host/GameRestart.h"
#include "host/KeyValueStore.h"
#include "host/LogController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/YesNoDialog.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr char kConsent[] = "user_EU_commit";

bool hasAgreed() { return KeyValueStore::text(kConsent) == "1"; }
void keepConsent(bool agrees) { KeyValueStore::set(kConsent, agrees ? "1" : ""); }

/// The page with the privacy policy, as the server or else the client knows it.
std::string privacyPage() {
    const std::string page = fieldOf(99043, "k2");
    return page.empty() ? fieldOf("web_pages", "privacy") : page;
}

/// Nobody can play on without agreeing: this is no popup, so that nothing but an answer closes it.
class PermitDisapprovalViewForEU : public Layer {
public:
    static std::shared_ptr<PermitDisapprovalViewForEU> create() {
        const NodePtr layer = SceneController::popupLayer();
        auto view = std::make_shared<PermitDisapprovalViewForEU>();
        if (!layer || !PermitDisapprovalViewForEU_ui::create(*view)) return nullptr;
        if (CCCommonUtilsForLua::isIosAndroidPad()) view->ui->nodeccb->setScale(layout::kTabletScale);
        view->build();
        layer->addChild(view);
        return view;
    }

    /// What lies below gets no touches.
    bool onTouchBegan(float, float) override { return true; }

    void onFirstBoxClick() const { tick(*ui->m_onSpr, "4001019"); }
    void onSecondBoxClick() const { tick(*ui->m_onSpr2, "4001033"); }

    /// Refuses, once the player has confirmed it.
    void onBtnClick() const {
        YesNoDialog::showForDevice(getLang(warning), [] {
            LogController::postEventLog("user_EU_commit_0");
            keepConsent(false);
            GameRestart::quitGame();
        }).showCancelButton();
    }

    void onClickCloseBtn() {
        const bool agrees = ui->m_onSpr->isVisible() && ui->m_onSpr2->isVisible();
        keepConsent(agrees);
        if (agrees) return removeFromParent();
        warning = "4001034";
        onBtnClick();
    }

    void onClickPrivacy() const { browser::open(privacyPage()); }

    std::shared_ptr<PermitDisapprovalViewForEU_ui> ui;

private:
    void build() const {
        ui->m_title->setString(getLang("4001012"));
        ui->m_urlLabel->setString(getLang("4001012"));
        ui->m_btn->setTitle(getLang("4001035"));
        addLine(*ui->txt_content, "4001031");
        addLine(*ui->txt_content2, "4001032");
        constexpr float kFont = 22;
        const auto text = Label::create(getLang("4001020"), kFont);
        text->setAnchorPoint(0, 1);
        text->setAlignment(HAlign::Left);
        text->setDimensions({ui->m_viewContainer->getViewSize().width, 0});
        ui->m_viewContainer->getContainer()->addChild(text);
        showScrolled(*ui->m_viewContainer, *text);
    }

    /// A text with links, in the place of a label.
    static void addLine(Label& place, const char* text) {
        place.setVisible(false);
        const std::string language = CCCommonUtilsForLua::getLanguage();
        const bool isFromRight = language == "fa" || language == "ar";
        const NodePtr line = ZKHyperlinkText::create(getLang(text), place.getDimensions().width, false, isFromRight);
        if (!line) return;
        line->setAnchorPoint(place.getAnchorPoint());
        line->setPosition(place.getPosition());
        place.getParent()->addChild(line);
        ZKHyperlinkText::SetHyperlinkTextClickLuaCallback(line, [](const std::string& link) {
            // The news follow a link whose second field is empty; from here it leads nowhere.
            const auto fields = CCCommonUtilsForLua::splitString(link, ";");
            if (fields.size() < 2 || !fields[1].empty()) followLink(link);
        });
    }

    /// Taking a tick away brings up the warning `whenTakenAway`.
    void tick(Node& mark, const char* whenTakenAway) const {
        mark.setVisible(!mark.isVisible());
        if (mark.isVisible()) return;
        warning = whenTakenAway;
        onBtnClick();
    }

    /// The text of the latest warning, which the way to refuse shows again.
    static inline const char* warning = "4001019";
};

class PermitViewForEU : public PopupBaseView {
public:
    static std::shared_ptr<PermitViewForEU> create() {
        auto view = std::make_shared<PermitViewForEU>();
        if (!PermitViewForEU_ui::create(*view)) return nullptr;
        view->ui->m_stateLabel->setString(getLang(hasAgreed() ? "consent_given" : "consent_open"));
        PopupViewController::addPopupView(view);
        return view;
    }

    void onDecideClick() {
        closeSelf();
        PermitDisapprovalViewForEU::create();
    }

    std::shared_ptr<PermitViewForEU_ui> ui;
};

const ScreenRows screens{{"PermitDisapprovalViewForEU", creates<&PermitDisapprovalViewForEU::create>, {}, Shown::Self},
                         {"PermitViewForEU", creates<&PermitViewForEU::create>, {}, Shown::Self}};

const EventRows events{{"open_PermitViewForEUView", opensSelf<"PermitViewForEU">},
                       {"open_PermitDisaViewForEUView", opensSelf<"PermitDisapprovalViewForEU">}};

}  // namespace
