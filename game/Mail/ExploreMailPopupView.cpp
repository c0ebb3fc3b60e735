// The report of an exploration of ruins: where it was and how long, what was found and who was lost.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "ExploreMailPopupView_ui.h"
#include "engine/Label.h"
#include "game/Mail/ExploreCells.h"
#include "game/Mail/MailPopup.h"
#include "host/CCLoadSprite.h"
#include "host/ResourceType.h"
#include "host/WorldController.h"

// Shows the result of an exploration as a head with place and duration, followed by up to two
// sections. initView sets up the frame and the head before it calls showContent. refreshView fills
// in the head's text, sets listHeight_ to just below the head, and then calls addReward and
// addLost, which rely on that start. Each of them reads its own field of the mail and adds nothing
// when the field is empty.
class ExploreMailPopupView : public MailPopup {
public:
    static std::shared_ptr<ExploreMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;
    void addReward();
    void addLost();

    std::shared_ptr<ExploreMailPopupView_ui> ui;
};

namespace {

const ScreenRows screens{
    {"ExploreMailPopupView", creates<&ExploreMailPopupView::create>, {"mail_exploration"}, Shown::Full},
};

}  // namespace

std::shared_ptr<ExploreMailPopupView> ExploreMailPopupView::create(const std::string& mailUid) {
    auto view = std::make_shared<ExploreMailPopupView>();
    return view->initView(mailUid) ? view : nullptr;
}

bool ExploreMailPopupView::initView(const std::string& mailUid) {
    // The mail is looked up first, so an unknown uid ends here before a layout is made.
    if (!MailController::getMailInfoByMailUid(mailUid) || !ExploreMailPopupView_ui::create(*this, ViewType::OwnTitle))
        return false;
    setFrame(*ui, mailUid);
    setTitles(getLang("108675"), "");
    ui->m_battlePicNode->addChild(CCLoadSprite::createSprite("Mail_yijitanxian.png"));
    addHead(*ui->m_moveNode);
    // The head is centred across the list with its y at 0, which is the start refreshView counts
    // from.
    ui->m_moveNode->setPosition(ui->m_listContainer->getContentSize().width / 2, 0);
    showContent();
    return true;
}

void ExploreMailPopupView::refreshView() {
    const MailInfo mail = getMail();
    // The mail stores only the index of the tile; the coordinates in the text, such as "12,34",
    // come from the point found for it.
    const HostRef point(WorldController::getPointByIndex(mail.get<int>("mazeIndex")));
    const std::string place = getLang("108655") + point.get<std::string>("x") + "," + point.get<std::string>("y");
    ui->m_contentText->setString(getLang("105561", format_time(tonumber(mail.get("mazeTime"))), place));
    // Assigned rather than lowered, so the sections start right under the head whatever the value
    // was before.
    listHeight_ = -ui->m_moveNode->getContentSize().height;
    addReward();
    addLost();
}

void ExploreMailPopupView::addReward() {
    const Array rewards = getMail().get<Array>("mazeReward");
    if (rewards.empty()) return;
    const auto section = addSection(getLang("105562"));
    if (!section) return;
    for (const Dictionary& reward : rewards.records()) {
        const int type = reward.integer("type");
        // Only goods pass on their item id. Other types get 0, which the cell turns into the id
        // "0".
        section->append(
            ExploreRewardCell::create(type, reward.number("value"), type == R_GOODS ? reward["itemId"] : Value(0)));
    }
    endSection(*section);
}

void ExploreMailPopupView::addLost() {
    const Dictionary soldiers = getMail().get<Dictionary>("mazeSodiler");
    if (soldiers.empty()) return;
    const auto section = addSection(getLang("105544"));
    if (!section) return;
    // The sheet is requested before the cells are made, since they create their sprites at once.
    CCLoadSprite::doResourceByCommonIndex(204, true);
    // The keys are troop ids and the values are their counts, one row for each kind.
    for (const auto& [id, count] : soldiers) section->append(ExploreLoseCell::create(id, count));
    endSection(*section);
}
