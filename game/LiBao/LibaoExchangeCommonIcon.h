// The gift packs' entry on the main screen: the art of the pack that heads the shop, with the time left of it.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "game/controller/GiftPack.h"

class LiBaoCommonIconNew_ui;

class LibaoExchangeCommonIcon : public Layer {
public:
    /// Nothing while the shop's first tab is empty.
    static std::shared_ptr<LibaoExchangeCommonIcon> create();

    void onEnter() override;

    std::shared_ptr<LiBaoCommonIconNew_ui> ui;

private:
    void showPack(const GiftPackPtr& pack);
    /// What the pack's art says of its icon: how its skeleton, picture and particles are laid out.
    bool initConfigData();
    void initCommonSkeleton();
    void initCommonIcon();
    void initParticale();
    void addParticles(Node& to, const Dictionary& group, Vec2 at, float scale, int order);
    void showChest();
    Node& addHolder(int order, float y = 0);
    void update();

    GiftPackPtr itemData;
    Dictionary m_cfg_table;
    std::string name_;  ///< of its art
};
