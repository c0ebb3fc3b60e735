// Runs the local host and the feature layer together: start-up, login, main screen and frames.
#pragma once

#include <functional>
#include <string>

#include "engine/Canvas.h"
#include "host/Value.h"

/// Where the data that comes with the client lies, told from where the program itself lies.
void findData();

class Game {
public:
    struct Device {
        bool tablet = false;
        std::string language;
    };

    static Game& getInstance();

    /// Starts the host and the feature layer; with sample data the player logs in and the main screen fills.
    /// The feature layer starts once in a run.
    /// `showLoading` is called when the loading screen stands in the scene; whoever has no window leaves it out.
    void start(const Device& device, bool sampleData, const std::function<void()>& showLoading = {});

    /// Changes what the host says of the device; a window of another size gets its main screen anew.
    void setDevice(const Dictionary& settings);
    /// The player leaves and comes back.
    void logInAgain();
    /// The host moves the player to another server, which tells its "serverType", what its "login" adds, and what changes
    /// in the "player" record. One with a map of its own names its "land".
    void changeServer(const Dictionary& server);
    /// What the host shows a player by itself once he is in: the day's adverts, and the first popup.
    static void greet();

    /// Closes the program, for whoever has a window.
    std::function<void()> quit;

    /// Changes what the login and the host tell of the player who comes in: for tests with several players.
    std::function<void(const Dictionary& login)> meet;

    /// Lets time pass frame by frame. Frames have one length, a power of two, so that whole seconds come out even.
    void wait(double seconds);
    void nextFrame();
    /// One frame without any time: what was removed goes, what is due is done, everything is laid out.
    void settle();
    /// Lets one frame of any length pass: for the window, whose clock is the real one.
    void frame(float seconds);

    /// The frame that was laid out last.
    const Canvas& canvas() const { return canvas_; }

private:
    Game() : canvas_({}) {}
    void enterGame();
    void logIn(const Dictionary& login);
    void offerRestarts();
    void restartLater();
    void restart();
    static void later(std::function<void()> act);
    /// The player leaves his account for another one of his. A login has to follow.
    void turnTo(const std::string& account);
    /// From now on the host's data are those of a server.
    static void arrive(const Dictionary& server);

    Canvas canvas_;
    /// What is still to pass; below 0 when the last frame went beyond what was asked for.
    double due_ = 0;
    bool startedFeatures_ = false;
    /// The game is about to begin anew, with the login keys that are stored by now.
    bool isRestarting_ = false;
};
