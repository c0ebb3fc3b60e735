// How a battle for a throne ended. On its battlefield this is the way home.
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingOfAllServerOverCell_ui.h"
#include "KingOfAllServerOverView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/ThroneDialog.h"
#include "host/CommonNodes.h"
#include "host/YesNoDialog.h"

// One line of the ranking. The rank stays a Value because it is used in two ways: as a number to
// choose the medal, and as the text to show.
struct ThroneRank {
    explicit ThroneRank(const Dictionary& record)
        : player(record), rank(record["rank"]), occupyTime(record.number("occupyTime")) {}

    ThronePlayer player;
    Value rank;
    /// In seconds.
    double occupyTime;

    /// This list writes "# 12(ABC)Ann".
    std::string displayName() const {
        // The substr(1) drops the leading sign of the usual name, so that "#12(ABC)Ann" becomes "#
        // 12(ABC)Ann". A name without a kingdom has no such sign and must stay whole.
        return player.kingdom.empty() ? player.displayName() : "# " + player.displayName().substr(1);
    }
};

class CrossThroneBattleRankCell : public TableViewCell {
public:
    void refreshCell(const ThroneRank& row) {
        const std::array<Sprite*, 3> medals = {ui->m_numSprite1, ui->m_numSprite2, ui->m_numSprite3};
        const int rank = row.rank.integer();
        // Each medal is switched on or off for every row, because a reused cell still shows those
        // of its previous one.
        for (std::size_t i = 0; i < medals.size(); ++i) medals[i]->setVisible(rank == static_cast<int>(i) + 1);
        // Ranks 1 to 3 show a medal and an empty number. Rank 4, and also a rank of 0, shows its
        // text instead.
        const bool hasMedal = rank >= 1 && rank <= static_cast<int>(medals.size());
        ui->m_numLabel->setString(hasMedal ? std::string() : row.rank.text());
        ui->m_nameLabel1->setString(row.displayName());
        ui->m_timeLabel1->setString(format_time(row.occupyTime));
    }

    std::shared_ptr<KingOfAllServerOverCell_ui> ui;
};

// Lists the ranking and names the winner. create() turns the records into rows and finds the king
// among them; result() builds the closing sentence from that, once for the view and again for the
// question that precedes the way home.
class CrossThroneBattleRankView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThroneBattleRankView> create(const Array& ranking);

    void onOkButtonClick();

    std::shared_ptr<KingOfAllServerOverView_ui> ui;

private:
    /// On a battlefield only the button leads out of here.
    void touchedOutside() override {
        if (!thrones().isOnBattleServer()) closeSelf();
    }
    // Depends on king_, so it gives the full sentence only after create() has gone through the
    // ranks.
    std::string result() const { return getLang("138339", king_, thrones().getDespotCastleNameByServerId()); }

    std::string king_;
};

namespace {

const ScreenRows screens{
    {"CrossThroneBattleRankView",
     creates<&CrossThroneBattleRankView::create>,
     {Array{Dictionary{{"rank", 1}, {"kingdom", "31"}, {"abbr", "WLF"}, {"name", "Hrolf"}, {"occupyTime", 5025}},
            Dictionary{{"rank", 2}, {"kingdom", "12"}, {"abbr", "HRT"}, {"name", "Maud"}, {"occupyTime", 1500}},
            Dictionary{{"rank", 3}, {"kingdom", "27"}, {"name", "Tamsin of the Long Marsh"}, {"occupyTime", 640}},
            Dictionary{{"rank", 4}, {"kingdom", "8"}, {"abbr", "OAK"}, {"name", "Wilmot"}, {"occupyTime", 35}}}}},
};

}  // namespace

std::shared_ptr<CrossThroneBattleRankView> CrossThroneBattleRankView::create(const Array& ranking) {
    auto view = std::make_shared<CrossThroneBattleRankView>();
    if (!KingOfAllServerOverView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    view->standOver(ui.m_touchNode);
    std::vector<ThroneRank> ranks;
    for (const Dictionary& entry : ranking.records()) ranks.emplace_back(entry);
    for (const ThroneRank& each : ranks) {
        // Has to happen before result() is used below. Without a record of rank 1 the name stays
        // empty, and of several the last one counts.
        if (each.rank.integer() == 1) view->king_ = each.displayName();
    }
    ui.m_nameLabel->setString(getLang("170009"));
    ui.m_timeLabel->setString(getLang("138338"));
    // Elsewhere there is no despot castle to name, so the title and description keep what the
    // layout gave them.
    if (thrones().isDespotServer()) {
        ui.m_titleLabel->setString(thrones().getDespotCastleNameByServerId());
        ui.m_desLabel->setString(view->result());
    }
    CCCommonUtilsForLua::setButtonTitle(ui.m_okButton, getLang("confirm"));
    ui.setTableViewDataSource<CrossThroneBattleRankCell>(ui.m_listNode, ranks);
    return view;
}

void CrossThroneBattleRankView::onOkButtonClick() {
    // Off the battlefield the button merely closes the view. On it, leaving is handed to the
    // dialog as its action instead of being done at once, so the player sees the result and is
    // asked first.
    if (!thrones().isOnBattleServer()) return closeSelf();
    YesNoDialog::show(result(), [] { CrossThroneManager::exitCrossThrone(); });
}
