// How far the players' hunt has come toward the next world boss.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonsterPro_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/LuaActivityController.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/HudProgressBar.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/WorldBossController.h"
#include "host/WorldMapView.h"

// Takes the progress from activityValues() and shows it on the world map only. Entering the map
// asks for the time of the current boss, and the bar stays hidden until onBossTime gets the
// answer. A tap asks again, and that answer then leads to the boss or to its event.
class MonsterPro : public HudProgressBar {
public:
    static std::shared_ptr<MonsterPro> create();

    /// Leads to the boss on the map, or to its event.
    void onTouched() override;
    void onEnter() override;
    void onExit() override;

    std::shared_ptr<MonsterPro_ui> ui;

private:
    struct Boss {
        const char* activity;
        int type;
        /// The kind of hunt that calls it.
        int hunt;
    };
    static const std::array<Boss, 5> kBosses;
    /// The boss that the hunt calls now; nothing while none of its events runs.
    static const Boss* currentBoss();

    void refreshSelf() override;
    void onSceneChanged() override;
    bool checkBShowInWorld() const;
    bool getRequestBossInfo();
    void onBossTime(const Value& bossType);
    void endRequest();

    NodePtr clipNode;
    /// Type of the boss whose time was asked for; 0 while nothing is out. The bar is hidden until the answer.
    int requestedBoss_ = 0;
    // True while the request that is out came from a tap, so that its answer leads somewhere
    // instead of just redrawing the bar.
    bool isTouched = false;
};

namespace {

/// Kinds of the hunt's progress.
constexpr int kSnowMonsters = 1, kNpcBoss = 2;

bool isOnMap() { return SceneController::getCurrentSceneId() == SCENE_ID_WORLD; }

const ScreenRows screens{
    {"MonsterPro", creates<&MonsterPro::create>, {}, Shown::Node},
};

}  // namespace

std::shared_ptr<MonsterPro> MonsterPro::create() {
    constexpr int kSheets = 305;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto bar = std::make_shared<MonsterPro>();
    bar->setName("m_monsterProNode");
    bar->ui = CCBReaderLoad<MonsterPro_ui>(*bar);
    if (!bar->ui) return nullptr;
    bar->place(bar->ui->nodeccb, *bar->ui->m_mainNode);
    bar->clipNode = Node::create();
    bar->clipNode->setName("clipNode");
    bar->clipNode->setClipping(true);
    bar->ui->m_node->addChild(bar->clipNode);
    // The picture moves from m_node into the clipping node, so that narrowing the latter cuts the
    // bar off without squeezing it.
    bar->clipNode->addChild(bar->ui->m_node->takeChild(bar->ui->m_spr));
    // Comes last, as it uses both the layout and clipNode.
    bar->refreshSelf();
    return bar;
}

void MonsterPro::onEnter() {
    HudProgressBar::onEnter();
    CCSafeNotificationCenter::observe(this, kActivityProgress, [this] { refreshSelf(); });
    CCSafeNotificationCenter::observe(this, MSG_WORLD_BOSS_TIME_GET,
                                      [this](const Value& bossType) { onBossTime(bossType); });
}

// Forgets the request, so that a late answer is ignored and a bar that enters again isn't kept
// hidden by it.
void MonsterPro::onExit() { endRequest(); }

const std::array<MonsterPro::Boss, 5> MonsterPro::kBosses{{{"57170", 3, kSnowMonsters},
                                                           {"57183", 11, kSnowMonsters},
                                                           {"57184", 12, kSnowMonsters},
                                                           {"57185", 13, kSnowMonsters},
                                                           {"57128", 4, kNpcBoss}}};

// Takes the first row that fits the kind of hunt and whose event is open. With hunt 1, "57170"
// closed and "57183" open, that is the boss of type 11.
const MonsterPro::Boss* MonsterPro::currentBoss() {
    const auto boss = std::find_if(kBosses.begin(), kBosses.end(), [](const Boss& each) {
        return each.hunt == activityValues().actProType && ActivityController::isActivityOpen(each.activity);
    });
    return boss == kBosses.end() ? nullptr : &*boss;
}

void MonsterPro::refreshSelf() {
    // Hidden first: each return below means that there is nothing to show, and only the end of the
    // method makes the bar visible.
    setVisible(false);
    if (!activityValues().actValue) return;
    const int current = *activityValues().actValue, all = activityValues().actMaxValue,
              type = activityValues().actProType;
    // Also keeps the division below from getting a zero.
    if (all == 0 || type == 0) return;
    const Size full = ui->m_node->getContentSize();
    // 30 of 40 fills 0.75 of the width. The clamp keeps progress beyond the maximum from widening
    // the bar past its frame.
    const float share = std::clamp(static_cast<float>(current) / static_cast<float>(all), 0.0f, 1.0f);
    clipNode->setContentSize(full.width * share, full.height);
    if (type == kSnowMonsters || type == kNpcBoss) {
        ui->m_label->setString(getLang(type == kSnowMonsters ? "152321" : "151919") + " " + std::to_string(current) +
                               "/" + std::to_string(all));
    }
    // The fill and the text are up to date by now even if the bar stays hidden here.
    if (!isOnMap() || requestedBoss_ != 0 || !checkBShowInWorld()) return;
    if (thrones().isDespotServer() || CrossThroneManager::isEmpireServer()) return;
    setVisible(true);
    moveBesideMarches();
}

// A full bar stays only while the boss's state is above 0; before that, the unfinished hunt is
// reason enough. Without an open event there is no boss and so no bar.
bool MonsterPro::checkBShowInWorld() const {
    const Boss* boss = WorldBossController::exists() ? currentBoss() : nullptr;
    return boss && (activityValues().actValue < activityValues().actMaxValue ||
                    WorldBossController::getBossInfoByType(boss->type).state() > 0);
}

bool MonsterPro::getRequestBossInfo() {
    const Boss* boss = currentBoss();
    if (!boss || requestedBoss_ != 0) return false;
    // Set before the request starts, because onBossTime ignores answers while this is 0, and one
    // may come at once.
    requestedBoss_ = boss->type;
    ActivityController::startGetWorldBossTime(boss->type);
    return true;
}

void MonsterPro::endRequest() {
    requestedBoss_ = 0;
    isTouched = false;
}

void MonsterPro::onSceneChanged() {
    if (isOnMap()) {
        // The host may have refused the last one without a word.
        endRequest();
        // Ahead of refreshSelf, which sees the request and keeps the bar hidden until the answer.
        // If no event is open, nothing is asked.
        getRequestBossInfo();
    }
    refreshSelf();
}

void MonsterPro::onTouched() {
    // One tap at a time, and none while a popup is open.
    if (!isVisible() || isTouched || PopupViewController::getCurrViewCount() > 0) return;
    // Before it is sent: the answer may come at once.
    isTouched = true;
    // Nothing was sent, so no answer would clear the flag, and further taps would be ignored.
    if (!getRequestBossInfo()) isTouched = false;
}

void MonsterPro::onBossTime(const Value& bossType) {
    // Other code may cause this notification too; without a request of its own the bar doesn't
    // react.
    if (!bossType || requestedBoss_ == 0) return;
    const auto boss = std::find_if(kBosses.begin(), kBosses.end(),
                                   [type = bossType.integer()](const Boss& each) { return each.type == type; });
    if (boss == kBosses.end()) return;
    // The hunt may have turned to another kind meanwhile: the answer for the boss that was asked for ends the wait.
    const bool isCurrent = boss->hunt == activityValues().actProType;
    // Say type 3 was asked for and the hunt has since turned to kNpcBoss: an answer for 3 still
    // ends the wait, one for 4 does so as the current hunt's boss, and one for 11 is ignored.
    if (!isCurrent && boss->type != requestedBoss_) return;
    const WorldBossInfo info = WorldBossController::getBossInfoByType(boss->type);
    // Worked out before endRequest, which clears isTouched. A tap for a boss whose hunt is over
    // leads nowhere.
    const bool isForTap = isTouched && isCurrent;
    endRequest();
    // News hide the bar while a request is out.
    if (!isForTap || !isVisible()) refreshSelf();
    // A popup that opened while the answer was under way isn't disturbed by a jump or another
    // window.
    if (!isForTap || PopupViewController::getCurrViewCount() > 0) return;
    const WorldMapView map = WorldMapView::instance();
    // Only a boss with a state above 0 has a tile worth going to, and only the map can go there;
    // otherwise its event opens.
    if (info.state() > 0 && isOnMap() && map) {
        WorldController::setOpenTargetIndex(info.tileIndex());
        map.gotoTilePoint(WorldController::getPointByIndex(info.tileIndex()));
    } else {
        ActivityController::shouActUIById(boss->activity);
    }
}
