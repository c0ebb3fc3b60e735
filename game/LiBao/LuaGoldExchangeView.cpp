// A gift pack on sale, drawn into the host's own container. The pack comes as one text, its fields with commas between.
#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "CommonLib/commonPlus.h"
#include "Lua_LiBaoInnerCommonView_ui.h"
#include "engine/Director.h"
#include "engine/Easing.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PackContents.h"
#include "host/ButtonLightEffect.h"
#include "host/CommonDevice.h"
#include "host/LuaController.h"
#include "host/ParticleController.h"
#include "host/PlayerInfo.h"

namespace {

// Only packs whose picture name begins like this count as sales: create turns down others, and
// anySale searches by it.
constexpr char kSaleArt[] = "LiBao_";

/// What the host's text says, by position.
class Offer {
public:
    // Positions count from 1, and operator[] takes the 1 off again. The numbers are fixed by the
    // host's text, so a field can't be moved here alone; anySale has to build the same order.
    enum Field : std::size_t {
        Id = 1,
        Gold = 3,
        Dollar = 4,
        Items = 7,
        OldPrice = 9,
        Name = 10,
        Product = 11,
        End = 13,
        Hours = 14,
        Image = 19,
        CanBeSent = 21,
        Guide = 22,
        Slogan = 24,
        BestSeller = 25,
        Stamp = 28,  ///< a picture, or the minutes after which the sale starts over
        CornerStamp = 29,
    };

    explicit Offer(const std::string& text) : fields_(splitString(text + ",", ",")) {}

    bool has(Field field) const { return field <= fields_.size(); }
    // A text may be shorter than the list of fields. What lies past its end reads as empty, so
    // callers needn't check the length first.
    std::string operator[](Field field) const { return has(field) ? fields_[field - 1] : std::string(); }
    double number(Field field) const { return tonumber((*this)[field]); }
    bool isSale() const { return (*this)[Image].starts_with(kSaleArt); }
    /// "0" for the usual form; "1" stands inside another screen, which closes it.
    std::string popType() const {
        // The form is given by the last two fields, wherever the text ends: "...,popType,1" gives
        // "1", and a text without that pair gives "0". The count is checked first because count -
        // 2 would wrap around on a shorter list.
        const std::size_t count = fields_.size();
        return count > 1 && fields_[count - 2] == "popType" ? fields_[count - 1] : "0";
    }

private:
    std::vector<std::string> fields_;
};

// The sale popup itself. create checks the text and fills the layout before the view joins its
// parent; from onEnter on, scheduleBack keeps the clock and ends the sale. Closing goes two ways:
// closeAll removes the popups at once, while the close button plays closeTween and leaves the
// removal to callbackFunc. Either way releaseArt cleans up when the view leaves the scene.
class LuaGoldExchangeView : public Layer {
public:
    explicit LuaGoldExchangeView(const std::string& params) : offer_(params), popType(offer_.popType()) {}
    static std::shared_ptr<LuaGoldExchangeView> create(const NodePtr& parent, const std::string& path,
                                                       const std::string& params);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    void onClickCostBtn();
    void onCloseBtnClick();
    void onViewMoreBtnClick() { LuaController::showDetailPopup(offer_[Offer::Id]); }
    void onPackageBtnClick();

    std::shared_ptr<Lua_LiBaoInnerCommonView_ui> ui;

private:
    bool isInside() const { return popType == "1"; }
    std::vector<RewardEntry> items() const;
    std::string description() const;
    void showTexts();
    float makeRoomForPrices();
    void showArt();
    void showStamp(Node& place, const std::string& frame);
    void showItems();
    void scheduleBack();
    void closeTween();
    void callbackFunc();
    void closeAll();
    void releaseArt();

    // Has to stay declared before popType, whose initial value is read from it.
    Offer offer_;
    std::string popType;
    std::string path_;
    // The sparks hang on a node outside this view, so they are kept here for releaseArt to remove.
    std::vector<NodePtr> sparks_;
    // Set once closeTween has begun. From then on closeAll and further taps on the close button do
    // nothing, and callbackFunc finishes the job.
    bool isClosing_ = false;
};

/// As the host would write it: the first pack of the catalogue that is made for such a sale.
std::string anySale() {
    const auto& all = packs().getGoldExchangeList();
    const auto sale = std::find_if(all.begin(), all.end(), [](const auto& entry) {
        return entry.second->popup_image.starts_with(kSaleArt) && !entry.second->bought;
    });
    // The empty text has no picture name, so create refuses it and no popup opens.
    if (sale == all.end()) return {};
    // From here on the texts of packs and of sales differ.
    constexpr std::size_t kCommonFields = 21;
    const GiftPack& pack = *sale->second;
    auto fields = splitString(packs().getItemStringById(pack.id).value_or(""), ",");
    // Cuts or pads the text to exactly 21 fields, so that what is added next lands on the right
    // positions.
    fields.resize(kCommonFields);
    // These six become fields 22 to 27, with the slogan at 24 and the best seller mark at 25. The
    // stamps follow from 28: "a|b" puts a at Stamp and b at CornerStamp.
    fields.insert(fields.end(), {"", "", pack.m_slogan, pack.m_bestSeller, "", ""});
    for (const std::string& stamp : splitString(pack.m_stamp, "|")) fields.push_back(stamp);
    std::string text;
    for (const std::string& field : fields) text += field + ",";
    return text;
}

const ScreenRows screens{
    {"LuaGoldExchangeView",
     [](const Args& args) {
         // Opened without arguments, the screen uses the host's sale container and shows a sale
         // from the catalogue.
         const NodePtr place = args.has(0) ? args.value(0).as<Node>() : LuaController::getSaleViewContainer();
         return LuaGoldExchangeView::create(place, args.text(1), args.size() > 0 ? args.text(2) : anySale());
     },
     {},
     Shown::Self},
};

std::shared_ptr<LuaGoldExchangeView> LuaGoldExchangeView::create(const NodePtr& parent, const std::string& path,
                                                                 const std::string& params) {
    auto view = std::make_shared<LuaGoldExchangeView>(params);
    // The view is made before this check because its constructor is what splits the text.
    if (!parent || !view->offer_.isSale()) return nullptr;
    view->path_ = path;
    // Loaded before the drawing starts, since showArt and showStamp use only frames that are
    // already in the cache.
    for (const int sheet : {513, 102, 8}) loadCommonResource(sheet, true);

    constexpr Size kDesign{640, 980};
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    const Size window = Director::getInstance().getWinSize();
    // A phone gives the layout its whole window. Tablets and the form inside another screen keep
    // the design size, which a tablet then doubles to 1280 by 1960 when the popup stands alone.
    const Size size = isTablet || view->isInside() ? kDesign : window;
    if (!CCBReaderLoad<Lua_LiBaoInnerCommonView_ui>(*view, 0, size)) return nullptr;
    // Inside another screen there is only room for itself.
    const float scale = isTablet && !view->isInside() ? 2 : 1;
    // Inside another screen the middle is taken from the design height, at 490, not from the
    // window.
    const float areaHeight = view->isInside() ? size.height : window.height;
    view->setContentSize(size);
    view->setAnchorPoint(0.5F, 0.5F);
    view->setIgnoreAnchorPointForPosition(false);
    view->setPosition(window.width / 2, areaHeight / 2);
    view->setScale(scale);
    view->addChild(view->ui->nodeccb);
    view->showTexts();
    view->showArt();
    view->showItems();
    // Comes last, because entering the scene starts the clock, which needs the loaded layout.
    parent->addChild(view);
    return view;
}

std::vector<RewardEntry> LuaGoldExchangeView::items() const {
    std::vector<RewardEntry> items;
    LibaoCommonFunc::parseFunction(items, offer_[Offer::Items], R_GOODS);
    return items;
}

/// The pack's slogan, or else its gold and what its items are worth.
std::string LuaGoldExchangeView::description() const {
    const std::string slogan = offer_[Offer::Slogan].empty() ? "" : getLang(offer_[Offer::Slogan]);
    // A slogan wins over the sums. Without a slogan or items the answer is empty, and showTexts
    // then leaves the layout's own text in place.
    if (!slogan.empty() || offer_[Offer::Items].empty()) return slogan;
    const double gold = offer_.number(Offer::Gold), worth = LibaoCommonFunc::worthOf(items());
    return gold > 0 || worth > 0 ? getLang("9000032", CC_CMDITOA(gold), CC_CMDITOA(worth)) : "";
}

void LuaGoldExchangeView::showTexts() {
    ui->m_titleLabel->setString(getLang(offer_[Offer::Name]));
    const double gold = offer_.number(Offer::Gold);
    ui->m_percentLabel->setString(gold > 0 ? numberText(gold) : "");
    if (const std::string text = description(); !text.empty()) ui->m_upDesLabel->setString(text);
    if (offer_[Offer::Image] == "LiBao_FathersDay") ui->m_upDesLabel->setColor({255, 0, 255});
    ui->m_newPriceLabel->setString(LuaController::getDollarString(offer_[Offer::Dollar], offer_[Offer::Product]));
    ui->m_oldPriceLabel->setString(LuaController::getDollarString(offer_[Offer::OldPrice]));
    strikeOut(*ui->m_oldPriceSign, *ui->m_oldPriceLabel);
    // Must come after both prices are set, as it measures their labels.
    const float growth = makeRoomForPrices();
    addButtonLight(ui->m_costBtn);

    constexpr float kBesideSending = -35;
    const bool canBeSent = offer_[Offer::CanBeSent] == "1";
    ui->m_packageBtn->setVisible(canBeSent);
    // Moves by half of what the buy button gained: a growth of 40 shifts it by 20.
    ui->m_packageBtn->setPositionX(ui->m_packageBtn->getPositionX() + growth / 2);
    ui->m_buyNode->setPositionX(canBeSent ? kBesideSending : 0);
    ui->m_closeNode->setVisible(!isInside());
    ui->m_infoNode->setVisible(popType != "0");
}

/// The button grows with its prices; answers by how much.
float LuaGoldExchangeView::makeRoomForPrices() {
    constexpr float kBetween = 100;
    const Size button = ui->m_costBtn->getContentSize();
    float growth = 0;
    // Each price has half of the button less 100. On a button 300 wide that is 100 each, so prices
    // of 120 and 90 add 20 and 0, and the button becomes 320. A short price never makes up for a
    // long one.
    for (const Label* price : {ui->m_oldPriceLabel, ui->m_newPriceLabel})
        growth += std::max(0.0F, price->getContentSize().width - (button.width - kBetween) / 2);
    ui->m_costBtn->setContentSize({button.width + growth, button.height});
    return growth;
}

void LuaGoldExchangeView::showArt() {
    const std::string image = offer_[Offer::Image];
    const std::string country = GlobalData::playerInfo().regCountry();
    // That of the player's country comes first.
    for (const std::string& frame :
         {image + "_" + country + "_view_v4.jpg", image + "_view_v4.jpg", image + "_view_v4.png"}) {
        // The first frame found in the cache is used. If none is there, the title keeps the
        // picture of the layout.
        if (!files::safeName(frame) || !SpriteFrameCache::getInstance().has(frame)) continue;
        ui->m_titleSpr->setFrame(frame);
        break;
    }
    // A text too short to have this field leaves the badge as the layout has it. The stamp shares
    // the badge's place, so it is tried only while the badge is hidden.
    if (offer_.has(Offer::BestSeller)) ui->m_bestSaleNode->setVisible(offer_[Offer::BestSeller] == "1");
    if (!ui->m_bestSaleNode->isVisible()) showStamp(*ui->m_bestSaleNode, offer_[Offer::Stamp]);
    showStamp(*ui->m_nodeStampM, offer_[Offer::CornerStamp]);
}

void LuaGoldExchangeView::showStamp(Node& place, const std::string& frame) {
    // "0" stands for no stamp. Stamp may also hold minutes: "30" looks for 30.png and, if there is
    // no such frame, changes nothing. The place is emptied only after a frame is found.
    const auto name = frame == "0" ? std::nullopt : files::safeName(frame);
    if (!name || !SpriteFrameCache::getInstance().has(*name + ".png")) return;
    place.removeAllChildren();
    place.addChild(Sprite::create(*name + ".png"));
    place.setVisible(true);
}

void LuaGoldExchangeView::showItems() {
    constexpr float kRow = 70;
    constexpr std::size_t kMostInside = 3;
    std::vector<RewardEntry> items = this->items();
    // Inside another screen the list is a mere preview: three rows at most, with no dragging and
    // no taps.
    if (isInside() && items.size() > kMostInside) items.resize(kMostInside);

    const Size area = ui->m_listNode->getContentSize();
    const auto list = ScrollView::create(area);
    list->setDirection(Direction::Vertical);
    list->setDragEnabled(!isInside());
    list->setScrollSize({area.width, kRow * static_cast<float>(items.size())});
    // Rows are laid from the top down, with y growing upwards. Five items make a height of 350,
    // and the rows stand at 280, 210, 140, 70 and 0.
    float y = list->getScrollSize().height;
    for (const RewardEntry& item : items) {
        const auto row = LuaGoldExchangeCommonCell::create(LuaGoldExchangeCommonCell::kInCard);
        row->refresh(item);
        row->setTouchEnabled(!isInside());
        row->setPosition(0, y -= kRow);
        list->getContainer()->addChild(row);
    }
    // Starts the list at its first row, which lies at the upper end of the container.
    list->setContentOffset(list->minContainerOffset());
    ui->m_listNode->addChild(list);
}

void LuaGoldExchangeView::onEnter() {
    atExit([this] { releaseArt(); });
    scheduleInScene([this](float) { scheduleBack(); }, 1);
    // Fills the clock at once instead of leaving it blank until the first tick a second later.
    scheduleBack();
}

void LuaGoldExchangeView::scheduleBack() {
    const bool hasEnd = !offer_[Offer::End].empty() && !offer_[Offer::Hours].empty();
    ui->m_clockSpr->setVisible(hasEnd);
    if (!hasEnd) return;
    const double now = getWorldTime();
    // A pack made up for the moment, with just the two values that secondsLeft is asked to work
    // from.
    GiftPack sale;
    sale.end = offer_.number(Offer::End);
    const double minutes = offer_.number(Offer::Stamp);
    // The time is in hours, so minutes are converted: 90 becomes 1.5. Without minutes above zero
    // the Hours field counts, held at 0 or more.
    sale.time = minutes > 0 ? minutes * SEC_OF_MIN / SEC_OF_HOUR : std::max(0.0, offer_.number(Offer::Hours));
    LibaoCommonFunc::showTimeLeft(*ui->m_timeLabel, *ui->m_clockSpr,
                                  LuaController::getSECLang(static_cast<int>(sale.secondsLeft(now))));
    // The sale closes at its real end. A countdown that starts over every few minutes doesn't
    // close it when it runs out.
    if (sale.end <= now) closeAll();
}

void LuaGoldExchangeView::onClickCostBtn() {
    // If the payment can't begin, the popup stays open.
    if (!packs().beginPayment(offer_[Offer::Id])) return;
    LuaController::callPayment(offer_[Offer::Id]);
    closeAll();
}

void LuaGoldExchangeView::onPackageBtnClick() {
    if (offer_[Offer::CanBeSent] != "1") return;
    closeAll();
    LuaController::toSelectUser(offer_[Offer::Id]);
}

/// What closes by its button ends everything itself, a moment later.
void LuaGoldExchangeView::closeAll() {
    if (!isClosing_) LuaController::removeAllPopup();
}

void LuaGoldExchangeView::onCloseBtnClick() {
    if (!isClosing_) closeTween();
}

/// The popup shrinks away, and sparks fly to where the packs are on the main screen.
void LuaGoldExchangeView::closeTween() {
    constexpr float kShrink = 0.2F;
    constexpr float kFly = 0.5F;
    constexpr int kFirstSpark = 2001;
    // Set before the animation starts, so a clock that runs out meanwhile can't remove the popups
    // halfway through.
    isClosing_ = true;
    runAction(actions::scaleTo(kShrink, 0));
    Node* container = getParent();
    // The container is hidden once the view has shrunk, while the sparks are still flying.
    container->runAction(actions::sequence({actions::delay(kShrink), actions::hide()}));
    // Waits as long as the sparks fly. It is scheduled before the check below, so the popup closes
    // even where there is no screen to draw them on.
    scheduleOnce([this] { callbackFunc(); }, kFly);
    Node* screen = container->getParent() ? container->getParent()->getParent() : nullptr;
    if (!screen) return;
    const Size window = Director::getInstance().getWinSize();
    for (int i = 1; i <= 3; ++i) {
        const NodePtr spark = ParticleController::createParticleForLua("particle/Collection_expF_" + std::to_string(i));
        if (!spark) continue;
        spark->setPosition(window.width / 2, window.height / 2);
        spark->runAction(actions::easeExponentialOut(actions::moveTo(kFly, {window.width - 40, window.height - 35})));
        // The three sparks get the tags 2001 to 2003 and lie far above the rest.
        screen->addChild(spark, 1000, kFirstSpark + i - 1);
        sparks_.push_back(spark);
    }
}

void LuaGoldExchangeView::callbackFunc() {
    // The Guide field can ask for the binding guide, which is called up before the popups are
    // removed.
    if (offer_[Offer::Guide] == "bindGuide") LuaController::showBindGuide();
    LuaController::removeAllPopup();
}

void LuaGoldExchangeView::releaseArt() {
    // The list is emptied before the sparks are removed, so a second call finds nothing left to
    // do.
    for (const NodePtr& spark : std::exchange(sparks_, {})) spark->removeFromParent();
    const auto image = files::safeName(offer_[Offer::Image]);
    // Only art from a given path is released: "p" with the picture LiBao_A gives
    // p/resources/LiBao_A. An empty path, or one that climbs with "..", releases nothing.
    if (image && !path_.empty() && path_.find("..") == std::string::npos)
        releaseLuaResource(path_ + "/resources/" + *image);
}

}  // namespace
