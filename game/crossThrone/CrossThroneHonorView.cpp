// The hall of a throne: who holds it, and what comes of that.
#include <array>
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "KingOfAllServerFunctionView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

// Shows who holds a throne and leads on to four further screens. create() asks for the holder, and
// the reply comes as kThroneHolder to showHolder(), which keeps it in holder_. A tap is matched to
// an area by entryAt(), and open() passes the holder on to the screens that need it.
class CrossThroneHonorView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneHonorView> create();

    void onEnter() override;
    // A touch is taken only when it begins on one of the four entries.
    bool onTouchBegan(float x, float y) override { return entryAt({x, y}) != Entry::None; }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    // The point is looked up anew here; if it lies on no entry, open() gets None and does nothing.
    void onTap(float x, float y) override { open(entryAt({x, y})); }

    std::shared_ptr<KingOfAllServerFunctionView_ui> ui;

private:
    // The order is tied to the areas in entryAt(), which turns a position into an entry by adding
    // one. None must stay 0, and a new entry needs its area at the matching place.
    enum class Entry : std::uint8_t { None, Glory, Gifts, History, Servers };

    Entry entryAt(Vec2 point) const;
    void open(Entry entry);
    void showHolder(const Value& reply);

    int battleType_ = DESPOT_BATTLE;
    /// Of no uid when nobody holds the throne, and until the answer.
    ThronePlayer holder_;
};

namespace {

const ScreenRows screens{{"CrossThroneHonorView", creates<&CrossThroneHonorView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<CrossThroneHonorView> CrossThroneHonorView::create() {
    constexpr float kKingOnTablet = 0.6F, kEntriesOnTablet = 0.8F;
    auto view = std::make_shared<CrossThroneHonorView>();
    CCLoadSprite::loadDynamicResourceByName("race_base");
    if (!KingOfAllServerFunctionView_ui::create(*view)) return nullptr;
    view->battleType_ = thrones().battleTypeHere();
    // Asks for the same battle type that later picks the title in onEnter().
    CrossThroneManager::requestHororData(view->battleType_, GlobalData::playerInfo().currentServerId());
    if (CCCommonUtilsForLua::isIosAndroidPad()) {
        view->ui->m_kingPic->setScale(kKingOnTablet);
        view->ui->m_listNode->setScale(kEntriesOnTablet);
    }
    return view;
}

void CrossThroneHonorView::onEnter() {
    setTitleName(getLang(battleType_ == DESPOT_BATTLE ? "138420" : "138343"));
    CCSafeNotificationCenter::observe(this, kThroneHolder, [this](const Value& reply) { showHolder(reply); });
}

void CrossThroneHonorView::showHolder(const Value& reply) {
    // A reply that isn't a dictionary changes nothing: title, name and holder stay as they were.
    if (!reply.isDictionary()) return;
    ui->m_titleLabel->setString(thrones().getDespotCastleNameByServerId());
    holder_ = ThronePlayer(reply.dictionary());
    const bool isHeld = !holder_.uid.empty();
    // A record without a uid is dropped whole, so that none of its other fields reach the gift or
    // history screens through record().
    if (!isHeld) holder_ = ThronePlayer();
    ui->m_nameLabel->setString(isHeld ? holder_.home() + " " + holder_.name : getLang("138329"));
}

CrossThroneHonorView::Entry CrossThroneHonorView::entryAt(Vec2 point) const {
    const std::array<const Node*, 4> areas = {ui->m_enum1, ui->m_enum2, ui->m_enum3, ui->m_enum4};
    for (std::size_t i = 0; i < areas.size(); ++i) {
        // The first area that contains the point wins. The area at index 0 gives Glory, which is
        // 1, and the one at index 3 gives Servers, which is 4.
        if (areas[i]->isPointInside(point)) return static_cast<Entry>(i + 1);
    }
    return Entry::None;
}

void CrossThroneHonorView::open(Entry entry) {
    switch (entry) {
        case Entry::Glory: openDialog("CrossThroneKingRewardView", {"138370"}); break;
        case Entry::Gifts: {
            // The check for an empty uid comes first because two empty ids would be equal, and a
            // vacant throne could then pass as the player's own. Until the reply arrives this is
            // false as well.
            const bool kingIsMine = !holder_.uid.empty() && holder_.uid == GlobalData::playerInfo().uid();
            openFull("CrossThroneKingGiftView", {"138372", kingIsMine, holder_.record()});
            break;
        }
        case Entry::History: openFull("CrossThroneKingListView", {"138374", holder_.record()}); break;
        case Entry::Servers: openDialog("CrossThroneAreaView", {"138376"}); break;
        case Entry::None: break;
    }
}
