// The pages behind the guide's cover: a menu of topics, and what they tell.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Node.h"

/// Opens further pages over itself; each leads back to the one below.
class IntroducePage : public Node {
public:
    void onReturnBtnClick();

protected:
    /// The layout's root.
    virtual Node& content() = 0;
    void openOver(const std::shared_ptr<IntroducePage>& page);

private:
    /// Shows the page below again.
    std::function<void()> callback_;
};

/// The five topics.
std::shared_ptr<IntroducePage> createTopicMenu();
/// A kind of soldier with its special skills (Glory6Introduce4.cpp).
std::shared_ptr<IntroducePage> createArmyPage(const std::string& armyId);

enum IntroduceText : int {
    page_type_knight = 1,    ///< the new army as a whole
    page_type_knight_1 = 2,  ///< its kinds
    page_type_knight_2,
    page_type_knight_3,
    page_type_knight_4,
    page_type_lode,
    page_type_kingdom,
};
enum IntroType : int { intro_type_background = 1, intro_type_howtoplay = 2 };
std::shared_ptr<IntroducePage> createTextPage(int page, IntroType type);
