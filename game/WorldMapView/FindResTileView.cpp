// Searches the world map for resources or monsters of a level.
#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "FindResTileView_lua_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/WorldRequests.h"
#include "game/utility/CountChoice.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/GameVersion.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

// Lets the player choose a kind of tile and a level, then sends the search. create() settles kind_
// before initView(), since the level's upper limit depends on it. After that each change of kind
// goes through choose() to showKind(), which brings the frame, limit, level, text and button into
// line.
class FindResTileView : public PopupBaseView {
public:
    /// Without a kind of tile it starts with the one that was searched for last.
    static std::shared_ptr<FindResTileView> create(int index);

    void onAddClick() { level_.add(1); }
    void onReduceClick() { level_.add(-1); }
    void onFindBtnClick();
    void onFadedIn() { canClose_ = true; }
    // The screen closes at the end of the fade-out, not at the touch that starts it.
    void onFadedOut() { closeSelf(); }

    Node* getGuideNode(std::string_view key) override;
    void onEnter() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<FindResTileView_lua_ui> ui;

private:
    void initView();
    void showSearchesLeft();
    std::array<Node*, 6> slots() const;
    void choose(int kind);
    void showKind();
    int highestLevel() const;

    // Index into kKinds and slots(), so it must stay within 0 to 5.
    int kind_ = 0;
    // Worked out once in initView(); highestLevel() uses it for monsters in place of the table's
    // value.
    int monsterLevel_ = 0;
    CountChoice level_;
    float pressX_ = 0;
    // True from the end of the fade-in until a touch outside starts the fade-out, so that the
    // fade-out is started only once.
    bool canClose_ = false;
    bool canGuide_ = false;
};

namespace {

/// By the numbers that the server knows them by.
struct Kind {
    const char* text;
    // 0 for monsters, whose limit comes from monsterLevelCap().
    int highest;
    /// Field of the number of workers that it takes, or nothing.
    const char* workers;
};
constexpr int kMonster = 5;
// An entry's position is its kind number, which is also used for the slots, the stored keys and
// the search command. Reordering the entries would break all of these.
constexpr std::array<Kind, 6> kKinds = {{{"9401794", 8, nullptr},
                                         {"9401793", 8, nullptr},
                                         {"9401795", 8, "k1"},
                                         {"9401796", 8, "k2"},
                                         {"9401797", 7, nullptr},
                                         {"9401792", 0, nullptr}}};
constexpr char kKindKey[] = "FindResTile_Type";

// Each kind remembers its own level: kind 3 uses "FindResTile_3".
std::string levelKey(int kind) { return "FindResTile_" + std::to_string(kind); }

/// Workers that the kind still waits for; 0 when it can be searched for.
int workersNeeded(int kind) {
    const char* field = kKinds[kind].workers;
    if (!field) return 0;
    const int needed = Value(fieldOf("99042", field)).integer();
    // Gives the full number required, not the shortfall: if 4 are needed, a player with 3 gets 4
    // and a player with 4 gets 0.
    return needed > GlobalData::playerInfo().getWorkerTotalCount() ? needed : 0;
}

/// The monsters of a young server are weak.
int monsterLevelCap() {
    constexpr int kFirstRow = 9450, kLastRow = 9474, kHighest = 30;
    const double days = (getTimeStamp() - GlobalData::serverOpenTime()) / SEC_OF_DAY;
    // The first row whose "day" lies beyond the server's age decides, so the rows must be in
    // rising order of days. If two rows said 3 and 7, a server 5 days old would pass over the
    // first and take the level of the second. Rows without a readable day are skipped, and a
    // server older than all of them gets 30.
    for (int row = kFirstRow; row <= kLastRow; ++row) {
        double until = 0;
        if (!spellsNumber(fieldOf(row, "day"), until) || days >= until) continue;
        return Value(fieldOf(row, "level")).integer(kHighest);
    }
    return kHighest;
}

// Both are required: the feature is switched on and the player's VIP time has not run out.
bool isUnlimited() { return isFunOpenByKey("find_vip") && GlobalData::playerInfo().vipEndTime() > getWorldTime(); }

// Never below 0, even if the count has passed the maximum: 12 used of 10 gives 0.
int searchesLeft() { return std::max(0, WorldController::maxSearchCount() - WorldController::resSearchCount()); }

void tellGuide(const char* step) { CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, step); }

const ScreenRows screens{{"FindResTileView",
                          creates<&FindResTileView::create>,
                          {kMonster},
                          Shown::Dialog,
                          "onReduceClick: the lowest level; next player: the device remembers the last search"}};

}  // namespace

std::shared_ptr<FindResTileView> FindResTileView::create(int index) {
    auto view = std::make_shared<FindResTileView>();
    if (!FindResTileView_lua_ui::create(*view)) return nullptr;
    // Any index outside the table, such as -1, means that the caller names no kind.
    const bool isKnown = index >= 0 && index < static_cast<int>(kKinds.size());
    view->kind_ = isKnown ? index : KeyValueStore::integer(kKindKey, kMonster);
    // The stored number is checked as well, because it will index fixed arrays.
    if (view->kind_ < 0 || view->kind_ >= static_cast<int>(kKinds.size())) view->kind_ = kMonster;
    view->initView();
    return view;
}

void FindResTileView::initView() {
    constexpr float kIcon = 85, kFindIcon = 40;
    setModelLayerOpacity(0);
    // Must come before highestLevel() is called below, which would otherwise return 0 for
    // monsters.
    monsterLevel_ = monsterLevelCap();
    for (Sprite* icon : {ui->m_icon0, ui->m_icon1, ui->m_icon2, ui->m_icon3, ui->m_icon4, ui->m_icon5}) {
        CCCommonUtilsForLua::setSpriteMaxSize(icon, kIcon);
    }
    for (Sprite* lock : {ui->m_lock2, ui->m_lock3}) CCCommonUtilsForLua::setSpriteMaxSize(lock, kIcon);
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_findIcon, kFindIcon);
    // Kinds 2 and 3 are the ones with a workers field in kKinds, hence just two locks.
    ui->m_lock2->setVisible(workersNeeded(2) > 0);
    ui->m_lock3->setVisible(workersNeeded(3) > 0);
    level_.showsThousands = true;
    level_.start(*ui->m_levelSlider, *ui->m_levelEdit, 1, highestLevel(), CountChoice::Typed::Grouped);
    showSearchesLeft();
    // Clients of this version announced the search once.
    if (GameVersion::getVersionName() == "2.6.0") {
        KeyValueStore::set("FindResTileOpen", false);
    }
    tellGuide("FINDMONSTER_search");
}

void FindResTileView::showSearchesLeft() {
    ui->m_info2Label->setString(isUnlimited() ? getLang("113230") : getLang("113227", searchesLeft()));
}

void FindResTileView::onEnter() {
    constexpr float kGuideDelay = 0.75F;
    setTouchEnabled(true);
    showKind();
    // Touches outside are ignored until onFadedIn() allows closing.
    canClose_ = false;
    ui->mAnimationManager->runAnimationsForSequenceNamed("fadeIn");
    scheduleOnce([this] { canGuide_ = true; }, kGuideDelay);
}

int FindResTileView::highestLevel() const { return kind_ == kMonster ? monsterLevel_ : kKinds[kind_].highest; }

// In the order of kKinds: onTouchEnded() turns a position in this array straight into a kind.
std::array<Node*, 6> FindResTileView::slots() const {
    return {ui->m_slot0, ui->m_slot1, ui->m_slot2, ui->m_slot3, ui->m_slot4, ui->m_slot5};
}

void FindResTileView::showKind() {
    ui->m_rect->setPosition(slots()[kind_]->getParent()->getPosition());
    // The limit is changed before the level is chosen, so that the remembered level is set under
    // the new kind's limit and not the former one's.
    level_.setMost(highestLevel());
    ui->m_levelSlider->setRange(0, highestLevel());
    // A kind that has not been searched for yet starts at level 1.
    level_.choose(KeyValueStore::integer(levelKey(kind_), 1));
    ui->m_info3Label->setString("/" + std::to_string(highestLevel()));

    const int needed = workersNeeded(kind_);
    // A kind that lacks workers can still be selected, but it shows the number needed and its
    // search button is disabled.
    ui->m_info0Label->setString(needed > 0 ? getLang("710038", needed) : getLang(kKinds[kind_].text));
    ui->m_findBtn->setEnabled(needed == 0);
}

void FindResTileView::choose(int kind) {
    kind_ = kind;
    if (kind == kMonster) tellGuide("FINDMONSTER_select");
    showKind();
}

void FindResTileView::onFindBtnClick() {
    // Takes over what was typed in the level field before count() is used below.
    level_.readEntry();
    // Leaves before anything is stored or sent, and the screen stays open. The hint depends on
    // whether the VIP feature is switched on.
    if (!isUnlimited() && searchesLeft() == 0) {
        CCCommonUtilsForLua::flyHint(getLang(isFunOpenByKey("find_vip") ? "113228" : "113231"));
        return;
    }
    // Saved under the kind's own key, so showKind() offers this level the next time the kind is
    // chosen.
    KeyValueStore::set(levelKey(kind_), level_.count());
    // Lets create() start with this kind when it is given none.
    KeyValueStore::set(kKindKey, kind_);
    std::make_shared<ZKFindResTileCmd>(kind_, level_.count())->send();
    tellGuide("FINDMONSTER_confirm");
    closeSelf();
}

bool FindResTileView::onTouchBegan(float x, float) {
    pressX_ = x;
    // Every touch is claimed, so that one outside the panel also reaches onTouchEnded() and can
    // close the screen.
    return true;
}

void FindResTileView::onTouchEnded(float x, float y) {
    constexpr float kHeld = 20;
    if (isTouchInside(ui->m_touchNode, x, y)) {
        const auto all = slots();
        const auto slot = std::ranges::find_if(all, [&](const Node* each) { return isTouchInside(each, x, y); });
        // A sideways move of 20 or more counts as a drag: pressed at 100, a release at 115 chooses
        // the slot and one at 125 does not. Only the horizontal distance is measured.
        if (slot != all.end() && std::abs(x - pressX_) < kHeld) choose(static_cast<int>(slot - all.begin()));
    } else if (canClose_) {
        canClose_ = false;
        ui->mAnimationManager->runAnimationsForSequenceNamed("fadeOut");
    }
}

void FindResTileView::onCleanup() {
    constexpr int kSheets = 101;
    CCLoadSprite::doResourceByCommonIndex(kSheets, false);
}

/// The tutorial waits until the screen has come to rest.
Node* FindResTileView::getGuideNode(std::string_view key) {
    if (!canGuide_) return nullptr;
    // Slot 5 is the monsters' one, matching kMonster.
    if (key == "select") return ui->m_icon5;
    return key == "confirm" ? ui->m_findBtn : nullptr;
}
