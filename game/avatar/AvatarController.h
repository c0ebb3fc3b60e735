// What the store and the wardrobe of skins hold.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "host/AvatarController.h"
#include "host/AvatarType.h"

/// One entry of the wardrobe.
struct AvatarViewWardrobeShowInfo {
    /// An item that lies in the bag and was not used yet.
    bool isInBag = false;
    /// Or the number of the type, for its classic look.
    int itemId = 0;
    /// In seconds of the world clock; -1 for never, 0 for what lies in the bag.
    double endTime = 0;

    bool isYongjiuStatus() const { return endTime == -1 || endTime > 1900000000; }
    /// All as text.
    Dictionary toDic() const {
        return {
            {"itemId", std::to_string(itemId)}, {"isInBag", isInBag ? "1" : "0"}, {"endTime", Value(endTime).text()}};
    }
    bool isClassic() const { return itemId < AVATAR_ITEM_IDS; }
};

/// The lists are made anew each time.
class AvatarController : public host::AvatarController {
public:
    using StoreLists = std::map<int, std::vector<int>>;
    using WardrobeLists = std::map<int, std::vector<AvatarViewWardrobeShowInfo>>;

    /// Items by skin type: those on sale, and those that the player wears.
    static StoreLists getAllATypeAndSellItemsInStore();
    /// By skin type. A type that the store has sold since the start of the host is there even when it is empty.
    static WardrobeLists getAllATypeAndItemsInWardrobe();
    /// In gold; 999999 for a skin that isn't sold.
    static int getSellPrice(int itemId);
    /// Worn, in the wardrobe or in the bag.
    static bool isAlreadyHave(int itemId);
    static bool isAlreadyHaveInWardrobeData(int itemId);
};
