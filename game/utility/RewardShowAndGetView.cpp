/*
 * Builds a popup with a title, two message lines and a list of rewards, one RewardShowAndGetCell
 * for each entry. The screens table opens it from generic arguments, while other code may call
 * create and then the setters. The buttons run whatever callbacks were stored, and only the OK
 * button closes the popup.
 */
#include "game/utility/RewardShowAndGetView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "RewardShowAndGetCell_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RewardLook.h"
#include "host/CommonNodes.h"

namespace {

class RewardShowAndGetCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward) {
        const bool isItem = reward.isItem();
        // An item gets its look from the whole entry, anything else from its type alone. Only
        // items are drawn with a ground and a frame, and only they show a name.
        const RewardLook look = isItem ? itemLook(reward) : typeLook(reward.type);
        look.draw(*ui->m_iconNode,
                  isItem ? RewardSizes{.picture = 75, .ground = 75, .frame = 85} : RewardSizes{.picture = 94});
        ui->m_nameLabel->setString(isItem ? look.name : "");
        ui->m_cntLabel->setString(reward.isItem() ? reward.count.text() : reward.countText());
    }
    std::shared_ptr<RewardShowAndGetCell_ui> ui;
};

const ScreenRows screens{
    {"RewardShowAndGetView",
     [](const Args& args) -> NodePtr {
         // Without a reward list in the first argument there is no popup, and the caller gets
         // null.
         const auto view = args.has(0) ? RewardShowAndGetView::create(rewardsOf(args.value(0)), args.text(1)) : nullptr;
         if (!view) return nullptr;
         view->setMsgLabel1(args.text(2));
         view->setMsgLabel2(args.text(3));
         view->setCalllBack(args.function<>());
         return view;
     },
     {"7001", "Reward", "Reach 500 points", "Worth 1,200 gold"}},
};

}  // namespace

std::shared_ptr<RewardShowAndGetView> RewardShowAndGetView::create(const std::vector<RewardEntry>& rewards,
                                                                   const std::string& title) {
    auto view = std::make_shared<RewardShowAndGetView>();
    // Everything below reaches through view->ui, so a layout that can't be built has to end here.
    if (!RewardShowAndGetView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    view->setButtonTitle(getLang("confirm"));
    view->ui->m_titleLabel->setString(title);
    view->ui->setTableViewDataSource<RewardShowAndGetCell>(view->ui->m_listNode, rewards);
    return view;
}

void RewardShowAndGetView::setButtonTitle(const std::string& title) {
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, title);
}

void RewardShowAndGetView::setButton1Visible(bool visible) {
    // Two buttons share the row, one alone stands in its middle.
    const float width = ui->m_okBtn->getParent()->getContentSize().width;
    ui->m_btn1->setVisible(visible);
    // Mirrors the second button: in a row 600 wide with that button at 150, OK stands at 450, and
    // alone at 300.
    ui->m_okBtn->setPositionX(visible ? width - ui->m_btn1->getPositionX() : width / 2);
}

void RewardShowAndGetView::setButton1Title(const std::string& title) {
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn1, title);
}

void RewardShowAndGetView::onOkClick() {
    // Runs while the popup is still open. With no callback set, the button just closes it.
    if (callBack_) callBack_();
    closeSelf();
}

void RewardShowAndGetView::onClickBtn1() {
    if (btn1CallBack_) btn1CallBack_();
}
