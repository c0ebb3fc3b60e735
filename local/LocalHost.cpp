/*
 * Runs a host in memory: it builds the window and the game of an account, fills the host objects
 * from the data folder, and passes events and questions to the feature layer through the callbacks
 * in `features`. `start` prepares what all accounts share, and `begin` builds one game on top of
 * it. `turnTo` parks a game by swapping its objects with the `Host` registry, and `stop` takes
 * everything down. Most methods reach the current game through `game_`, so they need a running
 * host. The setters for a session write into the same objects that features read.
 */
#include "local/LocalHost.h"

#include <array>
#include <vector>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Mirror.h"
#include "host/Captions.h"
#include "host/FlyingHint.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/Journal.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Notifications.h"
#include "local/PopupStack.h"
#include "local/Queues.h"
#include "local/Tables.h"
#include "local/game/NeutralLand.h"

namespace {

/// World time of the first frame, the same in every run: 2027-01-01, 00:00.
constexpr double kFirstWorldTime = 1798761600;

// `setDevice` picks one of the two. `hint` tells them apart by width: 640 is below its limit of
// 1000, 1536 above.
constexpr Size kPhone{640, 1136};
constexpr Size kTablet{1536, 2048};

/// Objects that the feature layer may ask for and that are all data.
constexpr std::array kPlainObjects = {
    "AllianceDailyController", "AllianceManager", "AppLibHelper",          "CLuckdayController",
    "ChatController",          "FBUtiliesInLua",  "GuideController",       "LogController",
    "PayController",           "ShakeController", "ThreeDTouchController", "UIComponent",
};

// A static inside a function, because `LocalPart` constants in other files register while the
// program starts, in no fixed order between files. The list is made at the first call, whoever
// comes first.
std::vector<std::function<void(LocalHost&)>>& parts() {
    static std::vector<std::function<void(LocalHost&)>> registered;
    return registered;
}

/// While the screens are mirrored, what lies on it and over it is drawn the right way round, or not. Otherwise what a screen
/// mirrors by itself (a second arrow, the hero on the other side) stays so.
class ReadableLayer : public Layer {
public:
    explicit ReadableLayer(bool readable) : readable_(readable) {}

protected:
    // Draws nothing itself. A negative scale is how `setDevice` mirrors a layer; a layer made with
    // `false` passes on false whatever its scale.
    void draw(Canvas&, const Paint&) override { mirror::turnBack(readable_ && getScaleX() < 0); }

private:
    bool readable_;
};

}  // namespace

// The function is kept and not run here: `begin` calls it for every new game, so it has to make
// fresh objects each time, or two accounts would share one.
LocalPart::LocalPart(std::function<void(LocalHost& host)> add) { parts().push_back(std::move(add)); }

LocalHost& LocalHost::getInstance() {
    // Never destroyed: screens held by other statics may still reach it at the end of the program.
    static LocalHost& host = *new LocalHost;
    return host;
}

// Defined here and not in the header, which only declares the types of the parts: a `unique_ptr`
// needs the whole type to delete it.
LocalGame::LocalGame() = default;
LocalGame::~LocalGame() = default;

LocalHost::LocalHost() : clockOffset_(kFirstWorldTime) {}
LocalHost::~LocalHost() = default;

void LocalHost::start(bool sampleData, const std::string& account) {
    stop();
    manner = {};
    sampleData_ = sampleData;
    // With the director at 40 seconds the offset is 1798761560, so that offset and clock add up to
    // the fixed first time again.
    clockOffset_ = kFirstWorldTime - Director::getInstance().now();
    texts_ = std::make_unique<Texts>(sampleData);
    configuration_ = std::make_unique<Configuration>(sampleData, kFirstWorldTime);
    const NodePtr place = Node::create();
    // What is due at the end of a step is written once a frame at the latest.
    place->schedule([this](float) {
        // `game_` is read anew in each frame, so after `turnTo` this runs the timers of the
        // account now played, and those of the one left wait.
        game_->timers.run();
        Journal::getInstance().flush();
    });
    // Has to come before `begin`, since `buildWindow` hangs the window into the scene that is
    // running.
    Director::getInstance().runScene(place);
    begin(account);
}

// Expects an empty `Host` registry: `start` gets it from `stop`, `turnTo` by swapping the old
// objects out.
void LocalHost::begin(const std::string& account) {
    const Dictionary data = readFolder(files::dataPath() + "/host", kFirstWorldTime);
    const Dictionary accounts = data.dictionary("GameController").dictionary("accounts");
    const std::string first = sampleData_ ? data.dictionary("GlobalData").dictionary("playerInfo").text("uid") : "";
    // An account that the data does not list falls back to the first one. Without sample data the
    // id is empty.
    account_ = sampleData_ && accounts.has(account) ? account : first;
    // The sample data is what the player's first account has.
    const Dictionary younger =
        account_ == first ? Dictionary() : data.dictionary("GameController").dictionary("younger");

    // Set before all that follows, because `buildWindow` and the accessors such as `player()` go
    // through `game_`.
    game_ = (games_[account_] = std::make_unique<LocalGame>()).get();
    buildWindow();
    game_->server = std::make_unique<GameServer>();
    game_->deeds = std::make_unique<Deeds>();
    game_->effects = std::make_unique<Effects>();
    game_->player = std::make_unique<Player>(*this);
    game_->queues = std::make_unique<Queues>(*this);
    game_->neutralLand = std::make_unique<NeutralLand>(*this);
    if (sampleData_) game_->server->load(kFirstWorldTime, younger);

    game_->popups = std::make_shared<PopupStack>(*game_->popupLayer);
    game_->popups->fadesIn = animated_;
    // Holds on to its own game instead of reading `game_`, so a stack changes the layers of its
    // own account even when another is played. A popup that shows the scene still hides the HUD.
    game_->popups->covered = [game = game_](bool covered, bool showsScene) {
        game->scene->setVisible(!covered || showsScene);
        game->hud->setVisible(!covered);
    };
    game_->notifications = std::make_shared<Notifications>();
    game_->dialogs = std::make_unique<Dialogs>(game_->popups);
    add(game_->popups);
    add(game_->notifications);
    add(std::make_shared<PopupOperations>(game_->popups));
    game_->dialogs->registerObjects();
    for (const char* name : kPlainObjects) add(std::make_shared<LocalObject>(name));
    // Parts come after the plain objects: where a name is already taken, `add` lets the newcomer
    // take over from the earlier object and replace it.
    for (const auto& add : parts()) add(*this);

    // Loaded once all objects are registered, so that the records reach those with behaviour. A
    // record whose name nobody registered gets a plain object from `object`.
    for (const auto& [name, file] : data.records()) object(name)->load(file, sampleData_);
    // The first game's record is kept for all accounts; each later game drops the one it has just
    // loaded in favour of it.
    if (games_.size() == 1) accountsData_ = object("GameController")->data;
    object("GameController")->data = accountsData_;
    if (account_ == first) return;
    // Another account starts from the sample data, then gets the general changes, and its own
    // player fields last, so that these win.
    for (const auto& [name, changes] : younger.dictionary("host").records()) change(object(name)->data, changes);
    merge(player().record(), accountsData_.dictionary("accounts").dictionary(account_).dictionary("player"));
}

// While a game is played its `objects` is empty, as they are in the registry. The first swap
// therefore parks the old game's objects and leaves the registry empty. A known account swaps its
// own in; a new one fills the registry through `begin`.
void LocalHost::turnTo(const std::string& account) {
    Node& place = *Director::getInstance().getScene();
    place.takeChild(game_->window.get());
    std::swap(game_->objects, Host::getInstance());
    if (const auto* known = findIn(games_, account)) {
        account_ = account;
        game_ = known->get();
        std::swap(game_->objects, Host::getInstance());
        place.addChild(game_->window);
    } else {
        begin(account);
    }
    // Each account has its own `CCCommonUtilsForLua` and layers, so the device is told again. It
    // is a copy because `setDevice` merges its argument into `device_`, which would otherwise be
    // merged with itself.
    setDevice(device_.copy());
}

// The order matters: popups close and put-off lines are written while the game still exists, then
// the scene and its removed nodes go, and only then the objects and games that they may reach. A
// second call does nothing.
void LocalHost::stop() {
    if (!isRunning()) return;
    closeAll();
    Journal::getInstance().flush();
    Director::getInstance().runScene(nullptr);
    Director::getInstance().releaseRemoved();
    Host::getInstance().clear();
    games_.clear();
    game_ = nullptr;
    device_ = {};
    animated_ = false;
    configuration_.reset();
    texts_.reset();
    unknown_.clear();
}

void LocalHost::buildWindow() {
    const NodePtr window = Layer::create();
    // The window owns the layers; the pointers in the game are only for reaching them and last as
    // long as it does. The order of the calls is the order from back to front.
    const auto add = [&](Node*& layer, NodePtr node) {
        layer = node.get();
        window->addChild(std::move(node));
    };
    add(game_->scene, Layer::create());
    add(game_->hud, std::make_shared<ReadableLayer>(true));
    add(game_->popupLayer, std::make_shared<ReadableLayer>(true));
    add(game_->hints, std::make_shared<ReadableLayer>(false));
    game_->window = window;
    Director::getInstance().getScene()->addChild(window);
}

void LocalHost::add(std::shared_ptr<LocalObject> object) {
    // Copied first, because `object` is moved away in the call that also needs its name.
    const std::string name = object->name();
    if (auto standIn = std::dynamic_pointer_cast<LocalObject>(Host::getInstance().get(name))) {
        object->takeOver(std::move(standIn));
    }
    Host::getInstance().add(name, std::move(object));
}

std::shared_ptr<LocalObject> LocalHost::object(std::string_view name) {
    if (auto known = std::dynamic_pointer_cast<LocalObject>(Host::getInstance().get(name))) return known;
    auto made = std::make_shared<LocalObject>(std::string(name));
    add(made);
    return made;
}

void LocalHost::fireEvent(std::string_view event, const Value& data, std::string_view key) {
    if (features.onFireEvent) features.onFireEvent(event, data, key);
    // Some events hand back a popup for the host to show.
    const auto view = data.dictionary()["view"].as<PopupBaseView>();
    if (view && !view->getParent() && game_) game_->popups->show(view, true);
}

Value LocalHost::ask(std::string_view function, const Values& arguments) const {
    return features.call ? features.call(function, arguments) : Value();
}

double LocalHost::effectOfFeatures(int effect) const {
    double sum = game_->effects->of(effect);
    for (const char* part : {"getInLuaEffectValueByNum", "getDragonEffectById", "getNeutralLandEffect"})
        sum += ask(part, {effect}).number();
    // Heroes in office give theirs to the whole city; guards only to their building.
    // Some of their gifts have numbers of their own.
    constexpr std::pair<int, int> kOfHeroes[] = {{3005, 3}, {64, 4}, {53, 5}, {68, 9113}, {3057, 9120}};
    // Effect 64, for example, adds the heroes' number 4 here and their number 64 in the last line.
    // An effect that is not in the table is asked only under its own number.
    for (const auto& [number, ofHeroes] : kOfHeroes) {
        if (number == effect) sum += ask("getHeroEffectValue", {ofHeroes, ""}).number();
    }
    return sum + ask("getHeroEffectValue", {effect, ""}).number();
}

void LocalHost::push(std::string_view name, const Value& data) {
    if (features.onPushBaseEvent) features.onPushBaseEvent(name, data);
}

void LocalHost::reply(std::string_view command, const Value& params) {
    Dictionary reply{{"cmd", command}};
    if (params) reply.set("params", params);
    fireEvent("lua_cmd_back", reply);
}

void LocalHost::postNotification(Notification name, const Value& object) {
    // Posting twice lets a test see whether a feature copes with the same notification coming
    // again.
    for (int times = manner.postsTwice ? 2 : 1; times > 0; --times)
        game_->notifications->post(std::string(name.text()), object);
}

void LocalHost::set(std::string_view name, const Dictionary& values) {
    const auto told = object(name);
    // Times are worked out from the world time of this call, while `begin` loads the files with
    // the first world time.
    for (const auto& [path, value] : withTimes(values, worldTime()).dictionary()) told->tell(path, value);
}

void LocalHost::setItems(const Dictionary& counts) {
    const auto items = object("ToolController");
    // The path reaches into the record, "counts.7" for item "7", so the counts of other items
    // stay.
    for (const auto& [id, count] : counts) items->tell("counts." + id, count);
}

void LocalHost::setSwitches(const Dictionary& switches) {
    const auto utils = object("CCCommonUtilsForLua");
    // `merge` needs a dictionary that the object itself holds, so one is made where there is none
    // yet. Switches not named here keep their state.
    if (!utils->data["isFunOpenByKey"].isDictionary()) utils->data.set("isFunOpenByKey", Dictionary());
    merge(utils->data.dictionary("isFunOpenByKey"), switches);
}

void LocalHost::setConfig(const Dictionary& groups) {
    configuration_->set(withTimes(groups, worldTime()).dictionary());
}

void LocalHost::setTexts(const Dictionary& texts) {
    for (const auto& [id, text] : texts) texts_->set(id, text.text());
}

void LocalHost::setDevice(const Dictionary& device) {
    // Collected over all calls, so that `turnTo` can hand the whole device to the next game.
    merge(device_, device);
    const auto utils = object("CCCommonUtilsForLua");
    for (const auto& [name, value] : device) {
        if (name == "tablet") utils->tell("isIosAndroidPad", value.boolean());
        else if (name == "window") setAnimated(value.boolean());
        else if (name == "language") utils->tell("getLanguage", value);
        else utils->tell(name, value);
    }
    // Screens are read from the right as a whole, and so are the bars and entries around the city.
    for (Node* layer : {game_->hud, game_->popupLayer}) layer->setScaleX(utils->call("isFlip", {}).boolean() ? -1 : 1);
    // A call that names only the language, say, leaves the size alone.
    if (!device.has("tablet")) return;
    const Size size = device.boolean("tablet") ? kTablet : kPhone;
    if (size == game_->window->getContentSize()) return;
    Director::getInstance().setWinSize(size);
    game_->window->setContentSize(size);
    for (const NodePtr& layer : game_->window->getChildren()) layer->setContentSize(size);
    // Hints on show were laid out for the old width, so they go.
    game_->hints->removeAllChildren();
}

void LocalHost::setClock(double seconds) { clockOffset_ = seconds - Director::getInstance().now(); }
double LocalHost::worldTime() const {
    return clockOffset_ + (game_ ? game_->timers.now() : Director::getInstance().now());
}

bool LocalHost::goBack() { return popups().goBack(); }

bool LocalHost::answerDialog(bool yes, std::optional<int> count) {
    const auto dialog = dialogs().current();
    if (!dialog) return false;
    dialog->answer(yes, count);
    return true;
}

void LocalHost::closeAll() { popups().clear(); }

void LocalHost::setAnimated(bool animated) {
    animated_ = animated;
    // May be called before the first `start`: `begin` hands the kept value to the popups of a new
    // game.
    if (game_) popups().fadesIn = animated;
}

std::string LocalHost::filledText(std::string_view id, std::span<const Value> words) {
    return texts_->get(std::string(id), words);
}

std::string LocalHost::text(std::string_view id) {
    // Features mostly hand over finished texts: those are no missing ones.
    const std::string key(id);
    // The loaded texts come first, then the captions; a finished sentence is found in neither and
    // comes back unchanged.
    return texts_->has(key) ? texts_->get(key) : captions::find(key).value_or(key);
}

bool LocalHost::tellRefusal(const Value& reply) {
    const bool isRefusal = reply.dictionary().has("errorCode");
    // The code serves as a text id, so one without a text is shown as it is.
    if (isRefusal) hint(text(reply.dictionary().text("errorCode")));
    return isRefusal;
}

void LocalHost::hint(std::string_view message) {
    Journal::getInstance().hint(message);
    constexpr float kFontSize = 24;
    constexpr float kPadding = 18;
    const Size window = Director::getInstance().getWinSize();
    const float scale = window.width > 1000 ? 2.4f : 1;
    // Some texts end with a line break, which would leave the last line empty.
    auto label = Label::create(std::string(message.substr(0, message.find_last_not_of('\n') + 1)), kFontSize);
    // Measured before scaling, so the window's width is divided by the scale first. The limit is
    // 560 on both devices: 640 / 1 - 80 and 1536 / 2.4 - 80.
    const float width = std::min(label->getContentSize().width, window.width / scale - 80);
    // Zero leaves the height to the wrapped text. It has to be set before the height is read for
    // the panel.
    label->setDimensions({width, 0});
    const Size size{width + 2 * kPadding, label->getContentSize().height + kPadding};
    auto panel = Node::create();
    panel->setContentSize(size);
    panel->setAnchorPoint(0.5f, 0);
    panel->setPosition(window.width / 2, window.height * 0.6f);
    panel->setScale(scale);
    panel->addChild(LayerColor::create({16, 18, 26, 230}, size));
    label->setPosition(size.width / 2, size.height / 2);
    panel->addChild(label);

    // A new hint pushes the earlier ones up, and the oldest of three out.
    constexpr int kAtOnce = 3;
    const auto isHint = [](const NodePtr& shown) { return shown->getTag() == FlyingHint::kTag; };
    // Counted before the new one is added: with three on show the first child with the tag, the
    // oldest, goes and two remain.
    if (std::ranges::count_if(hintLayer()->getChildren(), isHint) >= kAtOnce)
        hintLayer()->getChildByTag(FlyingHint::kTag)->removeFromParent();
    for (const NodePtr& earlier : hintLayer()->getChildren()) {
        // Positions are in window units, but the panel's height is not yet scaled. A panel 48 high
        // moves the others by 54 on a phone and by 129.6 on a tablet.
        earlier->setPosition(earlier->getPosition() + Vec2{0, (size.height + 6) * scale});
    }
    // After 2.1 seconds in all the panel removes itself.
    panel->runAction(actions::sequence({actions::delay(1.6f), actions::fadeOut(0.5f), actions::removeSelf()}));
    hintLayer()->addChild(panel, 0, FlyingHint::kTag);
}

void LocalHost::answerLater(std::function<void()> answer) {
    // The reply to the request that led to it comes first.
    constexpr double kDelay = 0.31;
    // An early answer runs before this call returns. Otherwise it waits in the timers of the
    // current game, so it rests while another account is played. Without sample data it is
    // dropped.
    if (sampleData_ && manner.isEarly) answer();
    else if (sampleData_) timers().scheduleOnce(std::move(answer), kDelay);
}

void LocalHost::reportUnknown(const std::string& object, std::string_view operation) {
    // Without sample data most look-ups have nothing to say.
    if (!sampleData_) return;
    const std::string name = object + "." + std::string(operation);
    // `insert` tells whether the name is new, so each is warned about once until the set is
    // cleared.
    if (unknown_.insert(name).second) logging::warn("the local host does not know " + name);
}
