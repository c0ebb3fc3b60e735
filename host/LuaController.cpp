/*
 * Carries the feature layer's requests across to the host object named "LuaController". Nearly
 * every method is a single call by operation name, with the arguments in the order the host takes
 * them, and no state is kept here between calls. Two methods do more: the text lookup picks its
 * operation by the number of arguments and can fall back on the client's own captions, and the
 * opening of host screens can be dropped.
 */
#include "host/LuaController.h"

#include "engine/Label.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Captions.h"
#include "host/HostObject.h"

namespace {

// Looked up by name for each call, so no reference is held here from one call to the next.
HostRef host() { return HostRef::named("LuaController"); }

}  // namespace

void LuaController::sendCMD(std::string_view name, const Dictionary& params) { host().call("sendCMD", name, params); }

std::string LuaController::getLang(std::string_view id, const Values& arguments) {
    // The index is the number of placeholders: two arguments call "getLang2" with the id and both
    // of them. Six or more have no operation and give an empty text.
    static constexpr std::string_view kOperations[] = {"getLang",  "getLang1", "getLang2",
                                                       "getLang3", "getLang4", "getLang5"};
    if (arguments.size() >= std::size(kOperations)) return {};
    const auto object = host().object();
    // Without a host object the captions aren't tried either; the result is empty.
    if (!object) return {};
    Values all{id};
    all.insert(all.end(), arguments.begin(), arguments.end());
    const std::string text = object->call(kOperations[arguments.size()], all).text();
    // A host without a text gives the id back, or nothing.
    const auto caption = text.empty() || text == id ? captions::find(id) : std::nullopt;
    // A caption still has its placeholders, so it is filled here; the host's text is returned as
    // it came.
    return caption ? captions::fill(*caption, arguments) : text;
}

std::string LuaController::getSECLang(int seconds) { return host().call<std::string>("getSECLang", seconds); }

void LuaController::flyHint(std::string_view icon, std::optional<std::string_view> title,
                            std::optional<std::string_view> text, std::optional<float> proY, std::optional<bool> isMid,
                            std::optional<float> time, std::optional<float> dy) {
    host().call("flyHint", icon, title, text, proY, isMid, time, dy);
}
void LuaController::showFAQ(const ItemId& faqId) { host().call("showFAQ", faqId); }

void LuaController::openPopViewInLua(const Dictionary& arguments) {
    // While this check holds, the request is dropped, not kept for later, and the caller isn't
    // told.
    if (!CCSafeNotificationCenter::isFromBehind()) host().call("openPopViewInLua", arguments);
}
void LuaController::doResourceByCommonIndex(int index, bool load) {
    host().call("doResourceByCommonIndex", index, load);
}
void LuaController::showDetailPopup(std::string_view packId) { host().call("showDetailPopup", packId); }
void LuaController::toSelectUser(std::string_view packId) { host().call("toSelectUser", packId, false, 1); }
void LuaController::showBindGuide() { host().call("showBindGuide"); }
void LuaController::removeAllPopup() { host().call("removeAllPopup"); }

void LuaController::callPayment(std::string_view packId, std::optional<int> option) {
    // An option that wasn't given is still passed on, as an empty optional.
    host().call("callPayment", packId, option);
}
std::string LuaController::getDollarString(std::string_view dollar, std::string_view productId) {
    return host().call<std::string>("getDollarString", dollar, productId);
}
void LuaController::openBagView(int page) { host().call("openBagView", page); }
void LuaController::gotoWorldTile(int index) { host().call("gotoWorldTile", index); }

std::shared_ptr<Node> LuaController::getSaleViewContainer() {
    return host().call<std::shared_ptr<Node>>("getSaleViewContainer");
}

void LuaController::addItemIcon(Node* node, const ItemId& itemId, Label* name) {
    host().call("addItemIcon", ref(node), itemId.text(), ref(name));
}
void LuaController::addSkeletonAnimation(Node* node, std::optional<std::string_view> dataFile,
                                         std::optional<std::string_view> atlasFile,
                                         std::optional<std::string_view> animation, std::optional<float> scale) {
    host().call("addSkeletonAnimation", ref(node), dataFile, atlasFile, animation, scale);
}
std::shared_ptr<Node> LuaController::getImperialTouchLayer() {
    return host().call<std::shared_ptr<Node>>("getImperialTouchLayer");
}
