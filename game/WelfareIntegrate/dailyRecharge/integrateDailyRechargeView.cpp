// The welfare center's page of the packs that are sold anew each day. The first purchase opens its box.
#include <algorithm>
#include <array>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "game/LiBao/PackNotifications.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/WelfareIntegrate/dailyRecharge/DailyPacks.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Lua_GoldAdCommonFirstView.h"
#include "game/utility/PackContents.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "integrateDailyRechargeCell_ui.h"
#include "integrateDailyRechargeView_ui.h"

namespace {

/// How a row looks follows from its place.
struct DailyRow {
    DailyPack entry;
    std::string iconImage;
    std::vector<const char*> particles;
};

class integrateDailyRechargeCell : public TableViewCell {
public:
    void onEnter() override;
    void refreshCell(const DailyRow& row);
    void onBuyButtonClick();
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(3.162F); }
    void onTap(float x, float y) override;

    std::shared_ptr<integrateDailyRechargeCell_ui> ui;

private:
    const GiftPack& pack() const { return *itemData_.pack; }
    void showBuyState();

    DailyPack itemData_;
};

class integrateDailyRechargeView : public Node {
public:
    static std::shared_ptr<integrateDailyRechargeView> create(Size viewSize);

    void onEnter() override;

    std::shared_ptr<integrateDailyRechargeView_ui> ui;

private:
    void initView();
    void showBox();
    void refresh();

    /// As long as the page is there, whatever is on sale later.
    bool alreadyBuySomeone = false;
    GiftPacks shown_;
};

class integrateDailyRechargeController : public WelfarePage {
public:
    bool checkOpen() const override { return isFunOpenByKey("daily_recharge"); }
    int getTipsCount() const override { return 0; }
    NodePtr createView(Size viewSize) const override { return integrateDailyRechargeView::create(viewSize); }
    std::string getObjName() const override { return getLang("9000049"); }
    NodePtr getObjIcon() const override {
        CCLoadSprite::loadDynamicResourceByName("uicompoent_face");
        return CCLoadSprite::createSprite("daily_icon.png");
    }
};

const WelfarePageRow page("integrateDailyRecharge",
                          [] { return std::make_shared<integrateDailyRechargeController>(); });
const ScreenRows screens{
    {"integrateDailyRechargeView", creates<&integrateDailyRechargeView::create>, {Array{640, 900}}, Shown::Node}};

bool integrateDailyRechargeCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_pNodeTouchArea, x, y); }

void integrateDailyRechargeCell::onTap(float x, float y) {
    if (isTouchInside(ui->m_pNodeTouchArea, x, y)) openDialog("DailyRechargeDetailView", {pack().item});
}

void integrateDailyRechargeCell::onEnter() {
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [this](const Value& packId) {
        if (packId.text() != pack().id) return;
        itemData_.m_canBuy = false;
        showBuyState();
    });
}

void integrateDailyRechargeCell::refreshCell(const DailyRow& row) {
    constexpr float kBox = 0.8F;
    itemData_ = row.entry;
    ui->m_labelBought->setString(getLang("169108"));
    ui->m_labelBuyLimit->setString(getLang("9200216"));
    ui->m_labelName->setString(getLang(pack().name));
    ui->m_labelDescription->setString(LibaoCommonFunc::getItemLangDes(pack()));
    ui->m_iconNode->removeAllChildren();
    const bool hasPicture = CCLoadSprite::getSF(row.iconImage);
    if (const auto box = CCLoadSprite::createSprite(hasPicture ? row.iconImage : "bigSell_kai.png")) {
        box->setScale(kBox);
        ui->m_iconNode->addChild(box);
    }
    ui->m_parNode->removeAllChildren();
    for (const char* name : row.particles) {
        addParticle(*ui->m_parNode, name);
    }
    showBuyState();
}

void integrateDailyRechargeCell::showBuyState() {
    CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton,
                                        LuaController::getDollarString(pack().dollar, pack().product_id));
    // The purchase may have come back while the page was covered or closed.
    const bool canBuy = itemData_.m_canBuy && !pack().bought;
    ui->m_buyButton->setVisible(canBuy);
    ui->m_labelBought->setVisible(!canBuy);
}

void integrateDailyRechargeCell::onBuyButtonClick() {
    if (!packs().isAsShown(itemData_.pack, *this)) return showBuyState();
    packs().callPayment(pack().id);
}

std::shared_ptr<integrateDailyRechargeView> integrateDailyRechargeView::create(Size viewSize) {
    auto view = std::make_shared<integrateDailyRechargeView>();
    if (!integrateDailyRechargeView_ui::create(*view, ViewType::Titled, viewSize)) return nullptr;
    view->initView();
    return view;
}

void integrateDailyRechargeView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kGroupPacksArrived, GOLDEXCHANGE_GROUP_LIST_CHANGE},
                                      [this] { refresh(); });
    DailyPacks::fetch();
}

void integrateDailyRechargeView::refresh() {
    if (!dailyPacks().processData()) return;
    alreadyBuySomeone = alreadyBuySomeone || dailyPacks().hasSold();
    initView();
}

void integrateDailyRechargeView::initView() {
    postEventLog("ShowIntegrateDailyRechargeView");
    CCLoadSprite::loadDynamicResourceByName("uicompoent_face");
    ui->m_pNodePic->removeAllChildren();
    const bool hasBanner = CCLoadSprite::getSF("DailyRechargeBg.png");
    if (const auto banner = CCLoadSprite::createSprite(hasBanner ? "DailyRechargeBg.png" : "banner.png")) {
        // Mirrored with the layout, so that the banner leaves room for the box.
        banner->setFlippedX(CCCommonUtilsForLua::isFlip());
        ui->m_pNodePic->addChild(banner);
    }
    ui->m_pLabelBuyInfo->setString(getLang("9000050"));
    showBox();

    std::vector<std::string> cellImg;
    for (const auto& fields : splitRows(fieldOf("99041", "k1"), "|", ";")) {
        if (fields.size() > 1) cellImg.push_back(fields[1]);
    }
    const std::array<std::vector<const char*>, 3> effects{{
        {"richangfulibaoxiang1fx"},
        {"richangfulibaoxiang2fx1", "richangfulibaoxiang2fx2"},
        {"richangfulibaoxiang3fx1", "richangfulibaoxiang3fx2", "richangfulibaoxiang3_star"},
    }};
    std::vector<DailyRow> showData;
    const GiftPacks former = std::exchange(shown_, {});
    for (const DailyPack& entry : dailyPacks().list()) {
        const std::size_t place = showData.size();
        shown_.push_back(entry.pack);
        showData.push_back({entry, place < cellImg.size() ? cellImg[place] : "baoxiang3.png",
                            effects[std::min(place, effects.size() - 1)]});
    }
    const auto isSame = [](const GiftPackPtr& a, const GiftPackPtr& b) {
        return a->id == b->id && a->dollar == b->dollar;
    };
    if (!former.empty() && !std::ranges::equal(former, shown_, isSame))
        underFinger::changedByItself(*ui->m_listTableView);
    // An empty answer takes nothing away from what the player is looking at.
    if (!showData.empty())
        ui->updateTableViewDataSource<integrateDailyRechargeCell>(ui->m_listTableView, std::move(showData));
}

void integrateDailyRechargeView::showBox() {
    ui->m_nodeBoxIcon->removeAllChildren();
    const auto box = Lua_GoldAdCommonFirstView::create();
    box->setInfoNodePos(-580, 100);
    box->showOldBtnIcon(false);
    box->setNewBtnBgIcon(CCLoadSprite::createSprite(alreadyBuySomeone ? "bigSell_kai.png" : "bigSell_guan.png"));
    if (alreadyBuySomeone) box->setCustomLableInfo(getLang("9200218"));
    ui->m_nodeBoxIcon->addChild(box);
}

}  // namespace
