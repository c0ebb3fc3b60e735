/*
 * Logs a request for a loading screen and hands it on, either to the built-in screen or to a
 * function from a downloaded package.
 */
#include "game/loading/actMainPluaStatic.h"

#include <string>

#include "CommonLib/ContentPackage.h"
#include "engine/Log.h"
#include "game/loading/loadingui.h"

bool createStaticLoadingUi(Node* parent, int civilization) {
    logging::line(std::string("createStaticLoadingUi ") + (parent ? "node " : "nil ") + std::to_string(civilization));
    return loadingui::create(parent, civilization);
}

bool createDynamicLoadingUi(Node* parent, std::string_view package) {
    logging::line("createDynamicLoadingUi");
    using Create = bool(Node * parent, const char* package);
    const auto create = contentPackage::function<Create>(package, "loadinguiPlus", "createLoadingUi");
    // The copy is needed because a string_view need not end in a zero, which a const char* must.
    return parent && create && create(parent, std::string(package).c_str());
}
