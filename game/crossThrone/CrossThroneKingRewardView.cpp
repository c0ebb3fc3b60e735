// What the holder of a throne receives.
#include <array>
#include <memory>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "KingOfAllServerPrizeView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/ThroneDialog.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"

class CrossThroneKingRewardView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThroneKingRewardView> create(const std::string& dialogId);

    std::shared_ptr<KingOfAllServerPrizeView_ui> ui;

private:
    // Spreads the configured rewards over the three fixed places of the layout, the first of them
    // through showFirst.
    void showRewards(const std::string& rewards);
    void showFirst(const ToolInfo& item) const;
};

namespace {

const ScreenRows screens{{"CrossThroneKingRewardView", creates<&CrossThroneKingRewardView::create>, {"138370"}}};

}  // namespace

std::shared_ptr<CrossThroneKingRewardView> CrossThroneKingRewardView::create(const std::string& dialogId) {
    auto view = std::make_shared<CrossThroneKingRewardView>();
    if (!KingOfAllServerPrizeView_ui::create(*view)) return nullptr;
    view->ui->m_titleLabel->setString(getLang(dialogId));
    view->ui->m_detailLabel->setString(getLang(thrones().isDespotServer() ? "138355" : "138378"));
    // The text comes from the configuration row of the current server. Where it yields no pairs,
    // showRewards fills no slot.
    view->showRewards(thrones().getDespotPropertyByKey("reward_show"));
    view->standOver(view->ui->m_touchNode);
    return view;
}

/// "id;count" pairs with "|" between them.
void CrossThroneKingRewardView::showRewards(const std::string& rewards) {
    constexpr Size kIcon{108, 108};
    struct Slot {
        // Pointers to nodes of ui, used only during the call. A null count marks the first slot,
        // which has no count label.
        Node* icon;
        Label *name, *count;
    };
    // The number labels are counted one behind the icons: slot 2 writes to m_numLabel1 and slot 3
    // to m_numLabel2.
    const std::array<Slot, 3> slots = {{{ui->m_iconNode1, ui->m_iconLabel1, nullptr},
                                        {ui->m_iconNode2, ui->m_iconLabel2, ui->m_numLabel1},
                                        {ui->m_iconNode3, ui->m_iconLabel3, ui->m_numLabel2}}};
    std::size_t shown = 0;
    for (const auto& parts : splitRows(rewards, "|", ";")) {
        // A piece that isn't a pair is passed over without using up a slot, and pairs beyond the
        // third are dropped. With "a;1|b|c;2|d;3|e;4", a, c and d are shown with the counts 2 and
        // 3 on the last two, while b and e are left out.
        if (parts.size() != 2 || shown == slots.size()) continue;
        const Slot& slot = slots[shown++];
        const ToolInfo item = ToolController::getToolInfoByIdForLua(parts[0]);
        slot.name->setString(item.getName());
        if (slot.count) {
            slot.count->setString(CC_ITOA(tonumber(parts[1])));
            CCCommonUtilsForLua::createGoodsIcon(parts[0], slot.icon, kIcon);
        } else {
            showFirst(item);
        }
    }
}

// Draws the first reward larger than the others, 120 against 108, and builds its picture by hand:
// the icon on its node and the frame on a separate sprite. A colour of 3 loads "color_c_3.png".
void CrossThroneKingRewardView::showFirst(const ToolInfo& item) const {
    constexpr float kIcon = 120;
    ui->m_iconNode1->removeAllChildren();
    addPicture(*ui->m_iconNode1, CCLoadSprite::createSprite(item.get<std::string>("icon") + ".png"), kIcon);
    ui->m_colorSprite1->setFrame(CCLoadSprite::loadResource("color_c_" + std::to_string(item.color()) + ".png"));
}
