// Entries for the kingdom's news, the arena and the hero roulette. The layer places them wherever they were made.
#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/Arena/ArenaController.h"
#include "game/CommonPopup/UiCompoentLuaLayer.h"
#include "game/blog/BlogManager.h"
#include "game/utility/UiCompoentParts.h"
#include "host/GameSettings.h"
#include "host/KeyValueStore.h"
#include "host/ServerInfo.h"

namespace {

// Makes the entries for news, the arena and the hero roulette, shows or hides them and answers
// their taps. The reset methods build a node once, and only while its feature is open; the refresh
// methods then change just its visibility, save that the arena's also builds a missing node. News
// waits for BlogManager besides, whose createTime is compared with a stored time.
bool isNewsAllowed() { return isFunOpenByKey("blog") && GlobalData::checkModelAllow("blog"); }

}  // namespace

// --- News

void UiCompoentLuaLayer::resetBlogNode() {
    // Cleared before the early return, so that a repeated call lets an entry that was opened
    // before show again.
    m_isOpenBLog = false;
    if (m_blogNode || !isFunOpenByKey("kingdom_news_ui")) return;
    m_blogNode = makeEntry("m_blogNode", {45, 40});
    constexpr float kNews = 74, kMark = 26;
    if (hudParts::addPicture(*m_blogNode, "blog.png", kNews, {50, 40})) {
        // Sits at the picture's upper left corner: 50 - 37 = 13 across and 40 + 37 - 6 = 71 up.
        hudParts::addPicture(*m_blogNode, "new_func_Icon.png", kMark, {50 - kNews / 2, 40 + kNews / 2 - 6});
    }
    if (isNewsAllowed()) BlogManager::getInstance().getBlogInfo();
}

// With nothing stored it gives -1, which is below a creation time of 0 or more, so the first news
// counts as unread.
double UiCompoentLuaLayer::getPreBlogTime() {
    const std::string stored = KeyValueStore::text("blogPreTime");
    return stored.empty() ? -1 : tonumber(stored);
}

void UiCompoentLuaLayer::refreshViewBlog() {
    if (!m_blogNode) return;
    const std::optional<double> newest = BlogManager::getInstance().createTime;
    // A creation time equal to the stored one counts as seen, and without any the entry stays
    // hidden.
    m_blogNode->setVisible(!m_isOpenBLog && isInCity() && newest && getPreBlogTime() < *newest && isNewsAllowed());
}

void UiCompoentLuaLayer::openNews() {
    openFull("BlogView");
    postEventLog("logBlogCount_From_UiComponent");
    m_isOpenBLog = true;
    m_blogNode->setVisible(false);
}

// --- Arena

void UiCompoentLuaLayer::resetArenaNode() {
    if (m_arenaNode || !isFunOpenByKey("fight_arena")) return;
    // Must be set before refreshArenaNode runs, which calls back here on an arena server as long
    // as the node is null.
    m_arenaNode = makeEntry("m_arenaNode", {45, 40});
    refreshArenaNode();
    hudParts::addPicture(*m_arenaNode, "bnt_01.png", 90);
    hudParts::addPicture(*m_arenaNode, "icon_military.png", 90);
    ArenaController::getInstance().startArenaInfo();
}

void UiCompoentLuaLayer::refreshArenaNode() {
    const ServerType server = GlobalData::serverType();
    const bool isArena = server == SERVER_ARENA || server == SERVER_ARENA_TEST;
    // There it is the way back.
    if (isArena && !m_arenaNode) return resetArenaNode();
    if (m_arenaNode) m_arenaNode->setVisible(isArena && isInCity() && isFunOpenByKey("fight_arena"));
}

void UiCompoentLuaLayer::openArena() { ArenaController::openArenaView(); }

// --- Hero roulette

void UiCompoentLuaLayer::resetHeroRouletteNode() {
    if (m_heroRouletteNode || !isFunOpenByKey("hero_roulette")) return;
    m_heroRouletteNode = makeEntry("m_heroRouletteNode", {45, 40});
    hudParts::addPicture(*m_heroRouletteNode, "icon_roulette_s.png", 81);
    hudParts::addStrip(*m_heroRouletteNode, "shengdianBoard_03.png", {45, 10}, getLang("169845"));
    // Hidden until the column has been counted again.
    constexpr int kUncounted = 990;
    m_downLeftNodeNum = kUncounted;
}

void UiCompoentLuaLayer::refreshHeroRoulette() {
    constexpr int kMostBelow = 3;
    // A count of 2 lets the entry show and 3 hides it, as does the 990 set when it is made.
    if (m_heroRouletteNode)
        m_heroRouletteNode->setVisible(isInCity() && isFunOpenByKey("hero_roulette") && m_downLeftNodeNum < kMostBelow);
}
