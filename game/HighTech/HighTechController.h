// The advanced research: its tree of books, chapters and researches, what the player has researched, and what runs.
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/HighTech/HighTechData.h"
#include "host/ItemId.h"

class HighTechCommand;

class HighTechController : public Controller<HighTechController> {
public:
    /// The tree is built by the first question.
    void initServerData(const Dictionary& login);
    /// Takes what the server says of a research; nothing for an unknown one.
    void updateScienceServerData(const Dictionary& science);

    // What there is.
    const std::map<std::string, HighTechData>& getHighTechInfo();
    /// Nothing for an unknown id.
    const HighTechData* getScienceDataById(const ItemId& researchId);
    bool isHaveScienceByScienceIdLevel(const std::string& researchId, int level);
    /// Those with an unlocked research, in their order.
    std::vector<std::string> getValidBookIds();
    std::vector<std::string> getValidChaperIdsByBookId(const std::string& bookId);
    /// The first chapter of which nothing is unlocked yet; empty when there is none.
    std::string getInvalidPageChapterIdByBookId(const std::string& bookId);
    /// All that the chapter shows, locked or not.
    std::vector<std::string> getValidScienceIdsByChapterBookId(const std::string& bookId, const std::string& chapterId);
    /// Text id and picture; empty for an unknown book.
    std::string getBookNameByBookId(const std::string& bookId);
    std::string getBookIconByBookId(const std::string& bookId);
    /// How much of a book is researched, 0 to 1.
    float getBookPro(const std::string& bookId);
    const HighTechData* getCurResearchingHighTechData();
    /// How much of the running research is done, 0 to 1; 1 when none runs.
    float getCurResearchingPro() const;

    // To research. False when nothing was sent.
    bool startResearchHightech(const std::string& researchId);
    /// Gold buys the missing resources.
    bool startResearchHightechByGold(const std::string& researchId);
    bool startResearchHightechImmediate(const std::string& researchId);

    // Answers, and what the host tells of the queue.
    void endResearchHighTech(const Dictionary& reply);
    void endResearchHighTechByGold(const Dictionary& reply);
    void endResearchHighTechImmediate(const Dictionary& reply);
    void endCDSearch(const Dictionary& queue);
    void endFinishSearch(const std::string& researchId);
    void endCancelSearch(const Dictionary& queue);

    // What a research has unlocked, for the word that is said about it. The device remembers both for the player.
    /// The research that was ordered or has ended last; empty for none.
    void storageResearchHighTech(const std::string& researchId) const;
    /// That research, and what has been unlocked since `updateUnlockHighTechIds`.
    std::pair<std::string, std::vector<std::string>> getUnlockHighTechIds();
    void updateUnlockHighTechIds();

    /// Its popup comes back when the player does: he left it to get resources.
    std::string cachedUpHighTechId;

private:
    struct Book {
        std::string name, icon;
    };

    void lazyInitXmlData();
    HighTechData* find(const std::string& researchId);
    /// Nothing for one that is unknown, locked or runs already.
    const HighTechData* findWaiting(const std::string& researchId);
    bool canStartWithGold(const std::string& researchId);
    bool remember(const std::string& researchId, bool isSent) const;
    void begin(const Dictionary& reply, bool isPaid);

    std::map<std::string, HighTechData> data_;
    std::map<std::string, Book> books_;
    /// What the login brought, until the tree is built.
    Array sciences_;
    bool isBuilt_ = false;
};

inline HighTechController& sciences() { return HighTechController::getInstance(); }
