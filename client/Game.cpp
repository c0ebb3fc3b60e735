#include "client/Game.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <utility>

#include "CommonLib/ContentPackage.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/LuaTiles.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "CommonLib/pushBaseEvent.h"
#include "client/EventObjects.h"
#include "client/MainScreen.h"
#include "client/StoredPlace.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/FrameStats.h"
#include "game/Arena/ArenaController.h"
#include "game/guiCommon.h"
#include "game/loading/actMainPluaStatic.h"
#include "game/utility/LoginKeys.h"
#include "game/utility/WebShop.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonAccounts.h"
#include "host/CommonDevice.h"
#include "host/GameClock.h"
#include "host/GameRestart.h"
#include "host/HostObject.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"
#include "host/SceneController.h"
#include "host/ServerType.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

constexpr float kFrame = 1.0f / 64;

LocalHost& localHost() { return LocalHost::getInstance(); }

void fire(const char* event, const Value& data = {}) { localHost().fireEvent(event, data); }

/// The host hands over the places that the feature layer fills, and says which scene is shown.
void fillMainScreen() {
    fire("int_UIComponent_in_lua", withHostObjects("int_UIComponent_in_lua", {}));
    fire("push_ComponentEvent", withHostObjects("push_ComponentEvent", Dictionary{{"type", 1}}));
    fire("push_ComponentEvent", Dictionary{{"type", 2}, {"sceneId", SceneController::getCurrentSceneId()}});
}

/// Offers the downloaded packages by name, until one does what is asked.
template <class Use>
bool useFirstPackage(Use use) {
    std::error_code error;
    std::set<std::string> names;
    for (const auto& package : std::filesystem::directory_iterator(contentPackage::root(), error))
        names.insert(package.path().filename().string());
    return std::any_of(names.begin(), names.end(), use);
}

/// The one that a downloaded package brings, otherwise that of the player's civilization.
void addLoadingScreen(Node& parent) {
    const bool isThere =
        useFirstPackage([&](const std::string& package) { return createDynamicLoadingUi(&parent, package); });
    if (!isThere) createStaticLoadingUi(&parent, CCCommonUtilsForLua::RACETYPE());
}

}  // namespace

void findData() {
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    for (std::filesystem::path folder = program.parent_path(); folder != folder.parent_path();
         folder = folder.parent_path()) {
        if (!std::filesystem::is_directory(folder / "data" / "texts", error)) continue;
        files::setDataPath((folder / "data").string());
        return;
    }
}

Game& Game::getInstance() {
    static Game game;
    return game;
}

void Game::start(const Device& device, bool sampleData, const std::function<void()>& showLoading) {
    localHost().features = {onFireEvent,          onPushBaseEvent,     createLuaTile,
                            addLuaWorldUnderNode, getFavoriteTileName, callHostFunction};
    isRestarting_ = false;
    // The game begins in the account that was played last.
    localHost().start(sampleData, StoredValues::secrets().getString("game_uid"));
    Dictionary settings;
    if (device.tablet) settings.set("tablet", true);
    const std::string chosen = KeyValueStore::text("preferred-language");
    if (const std::string language = device.language.empty() ? chosen : device.language; !language.empty())
        settings.set("language", language);
    localHost().setDevice(settings);
    const NodePtr loading = showLoading ? Node::create() : nullptr;
    if (loading) {
        localHost().hintLayer()->addChild(loading);
        addLoadingScreen(*loading);
        settle();
        showLoading();
    }
    enterGame();
    if (!std::exchange(startedFeatures_, true)) {
        startFeatureLayer();
        // What is played without a window happens the same way each time.
        if (!showLoading) randomness::seed(randomness::seedFromTime(static_cast<std::int64_t>(getTimeStamp())));
    }
    // That package sees every event from now on.
    useFirstPackage(takeDynamicEventHook);
    if (sampleData) {
        if (const Dictionary place = placeAtStart(); place.size() > 0) arrive(place);
        logIn(localHost().server().login());
    }
    if (loading) loading->removeFromParent();
    frameStats::show(KeyValueStore::boolean("DISPLAYSTATS"));
    settle();
}

/// What the client does for the local game of each account.
void Game::enterGame() {
    if (localHost().hasSampleData()) {
        // The host's own screens of alliances to join are the feature layer's here.
        localHost().object("LuaController")->order("openJoinAllianceView", [] { openFull("JoinAllianceView"); });
        localHost().object("LuaController")->order("openWebShop", [] {
            openFull("IPhoneBuyView", {webShopVisitor()});
        });
        localHost().object("LuaController")->order("openArena", [] {
            // Who fights there is asked whether he goes home.
            if (HostRef::named("TroopsController").call<bool>("asksHome")) return;
            ArenaController::getInstance().startArenaInfo();
            ArenaController::openArenaView();
        });
        localHost().object("AllianceManager")->order("openAlliance", [](const Dictionary& screen) {
            openFull("CheckAllianceInfoView", {screen["AllianceInfo"]});
        });
        localHost().object("AllianceManager")->order("checkAlliance", [](const Value& alliance) {
            openFull("CheckAllianceInfoView", {alliance});
        });
        offerRestarts();
    }
    MainScreen::getInstance().build();
}

/// The host's side of a login: the player's data, then the main screen, then the word that all is there.
void Game::logIn(const Dictionary& login) {
    merge(login, localHost().object("GlobalData")->data.dictionary("serverLogin"));
    if (meet) meet(login);
    const HostRef events = HostRef::named("ActivityController");
    fire("init_preEnterGame_data");
    fire("init_data", login);
    fire("initConfigData", login.dictionary("dataConfig"));
    const Value packs = HostRef::named("LiBaoController").get("packs");
    fire("push_insertNewLibao", packs);
    fire("push_initLibao", packs);
    localHost().fireEvent("showLiBaoView", HostRef::named("LiBaoController").get("firstPaySign"), "setFirstPaySign");
    events.call("createActivities");
    localHost().fireEvent("onActivityPageController", events.get("activityPages"), "paraseActObj");
    fire("imperialScene_init", withHostObjects("imperialScene_init", {}));
    fillMainScreen();
    localHost().fireEvent("fireToolEvent", HostRef::named("ToolController").call("sellItems"), "retGetSellItems");
    localHost().server().greet();
    fire("data_init_end");
}

void Game::setDevice(const Dictionary& settings) {
    const Size before = Director::getInstance().getWinSize();
    localHost().setDevice(settings);
    if (Director::getInstance().getWinSize() == before) return;
    MainScreen::getInstance().build();
    if (localHost().hasSampleData()) fillMainScreen();
}

void Game::logInAgain() {
    // What the feature layer counts by itself is asked before it forgets.
    const Dictionary login = localHost().server().login();
    fire("purge_controller");
    logIn(login);
}

void Game::changeServer(const Dictionary& server) {
    localHost().closeAll();
    arrive(server);
    logInAgain();
    SceneController::gotoScene(server.integer("serverType") == SERVER_NORMAL ? SCENE_ID_MAIN : SCENE_ID_WORLD);
}

void Game::arrive(const Dictionary& server) {
    Dictionary known = localHost().object("GlobalData")->data;
    known.set("serverType", server["serverType"]);
    known.set("serverLogin", server["login"]);
    merge(known.dictionary("playerInfo"), server.dictionary("player"));
    HostRef::named("WorldController").call("changeLand", server.text("land"));
}

/// What ends the running game and logs in anew.
void Game::offerRestarts() {
    const auto offer = [](const char* object, const char* operation, auto restart) {
        localHost().object(object)->order(operation, std::move(restart));
    };
    offer("GameController", "crossServerHandler", [this](const Dictionary& server) {
        later([this, server] {
            localHost().object("GameController")->data.set("travels", true);
            changeServer(server);
        });
    });
    offer("GameController", "ResetGame", [this] {
        // A battlefield is entered and left so, too.
        const bool isAway = localHost().object("GlobalData")->data.integer("serverType") != SERVER_NORMAL ||
                            storedPlace().integer("serverType") != SERVER_NORMAL;
        localHost().object("GameController")->data.set("travels", isAway && storedAccount() == localHost().account());
        restartLater();
    });
    offer("GameController", "quitGame", [this] {
        if (quit) quit();
    });
    // The connection begins anew, or the game in another language: the player comes back to where he was.
    for (const char* reload : {"ResetData", "reloadGame"}) {
        offer("GameController", reload, [this] {
            later([this] {
                localHost().closeAll();
                HostRef::named("GameController").call("removeWaitInterface");
                logInAgain();
            });
        });
    }
    // A game account was chosen, by its id.
    const auto logInAs = [this](const std::string& account) {
        if (storeAccount(account)) restartLater();
    };
    offer("LogController", "beginConnect", logInAs);
    CCSafeNotificationCenter::registerScriptObserver(
        localHost().object("LogController").get(), [logInAs](const Value& account) { logInAs(account.text()); },
        MSG_SELECT_VANTOR_ACCOUNT);
    // The account has moved to another kingdom.
    offer("ActivityController", "changeServerByInfo", [this](const Dictionary& move) {
        const Dictionary server = move.dictionary("serverInfo");
        const std::string uid = GlobalData::playerInfo().uid();
        // Who is on his way to another account finds this one there later.
        if (isRestarting_ && KeyValueStore::text("game_uid") != uid) return;
        const bool isThere = storeLoginKeys(
            {.uid = uid, .ip = server.text("ip"), .port = server.integer("port"), .zone = server.text("zone")});
        if (isThere) restartLater();
    });
}

void Game::restartLater() {
    isRestarting_ = true;
    later([this] { restart(); });
}

/// Outside of the local game's timers, which rest in the account that is left.
void Game::later(std::function<void()> act) {
    constexpr float kDelay = 0.3F;
    Director::getInstance().getScene()->scheduleOnce(std::move(act), kDelay);
}

/// Logs in where the stored address leads.
void Game::restart() {
    isRestarting_ = false;
    if (const std::string account = storedAccount(); account != localHost().account()) turnTo(account);
    changeServer(storedPlace());
    GameRestart::clearShowBG();
}

void Game::turnTo(const std::string& account) {
    localHost().closeAll();
    // What the feature layer counts by itself is asked before it forgets.
    localHost().server().login();
    fire("purge_controller");
    localHost().turnTo(account);
    enterGame();
}

void Game::greet() {
    fire("newActivityShowEnterView");
    fire("activityShowEnterView");
}

void Game::wait(double seconds) {
    due_ += seconds;
    for (; due_ > 1e-6; due_ -= kFrame) nextFrame();
    Director::getInstance().render(canvas_);
}

void Game::nextFrame() { Director::getInstance().step(kFrame); }

void Game::settle() { frame(0); }

void Game::frame(float seconds) {
    Director::getInstance().step(seconds);
    Director::getInstance().render(canvas_);
}
