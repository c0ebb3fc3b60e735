// What "Settings" at the foot of the main screen opens: a row for each screen about the game, other players, news and
// the player's account. Features add theirs to `menus` in `data/host/SettingsPage.FEATURE.json`.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/StackedRows.h"
#include "local/HostList.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/game/CityOffers.h"

namespace {

// Stands apart from the list below because the account view names this group when it asks for the
// page.
constexpr const char* kAccount = "account";
// The order here is the order on the page, and the front group is what "show" puts on top. Each
// name serves twice: as a key under `menus` and as the ending of the heading's text key, so "news"
// needs a text "host_settings_news".
constexpr std::array kGroups{"game", "players", "news", kAccount};

/// Everything on one page, however long: whoever looks for something scrolls past its headings.
class SettingsList : public HostScreen {
public:
    /// `first` is the group that stands on top.
    SettingsList(LocalHost& host, const std::string& first) : host_(host), groups_(kGroups.begin(), kGroups.end()) {
        constexpr Size kPanel = kHostListPanel;
        // Only the chosen group moves; the others keep their order. With "account" the page reads
        // account, game, players, news. A name that is not among the groups changes nothing.
        std::ranges::stable_partition(groups_, [&](const std::string& group) { return group == first; });
        setTouchEnabled(true);
        panel_ = titledPanel(host.text("host_settings"), kPanel);
        // The list is 110 shorter than the panel and is placed 24 from its edge, so 86 remain free
        // at the other end.
        list_ = ScrollView::create({kHostListRow.width, kPanel.height - 110});
        list_->setName("host_list");
        list_->setDirection(Direction::Vertical);
        list_->setPosition(20, 24);
        panel_->addChild(list_);
        addChild(panel_);
        stackRows(*list_, rows());
    }

    /// What was just opened may have changed what there is to open.
    void onEnter() override {
        // The offset is read before the rows are stacked anew and set again afterwards, so that
        // the player comes back to the place he left.
        const Vec2 offset = list_->getContentOffset();
        stackRows(*list_, rows());
        list_->setContentOffset(offset);
    }
    // Accepts a touch wherever it falls; onTap then tells inside from outside.
    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override {
        if (!panel_->isPointInside({x, y})) host_.popups().remove(ref(this));
    }

private:
    // Reads the offers afresh at each call and keeps nothing, which is what lets onEnter show a
    // changed menu. A group without standing offers is skipped before its heading is made, so no
    // heading stands alone.
    std::vector<NodePtr> rows() const {
        std::vector<NodePtr> rows;
        for (const std::string& group : groups_) {
            const Array menu = host_.object("SettingsPage")->data.dictionary("menus").array(group);
            const std::vector<Dictionary> offers = standingOffers(host_, menu);
            if (offers.empty()) continue;
            rows.push_back(heading(host_.text("host_settings_" + group)));
            for (const Dictionary& offer : offers) {
                // The press holds its own copy of the offer, because `offers` is gone once this
                // method returns. The host is held by reference and has to outlive the row.
                rows.push_back(
                    hostListCell({offer.text("event") + offer.text("key"), offer.text("icon"),
                                  host_.text(offer.text("text")), host_.text(offer.text("about")),
                                  host_.text("host_open"), [&host = host_, offer] { openOffer(host, offer); }}));
                rows.back()->setAnchorPoint(0, 0);
            }
        }
        return rows;
    }

    static NodePtr heading(const std::string& text) {
        constexpr Size kSize{kHostListRow.width, 44};
        const NodePtr row = Node::create();
        row->setContentSize(kSize);
        auto label = Label::create(text, 22);
        label->setColor(colors::kMuted);
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(12, kSize.height / 2);
        row->addChild(std::move(label));
        return row;
    }

    LocalHost& host_;
    std::vector<std::string> groups_;
    NodePtr panel_;
    // The panel holds this view as a child as well; the typed pointer is kept because onEnter
    // needs the scroll offset, which a plain node pointer would not give.
    std::shared_ptr<ScrollView> list_;
};

}  // namespace

static void addSettingsPage(LocalHost& host) {
    host.object("SettingsPage")->offer("show", [&host] {
        host.popups().show(std::make_shared<SettingsList>(host, kGroups.front()), false);
    });
    // Hands the page back without showing it, unlike "show" above: that is left to the caller.
    host.object("SetAccountView")->offer("create", [&host] { return std::make_shared<SettingsList>(host, kAccount); });
}

static const LocalPart part(addSettingsPage);
