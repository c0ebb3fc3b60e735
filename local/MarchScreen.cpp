/*
 * Puts up a popup in which the player readies a march to one tile: it shows the tile and the
 * travel time, offers heroes and a dragon, and sends the troops. The constructor builds the panel,
 * onEnter() starts the refresh of the time, and leave() asks about tired heroes before it closes
 * the popup. Events bring in the hero parts: a Dictionary goes out with the event, and listeners
 * write their answer into it.
 */
#include "local/MarchScreen.h"

#include <cmath>

#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/Marches.h"
#include "local/PopupStack.h"
#include "local/WorldTiles.h"

namespace {

// Positions on the panel are reckoned from this size: the left button sits at 120 and its mirror
// at 620 - 120 = 500.
constexpr Size kPanel{620, 500};
constexpr Color3 kText{205, 191, 166};

class MarchScreen : public HostScreen {
public:
    MarchScreen(LocalHost& host, int toIndex, int most) : host_(host), toIndex_(toIndex), most_(most) {
        setTouchEnabled(true);
        panel_ = titledPanel(host.text("host_march"), kPanel);
        info_ = addLine("", 20, kText, kPanel.height - 92);
        Dictionary asked;
        host.fireEvent("show_HeroBattleNode", asked);
        // Without a listener that leaves a node here, the panel goes without heroes.
        if (const NodePtr heroes = asked["HeroNode"].as<Node>()) {
            heroes->setPosition(kPanel.width / 2, 281);
            panel_->addChild(heroes);
        }
        addButton("host_march_effects", "btn_blue.png", {120, 140}, {190, 54},
                  [this] { host_.fireEvent("open_BattleHeroEffectView"); });
        addButton("host_march_rest", "btn_blue.png", {kPanel.width - 120, 140}, {190, 54},
                  [this] { host_.fireEvent("show_onAddHeroEnergy"); });
        addDragon();
        addButton("host_march_leave", "btn_green.png", {kPanel.width / 2, 60}, {260, 72}, [this] { leave(); });
        addChild(panel_);
    }

    /// The heroes change how long the way takes.
    void onEnter() override {
        constexpr float kOften = 0.25f;
        // Shown at once, as the line starts empty and the first scheduled run comes a quarter of a
        // second later.
        showInfo();
        scheduleInScene([this](float) { showInfo(); }, kOften);
    }
    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override {
        if (!panel_->isPointInside({x, y})) host_.popups().remove(ref(this));
    }

private:
    Label* addLine(const std::string& text, float fontSize, Color3 color, float y) {
        auto line = Label::create(text, fontSize);
        line->setColor(color);
        line->setPosition(kPanel.width / 2, y);
        // Read before the move empties line; the panel owns the label from then on.
        Label* added = line.get();
        panel_->addChild(std::move(line));
        return added;
    }
    Button* addButton(const char* text, const char* frame, Vec2 at, Size size, std::function<void()> press) {
        auto button = Button::create(host_.text(text), 22, frame, size);
        // The name is the key of the text, not its translation, so it does not change with the
        // language.
        button->setName(text);
        button->setPosition(at);
        button->addHandler(kTouchUpInside, [press = std::move(press)](Node*, int) { press(); });
        panel_->addChild(button);
        return button.get();
    }
    /// The active dragon flies with the troops if the player wants it to.
    void addDragon() {
        const DragonObject dragon = DragonController::getActiveDragonInfo();
        const bool isHome = dragon.getState() == DragonState::Normal && !dragon.getInMarch() &&
                            dragon.getExploreState() == DragonExploreState::Resting;
        if (!dragon || !isHome) return;
        dragonButton_ = addButton(
            "host_march_dragon", "btn_blue.png", {kPanel.width / 2, 140}, {180, 54}, [this, uuid = dragon.getUuid()] {
                // Each press flips the choice; an empty dragon_ means that no dragon flies along.
                dragon_ = dragon_.empty() ? uuid : std::string();
                CCCommonUtilsForLua::setButtonSprite(dragonButton_, dragon_.empty() ? "btn_blue.png" : "btn_green.png");
                dragonButton_->setTitle(host_.text(dragon_.empty() ? "host_march_dragon" : "host_march_with_dragon"));
            });
    }

    void showInfo() {
        const Vec2 tile = WorldTiles::pointOf(toIndex_);
        // Rounded up, so 12.3 seconds show as 13.
        const int seconds = static_cast<int>(std::ceil(secondsToMarch(toIndex_, heroesOfMarch(host_))));
        info_->setString("X:" + std::to_string(static_cast<int>(tile.x)) +
                         "  Y:" + std::to_string(static_cast<int>(tile.y)) + "    " + host_.text("host_march_time") +
                         " " + std::to_string(seconds) + " s");
    }

    /// Tired heroes are rested for gold first, or stay behind.
    void leave() {
        Dictionary asked;
        host_.fireEvent("show_onAddHeroEnergy", asked);
        // No answer counts as 1, and the march goes on; on 0 the screen stays open.
        if (asked.integer("canMarch", 1) == 0) return;
        const MarchHeroes heroes = heroesOfMarch(host_);
        host_.popups().remove(ref(this));
        sendMarch(host_, toIndex_, heroes, dragon_, most_);
    }

    LocalHost& host_;
    int toIndex_;
    int most_;
    NodePtr panel_;
    Label* info_ = nullptr;
    // Stays null while no dragon is at home, and belongs to panel_ otherwise.
    Button* dragonButton_ = nullptr;
    /// Flies along.
    std::string dragon_;
};

}  // namespace

void openMarchScreen(LocalHost& host, int toIndex, int most) {
    host.popups().show(std::make_shared<MarchScreen>(host, toIndex, most), false);
}
