// The miracle's defence, over the world map of a neutral land.
#include <algorithm>
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonsterPro_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/utility/HudProgressBar.h"
#include "host/CCLoadSprite.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldMapView.h"

namespace {

/// Between two reports of the server the value moves on by itself.
class MiraclePro : public HudProgressBar {
public:
    static std::shared_ptr<MiraclePro> create() {
        constexpr int kSheets = 305;
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        auto bar = std::make_shared<MiraclePro>();
        bar->setName("m_monsterProNode");
        bar->ui = CCBReaderLoad<MonsterPro_ui>(*bar);
        if (!bar->ui) return nullptr;
        bar->place(bar->ui->nodeccb, *bar->ui->m_mainNode);
        bar->clipNode = Node::create();
        bar->clipNode->setClipping(true);
        bar->ui->m_node->addChild(bar->clipNode);
        // The three fills move under a clipping node, so the bar is shortened by narrowing that
        // node and no picture is stretched. takeChild() hands each fill over, and the pointers in
        // ui go on pointing at them.
        for (Node* fill : bar->fills()) bar->clipNode->addChild(bar->ui->m_node->takeChild(fill));
        // Needs ui and clipNode, so it stands last.
        bar->refreshSelf();
        return bar;
    }

    void onEnter() override {
        HudProgressBar::onEnter();
        scheduleInScene([this](float) { refreshSelf(); }, 1);
    }

    void onTouched() override {
        // refreshSelf() hides the bar outside a fight, and then a touch must not move the map.
        if (!isVisible() || PopupViewController::getCurrViewCount() > 0) return;
        const WorldMapView map = WorldMapView::instance();
        constexpr int kMiracle = 1;
        // The first row of type 1 ends the search. Without a map all rows are passed over and
        // nothing happens.
        for (const auto& [id, row] : getGroupByKey("item_neutralServer_building").records()) {
            if (row.integer("type") != kMiracle || !map) continue;
            const int tile =
                WorldController::getIndexByPoint(Dictionary{{"x", row.integer("x")}, {"y", row.integer("y")}});
            return map.gotoTilePoint(WorldController::getPointByIndex(tile));
        }
    }

    std::shared_ptr<MonsterPro_ui> ui;

private:
    std::vector<Node*> fills() const { return {ui->m_spr, ui->m_sprGreen, ui->m_sprBlue}; }

    /// Blue stands, green rises, the plain one falls.
    void showFill(KingdomMiracleState state) {
        // A state outside the known range leaves the fills as they were.
        if (state < KingdomMiracleState::Creating || state > KingdomMiracleState::Protecting) return;
        ui->m_sprGreen->setVisible(state == KingdomMiracleState::Fixing);
        ui->m_spr->setVisible(state == KingdomMiracleState::Destroying);
        // Read back from the other two, so exactly one fill shows.
        ui->m_sprBlue->setVisible(!ui->m_sprGreen->isVisible() && !ui->m_spr->isVisible());
    }

    void refreshSelf() override {
        // Hidden first and shown only at the end, so that each early return leaves the bar hidden.
        setVisible(false);
        // A maximum of 0 means that no defence has been reported, and it can't serve as a divisor
        // below.
        if (neutralLand().m_miracleMaxDef <= 0) return;
        const MiracleDefence miracle = neutralLand().miracle();
        const double value = miracle.at(getTimeStamp());
        showFill(miracle.state);
        ui->m_label->setString(getLang("165040") + CC_ITOA(std::trunc(value)) + "/" +
                               CC_ITOA(std::trunc(miracle.most)));
        const Size full = ui->m_node->getContentSize();
        // At 750 of 1000 the node is three quarters of the full width: 150 of 200. The clamp keeps
        // it between nothing and full, should the value run past either end.
        clipNode->setContentSize(full.width * static_cast<float>(std::clamp(value / miracle.most, 0.0, 1.0)),
                                 full.height);
        const bool isOnMap = SceneController::getCurrentSceneId() == SCENE_ID_WORLD && GlobalData::isOnNeutralServer();
        if (!isOnMap || neutralLand().m_state != NeutralLandFight) return;
        setVisible(true);
        moveBesideMarches();
    }

    NodePtr clipNode;
};

const ScreenRows screens{
    {"MiraclePro", creates<&MiraclePro::create>, {}, Shown::Node},
};

}  // namespace
