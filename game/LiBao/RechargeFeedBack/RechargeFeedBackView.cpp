// What a purchase with real money has brought: an animated popup from a downloaded art pack, and the plain one that
// stands in for it.
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "RechargeFeedBackCell_ui.h"
#include "RechargeFeedBackDefaultView_ui.h"
#include "RechargeFeedBackView_ui.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "game/LiBao/Lua_GoldMoreInfoCell.h"
#include "game/utility/FitPanel.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardEntry.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"

namespace {

using RewardRow = Lua_GoldMoreInfoCell::Info;

// Makes one row for each record, in the order of the purchase. Both popups use it; a purchase
// without rewards gives an empty list.
std::vector<RewardRow> rewardsOfPurchase(const Dictionary& purchase) {
    std::vector<RewardRow> rows;
    for (const Dictionary& entry : purchase.array("rewards").records()) {
        RewardEntry reward(entry);
        if (reward.isItem()) {
            // What came; the host's record may tell the whole count, too.
            const Dictionary gained = entry.dictionary("value");
            // An item is rebuilt from the id and the added count inside "value"; the first entry
            // of kSample becomes item 200203 with a count of 10. Other kinds, such as the wood
            // there, keep what RewardEntry read from the record.
            reward = {reward.type, gained["itemId"], gained["rewardAdd"]};
        }
        rows.push_back({reward});
    }
    return rows;
}

// Both layouts have these labels under the same names, but their buttons are named differently, so
// the button is passed in by the caller.
template <class Ui>
void showTexts(const Ui& ui, const Dictionary& purchase, Button* ok) {
    ui.m_goldNumText->setString(purchase.text("gold_doller"));
    ui.m_addTxt1->setString(getLang("101093"));
    ui.m_addTxt2->setString(getLang("101094"));
    ui.m_addTxt3->setString(getLang("101095"));
    CCCommonUtilsForLua::setButtonTitle(ok, getLang("confirm"));
}

/// The first rows pop in one after the other, once.
class RechargeFeedBackCell : public Layer {
public:
    static std::shared_ptr<RechargeFeedBackCell> create() {
        auto cell = std::make_shared<RechargeFeedBackCell>();
        const auto row = Lua_GoldMoreInfoCell::create();
        // Both the row and its animated frame must exist, or there is no cell. row_ is a plain
        // pointer, and the row lives on as a child of m_baseNode.
        if (!row || !RechargeFeedBackCell_ui::create(*cell)) return nullptr;
        cell->row_ = row.get();
        cell->ui->m_baseNode->addChild(row);
        return cell;
    }
    void refreshCell(const RewardRow& info, int idx) {
        constexpr int kPoppingIn = 5;
        // The flag is set on the first refresh whatever the index, so a cell first used for row 7
        // does not pop in when it is later reused for row 2.
        if (!std::exchange(wasShown_, true) && idx < kPoppingIn) popIn(idx);
        row_->refreshCell(info);
    }

    std::shared_ptr<RechargeFeedBackCell_ui> ui;

private:
    void popIn(int idx) {
        constexpr float kSeconds = 0.2F, kHidden = 0.01F;
        ui->m_baseNode->setScale(kHidden);
        // The wait per row equals the time of growing, so each row starts as the one before it is
        // done: row 3 waits 0.6 seconds, and row 4, the last to pop in, is full size after 1
        // second.
        ui->m_baseNode->runAction(
            actions::sequence({actions::delay(kSeconds * static_cast<float>(idx)), actions::scaleTo(kSeconds, 1)}));
    }

    Lua_GoldMoreInfoCell* row_ = nullptr;
    bool wasShown_ = false;
};

/// How large the purchase was, as the animation's names have it.
std::string showLevel(const std::string& productId) {
    // An id outside gold_2 to gold_5, an empty one included, falls to "diji". The result is also
    // part of the animation's name, so "gold_3" plays "xl_zhongji".
    if (productId == "gold_4" || productId == "gold_5") return "gaoji";
    return productId == "gold_2" || productId == "gold_3" ? "zhongji" : "diji";
}

/// Effects of the art pack, by the name that their files have before the number.
void addPackEffects(Node& to, const std::string& name, int count, float y = 0) {
    // Numbers start at 0: "Payment_" with a count of 4 adds Payment_0 to Payment_3.
    for (int i = 0; i < count; ++i) {
        const std::string path = files::writablePath() + "/dresource/skinparticle/" + name + std::to_string(i);
        addParticle(to, path, {0, y});
    }
}

// The flag animation plays first, and its end calls finish(), which adds the gold effects and
// fills the reward list. Until then the list has no data source, so the rows pop in only after the
// flag.
class RechargeFeedBackView : public PopupBaseView {
public:
    /// Nothing while its art is missing.
    static std::shared_ptr<RechargeFeedBackView> create(const Dictionary& purchase) {
        // Checked before anything is loaded or built. The empty result lets showPurchase() turn to
        // the plain popup.
        if (!checkResOk()) return nullptr;
        CCLoadSprite::loadDynamicResourceByName(kArt);
        auto view = std::make_shared<RechargeFeedBackView>();
        if (!RechargeFeedBackView_ui::create(*view)) return nullptr;
        view->initView(purchase);
        return view;
    }

    void onEnter() override { SoundController::playEffects("ui_buyconfirm_v2"); }
    bool onTouchBegan(float, float) override { return true; }
    void onOkButtonClick() { PopupViewController::removeLastPopupView(); }

    std::shared_ptr<RechargeFeedBackView_ui> ui;

private:
    static constexpr char kArt[] = "RechargeFeedBack_face";
    static bool checkResOk() { return DynamicResourceController2::checkDynamicResource(kArt); }

    void initView(const Dictionary& purchase) {
        // Kept as a copy, because the rewards are read from it only when the animation has ended,
        // long after this call has returned.
        purchase_ = purchase;
        showTexts(*ui, purchase, ui->m_okButton);
        const std::string level = showLevel(purchase.text("product_id"));
        // Only the lowest level goes without fire; "zhongji" and "gaoji" both burn.
        const bool burns = level != "diji";
        ui->m_fireSprite->setVisible(burns);
        if (burns) addPackEffects(*ui->m_fireEffectNode, "Payment_", 4, 20);

        const auto flag = createDownloadedSkeleton("skinparticle/RechargeFeedBack.json", "sk_RechargeFeedBack.atlas",
                                                   "xl_" + level, false);
        // Without the skeleton no end of an animation would ever call finish(), so the rewards are
        // listed at once and the gold effects are left out.
        if (!flag) {
            showRewards();
            return;
        }
        flag->finished = [this] { finish(); };
        ui->m_flagBGNode->addChild(flag);
    }

    void finish() {
        constexpr float kFrom = -100, kTo = 200, kSeconds = 0.5F, kRate = 6;
        addPackEffects(*ui->m_goldEffectNode, "Paycoin_", 4);
        // The number effects ride on a node of their own, so that one action moves all three
        // together, from -100 to 200 in half a second. The carrier then removes itself and takes
        // them along.
        const NodePtr carrier = Node::create();
        carrier->setPosition(kFrom, 0);
        addPackEffects(*carrier, "Paynumber_", 3);
        ui->m_numEffectNode->addChild(carrier);
        carrier->runAction(
            actions::sequence({actions::easeOut(actions::moveTo(kSeconds, {kTo, 0}), kRate), actions::removeSelf()}));
        showRewards();
    }

    void showRewards() {
        ui->setTableViewDataSource<RechargeFeedBackCell>(ui->m_listTableView, rewardsOfPurchase(purchase_));
    }

    Dictionary purchase_;
};

class RechargeFeedBackDefaultView : public PopupBaseView {
public:
    static std::shared_ptr<RechargeFeedBackDefaultView> create(const Dictionary& purchase) {
        auto view = std::make_shared<RechargeFeedBackDefaultView>();
        if (!RechargeFeedBackDefaultView_ui::create(*view)) return nullptr;
        // Read only once the layout exists, so a view that could not be built has no message to
        // send.
        view->next_ = purchase.integer("toward_type");
        showTexts(*view->ui, purchase, view->ui->m_okBtn);
        // The plain rows are used directly here, without the cell that pops in, and the list is
        // filled before fitPanel() is given the table.
        view->ui->setTableViewDataSource<Lua_GoldMoreInfoCell>(view->ui->m_pTableView1, rewardsOfPurchase(purchase));
        // Also a list without rewards.
        constexpr float kLeast = 90;
        fitPanel(*view->ui->m_goldTitleText->getParent(), *view->ui->m_pTableView1, kLeast);
        return view;
    }

    void onEnter() override { SoundController::playEffects("ui_buyconfirm_v2"); }
    /// Not when a full screen covers it: what follows, follows once it is closed.
    void onCleanup() override {
        // next_ is set to 0 before the message goes out, so a second cleanup, even one that the
        // message itself sets off, sends nothing.
        if (next_ > 0) CCSafeNotificationCenter::postNotification(MSG_TOWARD_AFTER_GIFTREWARD, std::exchange(next_, 0));
    }
    bool onTouchBegan(float, float) override { return true; }
    void onClickCollectBtn() { PopupViewController::removeLastPopupView(); }

    std::shared_ptr<RechargeFeedBackDefaultView_ui> ui;

private:
    /// What the main screen does after the purchase; 0 for nothing.
    int next_ = 0;
};

// Has both forms of reward that rewardsOfPurchase() tells apart: items with a nested "value", and
// a resource with a plain number. Its product id gives the middle level, so the fire shows too.
const Dictionary kSample{
    {"gold_doller", "2400"},
    {"product_id", "gold_3"},
    {"rewards", Array{Dictionary{{"type", R_GOODS}, {"value", Dictionary{{"itemId", "200203"}, {"rewardAdd", 10}}}},
                      Dictionary{{"type", R_GOODS}, {"value", Dictionary{{"itemId", "200100"}, {"rewardAdd", 20}}}},
                      Dictionary{{"type", R_WOOD}, {"value", 50000}}}}};
const ScreenRows screens{
    {"RechargeFeedBackView", creates<&RechargeFeedBackView::create>, {kSample}},
    {"RechargeFeedBackDefaultView", creates<&RechargeFeedBackDefaultView::create>, {kSample}},
};

}  // namespace
