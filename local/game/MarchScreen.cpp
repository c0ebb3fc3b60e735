/*
 * Builds a popup in which the player picks soldiers, how many of them and perhaps a dragon, and
 * sends them to one tile. The constructor lays out the whole panel, with the heroes' node coming
 * from the host through an event. While the screen stands, a timer rewrites only the line with the
 * place and the travel time. The choice itself is held in the front of `kinds_`, the slider's
 * value and `dragon_`, and is read when the player presses the button to leave. Heroes, travel
 * time and the sending belong to the functions of Marches.
 */
#include "local/game/MarchScreen.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"
#include "local/game/Marches.h"
#include "local/game/WorldTiles.h"

namespace {

constexpr Size kPanel{620, 590};

class MarchScreen : public HostScreen {
public:
    MarchScreen(LocalHost& host, int toIndex, int most) : host_(host), toIndex_(toIndex), most_(most) {
        setTouchEnabled(true);
        panel_ = titledPanel(host.text("host_march"), kPanel);
        // Written once, since the price hangs on the tile and not on the heroes. It stays empty
        // when the way costs no stamina, so showInfo() can append it without asking.
        if (const int stamina = staminaFor(toIndex)) cost_ = "    " + getLang("item_stamina", stamina);
        info_ = addLine("", 20, colors::kMuted, kPanel.height - 92);
        Dictionary asked;
        host.fireEvent("show_HeroBattleNode", asked);
        // The event answers by writing into the dictionary that was passed along. If nobody put a
        // node there, the panel is built without heroes.
        if (const NodePtr heroes = asked["HeroNode"].as<Node>()) {
            heroes->setPosition((kPanel.width - heroes->getContentSize().width) / 2, 176);
            panel_->addChild(heroes);
        }
        addButton("host_march_effects", "btn_blue.png", {120, 140}, {190, 54},
                  [this] { host_.fireEvent("open_BattleHeroEffectView"); });
        addButton("host_march_rest", "btn_blue.png", {kPanel.width - 120, 140}, {190, 54},
                  [this] { host_.fireEvent("show_onAddHeroEnergy"); });
        addSoldiers();
        addDragon();
        addButton("host_march_leave", "btn_green.png", {kPanel.width / 2, 60}, {260, 72}, [this] { leave(); });
        addChild(panel_);
    }

    /// The heroes change how long the way takes.
    void onEnter() override {
        constexpr float kOften = 0.25f;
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
        // The plain pointer has to be taken before the move, which leaves `line` empty. The panel
        // then keeps the label alive.
        Label* added = line.get();
        panel_->addChild(std::move(line));
        return added;
    }
    Button* addButton(const char* text, const char* frame, Vec2 at, Size size, std::function<void()> press) {
        auto button = Button::create(host_.text(text), 22, frame, size);
        button->setName(text);
        button->setPosition(at);
        button->addHandler(kTouchUpInside, [press = std::move(press)](Node*, int) { press(); });
        panel_->addChild(button);
        return button.get();
    }
    /// One kind marches: a button chooses the next one, a slider how many of them.
    void addSoldiers() {
        constexpr float kLine = 440;
        // Only kinds with somebody free are listed, so the slider's lower end of 1 can be met when
        // the screen opens.
        for (const auto& [id, kind] : host_.object("GlobalData")->data.dictionary("armyList").records()) {
            if (kind.integer("free") > 0) kinds_.emplace_back(id);
        }
        const auto usual = std::find(kinds_.begin(), kinds_.end(), MarchSoldiers().kind);
        // Moves the usual kind to the front and keeps the order of the others: A, B, U, C becomes
        // U, A, B, C.
        if (usual != kinds_.end()) std::rotate(kinds_.begin(), usual, usual + 1);
        if (kinds_.empty()) return;
        kindButton_ = addButton("host_march_kind", "btn_blue.png", {120, kLine}, {190, 54}, [this] {
            // The front kind goes to the end, so after the last one the first comes round again.
            std::rotate(kinds_.begin(), kinds_.begin() + 1, kinds_.end());
            showKind();
        });
        auto slider = Slider::create({230, 36});
        slider->setName("host_march_count");
        slider->setStep(1);
        slider->setPosition(350, kLine);
        slider->addHandler(kValueChanged, [this](Node*, int) { showCount(); });
        count_ = slider.get();
        panel_->addChild(std::move(slider));
        countLabel_ = addLine("", 22, colors::kMuted, kLine);
        countLabel_->setPositionX(kPanel.width - 78);
        showKind();
    }
    void showKind() {
        const Dictionary kind = host_.object("GlobalData")->data.dictionary("armyList").dictionary(kinds_.front());
        kindButton_->setTitle(kind.text("getName"));
        // With a limit of 300 and 1200 free, the slider runs from 1 to 300 and the usual 1000 is
        // cut to 300. With a limit of 0 it runs to 1200 and starts at 1000.
        const int free = kind.integer("free"), most = most_ > 0 ? std::min(most_, free) : free;
        count_->setRange(1, most);
        count_->setValue(std::min(most, MarchSoldiers().count), true);
        showCount();
    }
    void showCount() { countLabel_->setString(CC_CMDITOA(count_->value())); }

    /// The active dragon flies with the troops if the player wants it to.
    void addDragon() {
        const DragonObject dragon = DragonController::getActiveDragonInfo();
        // A dragon counts as home only if all three hold; otherwise the panel has no button for
        // it.
        const bool isHome = dragon.getState() == DragonState::Normal && !dragon.getInMarch() &&
                            dragon.getExploreState() == DragonExploreState::Resting;
        if (!dragon || !isHome) return;
        dragonButton_ = addButton(
            "host_march_dragon", "btn_blue.png", {kPanel.width / 2, 140}, {180, 54}, [this, uuid = dragon.getUuid()] {
                // An empty id means that no dragon flies along. Each press flips between that and
                // the dragon's id, and the button's colour and title follow.
                dragon_ = dragon_.empty() ? uuid : std::string();
                CCCommonUtilsForLua::setButtonSprite(dragonButton_, dragon_.empty() ? "btn_blue.png" : "btn_green.png");
                dragonButton_->setTitle(host_.text(dragon_.empty() ? "host_march_dragon" : "host_march_with_dragon"));
            });
    }

    void showInfo() {
        const Vec2 tile = WorldTiles::pointOf(toIndex_);
        // The heroes are asked for anew at each call, because the player can change them while the
        // panel is open. Part of a second counts as a whole one: 12.1 is shown as 13.
        const int seconds = static_cast<int>(std::ceil(secondsToMarch(toIndex_, heroesOfMarch(host_))));
        info_->setString("X:" + std::to_string(static_cast<int>(tile.x)) +
                         "  Y:" + std::to_string(static_cast<int>(tile.y)) + "    " + host_.text("host_march_time") +
                         " " + std::to_string(seconds) + " s" + cost_);
    }

    /// Tired heroes are rested for gold first, or stay behind.
    void leave() {
        Dictionary asked;
        host_.fireEvent("show_onAddHeroEnergy", asked);
        // A missing answer counts as 1, so only an explicit 0 stops the march. The screen then
        // stays open.
        if (asked.integer("canMarch", 1) == 0) return;
        const MarchHeroes heroes = heroesOfMarch(host_);
        host_.popups().remove(ref(this));
        // This has to come before the slider is read: without soldiers addSoldiers() returned
        // early and `count_` is null.
        if (kinds_.empty()) return host_.hint(host_.text("host_no_soldiers"));
        sendMarch(host_, toIndex_, {kinds_.front(), count_->value()}, heroes, dragon_);
    }

    LocalHost& host_;
    int toIndex_;
    int most_;
    NodePtr panel_;
    Label* info_ = nullptr;
    std::string cost_;
    /// Those who are at home; the first one marches.
    std::vector<std::string> kinds_;
    // These three stay null when `kinds_` is empty. The panel owns the nodes; the pointers only
    // borrow them.
    Button* kindButton_ = nullptr;
    Slider* count_ = nullptr;
    Label* countLabel_ = nullptr;
    Button* dragonButton_ = nullptr;
    /// Flies along.
    std::string dragon_;
};

}  // namespace

void openMarchScreen(LocalHost& host, int toIndex, int most) {
    host.popups().show(std::make_shared<MarchScreen>(host, toIndex, most), false);
}
