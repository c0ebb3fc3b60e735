// What a VIP or SVIP level gives, as the configuration tells it and as its page shows it.
#pragma once

#include <string>
#include <vector>

/// The levels by the numbers of their pages: 1 to 10 are VIP, those above are SVIP from 1 on.
namespace vipPages {

constexpr int kVipLevels = 10;
/// The configuration's row of a page.
constexpr int rowOf(int page) { return 7000 + page - 1; }
constexpr bool isSvip(int page) { return page > kVipLevels; }
/// Within its kind.
constexpr int levelOf(int page) { return isSvip(page) ? page - kVipLevels : page; }
/// "VIP 4", "SVIP 2"
std::string nameOf(int page);

}  // namespace vipPages

struct VipPrivilege {
    std::string key;
    std::string icon;
    std::string description;  ///< text id
    std::string value;
    /// Against the level below.
    bool isNew = false;
    bool isRaised = false;

    bool isGiftBox() const { return key == "gift_box"; }
    bool isStore() const { return key == "vip_store"; }
};

/// Those that the level has, in the order of its page.
std::vector<VipPrivilege> privilegesOf(int page);
