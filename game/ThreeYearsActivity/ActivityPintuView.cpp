// Four pieces, each an item, make a picture; whoever has one of each exchanges them for a reward.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "ActivityPintuView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/TriggerEventUtils.h"
#include "game/utility/ItemTip.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/ToolController.h"
#include "host/ZKHyperlinkText.h"

namespace {

// The item ids, sprite names, locations and the four corners of the layout all go by the same
// index, so each list must have this length.
constexpr std::size_t kPieces = 4;

/// A text id, and behind it the ids of up to four texts that fill its placeholders.
std::string getAnalyseStr(const std::string& spec) {
    constexpr std::size_t kMost = 4;
    if (spec.empty()) return {};
    const auto ids = splitString(spec, ";");
    Array words;
    // Starts behind the text's own id: "a;b;c" gives text a filled with texts b and c. Entries
    // after the fifth are ignored.
    for (std::size_t i = 1; i < std::min(ids.size(), kMost + 1); ++i) words.add(getLang(ids[i]));
    return words.empty() ? getLang(ids[0]) : getLangWithTable(ids[0], words);
}

int heldOf(const std::string& item) {
    // The host has no record of what the player doesn't hold.
    const ToolInfo tool = ToolController::getToolInfoForLua(item);
    return tool ? tool.getCNT() : 0;
}

// Everything specific to one picture comes from the configuration row of m_id. create checks the
// row and builds the picture; refresh then shows how many of each piece the player holds, and runs
// again after an exchange.
class ActivityPintuView : public PanelPopup {
public:
    static std::shared_ptr<ActivityPintuView> create(const std::string& id);

    void onEnter() override;
    void onTap(float x, float y) override;
    void onClickBtn() {
        if (isToolCntEnough()) TriggerEventUtils::startCharacterExchange(m_id);
        else CCCommonUtilsForLua::flyHint(getLang("151865"));
        // Keeps a second press from sending the exchange again; refresh enables the button once
        // more if there are pieces enough.
        ui->m_btn->setEnabled(false);
    }

    std::shared_ptr<ActivityPintuView_ui> ui;

private:
    std::string field(std::string_view name) const { return fieldOf(m_id, name); }
    bool drawPicture();
    void refresh();
    bool isToolCntEnough() const {
        // True for an empty list, which can't occur here because create insists on four items.
        return std::all_of(m_itemIds.begin(), m_itemIds.end(),
                           [](const std::string& item) { return heldOf(item) > 0; });
    }

    std::string m_id;
    std::vector<std::string> m_itemIds;
    /// The picture's parts, in the order of the pieces.
    std::vector<Sprite*> parts_;
};

const ScreenRows screens{{"ActivityPintuView", creates<&ActivityPintuView::create>, {"58004"}}};

std::shared_ptr<ActivityPintuView> ActivityPintuView::create(const std::string& id) {
    auto view = std::make_shared<ActivityPintuView>();
    // Comes first, since field looks everything up by this id.
    view->m_id = id;
    if (const std::string pack = view->field("resnames"); !pack.empty()) {
        if (!DynamicResourceController2::checkDynamicResource(pack)) {
            CCCommonUtilsForLua::flyHint(getLang("E100091"));
            return nullptr;
        }
        CCLoadSprite::loadDynamicResourceByName(pack);
    }
    view->m_itemIds = splitString(view->field("items"), ";");
    // The order matters: drawPicture puts its sprites into the layout that the call before it has
    // made. A row with the wrong number of items never gets that far.
    if (view->m_itemIds.size() != kPieces || !ActivityPintuView_ui::create(*view) || !view->drawPicture())
        return nullptr;
    const ActivityPintuView_ui& ui = *view->ui;
    ui.m_titleLabel->setString(getAnalyseStr(view->field("name")));
    ui.m_label1->setString(getAnalyseStr(view->field("tips")));
    ui.m_label2->setString(getAnalyseStr(view->field("desc")));
    ui.m_label3->setString(getAnalyseStr(view->field("desc_rewards")));
    CCCommonUtilsForLua::setButtonTitle(ui.m_btn, getLang(view->field("button")));
    constexpr float kReward = 105;
    const std::string reward = view->field("goodsid");
    itemLook({R_GOODS, reward}).draw(*ui.m_iconNode, {.picture = kReward, .ground = kReward});
    ItemTip tip = goodsTip(reward);
    tip.name = CCCommonUtilsForLua::getNameById(reward);
    tip.place = ItemTip::Place::AbovePressed;
    tip.reach = {};
    tip.lift = 55;
    setItemTip(*ui.m_iconNode, std::move(tip));
    // The parts of a picture stay where they are when the screen is read from the right.
    if (CCCommonUtilsForLua::isFlip()) ui.m_boardNode->setScaleX(-1);
    view->watchOutside(ui.m_touchNode, Closes::PressedAndReleasedOutside, Touch::tremble());
    return view;
}

// Places each piece at its configured spot. False means a malformed row, on which create gives up
// the whole view, so a half-drawn picture is never shown.
bool ActivityPintuView::drawPicture() {
    const auto frames = splitString(field("sprnames"), ";"), places = splitString(field("locations"), ";");
    if (frames.size() != kPieces || places.size() != kPieces) return false;
    for (std::size_t i = 0; i < kPieces; ++i) {
        // "120,45" puts the piece's lower left corner at x 120 and y 45, given the anchor set
        // below.
        const auto at = splitString(places[i], ",");
        if (at.size() != 2) return false;
        const auto part = CCLoadSprite::createSprite(frames[i] + ".png");
        // Added even when null, so that parts_[i] still belongs to m_itemIds[i].
        parts_.push_back(part.get());
        if (!part) continue;
        part->setAnchorPoint(0, 0);
        part->setPosition(static_cast<float>(tonumber(at[0])), static_cast<float>(tonumber(at[1])));
        ui->m_picNode->addChild(part);
    }
    return true;
}

void ActivityPintuView::onEnter() {
    refresh();
    CCSafeNotificationCenter::observe(this, kCoupletsExchanged, [this] { refresh(); });
}

void ActivityPintuView::refresh() {
    constexpr float kFont = 20, kRoom = 5;
    // Left top, right top, right bottom, left bottom: the same order as the areas in onTap and the
    // configured items.
    const std::array<Node*, kPieces> labels{ui->m_lt_label_node, ui->m_rt_label_node, ui->m_rb_label_node,
                                            ui->m_lb_label_node};
    for (std::size_t i = 0; i < kPieces; ++i) {
        const int held = heldOf(m_itemIds[i]);
        // refresh runs repeatedly, and the old counts would otherwise stay beneath the new ones.
        labels[i]->removeAllChildren();
        // This label is only measured and never shown: the coloured text needs its width
        // beforehand, with 5 to spare.
        const float width = Label::create(std::to_string(held) + "/1", kFont)->getContentSize().width + kRoom;
        // The colour of the first number tells whether the piece is held; two held pieces read
        // "2/1".
        std::string text = held > 0 ? "<s 20><c 1edc04ff>" : "<s 20><c f3000fff>";
        text += std::to_string(held);
        text += "<c eccf8fff>/1";
        const NodePtr count = ZKHyperlinkText::create(text, width, true);
        if (count) {
            // On the right side the text is anchored at its right edge, so a longer count grows
            // towards the left.
            const bool isRight = labels[i] == ui->m_rt_label_node || labels[i] == ui->m_rb_label_node;
            count->setAnchorPoint(isRight ? 1.0f : 0.0f, 0.5f);
            labels[i]->addChild(count);
        }
        CCCommonUtilsForLua::setSpriteGray(parts_[i], held <= 0);
    }
    ui->m_btn->setEnabled(isToolCntEnough());
}

void ActivityPintuView::onTap(float x, float y) {
    const std::array<Node*, kPieces> areas{ui->m_lt_touchNode, ui->m_rt_touchNode, ui->m_rb_touchNode,
                                           ui->m_lb_touchNode};
    // A tap on a piece opens the ways to get that item, whether it is held or not.
    for (std::size_t i = 0; i < kPieces; ++i) {
        if (!isTouchInside(areas[i], x, y)) continue;
        openDialog("ItemGetMethodView", {m_itemIds[i]});
        return;
    }
    // refresh disables the button while a piece is missing, so the reason is given from here. With
    // all pieces held, the tap is left to onClickBtn.
    if (isTouchInside(ui->m_btn, x, y) && !isToolCntEnough()) CCCommonUtilsForLua::flyHint(getLang("151865"));
}

}  // namespace
