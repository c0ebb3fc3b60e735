/*
 * Draws one gift pack in one of three forms and passes a press on its buttons to the gift pack
 * controller as a purchase. Creation loads the upper layout, adds the lower one outside the banner
 * form, draws everything once and then starts listening for new art and changed sales. Each redraw
 * goes through the parameterless refresh, which reads the pack and the buy flag from param_ and
 * hides most parts when there is no pack. While the card is in the scene, the time left is renewed
 * every second. Before buying, the card asks the controller whether the pack still matches what is
 * drawn.
 */
#include "game/LiBao/LibaoCommonView.h"

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "game/LiBao/LibaoGroupMoreListView.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "game/LiBao/LuaGoldExchangeMoreListView.h"
#include "game/LiBao/PackArt.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/AvatarFaceShowView.h"
#include "game/utility/PackContents.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

namespace {

// Packs of this type have a VIP range in para7 and get the button that explains it.
constexpr char kForVip[] = "59";

/// Keeps the touches that begin on a card's contents from the carousel around it.
class ContentsArea : public Node {
public:
    explicit ContentsArea(Size size) {
        setContentSize(size);
        setTouchEnabled(true);
        setFollowsChildTouches(true);
    }
    bool touchBegan(const Touch& touch) override { return isPointInside(touch.location); }
    // A touch is taken over only once it has become a drag, so a plain tap is left to whatever it
    // began on.
    void touchMoved(const Touch& touch) override {
        if (touch.dragged) Director::getInstance().touches().takeOver(touch.id, *this);
    }
};

const ScreenRows screens{
    {"LibaoCommonView",
     [](const Args& args) {
         const auto mode = static_cast<LibaoCommonView::ShowType>(args.integer(1));
         // The form also decides the height: 570 for the banner, 980 for the others.
         return LibaoCommonView::create({.itemData = packs().getGoldExchangeItemById(args.text(0)),
                                         .showType = mode,
                                         .viewSize = {640, mode == LibaoCommonView::kInBanner ? 570.0F : 980.0F}});
     },
     {"9101", 1},
     Shown::Node,
     kSaleStays},
};

}  // namespace

// The order matters: the lower part has to exist before the first refresh fills it, and listening
// starts last, on a complete card. Gives null when a layout fails to load.
std::shared_ptr<LibaoCommonView> LibaoCommonView::create(Param param) {
    auto card = std::make_shared<LibaoCommonView>();
    card->param_ = std::move(param);
    const Size size = card->param_.viewSize;
    card->setContentSize(size);
    if (!CCBReaderLoad<Lua_GoldAdCommonCellUp_ui>(*card)) return nullptr;
    const auto& ui = *card->ui;
    // Centred, with its upper edge at the card's: a layout of 600 by 500 in a card of 640 by 980
    // stands at (20, 480).
    ui.nodeccb->setPosition(size.width / 2 - ui.nodeccb->getContentSize().width / 2,
                            size.height - ui.nodeccb->getContentSize().height);
    card->addChild(ui.nodeccb);
    // The counterpart of m_percentNode, which refresh shows only while this function is open.
    ui.m_libaospr->setVisible(!isFunOpenByKey("pack_percentage"));

    const bool isInBanner = card->param_.showType == kInBanner;
    ui.m_downBaseNode->setVisible(!isInBanner);
    ui.m_upBuyNode->setVisible(isInBanner);
    if (!isInBanner) {
        constexpr float kAboveDots = 52;
        ui.m_baseInfoNode->setPositionY(kAboveDots);
        if (!card->initDownNodeInfo()) return nullptr;
    }
    card->refresh();
    card->listen();
    return card;
}

// Loads the part with contents and price and prepares the area that the contents are drawn into.
// False when its layout doesn't load.
bool LibaoCommonView::initDownNodeInfo() {
    down_ = CCBReaderLoad<Lua_GoldAdCommonCellDown_ui>(*this, 0, param_.viewSize);
    if (!down_) return false;
    addChild(down_->nodeccb);
    const bool isInList = param_.showType == kInList;
    Node* place = down_->m_infolistNode;
    if (isInList) {
        constexpr float kMoreHeight = 56;
        for (Node* part : {place, static_cast<Node*>(down_->m_listBk)}) {
            // Raised and shortened by the same amount, which frees 56 at the bottom for the
            // button. This must come before the area is made, as that takes its size from the
            // node.
            part->setPositionY(part->getPositionY() + kMoreHeight);
            part->setContentSize(part->getContentSize().width, part->getContentSize().height - kMoreHeight);
        }
    }
    down_->m_moreBtn->setVisible(isInList);
    // showDownPart finds the area again as the first child of the list node, so nothing may be put
    // in front of it.
    auto area = std::make_shared<ContentsArea>(place->getContentSize());
    area->setTouchEnabled(!isInList);
    place->addChild(area);
    contents_ = std::make_unique<PackContents>(PackContents::Style{
        .showType = LuaGoldExchangeCommonCell::kInCard, .shineHeight = 140, .choose = [this] { openOptions(); }});
    return true;
}

// refresh leaves these positions alone, so they last while the card is filled with other packs.
void LibaoCommonView::setBuyNodePostionY(float infoY, float buyY) {
    ui->m_baseInfoNode->setPositionY(infoY);
    ui->m_upBuyNode->setPositionY(buyY);
}

void LibaoCommonView::onEnter() {
    scheduleInScene([this](float) { update(); }, 1);
    // Shows the time at once instead of after the first second.
    update();
}

/// For as long as the card is there: another option may be chosen long after another shop has covered it.
void LibaoCommonView::listen() {
    const auto artCame = [this](const Value& name) {
        // Art of other packs is ignored; for this card's own, the redraw replaces the placeholder.
        if (param_.itemData && name.text() == param_.itemData->popup_image) refresh();
    };
    CCSafeNotificationCenter::registerScriptObserver(this, artCame, msg_lua_pack_down);
    CCSafeNotificationCenter::registerScriptObserver(
        this, [this](const Value&) { refresh(); }, GOLDEXCHANGE_SHOW_REFRESH);
}

void LibaoCommonView::refresh(GiftPackPtr itemData, bool canBuy) {
    param_.itemData = std::move(itemData);
    param_.m_canBuy = canBuy;
    refresh();
}

// Draws the whole card from param_ and may be called at any time. Without a pack only the
// placeholder and a title remain; all else is hidden and the method stops early, so showPack and
// showDownPart can count on a pack.
void LibaoCommonView::refresh() {
    const GiftPackPtr pack = param_.itemData;
    ui->m_baseInfoNode->setVisible(pack != nullptr);
    ui->m_costBtn->getParent()->setVisible(pack && param_.showType == kInBanner);
    ui->m_percentNode->setVisible(pack && isFunOpenByKey("pack_percentage"));
    CCCommonUtilsForLua::setSpriteGray(ui->m_btnSprite, !param_.m_canBuy);
    ui->m_costBtn->setEnabled(param_.m_canBuy);
    if (down_) {
        down_->nodeccb->setVisible(pack != nullptr);
        down_->m_downCostBtn->setEnabled(param_.m_canBuy);
    }
    showArt(pack.get());
    if (!pack) {
        ui->m_titleLabel->setString(getLang("1101280"));
        return;
    }
    showPack(*pack);
    if (down_) showDownPart(*pack);
    update();
}

void LibaoCommonView::showPack(const GiftPack& pack) {
    std::string name = getLang(pack.name);
    // The banner has no list of contents, so the chosen option is named in the title: option 2
    // goes into the text as "#2".
    if (param_.showType == kInBanner && pack.options) {
        name += "(" + getLang("9450000", "#" + std::to_string(LibaoCommonFunc::chosenOption(pack))) + ")";
    }
    ui->m_titleLabel->setString(name);
    ui->m_getGoldNumText->setString(pack.gold_doller);
    ui->m_desLabel->setVisible(pack.popup_image != "envelope_gift");
    ui->m_desLabel->setString(getLang(pack.m_stamp == "lbv4_kong" ? "800024" : "101224"));
    ui->m_newPriceLabel->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    ui->m_percentLabel->setString(pack.percent + "%");
}

void LibaoCommonView::showArt(const GiftPack* pack) {
    Sprite* art = ui->m_titleSpr;
    // The faces of the previous drawing are children of the art and would pile up with each
    // refresh.
    art->removeAllChildren();
    art->setFrame(pack ? packArt(*pack) : std::string(kPackPlaceholder));
    if (!pack) return;
    // Faces to lay over the art, each as id, x, y and scale: "7,10,20,0.5|9" puts face 7 at (10,
    // 20) in half size and face 9 at (0, 0) in full size.
    for (const auto& fields : splitRows(pack->para6, "|", ",")) {
        if (fields[0].empty()) continue;
        const auto number = [&](std::size_t i, double otherwise) {
            double value = 0;
            // A field that is absent or isn't a number takes the default, so a short row still
            // gives a face.
            return static_cast<float>(i < fields.size() && spellsNumber(fields[i], value) ? value : otherwise);
        };
        const auto face = AvatarFaceShowView::create(fields[0]);
        face->setPosition(number(1, 0), number(2, 0));
        face->setScale(number(3, 1));
        art->addChild(face);
    }
}

void LibaoCommonView::showDownPart(const GiftPack& pack) {
    contents_->show(*down_->m_infolistNode->getChildren().front(), pack);
    // Set after each show, since the list comes from the contents just drawn and there may be
    // none.
    if (param_.showType == kInList && contents_->list()) contents_->list()->setTouchEnabled(false);

    down_->m_newDownPriceLabel->setString(LuaController::getDollarString(pack.dollar, pack.product_id));
    down_->m_oldDownPriceLabel->setString(LuaController::getDollarString(pack.oldprice));
    strikeOut(*down_->m_oldPriceSign, *down_->m_oldDownPriceLabel, 0);
    down_->m_soleOutSpr->setVisible(pack.bought);
    down_->m_upDesLabel->setString(LibaoCommonFunc::getItemLangDes(pack));
    down_->showInfoBtn->setVisible(pack.show_type == kForVip);

    down_->m_stampNode->removeAllChildren();
    // "a|b" draws a.png and b.png at the same spot, the later one on top. Names that are refused
    // or have no picture are passed over.
    for (const std::string& name : splitString(pack.m_stamp, "|")) {
        const auto file = files::safeName(name);
        const auto stamp = file ? CCLoadSprite::createSprite(*file + ".png") : nullptr;
        if (!stamp) continue;
        // Half its height up, so that the stamp's lower edge rests on the node.
        stamp->setPosition(0, stamp->getContentSize().height / 2);
        down_->m_stampNode->addChild(stamp);
    }
}

void LibaoCommonView::update() {
    if (!param_.itemData) return;
    LibaoCommonFunc::showTimeLeft(*ui->m_timeLabel, *ui->m_clockSpr,
                                  format_time(param_.itemData->secondsLeft(getWorldTime())));
}

// When the sale has changed, the card is redrawn and the caller gives up the purchase; the player
// has to press again with the new state in view.
bool LibaoCommonView::isAsShown() {
    if (packs().isAsShown(param_.itemData, *this)) return true;
    refresh();
    return false;
}

void LibaoCommonView::onClickCostBtn() {
    if (!param_.itemData || !isAsShown()) return;
    // Copied first, because closing the screens may end the card's life before the payment is
    // called.
    const std::string id = param_.itemData->id;
    packs().closeForPurchase();
    packs().callPayment(id, LiBaoController::kCardTop);
}

void LibaoCommonView::onClickCommonCostBtn() {
    const GiftPackPtr pack = param_.itemData;
    // The cheap conditions come first. The buy check may open a dialog, so it is asked only when
    // the button is active, and a refusal ends the press before the sale is compared.
    if (!pack || !param_.m_canBuy || (param_.m_buyCheck && !param_.m_buyCheck(*pack)) || !isAsShown()) return;
    PopupViewController::removeAllPopupView();
    packs().callPayment(pack->id, LiBaoController::kCardBottom);
}

void LibaoCommonView::showBuyInfo() {
    if (!param_.itemData || param_.itemData->show_type != kForVip) return;
    // "5-10;..." is a range of VIP levels and more.
    const auto fields = splitString(param_.itemData->para7, ";");
    // Without a second field para7 isn't taken as a range, and no dialog appears.
    if (fields.size() < 2) return;
    // Only the lower bound counts: for "5-10;..." a player of level 5 or 12 gets the first text,
    // one of level 4 the second. Agreeing leads to the VIP screen in both cases.
    const double lowest = tonumber(splitString(fields[0], "-").front());
    const bool isEnough = GlobalDataCtr::getPlayerVipLevel() >= lowest;
    YesNoDialog::show(getLang(isEnough ? "9440308" : "9440305"), [] { openFull("VipDetailView"); });
}

// Reached from the contents, which call it through the choose callback.
void LibaoCommonView::openOptions() {
    PopupViewController::addPopupView(LibaoGroupMoreListView::create(param_.itemData));
}

// Counts on a pack: its button is shown only in the list form and sits in the lower part, which
// refresh hides when there is none.
void LibaoCommonView::onTouchMoreBtn() {
    postEventLog(LOG_LIBAO_PAGE, {{"itemId", param_.itemData->id}, {"is_smallType", false}});
    PopupViewController::addPopupView(LuaGoldExchangeMoreListView::create(param_.itemData));
}
