// The entry of the main screen for the hero roulette, where the left column has room.
#include "game/hero/HeroRouletteIcon.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/controller/UiCompoentControoller.h"
#include "game/utility/UiCompoentParts.h"

namespace {

// Lives as a HudIcon in the screen's layer. The constructor leaves it hidden, and updateEvent,
// which onSceneChanged also calls, decides whether it shows.
class HeroRouletteIcon : public HudIcon {
public:
    static std::shared_ptr<HudIcon> create(Size, Size) {
        // A null result means that no icon is made while the function is closed. updateEvent asks
        // for the same key again, so an icon that exists still hides when the function closes
        // later.
        return isFunOpenByKey("hero_roulette") ? std::make_shared<HeroRouletteIcon>() : nullptr;
    }

    HeroRouletteIcon() {
        setVisible(false);
        hudParts::addPicture(*this, "icon_roulette_s.png", 81);
        hudParts::addStrip(*this, "shengdianBoard_03.png", {45, 10}, getLang("169845"));
    }

    void onSceneChanged(int) override { updateEvent(); }
    void updateEvent() override {
        constexpr std::string_view kBelow[] = {"m_chapterNode", "m_17_wkNode", "m_subscribeNode", "m_blogNode"};
        constexpr int kMostBelow = 3;
        const auto layer = mainScreen().getCompoentLayer();
        const auto icons = layer ? layer->icons() : std::vector<std::shared_ptr<HudIcon>>();
        // Counts the visible icons among the four names. With two of them visible the roulette
        // shows, with three it hides. Without a layer the list is empty and the count is 0, so
        // room is assumed.
        const auto below = std::ranges::count_if(icons, [&](const auto& icon) {
            return icon->isVisible() && std::ranges::find(kBelow, icon->getName()) != std::end(kBelow);
        });
        setVisible(isInCity() && isFunOpenByKey("hero_roulette") && below < kMostBelow);
    }
    void touchEvent() override { openFull("HeroGetRotateView"); }
};

constexpr HudIconRow kRow{"m_heroRouletteNode", IconPlace::HeroRoulette, &HeroRouletteIcon::create};

}  // namespace

void resetHeroRouletteNode() { makeHudIcon<HeroRouletteIcon>(kRow); }
