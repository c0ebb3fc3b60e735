// Crystal gear for the lord: a page for each colour. Each piece needs the one before it.
#include <algorithm>
#include <cmath>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EquipLongjingView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/controller/CrystalGearController.h"
#include "game/controller/EquipmentController.h"
#include "game/longjing/EquipLongjingCell.h"
#include "game/utility/ItemRow.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ColorName.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/ResourceType.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kPages = 5;
constexpr char kResetGuide[] = "Longjing_Reset";
constexpr Color3 kGrounds[kPages] = {{112, 255, 77}, {77, 225, 255}, {191, 0, 255}, {255, 102, 0}, {255, 221, 0}};
constexpr Color3 kSparks[kPages] = {{0, 255, 0}, {0, 128, 255}, {255, 0, 255}, {255, 102, 0}, {255, 255, 0}};

struct Piece {
    int itemId, equipId, limitLv;
    double price;
};

/// Of one colour, in the order in which they are bought.
std::vector<Piece> piecesOf(int color) {
    constexpr int kCrystalItems = 9, kDragonglass = 30;
    std::vector<Piece> pieces;
    for (const Value& id : ToolController::typeTools(kCrystalItems)) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id.integer());
        const double price = tonumber(CCCommonUtilsForLua::getPropById(id.integer(), "price_crystal"));
        if (price <= 0 || tool.color() != color) continue;
        const int equipId = Value(tool.get<std::string>("equipId")).integer();
        const EquipInfo piece = EquipmentController::getEquipInfoById(equipId);
        if (!piece || (piece.getLevel() == kDragonglass && !isFunOpenByKey("30dragon_glass"))) continue;
        pieces.push_back({id.integer(), equipId, tool.limitLv(), price});
    }
    std::ranges::stable_sort(pieces, {}, &Piece::limitLv);
    return pieces;
}

/// What the player's pieces bring when they are sold, and the uuid of one of them.
struct Sale {
    double crystals = 0;
    std::string uuid = {};
};
Sale saleOf(const std::vector<Piece>& pieces) {
    Sale sale;
    for (const EquipInfo& own : EquipmentController::dumpMyEquipsForLua()) {
        const int equipId = Value(own.getEquipId()).integer();
        const auto piece = std::ranges::find(pieces, equipId, &Piece::equipId);
        if (piece == pieces.end()) continue;
        sale.crystals += piece->price;
        if (sale.uuid.empty()) sale.uuid = EquipmentController::IsHaveEquipById(equipId);
    }
    return sale;
}

}  // namespace

class EquipLongjingView : public PopupBaseView {
public:
    static std::shared_ptr<EquipLongjingView> create(int page) {
        auto view = std::make_shared<EquipLongjingView>();
        if (!EquipLongjingView_ui::create(*view, ViewType::CrystalGear)) return nullptr;
        view->m_page = std::clamp(page, 1, kPages);
        constexpr const char* kNames[kPages] = {"111734", "111735", "111736", "111737", "111738"};
        for (int i = 0; i < kPages; ++i)
            CCCommonUtilsForLua::setButtonTitle(view->pageButton(i + 1), getLang(kNames[i]));
        CCCommonUtilsForLua::setButtonTitle(view->ui->m_btn, getLang("111732"));
        if (CCCommonUtilsForLua::isFlip()) {
            for (int page = 1; page <= kPages / 2; ++page) {
                Button *const first = view->pageButton(page), *const last = view->pageButton(kPages + 1 - page);
                const Vec2 place = first->getPosition();
                first->setPosition(last->getPosition());
                last->setPosition(place);
            }
        }
        return view;
    }

    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override {
        setTitleName(getLang("111652"));
        CCSafeNotificationCenter::observe(this, kCrystalSold, [this] {
            waiting_.stop();
            onRefreshData(m_page);
        });
        CCSafeNotificationCenter::observe(this, {MSG_BUY_CONFIRM_OK, MSG_CITY_RESOURCES_UPDATE},
                                          [this] { showPurse(); });
        atExit([] { UIComponent::showEquipOrBagBtn(0); });
        onRefreshData(m_page);
    }

    void onClickSite1Btn() { onRefreshData(1); }
    void onClickSite2Btn() { onRefreshData(2); }
    void onClickSite3Btn() { onRefreshData(3); }
    void onClickSite4Btn() { onRefreshData(4); }
    void onClickSite5Btn() { onRefreshData(5); }
    void onClickHelpBtn() { FaqHelper::showSingleFAQ(45214); }

    /// Sells every piece of the page's colour.
    void onOkBtnClick() {
        if (isGuided_) {
            isGuided_ = false;
            return CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kResetGuide);
        }
        if (waiting_ || isColorWorn(true)) return;
        const Sale sale = saleOf(piecesOf(m_page));
        if (sale.uuid.empty()) return;
        const auto sell = [this, page = m_page, crystals = sale.crystals] {
            const Sale now = saleOf(piecesOf(page));
            if (page != m_page || now.crystals != crystals || waiting_ || isColorWorn(true)) return;
            waiting_.start(ui->m_btn);
            EquipmentController::startSellLongEquipment(now.uuid);
            sendAdjustStatistic("SellDragonShard", Dictionary{{"dsId", now.uuid}, {"page", page}});
        };
        YesNoDialog::show(getLang("111733", static_cast<std::int64_t>(sale.crystals)), tied(this, sell));
    }

    Node* getGuideNode(std::string_view key) override {
        if (key != kResetGuide) return nullptr;
        isGuided_ = true;
        return ui->m_btn;
    }

    std::shared_ptr<EquipLongjingView_ui> ui;

private:
    Button* pageButton(int page) const {
        Button* const buttons[kPages] = {ui->m_color1Btn, ui->m_color2Btn, ui->m_color3Btn, ui->m_color4Btn,
                                         ui->m_color5Btn};
        return buttons[page - 1];
    }

    bool isColorWorn(bool tells) const {
        const EquipInfo worn =
            EquipmentController::getMyEquipInfoByUuid(EquipmentController::FindOnEquipBySite(kCrystalSite, ""));
        if (!worn || worn.getColor() != m_page) return false;
        if (tells)
            CCCommonUtilsForLua::flyHint(
                getLang("111741", CCCommonUtilsForLua::getColorName(m_page), getLang(worn.getName())));
        return true;
    }

    void showPurse() {
        ui->m_ownLabel->setString(getLang(
            "crystal_owned", CC_CMDITOA(CCCommonUtilsForLua::getCurResourceByType(WorldResourceType::LongJing))));
        ui->m_btn->setEnabled(!saleOf(piecesOf(m_page)).uuid.empty());
    }

    void onRefreshData(int page) {
        m_page = page;
        for (int i = 1; i <= kPages; ++i) pageButton(i)->setEnabled(i != page);
        ui->m_bgNode->setColor(kGrounds[page - 1]);
        ui->m_parNode->removeAllChildren();
        for (const char* effect : {"SkillBG_G_1", "SkillBG_G_2"}) {
            if (const NodePtr particles = ParticleController::createParticle(effect)) {
                particles->setColor(kSparks[page - 1]);
                ui->m_parNode->addChild(particles);
            }
        }
        showPurse();
        showChain();
    }

    /// Down the middle first, then to and fro.
    void showChain() {
        constexpr float kApart = 204, kLeft = 116, kMargin = 120;
        const auto pieces = piecesOf(m_page);
        const int count = static_cast<int>(pieces.size());
        const auto rowOf = [](int i) { return i == 0 ? 0 : i / 2 + 1; };
        const float rows = static_cast<float>(count == 0 ? 0 : rowOf(count - 1));
        const float height = std::max(2 * kMargin + kApart * rows, ui->m_chainScroll->getViewSize().height);
        const auto placeOf = [&](int i) {
            const float x = i == 0 ? kLeft + kApart : i % 4 == 0 || i % 4 == 3 ? kLeft + 2 * kApart : kLeft;
            return Vec2{x, height - kMargin - kApart * static_cast<float>(rowOf(i))};
        };
        Node* chain = ui->m_chainScroll->getContainer();
        chain->removeAllChildren();
        ui->m_chainScroll->setScrollSize({ui->m_chainScroll->getViewSize().width, height});
        for (int i = 0; i < count; ++i) {
            const Vec2 at = placeOf(i);
            const std::optional<Vec2> toNext = i + 1 < count ? std::optional(placeOf(i + 1) - at) : std::nullopt;
            const auto cell = EquipLongjingCell::create(pieces[static_cast<std::size_t>(i)].itemId, toNext);
            if (!cell) continue;
            cell->setName("m_piece" + std::to_string(i));
            cell->setPosition(at.x - kApart / 2, at.y - kApart / 2);
            // A link lies below the piece that it leads to.
            chain->addChild(cell, i);
        }
        ui->m_chainScroll->setContentOffset({0, ui->m_chainScroll->getViewSize().height - height});
    }

    int m_page = 1;
    /// The tutorial points at the reset: the next press is its own.
    bool isGuided_ = false;
    Waiting waiting_;
};

namespace {

const ScreenRows screens{{"EquipLongjingView", creates<&EquipLongjingView::create>, {1}, Shown::Full}};

}  // namespace
