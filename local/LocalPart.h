// The parts of the local host register themselves: `static const LocalPart part(addFishing);` at the end of the part's
// own file, as screens and events do it.
#pragma once

class LocalHost;

struct LocalPart {
    /// `add` makes the part's objects and tells the game server's answers, at each start of the host.
    explicit LocalPart(void (*add)(LocalHost& host));
};
