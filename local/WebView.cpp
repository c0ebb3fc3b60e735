// `CCWebView`: the host's browser inside the game. No page is loaded here: it shows the address. One that covers the
// window is closed by a tap; any other belongs to its screen. The device's own browser isn't opened either, but the player
// is told of it.
#include <string>

#include "engine/Browser.h"
#include "engine/Colors.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"

namespace {

/// What follows the question mark may prove who the player is: nobody gets to see it.
std::string withoutQuery(const std::string& address) { return address.substr(0, address.find('?')); }

// The page's ground and its touches. One that closes takes touches anywhere while it is visible,
// and a tap hides it; any other takes those within its own area and does nothing on a tap.
class Browser : public Layer {
public:
    explicit Browser(bool closes) : closes_(closes) {}
    bool onTouchBegan(float x, float y) override { return isVisible() && (closes_ || isPointInside({x, y})); }
    void onTap(float, float) override {
        // Hidden, not removed, so that "setVisible" can bring the same page back.
        if (closes_) setVisible(false);
    }

private:
    bool closes_;
};

// One browser as the scripts hold it. It builds the page once, in the constructor, and afterwards
// just changes the address line and the visibility. The page lives in the scene's tree as well, so
// the two must be parted when this object goes.
class WebView : public LocalObject {
public:
    WebView(LocalHost& host, const Rect& area, const NodePtr& parent) : LocalObject("CCWebView") {
        constexpr Color4 kGround{44, 32, 25, 255};
        constexpr float kMargin = 40;
        const Size window = Director::getInstance().getWinSize();
        // Without a parent the area doesn't matter. With one, both sides have to reach the
        // window's: 800 by 600 in a window of 1000 by 600 is still a part of a screen.
        const bool coversAll = !parent || (area.width >= window.width && area.height >= window.height);
        const Size size = coversAll ? window : area.size();
        // A page 1200 wide writes the 24 point line at 57.6; one 800 wide leaves it at 24.
        const float scale = size.width > 1000 ? 2.4f : 1;
        page_ = std::make_shared<Browser>(coversAll);
        const auto line = [&](const std::string& text, float y, float font, Color3 color) {
            auto label = Label::create(text, font * scale);
            label->setColor(color);
            label->setDimensions({size.width - 2 * kMargin, 0});
            label->setPosition(size.width / 2, y);
            page_->addChild(label);
            // A bare pointer, which counts on the page keeping its child; address_ is used for as
            // long as the page is there.
            return label.get();
        };
        page_->setName("host_web_page");
        page_->setContentSize(size);
        page_->setTouchEnabled(true);
        page_->addChild(LayerColor::create(kGround, size));
        const float middle = size.height / 2, kAbove = 60;
        line(host.text("host_web"), middle + kAbove * scale, 24, colors::kText);
        address_ = line("", middle, 20, colors::kMuted);
        constexpr int kAboveAll = 90;
        if (coversAll) {
            line(host.text("host_screen_close"), size.height / 4, 20, colors::kMuted);
            host.sceneLayer()->getParent()->addChild(page_, kAboveAll);
        } else {
            page_->setPosition(area.origin());
            parent->addChild(page_, kAboveAll);
        }
        offer("loadUrl", [this](const std::string& address) {
            // Cut before anything else, so that neither the journal nor the label gets the query:
            // "page?id=5" becomes "page".
            const std::string page = withoutQuery(address);
            const Value shown[] = {page};
            Journal::getInstance().call("CCWebView", "loadUrl", shown);
            address_->setString(page);
        });
        order("setVisible", [page = page_.get()](bool isVisible) { page->setVisible(isVisible); });
    }
    // The parent holds the page too, so letting go of page_ alone would leave it on the screen.
    ~WebView() override { page_->removeFromParent(); }

private:
    std::shared_ptr<Browser> page_;
    Label* address_;
};

}  // namespace

// Offers the maker of web views and sends both ways to the device's browser, the scripts'
// "goTurntoUrl" and the engine's opener, to one hint with the address.
static void addWebView(LocalHost& host) {
    const auto views = std::make_shared<LocalObject>("CCWebView");
    views->offer("create", [&host](const Array& origin, const Array& size, const NodePtr& parent) {
        const auto number = [](const Value& value) { return static_cast<float>(value.number()); };
        // The scripts give two lists, {x, y} and {width, height}.
        const Rect area{number(origin[0]), number(origin[1]), number(size[0]), number(size[1])};
        return std::make_shared<WebView>(host, area, parent);
    });
    host.add(views);
    const auto tell = [&host](const std::string& address) {
        host.hint(host.text("host_browser", withoutQuery(address)));
    };
    host.object("GameController")->order("goTurntoUrl", tell);
    browser::setOpener(tell);
}

static const LocalPart part(addWebView);
