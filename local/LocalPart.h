// The parts of the local host register themselves: `static const LocalPart part(addFishing);` at the end of the part's
// own file, as screens and events do it. What only answers the server's commands is a `ServerPart`.
#pragma once

#include <functional>

class LocalHost;

struct LocalPart {
    /// `add` makes the part's objects and tells the game server's answers, at each start of the host.
    explicit LocalPart(std::function<void(LocalHost& host)> add);
};
