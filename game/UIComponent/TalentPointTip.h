// A mark beside the lord's picture while he has talent points to spend.
#pragma once

#include "game/utility/HudIcon.h"

class TalentPointTip : public HudIcon {
public:
    static std::shared_ptr<TalentPointTip> create(Size nodeSize, Size layerSize);

    void onEnter() override;
    bool takesTouches() const override { return false; }

private:
    void AniStart();
    void onEnterFrame();

    NodePtr mark_;
};
