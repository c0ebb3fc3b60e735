// The program that stands in for the real host: every host object in memory, fed from data/, and what a session sets.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/Notification.h"
#include "host/Value.h"
#include "local/Timers.h"

class Configuration;
class Deeds;
class Dialogs;
class Effects;
class GameServer;
class LocalObject;
class NeutralLand;
class Notifications;
class Player;
class PopupStack;
class Queues;
class Texts;

/// How the host reaches the feature layer. Whoever runs both fills it in before the start.
struct FeatureLayer {
    std::function<void(std::string_view event, const Value& data, std::string_view key)> onFireEvent;
    std::function<void(std::string_view push, const Value& data)> onPushBaseEvent;

    // The tiles of the world map that features handle. What they have nothing for is the host's to draw and open.
    /// Opens the popup of a tapped tile.
    std::function<NodePtr(int cityIndex)> createTile = {};
    /// Draws a tile on the map's layers; answers the nodes, which the host takes away with the tile.
    std::function<Array(int cityIndex)> drawTile = {};
    /// The name under which a tile is bookmarked.
    std::function<std::string(int cityIndex)> nameTile = {};

    /// Calls one of the functions that features offer by name.
    std::function<Value(std::string_view function, const Values& arguments)> call = {};
};

/// The local game of one account: all that the local host holds of a player.
struct LocalGame {
    LocalGame();
    ~LocalGame();
    LocalGame(const LocalGame&) = delete;
    LocalGame& operator=(const LocalGame&) = delete;

    NodePtr window;
    Node *scene = nullptr, *hud = nullptr, *popupLayer = nullptr, *hints = nullptr;
    Timers timers;
    std::unique_ptr<GameServer> server;
    std::unique_ptr<Deeds> deeds;
    std::unique_ptr<Effects> effects;
    std::unique_ptr<Player> player;
    std::unique_ptr<Queues> queues;
    std::unique_ptr<NeutralLand> neutralLand;
    std::unique_ptr<Dialogs> dialogs;
    std::shared_ptr<PopupStack> popups;
    std::shared_ptr<Notifications> notifications;
    /// Its host objects, while another account is played.
    Host objects;
};

/// What another host may do as well: for tests of what the feature layer survives.
struct HostManner {
    /// The next order of each, "OBJECT.OPERATION", comes to nothing, without a word.
    std::set<std::string> refused;
    bool postsTwice = false;
    /// What it carries out itself is told before the operation returns.
    bool isEarly = false;
};

class LocalHost {
public:
    static LocalHost& getInstance();

    FeatureLayer features;
    HostManner manner;

    /// Makes every host object anew and registers it with `Host`; a running one is stopped first. Without sample data
    /// there are no canned replies, texts, configuration or items, and every switch is off. The window is then empty:
    /// its layers are there, the main screen is the caller's to add. The game is that of the account, if there is such a one.
    void start(bool sampleData = true, const std::string& account = {});
    /// Closes every screen, drops the objects and empties the window.
    void stop();
    bool isRunning() const { return game_ != nullptr; }
    bool hasSampleData() const { return sampleData_; }

    /// Leaves the game of the account that is played, and goes on with that of another one. Never from one of the game's own
    /// timers, and with no screen open.
    void turnTo(const std::string& account);
    /// By its "uid"; none without sample data.
    const std::string& account() const { return account_; }

    /// An object by its host name; one that the host lacks is made, so that a session can fill it.
    std::shared_ptr<LocalObject> object(std::string_view name);

    // The window, from the back to the front. A full screen hides the scene and the HUD.
    Node* sceneLayer() const { return game_->scene; }
    Node* hudLayer() const { return game_->hud; }
    Node* popupLayer() const { return game_->popupLayer; }
    Node* hintLayer() const { return game_->hints; }

    // Towards the feature layer.
    void fireEvent(std::string_view event, const Value& data = {}, std::string_view key = {});
    void push(std::string_view name, const Value& data = {});
    /// Delivers a server reply (the event "lua_cmd_back").
    void reply(std::string_view command, const Value& params);
    void postNotification(Notification name, const Value& object = {});

    /// What a function that features offer by that name answers; nothing when there is none.
    Value ask(std::string_view function, const Values& arguments = {}) const;
    /// What features, and the sources of `effects()`, add to an effect of the player.
    double effectOfFeatures(int effect) const;

    // What a session sets.
    /// Values by the names of properties and look-ups; "playerInfo.gold" reaches into a record.
    void set(std::string_view object, const Dictionary& values);
    void setItems(const Dictionary& counts);
    void setSwitches(const Dictionary& switches);
    /// Groups of rows of fields; other rows and fields stay.
    void setConfig(const Dictionary& groups);
    void setTexts(const Dictionary& texts);
    /// "tablet", "language", or anything that `CCCommonUtilsForLua` answers. The window takes the device's size: set it
    /// before screens are built.
    void setDevice(const Dictionary& device);
    /// World time in seconds; it runs on from there with the scene's clock.
    void setClock(double seconds);
    double worldTime() const;

    /// Goes back from the topmost full screen, as its back button does. False when there is none.
    bool goBack();
    /// Presses a button of the confirmation or purchase dialog that is open on top; false when none is.
    bool answerDialog(bool yes, std::optional<int> count = {});
    void closeAll();
    /// New popups fade in: for a player, not for a played session.
    void setAnimated(bool animated);
    bool isAnimated() const { return animated_; }

    // The host's parts, for its objects and for tests.
    GameServer& server() { return *game_->server; }
    /// For all that happens by itself: what belongs to a node rests with its node.
    Timers& timers() { return game_->timers; }
    /// What the player has, the works that take time, and what he did: where features charge, pay and count.
    Player& player() { return *game_->player; }
    Queues& queues() { return *game_->queues; }
    Deeds& deeds() { return *game_->deeds; }
    /// What titles, equipment and all else give him.
    Effects& effects() { return *game_->effects; }
    /// The cycle of the neutral land, and what the player has there.
    NeutralLand& neutralLand() { return *game_->neutralLand; }
    Texts& texts() { return *texts_; }
    Configuration& configuration() { return *configuration_; }
    PopupStack& popups() { return *game_->popups; }
    Dialogs& dialogs() { return *game_->dialogs; }
    /// The text of an id, or the id itself.
    std::string text(std::string_view id);
    /// The same with what fills it: `host.text("host_fight_won", name, load)`.
    template <class... Words>
    std::string text(std::string_view id, const Words&... words) {
        return filledText(id, std::array{Value(words)...});
    }
    /// Shows a floating text and tells the journal.
    void hint(std::string_view text);
    /// The same with why the game server refuses; false when `reply` is no refusal.
    bool tellRefusal(const Value& reply);
    /// Runs what the game's servers would answer, a moment later. Without sample data they say nothing: whoever runs
    /// the host answers.
    void answerLater(std::function<void()> answer);
    void add(std::shared_ptr<LocalObject> object);

    /// Operations that were asked for and that nothing answers, as "OBJECT.OPERATION".
    const std::set<std::string>& unknownOperations() const { return unknown_; }
    void reportUnknown(const std::string& object, std::string_view operation);
    void forgetUnknown() { unknown_.clear(); }

private:
    LocalHost();
    ~LocalHost();

    void begin(const std::string& account);
    void buildWindow();
    std::string filledText(std::string_view id, std::span<const Value> words);

    std::map<std::string, std::unique_ptr<LocalGame>> games_;
    LocalGame* game_ = nullptr;
    std::string account_;
    /// Of `GameController`: all accounts share it.
    Dictionary accountsData_;
    Dictionary device_;
    std::unique_ptr<Texts> texts_;
    std::unique_ptr<Configuration> configuration_;
    std::set<std::string> unknown_;
    double clockOffset_;
    bool sampleData_ = true;
    bool animated_ = false;
};
