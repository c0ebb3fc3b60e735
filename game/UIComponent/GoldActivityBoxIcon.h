// The gift packs' entry as an icon of its own.
#pragma once

#include "game/utility/HudIcon.h"

class GoldActivityBoxIcon : public HudIcon {
public:
    static std::shared_ptr<GoldActivityBoxIcon> create(Size nodeSize);

    void onEnter() override;
    void touchEvent() override;

private:
    void refreshData();
};
