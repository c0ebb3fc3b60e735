// The operations of the host object CCCommonUtilsForLua, which its headers (Common*.h) declare by theme.
#include "engine/Control.h"
#include "engine/Label.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/HostObject.h"

namespace {

// Every operation of this file but splitString goes through here. The object is asked for by name
// at each call, so nothing is kept in this file and the operations need no order among themselves.
HostRef host() { return HostRef::named("CCCommonUtilsForLua"); }

}  // namespace

// The row goes to the host as the id's text, and the field comes second.
std::string CCCommonUtilsForLua::getPropById(const ItemId& rowId, std::string_view field) {
    return host().call<std::string>("getPropById", rowId.text(), field);
}
// Hands on the host's answer as it came, for callers that need more than the yes or no to which
// isFunOpenByKey reduces it.
Value CCCommonUtilsForLua::askFunOpenByKey(std::string_view name) { return host().call("isFunOpenByKey", name); }
bool CCCommonUtilsForLua::isFunOpenByKey(std::string_view name) { return askFunOpenByKey(name).boolean(); }
bool CCCommonUtilsForLua::isTestPlatformAndServer(std::string_view name) {
    return host().call<bool>("isTestPlatformAndServer", name);
}
std::string CCCommonUtilsForLua::getVersionCode() { return host().call<std::string>("getVersionCode"); }
bool CCCommonUtilsForLua::checkVersion(std::string_view version) { return host().call<bool>("checkVersion", version); }
bool CCCommonUtilsForLua::isTmpZipFileExist(std::string_view packageName) {
    return host().call<bool>("isTmpZipFileExist", packageName);
}

int CCCommonUtilsForLua::RACETYPE() { return host().call<int>("RACETYPE"); }
bool CCCommonUtilsForLua::isKuaFuWangZhan() { return host().call<bool>("isKuaFuWangZhan"); }
bool CCCommonUtilsForLua::isIosAndroidPad() { return host().call<bool>("isIosAndroidPad"); }
bool CCCommonUtilsForLua::isIOS() { return host().call<bool>("isIOS"); }
bool CCCommonUtilsForLua::isAndroid() { return host().call<bool>("isAndroid"); }
// Asked anew at each call like its neighbours, so a caller that keeps the result must itself
// notice when it is out of date.
std::string CCCommonUtilsForLua::getLanguage() { return host().call<std::string>("getLanguage"); }
bool CCCommonUtilsForLua::isKuaFu() { return host().call<bool>("isKuaFu"); }
double CCCommonUtilsForLua::getLocalTime() { return host().call<double>("getLocalTime"); }
bool CCCommonUtilsForLua::isFlip() { return host().call<bool>("isFlip"); }
bool CCCommonUtilsForLua::isServerCrossOpen() { return host().call<bool>("isServerCrossOpen"); }
double CCCommonUtilsForLua::getEffectValueByNum(int number) {
    return host().call<double>("getEffectValueByNum", number);
}
// Calls the same host operation as the overload above, with two more arguments. The uuid has to be
// the third, so the fixed true before it must stay.
double CCCommonUtilsForLua::getEffectValueByNum(int number, std::string_view buildingUuid) {
    return host().call<double>("getEffectValueByNum", number, true, buildingUuid);
}

// The optional values are passed on even when they are unset, so that each keeps its place: a dy
// without a time still stands fifth.
void CCCommonUtilsForLua::flyHint(std::string_view icon, std::string_view title, std::string_view text,
                                  std::optional<float> time, std::optional<float> dy, std::optional<bool> flag) {
    host().call("flyHint", icon, title, text, time, dy, flag);
}
bool CCCommonUtilsForLua::isAllowShowHandleRecieveErrorDialog(std::string_view errorCode) {
    return host().call<bool>("isAllowShowHandleRecieveErrorDialog", errorCode);
}
// The host takes the text third, after a fixed true, and the name of the hint's kind last; the
// order differs from this method's own parameters.
void CCCommonUtilsForLua::flySystemUpdateHint(double end, std::string_view text) {
    host().call("flySystemUpdateHint", end, true, text, "FLY_HINT_SHAKEALLIANCE");
}
void CCCommonUtilsForLua::flyText(std::string_view text) { host().call("flyText", text); }
void CCCommonUtilsForLua::flyHintWithDefault(std::string_view icon, std::string_view title, std::string_view text) {
    host().call("flyHintWithDefault", icon, title, text);
}

// Like getIcon, getEffPM and getEffFormat below, this sends the id as text and not as a number.
std::string CCCommonUtilsForLua::getNameById(const ItemId& id) {
    return host().call<std::string>("getNameById", id.text());
}
std::string CCCommonUtilsForLua::getIcon(const ItemId& itemId) {
    return host().call<std::string>("getIcon", itemId.text());
}
std::string CCCommonUtilsForLua::getEffPM(const ItemId& effectId) {
    return host().call<std::string>("getEffPM", effectId.text());
}
std::string CCCommonUtilsForLua::getEffFormat(const ItemId& effectId) {
    return host().call<std::string>("getEffFormat", effectId.text());
}
// Differs from getIcon in the case of one letter, and takes an effect's id where that one takes an
// item's. The two are separate names for the host as well, so evening out the spelling would call
// the other operation.
std::string CCCommonUtilsForLua::getICon(const ItemId& effectId) {
    return host().call<std::string>("getICon", effectId);
}
bool CCCommonUtilsForLua::isNewIcon(std::string_view picture) { return host().call<bool>("isNewIcon", picture); }
std::string CCCommonUtilsForLua::getToolBgByColor(int color) {
    return host().call<std::string>("getToolBgByColor", color);
}
// The host answers with an array in the order red, green, blue.
Color3 CCCommonUtilsForLua::getItemColor(int quality) {
    const auto rgb = host().call<Array>("getItemColor", quality);
    // The cast keeps the low eight bits, so a part has to lie between 0 and 255: 256 would turn
    // into 0.
    const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(rgb[i].integer(255)); };
    return {part(0), part(1), part(2)};
}
std::string CCCommonUtilsForLua::getToolKuangByColor(int color) {
    return host().call<std::string>("getToolKuangByColor", color);
}
std::string CCCommonUtilsForLua::getResourceIconByType(int type) {
    return host().call<std::string>("getResourceIconByType", type);
}
std::string CCCommonUtilsForLua::getResourceIconByTypeNew(int type) {
    return host().call<std::string>("getResourceIconByTypeNew", type);
}
std::string CCCommonUtilsForLua::getCountryIconByName(const std::string& name) {
    return host().call<std::string>("getCountryIconByName", name);
}
std::string CCCommonUtilsForLua::getResourceNameByType(int type) {
    return host().call<std::string>("getResourceNameByType", type);
}
double CCCommonUtilsForLua::getCurResourceByType(int type) { return host().call<double>("getCurResourceByType", type); }
// The comparison is left to the host. The amount is a 64-bit integer, so it may exceed what an int
// holds.
bool CCCommonUtilsForLua::isEnoughResourceByType(int type, std::int64_t amount) {
    return host().call<bool>("isEnoughResourceByType", type, amount);
}
int CCCommonUtilsForLua::getGoldBuyItem(const ItemId& itemId) {
    return host().call<int>("getGoldBuyItem", itemId.text());
}
int CCCommonUtilsForLua::getMGoldByTime(double seconds) { return host().call<int>("getMGoldByTime", seconds); }
// Without a queue type the unset optional still goes along as the second argument; getMGoldByTime
// above is a different host operation and has no such argument.
int CCCommonUtilsForLua::getGoldByTime(double seconds, std::optional<int> queueType) {
    return host().call<int>("getGoldByTime", seconds, queueType);
}
int CCCommonUtilsForLua::getQueueTypeByBuildType(int buildingType) {
    return host().call<int>("getQueueTypeByBuildType", buildingType);
}
double CCCommonUtilsForLua::getResGlodByType(int resourceType, double amount) {
    return host().call<double>("getResGlodByType", resourceType, amount);
}
// Takes whole seconds: a remaining time worked out from the double of getLocalTime loses its
// fraction before the host sees it.
std::string CCCommonUtilsForLua::timeLeftToCountDown(int seconds) {
    return host().call<std::string>("timeLeftToCountDown", seconds);
}
std::string CCCommonUtilsForLua::timeStampToYMD(double seconds) {
    return host().call<std::string>("timeStampToYMD", seconds);
}

// Works without the host and gives back at least one piece. Empty pieces are kept: "a,,b" split at
// "," gives "a", "" and "b", "a," gives "a" and "", and an empty text gives one empty piece. The
// pieces are copies, so they outlive the text that was passed in.
std::vector<std::string> CCCommonUtilsForLua::splitString(std::string_view text, std::string_view delimiter) {
    std::vector<std::string> pieces;
    // An empty delimiter would be found at 0 each time and take nothing off the text, so the loop
    // would never end. Testing for it first leaves the whole text as the single piece.
    for (std::size_t end; !delimiter.empty() && (end = text.find(delimiter)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, end));
        // Only the view moves on, past the piece and the whole delimiter; the caller's characters
        // stay as they are.
        text.remove_prefix(end + delimiter.size());
    }
    // What follows the last delimiter, or the whole text if there was none.
    pieces.emplace_back(text);
    return pieces;
}

void CCCommonUtilsForLua::setButtonTitle(Button* button, std::string_view title) {
    host().call("setButtonTitle", ref(button), title);
}
void CCCommonUtilsForLua::setButtonSprite(Button* button, std::string_view frameName) {
    host().call("setButtonSprite", ref(button), frameName);
}
void CCCommonUtilsForLua::setSpriteGray(Node* sprite, bool gray) { host().call("setSpriteGray", ref(sprite), gray); }
void CCCommonUtilsForLua::setSpriteMaxSize(Node* sprite, float limit, bool force) {
    host().call("setSpriteMaxSize", ref(sprite), limit, force);
}
// Hangs a new node into the given one and lets the host build the background on that. The node
// must exist and have its final size already, because size and position are worked out once, here.
void CCCommonUtilsForLua::makeBatchBG(Node* node, Vec2 anchor) {
    constexpr int kTiled = 1;
    const Size area = node->getContentSize();
    const NodePtr point = Node::create();
    // The anchor is a share of the area: 0.5 and 0.5 in an area of 200 by 100 put the point at
    // 100, 50.
    point->setPosition(area.width * anchor.x, area.height * anchor.y);
    // The order of -1 places the background below children that have order 0.
    node->addChild(point, -1);
    // Size and anchor each travel as an array of two numbers, width or x first.
    host().call("makeBatchBG", point, Array{area.width, area.height}, Array{anchor.x, anchor.y}, kTiled);
}
// Here the item goes as a number, unlike in the look-ups by id above. The labels follow in the
// order count, name, description, which the compiler can't check, as all three have the same type.
void CCCommonUtilsForLua::createGoodsIcon(const ItemId& itemId, Node* parent, Size size, Label* count, Label* name,
                                          Label* description, std::optional<float> op) {
    host().call("createGoodsIcon", itemId.number(), ref(parent), Array{size.width, size.height}, ref(count), ref(name),
                ref(description), op);
}
