// The ranking of the hunt for heirlooms: its rows, and the dialog that tells what each place wins.
#include "game/activityCenter/TreasureCollectRank.h"

#include <algorithm>
#include <array>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "TreasureCollectRankListCell_ui.h"
#include "TreasureCollectRankList_ui.h"
#include "game/command/TreasureCollectCommands.h"
#include "game/rank/RankPlace.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/RewardController.h"

// Goes from the event to its item and from the item to its icon. The icon is tested for being
// empty before the frame is looked up, since the frame's name would then be just ".png". If either
// test fails, nn_icon_jiangli.png is shown.
void showTreasure(Sprite& picture) {
    const std::string item = fieldOf(kTreasureEvent, "item_show");
    const std::string icon = fieldOf(item, "icon");
    const std::string frame = icon + ".png";
    picture.setFrame(!icon.empty() && CCLoadSprite::getSF(frame) ? frame : "nn_icon_jiangli.png");
}

std::shared_ptr<TreasureCollectRankCell> TreasureCollectRankCell::create() {
    auto cell = std::make_shared<TreasureCollectRankCell>();
    if (!TreasureCollectRankCell_ui::create(*cell)) return nullptr;
    // Every row shows the same heirloom, so the picture is set once here and refreshCell() does
    // not touch it.
    showTreasure(*cell->ui->m_treasureSpr);
    return cell;
}

void TreasureCollectRankCell::refreshCell(const TreasureRankRow& row, int idx) {
    // Rows are counted from 0 and places from 1, so the first row is place 1. The row carries no
    // rank of its own: the order of the list decides it.
    showPlace(*ui, idx + 1, false);
    ui->m_nameLabel->setString(row.name);
    ui->m_scoreLabel->setString(CC_ITOA(row.count));
}

namespace {

/// The places that win the same.
class TreasureCollectRankListCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& band, int idx) {
        constexpr int kFirstBand = 125021;
        // The band's name comes from the configuration and its rewards from the reply, and only
        // the index joins them: the third row, idx 2, reads record 125023. So the reply has to
        // list its bands in the same order as those records.
        ui->m_pLabelTTF5->setString(getLang(fieldOf(kFirstBand + idx, "name")));
        // Gathers each slot's three nodes so that the loop and the touch test can go by number.
        // Slot n always shows rewards_[n].
        slots_ = {{{ui->m_pNode1, ui->m_iconNode1, ui->m_num1},
                   {ui->m_pNode2, ui->m_iconNode2, ui->m_num2},
                   {ui->m_pNode3, ui->m_iconNode3, ui->m_num3},
                   {ui->m_pNode4, ui->m_iconNode4, ui->m_num4}}};
        rewards_ = readRewards(band.array("info"));
        for (std::size_t at = 0; at < slots_.size(); ++at) {
            // Set for every slot, also to hide, because a used cell may have shown more rewards
            // before. With two rewards, slots 3 and 4 disappear; a fifth reward would have no slot
            // and is not shown.
            slots_[at].place->setVisible(at < rewards_.size());
            if (at >= rewards_.size()) continue;
            constexpr int kOfAmounts = 4;
            const RewardEntry& reward = rewards_[at];
            // A reward without an id is an amount of some type and gets its picture from the type.
            // One with an id gets it from its own record.
            const RewardLook look = reward.id.empty() ? typeLook(reward.type, 0, kOfAmounts) : recordLook(reward);
            look.draw(*slots_[at].icon, {.scale = 0.9F});
            slots_[at].count->setString("x" + rewards_[at].count.text());
        }
    }

    // The hint appears as soon as a reward is pressed. The smaller of the two sizes is the limit,
    // so neither a hidden slot nor a reward without a slot is reached, and before the first
    // refreshCell() nothing is. A press beside the rewards is not claimed.
    bool onTouchBegan(float x, float y) override {
        for (std::size_t at = 0; at < std::min(slots_.size(), rewards_.size()); ++at) {
            if (!isTouchInside(slots_[at].place, x, y)) continue;
            const RewardEntry& reward = rewards_[at];
            const bool isAmount = reward.id.empty();
            const std::string name = isAmount ? RewardController::getNameByType(reward.type, reward.count)
                                              : LibaoCommonFunc::itemName(reward.id);
            const std::string text = name + " x " + reward.count.text();
            // An amount says all in one line, such as its name and " x 500". An item gets its
            // description on a second line.
            LuaController::flyHint(isAmount ? text : text + "\n" + LibaoCommonFunc::descriptionOf(reward));
            return true;
        }
        return false;
    }

    std::shared_ptr<TreasureCollectRankListCell_ui> ui;

private:
    struct Slot {
        Node *place, *icon;
        Label* count;
    };
    // Plain pointers to nodes of the cell's own layout, null until the first refreshCell().
    std::array<Slot, 4> slots_{};
    std::vector<RewardEntry> rewards_;
};

// Asks for the prizes when it is created and stays empty until they arrive as kTreasurePrizes,
// which it observes from onEnter() on.
class TreasureCollectRankList : public PopupBaseView {
public:
    static std::shared_ptr<TreasureCollectRankList> create() {
        auto view = std::make_shared<TreasureCollectRankList>();
        if (!TreasureCollectRankList_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        std::make_shared<GetTreasureRewardConfigCmd>()->send();
        return view;
    }
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kTreasurePrizes,
                                          [this](const Value& reply) { showPrizes(reply.dictionary()); });
    }

    std::shared_ptr<TreasureCollectRankList_ui> ui;

private:
    void showPrizes(const Dictionary& reply) {
        std::vector<Dictionary> bands;
        // The order of the reply is kept, as each cell finds its name by its row number.
        for (const Dictionary& band : reply.array("configs").records()) bands.push_back(band);
        ui->setTableViewDataSource<TreasureCollectRankListCell>(ui->m_pTableView9, bands);
    }
};

// The heirloom page opens this dialog by the same name, so the two strings have to be changed
// together.
const ScreenRows screens{{"TreasureCollectRankList", creates<&TreasureCollectRankList::create>}};

}  // namespace
