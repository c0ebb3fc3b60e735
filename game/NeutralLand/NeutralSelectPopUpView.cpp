// One neutral land: who holds it, where its cycle stands, what it yields, and the way there.
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "NeutraLandSelectPopUpView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/NeutralLand/NeutralLandNotifications.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PlayerInfo.h"

// Shows one land from the answer to "neutral.info". The answer is posted as kNeutralSelectInfo,
// onEnter's observer passes it to refreshView, and from then on tick counts the phase down each
// second. The button into the land stays off until an answer allows it.
class NeutralSelectPopUpView : public PanelPopup {
public:
    static std::shared_ptr<NeutralSelectPopUpView> create(int serverId);

    void onBtnUseClick() const { NeutralLandManager::enterNeutralLand(m_serveId); }

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override { ui->m_desNode->setVisible(false); }

    std::shared_ptr<NeutraLandSelectPopUpView_ui> ui;

private:
    void refreshView(const Dictionary& land);
    void showPhase();
    void showYield(const Value& kind);
    void tick() const;
    // The two phases in which the land can be entered. Both the button and the wording of the
    // countdown depend on it.
    bool isOpen() const { return m_nowState == NeutralLandFight || m_nowState == NeutralLandCarry; }

    int m_serveId = 0;
    // Both groups keep their last value when an answer leaves them out. The button needs them to
    // be equal.
    int m_myGroupId = -1;
    int targetGroupId = -1;
    /// The end of the phase in seconds; below 0 while it isn't known.
    double m_countTime = -1;
    // Matches no phase until an answer brings a valid state.
    NeutralLandState m_nowState = static_cast<NeutralLandState>(-1);
};

namespace {

const ScreenRows screens{{"NeutralSelectPopUpView", creates<&NeutralSelectPopUpView::create>, {9001}}};

/// What a phase is called, and the one after it. A phase in which players are there needs no outlook.
struct PhaseTexts {
    const char* now;
    const char* next;
};
// Indexed by the state itself, so the rows must stand in the order of NeutralLandState, from
// NeutralLandInit to NeutralLandCarry. A new phase needs its row here, and the range check in
// refreshView must cover it.
constexpr PhaseTexts kPhases[] = {
    {"165187", "165150"}, {"165150", "165146"}, {"165146", nullptr}, {"165151", "165145"}, {"165145", nullptr}};

}  // namespace

std::shared_ptr<NeutralSelectPopUpView> NeutralSelectPopUpView::create(int serverId) {
    auto view = std::make_shared<NeutralSelectPopUpView>();
    if (!NeutraLandSelectPopUpView_ui::create(*view)) return nullptr;
    view->m_serveId = serverId;
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside);
    // The callback keeps no pointer to the view. It only posts the answer, and whichever view is
    // observing decides by the server id whether it is meant.
    request(view.get(), "neutral.info", {{"neutralServerId", serverId}},
            [](const Dictionary& land) { CCSafeNotificationCenter::postNotification(kNeutralSelectInfo, land); });
    return view;
}

void NeutralSelectPopUpView::onEnter() {
    scheduleInScene([this](float) { tick(); }, 1);
    CCSafeNotificationCenter::observe(this, kNeutralSelectInfo, [this](const Value& reply) {
        const Dictionary land = reply.dictionary();
        // The late answer about another land isn't shown here.
        if (land.dictionary("infoDic").integer("neutralServerId", m_serveId) == m_serveId) refreshView(land);
    });
}

// An answer may bring only some of the fields, and the name aside, a missing one leaves what is
// shown or stored as it was.
void NeutralSelectPopUpView::refreshView(const Dictionary& land) {
    ui->txt_neutralName->setString(getLang("165160", land.has("name") ? land.text("name") : getLang("165160")));
    if (land.has("owner")) ui->txt_neutralBelong->setString(getLang("165155", "#" + land.text("owner")));
    if (land.has("eneTime")) m_countTime = std::floor(secondsOf(land["eneTime"]));
    m_myGroupId = land.integer("myGroupId", m_myGroupId);
    targetGroupId = land.integer("targetGroupId", targetGroupId);
    // Off by default, so an answer without a valid state can't leave the way into the land open.
    ui->m_btnUse->setEnabled(false);
    const int state = land.integer("state", -1);
    // A state outside the known phases ends here, because showPhase would otherwise read past the
    // table.
    if (land.has("state") && (state < NeutralLandInit || state > NeutralLandCarry)) return;
    if (land.has("state")) {
        m_nowState = static_cast<NeutralLandState>(state);
        showPhase();
        ui->m_btnUse->setEnabled(isOpen());
        const PlayerInfo player = GlobalData::playerInfo();
        if (!player) return;
        // Even an open land can't be entered by a player who is away from home or whose group
        // isn't the one that this land is matched with.
        if (player.isAwayFromHome() || m_myGroupId != targetGroupId) ui->m_btnUse->setEnabled(false);
    }
    // Comes after the state has been stored, since showYield decides by it whether there is
    // anything to show.
    if (land.has("resType")) showYield(land["resType"]);
}

void NeutralSelectPopUpView::showPhase() {
    const PhaseTexts& phase = kPhases[m_nowState];
    // A phase with an outlook uses a text with two places, its own name and the next one's; the
    // others use a text with one.
    ui->txt_nowState->setString(phase.next ? getLang("165164", getLang(phase.now), getLang(phase.next))
                                           : getLang("165144", getLang(phase.now)));
}

/// A land at rest yields nothing that could be told.
void NeutralSelectPopUpView::showYield(const Value& kind) {
    ui->node_rewardPic->removeAllChildren();
    ui->pic_notFind->setVisible(m_nowState == NeutralLandInit);
    if (m_nowState == NeutralLandInit) return;
    for (const auto& [id, row] : getGroupByKey("sp_resources_type").records()) {
        // Rows of another type and rows without goods are passed over, as is an item without an
        // icon further down.
        if (row.integer("type", -1) != kind.integer() || row.text("goods").empty()) continue;
        const RewardEntry item(R_GOODS, row["goods"]);
        if (CCCommonUtilsForLua::getIcon(item.id).empty()) continue;
        const RewardLook look = itemLook(item);
        look.draw(*ui->node_rewardPic, {.picture = 70, .ground = 92});
        ui->m_desName->setString(look.name);
        ui->m_desLabel->setString(getLang(fieldOf(item.id, "description")));
    }
}

// Rewrites the countdown while time is left: an end at 5000 and a world time of 4400 give 600
// seconds. The unknown end of -1 makes the difference negative, so nothing is written before the
// server has told it.
void NeutralSelectPopUpView::tick() const {
    const double left = m_countTime - getWorldTime();
    if (left > 0) ui->txt_countdown->setString(isOpen() ? getLang("165183", format_time(left)) : format_time(left));
}

// The description of the yield shows only while the finger is down on its picture; lifting it or a
// cancelled touch hides it again. The base class gets the touch in either case.
bool NeutralSelectPopUpView::onTouchBegan(float x, float y) {
    ui->m_desNode->setVisible(m_nowState != NeutralLandInit && isTouchInside(ui->m_picBG2, x, y));
    return PanelPopup::onTouchBegan(x, y);
}

void NeutralSelectPopUpView::onTouchEnded(float, float) { ui->m_desNode->setVisible(false); }
