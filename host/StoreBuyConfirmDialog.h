// The host's purchase dialog.
#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/Geometry.h"
#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/Notification.h"
#include "host/OpenQuestions.h"

/// What the player agreed to buy was bought.
constexpr Notification MSG_BUY_CONFIRM_OK{"buy.confirm.ok"};

/// Of what is sold by the pack: how many one pack holds, and what it costs without its discount.
struct StorePack {
    std::optional<int> units = {};
    std::optional<int> fullPrice = {};
};

class StoreBuyConfirmDialog : public HostRef {
public:
    using HostRef::HostRef;

    /// Empty when no dialog can be shown. `buy` gets the chosen count, 1 when none comes; tie it to its screen. The point
    /// is where a bought item starts to fly, in the window; the currency is a `WorldResourceType` or an item id.
    static StoreBuyConfirmDialog showForLua2(std::string_view icon, std::string_view title, std::string_view text,
                                             int price, int color, std::function<void(int count)> buy, Vec2 from,
                                             const ItemId& currency, const StorePack& pack = {}) {
        std::function<void(Value)> chosen;
        if (buy) chosen = [buy = std::move(buy)](const Value& count) { buy(count.integer(1)); };
        return HostRef::named("StoreBuyConfirmDialog")
            .call<StoreBuyConfirmDialog>("showForLua2", icon, title, text, price, color,
                                         callback(agreed(std::move(chosen))), Array{from.x, from.y}, currency,
                                         pack.units, pack.fullPrice);
    }
    /// For one thing that is sold as it is, without a choice of how many.
    static StoreBuyConfirmDialog showForLua(std::string_view icon, std::string_view title, std::string_view text,
                                            int price, int color, std::function<void()> buy, Vec2 from,
                                            const ItemId& currency) {
        return HostRef::named("StoreBuyConfirmDialog")
            .call<StoreBuyConfirmDialog>("showForLua", icon, title, text, price, color,
                                         callback(agreed(std::move(buy))), Array{from.x, from.y}, currency);
    }
    /// Adds a slider for up to `most` of them.
    void showSliderBar(int most) const { call("showSliderBar", most); }
    /// What the "yes" does, in place of what it was opened with.
    void setYesCallback(std::function<void()> buy) const { call("setYesCallback", callback(agreed(std::move(buy)))); }
    /// Runs when it has closed, whatever the player answered.
    void setCloseCallback(std::function<void()> closed) const { call("setCloseCallback", callback(std::move(closed))); }
    void closeSelf() const { call("closeSelf"); }
};
