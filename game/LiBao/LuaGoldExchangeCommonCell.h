// One item of a gift pack, as the store's lists show it. A tap explains it.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "game/utility/PackContents.h"

class Marquee;

class LuaGoldExchangeCommonCell : public Layer {
public:
    /// Which layout it has: in a card, in a dialog, or among those of a monthly card.
    enum ShowType { kInCard = 0, kInDialog = 1, kInMonthCard = 2 };

    /// Stays empty when its layout can't be loaded.
    static std::shared_ptr<LuaGoldExchangeCommonCell> create(int showType = kInCard);
    void refresh(const PackItem& itemData);

    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
    void onTap(float x, float y) override;

private:
    struct Form {
        Node* node = nullptr;
        Node* iconNode = nullptr;
        Label* nameLabel = nullptr;
        Label* numLabel = nullptr;
        Label* desLabel = nullptr;
    };
    template <class Ui>
    void load();
    void showLargeName(const std::string& name);
    void showRewardList(const std::string& rewardInfo) const;

    Form small_;
    Form large_;  ///< for what the pack highlights; not in every layout
    Marquee* largeName_ = nullptr;
    LayerColor* shine_ = nullptr;
    float iconSize_ = 60;
    std::optional<PackItem> itemData_;
};
