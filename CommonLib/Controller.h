// The base of the classes that keep a feature's state between its screens.
#pragma once

namespace controllers {
/// Has something that is no controller forget the player too. Once for each function.
void atPurge(void (*forget)());
/// The player leaves: nothing of his stays. What was first used last goes first, as it may build on the others.
void purge();
}  // namespace controllers

/// `class EggController : public Controller<EggController>` has one instance, and forgets its members with the
/// player. The game's own settings stay until a login brings others: they are `inline static`, or a `purge` of its own
/// keeps them.
template <class T>
class Controller {
public:
    static T& getInstance() {
        static T controller;
        static const bool isRegistered = (controllers::atPurge([] { getInstance().purge(); }), true);
        static_cast<void>(isRegistered);
        return controller;
    }

    /// References into its lists end here: screens keep ids, or the shared records themselves.
    void purge() { static_cast<T&>(*this) = T(); }
};

/// Registers a function by a static object: `const AtPurge forget(&ToolController::purge);`
struct AtPurge {
    explicit AtPurge(void (*forget)()) { controllers::atPurge(forget); }
};
