// What the player has asked of the server and is not answered yet.
#pragma once

#include <initializer_list>
#include <string>

#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/Value.h"

/// What spends or changes a thing belongs to that thing ("item 200380", "hero 4130001 ring"), and not to the button, row
/// or page that sent it: those are filled anew, closed and opened again before the answer comes. Until then the pressed
/// button is held; after a second it shows the waiting sign.
class OnItsWay {
public:
    /// Before something is sent: false when what was asked about `subject` is not answered yet, and then the player is
    /// told.
    static bool begin(const std::string& subject);
    /// The same for what the host carries out: its answer is one of these notifications, with `object` or without any.
    static bool begin(const std::string& subject, std::initializer_list<Notification> answers, const Value& object);
    /// An item whose use `ToolController` hands on as it is; the others it holds by itself.
    static bool beginItem(const ItemId& item);
    static bool hasItem(const ItemId& item);
    /// With the answer, also with a refusal.
    static void end(const std::string& subject);
    static void endItem(const ItemId& item);
    static bool has(const std::string& subject);
    /// The host ends everything.
    static void purge();

    /// Tells the player that the answer is awaited.
    static void tell();
};
