/*
 * Turns the pair of ended and newly unlocked researches into a talk dialog, whose callback leads
 * to the first unlocked one. Another entry reopens the popup of a remembered research. Both work
 * on state in the shared controller, which is read before it is updated or emptied.
 */
#include "game/HighTech/ResearchNews.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/HighTech/HighTechBookView.h"
#include "game/HighTech/HighTechChapterView.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechUpView.h"
#include "game/utility/LuaNpcTalkType.h"
#include "host/PopupViewController.h"

namespace {

void lead(const std::string& researchId) {
    const HighTechData* research = sciences().getScienceDataById(researchId);
    if (!research) return;
    const NodePtr top = PopupViewController::getCurrentPopupView();
    // An open research popup is closed, so the new one does not stack on it. From the book, the
    // chapter screen comes first; from elsewhere the popup opens directly.
    if (std::dynamic_pointer_cast<HighTechUpView>(top)) {
        PopupViewController::removePopupView(top.get());
    } else if (std::dynamic_pointer_cast<HighTechBookView>(top)) {
        const auto book =
            std::dynamic_pointer_cast<HighTechChapterView>(openFull("HighTechChapterView", {research->getBookId()}));
        if (book) book->setViewByChapterId(research->getChapterId());
    }
    openDialog("HighTechUpView", {researchId});
}

}  // namespace

void checkAndShowNpcAni() {
    const auto [ended, unlocked] = sciences().getUnlockHighTechIds();
    sciences().updateUnlockHighTechIds();
    if (unlocked.empty() || ended.empty()) return;
    sciences().storageResearchHighTech("");
    const HighTechData* research = sciences().getScienceDataById(ended);
    if (!research) return;

    const auto name = [&](std::size_t i) { return getLang(sciences().getScienceDataById(unlocked[i])->getName()); };
    const std::string title = getLang(research->getName());
    // Three or more share the last text, which names the first three.
    const std::string line = unlocked.size() == 1   ? getLang("146536", title, name(0))
                             : unlocked.size() == 2 ? getLang("146535", title, name(0), name(1))
                                                    : getLang("146534", title, name(0), name(1), name(2));
    // The id is copied into the callback, because the list is gone when the player answers.
    openDialog("LuaNpcTalkView", {Array{line}, LuaNpcTalkType::GuideWoman, getLang("115018"),
                                  callback(std::function<void()>([first = unlocked.front()] { lead(first); }))});
}

void showCachedUpView() {
    // Emptying the id while reading it makes the popup return only once.
    const std::string research = std::exchange(sciences().cachedUpHighTechId, {});
    if (!research.empty()) openDialog("HighTechUpView", {research});
}
