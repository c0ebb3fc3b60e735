#include "game/role/MedalNewNode.h"

#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/role/MedalCell.h"
#include "game/utility/CellRow.h"
#include "game/utility/ScrolledText.h"
#include "host/AchievementController.h"
#include "host/CCLoadSprite.h"

namespace {

/// Three medals on one ground.
struct MedalNewNodeCell : CellRow<MedalCell, 3> {
    static std::shared_ptr<MedalNewNodeCell> create() {
        auto row = CellRow::create<MedalNewNodeCell>();
        if (!row) return nullptr;
        const Size half{row->getContentSize().width / 2, row->getContentSize().height};
        for (const float x : {0.0f, half.width}) {
            const auto ground = CCLoadSprite::createSprite("KIng_picture_05.png");
            if (!ground) break;
            const Size size = ground->getContentSize();
            ground->setAnchorPoint(0, 0);
            ground->setScaleX(half.width / size.width);
            ground->setScaleY(half.height / size.height);
            ground->setPosition(x, 0);
            row->addChild(ground, -1);
        }
        return row;
    }
};

/// In use while the page is shown.
constexpr int kSheets = 503;

}  // namespace

std::string MedalWall::chosen() const {
    return !isMine ? std::string() : selected.empty() ? AchievementController::displayedMedal() : selected;
}

std::shared_ptr<MedalNewNode> MedalNewNode::create(int type, Size size) {
    auto page = std::make_shared<MedalNewNode>();
    CCLoadSprite::loadDynamicResourceByName("medal");
    page->ui = CCBReaderLoad<MedalNewNode_ui>(*page, 0, size);
    if (!page->ui) return nullptr;
    page->ui->addTo(*page);
    page->wall_->isMine = type != medalType_Other;
    page->ui->m_rdMsgLabel->setString(getLang("137405"));
    showScrolled(*page->ui->m_msgNode, *page->ui->m_rdMsgLabel);
    return page;
}

void MedalNewNode::onEnter() {
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    wall_->selected.clear();
    const Array ids =
        wall_->isMine ? AchievementController::getMyMedalInfo() : AchievementController::getOtherMedalInfo();
    std::vector<MedalCell::Row> medals;
    for (const Value& id : ids) medals.push_back({id.text(), wall_});
    ui->setTableViewDataSource<MedalNewNodeCell>(ui->m_listNode, MedalNewNodeCell::split(medals));
}

void MedalNewNode::onExit() {
    CCLoadSprite::doResourceByCommonIndex(kSheets, false);
    if (wall_->selected.empty() || wall_->selected == AchievementController::displayedMedal()) return;
    AchievementController::display(wall_->selected);
}

void MedalNewNode::onCleanup() {
    constexpr int kOwnSheets = 310;
    CCLoadSprite::doResourceByCommonIndex(kOwnSheets, false);
}
