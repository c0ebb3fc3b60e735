// The expedition's shop window: the match, what the winning kingdom gets, and three gift packs.
#include <array>

#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "FortressSellView_ui.h"
#include "FortressShowCell_ui.h"
#include "engine/Control.h"
#include "engine/ScrollView.h"
#include "game/controller/LiBaoController.h"
#include "game/fortress/FortressNotifications.h"
#include "game/fortress/FortressParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/PayController.h"
#include "host/PopupBaseView.h"

namespace {

constexpr std::size_t kSlots = 3;
// The type of pack that each slot sells, in the order of the slots from left to right in slots().
constexpr std::array<const char*, kSlots> kShowTypes{"51", "52", "53"};
constexpr char kArt[] = "fortress_face";

/// What the winners get, as configuration tells it.
struct Prize {
    std::string icon, name, description;
};

// Reads a field of the event's configuration and splits it. An empty field gives an empty list,
// not a list with one empty text.
std::vector<std::string> fieldOfEvent(const char* field, const char* delimiter) {
    const std::string text = fieldOf(FortressController::kActivity, field);
    return text.empty() ? std::vector<std::string>() : splitString(text, delimiter);
}

/// The pack that a slot sells now, or nothing.
GiftPackPtr packIn(std::size_t slot) {
    const GiftPacks sold = packs().getCurLiBaoMapInLua(kShowTypes[slot]);
    // A slot has room for one pack, so only the first of those on sale is shown and bought.
    return sold.empty() ? nullptr : sold.front();
}

class FortressShowCell : public TableViewCell {
public:
    void refreshCell(const Prize& prize) {
        constexpr float kIcon = 100;
        ui->m_iconNode->removeAllChildren();
        // Without a picture the place stays empty, but name and description are still shown.
        if (const auto icon = CCLoadSprite::createSprite(prize.icon + ".png")) {
            CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
            ui->m_iconNode->addChild(icon);
        }
        ui->m_nameLabel->setString(getLang(prize.name));
        ui->m_desLabel->setString(getLang(prize.description));
    }

    std::shared_ptr<FortressShowCell_ui> ui;
};

class FortressSellView : public PopupBaseView {
public:
    /// Nothing while there is no expedition.
    static std::shared_ptr<FortressSellView> create();
    void onEnter() override;

    void onClickCostBtn1() { buy(0); }
    void onClickCostBtn2() { buy(1); }
    void onClickCostBtn3() { buy(2); }

    std::shared_ptr<FortressSellView_ui> ui;

private:
    static void buy(std::size_t slot);
    void showPrizes();
    void colourSlots();
    void refresh();
    void tick();
    void showSlot(std::size_t slot);

    struct Slot {
        Node* node;
        Button* button;
        Label* time;
        Sprite* ground;
    };
    // Gathers the numbered nodes of the layout, so the rest can go by index. It reads the layout
    // at each call and so needs ui to be set.
    std::array<Slot, kSlots> slots() const {
        return {{{ui->m_sellNode1, ui->m_costBtn1, ui->m_timeLabel1, ui->m_bgSpr1},
                 {ui->m_sellNode2, ui->m_costBtn2, ui->m_timeLabel2, ui->m_bgSpr2},
                 {ui->m_sellNode3, ui->m_costBtn3, ui->m_timeLabel3, ui->m_bgSpr3}}};
    }
};

const ScreenRows screens{
    {"FortressSellView", creates<&FortressSellView::create>, {}, Shown::Full, "left open: the expedition is over"}};

std::shared_ptr<FortressSellView> FortressSellView::create() {
    // The checks go from the event to the art, and only then is anything loaded or built. When the
    // art isn't there, the player gets a hint as well.
    if (!ActivityController::isActivityOpen(FortressController::kActivity)) return nullptr;
    if (!DynamicResourceController2::checkDynamicResource(kArt)) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    CCLoadSprite::loadDynamicResourceByName(kArt);
    auto view = std::make_shared<FortressSellView>();
    if (!FortressSellView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    fortressParts::coverGround(ui);
    ui.m_infoLabel->setString(getLang("170954"));
    ui.m_sellLabel->setString(getLang("170957"));
    ui.m_noticeLabel->setString(getLang("170900"));
    fortressParts::addGifts(*ui.m_topNode, {0, -160});
    view->showPrizes();
    view->colourSlots();
    // The view is complete without the answer. Kingdoms and scores are filled in when
    // kFortressPoints arrives, which onEnter observes.
    FortressController::startGetPointData();
    return view;
}

void FortressSellView::showPrizes() {
    std::vector<Prize> prizes;
    // The field looks like "cup;101;102|coin;103;104", which gives two prizes, each with icon,
    // name and description. An entry without exactly three parts is skipped.
    for (const std::string& entry : fieldOfEvent("gear1", "|")) {
        const auto parts = splitString(entry, ";");
        if (parts.size() == 3) prizes.push_back({parts[0], parts[1], parts[2]});
    }
    ui->setTableViewDataSource<FortressShowCell>(ui->m_listNode, prizes);
}

void FortressSellView::colourSlots() {
    const auto colours = fieldOfEvent("gear2", ";");
    // Colours apply to all three slots or to none: a list of another length leaves the grounds of
    // the layout.
    if (colours.size() != kSlots) return;
    for (std::size_t i = 0; i < kSlots; ++i) {
        const std::string frame = CCCommonUtilsForLua::getToolBgByColor(Value(colours[i]).integer());
        // The frame is looked up first, so a colour without a picture leaves that slot's ground as
        // it was.
        if (CCLoadSprite::getSF(frame)) slots()[i].ground->setFrame(frame);
    }
}

void FortressSellView::onEnter() {
    setTitleName(getLang("170947"));
    refresh();
    scheduleInScene([this](float) { tick(); }, 1);
    CCSafeNotificationCenter::observe(this, kFortressPoints, [this] { refresh(); });
}

// The kingdoms change only with new points, so they are drawn here and not at each tick. The time
// and the packs are renewed in both cases.
void FortressSellView::refresh() {
    fortressParts::showKingdoms(*ui);
    tick();
}

void FortressSellView::tick() {
    // Once the event is over, the slots stay as they were last drawn, like the time.
    if (!fortressParts::showTimeLeft(*ui)) return;
    for (std::size_t i = 0; i < kSlots; ++i) showSlot(i);
}

void FortressSellView::showSlot(std::size_t slot) {
    const GiftPackPtr pack = packIn(slot);
    const Slot place = slots()[slot];
    // Tested every second, so a slot disappears when its pack is no longer sold and returns with
    // the next one.
    place.node->setVisible(pack != nullptr);
    if (!pack) return;
    place.time->setString(format_time(pack->secondsLeft(getWorldTime())));
    CCCommonUtilsForLua::setButtonTitle(place.button, PayController::getDollarText(pack->dollar, pack->product_id));
}

void FortressSellView::buy(std::size_t slot) {
    // The pack is looked up at the moment of the tap, not remembered from the last tick. If it has
    // gone in between, nothing opens.
    if (const GiftPackPtr pack = packIn(slot)) openDialog("LibaoCommonPopupView", {pack->id});
}

}  // namespace
