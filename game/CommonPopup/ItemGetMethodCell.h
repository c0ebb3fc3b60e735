// One way to get an item, and the jump to it.
#pragma once

#include <string>

#include "ItemGetMethodCell_ui.h"
#include "host/Value.h"

/// Numbers of the configuration.
enum class ItemGetType {
    HeldItem = 0,
    GoldExchange,
    DragonTower,
    Activity,
    Merchant,
    Store,
    DragonExplore,
    HeroBuyFragment,
    JumpToBuild,
    OpenDailyActivity,
    JumpToWorld,
    OpenHeroTowerHomeView,
    DragonBag,
    AllianceTreasure,
    AllianceQuest,
    StoreBagView,
    ActivityView,
    AllianceShop,
    KingdomLiBao,
    HeroGetRolate,
    CivPrestage,
    CivShop,
    ComposeMaterial,
    WorkerProduce,
    HeroAutoBattle,
    UseTool,
    UseRes,
    NoGoBtn,
};

class ItemGetMethodCell : public Layer {
public:
    static constexpr float kWidth = 560;
    static constexpr float kHeight = 80;

    /// `way` is a row of the configuration; what else the jump needs comes from whoever opened the list.
    static std::shared_ptr<ItemGetMethodCell> create(const Dictionary& way, const Value& param,
                                                     const std::string& fromView);

    void onClickGet();

    std::shared_ptr<ItemGetMethodCell_ui> ui;

private:
    ItemGetType type() const { return static_cast<ItemGetType>(way_.integer("type", -1)); }
    std::string text() const;
    std::string picture() const;
    void showHeldItem();
    void useHeldItem() const;
    /// Closes what is in the way and opens a screen of the host.
    void endIn(std::string_view hostScreen) const;

    Dictionary way_;
    Value param_;
    std::string fromView_;
};
