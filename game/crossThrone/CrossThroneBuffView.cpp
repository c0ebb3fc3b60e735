// What a throne gives to those who live under it.
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingOfAllServerBuffCell_ui.h"
#include "KingOfAllServerBuffView_ui.h"
#include "engine/Label.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/PopupBaseView.h"

class CrossThroneBuffCell : public TableViewCell {
public:
    void refreshCell(const CrossThroneManager::Buff& buff) {
        constexpr float kIcon = 80;
        // A reused cell still holds the picture of its former row, and the new one would be laid
        // over it.
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(buff.icon + ".png", CCLoadSpriteType_GOODS), kIcon);
        ui->m_nameLabel->setString(getLang(buff.name));
        // The description is a text id, and the parameter fills the place left open in that text.
        ui->m_detailLabel->setString(getLang(buff.desc, buff.param));
    }

    std::shared_ptr<KingOfAllServerBuffCell_ui> ui;
};

// Works in two steps: create() stores the battle type and its buffs, and onEnter() makes the title
// and list from them. Both fields must therefore be set before the view enters the scene.
class CrossThroneBuffView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneBuffView> create(int battleType);

    void onEnter() override {
        const bool isDespot = battleType_ == DESPOT_BATTLE;
        setTitleName(getLang(isDespot ? "138334" : "138335"));
        ui->setTableViewDataSource<CrossThroneBuffCell>(ui->m_listNode, buffs_);
    }

    std::shared_ptr<KingOfAllServerBuffView_ui> ui;

private:
    int battleType_ = DESPOT_BATTLE;
    std::vector<CrossThroneManager::Buff> buffs_;
};

namespace {

const ScreenRows screens{{"CrossThroneBuffView", creates<&CrossThroneBuffView::create>, {DESPOT_BATTLE}, Shown::Full}};

}  // namespace

std::shared_ptr<CrossThroneBuffView> CrossThroneBuffView::create(int battleType) {
    auto view = std::make_shared<CrossThroneBuffView>();
    if (!KingOfAllServerBuffView_ui::create(*view)) return nullptr;
    view->battleType_ = battleType;
    // Any type other than DESPOT_BATTLE counts as the empire's, just as in the choice of title in
    // onEnter(). The two conditions must stay alike, or the title would name one throne above the
    // buffs of the other.
    view->buffs_ = battleType == DESPOT_BATTLE ? thrones().getDespotBuffData() : thrones().getEmpireBuffData();
    return view;
}
