// The three loadouts: each is put on with one tap, or opened to be changed.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "QuickEquipmentMainCell_ui.h"
#include "QuickEquipmentMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/QuickEquipment/QuickEquipmentController.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

namespace {

constexpr double kGoldPerChange = 1000;

QuickEquipmentController& loadouts() { return QuickEquipmentController::getInstance(); }

class QucikEquipmentCell : public Layer {
public:
    static std::shared_ptr<QucikEquipmentCell> create(int index) {
        constexpr std::array kTitles{"128000", "128001", "128002"};
        constexpr std::array kPictures{"icon_sword.png", "icon_shield.png", "icon_heal.png"};
        constexpr float kPicture = 140;
        auto cell = std::make_shared<QucikEquipmentCell>();
        if (!QuickEquipmentMainCell_ui::create(*cell)) return nullptr;
        cell->index_ = index;
        const auto place = static_cast<std::size_t>(index - 1);
        const std::string own = "quickEquipSetting_" + std::to_string(index) + ".png";
        cell->ui->m_picture->setFrame(CCLoadSprite::getSF(own) ? own : kPictures[place]);
        CCCommonUtilsForLua::setSpriteMaxSize(cell->ui->m_picture, kPicture, true);
        cell->ui->m_title->setString(getLang(kTitles[place]));
        return cell;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MsgGetQuickEquipmentInfo, [this] { showMembers(); });
        showMembers();
    }

    void onClickSet() {
        if (isThere()) openFull("QuickEquipmentHeroListView", {index_});
    }

    void onClickChange() {
        if (!isThere()) return;
        if (members(*loadouts().getSettingList(index_)) == 0) return CCCommonUtilsForLua::flyHint(getLang("9401046"));
        const double price = loadouts().checkChangeData(index_) * kGoldPerChange;
        askBefore(getLang("9401045", price), [index = index_, price] {
            // The "yes" was to this price.
            if (loadouts().checkChangeData(index) * kGoldPerChange > price)
                return CCCommonUtilsForLua::flyHint(getLang("loadout_refused"));
            if (price > GlobalData::playerInfo().gold()) return CCCommonUtilsForLua::flyHint(getLang("111909"));
            loadouts().startReloadInfo(index);
        });
    }

    std::shared_ptr<QuickEquipmentMainCell_ui> ui;

private:
    /// A press on what never arrived asks for it again.
    bool isThere() const {
        if (loadouts().getSettingList(index_)) return true;
        CCCommonUtilsForLua::flyHint(getLang("114110"));
        loadouts().initSettingListData();
        return false;
    }
    /// Those who have anything in it.
    static std::ptrdiff_t members(const Preset& preset) {
        return std::count_if(preset.begin(), preset.end(), [](const auto& row) {
            return !row.second.equip.empty() || row.second.skill.size() > 2 || !row.second.knight.empty();
        });
    }
    void showMembers() {
        const Preset* preset = loadouts().getSettingList(index_);
        const auto count = preset ? members(*preset) : 0;
        ui->m_infoLabel->setString(!preset     ? std::string()
                                   : count > 0 ? getLang("loadout_members", count)
                                               : getLang("loadout_empty"));
        // A press on the grey one says why.
        for (const ControlState state : {ControlState::Normal, ControlState::Highlighted})
            ui->m_btn_change->setFrameForState(count > 0 ? "btn_green.png" : "btn_grey.png", state);
    }

    int index_ = 0;
};

class QuickEquipmentMainView : public PopupBaseView {
public:
    static std::shared_ptr<QuickEquipmentMainView> create() {
        auto view = std::make_shared<QuickEquipmentMainView>();
        if (!QuickEquipmentMainView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("9400954"));
        view->ui->m_descLabel->setString(getLang("9401040"));
        loadouts().initSettingListData();
        view->showCards();
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_DYNAMIC_DOWNLOAD_FINISH,
                                          [this](const Value& pack) { getDYRespackDown(pack.text()); });
    }

    std::shared_ptr<QuickEquipmentMainView_ui> ui;

private:
    void showCards() {
        constexpr float kCard = 250;
        ScrollView& list = *ui->m_infoList;
        list.getContainer()->removeAllChildren();
        const Size area = list.getViewSize();
        const float height = kCard * QuickEquipmentController::kPresets, top = std::max(height, area.height);
        list.setScrollSize({area.width, top});
        for (int index = 1; index <= QuickEquipmentController::kPresets; ++index) {
            const auto card = QucikEquipmentCell::create(index);
            if (!card) continue;
            card->setName("m_card" + std::to_string(index));
            card->setPosition(0, top - kCard * static_cast<float>(index));
            list.getContainer()->addChild(card);
        }
        list.setContentOffset(list.minContainerOffset());
        list.setDragEnabled(height > area.height);
    }
    void getDYRespackDown(const std::string& pack) {
        if (pack != "newHero") return;
        CCLoadSprite::loadDynamicResourceByName(pack);
        showCards();
    }
};

const ScreenRows screens{{"QuickEquipmentMainView", creates<&QuickEquipmentMainView::create>, {}, Shown::Full}};

}  // namespace
