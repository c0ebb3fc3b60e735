// One great chance: an event whose round has yet to begin. It shows what there will be, an empty record and the rules.
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "OnePurchaseActivity_ui.h"
#include "OnePurchaseBoxCell_ui.h"
#include "OnePurchaseCell_ui.h"
#include "OnePurchaseRecordCell_ui.h"
#include "OnePurchaseRecord_ui.h"
#include "OnePurchaseTipsView_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/ScrolledText.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/UIComponent.h"

namespace {

/// How the round stands, with the reply.
constexpr Notification kOnePurchaseInfo{"OnePurchase_Info_Refresh"};

// Asks the server how the round stands and passes the whole reply on as kOnePurchaseInfo. The
// command holds no pointer to a view, so a reply that comes after the screen has closed touches
// nothing of it.
class OnePurchaseInfoCmd : public LuaCommandBase {
public:
    OnePurchaseInfoCmd() : LuaCommandBase("onepurchase.info") {}

private:
    void onReply(const Dictionary& reply) override {
        CCSafeNotificationCenter::postNotification(kOnePurchaseInfo, reply);
    }
};

/// A list's row that always looks the same.
struct Place {};

// Puts the box layout into a layer of its own, which addBoxes can then place and tag. A null
// result means that the layout could not be built, so the caller has to check for it.
class OnePurchaseBoxCell : public Layer {
public:
    static std::shared_ptr<OnePurchaseBoxCell> create() {
        auto cell = std::make_shared<OnePurchaseBoxCell>();
        return OnePurchaseBoxCell_ui::create(*cell) ? cell : nullptr;
    }
    std::shared_ptr<OnePurchaseBoxCell_ui> ui;
};

/// The packs on offer, which can't be bought before the round begins.
class OnePurchaseCell : public TableViewCell {
public:
    // The Place carries no data: the texts come from the language table alone, and drawing the
    // cell again gives the same result.
    void refreshCell(const Place&) const {
        CCCommonUtilsForLua::setButtonTitle(ui->m_openButton, getLang("176008"));
        CCCommonUtilsForLua::setButtonTitle(ui->m_logButton, getLang("176009"));
        for (Label* label : {ui->m_btnLabel1_1, ui->m_btnLabel2_1, ui->m_btnLabel3_1})
            label->setString(getLang("176011"));
        ui->m_desLabel->setString(getLang("176005"));
    }
    void onLogButtonClick() { openDialog("OnePurchaseRecord"); }

    std::shared_ptr<OnePurchaseCell_ui> ui;
};

// Its list holds the packs as one tall row, while the boxes hang on m_listNode1, outside the list,
// and so need no data source.
class OnePurchaseActivity : public PopupBaseView {
public:
    static std::shared_ptr<OnePurchaseActivity> create();

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }
    void onHelpButtonClick() { openDialog("OnePurchaseTipsView"); }

    std::shared_ptr<OnePurchaseActivity_ui> ui;

private:
    void addBoxes() const;
};

class OnePurchaseRecordCell : public TableViewCell {
public:
    // Has nothing to fill in, since a Place carries no data; the row shows what its layout holds.
    void refreshCell(const Place&) {}

    std::shared_ptr<OnePurchaseRecordCell_ui> ui;
};

class OnePurchaseRecord : public PanelPopup {
public:
    static std::shared_ptr<OnePurchaseRecord> create();

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<OnePurchaseRecord_ui> ui;
};

class OnePurchaseTipsView : public PanelPopup {
public:
    static std::shared_ptr<OnePurchaseTipsView> create();

    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    std::shared_ptr<OnePurchaseTipsView_ui> ui;
};

// openDialog is given these names as plain strings in the click handlers above, so a name changed
// here has to change there too.
const ScreenRows screens{
    {"OnePurchaseActivity",
     creates<&OnePurchaseActivity::create>,
     {},
     Shown::Full,
     "m_openButton, m_buyButton1, m_buyButton2, m_buyButton3: the round has yet to begin"},
    {"OnePurchaseRecord", creates<&OnePurchaseRecord::create>},
    {"OnePurchaseTipsView", creates<&OnePurchaseTipsView::create>},
};

std::shared_ptr<OnePurchaseActivity> OnePurchaseActivity::create() {
    auto view = std::make_shared<OnePurchaseActivity>();
    // Fills view->ui, which the lines below read, so nothing may touch ui before this has
    // succeeded.
    if (!OnePurchaseActivity_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const OnePurchaseActivity_ui& ui = *view->ui;
    ui.m_desLabel->setString(getLang("176004"));
    // One Place makes one row; its content is of no interest, only the length of the vector is.
    view->ui->setTableViewDataSource<OnePurchaseCell>(ui.m_listTableView2, std::vector<Place>(1));
    view->addBoxes();
    std::make_shared<OnePurchaseInfoCmd>()->send();
    return view;
}

/// Four along the bottom, and two above the first gap and the middle.
void OnePurchaseActivity::addBoxes() const {
    constexpr float kPitch = 120;
    // Counted in steps of kPitch from the node's origin: {2, 1} lands at x 240, y 120.
    constexpr Vec2 kPlaces[] = {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {1, 1}, {2, 1}};
    int tag = 0;
    for (const Vec2 place : kPlaces) {
        const auto box = OnePurchaseBoxCell::create();
        if (!box) continue;
        box->setPosition(place * kPitch);
        // Tags run from 1 without gaps, because a box that fails is skipped before the count goes
        // up. If the second one failed, the third would get tag 2.
        box->setTag(++tag);
        ui->m_listNode1->addChild(box);
    }
}

std::shared_ptr<OnePurchaseRecord> OnePurchaseRecord::create() {
    // The number of empty rows is fixed here and does not depend on a reply.
    constexpr std::size_t kPlaces = 5;
    auto view = std::make_shared<OnePurchaseRecord>();
    if (!OnePurchaseRecord_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->ui->setTableViewDataSource<OnePurchaseRecordCell>(view->ui->m_listTableView, std::vector<Place>(kPlaces));
    // Needs node_touch, which exists only once the layout has been built. A press outside that
    // node closes the window.
    view->watchOutside(view->ui->node_touch, Closes::AtPressOutside);
    return view;
}

std::shared_ptr<OnePurchaseTipsView> OnePurchaseTipsView::create() {
    constexpr int kFont = 22;
    auto view = std::make_shared<OnePurchaseTipsView>();
    if (!OnePurchaseTipsView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    ScrollView& list = *view->ui->node_list;
    const auto text = Label::create(getLang("176010"), kFont);
    text->setColor(colors::kText);
    text->setAlignment(HAlign::Left);
    // The top left corner is the text's point of reference, so a longer text grows downwards from
    // it.
    text->setAnchorPoint(0, 1);
    // Takes the width from the list's view, so that lines break at its edge. The height of 0 sets
    // no limit, as the length of the text differs between languages.
    text->setDimensions({list.getViewSize().width, 0});
    list.getContainer()->addChild(text);
    // Comes after font, width and parent are set, because the scrolled height depends on how the
    // finished text wraps.
    showScrolled(list, *text);
    view->watchOutside(view->ui->node_touch, Closes::AtPressOutside);
    return view;
}

}  // namespace
