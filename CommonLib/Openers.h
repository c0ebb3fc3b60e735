// How event rows open screens: by name, so that no feature includes another's screens.
#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

#include "CommonLib/Screens.h"
#include "host/Value.h"

/// What is left out is for the host to choose.
struct DialogOptions {
    std::optional<bool> useAnimation = {};
    std::optional<bool> needLayout = {};
};
struct FullOptions {
    std::optional<bool> needLayout = {};
    std::optional<bool> useAnimation = {};
    std::optional<bool> openAnimation = {};
    std::optional<bool> isHD = {};
};

/// Builds a screen and shows it over the current one, or in its place. Nothing when it can't be built.
NodePtr openDialog(std::string_view screen, const Args& arguments = {}, const DialogOptions& options = {});
NodePtr openFull(std::string_view screen, const Args& arguments = {}, const FullOptions& options = {});
/// Builds a screen that shows itself.
NodePtr openSelf(std::string_view screen, const Args& arguments = {});

/// Builds a screen that was opened from chat: the host's own chat or that of the feature layer, so that closing it
/// leads back there.
NodePtr createForChat(std::string_view screen, const Args& arguments, bool native);

/// A text that a template takes.
template <std::size_t N>
struct Name {
    constexpr Name(const char (&from)[N]) { std::copy_n(from, N, text); }
    constexpr operator std::string_view() const { return {text, N - 1}; }
    char text[N]{};
};

// Handlers for event rows: `{"open_BlogView", opensFull<"BlogView">}`.

template <Name screen>
void opensDialog(const Value&, std::string_view) {
    openDialog(screen);
}
template <Name screen>
void opensFull(const Value&, std::string_view) {
    openFull(screen);
}
template <Name screen>
void opensSelf(const Value&, std::string_view) {
    openSelf(screen);
}

// The same for screens that take the event's data.

template <Name screen>
void opensDialogWithData(const Value& data, std::string_view) {
    openDialog(screen, {data});
}
template <Name screen>
void opensFullWithData(const Value& data, std::string_view) {
    openFull(screen, {data});
}
template <Name screen>
void opensSelfWithData(const Value& data, std::string_view) {
    openSelf(screen, {data});
}
