// The entry on the main screen's top edge that shows on the world map while the own kingdom's throne is fought for.
#include "CommonLib/Openers.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/SceneController.h"
#include "host/SceneId.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"

namespace {

bool isFoughtFor() {
    constexpr int kThroneFight = 3;
    const ServerType server = GlobalData::serverType();
    const bool isHome = server == SERVER_NORMAL || server == SERVER_TEST || server == SERVER_INNER_TEST;
    return SceneController::getCurrentSceneId() == SCENE_ID_WORLD && isHome &&
           WorldController::getKingActivityStateByType(0) == kThroneFight && !GlobalData::crossThroneObTag();
}

class KingdomWarIcon : public HudIcon {
public:
    explicit KingdomWarIcon(Size layer) {
        constexpr float kSide = 100;
        CCLoadSprite::doLoadResource("World/World_2.plist");
        hudParts::placeOnTopEdge(*this, {layer.width / 2, layer.height}, kSide, "m_newKingdomWarBg2");
        if (const NodePtr picture = hudParts::addScaled(*this, "icon_216000.png", 1, {kSide / 2, kSide / 2}))
            picture->setName("m_newKingdomWarBg");
    }

    void onEnter() override {
        setVisible(false);
        // Also while the component layer is hidden.
        scheduleInScene([this](float) { setVisible(isFoughtFor()); }, 1);
    }
    void touchEvent() override { openFull("NewKingdomWarView"); }
};

const HudIconRows icons{{"m_newKingdomWarNode", IconPlace::TopEdge, makesIcon<KingdomWarIcon>}};

}  // namespace
