// Requests to the game server that need no class of their own.
#pragma once

#include <functional>
#include <string_view>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

/// Who takes the answer: a screen for as long as it is open, or a controller, which lasts.
class Asker {
public:
    Asker(const Object* screen) : screen_(screen), isScreen_(true) {}
    template <class T>
    Asker(const Controller<T>*) {}

    void tie(LuaCommandBase& command) const {
        if (isScreen_) command.tieTo(screen_);
    }

private:
    const Object* screen_ = nullptr;
    bool isScreen_ = false;
};

/// Sends a request. `onReply` gets the parameters of a successful reply, unless the asking screen has closed: what the
/// player has got by it is taken in by a controller, or by a command of its own. A refusal is shown to the player.
void request(const Asker& asker, std::string_view name, const Dictionary& params = {},
             std::function<void(const Dictionary& reply)> onReply = {}, const Sending& sending = {});
/// A `StrictCommand`. `refused` takes a refusal in place of the usual hint.
void strictRequest(const Asker& asker, std::string_view name, const Dictionary& params,
                   std::function<void(const Dictionary& reply)> onReply,
                   std::function<void(const Dictionary& refusal)> refused = {}, const Sending& sending = {});
/// For a refusal that nobody has to hear of.
inline void ignoreRefusal(const Dictionary&) {}
/// One of this name has no answer yet, whatever it asks for: for a sign that goes after a refusal, too.
bool isRequested(std::string_view name);
/// One about this thing has none; see `Sending`.
bool isAwaited(std::string_view about);
/// The waiting sign over this node goes before the answer: what is below it is there, or belongs to something else now.
void takeSignOff(const Node* node);
/// Tells the player so.
void tellAnswerAwaited();
