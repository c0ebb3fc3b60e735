// The client's window, with a mouse and a keyboard made of events.
#include <gtest/gtest.h>

#include <SDL.h>

#include <cstdlib>
#include <functional>
#include <vector>

#include "client/Transcript.h"
#include "client/Window.h"
#include "local/Journal.h"

namespace {

/// What a player does, one thing at a time, with some frames between.
std::vector<std::function<void()>>& actions() {
    static std::vector<std::function<void()>> actions;
    return actions;
}

std::uint32_t next(std::uint32_t interval, void*) {
    static std::size_t at = 0;
    if (!SDL_GetWindowFromID(1)) return interval;
    actions()[at]();
    return ++at < actions().size() ? interval : 0;
}

void push(std::uint32_t type, const std::function<void(SDL_Event&)>& fill = {}) {
    SDL_Event event{};
    event.type = type;
    if (fill) fill(event);
    SDL_PushEvent(&event);
}

/// At a share of the window's width and height, from the top left.
void click(float x, float y) {
    int width = 0, height = 0;
    SDL_GetWindowSize(SDL_GetWindowFromID(1), &width, &height);
    for (const std::uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
        push(type, [&](SDL_Event& event) {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = static_cast<int>(x * static_cast<float>(width));
            event.button.y = static_cast<int>(y * static_cast<float>(height));
        });
    }
}

void press(SDL_Keycode key) {
    push(SDL_KEYDOWN, [&](SDL_Event& event) { event.key.keysym.sym = key; });
}

void type(const char* text) {
    push(SDL_TEXTINPUT, [&](SDL_Event& event) { SDL_strlcpy(event.text.text, text, sizeof event.text.text); });
}

}  // namespace

TEST(WindowTest, MouseAndKeyboardReachTheScreens) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_TIMER), 0) << SDL_GetError();
    Transcript transcript(nullptr);
    Journal::getInstance().setListener([&](const Dictionary& line) { transcript.print(line); });
    actions() = {
        [] { click(0.92f, 0.957f); },  // the button that lists all screens
        [] { click(0.5f, 0.10f); },    // the search field
        [] { type("SampleSub"); },
        [] { press(SDLK_RETURN); },
        [] { click(0.5f, 0.22f); },  // the first screen found
        [] { press(SDLK_ESCAPE); },
        // A click that ends typing does nothing else: the screen stays, and so does the list behind it.
        [] { click(0.5f, 0.10f); },
        [] {
            for (int letter = 0; letter < 9; ++letter) press(SDLK_BACKSPACE);
        },
        [] { type("MoveToView"); },
        [] { press(SDLK_RETURN); },
        [] { click(0.5f, 0.22f); },
        [] { click(0.35f, 0.487f); },  // a field
        [] { click(0.70f, 0.636f); },  // "Go"
        [] { click(0.74f, 0.487f); },  // the other field
        [] { press(SDLK_ESCAPE); },
        [] { press(SDLK_ESCAPE); },
        [] { click(0.5f, 0.22f); },
        [] { press(SDLK_ESCAPE); },
        [] { press(SDLK_ESCAPE); },
        [] { push(SDL_QUIT); },
    };
    SDL_AddTimer(250, next, nullptr);
    EXPECT_EQ(runWindow({}), 0);
    EXPECT_EQ(transcript.expect({Dictionary{{"open", "Index"}}, Dictionary{{"open", "SampleSubView"}},
                                 Dictionary{{"close", "SampleSubView"}}, Dictionary{{"open", "MoveToView"}},
                                 Dictionary{{"close", "MoveToView"}}, Dictionary{{"open", "MoveToView"}},
                                 Dictionary{{"close", "MoveToView"}}, Dictionary{{"close", "Index"}}}),
              "");
    Journal::getInstance().setListener({});
}
