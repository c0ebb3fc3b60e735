// The lords whom a search has found: the player sends his scout to one of them.
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "PlayerSearchListCell_ui.h"
#include "PlayerSearchListView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"

namespace {

constexpr int kLocationScout = 212054;
constexpr int kShieldScout = 212055;

/// The player touches a lord: his "uid" and "name".
constexpr Notification kChosen{"playersearchlist.refresh"};

/// What the scout finds belongs to the player, whatever has closed meanwhile.
class SpyCmd : public LuaCommandBase {
public:
    SpyCmd(int item, const Dictionary& lord) : LuaCommandBase("player.spy") {
        putParam("uid", lord["uid"]);
        putParam("item", std::to_string(item));
        putParam("name", lord.text("name"));
    }

private:
    void onReply(const Dictionary& reply) override {
        Dictionary report{{"name", getData()["name"]}};
        for (const char* key : {"location", "time"}) {
            if (reply.has(key)) report.set(key, reply[key]);
        }
        if (getData().integer("item") == kShieldScout) {
            openDialog("ProtectionSpyView", {report});
        } else if (reply.has("location")) {
            openDialog("LocationSpyView", {report});
        } else {
            CCCommonUtilsForLua::flyHint(getLang("9440162"));
        }
    }
};

}  // namespace

class PlayerSearchListCell : public TableViewCell {
public:
    void refreshCell(const Value& lord);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;

    std::shared_ptr<PlayerSearchListCell_ui> ui;

private:
    Dictionary lord_;
};

class PlayerSearchListView : public PopupBaseView {
public:
    static std::shared_ptr<PlayerSearchListView> create(int item, const Array& users);

    void onOkBtnClick();
    void onEnter() override;

    std::shared_ptr<PlayerSearchListView_ui> ui;

private:
    int item_ = 0;
    Dictionary chosen_;
};

namespace {

const ScreenRows screens{{"PlayerSearchListView",
                          creates<&PlayerSearchListView::create>,
                          {kLocationScout, Array{Dictionary{{"name", "Maren"}, {"uid", "wild725003"}},
                                                 Dictionary{{"name", "Marenka"}, {"uid", "wild730111"}}}},
                          Shown::Dialog,
                          "m_okBtn: nobody is chosen yet"}};

}  // namespace

void PlayerSearchListCell::refreshCell(const Value& lord) {
    lord_ = {{"uid", lord.dictionary().text("uid")}, {"name", lord.dictionary().text("name")}};
    ui->m_titleLabel->setString(lord_.text("name"));
    ui->m_yesSprite->setVisible(false);
}

void PlayerSearchListCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kChosen, [this](const Value& lord) {
        ui->m_yesSprite->setVisible(lord.dictionary().text("uid") == lord_.text("uid"));
    });
}

/// A touch chooses the lord at once, but stays the list's, which may be dragged.
bool PlayerSearchListCell::onTouchBegan(float x, float y) {
    if (isPointInside({x, y})) CCSafeNotificationCenter::postNotification(kChosen, lord_);
    return false;
}

std::shared_ptr<PlayerSearchListView> PlayerSearchListView::create(int item, const Array& users) {
    auto view = std::make_shared<PlayerSearchListView>();
    if (!PlayerSearchListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->item_ = item;
    view->ui->setTableViewDataSource<PlayerSearchListCell>(view->ui->m_listTableView, users);
    return view;
}

void PlayerSearchListView::onEnter() {
    CCSafeNotificationCenter::observe(this, kChosen, [this](const Value& lord) { chosen_ = lord.dictionary(); });
}

void PlayerSearchListView::onOkBtnClick() {
    if (chosen_.empty() || (item_ != kLocationScout && item_ != kShieldScout)) return;
    std::make_shared<SpyCmd>(item_, chosen_)->send();
}
