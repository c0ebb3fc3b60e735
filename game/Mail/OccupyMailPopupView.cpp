// The report of an occupied tile: the player that it names, and the force that holds the tile.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "OccupyMailPopupView_ui.h"
#include "engine/Label.h"
#include "game/Mail/MailForceCells.h"
#include "game/Mail/MailPopup.h"
#include "host/CCLoadSprite.h"
#include "host/PicCircleSprite.h"

// The list begins with the layout's own m_moveNode and goes on with at most one section for the
// force. initView runs once, but refreshView runs again when content arrives later, so it empties
// the nodes that it fills.
class OccupyMailPopupView : public MailPopup {
public:
    static std::shared_ptr<OccupyMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;

    std::shared_ptr<OccupyMailPopupView_ui> ui;

private:
    void addUserInfo(const Dictionary& user);
};

namespace {

const ScreenRows screens{
    {"OccupyMailPopupView", creates<&OccupyMailPopupView::create>, {"mail_occupation"}, Shown::Full},
};

// These two kinds of tile get their own picture, and refreshView lists no force for them.
bool isDarkSoil(const MailInfo& mail) {
    return mail.pointType() == WorldCityType::Throne || mail.pointType() == WorldCityType::Trebuchet;
}

}  // namespace

std::shared_ptr<OccupyMailPopupView> OccupyMailPopupView::create(const std::string& mailUid) {
    auto view = std::make_shared<OccupyMailPopupView>();
    return view->initView(mailUid) ? view : nullptr;
}

bool OccupyMailPopupView::initView(const std::string& mailUid) {
    const MailInfo mail = MailController::getMailInfoByMailUid(mailUid);
    // The mail is tested first, so an unknown uid loads no layout. A false answer makes create
    // drop the view.
    if (!mail || !OccupyMailPopupView_ui::create(*this, ViewType::OwnTitle)) return false;
    CCLoadSprite::loadDynamicResourceByName("dragonCave");
    // Must come before setTitles and addHead: it finds the labels and makes the list that they
    // use.
    setFrame(*ui, mailUid);
    setTitles(mail.fromName(), getLang("105536"));
    addHead(*ui->m_moveNode);
    ui->m_moveNode->setPosition(ui->m_listContainer->getContentSize().width / 2, 0);
    // Last, because it may call refreshView at once, which needs the frame and the head in place.
    showContent();
    return true;
}

void OccupyMailPopupView::refreshView() {
    const MailInfo mail = getMail();
    ui->m_battlePicNode->removeAllChildren();
    ui->m_battlePicNode->addChild(
        CCLoadSprite::createSprite(isDarkSoil(mail) ? "Mail_darksoil.png" : "Mail_zhaying_succeed.png"));
    // The sections start below the head: with a head 240 high the first one is placed at -240.
    listHeight_ = -ui->m_moveNode->getContentSize().height;
    addUserInfo(mail.get<Dictionary>("user"));
    // Without troops the dragon and the heroes aren't listed either.
    if (isDarkSoil(mail) || mail.get<Array>("occupyGeneral").empty()) return;
    const auto section = addSection("", getLang("108557"), getLang("105558"));
    if (!section) return;
    addDragon(*section, mail.get<Array>("occupyDragon"));
    for (const Dictionary& hero : mail.get<Array>("occupyHero").records()) addHero(*section, hero);
    for (const Dictionary& army : mail.get<Array>("occupyGeneral").records()) {
        // Translates the report's keys into those that the cell reads: "armyId" becomes "armId"
        // and "armyNum" becomes "num". The count is exact here, hence "isAbout" is false.
        section->append(MailArmyInfoCell::create(
            {{"armId", army.text("armyId")}, {"num", army.number("armyNum")}, {"starLevel", 0}, {"isAbout", false}}));
    }
    // Only after the last row, since the section's total height is taken now.
    endSection(*section);
}

void OccupyMailPopupView::addUserInfo(const Dictionary& user) {
    const bool isKnown = !user.empty();
    // Exactly one of the two nodes shows: the player's, or the one with the text for an empty
    // record.
    ui->m_playerNode->setVisible(isKnown);
    ui->m_failNode->setVisible(!isKnown);
    ui->m_failText->setString(getLang("114009"));
    if (!isKnown) return;
    ui->m_playName->setString(user.text("name") + " Lv." + user.text("lv"));
    ui->m_picHeadNode->removeAllChildren();
    ui->m_picHeadNode->addChild(PicCircleSprite::create(user.text("pic"), user.integer("picVer"), user.text("uid")));
}
