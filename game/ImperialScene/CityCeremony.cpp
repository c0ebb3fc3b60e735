// The site of the left city while it is closed, and what the city shows when a part of it opens.
#include <numeric>

#include "CommonLib/Config.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Random.h"
#include "game/ImperialScene/ImperialFigures.h"
#include "game/ImperialScene/ImperialScene.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DynamicResourceController2.h"
#include "host/ImperialData.h"
#include "host/Notifications.h"
#include "host/SceneController.h"
#include "host/SoundController.h"

namespace {

/// Where the camera begins: over the gate to the new part.
constexpr Vec2 kGate{100, 1332.9f};
constexpr int kMoveToGate = 4;
constexpr int kMoveOn = 3;

// Tablets show the city at full scale, other devices at 0.6.
float ceremonyZoom() { return CCCommonUtilsForLua::isIosAndroidPad() ? 1 : 0.6f; }

/// A part of the crowd: its figures stand in cells of a grid, each somewhere around the middle of its own.
struct Block {
    // Handed to KaiChengNpc::create as its btype, which decides how the facings are spread.
    int rowType;
    // Must not exceed columns * rows, since each figure takes a cell of its own. The first block
    // puts 24 figures into 92 cells.
    int figures;
    int columns;
    int rows;
    float cell;
    // The upper left corner of the grid: columns run to the right, rows run down.
    Vec2 corner;
    // The farthest shift from the middle of a cell on each axis. It stays below half a cell (14 of
    // 15, 9 of 10), so figures keep to their own cells.
    int spread;
};
constexpr Block kBlocks[] = {
    {1, 24, 23, 4, 30, {-191, 922}, 14},
    {0, 9, 7, 4, 20, {15, 1259}, 9},
};

void XiPai(std::vector<int>& list) {
    for (int& each : list) std::swap(each, list[randomBelow(static_cast<int>(list.size()))]);
}

void addBlock(Node& crowd, const Block& block) {
    std::vector<int> cells(static_cast<std::size_t>(block.columns * block.rows));
    std::iota(cells.begin(), cells.end(), 0);
    XiPai(cells);
    const auto offset = [&] { return static_cast<float>(randomBelow(2 * block.spread + 1) - block.spread); };
    for (int i = 0; i < block.figures; ++i) {
        const int cell = cells[i];
        const auto column = static_cast<float>(cell % block.columns), row = static_cast<float>(cell / block.columns);
        auto npc = KaiChengNpc::create(block.rowType);
        npc->setPosition(block.corner.x + block.cell * (column + 0.5f) + offset(),
                         block.corner.y - block.cell * (row + 0.5f) + offset());
        // The depth comes from the final height, shift included, so figures overlap according to
        // where they really stand.
        const int order = depthAt(npc->getPositionY());
        crowd.addChild(std::move(npc), order);
    }
}

}  // namespace

// Without "hero_building" this is the full ceremony. With it, the camera only visits the gate and
// moves on, with no crowd or firework.
void ImperialScene::onGetOpenLeftSceneMsg() {
    if (!isFunOpenByKey("hero_building")) return startCeremony();
    configHFViewPort();
    scene_.onMoveToPos(kGate.x, kGate.y, kMoveToGate, ceremonyZoom());
    performWithDelay(
        this,
        [this] {
            scene_.onMoveToPos(-1400, 2000, kMoveOn, ceremonyZoom());
            SoundController::playEffects("city_train");
        },
        kMoveToGate);
    addTouchMask();
}

void ImperialScene::onGetOpenHeroSceneMsg() { startCeremony(); }

void ImperialScene::startCeremony() {
    configHFViewPort();
    scene_.onMoveToPos(kGate.x, kGate.y, kMoveToGate, ceremonyZoom());
    const auto march = [this] {
        // Rebuilding the node also clears the crowns, which hang on it.
        fixBuildFenChengCartoon();
        scene_.onMoveToPos(-400, 1000, kMoveOn, ceremonyZoom());
        CCSafeNotificationCenter::postNotification(MSG_SQERSOLDIER_ANIMATION, 100);
        SoundController::playEffects("city_train");
    };
    const auto firework = [] {
        CCSafeNotificationCenter::postNotification(MSG_SHOW_FIREWORK, Dictionary{{"itemId", 200680}});
    };
    // Crowns and crowd come at 4 seconds, the march at 4.5, the firework at 7.5, and the crowd
    // leaves at 12.5.
    runAction(actions::sequence({
        actions::delay(kMoveToGate),
        actions::call([this] { dropCrowns(); }),
        actions::delay(0.5f),
        actions::call(march),
        actions::delay(3),
        actions::call(firework),
        actions::delay(5),
        actions::call([this] { removeKaiChengNpc(); }),
    }));
    addTouchMask();
}

void ImperialScene::dropCrowns() {
    constexpr int kCrowns = 7;
    // Has to run before the crowns are added, because it removes all children of the node that
    // they are put on.
    fixBuildFenChengCartoon();
    for (int i = 1; i <= kCrowns; ++i) {
        const NodePtr crown = ::addParticle(*fenChengCartoonNode_, "CrownDown_" + std::to_string(i));
        if (!crown) continue;
        crown->setPosition(-25.1f, kGate.y);
        crown->setScale(2);
    }
    addKaiChengNpc();
}

void ImperialScene::fixBuildFenChengCartoon() {
    struct Part {
        const char* dataFile;
        const char* animation;
    };
    constexpr Part kParts[] = {
        {"zhu_cheng_1.json", "animation"}, {"zhucheng2.json", "gaoji"}, {"zhucheng.json", "gaoji"}};

    // Emptied before the conditions are tested, so old skeletons also vanish when none may be
    // shown now.
    fenChengCartoonNode_->removeAllChildren();
    if (RACE_TYPE_ != 0 || !cityParts().isShowBuildFenCheng() ||
        !DynamicResourceController2::checkDynamicResource("fenCheng")) {
        return;
    }
    for (const Part& part : kParts) {
        const NodePtr skeleton = createDownloadedSkeleton(part.dataFile, "fenCheng.atlas", part.animation);
        if (!skeleton) continue;
        skeleton->setPosition(-120, 1190);
        fenChengCartoonNode_->addChild(skeleton);
    }
}

void ImperialScene::addKaiChengNpc() {
    constexpr int kOrder = 1000;
    // A crowd still standing is taken away first; otherwise the member would lose track of it and
    // it would stay in the city.
    removeKaiChengNpc();
    CCLoadSprite::loadDynamicResourceByName("Npc_Citizen_face");
    kaichengnode_ = Node::create();
    addToCity(kaichengnode_, kOrder);
    for (const Block& block : kBlocks) addBlock(*kaichengnode_, block);
}

// Does nothing when there is no crowd, so it can run both before a new one and at the end of the
// ceremony.
void ImperialScene::removeKaiChengNpc() {
    if (kaichengnode_) kaichengnode_->removeFromParent();
    kaichengnode_.reset();
}

// Covers the layer for 11 seconds and answers true to each touch that begins on it. Both camera
// trips end within that time, after 7 or 7.5 seconds. Without a layer no mask is made.
void ImperialScene::addTouchMask() {
    constexpr int kLevel = 8;
    constexpr float kSeconds = 11;
    const NodePtr layer = SceneController::getCurrentLayerByLevel(kLevel);
    if (!layer) return;
    auto mask = TouchLayer::create(layer->getContentSize());
    mask->began = [](Vec2) { return true; };
    // The timer gets a plain pointer, taken before the mask is moved into the layer, and so holds
    // no share in the mask's ownership.
    mask->scheduleOnce([mask = mask.get()] { mask->removeFromParent(); }, kSeconds);
    layer->addChild(std::move(mask));
}
