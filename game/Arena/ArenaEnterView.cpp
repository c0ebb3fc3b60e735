// The way into the arena: the player sets troops up, asks for an opponent and enters.
#include <optional>
#include <string>
#include <string_view>

#include "ArenaEnterView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/Arena/ArenaController.h"
#include "game/Arena/ArenaNotifications.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"

// Holds no arena data of its own: both refresh methods read the shared controller, once its
// notifications say that something has arrived. Presses send commands through the controller, and
// the next notification brings the view up to date.
class ArenaEnterView : public PanelPopup {
public:
    static std::shared_ptr<ArenaEnterView> create();

    void onClickEnterBtn();
    void onClickSetTroopBtn();
    void onEnter() override;

    std::shared_ptr<ArenaEnterView_ui> ui;

private:
    void refreshState();
    void refreshTroops();
};

namespace {

const ScreenRows screens{{"ArenaEnterView", creates<&ArenaEnterView::create>}};

/// Text ids.
struct StateTexts {
    std::string_view message, button;
    bool canGoOn;
};

// Gives nothing for an unset state, and also for a number outside the enum, which a cast from the
// server's value can produce. refreshState() then leaves the texts as they are.
std::optional<StateTexts> textsOf(std::optional<ArenaState> state) {
    if (!state) return {};
    switch (*state) {
        case ArenaState::CanApply: return StateTexts{"可以申请匹配", "申请匹配", true};
        case ArenaState::Matching: return StateTexts{"申请，匹配中...", "匹配中", false};
        case ArenaState::CanEnter: return StateTexts{"可以进入了", "进入", true};
        case ArenaState::Fighting: return StateTexts{"正在战场中，可离开", "离开", false};
    }
    return {};
}

}  // namespace

std::shared_ptr<ArenaEnterView> ArenaEnterView::create() {
    constexpr int kDimming = 100;
    auto view = std::make_shared<ArenaEnterView>();
    // Fills `ui`, which all that follows relies on; a layout that fails to load gives no view.
    if (!ArenaEnterView_ui::create(*view)) return nullptr;
    view->setModelLayerOpacity(kDimming);
    view->watchOutside(view->ui->m_buildBG, Closes::ReleasedOutside);
    // Stays off until a refresh finds a reason to turn it on.
    view->ui->m_btnOk->setEnabled(false);
    return view;
}

void ArenaEnterView::onEnter() {
    refreshState();
    // Both observers are in place before the troops are requested, so that the reply finds someone
    // listening. What is known already is shown at once by the call above.
    CCSafeNotificationCenter::observe(this, kArenaEntered, [this] { refreshState(); });
    CCSafeNotificationCenter::observe(this, kArenaTroop, [this] { refreshTroops(); });
    ArenaController::getArenaTroop();
}

void ArenaEnterView::refreshState() {
    if (const auto texts = textsOf(arena().state)) {
        ui->m_msgLabel->setString(getLang(texts->message));
        CCCommonUtilsForLua::setButtonTitle(ui->m_btnOk, getLang(texts->button));
        ui->m_btnOk->setEnabled(texts->canGoOn);
    }
    // Comes last, because it overrules the state: without troops there is no going on, even when
    // the player could apply or enter.
    if (arena().army.empty()) ui->m_btnOk->setEnabled(false);
}

void ArenaEnterView::refreshTroops() {
    std::string troops;
    // Writes the id, a comma, the count and a closing bar for each army. With no army the text
    // stays empty, which selects the hint below.
    for (const ArenaArmy& army : arena().army) troops += CC_ITOA(army.armyId) + "," + CC_ITOA(army.count) + "|";
    ui->m_msgLabelTitle->setString(troops.empty() ? getLang("还未配置兵力") : troops);
    ui->m_btnOk->setEnabled(!arena().army.empty());
}

void ArenaEnterView::onClickEnterBtn() {
    // Turned off before anything is sent, so that a second press can't send the command again; a
    // later refresh may turn it on.
    ui->m_btnOk->setEnabled(false);
    // The state is read at the moment of the press, not when the button was labelled; states other
    // than these two send nothing.
    const auto state = arena().state;
    if (state == ArenaState::CanApply) arena().startArenaApply();
    else if (state == ArenaState::CanEnter) ArenaController::startArenaEnter();
}

void ArenaEnterView::onClickSetTroopBtn() {
    constexpr char kArenaTroops[] = "11";
    LuaController::openPopViewInLua({{"name", "MarchFormationView"}, {"index", kArenaTroops}});
    closeSelf();
}
