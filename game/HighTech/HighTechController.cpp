/*
 * Holds the tree of researches and merges into it what the login, the replies and the queue
 * report. The tree is built from two tables by the first question; login data that comes sooner
 * waits until then. A start method checks the conditions, sends a command and remembers the
 * research on the device, and the reply later comes to an end method, which updates the research
 * and posts a notification. When a level is finished, its effects go into the player's totals.
 * What the device remembers belongs to one player at a time.
 */
#include "game/HighTech/HighTechController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/HighTech/HighTechCommands.h"
#include "game/HighTech/HighTechNotifications.h"
#include "game/HighTech/ResearchQueue.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"
#include "host/PlayerInfo.h"

namespace {

constexpr const char* kResearch = "research_hightech_id";
constexpr const char* kUnlocked = "unlock_hightech_ids";
/// Whose the two are.
constexpr const char* kOwner = "hightech_ids_owner";

/// What has no owner yet is the present player's.
bool isMine() {
    const std::string owner = KeyValueStore::text(kOwner);
    return owner.empty() || owner == GlobalData::playerInfo().uid();
}

// Another player's ids read as empty, so nothing of his is told to this one.
std::string remembered(const char* key) { return isMine() ? KeyValueStore::text(key) : ""; }

void write(const char* key, const std::string& text) {
    if (!isMine()) {
        // Both are emptied before the owner changes. Otherwise the one that isn't written now
        // would pass for the new player's.
        for (const char* other : {kResearch, kUnlocked}) KeyValueStore::set(other, "");
    }
    if (const std::string player = GlobalData::playerInfo().uid(); KeyValueStore::text(kOwner) != player)
        KeyValueStore::set(kOwner, player);
    if (KeyValueStore::text(key) != text) KeyValueStore::set(key, text);
}

// Compares as numbers, since as text "10" would come before "2".
bool isLess(const std::string& one, const std::string& other) { return Value(one).number() < Value(other).number(); }

void addOnce(std::vector<std::string>& ids, const std::string& id) {
    if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

}  // namespace

void HighTechController::initServerData(const Dictionary& login) {
    if (!login.has("sagetower_science")) return;
    const Array sciences = login.array("sagetower_science");
    // Before the tree is built the records are only kept, and a second login replaces them;
    // afterwards they go straight into the researches.
    if (!isBuilt_) {
        sciences_ = sciences;
        return;
    }
    for (const Dictionary& science : sciences.records()) updateScienceServerData(science);
}

void HighTechController::lazyInitXmlData() {
    if (isBuilt_) return;
    // Set before the work, not after: updateScienceServerData below goes through find, which calls
    // this method again and would never come to an end.
    isBuilt_ = true;
    for (const auto& [id, fields] : getGroupByKey("saga_tower_science_base").records()) {
        data_.emplace(id, HighTechData(id));
        // Each research row names its book, so an entry is written again for every research of the
        // book, and the last row stays.
        books_[fields.text("book")] = {fields.text("book_name"), fields.text("book_icon")};
    }
    // Needs the researches from the loop above; a level of an unknown one is skipped.
    for (const auto& [id, row] : getGroupByKey("saga_tower_science_up").records()) {
        if (auto* research = findIn(data_, row.text("science_id")))
            research->lvDetailReference[row.integer("science_lv")] = id;
    }
    // Last, because a record finds its research only once data_ is filled. The exchange leaves
    // sciences_ empty.
    for (const Dictionary& science : std::exchange(sciences_, {}).records()) updateScienceServerData(science);
}

HighTechData* HighTechController::find(const std::string& researchId) {
    lazyInitXmlData();
    return findIn(data_, researchId);
}

void HighTechController::updateScienceServerData(const Dictionary& science) {
    if (HighTechData* research = find(science.text("id"))) research->updateServerData(science);
}

const std::map<std::string, HighTechData>& HighTechController::getHighTechInfo() {
    lazyInitXmlData();
    return data_;
}

const HighTechData* HighTechController::getScienceDataById(const ItemId& researchId) { return find(researchId.text()); }

bool HighTechController::isHaveScienceByScienceIdLevel(const std::string& researchId, int level) {
    const HighTechData* research = find(researchId);
    return research && research->level >= level;
}

std::vector<std::string> HighTechController::getValidBookIds() {
    std::vector<std::string> ids;
    for (const auto& [id, research] : getHighTechInfo()) {
        if (!research.isLocked()) addOnce(ids, research.getBookId());
    }
    std::ranges::sort(ids, isLess);
    return ids;
}

std::vector<std::string> HighTechController::getValidChaperIdsByBookId(const std::string& bookId) {
    std::vector<std::string> ids;
    for (const auto& [id, research] : getHighTechInfo()) {
        if (research.getBookId() == bookId && !research.isLocked()) addOnce(ids, research.getChapterId());
    }
    std::ranges::sort(ids, isLess);
    return ids;
}

std::string HighTechController::getInvalidPageChapterIdByBookId(const std::string& bookId) {
    constexpr int kMostChapters = 100;
    const auto valid = getValidChaperIdsByBookId(bookId);
    std::vector<std::string> shown;
    for (const auto& [id, research] : getHighTechInfo()) {
        if (research.getBookId() == bookId && !research.getIsHide()) addOnce(shown, research.getChapterId());
    }
    // Tries the numbers from 1 upward, so the lowest fitting chapter wins. With 1, 2 and 3 shown
    // and something unlocked only in 1, the answer is "2". A chapter whose researches are all
    // hidden isn't in shown and is passed over.
    for (int chapter = 1; chapter <= kMostChapters; ++chapter) {
        const std::string id = std::to_string(chapter);
        if (std::ranges::find(shown, id) != shown.end() && std::ranges::find(valid, id) == valid.end()) return id;
    }
    return {};
}

std::vector<std::string> HighTechController::getValidScienceIdsByChapterBookId(const std::string& bookId,
                                                                               const std::string& chapterId) {
    std::vector<std::string> ids;
    // The ids come in the map's text order, "10" before "2". The grid doesn't depend on it, but
    // the chapter view takes its title from the first one.
    for (const auto& [id, research] : getHighTechInfo()) {
        if (research.getBookId() == bookId && research.getChapterId() == chapterId && !research.getIsHide())
            ids.push_back(id);
    }
    return ids;
}

std::string HighTechController::getBookNameByBookId(const std::string& bookId) {
    lazyInitXmlData();
    const auto* book = findIn(books_, bookId);
    return book ? book->name : "";
}

std::string HighTechController::getBookIconByBookId(const std::string& bookId) {
    lazyInitXmlData();
    const auto* book = findIn(books_, bookId);
    return book ? book->icon : "";
}

float HighTechController::getBookPro(const std::string& bookId) {
    double reached = 0, highest = 0;
    for (const auto& [id, research] : getHighTechInfo()) {
        // Hidden researches count in neither sum. Levels 3 of 5 and 1 of 5 give 4 / 10 = 0.4, and
        // a book with nothing to count gives 0.
        if (research.getBookId() != bookId || research.getIsHide()) continue;
        reached += research.level;
        highest += research.getMaxLv();
    }
    return highest > 0 ? static_cast<float>(std::clamp(reached / highest, 0.0, 1.0)) : 0;
}

const HighTechData* HighTechController::getCurResearchingHighTechData() {
    const ResearchQueue queue = ResearchQueue::running();
    return queue ? find(queue.info.itemId()) : nullptr;
}

float HighTechController::getCurResearchingPro() const {
    const ResearchQueue queue = ResearchQueue::running();
    return queue ? queue.progress() : 1;
}

/// What the next level costs depends on the answer before.
static std::string levelOf(const std::string& researchId) { return "level of research " + researchId; }

const HighTechData* HighTechController::findWaiting(const std::string& researchId) {
    const HighTechData* research = find(researchId);
    return research && !research->isStudying() && !research->isLocked() ? research : nullptr;
}

bool HighTechController::canStartWithGold(const std::string& researchId) {
    const HighTechData* research = findWaiting(researchId);
    // Missing resources are no obstacle here, as gold buys them; the other conditions must hold.
    return research && research->isBuildingConditionOK() && research->isScienceConditionOK() &&
           research->isGoodsConditionOK();
}

/// Keeps a started research on the device, as it may end while nobody plays.
bool HighTechController::remember(const std::string& researchId, bool isSent) const {
    if (isSent) storageResearchHighTech(researchId);
    return isSent;
}

bool HighTechController::startResearchHightech(const std::string& researchId) {
    // The gold and immediate requests are sent under this same name. While one of them is
    // unanswered the level may still change, so the start is refused with a word to the player.
    if (isAwaited(levelOf(researchId))) return tellAnswerAwaited(), false;
    const HighTechData* research = findWaiting(researchId);
    // The command is sent while the argument of remember is worked out, so the conditions must
    // stand before it: && then stops the sending, too.
    return research && research->isAllConditionOK() &&
           remember(researchId, std::make_shared<HighTechResearchCmd>(researchId)->send());
}

bool HighTechController::startResearchHightechByGold(const std::string& researchId) {
    return canStartWithGold(researchId) &&
           remember(researchId,
                    std::make_shared<HighTechResearchByGoldCmd>(researchId)->send({.about = levelOf(researchId)}));
}

bool HighTechController::startResearchHightechImmediate(const std::string& researchId) {
    return canStartWithGold(researchId) &&
           remember(researchId,
                    std::make_shared<HighTechResearchImmediateCmd>(researchId)->send({.about = levelOf(researchId)}));
}

void HighTechController::begin(const Dictionary& reply, bool isPaid) {
    const Dictionary science = reply.dictionary("science");
    updateScienceServerData(science);
    if (reply.has("queue")) QueueController::addQueueInfo(reply.dictionary("queue"));
    if (isPaid) takeGold(reply);
    // Posted last, so that listeners find the research, the queue and the gold up to date.
    if (!science.empty()) CCSafeNotificationCenter::postNotification(kResearchBegan, science["id"]);
}

void HighTechController::endResearchHighTech(const Dictionary& reply) { begin(reply, false); }
void HighTechController::endResearchHighTechByGold(const Dictionary& reply) { begin(reply, true); }

void HighTechController::endResearchHighTechImmediate(const Dictionary& reply) {
    const Dictionary science = reply.dictionary("science");
    if (science.empty()) return;
    // Must come before endFinishSearch, which reads the new level from the research. That call
    // posts kResearchFinished, so listeners hear it before the gold is taken and before
    // kResearchedAtOnce.
    updateScienceServerData(science);
    endFinishSearch(science.text("id"));
    takeGold(reply);
    CCSafeNotificationCenter::postNotification(kResearchedAtOnce, science.text("id"));
}

void HighTechController::endCDSearch(const Dictionary& queue) {
    const Dictionary science = queue.dictionary("itemObj").dictionary("science");
    if (science.empty()) return;
    updateScienceServerData(science);
    // A queue that isn't finished was only shortened, so no effects are added yet.
    if (queue.boolean("finished")) {
        endFinishSearch(science.text("id"));
    } else {
        CCSafeNotificationCenter::postNotification(kResearchSpedUp, science["id"]);
    }
}

void HighTechController::endFinishSearch(const std::string& researchId) {
    HighTechData* research = find(researchId);
    if (!research) return;
    research->finishTime = 0;
    // The level's effects take the place of those of the level below.
    auto changes = research->getEffectNumValueByLv(research->level);
    // Leaves only the difference: an effect worth 5 at the level below and 8 at this one adds 3,
    // and a total of 105 becomes 108. One that the new level lacks starts at 0 and turns negative.
    // As this adds to a running total, it must happen once for each level.
    for (const auto& [effect, value] : research->getEffectNumValueByLv(research->level - 1)) changes[effect] -= value;
    for (const auto& [effect, change] : changes)
        GlobalData::setEffectValueByNum(effect, GlobalData::getEffectValueByNum(effect) + change);
    storageResearchHighTech(researchId);
    // Comes after the effects and the stored id, so listeners can rely on both.
    CCSafeNotificationCenter::postNotification(kResearchFinished, researchId);
}

void HighTechController::endCancelSearch(const Dictionary& queue) {
    const Dictionary science = queue.dictionary("science");
    if (science.empty()) return;
    updateScienceServerData(science);
    CCSafeNotificationCenter::postNotification(kResearchCancelled, science["id"]);
}

void HighTechController::storageResearchHighTech(const std::string& researchId) const { write(kResearch, researchId); }

std::pair<std::string, std::vector<std::string>> HighTechController::getUnlockHighTechIds() {
    const std::string research = remembered(kResearch), before = remembered(kUnlocked);
    // With nothing to compare against, the present state is written as the starting point, and the
    // answer is empty this time.
    if (research.empty() || before.empty()) {
        updateUnlockHighTechIds();
        return {};
    }
    // With "1;2;" stored and 1, 2 and 5 unlocked now, the answer holds 5. The stored list stays as
    // it is, so 5 is reported again until updateUnlockHighTechIds is called.
    const auto known = splitString(before, ";");
    std::vector<std::string> unlocked;
    for (const auto& [id, data] : getHighTechInfo()) {
        if (!data.isLocked() && std::ranges::find(known, id) == known.end()) unlocked.push_back(id);
    }
    return {research, unlocked};
}

void HighTechController::updateUnlockHighTechIds() {
    std::string ids;
    for (const auto& [id, data] : getHighTechInfo()) {
        if (!data.isLocked()) ids += id + ";";
    }
    // Replaces the whole list, which makes everything unlocked so far count as known.
    write(kUnlocked, ids);
}
