// The gifts that the holder of a throne hands out.
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "KingOfAllServerAwardCell_ui.h"
#include "KingOfAllServerTitleView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/crossThrone/ThroneGifts.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

// Pairs a copy of the gift with the flag the view was created with. The flag travels in each row
// because the cell passes it on to CrossThroneSendGiftView and holds no reference to the view.
struct ThroneGiftRow {
    ThroneGift gift;
    bool kingIsMine = false;
};

class CrossThroneKingGiftCell : public TableViewCell {
public:
    // Keeps the whole row before filling the labels, since the button and the tap handler run
    // later and take the gift's id from row_. The number shown comes from gift.left() and is set
    // into text 139096.
    void refreshCell(const ThroneGiftRow& row) {
        constexpr float kIcon = 94;
        row_ = row;
        const ThroneGift& gift = row.gift;
        ui->m_nameLabel->setString(getLang(gift.name));
        ui->m_desLabel->setString(getLang(gift.des));
        ui->m_numLabel->setString(getLang("139096", gift.left()));
        ui->m_colorSprite->setFrame(CCLoadSprite::loadResource("tool_" + gift.color + ".png"));
        // A cell can be filled more than once, and addPicture adds a child. Without emptying the
        // node first, the icons of earlier rows would pile up under the new one.
        ui->m_iconNode->removeAllChildren();
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(gift.icon + ".png", CCLoadSpriteType_GOODS), kIcon);
    }

    void onNameButtonClick() { openDialog("CrossThroneSendGiftView", {row_.gift.id, row_.kingIsMine}); }
    bool onTouchBegan(float x, float y) override { return ui->m_touchNode->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float x, float y) override {
        // Tested again although onTouchBegan did so: isTap lets the finger move within 20, which
        // may carry it off the touch node before it lifts.
        if (ui->m_touchNode->isPointInside({x, y}))
            openDialog("CrossThroneGiftDetailView", {row_.gift.id, row_.gift.name});
    }

    std::shared_ptr<KingOfAllServerAwardCell_ui> ui;

private:
    ThroneGiftRow row_;
};

class CrossThroneKingGiftView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneKingGiftView> create(const std::string& dialogId, bool kingIsMine,
                                                           const Dictionary& kingData);

    void onEnter() override {
        setTitleName(getLang(dialogId_));
        // Either notification rebuilds the list from throneGifts(); the payload isn't needed. The
        // direct call below draws what is already there, so the view doesn't depend on a
        // notification arriving.
        CCSafeNotificationCenter::observe(this, {kThroneGifts, kThroneGiftGiven}, [this] { showGifts(); });
        showGifts();
    }

    std::shared_ptr<KingOfAllServerTitleView_ui> ui;

private:
    void showGifts() {
        std::vector<ThroneGiftRow> gifts;
        for (const ThroneGift& gift : throneGifts().all()) gifts.push_back({gift, kingIsMine_});
        ui->updateTableViewDataSource<CrossThroneKingGiftCell>(ui->m_listNode, gifts);
    }

    std::string dialogId_;
    bool kingIsMine_ = false;
};

namespace {

// The arguments stand in the order of create's parameters: title text id, kingIsMine, then the
// holder's dictionary. A change of that signature has to be followed here.
const ScreenRows screens{{"CrossThroneKingGiftView",
                          creates<&CrossThroneKingGiftView::create>,
                          {"138372", true, Dictionary{{"uid", "700100031"}, {"name", "#31(WLF)Hrolf"}}},
                          Shown::Full}};

}  // namespace

std::shared_ptr<CrossThroneKingGiftView> CrossThroneKingGiftView::create(const std::string& dialogId, bool kingIsMine,
                                                                         const Dictionary& kingData) {
    auto view = std::make_shared<CrossThroneKingGiftView>();
    // Creating the layout is what fills view->ui, so this check has to come before the first label
    // is touched.
    if (!KingOfAllServerTitleView_ui::create(*view)) return nullptr;
    view->dialogId_ = dialogId;
    view->kingIsMine_ = kingIsMine;
    auto& ui = *view->ui;
    const ThronePlayer king(kingData);
    const bool isDespot = thrones().isDespotServer();
    showThroneHolder(ui.m_headNode, ui.m_kingLabel, king);
    ui.m_detailLabel->setString(getLang(isDespot ? "138379" : "138362"));
    // showGifts reads throneGifts() without naming a holder, so the holder has to be set here,
    // before the view is entered.
    throneGifts().open(king.uid);
    return view;
}
