// A content package with all that a package can bring: a hook for events, a loading screen and the ground of a skin.
#include <string_view>

#include "engine/Node.h"
#include "host/Value.h"

extern "C" {

void onFireDynamicEvent(std::string_view event, const Value& data) {
    if (data.isDictionary())
        data.dictionary().set("hook", std::string(event) + " after " + data.dictionary().text("by"));
}

bool createLoadingUi(Node* parent, const char*) {
    parent->addChild(Node::create());
    return true;
}

bool createAvatarGround() { return true; }
}
