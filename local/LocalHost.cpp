#include "local/LocalHost.h"

#include <array>
#include <vector>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Mirror.h"
#include "host/HostObject.h"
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

constexpr Size kPhone{640, 1136};
constexpr Size kTablet{1536, 2048};

/// Objects that the feature layer may ask for and that are all data.
constexpr std::array kPlainObjects = {
    "AllianceDailyController", "AllianceManager", "AppLibHelper",          "CLuckdayController",
    "ChatController",          "FBUtiliesInLua",  "GuideController",       "LogController",
    "PayController",           "ShakeController", "ThreeDTouchController", "UIComponent",
};

std::vector<void (*)(LocalHost&)>& parts() {
    static std::vector<void (*)(LocalHost&)> registered;
    return registered;
}

/// While the screens are mirrored, what lies on it and over it is drawn the right way round, or not. Otherwise what a screen
/// mirrors by itself (a second arrow, the hero on the other side) stays so.
class ReadableLayer : public Layer {
public:
    explicit ReadableLayer(bool readable) : readable_(readable) {}

protected:
    void draw(Canvas&, const Paint&) override { mirror::turnBack(readable_ && getScaleX() < 0); }

private:
    bool readable_;
};

}  // namespace

LocalPart::LocalPart(void (*add)(LocalHost& host)) { parts().push_back(add); }

LocalHost& LocalHost::getInstance() {
    // Never destroyed: screens held by other statics may still reach it at the end of the program.
    static LocalHost& host = *new LocalHost;
    return host;
}

LocalHost::LocalHost() : clockOffset_(kFirstWorldTime) {}
LocalHost::~LocalHost() = default;

void LocalHost::start(bool sampleData) {
    stop();
    sampleData_ = sampleData;
    clockOffset_ = kFirstWorldTime - Director::getInstance().now();
    server_ = std::make_unique<GameServer>();
    deeds_ = std::make_unique<Deeds>();
    effects_ = std::make_unique<Effects>();
    player_ = std::make_unique<Player>(*this);
    queues_ = std::make_unique<Queues>(*this);
    neutralLand_ = std::make_unique<NeutralLand>(*this);
    texts_ = std::make_unique<Texts>(sampleData);
    configuration_ = std::make_unique<Configuration>(sampleData, worldTime());
    if (sampleData) server_->load();
    buildWindow();

    popups_ = std::make_shared<PopupStack>(*popupLayer_);
    popups_->fadesIn = animated_;
    popups_->covered = [this](bool covered, bool showsScene) {
        scene_->setVisible(!covered || showsScene);
        hud_->setVisible(!covered);
    };
    notifications_ = std::make_shared<Notifications>();
    dialogs_ = std::make_unique<Dialogs>(popups_);
    add(popups_);
    add(notifications_);
    add(std::make_shared<PopupOperations>(popups_));
    dialogs_->registerObjects();
    for (const char* name : kPlainObjects) add(std::make_shared<LocalObject>(name));
    for (const auto& add : parts()) add(*this);

    for (const auto& [name, file] : readFolder(files::dataPath() + "/host", worldTime())) {
        object(name)->load(file.dictionary(), sampleData);
    }
}

void LocalHost::stop() {
    if (!isRunning()) return;
    closeAll();
    Journal::getInstance().flush();
    Director::getInstance().runScene(nullptr);
    Director::getInstance().releaseRemoved();
    Host::getInstance().clear();
    popups_.reset();
    notifications_.reset();
    dialogs_.reset();
    configuration_.reset();
    texts_.reset();
    neutralLand_.reset();
    queues_.reset();
    player_.reset();
    effects_.reset();
    deeds_.reset();
    server_.reset();
    window_.reset();
    scene_ = hud_ = popupLayer_ = hints_ = nullptr;
    unknown_.clear();
}

void LocalHost::buildWindow() {
    window_ = Layer::create();
    const auto add = [&](Node*& layer, NodePtr node) {
        layer = node.get();
        window_->addChild(std::move(node));
    };
    add(scene_, Layer::create());
    add(hud_, std::make_shared<ReadableLayer>(true));
    add(popupLayer_, std::make_shared<ReadableLayer>(true));
    add(hints_, std::make_shared<ReadableLayer>(false));
    // What is due at the end of a step is written once a frame at the latest.
    window_->schedule([](float) { Journal::getInstance().flush(); });
    Director::getInstance().runScene(window_);
}

void LocalHost::add(std::shared_ptr<LocalObject> object) {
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
    if (view && !view->getParent() && popups_) popups_->show(view, true);
}

Value LocalHost::ask(std::string_view function, const Values& arguments) const {
    return features.call ? features.call(function, arguments) : Value();
}

double LocalHost::effectOfFeatures(int effect) const {
    double sum = effects_->of(effect);
    for (const char* part : {"getInLuaEffectValueByNum", "getDragonEffectById", "getNeutralLandEffect"})
        sum += ask(part, {effect}).number();
    // Heroes in office give theirs to the whole city; guards only to their building.
    // Some of their gifts have numbers of their own.
    constexpr std::pair<int, int> kOfHeroes[] = {{3005, 3}, {64, 4}, {53, 5}, {68, 13}, {3057, 20}};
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
    notifications_->post(std::string(name.text()), object);
}

void LocalHost::set(std::string_view name, const Dictionary& values) {
    const auto told = object(name);
    for (const auto& [path, value] : withTimes(values, worldTime()).dictionary()) told->tell(path, value);
}

void LocalHost::setItems(const Dictionary& counts) {
    const auto items = object("ToolController");
    for (const auto& [id, count] : counts) items->tell("counts." + id, count);
}

void LocalHost::setSwitches(const Dictionary& switches) {
    const auto utils = object("CCCommonUtilsForLua");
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
    const auto utils = object("CCCommonUtilsForLua");
    for (const auto& [name, value] : device) {
        if (name == "tablet") utils->tell("isIosAndroidPad", value.boolean());
        else if (name == "window") setAnimated(value.boolean());
        else if (name == "language") utils->tell("getLanguage", value);
        else utils->tell(name, value);
    }
    // Screens are read from the right as a whole, and so are the bars and entries around the city.
    for (Node* layer : {hud_, popupLayer_}) layer->setScaleX(utils->call("isFlip", {}).boolean() ? -1 : 1);
    if (!device.has("tablet")) return;
    const Size size = device.boolean("tablet") ? kTablet : kPhone;
    if (size == Director::getInstance().getWinSize()) return;
    Director::getInstance().setWinSize(size);
    window_->setContentSize(size);
    for (Node* layer : {scene_, hud_, popupLayer_, hints_}) layer->setContentSize(size);
    hints_->removeAllChildren();
}

void LocalHost::setClock(double seconds) { clockOffset_ = seconds - Director::getInstance().now(); }
double LocalHost::worldTime() const { return clockOffset_ + Director::getInstance().now(); }

bool LocalHost::goBack() { return popups_->goBack(); }

bool LocalHost::answerDialog(bool yes, std::optional<int> count) {
    const auto dialog = dialogs_->current();
    if (!dialog) return false;
    dialog->answer(yes, count);
    return true;
}

void LocalHost::closeAll() { popups_->clear(); }

void LocalHost::setAnimated(bool animated) {
    animated_ = animated;
    if (popups_) popups_->fadesIn = animated;
    object("PayController")->data.set("asks", animated);
}

std::string LocalHost::text(std::string_view id) {
    // Features mostly hand over finished texts: those are no missing ones.
    const std::string key(id);
    return texts_->has(key) ? texts_->get(key) : key;
}

void LocalHost::hint(std::string_view message) {
    Journal::getInstance().hint(message);
    constexpr float kFontSize = 24;
    constexpr float kPadding = 18;
    const Size window = Director::getInstance().getWinSize();
    const float scale = window.width > 1000 ? 2.4f : 1;
    // Some texts end with a line break, which would leave the last line empty.
    auto label = Label::create(std::string(message.substr(0, message.find_last_not_of('\n') + 1)), kFontSize);
    const float width = std::min(label->getContentSize().width, window.width / scale - 80);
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

    // A new hint pushes the earlier ones up.
    for (const NodePtr& earlier : hints_->getChildren()) {
        earlier->setPosition(earlier->getPosition() + Vec2{0, (size.height + 6) * scale});
    }
    panel->runAction(actions::sequence({actions::delay(1.6f), actions::fadeOut(0.5f), actions::removeSelf()}));
    hints_->addChild(panel);
}

void LocalHost::answerLater(std::function<void()> answer) {
    constexpr float kDelay = 0.3f;
    if (sampleData_) window_->scheduleOnce(std::move(answer), kDelay);
}

void LocalHost::reportUnknown(const std::string& object, std::string_view operation) {
    // Without sample data most look-ups have nothing to say.
    if (!sampleData_) return;
    const std::string name = object + "." + std::string(operation);
    if (unknown_.insert(name).second) logging::warn("the local host does not know " + name);
}
