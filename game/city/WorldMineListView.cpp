// The neutral lands that the player's kingdom has to do with; a tap on one leads there.
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "WorldMineListCell_ui.h"
#include "WorldMineListView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/NeutralLand/NeutralLands.h"
#include "game/utility/HoldAtTop.h"
#include "game/utility/PanelPopup.h"

// Lists neutral lands from a server reply, one row for each land. The view opens with an empty
// list and asks for the lands when it enters; the reply replaces the list and, if the stage is a
// known one, sets the title and description. A row keeps its own land, so a tap can ask to enter
// it without going back to the view.
class WorldMineListCell : public Layer {
public:
    void refreshCell(const ListedNeutralLand& land, int idx) {
        land_ = land;
        // Every second row, starting with the first, has the ground, which sets neighbours apart.
        ui->m_bgImage->setVisible(idx % 2 == 0);
        ui->m_nameLabel->setString(getLang("165160") + "#" + std::to_string(land.worldId));
        ui->m_stageLabel->setString(land.stageText());
        ui->m_productionLabel->setString(getLang("165173", land.product()));
        ui->m_ownerLabel->setString(getLang("165174", "#" + std::to_string(land.owner)));
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    bool isTap(const Touch& touch) const override {
        // A move of 20 or more in either direction is a drag and must not lead the player away.
        return std::fabs(touch.way().x) < 20 && std::fabs(touch.way().y) < 20;
    }
    void onTap(float, float) override { land_.askToEnter(); }

    std::shared_ptr<WorldMineListCell_ui> ui;

private:
    ListedNeutralLand land_;
};

class WorldMineListView : public PanelPopup {
public:
    static std::shared_ptr<WorldMineListView> create() {
        auto view = std::make_shared<WorldMineListView>();
        if (!WorldMineListView_ui::create(*view)) return nullptr;
        view->watchOutside(view->ui->m_touchNode1, Closes::AtPressOutside);
        // Still empty here; this sets up the table that refreshView updates.
        view->ui->setTableViewDataSource<WorldMineListCell>(view->ui->m_listNode, view->lands_);
        constexpr float kBeyondTop = 10;
        holdAtTop(*view->ui->m_listNode, kBeyondTop);
        return view;
    }

    void onEnter() override {
        request(this, "neutral.worldinfo.list", {},
                [this](const Dictionary& reply) { refreshView(readNeutralLands(reply)); });
    }

    std::shared_ptr<WorldMineListView_ui> ui;

private:
    /// The first land says where all of them stand.
    void refreshView(std::vector<ListedNeutralLand> lands) {
        lands_ = std::move(lands);
        ui->updateTableViewDataSource<WorldMineListCell>(ui->m_listNode, lands_);
        // An empty reply clears the rows but leaves the title alone; front() below needs at least
        // one land.
        if (lands_.empty()) return;
        const NeutralLandState stage = lands_.front().stage;
        // Relies on the order of the stages in the enum. A stage outside this span has no text
        // here, so the labels keep what they had.
        if (stage < NeutralLandPreFight || stage > NeutralLandCarry) return;
        const bool isHarvest = stage == NeutralLandCarry;
        ui->m_titleLabel->setString(getLang(isHarvest ? "165170" : "165169"));
        ui->m_desLabel->setString(getLang(isHarvest ? "165172" : "165171"));
    }

    std::vector<ListedNeutralLand> lands_;
};

namespace {

const ScreenRows screens{{"WorldMineListView", creates<&WorldMineListView::create>}};

}  // namespace
