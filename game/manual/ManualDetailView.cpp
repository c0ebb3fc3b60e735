// A chapter of the growth manual: its systems, how far each has grown, and the way there.
#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "ManualDetailCell_lua_ui.h"
#include "ManualDetailView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/manual/ManualManager.h"
#include "game/manual/ManualPicture.h"
#include "host/CCLoadSprite.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

// One row of a chapter's list. refreshCell keeps a copy of the row's data; kind(), the tip button
// and onTap read that copy later, so the first refresh has to come before any of them.
class ManualDetailCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& system);
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    // gotoSystem marks the id as visited before it opens anything, so the next refresh of this row
    // hides its m_newNode.
    void onTap(float, float) override { manual().gotoSystem(kind(), system_.text("id")); }
    void onTipBtnClick() { TipsView::show(getLang(system_.text("tips"))); }

    std::shared_ptr<ManualDetailCell_lua_ui> ui;

private:
    // The number is cast unchecked. One outside the enum opens no screen and is worth 0 points,
    // because no case matches it in the manager's switch or in manualValue.
    ManualSystem kind() const { return static_cast<ManualSystem>(system_.integer("gotype")); }
    void showStars(double stars) const;

    Dictionary system_;
};

class ManualDetailView : public PopupBaseView {
public:
    /// `entry` is a chapter's row.
    static std::shared_ptr<ManualDetailView> create(const Dictionary& entry);

    void onEnter() override;
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45260"); }

    std::shared_ptr<ManualDetailView_ui> ui;

private:
    std::vector<Dictionary> systems_;
};

namespace {

const Dictionary kSample{
    {"id", "59001"}, {"name", "manual_realm"}, {"desc", "manual_realm_desc"}, {"pic", "manual_realm"}};
const ScreenRows screens{{"ManualDetailView", creates<&ManualDetailView::create>, {kSample}, Shown::Full}};

}  // namespace

void ManualDetailCell::refreshCell(const Dictionary& system) {
    // Must come first: kind() below reads system_, not the argument.
    system_ = system;
    // A row may be refreshed more than once; without this the icons would pile up.
    ui->m_picNode->removeAllChildren();
    if (const auto icon = CCLoadSprite::createSprite(system.text("icon") + ".png")) {
        if (kind() == MANUAL_DRAGON_C) {
            icon->setScale(0.9F);
            icon->setPosition(10, 10);
        } else if (kind() == MANUAL_DRAGON) {
            icon->setScale(0.6F);
        }
        ui->m_picNode->addChild(icon);
    }
    ui->m_nameLabel->setString(getLang(system.text("name")));
    ui->m_desLabel->setString(getLang(system.text("desc")));
    ui->m_newNode->setVisible(manual().isSystemNewVisible(system.text("id")));
    showStars(manual().getSystemStars(system.text("calc_method"), kind()));
}

// Shares the stars out over five places. With 2.5 the shares are 1, 1, 0.5, 0 and 0: two whole
// stars, a half one and two hidden places.
void ManualDetailCell::showStars(double stars) const {
    const std::array places{ui->m_star1, ui->m_star2, ui->m_star3, ui->m_star4, ui->m_star5};
    for (std::size_t i = 0; i < places.size(); ++i) {
        // The place is a window on the star: half as wide for half a star.
        const double share = std::clamp(stars - static_cast<double>(i), 0.0, 1.0);
        places[i]->setVisible(share > 0);
        // The width is taken from the height, which stays the same here. Taken from the width
        // itself, a half star would halve again at each refresh.
        places[i]->setContentSize(static_cast<float>(share) * places[i]->getContentSize().height,
                                  places[i]->getContentSize().height);
    }
}

std::shared_ptr<ManualDetailView> ManualDetailView::create(const Dictionary& entry) {
    auto view = std::make_shared<ManualDetailView>();
    if (!ManualDetailView_ui::create(*view)) return nullptr;
    // Chosen by the main city's level at this moment; onEnter hands this same list to the table
    // and does not ask again.
    view->systems_ = manual().getDetailConfig(entry.text("id"));
    showManualPicture(*view->ui->m_detailPicNode, entry.text("pic"));
    view->ui->m_detailNameLabel->setString(getLang(entry.text("name")));
    view->ui->m_detailDesLabel->setString(getLang(entry.text("desc")));
    return view;
}

void ManualDetailView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    ui->updateTableViewDataSource<ManualDetailCell>(ui->m_detailListNode, systems_);
}
