// The entry of the main screen through which a king has his server merged with another.
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/utility/HudIcon.h"
#include "game/utility/Particles.h"
#include "game/utility/UiCompoentParts.h"

namespace {

// The look is built once in the constructor; afterwards only the visibility changes. It is asked
// for with false, so that a player who isn't king never gets the entry shown.
class MergeServerIcon : public HudIcon {
public:
    MergeServerIcon() {
        hudParts::addScaled(*this, "mergeServerIcon.png", 1);
        for (const char* effect : {"CombineServer_0", "CombineServer_1"}) addParticle(*this, effect, hudParts::kMiddle);
        constexpr float kFontSize = 20;
        constexpr Color3 kText{255, 250, 230};
        constexpr char kPlate[] = "shengdianBoard_03.png";
        const hudParts::Strip plate = hudParts::addStrip(*this, kPlate, {45, 10}, getLang("167051"),
                                                         hudParts::stretched(kPlate, 1.5f), kFontSize);
        // A strip may come without a label, and then there is nothing to colour.
        if (plate.label) plate.label->setColor(kText);
    }

    void onEnter() override { setVisible(getMergeServerState(false)); }
    // Hidden in the world. The state is asked again because the break between merges may have run
    // out since the last scene.
    void onSceneChanged(int) override { setVisible(!isInWorld() && getMergeServerState(false)); }
    void touchEvent() override { openFull("MergeServerView"); }
};

const HudIconRows icons{{"m_mergeServerNode", IconPlace::MergeServer, makesIcon<MergeServerIcon>}};

}  // namespace
