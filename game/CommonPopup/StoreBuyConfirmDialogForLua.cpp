// Confirms a purchase. It buys nothing itself: whoever opened it hears of the confirmation and buys.
#include <algorithm>
#include <optional>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "StoreBuyConfirmDialogForLua_ui.h"
#include "engine/Colors.h"
#include "engine/Sprite.h"
#include "game/utility/CountChoice.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ItemId.h"
#include "host/OpenQuestions.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

// create() copies the parameters, ties the count to the price and draws the goods. Each change of
// the count runs changeTitle(), which also renews isEnough_. onUseClick() then posts the answer
// and closes; in a shop the count is part of it, for a bundle it is not.
class StoreBuyConfirmDialogForLua : public PanelPopup {
public:
    struct Params {
        /// An item, or a resource below `WorldResource_Max`.
        int itemId = 0;
        /// The most that can be bought, or how many a bundle holds.
        int maxNum = 0;
        /// The notification that tells of the confirmation: "count" and "shopId", or what the bundle was opened with.
        std::string messagePosted = {};
        /// The price of one, or of the whole bundle.
        double singlePoint = 0;
        /// The picture of what is paid with.
        std::string moneyIcon = {};
        /// The offer's id in its shop.
        std::string id = {};
        /// A resource below `WorldResource_Max`, or an item.
        int priceType = WorldResourceType::Gold;
        /// What the player has of a currency that is neither.
        std::optional<double> purse = {};
        // Not read here: it goes back unchanged in the answer of a bundle.
        std::string index = {};
        // False hides the count controls and writes maxNum behind the name instead. It is
        // independent of isNeedStore, which decides the form of the answer.
        bool isShowSelect = true;
        /// A shop, where the player chooses a count; otherwise a fixed bundle.
        bool isNeedStore = true;
    };
    static std::shared_ptr<StoreBuyConfirmDialogForLua> create(const Params& params);

    void onUseClick();
    void onSubClick() { choice_.add(-1); }
    void onAddClick() { choice_.add(1); }

    std::shared_ptr<StoreBuyConfirmDialogForLua_ui> ui;

private:
    void showGoods();
    // Writes the price, not the title, and renews isEnough_ for its colour.
    void changeTitle(int count);
    /// For one: a larger count is left to whoever sells.
    bool canPay() const;
    void refuse() const;

    Params params_;
    CountChoice choice_;
    // The last result of canPay(). It colours the price, and for a bundle it also decides whether
    // the confirmation is posted or refused.
    bool isEnough_ = true;
    /// The player who was asked: whoever logs in meanwhile must not pay for what he agreed to.
    std::weak_ptr<const void> asked_ = presentPlayer();
};

namespace {

constexpr Color3 kPayable{255, 255, 0}, kTooDear = colors::kRed;

// A frame without a sprite is skipped, so a missing picture leaves its node empty and the dialog
// still opens.
void addPicture(Node& parent, const std::string& frame, float size, CCLoadSpriteType type = CCLoadSpriteType_DEFAULT) {
    const auto picture = CCLoadSprite::createSprite(frame, type);
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    parent.addChild(picture);
}

const ScreenRows screens{
    {"StoreBuyConfirmDialogForLua",
     [](const Args& args) {
         // An absent "purse" differs from a purse of 0: without it the player's stock is looked up
         // by priceType, with 0 he can pay nothing above 0. The two flags are read differently as
         // well: isShowSelect is on for anything but 0, isNeedStore for exactly 1, so a 2 there
         // means a bundle.
         const Dictionary params = args.dictionary(0);
         return StoreBuyConfirmDialogForLua::create(
             {.itemId = params.integer("itemId"),
              .maxNum = params.integer("maxNum"),
              .messagePosted = params.text("messagePosted"),
              .singlePoint = params.number("singlePoint"),
              .moneyIcon = params.text("moneyIcon"),
              .id = params.text("id"),
              .priceType = params.integer("priceType", WorldResourceType::Gold),
              .purse = params.has("purse") ? std::optional(params.number("purse")) : std::nullopt,
              .index = params.text("index"),
              .isShowSelect = params.integer("isShowSelect", 1) != 0,
              .isNeedStore = params.integer("isNeedStore", 1) == 1});
     },
     {Dictionary{{"itemId", 200203},
                 {"maxNum", 20},
                 {"messagePosted", "FestivalStore_BuyConfirm"},
                 {"singlePoint", 1200},
                 {"moneyIcon", "ui_gold.png"},
                 {"id", "3"}}},
     Shown::Dialog,
     "m_subBtn: the count stands at its least"},
};

}  // namespace

std::shared_ptr<StoreBuyConfirmDialogForLua> StoreBuyConfirmDialogForLua::create(const Params& params) {
    auto view = std::make_shared<StoreBuyConfirmDialogForLua>();
    if (!StoreBuyConfirmDialogForLua_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    view->params_ = params;
    // The stored copy is kept in range: a priceType below Wood becomes Wood, and a negative maxNum
    // becomes 0. canPay(), refuse() and the answer of a bundle read these values, not the
    // caller's.
    view->params_.priceType = std::max<int>(params.priceType, WorldResourceType::Wood);
    view->params_.maxNum = std::max(params.maxNum, 0);

    auto& ui = *view->ui;
    view->choice_.start(*ui.m_barNode, *ui.m_editNode, 1, params.maxNum);
    // The dialog owns choice_, so the callback holds a plain pointer. A shared one would make a
    // cycle and the dialog would never be freed. It is set after start(), which is why the first
    // price is written by the explicit changeTitle() at the end.
    view->choice_.changed = [dialog = view.get()] { dialog->changeTitle(dialog->choice_.count()); };
    // With nothing to buy the button is disabled, so the dialog can just be closed.
    ui.m_useBtn->setEnabled(view->choice_.most() > 0);
    ui.node_originCost->setVisible(false);
    ui.m_numNode->setVisible(params.isShowSelect);
    ui.m_infoLabel->setString(getLang("104919"));
    addPicture(*ui.m_costNode, params.moneyIcon, 45);
    view->showGoods();
    view->changeTitle(view->choice_.count());
    return view;
}

// The ground goes in first and the icon on top of it, 10 smaller so that a rim stays visible.
// Resources take ground colour 0, items the colour of their configuration row, and only items have
// a description.
void StoreBuyConfirmDialogForLua::showGoods() {
    constexpr float kGround = 130, kIcon = 120;
    const int id = params_.itemId;
    std::string name;
    // The range is half open: WorldResource_Max itself and ids below Wood are treated as items.
    if (id >= WorldResourceType::Wood && id < WorldResourceType::WorldResource_Max) {
        addPicture(*ui->m_nodeIcon, CCCommonUtilsForLua::getToolBgByColor(0), kGround);
        addPicture(*ui->m_nodeIcon, CCCommonUtilsForLua::getResourceIconByType(id), kIcon);
        name = CCCommonUtilsForLua::getResourceNameByType(id);
    } else {
        const int color = Value(fieldOf(id, "color")).integer();
        addPicture(*ui->m_nodeIcon, CCCommonUtilsForLua::getToolBgByColor(color), kGround);
        addPicture(*ui->m_nodeIcon, CCCommonUtilsForLua::getIcon(id), kIcon, CCLoadSpriteType_RESOURCE);
        name = LibaoCommonFunc::itemName(id);
        ui->m_titleLabel->setString(getLang(fieldOf(id, "description")));
    }
    if (!params_.isShowSelect) name += "  x" + CC_CMDITOA(params_.maxNum);
    ui->m_lblTitle->setString(name);
}

void StoreBuyConfirmDialogForLua::changeTitle(int count) {
    // The shown price grows with the count, but the colour is judged by the price of one. At 1200
    // apiece with a purse of 2000, a count of 3 shows 3600 and is still yellow.
    const double price = count * params_.singlePoint;
    isEnough_ = canPay();
    ui->m_costNum->setString(CC_CMDITOA(price));
    ui->m_costNum->setColor(isEnough_ ? kPayable : kTooDear);
}

bool StoreBuyConfirmDialogForLua::canPay() const {
    const double price = params_.singlePoint;
    // A given purse wins over priceType, which is then not looked at. Having exactly the price is
    // enough.
    if (params_.purse) return price <= *params_.purse;
    if (params_.priceType < WorldResourceType::WorldResource_Max) {
        return CCCommonUtilsForLua::isEnoughResourceByType(params_.priceType, Value(price).integer64());
    }
    const ToolInfo currency = ToolController::getToolInfoByIdForLua(params_.priceType);
    // A currency that is not found counts as payable here, so the decision is left to whoever
    // sells.
    return !currency || currency.getCNT() >= price;
}

void StoreBuyConfirmDialogForLua::refuse() const {
    // Missing gold leads to the question about paying; another currency gets just a passing hint,
    // one text for items and another for resources.
    if (params_.priceType == WorldResourceType::Gold) {
        YesNoDialog::gotoPayTips();
        return;
    }
    const bool isItem = params_.priceType > WorldResourceType::WorldResource_Max;
    CCCommonUtilsForLua::flyHint(getLang(isItem ? "150334" : "E100002"));
}

void StoreBuyConfirmDialogForLua::onUseClick() {
    // This has to come before anything is posted. Once the player who was asked is gone, the
    // dialog closes without an answer.
    if (asked_.expired()) return closeSelf();
    Dictionary answer;
    if (params_.isNeedStore) {
        // A shop gets its answer even when isEnough_ is false; the listener has to check the
        // total.
        answer = {{"count", choice_.count()}, {"shopId", params_.id}};
    } else if (isEnough_) {
        // Here itemId is a number, while maxNum, singlePoint and priceType travel as text. A
        // listener has to read them in these forms.
        answer = {{"itemId", params_.itemId},
                  {"maxNum", std::to_string(params_.maxNum)},
                  {"singlePoint", numberText(params_.singlePoint)},
                  {"priceType", std::to_string(params_.priceType)},
                  {"index", params_.index}};
    } else {
        refuse();
    }
    // After a refusal the answer is still empty, so nothing is posted. The dialog closes in either
    // case.
    if (!answer.empty() && !params_.messagePosted.empty())
        CCSafeNotificationCenter::postNotification(Notification::fromOutside(params_.messagePosted), answer);
    closeSelf();
}
