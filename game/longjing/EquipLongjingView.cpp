// Crystal gear for the lord: a page for each colour. Each piece needs the one before it.
#include <algorithm>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EquipLongjingView_ui.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "engine/ScrollView.h"
#include "game/controller/CrystalGearController.h"
#include "game/controller/EquipmentController.h"
#include "game/longjing/EquipLongjingCell.h"
#include "game/utility/TintedGround.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ColorName.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/GameController.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

// Pages count from 1 and double as the colour number given to piecesOf, so tables of this length
// are read at page - 1.
constexpr int kPages = 5;
// Names the tutorial step both ways: getGuideNode recognises it, and the guided press posts it
// back.
constexpr char kResetGuide[] = "Longjing_Reset";
constexpr Color3 kGrounds[kPages] = {{112, 255, 77}, {77, 225, 255}, {191, 0, 255}, {255, 102, 0}, {255, 221, 0}};
constexpr Color3 kSparks[kPages] = {{0, 255, 0}, {0, 128, 255}, {255, 0, 255}, {255, 102, 0}, {255, 255, 0}};

// The same ids run through the whole view: equipId matches what the player owns, itemId makes the
// cell, limitLv orders the chain, and price is what the piece adds to the worth of a sale.
struct Piece {
    int itemId, equipId, limitLv;
    double price;
};

/// The pieces of one colour, in the host's order.
std::vector<Piece> piecesOf(int color) {
    constexpr int kCrystalItems = 9, kDragonglass = 30;
    std::vector<Piece> pieces;
    for (const Value& id : ToolController::typeTools(kCrystalItems)) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id.integer());
        const double price = tonumber(fieldOf(id.integer(), "price_crystal"));
        // A tool without a positive price is dropped here, before its equipment is looked up, so
        // worthOf adds up positive amounts only.
        if (price <= 0 || tool.color() != color) continue;
        const int equipId = Value(tool.get<std::string>("equipId")).integer();
        const EquipInfo piece = EquipmentController::getEquipInfoById(equipId);
        // Pieces of level 30 stay out of the chain, the worth and the sale alike until their
        // function is open, because all of these start from this list.
        if (!piece || (piece.getLevel() == kDragonglass && !isFunOpenByKey("30dragon_glass"))) continue;
        pieces.push_back({id.integer(), equipId, tool.limitLv(), price});
    }
    return pieces;
}

/// What the player's pieces bring when they are sold.
double worthOf(const std::vector<Piece>& pieces) {
    double crystals = 0;
    // Each owned copy counts, and equipment outside the given list adds nothing. With prices of 50
    // and 120, two copies of the first and one of the second make 220.
    for (const EquipInfo& own : EquipmentController::dumpMyEquipsForLua()) {
        const auto piece = std::ranges::find(pieces, Value(own.getEquipId()).integer(), &Piece::equipId);
        if (piece != pieces.end()) crystals += piece->price;
    }
    return crystals;
}

/// Of the first that the player has, in the host's order.
std::string firstOwned(const std::vector<Piece>& pieces) {
    for (const Piece& piece : pieces) {
        // The host answers with the uuid of an owned piece, or with an empty text, which is also
        // the result here when nothing is owned.
        if (const std::string uuid = EquipmentController::IsHaveEquipById(piece.equipId); !uuid.empty()) return uuid;
    }
    return "";
}

}  // namespace

/// A finger that is let go on a piece opens it, also after it has scrolled.
class EquipLongjingView : public PopupBaseView, public FollowsDrags {
public:
    static std::shared_ptr<EquipLongjingView> create(int page) {
        auto view = std::make_shared<EquipLongjingView>();
        if (!EquipLongjingView_ui::create(*view, ViewType::CrystalGear)) return nullptr;
        // A page out of range is pulled to the nearest one, so 0 opens page 1 and 9 opens page 5.
        // pageButton and the colour tables rely on this, as they don't check.
        view->m_enterPage = std::clamp(page, 1, kPages);
        // The button and the chain pass their touches on. Without this the view wouldn't hear a
        // finger that is let go above them, and no piece would open.
        for (Node* through : {static_cast<Node*>(view->ui->m_btn), static_cast<Node*>(view->ui->m_chainScroll)})
            through->setSwallowsTouches(false);
        constexpr const char* kNames[kPages] = {"111734", "111735", "111736", "111737", "111738"};
        for (int i = 0; i < kPages; ++i)
            CCCommonUtilsForLua::setButtonTitle(view->pageButton(i + 1), getLang(kNames[i]));
        CCCommonUtilsForLua::setButtonTitle(view->ui->m_btn, getLang("111732"));
        if (CCCommonUtilsForLua::isFlip()) {
            // In a mirrored layout the buttons trade places from the outside in: 1 with 5 and 2
            // with 4, while 3 stays in the middle. Only the positions change, so each button keeps
            // its title and its page.
            for (int page = 1; page <= kPages / 2; ++page) {
                Button *const first = view->pageButton(page), *const last = view->pageButton(kPages + 1 - page);
                const Vec2 place = first->getPosition();
                first->setPosition(last->getPosition());
                last->setPosition(place);
            }
        }
        return view;
    }

    // The touch has to be claimed here, or onTouchEnded wouldn't be called for it.
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float x, float y) override {
        // The loop walks a copy of the children, so it stays valid if an opening piece changes the
        // container. The cast needs a container that holds nothing but cells, which is how
        // showChain fills it. The first piece that accepts the touch ends the search.
        for (const NodePtr& piece : std::vector(ui->m_chainScroll->getContainer()->getChildren())) {
            if (std::static_pointer_cast<EquipLongjingCell>(piece)->cellTouchEnded(x, y)) return;
        }
    }
    void onEnter() override {
        setTitleName(getLang("111652"));
        // Redraws the page that is open when the answer comes, which needn't be the one where the
        // sale began.
        CCSafeNotificationCenter::observe(this, kCrystalSold, [this] {
            waiting_.remove();
            onRefreshData(m_page);
        });
        // The message carries the equipment id as text. A piece of another colour leaves sold_
        // alone, since sold_ must name one from the open page.
        CCSafeNotificationCenter::observe(this, kCrystalBought, [this](const Value& bought) {
            const int equipId = Value(bought.text()).integer();
            if (std::ranges::count(piecesOf(m_page), equipId, &Piece::equipId) > 0)
                sold_ = EquipmentController::IsHaveEquipById(equipId);
        });
        // The button is enabled without a look at sold_; the sale itself checks again whether that
        // is empty.
        CCSafeNotificationCenter::observe(this, MSG_BUY_CONFIRM_OK, [this] { ui->m_btn->setEnabled(true); });
        atExit([] { UIComponent::showEquipOrBagBtn(0); });
        onRefreshData(m_enterPage);
    }

    void onClickSite1Btn() { onRefreshData(1); }
    void onClickSite2Btn() { onRefreshData(2); }
    void onClickSite3Btn() { onRefreshData(3); }
    void onClickSite4Btn() { onRefreshData(4); }
    void onClickSite5Btn() { onRefreshData(5); }
    void onClickHelpBtn() { FaqHelper::showSingleFAQ("45214"); }

    /// Sells every piece of the page's colour.
    void onOkBtnClick() {
        // The guided press only moves the tutorial on. The flag is cleared first, so the press
        // after it is a real one.
        if (isGuided_) {
            isGuided_ = false;
            return CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kResetGuide);
        }
        if (isColorWorn()) return;
        const double worth = worthOf(piecesOf(m_page));
        // The page and the worth are kept as they were when the question was asked. If the player
        // agreed to 300 and has since gained a piece worth 50, the new sum of 350 differs and
        // nothing is sold.
        const auto sell = [this, page = m_page, worth] {
            // Only what the player was asked about is sold.
            if (sold_.empty() || page != m_page || worth != worthOf(piecesOf(page)))
                return CCCommonUtilsForLua::flyHint(getLang("changed_meanwhile"));
            waiting_.show(ui->m_btn);
            EquipmentController::startSellLongEquipment(sold_);
            sendAdjustStatistic("SellDragonShard", Dictionary{{"dsId", sold_}, {"page", page}});
        };
        // The question shows the sum without its fraction, while the check in sell compares the
        // full values.
        YesNoDialog::show(getLang("111733", static_cast<std::int64_t>(worth)), tied(this, sell));
    }

    Node* getGuideNode(std::string_view key) override {
        if (key != kResetGuide) return nullptr;
        // Asking for the node has a side effect: it turns the next press on the button into the
        // guided one.
        isGuided_ = true;
        return ui->m_btn;
    }

    std::shared_ptr<EquipLongjingView_ui> ui;

private:
    // Takes pages from 1 to kPages; anything else would read outside the array.
    Button* pageButton(int page) const {
        Button* const buttons[kPages] = {ui->m_color1Btn, ui->m_color2Btn, ui->m_color3Btn, ui->m_color4Btn,
                                         ui->m_color5Btn};
        return buttons[page - 1];
    }

    /// Then nothing is sold, and the player is told. Nor while the host doesn't know what he wears.
    bool isColorWorn() const {
        const std::string uuid = EquipmentController::FindOnEquipBySite(kCrystalSite, "");
        if (uuid.empty()) return false;
        const EquipInfo worn = EquipmentController::getMyEquipInfoByUuid(uuid);
        // This case blocks the sale without a hint, as the colour and the name for the hint would
        // come from the very info that is absent.
        if (!worn) return true;
        if (worn.getColor() != m_page) return false;
        CCCommonUtilsForLua::flyHint(
            getLang("111741", CCCommonUtilsForLua::getColorName(m_page), getLang(worn.getName())));
        return true;
    }

    // Redraws everything that depends on the colour: on entering, on a press of a page button and
    // after a sale. m_page comes first because the handlers and the sale read it later.
    void onRefreshData(int page) {
        m_page = page;
        // The open page's own button is disabled, so it can't be chosen again.
        for (int i = 1; i <= kPages; ++i) pageButton(i)->setEnabled(i != page);
        showTintedGround(*ui->m_bgNode, kGrounds[page - 1]);
        // The old particles go first, otherwise each redraw would add two more on top of them.
        ui->m_parNode->removeAllChildren();
        for (const auto& [effect, side] : {std::pair{"SkillBG_G_1", -0.5f}, std::pair{"SkillBG_G_2", 0.5f}}) {
            if (const NodePtr particles = ParticleController::createParticle(effect)) {
                particles->setColor(kSparks[page - 1]);
                particles->setPosition(0, side * getExtendHeight());
                ui->m_parNode->addChild(particles);
            }
        }
        // The list is built once, so the button and the chain show the same state.
        const auto pieces = piecesOf(page);
        sold_ = firstOwned(pieces);
        ui->m_btn->setEnabled(!sold_.empty());
        showChain(pieces);
    }

    /// Down the middle first, then to and fro.
    void showChain(std::vector<Piece> pieces) {
        constexpr float kApart = 204, kLeft = 116, kMargin = 120;
        // Pieces with the same limitLv keep the host's order, so the chain doesn't change between
        // redraws for that reason.
        std::ranges::stable_sort(pieces, {}, &Piece::limitLv);
        const int count = static_cast<int>(pieces.size());
        const auto rowOf = [](int i) { return i == 0 ? 0 : i / 2 + 1; };
        // An odd number leaves room below.
        const float rows = 1 + static_cast<float>(count) / 2 - (count % 2 == 0 ? 1 : 0);
        // Four pieces end in row 2 and need 240 + 2 * 204 = 648. Five end in row 3 and get three
        // and a half rows, 954. A shorter chain is stretched to the view, so that it still begins
        // at the top.
        const float height = std::max(2 * kMargin + kApart * rows, ui->m_chainScroll->getViewSize().height);
        const auto placeOf = [&](int i) {
            // There are three columns, at 116, 320 and 524. Piece 0 stands in the middle, 1 and 2
            // on the left, 3 and 4 on the right, 5 and 6 on the left again. With two pieces in
            // each row from row 2 on, the chain winds down.
            const float x = i == 0 ? kLeft + kApart : i % 4 == 0 || i % 4 == 3 ? kLeft + 2 * kApart : kLeft;
            return Vec2{x, height - kMargin - kApart * static_cast<float>(rowOf(i))};
        };
        Node* chain = ui->m_chainScroll->getContainer();
        chain->removeAllChildren();
        ui->m_chainScroll->setScrollSize({ui->m_chainScroll->getViewSize().width, height});
        for (int i = 0; i < count; ++i) {
            const Vec2 at = placeOf(i);
            // The way is relative to the piece itself: from piece 0 to piece 1 it is (-204, -204).
            const std::optional<Vec2> toNext = i + 1 < count ? std::optional(placeOf(i + 1) - at) : std::nullopt;
            const auto cell = EquipLongjingCell::create(pieces[i].itemId, toNext);
            // Places go by index, so a cell that can't be made leaves a gap and the others don't
            // move.
            if (!cell) continue;
            cell->setName("m_piece" + std::to_string(i));
            cell->setPosition(at.x - kApart / 2, at.y - kApart / 2);
            // A link lies below the piece that it leads to.
            chain->addChild(cell, i);
        }
        // Scrolls to the head of the chain: a view of 700 and a height of 954 give -254. It has to
        // follow setScrollSize, which sets the range.
        ui->m_chainScroll->setContentOffset({0, ui->m_chainScroll->getViewSize().height - height});
    }

    /// Shown whenever the screen comes, also after another one that covered it.
    int m_enterPage = 1;
    int m_page = 1;
    /// The tutorial points at the reset: the next press is its own, also after the screen has been closed.
    inline static bool isGuided_ = false;
    WaitInterface waiting_;
    /// Names the page's pieces in their sale: one of them, that bought last; empty without any.
    std::string sold_;
};

namespace {

const ScreenRows screens{{"EquipLongjingView", creates<&EquipLongjingView::create>, {1}, Shown::Full}};

}  // namespace
