// Where to get more of an item: gift packs that hold it, and the ways to earn, buy, make or use it.
#pragma once

#include <string>
#include <vector>

#include "ItemGetMethodView_ui.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"

class ItemGetMethodView : public PanelPopup {
public:
    /// Nothing for an item that no way is known for. `param` is handed to the jumps, such as the hero whose fragments
    /// are bought; a dragon's own screen ("DragonInfo_New") stays open behind most of them.
    static std::shared_ptr<ItemGetMethodView> create(const ItemId& itemId, const Value& param = {},
                                                     const std::string& fromView = {});

    void onEnter() override;
    void onCleanup() override;

    std::shared_ptr<ItemGetMethodView_ui> ui;

private:
    void refreshView();
    /// The gift packs of that place; false when there are none.
    bool showPacks(const std::string& showType);
    void arrange(bool hasPacks);

    /// Ids of the ways, in their order.
    std::vector<std::string> ways_;
    /// Where the gift packs that hold the item are sold.
    std::string showType_;
    Value param_;
    std::string fromView_;
};
