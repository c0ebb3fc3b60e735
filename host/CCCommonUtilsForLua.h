// The host's common services: configuration, device, names and icons by id, hints, and helpers for its nodes.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "host/ItemId.h"
#include "host/enums.h"

class Button;
class HostRef;
class Label;
class Node;

class CCCommonUtilsForLua {
public:
    // --- Configuration and switches. Features ask `isFunOpenByKey` of CommonLib/Config.h, which remembers the answers.
    /// A field of a configuration row; empty when the row or the field is missing.
    static std::string getPropById(const ItemId& rowId, std::string_view field);
    static bool isFunOpenByKey(std::string_view name);
    /// The same as the host says it: nothing while it has no answer.
    static Value askFunOpenByKey(std::string_view name);
    /// A switch that is on for test platforms and servers.
    static bool isTestPlatformAndServer(std::string_view name);
    static std::string getVersionCode();
    /// The running client is at least that version.
    static bool checkVersion(std::string_view version);
    static bool isTmpZipFileExist(std::string_view packageName);

    // --- Device and player.
    static bool isIosAndroidPad();
    static bool isIOS();
    /// Whose buildings the city shows: 0 to 2.
    static int RACETYPE();
    /// The language's code, such as "en" or "ar".
    static std::string getLanguage();
    /// The player is visiting another server.
    static bool isKuaFu();
    /// True for languages that are read from the right.
    static bool isFlip();
    /// Players may go to other kingdoms.
    static bool isServerCrossOpen();
    static double getEffectValueByNum(int number);
    /// The same with what holds for one building only.
    static double getEffectValueByNum(int number, std::string_view buildingUuid);

    // --- Floating texts.
    static void flyHint(std::string_view text) { flyHint("", "", text); }
    static void flyHint(std::string_view icon, std::string_view title, std::string_view text,
                        std::optional<float> time = {}, std::optional<float> dy = {}, std::optional<bool> flag = {});
    static void flyText(std::string_view text);
    /// A hint at the host's usual place.
    static void flyHintWithDefault(std::string_view icon, std::string_view title, std::string_view text);
    /// False for refusals that the host shows in its own way.
    static bool isAllowShowHandleRecieveErrorDialog(std::string_view errorCode);

    // --- Names, pictures and prices.
    static std::string getNameById(const ItemId& id);
    /// The frame that shows an item.
    static std::string getIcon(const ItemId& itemId);
    /// The frame that shows an effect.
    static std::string getICon(const ItemId& effectId);
    /// The host has a newer variant of this picture.
    static bool isNewIcon(std::string_view picture);
    /// The background frame of a quality colour.
    static std::string getToolBgByColor(int color);
    static std::string getResourceIconByType(int type);
    static std::string getResourceNameByType(int type);
    static bool isEnoughResourceByType(int type, std::int64_t amount);
    static int getGoldBuyItem(const ItemId& itemId);
    /// What it costs in gold to skip that many seconds, or to buy what is missing of a resource.
    static int getGoldByTime(double seconds, std::optional<int> queueType = {});
    static int getResGlodByType(int resourceType, double amount);
    /// The countdown text of a number of seconds.
    static std::string timeLeftToCountDown(int seconds);

    /// Every piece between delimiters, empty ones included.
    static std::vector<std::string> splitString(std::string_view text, std::string_view delimiter);

    // --- Nodes.
    /// Sets a button's title for all its states.
    static void setButtonTitle(Button* button, std::string_view title);
    static void setButtonSprite(Button* button, std::string_view frameName);
    static void setSpriteGray(Node* sprite, bool gray);
    /// Fits a sprite into a square of that many points; forced, smaller ones grow.
    static void setSpriteMaxSize(Node* sprite, float limit, bool force = false);
    /// Tiles the host's background over a node, as large as the window.
    static void makeBatchBG(Node* node);
    /// Draws an item's icon into `parent`, with its count, name and description where there are labels for them.
    static void createGoodsIcon(const ItemId& itemId, Node* parent, Size size, Label* count = nullptr,
                                Label* name = nullptr, Label* description = nullptr, std::optional<float> op = {});
};
