/*
 * Runs the game in an SDL window, or leaves a picture of the main screen where there is no
 * display. runWindow starts the game, opens the window from the callback that it gives to start,
 * and then repeats one round: advance the game, draw it, rest if there is time left, and handle
 * the waiting events. handle turns mouse events into touches and keys into typing or steps back,
 * and ends the loop by answering false. SDL has to be initialised first, which hasDisplay does
 * along the way.
 */
#include "client/Window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <memory>
#include <optional>
#include <string_view>

#include "client/Index.h"
#include "engine/Browser.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Typing.h"
#include "host/KeyValueStore.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"

namespace {

constexpr int kMouse = 0;
/// A window that was dragged or hidden for a while goes on where it stood.
constexpr float kLongestFrame = 0.2f;
constexpr float kWheelStep = 60;
/// Untouched for so many seconds, the game may use this share of a core: where drawing is dear, it draws less often.
constexpr float kIdleAfter = 5;
constexpr float kIdleShare = 0.04f;
/// For systems that don't wait for the screen by themselves.
constexpr float kShortestFrame = 1.0f / 65;

struct CloseWindow {
    void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
};

/// As high as the screen allows, in the shape of the device.
Size fittingSize(Size scene) {
    constexpr float kShareOfScreen = 0.85f;
    // These values serve when SDL can't tell the bounds of the display.
    SDL_Rect screen{0, 0, 1280, 800};
    SDL_GetDisplayUsableBounds(0, &screen);
    // The 1.0 keeps the window from growing beyond the scene. A scene of 640 x 960 on a screen of
    // 1280 x 800 gets min(1, 680 / 960, 1280 / 640), about 0.71, and so a window of about 453 x
    // 680.
    const float scale = std::min({1.0f, static_cast<float>(screen.h) * kShareOfScreen / scene.height,
                                  static_cast<float>(screen.w) / scene.width});
    return scene * scale;
}

/// What a drag of the same length does: lists know no wheel.
void scroll(Vec2 at, float distance) {
    // A finger of its own, apart from kMouse, because the wheel can turn while the button is held.
    constexpr int kWheelFinger = 100;
    TouchDispatcher& touches = Director::getInstance().touches();
    touches.began(kWheelFinger, at);
    for (const float share : {0.3f, 0.6f, 1.0f}) touches.moved(kWheelFinger, at + Vec2{0, distance * share});
    // Cancelled and not ended: turning the wheel is not meant as a press on what lies under the
    // pointer.
    touches.cancelled(kWheelFinger, at + Vec2{0, distance});
}

/// A press beside the field that is typed into ends the typing.
void press(Vec2 at) {
    EditBox* box = EditBox::focused();
    // Set anew by each press, also to false, so it speaks of the latest one. The place is tested
    // while the field is still open, and the touch begins after it was closed.
    pressEndedTyping = box && !box->isPointInside(at);
    if (pressEndedTyping) box->close();
    Director::getInstance().touches().began(kMouse, at);
}

// An open field comes first: Escape closes it and goes back a step when there is none, and
// Backspace erases in it or goes back in the same way. The back key of a device goes back in
// either case.
void pressKey(const SDL_Keysym& key) {
    EditBox* box = EditBox::focused();
    if (key.sym == SDLK_AC_BACK) {
        pressBack(LocalHost::getInstance());
    } else if (key.sym == SDLK_ESCAPE) {
        if (box) box->close();
        else pressBack(LocalHost::getInstance());
    } else if (key.sym == SDLK_F2) {
        openIndex();
    } else if (!box) {
        // The branches below use `box`, so without a field the chain must end here, whichever key
        // it was.
        if (key.sym == SDLK_BACKSPACE) pressBack(LocalHost::getInstance());
    } else if (key.sym == SDLK_BACKSPACE) {
        box->erase();
    } else if (key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER) {
        box->pressReturn();
    } else if (key.sym == SDLK_v && (key.mod & KMOD_CTRL)) {
        // SDL hands over a copy of the clipboard that must be released with SDL_free.
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
        if (text) box->insert(text.get());
    }
}

/// False when the player wants to leave.
bool handle(const SDL_Event& event, WindowRenderer& renderer) {
    TouchDispatcher& touches = Director::getInstance().touches();
    const auto place = [&](int x, int y) { return renderer.toPoints(static_cast<float>(x), static_cast<float>(y)); };
    switch (event.type) {
        case SDL_QUIT: return false;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) press(place(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            // Moving without the left button is no touch, since a finger that hovers doesn't
            // exist.
            if (event.motion.state & SDL_BUTTON_LMASK) touches.moved(kMouse, place(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) touches.ended(kMouse, place(event.button.x, event.button.y));
            if (event.button.button == SDL_BUTTON_X1) pressBack(LocalHost::getInstance());
            break;
        case SDL_MOUSEWHEEL: {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            // One notch away from the user has preciseY 1 and becomes a drag by -60; touchpads
            // send fractions and scroll less.
            scroll(place(x, y), -event.wheel.preciseY * kWheelStep);
            break;
        }
        case SDL_WINDOWEVENT:
            // The button may be released over another window, where no event tells of it, so the
            // touches that are under way end here.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) touches.cancelAll();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) renderer.forgetFrame();
            break;
        case SDL_RENDER_TARGETS_RESET: renderer.forgetFrame(); break;
        case SDL_KEYDOWN: pressKey(event.key.keysym); break;
        case SDL_TEXTINPUT:
            if (EditBox* box = EditBox::focused()) box->insert(event.text.text);
            break;
        default: break;
    }
    return true;
}

/// Without a display a window opens all the same, where nobody sees it: unless it was asked for, that is of no use.
bool hasDisplay() {
    // One of the window systems that are tried calls it an error when this is missing, too.
    if (!std::getenv("DISPLAY")) setenv("XDG_RUNTIME_DIR", "/run", 0);
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    // Asked after SDL_Init succeeded, because before that there is no driver and the name would be
    // null.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // Both names belong to SDL drivers that show nothing on a screen. Whoever sets SDL_VIDEODRIVER
    // has chosen one on purpose and gets a window even so.
    return std::getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

int leavePicture(const Game::Device& device) {
    constexpr double kUntilFilled = 2;
    Game& game = Game::getInstance();
    game.start(device, true);
    game.wait(kUntilFilled);
    const std::filesystem::path picture = std::filesystem::absolute("out/main.png");
    std::error_code error;
    std::filesystem::create_directories(picture.parent_path(), error);
    std::string told = "There is no display to open a window on.";
    // The picture is mentioned when it was really saved; the path is absolute, so it can be found
    // from any folder.
    if (savePicture(game.canvas(), picture.string())) told += " The main screen is in " + picture.string() + ".";
    std::printf("%s\n./run --tour FOLDER leaves pictures of every screen, ./run --play FILE plays a session.\n",
                told.c_str());
    // A failure even with a picture, because the window that was asked for didn't open.
    return 1;
}

}  // namespace

int runWindow(const Game::Device& device, bool isGreeted) {
    if (!hasDisplay()) return leavePicture(device);
    Game& game = Game::getInstance();
    std::unique_ptr<SDL_Window, CloseWindow> window;
    std::optional<WindowRenderer> renderer;
    game.start(device, true, [&] {
        const Size size = fittingSize(Director::getInstance().getWinSize());
        window.reset(SDL_CreateWindow("Hearthwall", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      static_cast<int>(size.width), static_cast<int>(size.height),
                                      SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
        if (window && renderer.emplace(window.get()).isReady()) renderer->draw(game.canvas());
    });
    // Must come before the renderer is touched: without a window it was not created, and the
    // optional is empty.
    if (!window) {
        logging::line(std::string("no window can be opened here: ") + SDL_GetError());
        return 1;
    }
    if (!renderer->isReady()) return 1;
    LocalHost::getInstance().setAnimated(true);
    // Posted as an event, so quitting from within the game leaves the loop just as closing the
    // window does, and the settings are still written below.
    game.quit = [] {
        SDL_Event quit{};
        quit.type = SDL_QUIT;
        SDL_PushEvent(&quit);
    };
    browser::setOpener([](const std::string& address) {
        if (SDL_OpenURL(address.c_str()) != 0) logging::warn(std::string("no browser opens: ") + SDL_GetError());
    });
    if (isGreeted) LocalHost::getInstance().answerLater(&Game::greet);

    std::uint64_t last = SDL_GetPerformanceCounter();
    const auto frequency = static_cast<float>(SDL_GetPerformanceFrequency());
    std::uint64_t touched = last;
    for (bool running = true; running;) {
        const std::clock_t worked = std::clock();
        // Drawn before anything is touched: a finger means what was seen.
        const std::uint64_t now = SDL_GetPerformanceCounter();
        game.frame(std::min(static_cast<float>(now - last) / frequency, kLongestFrame));
        last = now;
        const bool hidden = SDL_GetWindowFlags(window.get()) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
        // With a null event SDL leaves what arrives in the queue, so the loop below still gets it.
        // A hidden window is not drawn and wakes about five times a second.
        if (hidden) SDL_WaitEventTimeout(nullptr, static_cast<int>(kLongestFrame * 1000));
        else renderer->draw(game.canvas());
        const float took = static_cast<float>(SDL_GetPerformanceCounter() - now) / frequency;
        // A frame that took 5 ms is followed by a delay of about 10 ms, which makes up the 15.4 ms
        // of 1/65 second.
        if (took < kShortestFrame) SDL_Delay(static_cast<std::uint32_t>((kShortestFrame - took) * 1000));
        if (static_cast<float>(now - touched) / frequency > kIdleAfter) {
            // std::clock counts processor time, not the time that passed. A round that cost 4 ms
            // of it may come every 4 / 0.04 = 100 ms; about 15 ms of these are over already, so
            // some 85 ms of rest remain. An event ends the rest early, so the first touch is not
            // kept waiting.
            const float pause = static_cast<float>(std::clock() - worked) / CLOCKS_PER_SEC / kIdleShare;
            const float rest = std::min(pause, kLongestFrame) - std::max(took, kShortestFrame);
            if (rest > 0) SDL_WaitEventTimeout(nullptr, static_cast<int>(rest * 1000));
        }

        SDL_Event event;
        while (running && SDL_PollEvent(&event)) {
            // SDL numbers its events by kind: this range holds keys, typing, mouse, controllers
            // and fingers. Window events lie below it and don't keep an untouched game awake.
            if (event.type >= SDL_KEYDOWN && event.type < SDL_CLIPBOARDUPDATE) touched = SDL_GetPerformanceCounter();
            running = handle(event, *renderer);
        }
    }
    // A setting may not have been written when it was made.
    KeyValueStore::flush();
    LocalHost::getInstance().stop();
    SDL_Quit();
    return 0;
}
