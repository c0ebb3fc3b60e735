// The host's door for the feature layer: requests, texts, clocks, and screens and places of its own.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "host/ItemId.h"
#include "host/Value.h"

class Label;
class Node;

class LuaController {
public:
    /// Sends a request to the game server. Features derive from LuaCommandBase instead.
    static void sendCMD(std::string_view name, const Dictionary& params);
    /// The text of an id with up to five placeholders filled. Features call `getLang` of CommonLib/Lang.h.
    static std::string getLang(std::string_view id, const Values& arguments = {});
    /// The host's text of a duration.
    static std::string getSECLang(int seconds);

    static void flyHint(std::string_view text) { flyHint("", "", text); }
    static void flyHint(std::string_view icon, std::optional<std::string_view> title,
                        std::optional<std::string_view> text, std::optional<float> proY = {},
                        std::optional<bool> isMid = {}, std::optional<float> time = {}, std::optional<float> dy = {});
    static void showFAQ(const ItemId& faqId);

    /// Starts the purchase of a gift pack; "pay_return" or "pay_failed" tells its end.
    /// `option` is what the player chose of a pack that offers a choice, counted from 0. Features ask
    /// `LiBaoController::beginPayment` first.
    static void callPayment(std::string_view packId, std::optional<int> option = {});
    /// The host's screens around a gift pack: all that it holds, whom to send it to, and how to bind the account.
    static void showDetailPopup(std::string_view packId);
    static void toSelectUser(std::string_view packId);
    static void showBindGuide();
    /// Closes every popup, the sale's place included.
    static void removeAllPopup();
    /// A price in the store's currency: what the store says of the product, or the dollars given.
    static std::string getDollarString(std::string_view dollar, std::string_view productId = {});
    /// Opens a screen of the host: "name" names it, the other entries are its arguments.
    static void openPopViewInLua(const Dictionary& arguments);
    /// Loads or releases a numbered bundle of sheets.
    static void doResourceByCommonIndex(int index, bool load);
    /// Opens the bag: 0 its items, 1 its shop page.
    static void openBagView(int page);
    static void gotoWorldTile(int index);

    /// Where the host wants the sale page, or nothing.
    static std::shared_ptr<Node> getSaleViewContainer();

    static void addItemIcon(Node* node, const ItemId& itemId, Label* name = nullptr);
    static void addSkeletonAnimation(Node* node, std::optional<std::string_view> dataFile = {},
                                     std::optional<std::string_view> atlasFile = {},
                                     std::optional<std::string_view> animation = {}, std::optional<float> scale = {});
    /// The touch layer of the city scene, or nothing.
    static std::shared_ptr<Node> getImperialTouchLayer();
};
