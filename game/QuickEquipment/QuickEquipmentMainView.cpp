// The three loadouts: each is put on with one tap, or opened to be changed.
#include <array>

#include "CommonLib/Display.h"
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
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

namespace {

constexpr std::string_view kHeroArt = "newHero";

int priceOf(int index) {
    constexpr int kGoldPerMember = 1000;
    return loadouts().checkChangeData(index) * kGoldPerMember;
}

void putOn(int index) {
    const int price = priceOf(index);
    askBefore(getLang("9401045", price), [index, price] {
        // The player agreed to the price that he was shown: he is asked again if it has risen.
        if (priceOf(index) > price) return putOn(index);
        if (price > GlobalData::playerInfo().gold()) return CCCommonUtilsForLua::flyHint(getLang("111909"));
        loadouts().startReloadInfo(index);
    });
}

class QucikEquipmentCell : public Layer {
public:
    static std::shared_ptr<QucikEquipmentCell> create(int index) {
        constexpr std::array kTitles{"128000", "128001", "128002"};
        auto cell = std::make_shared<QucikEquipmentCell>();
        if (!QuickEquipmentMainCell_ui::create(*cell)) return nullptr;
        cell->index_ = index;
        const std::string own = "quickEquipSetting_" + std::to_string(index) + ".png";
        if (CCLoadSprite::getSF(own)) cell->ui->m_bg->setFrame(own);
        // Mirrored with the layout, so that the picture leaves room for the buttons.
        cell->ui->m_bg->setFlippedX(CCCommonUtilsForLua::isFlip());
        cell->ui->m_title->setString(getLang(kTitles[index - 1]));
        return cell;
    }

    void onClickSet() {
        if (isThere()) openFull("QuickEquipmentHeroListView", {index_});
    }

    void onClickChange() {
        if (!isThere()) return;
        if (loadouts().getSettingList(index_)->empty()) return CCCommonUtilsForLua::flyHint(getLang("9401046"));
        putOn(index_);
    }

    std::shared_ptr<QuickEquipmentMainCell_ui> ui;

private:
    bool isThere() const {
        if (loadouts().getSettingList(index_)) return true;
        CCCommonUtilsForLua::flyHint(getLang("114110"));
        return false;
    }
    int index_ = 0;
};

class QuickEquipmentMainView : public PopupBaseView {
public:
    static std::shared_ptr<QuickEquipmentMainView> create() {
        auto view = std::make_shared<QuickEquipmentMainView>();
        if (!QuickEquipmentMainView_ui::create(*view)) return nullptr;
        for (const int sheet : {6, 7}) CCLoadSprite::doResourceByCommonIndex(sheet, true);
        addWrapSprite(view->ui->m_bg, "technology_09.png", view->ui->m_bg->getPositionY());
        if (CCLoadSprite::loadDynamicResourceByName(kHeroArt)) CCLoadSprite::loadDynamicResourceByName("newHero_head");
        view->ui->m_descLabel->setString(getLang("9401040"));
        loadouts().initSettingListData();
        view->showCards();
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("9400954"));
        CCSafeNotificationCenter::observe(this, MSG_DYNAMIC_DOWNLOAD_FINISH,
                                          [this](const Value& pack) { getDYRespackDown(pack.text()); });
    }

    std::shared_ptr<QuickEquipmentMainView_ui> ui;

private:
    void showCards() {
        std::vector<NodePtr> cards;
        for (int index = 1; index <= QuickEquipmentController::kPresets; ++index) {
            const auto card = QucikEquipmentCell::create(index);
            if (!card) continue;
            card->setName("m_card" + std::to_string(index));
            cards.push_back(card);
        }
        ScrollView& list = *ui->m_infoList;
        stackRows(list, cards);
        list.setDragEnabled(list.getScrollSize().height > list.getViewSize().height);
    }
    void getDYRespackDown(const std::string& pack) {
        if (pack != kHeroArt) return;
        CCLoadSprite::loadDynamicResourceByName(pack);
        showCards();
    }
};

const ScreenRows screens{{"QuickEquipmentMainView", creates<&QuickEquipmentMainView::create>, {}, Shown::Full}};

}  // namespace
