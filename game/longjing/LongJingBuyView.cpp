/*
 * Builds a purchase window from an offer and follows the order until the host answers. create
 * fills in the icon, the texts and the price; setLimitMsg comes after it for equipment and may
 * lock the button. A press runs through keyPressedBtnOk to the offer's buy, with isOrdered_
 * marking the order as this window's own. The notifications observed in onEnter clear that mark
 * and lead to celebrate or straight to closing, after which onCleanup runs the close callback.
 */
#include "game/longjing/LongJingBuyView.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Easing.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/controller/CrystalGearController.h"
#include "game/controller/EquipmentController.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ScrolledText.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ColorName.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"

namespace {

// Enough for the longest result of effectsOf, three own effects and two extra ones.
constexpr std::size_t kLines = 5;
constexpr Color3 kGood = colors::kGreen, kBad = colors::kRed, kAlliancePoints{255, 225, 0};

struct Effect {
    std::string name, value;
    bool isExtra = false;
};

/// An empty field holds one empty entry.
std::vector<std::string> listOf(int equipId, std::string_view field) {
    return splitString(fieldOf(equipId, field), "|");
}

/// An empty or blank field holds nothing.
std::vector<std::string> extrasOf(int equipId, std::string_view field) {
    const std::string text = fieldOf(equipId, field);
    const std::size_t from = text.find_first_not_of(' ');
    if (from == std::string::npos) return {};
    // Only the outer blanks are cut: " a|b " gives "a" and "b".
    return splitString(text.substr(from, text.find_last_not_of(' ') + 1 - from), "|");
}

/// What a piece brings. One with a single effect has exactly one more or none, others up to two.
std::vector<Effect> effectsOf(int equipId) {
    // The three lists run in parallel: entries at the same index form one effect.
    struct Lists {
        std::vector<std::string> names, values, effects;
        bool areAll(std::size_t count) const {
            return names.size() == count && values.size() == count && effects.size() == count;
        }
        std::size_t shortest() const { return std::min({names.size(), values.size(), effects.size()}); }
    };
    const Lists own{listOf(equipId, "show1"), listOf(equipId, "num1"), listOf(equipId, "para1")};
    const Lists extra{extrasOf(equipId, "dialog_initial"), extrasOf(equipId, "num_initial"),
                      extrasOf(equipId, "ran_initial")};
    const std::size_t count = own.shortest();
    // Lists of unequal length can't be matched, so nothing is shown at all. Three names, three
    // values and two effects give a count of 2, which the names don't have.
    if (count > 3 || !own.areAll(count)) return {};
    std::vector<Effect> lines;
    const auto add = [&lines](const Lists& lists, std::size_t most, bool isExtra) {
        for (std::size_t i = 0; i < most; ++i) {
            // Only the part before an '@' is the id, so "12@3" gives "12". Without one, find
            // returns npos and the whole text is kept.
            const std::string id = lists.effects[i].substr(0, lists.effects[i].find('@'));
            lines.push_back(
                {getLang(lists.names[i]),
                 CCCommonUtilsForLua::getEffPM(id) + lists.values[i] + CCCommonUtilsForLua::getEffFormat(id), isExtra});
        }
    };
    add(own, count, false);
    // One own effect with two complete extras gets none of them, as the count must be exactly 1.
    // Two own effects with three extras get the first two. add never reads past a list, because
    // the number is bounded by the shortest.
    add(extra, count == 1 ? (extra.areAll(1) ? 1 : 0) : std::min<std::size_t>(2, extra.shortest()), true);
    return lines;
}

/// For the tour and sessions: a piece of crystal gear, at its own price or at one of another kind.
std::shared_ptr<LongJingBuyView> createSample(int itemId, int priceType) {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId);
    const auto view = LongJingBuyView::create({.icon = CCCommonUtilsForLua::getIcon(itemId),
                                               .title = tool.getName(),
                                               .text = tool.des(),
                                               .color = tool.color(),
                                               .price = {.amount = 50, .type = priceType},
                                               .buy = [itemId](int) { return CrystalGearController::buy(itemId); },
                                               .from = {320, 500}});
    // The limits come after create, since they write over labels and the button that exist only
    // then.
    if (view) view->setLimitMsg(Value(tool.get<std::string>("equipId")).integer());
    return view;
}

const ScreenRows screens{{"LongJingBuyView", creates<&createSample>, {215124, 8}}};

}  // namespace

std::shared_ptr<LongJingBuyView> LongJingBuyView::show(const GearOffer& offer) {
    auto view = create(offer);
    // Without a layout there is no window, and the caller gets null. Otherwise he can still add
    // limits and callbacks to the view that is returned.
    if (view) PopupViewController::addPopupView(view, false);
    return view;
}

std::shared_ptr<LongJingBuyView> LongJingBuyView::create(const GearOffer& offer) {
    auto view = std::make_shared<LongJingBuyView>();
    if (!LongJingBuyView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::AtPressOutside);
    view->offer_ = offer;

    auto& ui = *view->ui;
    constexpr float kIcon = 100;
    // The frame is added before the icon and so lies beneath it. Colour 0 still gets one.
    if (offer.color >= 0)
        addPicture(*ui.m_nodeIcon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(offer.color)),
                   kIcon);
    addPicture(*ui.m_nodeIcon, CCLoadSprite::createSprite(offer.icon, CCLoadSpriteType_GOODS), kIcon);
    ui.m_lblTitle->setString(offer.title);
    ui.m_description->setString(getLang(offer.text));
    showScrolled(*ui.m_descScroll, *ui.m_description);
    offer.price.showIcon(*ui.m_costNode);
    ui.m_pointsLabel->setVisible(offer.price.type == GearPrice::kAlliancePoints);
    // The points label needs room, so the amount moves down by 14 or 24, depending on the device,
    // and the icon by 5 more.
    if (offer.price.type == GearPrice::kAlliancePoints) {
        const float lower = sized(14, 24), apart = 5;
        ui.m_costNode->setPositionY(ui.m_costNode->getPositionY() - lower - apart);
        ui.m_costNum->setPositionY(ui.m_costNum->getPositionY() - lower);
    }
    ui.m_costNum->setString(CC_CMDITOA(offer.price.amount));
    // Being short of the price outweighs its kind: points that the player can't pay are red too.
    ui.m_costNum->setColor(!offer.price.canPay()                            ? kBad
                           : offer.price.type == GearPrice::kAlliancePoints ? kAlliancePoints
                                                                            : colors::kWhite);
    return view;
}

void LongJingBuyView::setLimitMsg(int equipId) {
    const std::array names{ui->m_desPara1, ui->m_desPara2, ui->m_desPara3, ui->m_desPara4, ui->m_desPara5};
    const std::array values{ui->m_desNum1, ui->m_desNum2, ui->m_desNum3, ui->m_desNum4, ui->m_desNum5};
    // The lock and the text of an earlier call are undone first. For an unknown piece this is all
    // that happens, and the description stays.
    ui->m_limitLabel->setString("");
    ui->m_btnOk->setEnabled(true);
    const EquipInfo piece = EquipmentController::getEquipInfoById(equipId);
    if (!piece) return;
    // getPrv_level holds the id of the piece needed before, with 0 for none. If the host doesn't
    // know that id, no condition is shown and the button stays enabled.
    if (const EquipInfo needed =
            piece.getPrv_level() == 0 ? EquipInfo() : EquipmentController::getEquipInfoById(piece.getPrv_level())) {
        const bool isOwned = !EquipmentController::IsHaveEquipById(piece.getPrv_level()).empty();
        ui->m_limitLabel->setString(
            getLang("111688", CCCommonUtilsForLua::getColorName(needed.getColor()), getLang(needed.getName())));
        ui->m_limitLabel->setColor(isOwned ? kGood : kBad);
        ui->m_btnOk->setEnabled(isOwned);
    }
    constexpr int kFirstGlass = 1140601, kLastGlass = 1140605;
    ui->m_noticeLabel->setString(equipId >= kFirstGlass && equipId <= kLastGlass ? getLang("111648") : "");
    ui->m_descScroll->setVisible(false);
    const std::array rows{ui->m_para1Node, ui->m_para2Node, ui->m_para3Node, ui->m_para4Node, ui->m_para5Node};
    auto effects = effectsOf(equipId);
    // This must be counted before the list is filled up, because blank entries aren't extra
    // either. One own effect and one extra give 1 here, but would give 4 afterwards.
    const bool isSingle = std::ranges::count(effects, false, &Effect::isExtra) == 1;
    // Filling up with blank entries clears the rows that this piece doesn't use.
    effects.resize(kLines);
    float excess = 0;
    for (std::size_t i = 0; i < kLines; ++i) {
        constexpr float kRow = 30;
        constexpr Color3 kName{216, 177, 146}, kValue{224, 149, 78}, kExtra{66, 156, 224};
        names[i]->setString(effects[i].name);
        names[i]->setColor(effects[i].isExtra ? kExtra : kName);
        values[i]->setString(effects[i].value);
        values[i]->setColor(effects[i].isExtra ? kExtra : kValue);
        // A row is moved by the excess of those above it, not by its own. If the first name is 60
        // high, the first row stays at 0 and the next goes to -30. With a single own effect no row
        // is moved.
        rows[i]->setPositionY(-excess);
        // A name that takes several lines moves those below it down.
        if (!isSingle) excess += std::max(0.0f, names[i]->getContentSize().height - kRow);
    }
}

void LongJingBuyView::onEnter() {
    // The host knows the confirmation of a purchase by its tag.
    constexpr int kConfirms = 5000, kConfirmsGear = 5001;
    // The tag is taken only if no sibling has either of the two, so that one window at a time
    // answers to it. This needs a parent, which the view has by the time it enters.
    if (const Node* parent = getParent(); !parent->getChildByTag(kConfirms) && !parent->getChildByTag(kConfirmsGear))
        setTag(kConfirmsGear);
    // With the wait gone, keyPressedBtnOk accepts presses again.
    CCSafeNotificationCenter::observe(this, kPurchaseFailed, [this] { waiting_.remove(); });
    CCSafeNotificationCenter::observe(this, MSG_BUY_CONFIRM_OK, [this] {
        // Confirmations of purchases made elsewhere are ignored, and one order is answered once.
        if (!std::exchange(isOrdered_, false)) return;
        // Actions don't advance while the view isn't running, so the celebration would never reach
        // its closing step.
        if (isRunning()) celebrate();
        else closeSelf();
    });
    CCSafeNotificationCenter::observe(this, MSG_BUY_CONFIRM_OK_WITHOUT_TWEEN, [this] {
        if (std::exchange(isOrdered_, false)) closeSelf();
    });
    atExit([this] { waiting_.remove(); });
    flyIn();
}

void LongJingBuyView::onCleanup() {
    // The callback is taken out before it is called, so it can't run a second time even if it
    // leads back here.
    if (const auto closed = std::exchange(closed_, {})) closed();
}

void LongJingBuyView::touchedOutside() {
    constexpr float kShrinking = 0.25F;
    ui->m_sprBG->getParent()->runAction(
        actions::sequence({actions::scaleTo(kShrinking, 0), actions::call([this] { closeSelf(); })}));
}

void LongJingBuyView::keyPressedBtnOk() {
    // A press during an open order would buy a second piece.
    if (waiting_) return;
    if (!offer_.price.canPay()) {
        // Some refusals keep the window open, for instance while the player fetches more of a
        // resource.
        if (offer_.price.refuse(offer_.title)) closeSelf();
        return;
    }
    if (!offer_.buy) return;
    waiting_.show(this);
    // The mark is set before buy is called, so that a confirmation arriving during the call is
    // recognised. If nothing was ordered, it is taken back below.
    isOrdered_ = true;
    if (offer_.buy(1)) return;
    waiting_.remove();
    isOrdered_ = false;
}

Vec2 LongJingBuyView::iconPlace(const Node* box) const {
    const Size size = box->getContentSize();
    // The box and the icon have different parents, so the middle of the box goes through window
    // coordinates.
    return ui->m_nodeIcon->getParent()->convertToNodeSpace(box->convertToWorldSpace({size.width / 2, size.height / 2}));
}

void LongJingBuyView::flyIn() {
    const float size = ui->m_touchNode->getScale();
    constexpr float kBeside = 60;
    const float beside = offer_.price.type == GearPrice::kAlliancePoints ? 0 : kBeside;
    // The start is given in window coordinates. It is shifted by 60 both ways, except for a price
    // in alliance points.
    ui->m_nodeIcon->setPosition(ui->m_nodeIcon->getParent()->convertToNodeSpace(offer_.from) + Vec2{beside, beside});
    ui->m_nodeIcon->setScale(0.8f * size);
    ui->m_nodeIcon->runAction(
        actions::spawn({actions::easeExponentialOut(actions::moveTo(0.5f, iconPlace(ui->m_sprIconBG))),
                        actions::scaleTo(0.25f, size)}));
    // The panel stays invisible for 0.15 seconds and is complete after 0.25, so the icon is seen
    // leaving its place first.
    ui->m_touchNode->setOpacity(0);
    ui->m_touchNode->runAction(actions::sequence({actions::delay(0.15f), actions::fadeIn(0.1f)}));
}

void LongJingBuyView::celebrate() {
    waiting_.remove();
    const Vec2 middle = iconPlace(ui->m_touchNode);
    ui->m_touchNode->setVisible(false);
    // The flight from flyIn may still be running and would pull the icon back to its box.
    ui->m_nodeIcon->stopAllActions();
    // Moving takes 1 second and growing 1.4, so the spawn lasts 1.4. With the pause of 1.1 and the
    // shrinking of 0.3 the window closes after 2.8 seconds.
    ui->m_nodeIcon->runAction(
        actions::sequence({actions::spawn({actions::easeExponentialOut(actions::moveTo(1, middle)),
                                           actions::scaleTo(1.4f, sized(1, 1.9f))}),
                           actions::delay(1.1f), actions::scaleTo(0.3f, 0), actions::call([this] { closeSelf(); })}));
    const auto sparkle = [this, middle] {
        SoundController::playEffects("harvest_light");
        constexpr int kEffects = 7;
        for (int i = 1; i <= kEffects; ++i) {
            const NodePtr sparks = ParticleController::createParticle("MallBag_" + std::to_string(i));
            if (!sparks) continue;
            sparks->setPosition(middle);
            // The sparks belong to the icon's parent, so they don't shrink with the icon, and at
            // -1 they lie behind it.
            ui->m_nodeIcon->getParent()->addChild(sparks, -1);
        }
    };
    // The sparks start while the icon is still growing, well before the window closes.
    performWithDelay(this, sparkle, 0.8f);
}
