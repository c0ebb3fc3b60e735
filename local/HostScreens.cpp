/*
 * Puts up what the host shows by itself: a small card with a title and a text, full pages, and the
 * panel that its lists stand on. There is at most one card, found by its name under the parent of
 * the scene layer, so `showCard` first closes the one before. `host.isAnimated()` tells a player
 * from a played session: for a player the card takes the tap and waits, in a session it lets taps
 * through and goes by itself. `pressBack` closes one thing at a time, beginning with the card.
 */
#include "local/HostScreens.h"

#include <cctype>

#include "engine/Colors.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/Json.h"
#include "local/Dialogs.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"
#include "local/Tables.h"
#include "local/game/PlaceMenu.h"

namespace {

constexpr char kName[] = "host_screen";
constexpr float kCard = 460, kMargin = 20;

class Card : public Node {
public:
    explicit Card(bool swallows) {
        setTouchEnabled(true);
        setSwallowsTouches(swallows);
    }
    /// A player closes it with any tap; a played session taps what lies behind at once.
    bool onTouchBegan(float, float) override {
        removeFromParent();
        return true;
    }
    // Nothing is left to do: the card went when the touch began.
    void onTouchEnded(float, float) override {}
};

/// "HeroTowerBattleView" is the "Hero Tower Battle", unless a text names it.
std::string titleOf(LocalHost& host, const std::string& name) {
    // The text for "HeroTowerBattleView" would be "host_screen_HeroTowerBattleView".
    const std::string id = std::string(kName) + "_" + name;
    if (host.texts().has(id)) return host.text(id);
    std::string title;
    // Without "View" in it, `rfind` finds nothing and the whole name is taken: "FAQ" stays "FAQ",
    // as a space goes only between a small letter and a capital.
    for (const char letter : name.substr(0, name.rfind("View"))) {
        // `std::isupper` and its like are undefined for a negative `char`, hence the cast.
        const auto byte = static_cast<unsigned char>(letter);
        if (std::isupper(byte) && !title.empty() && std::islower(static_cast<unsigned char>(title.back())))
            title += ' ';
        // Digits and signs are dropped, so "Shop2View" becomes "Shop".
        if (std::isalpha(byte)) title += letter;
    }
    // For a name such as "View" nothing remains, and the name itself has to do.
    return title.empty() ? name : title;
}

std::shared_ptr<Label> line(const std::string& text, float fontSize, Color3 color) {
    auto line = Label::create(text, fontSize);
    line->setColor(color);
    // The height of 0 leaves it to the text, and `showCard` measures the result.
    line->setDimensions({kCard - 2 * kMargin, 0});
    return line;
}

/// False when no card is open.
bool closeCard(LocalHost& host) {
    // Has to be the same node that `showCard` adds the card to, or the card isn't found.
    Node* card = host.sceneLayer()->getParent()->findByName(kName);
    if (card) card->removeFromParent();
    return card != nullptr;
}

void showCard(LocalHost& host, const std::string& title, const std::string& text) {
    closeCard(host);
    const Size size = Director::getInstance().getWinSize();
    auto card = std::make_shared<Card>(host.isAnimated());
    card->setName(kName);
    // From the bottom up, because y grows upwards: the hint, the text, the title.
    const std::shared_ptr<Label> lines[] = {line(host.text("host_screen_close"), 18, colors::kMuted),
                                            line(text, 20, colors::kText), line(title, 32, colors::kHeading)};
    float height = kMargin;
    for (const auto& line : lines) {
        // With heights of 20, 60 and 40, the middles come to 30, 90 and 160, and the card is 200
        // high, with a margin of 20 around each line.
        const float own = line->getContentSize().height;
        line->setPosition(kCard / 2, height + own / 2);
        height += own + kMargin;
    }
    card->setContentSize(kCard, height);
    card->setAnchorPoint(0.5f, 0.5f);
    card->setPosition(size.width / 2, size.height / 2);
    card->setScale(size.width > 1000 ? 2.4f : 1);
    auto ground = Scale9Sprite::create("dialog_panel.png", {kCard, height});
    ground->setPosition(kCard / 2, height / 2);
    card->addChild(std::move(ground));
    for (const auto& line : lines) card->addChild(line);
    // A played session needs no tap to go on.
    if (!host.isAnimated()) card->runAction(actions::sequence({actions::delay(2), actions::removeSelf()}));
    host.sceneLayer()->getParent()->addChild(std::move(card), 100);
}

}  // namespace

void pressBack(LocalHost& host) {
    // In a played session nobody has to close the card.
    if (host.isAnimated() && closeCard(host)) return;
    const NodePtr top = host.popups().top();
    // A dialog on top is left by its own `leave` instead of being closed by the stack.
    if (auto* dialog = dynamic_cast<HostDialog*>(top.get())) return dialog->leave();
    // The menu is looked for only when no popup is open, so a popup above it closes first.
    Node* menu = top ? nullptr : host.sceneLayer()->findByName(kPlaceMenu);
    if (menu) menu->removeFromParent();
    else host.popups().pressBack();
}

void showHostScreen(LocalHost& host, const std::string& name) {
    showCard(host, titleOf(host, name), host.text("host_screen_text"));
}

void showHelp(LocalHost& host, const std::string& page) {
    // A screen that names no page has one of its own. What nobody has written is reported like any missing text.
    const NodePtr top = host.popups().top();
    // With neither a page nor an open popup the name stays empty, and the text asked for is
    // "host_help_".
    const std::string name = page.empty() && top ? className(*top) : page;
    showCard(host, titleOf(host, "FAQ"), host.texts().get("host_help_" + name));
}

void showPage(LocalHost& host, const std::string& title, const NodePtr& page) {
    auto screen = std::make_shared<HostScreen>();
    screen->init();
    screen->setTitleName(title);
    screen->addChild(page);
    host.popups().show(screen, true);
}

// The caller places its children in the panel's own measure, from the lower left corner. The scale
// for wide windows applies to the whole panel, so those positions hold for both sizes.
NodePtr titledPanel(const std::string& title, Size size) {
    const Size window = Director::getInstance().getWinSize();
    NodePtr panel = Node::create();
    panel->setContentSize(size);
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(window.width / 2, window.height / 2);
    if (window.width > 1000) panel->setScale(2.2f);
    auto ground = Scale9Sprite::create("dialog_panel.png", size);
    ground->setPosition(size.width / 2, size.height / 2);
    panel->addChild(std::move(ground));
    auto heading = Label::create(title, 30);
    heading->setColor(colors::kHeading);
    heading->setPosition(size.width / 2, size.height - 42);
    panel->addChild(std::move(heading));
    return panel;
}
