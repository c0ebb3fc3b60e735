// The entry on the main screen's top edge that shows while a buff of the whole server works.
#include "CommonLib/Openers.h"
#include "game/TimeLimitBuff/TimeLimitBuffManager.h"
#include "game/utility/HudIcon.h"
#include "game/utility/Skeletons.h"
#include "game/utility/UiCompoentParts.h"

namespace {

class TimeLimitBuffIcon : public HudIcon {
public:
    explicit TimeLimitBuffIcon(Size layer) {
        constexpr float kFromRight = 500, kSide = 90;
        hudParts::placeOnTopEdge(*this, {layer.width - kFromRight, layer.height}, kSide, "m_timeLimitBuffBg");
        // The art comes with the game's downloads.
        skeleton_ = createDownloadedSkeleton("skeleton.json", "sk_TimeLimitBuffCell_face.atlas", "animation", false);
        if (!skeleton_) return;
        // In its own size, whatever that of the entry is.
        constexpr float kLower = 30;
        skeleton_->setScale(1 / hudParts::kTopEdgeScale);
        skeleton_->setPosition(kSide / 2, kSide / 2 - kLower / hudParts::kTopEdgeScale);
        addChild(skeleton_);
    }

    void onEnter() override {
        setVisible(false);
        // Also while the component layer is hidden.
        scheduleInScene([this](float) { refresh(); }, 1);
    }
    void touchEvent() override { openDialog("TimeLimitBuffView"); }

private:
    void refresh() {
        setVisible(TimeLimitBuffManager::checkEnableState());
        if (skeleton_) skeleton_->setAnimation(0, "animation", false);
    }

    std::shared_ptr<SkeletonAnimation> skeleton_;
};

const HudIconRows icons{{"m_timeLimitBuffNode", IconPlace::TopEdge, makesIcon<TimeLimitBuffIcon>}};

}  // namespace
