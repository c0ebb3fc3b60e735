/*
 * Fills the city's touch layer with effects, figures and the gold box entry, and keeps the view's
 * bounds in step with what is open. initInLua builds one city per layer and replaces the earlier
 * one; onEnter then starts the listeners and the checks that run each second, and a frame later
 * onEnterTransitionFinish asks for rewards and adds the recall figure. Things placed in the city
 * are children of the layer and not of this node, so added_ remembers them for clearCity. Later
 * notifications repeat single steps, which are therefore written to be run again.
 */
#include "game/ImperialScene/ImperialScene.h"

#include "CommonLib/Config.h"
#include "CommonLib/Screens.h"
#include "game/ImperialScene/ImperialFigures.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "game/ImperialScene/ImperialNpc.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "game/ImperialScene/ImperialSceneUsedClass.h"
#include "game/civilization/CivilizationController.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/recall/RecallController.h"
#include "game/recall/RecallNotifications.h"
#include "game/utility/Skeletons.h"
#include "host/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DynamicResourceController2.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/ImperialData.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"

namespace {

// Lets placeGoldBox find the entry that an earlier call put on the layer.
constexpr int kGoldBoxTag = 57153;
/// In front of every building.
constexpr int kParticleOrder = 2000;
// In front of the particles too.
constexpr int kConstructionOrder = 2030;

// Weak, so that the layer alone decides how long the city lives.
std::weak_ptr<ImperialScene>& current() {
    static std::weak_ptr<ImperialScene> scene;
    return scene;
}

bool isPresent(std::string_view pack) { return DynamicResourceController2::checkDynamicResource(pack); }

bool isGoldBoxDue() {
    if (DragonWorldCupManager::isDragonGlobalServer()) return false;
    const double end = host::ActivityController::goldBoxEndTime(), grace = goldBoxRewardSendTime();
    // The entry outlasts the event by the grace time: with an end of 1000 and a grace of 5 it is
    // due until just before 1300. No end, or a negative grace, means no entry.
    return end > 0 && grace >= 0 && getWorldTime() < end + 60 * grace;
}

}  // namespace

// Null when the host has no scene, even if a city node is still alive, so callers must check.
std::shared_ptr<ImperialScene> ImperialScene::getInstance() {
    return host::ImperialScene::getInstance() ? current().lock() : nullptr;
}

void ImperialScene::initInLua(const host::ImperialScene& scene) {
    const NodePtr layer = scene.getTouchLayer();
    if (!layer) return;
    // Done before current() changes; otherwise the earlier city could no longer be reached and its
    // nodes would stay on the layer.
    if (const auto earlier = current().lock()) earlier->clearCity();

    auto city = std::make_shared<ImperialScene>();
    current() = city;
    city->scene_ = scene;
    city->touchLayer_ = layer;
    city->fenChengCartoonNode_ = Node::create();
    city->addToCity(city->fenChengCartoonNode_, kConstructionOrder);
    // The steps below choose by race, and addToCity needs touchLayer_, so both are set first.
    city->RACE_TYPE_ = CCCommonUtilsForLua::RACETYPE();
    city->addParticles();
    city->addSkeletons();
    city->configHFViewPort();
    // Comes last because onEnter relies on all that is set above. From here on the layer is the
    // owner.
    layer->addChild(city);
}

void ImperialScene::addToCity(const NodePtr& node, int zOrder) {
    const NodePtr layer = touchLayer_.lock();
    // A node that could not be created is dropped here without a word.
    if (!layer || !node) return;
    layer->addChild(node, zOrder);
    // Forgets nodes that are gone, so that repeated additions such as the gold box do not pile up.
    std::erase_if(added_, [](const auto& known) { return known.expired(); });
    added_.push_back(node);
}

void ImperialScene::clearCity() {
    // Keeps this object alive: removeFromParent may give up the last other reference while the
    // loop still reads added_.
    const NodePtr self = ref<Node>(this);
    removeFromParent();
    for (const auto& known : added_) {
        if (const NodePtr node = known.lock(); node && node->getParent()) node->removeFromParent();
    }
}

void ImperialScene::onEnter() {
    checkNewCreateUpBuild();
    scheduleInScene([this](float) { checkNewCreateUpBuild(); }, 1);
    if (RACE_TYPE_ == 0) checkAndCreateNpc();
    placeGoldBox();
    registerNotificationListener();
    // The scene has come in by the next frame.
    const int arrival = scheduleOnce([this] { onEnterTransitionFinish(); }, 0);
    // The delayed call holds a plain pointer, so it must not outlive the city's stay in the scene.
    atExit([this, arrival] { unschedule(arrival); });
}

void ImperialScene::registerNotificationListener() {
    CCSafeNotificationCenter::observe(this, kChestOpened,
                                      [this](const Value& index) { onGetRmvBaoxiang(index.integer()); });
    CCSafeNotificationCenter::observe(this, kChestsChanged, [this] { refreshAllBaoxiang(); });
    CCSafeNotificationCenter::observe(this, kViewportReady, [this] { configHFViewPort(); });
    CCSafeNotificationCenter::observe(this, MSG_UPDATE_CREATE_BUILDING, [](const Value& building) {
        // Only the main building matters here, as its level may open the left part.
        if (building.integer() != FUN_BUILD_MAIN_CITY_ID) return;
        cityParts().checkAndOpenLeftScene();
    });
    CCSafeNotificationCenter::observe(this, kLeftSceneOpened, [this] { onGetOpenLeftSceneMsg(); });
    CCSafeNotificationCenter::observe(this, kHeroSceneOpened, [this] { onGetOpenHeroSceneMsg(); });
    CCSafeNotificationCenter::observe(this, kLoginDataReady, [this] { onGetDataInitEnd(); });
    CCSafeNotificationCenter::observe(this, kRecallLeft, [this] { showRecallNpc(); });
}

void ImperialScene::showRecallNpc() const {
    constexpr int kPace = 1;
    constexpr float kZoom = 2;
    // Does nothing until triggerActivity has placed the figure.
    if (const Node* npc = getRecallNpc()) scene_.onMoveToPos(npc->getPositionX(), npc->getPositionY(), kPace, kZoom);
}

void ImperialScene::onEnterTransitionFinish() {
    cityParts().setBranchOpenType();
    askForRewards();
    FunBuildController::setIsFirst(true);
    fixBuildFenChengCartoon();
    triggerActivity();
}

// Repeats the steps whose outcome depends on the login data, for the case that these come after
// the scene was entered.
void ImperialScene::onGetDataInitEnd() {
    askForRewards();
    configHFViewPort();
    placeGoldBox();
}

void ImperialScene::askForRewards() const {
    if (cityParts().isLeftSceneOpened()) {
        citizens().getNpcRwd();
    } else {
        cityParts().checkAndOpenLeftScene();
    }
}

void ImperialScene::configHFViewPort() const {
    const CityViewport viewport = scene_.getHFViewport();
    // Without a viewport nothing is set; kViewportReady calls this again later.
    if (!viewport) return;
    using City = ImperialData;
    const bool showsHeroMap =
        FunBuildController::getMainCityLv() >= cityParts().heroSceneOpenMinLevel() && isFunOpenByKey("hero_building");
    // How far to the left, and whether up to the right edge: the first view of the main city ends before it.
    float left = 1200, right = City::RightSceneWidth;
    // The widest claim wins: an open left part comes before the hero map, and that before the
    // first view of a race. Only the last case, with neither open and no race 1 or 2, shortens the
    // right side.
    if (cityParts().isLeftSceneOpened()) {
        left = City::LeftSceneWidth;
    } else if (showsHeroMap) {
        left = RACE_TYPE_ == 1   ? City::Race1HeroSceneWidth
               : RACE_TYPE_ == 2 ? City::Race2HeroSceneWidth
                                 : City::HeroSceneWidth;
    } else if (RACE_TYPE_ == 1 || RACE_TYPE_ == 2) {
        left = RACE_TYPE_ == 1 ? City::Race1SceneInitWidth : City::Race2SceneInitWidth;
    } else {
        right -= 300;
    }
    // The rectangle is a corner with a size: with left at 1200 it starts at -1200, and its width
    // adds left and right so that it still ends at right.
    viewport.setWorldBound(
        {-left, -City::BottomSceneHeight, left + right, City::TopSceneHeight + City::BottomSceneHeight});
}

Node* ImperialScene::getRecallNpc() const { return recallNpc_.lock().get(); }

void ImperialScene::addParticles() {
    if (RACE_TYPE_ == 0) {
        for (const char* name : {"InstituteBuilding_0", "InstituteBuilding_1", "InstituteBuilding_2"}) {
            addParticle(name, {-1840, 1028});
        }
        for (const char* name : {"InstituteBuilding_3", "InstituteBuilding_4"}) addParticle(name, {-1859.3f, 700.2f});
    }
    if (!isFunOpenByKey("civilization") || CivilizationController::getCivilizationType() <= 0 ||
        FunBuildController::checkSpeBuildLock(SPE_BUILD_PRESTIGE)) {
        return;
    }
    constexpr float kAboveRoof = 30;
    // The effect sits above the roof, so it rises with the building: for race 1 and a height of
    // 100 it stands at 1234, 1311.
    const Vec2 tower = RACE_TYPE_ == 1 ? Vec2{1234, 1181} : RACE_TYPE_ == 2 ? Vec2{1498, 1018} : Vec2{1217, 1239};
    const auto height = static_cast<float>(civilizations().getPrestigeBuildingHeight());
    for (const char* name : {"ShengWangTa_1", "ShengWangTa_2", "ShengWangTa_3", "ShengWangTa_4"}) {
        addParticle(name, tower + Vec2{0, height + kAboveRoof});
    }
}

void ImperialScene::addParticle(std::string_view name, Vec2 position) {
    const auto particle = std::dynamic_pointer_cast<Particle>(ParticleController::createParticle(name));
    // The cast also gives null when no particle was made, and the effect is then left out.
    if (!particle) return;
    particle->setPosition(position);
    getParticleBatchLayerByZorder(kParticleOrder)->addParticle(particle);
}

std::shared_ptr<ParticelBatchLayer> ImperialScene::getParticleBatchLayerByZorder(int zOrder) {
    // A reference, so that a new layer is stored in the map. Particles of one order share a layer,
    // which is made on first use.
    auto& layer = parBatchLayers_[zOrder];
    if (!layer) {
        layer = ParticelBatchLayer::create();
        addToCity(layer, zOrder);
    }
    return layer;
}

void ImperialScene::addSkeletons() {
    constexpr int kOrder = 1232;
    // The art has to be downloaded, and the place fits race 0 only.
    if (RACE_TYPE_ != 0 || !isPresent("HighTech_face")) return;
    const NodePtr observatory =
        createDownloadedSkeleton("HighTech_guanxingyi.json", "sk_HighTech_guanxingyi.atlas", "animation");
    if (!observatory) return;
    observatory->setPosition(-1815, 930);
    addToCity(observatory, kOrder);
}

// Loads the pictures of each kind that has been downloaded, but places a figure only for the head
// pack.
void ImperialScene::checkAndCreateNpc() {
    for (const char* pack : {"Npc_Worker_face", "Npc_Citizen_face", "Npc_Head_face"}) {
        if (isPresent(pack)) CCLoadSprite::loadDynamicResourceByName(pack);
    }
    if (!isPresent("Npc_Head_face")) return;
    const auto figure = TmpHeadNpc::create();
    addToCity(figure, figure->getZOrder());
}

void ImperialScene::triggerActivity() {
    constexpr std::string_view kArt = "Npc_Citizen_face";
    if (!recall().isRecallOpen() || !isPresent(kArt)) return;
    // Loaded here as well, since checkAndCreateNpc runs for race 0 only. It must precede create,
    // which chooses the first pictures at once.
    CCLoadSprite::loadDynamicResourceByName(kArt);
    const auto npc = ImperialNpcBase::create<RecallNpc>();
    addToCity(npc, npc->getZOrder());
    // The layer owns the figure; this reference only lets showRecallNpc find it.
    recallNpc_ = npc;
}

// Removes before it creates, so that repeated calls leave one entry at most, and none once the
// time is over.
void ImperialScene::placeGoldBox() {
    if (const NodePtr layer = touchLayer_.lock()) layer->removeChildByTag(kGoldBoxTag);
    createGoldBoxNpc();
}

void ImperialScene::createGoldBoxNpc() {
    if (!isGoldBoxDue()) return;
    const NodePtr entry = Screens::getInstance().create("ActivityGoldBox");
    if (!entry) return;
    addToCity(entry, entry->getZOrder());
    entry->setTag(kGoldBoxTag);
}
