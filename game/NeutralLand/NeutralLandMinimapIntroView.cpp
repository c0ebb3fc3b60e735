// What the places of the neutral land yield, level by level.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "NeutralLandMinimapIntroCell_ui.h"
#include "NeutralMinimapResourceIntroView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"

namespace {

struct Level {
    int level = 0;
    /// Numbers of resources, and ids of items.
    std::vector<std::string> yields;
};

std::vector<Level> levels() {
    std::vector<Level> levels;
    for (const auto& [id, row] : getGroupByKey("item_neutralServer_resource_show").records()) {
        if (row.text("level").empty() || row.text("item").empty()) continue;
        levels.push_back({row.integer("level"), splitString(row.text("item"), ";")});
    }
    // Ordered by level here, as the table's own order isn't relied on.
    std::ranges::sort(levels, {}, &Level::level);
    return levels;
}

}  // namespace

class NeutralLandMinimapIntroCell : public TableViewCell {
public:
    void refreshCell(const Level& level) const;

    std::shared_ptr<NeutralLandMinimapIntroCell_ui> ui;
};

/// The icons stand in the middle of a strip of seven.
void NeutralLandMinimapIntroCell::refreshCell(const Level& level) const {
    constexpr std::size_t kMost = 7;
    constexpr float kApart = 70, kFirst = 15, kY = 10, kScale = 0.6f, kFrame = 114, kMiddle = kFrame / 2,
                    kPicture = 100;
    ui->m_levelLabel->setString(getLang("165188", level.level));
    // A cell is filled again for other levels, so the old icons go first.
    ui->m_iconNode->removeAllChildren();
    // The count must not exceed kMost: the difference below is unsigned and would wrap to a huge
    // number. Entries past the seventh aren't drawn.
    const std::size_t count = std::min(level.yields.size(), kMost);
    // Half of the free places goes before the first icon. Three icons leave four: 15 + 2 * 70 =
    // 155, and the icons begin at 155, 225 and 295; seven begin at 15. The cast comes before the
    // division, so that four icons get their 1.5 places.
    float x = kFirst + static_cast<float>(kMost - count) / 2 * kApart;
    for (std::size_t i = 0; i < count; ++i, x += kApart) {
        const auto icon = Node::create();
        icon->setScale(kScale);
        // Here x is the left edge, and the position is the middle: 57 * 0.6 = 34.2 further.
        icon->setPosition(x + kMiddle * kScale, kY + kMiddle * kScale);
        // The yields carry no type, so each goes in as R_GOODS, and the entry tells the resource
        // numbers from item ids.
        const RewardEntry yield(R_GOODS, level.yields[i]);
        if (!yield.isResource())
            itemLook(yield).draw(*icon, {.picture = kPicture, .ground = kPicture, .frame = kFrame});
        else {
            const auto picture = CCCommonUtilsForLua::getResourceIconByTypeNew(Value(yield.id).integer());
            addPicture(*icon, CCLoadSprite::createSprite("icon_kuang.png"), kFrame);
            addPicture(*icon, CCLoadSprite::createSprite(picture), kPicture);
        }
        ui->m_iconNode->addChild(icon);
    }
}

class NeutralLandMinimapIntroView : public PanelPopup {
public:
    static std::shared_ptr<NeutralLandMinimapIntroView> create() {
        auto view = std::make_shared<NeutralLandMinimapIntroView>();
        if (!NeutralMinimapResourceIntroView_ui::create(*view)) return nullptr;
        view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
        view->ui->m_titleLabel->setString(getLang("165190"));
        // Before the data source, so that the list has its final height when the cells are laid
        // out.
        view->makeRoom();
        view->ui->setTableViewDataSource<NeutralLandMinimapIntroCell>(view->ui->m_infoList, levels());
        return view;
    }

    std::shared_ptr<NeutralMinimapResourceIntroView_ui> ui;

private:
    /// A long description takes its place from the list.
    void makeRoom() const {
        constexpr float kRoom = 50;
        const float taken = ui->m_descLabel->getContentSize().height;
        if (taken <= kRoom) return;
        // Ground and list shrink by the same height, which keeps the margin between them. The
        // whole text height goes, not just what exceeds 50: a text of 80 takes 80.
        const Size ground = ui->m_infoBg->getContentSize(), list = ui->m_infoList->getViewSize();
        ui->m_infoBg->setContentSize(ground.width, ground.height - taken);
        ui->m_infoList->setViewSize({list.width, list.height - taken});
    }
};

namespace {

const ScreenRows screens{{"NeutralLandMinimapIntroView", creates<&NeutralLandMinimapIntroView::create>}};

}  // namespace
