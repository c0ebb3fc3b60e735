// The neutral land's entry on the main screen: it shows while there is something to do there.
#include "CommonLib/Openers.h"
#include "game/controller/ActivityController.h"
#include "game/utility/HudIcon.h"
#include "game/utility/UiCompoentParts.h"
#include "host/NeutralLandValues.h"

namespace {

constexpr char kNeutralLand[] = "57131";

class NeutralLandIcon : public HudIcon {
public:
    // Hidden until updateEvent() finds the land open.
    NeutralLandIcon() { setVisible(false); }

    void updateEvent() override {
        // The picture is added once; later updates find a child and only settle whether the icon
        // shows.
        if (getChildren().empty()) {
            constexpr int kSheets = 500;
            hudParts::addEventPicture(*this, ActivityController::getActObj(kNeutralLand).getIconFrame(),
                                      "Ativity_iconLogo_1.png", kSheets);
        }
        setVisible(!isInWorld() && neutralLandValues::isOpen());
    }
    // Leaving the world doesn't show the icon here: that waits for the next updateEvent(), which
    // asks again whether the land is open.
    void onSceneChanged(int) override {
        if (isInWorld()) setVisible(false);
    }
    void touchEvent() override { openDialog("ActivityViewPlus", {kNeutralLand}); }
};

const HudIconRows icons{{"m_NeutralNode", IconPlace::NeutralLand, makesIcon<NeutralLandIcon>}};

}  // namespace
