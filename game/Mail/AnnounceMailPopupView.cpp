// An announcement: its rewards, its text with links, and a button that updates the game or claims the rewards.
#include <algorithm>
#include <array>
#include <vector>

#include "AnnounceMailPopupView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/Mail/MailNotifications.h"
#include "game/Mail/MailPopup.h"
#include "game/Mail/MailRewardInfoCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "host/GameController.h"
#include "host/GameVersion.h"
#include "host/RewardController.h"
#include "host/SoundController.h"
#include "host/ZKHyperlinkText.h"

// initView() builds the layout and the titles. refreshView() adds the rewards, places m_moveNode
// and calls refreshContent(), which decides the button and then lays the text. The clicks act on
// what that last pass left in m_versionNum.
class AnnounceMailPopupView : public MailPopup {
public:
    static std::shared_ptr<AnnounceMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;
    void refreshContent();
    void onUpdateBtnClick();
    void onDeleteClick() override;
    void onLinkClicked(const std::string& address);

    std::shared_ptr<AnnounceMailPopupView_ui> ui;

private:
    /// What the button does.
    enum class Action : std::uint8_t { None, Update, Claim };

    void addRewards(const MailInfo& mail);
    void showButton(const MailInfo& mail, bool isNewer);
    void showText(const MailInfo& mail);

    // Holds an action, not a number. showButton() sets it, onUpdateBtnClick() carries it out, and
    // onDeleteClick() lets Update pass without a claim.
    Action m_versionNum = Action::None;
    // The rich text now on screen, removed before the next one is made; null when its creation
    // failed.
    NodePtr text_;
    /// The layout's label, once the text has replaced it: the next text takes the same place.
    NodePtr place_;
};

namespace {

const ScreenRows screens{
    {"AnnounceMailPopupView", creates<&AnnounceMailPopupView::create>, {"mail_announcement"}, Shown::Full},
};

/// Versions in the order of their age; a part that is missing counts as 0.
std::array<double, 3> versionValue(std::string_view version) {
    // The parts become numbers, so "1.10" gives {1, 10, 0} and ranks above "1.9" with {1, 9, 0},
    // which a comparison of the strings would reverse. Parts after the third are ignored.
    const std::vector<std::string> parts = CCCommonUtilsForLua::splitString(version, ".");
    std::array<double, 3> value{};
    for (std::size_t i = 0; i < std::min(parts.size(), value.size()); ++i) value[i] = tonumber(parts[i]);
    return value;
}

/// Turns the text's anchors into the host's links.
std::string withLinks(std::string_view text) {
    // An anchor with the address u and the words w becomes an h tag that holds w@u in the link
    // colour, followed by a switch back to the text colour. Only anchors that begin exactly like
    // kOpen are recognised; others stay as they are.
    constexpr std::string_view kOpen = "<a href=\"", kMiddle = "\">", kClose = "</a>";
    std::string result;
    while (true) {
        // A failed search hands npos on to the next, so the one test of close covers all three.
        // What remains, an unfinished anchor included, is then appended unchanged.
        const std::size_t open = text.find(kOpen);
        const std::size_t middle = open == text.npos ? open : text.find(kMiddle, open + kOpen.size());
        const std::size_t close = middle == text.npos ? middle : text.find(kClose, middle + kMiddle.size());
        if (close == text.npos) return result.append(text);
        const std::size_t address = open + kOpen.size();
        const std::size_t words = middle + kMiddle.size();
        result.append(text.substr(0, open)).append("<c 0000ffff><h ").append(text.substr(words, close - words));
        result.append("@").append(text.substr(address, middle - address)).append("><c 380800ff>");
        // Cuts off what has been handled, so the next round searches only the rest and its
        // positions count from there.
        text.remove_prefix(close + kClose.size());
    }
}

/// The main city is still too small for the rewards.
bool isTooSmall(const MailInfo& mail) {
    // A level of 0 means no limit. An equal level is still too small: with mbLevel 10 the city
    // must have reached 11.
    return mail.mbLevel() > 0 && mail.mbLevel() >= FunBuildController::getMainCityLv();
}

}  // namespace

std::shared_ptr<AnnounceMailPopupView> AnnounceMailPopupView::create(const std::string& mailUid) {
    auto view = std::make_shared<AnnounceMailPopupView>();
    return view->initView(mailUid) ? view : nullptr;
}

bool AnnounceMailPopupView::initView(const std::string& mailUid) {
    const MailInfo mail = MailController::getMailInfoByMailUid(mailUid);
    // The layout has to exist before the lines below, which dereference ui. On a failure here
    // create() returns null.
    if (!mail || !AnnounceMailPopupView_ui::create(*this, ViewType::OwnTitle)) return false;
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_GOODS);
    setFrame(*ui, mailUid);
    const std::string version = mail.version();
    // The version may have two parts around a bar: with "1.2.0|1.2" the title shows "1.2", while
    // refreshContent() compares "1.2.0". Without a bar both use the whole string.
    const std::size_t bar = version.find('|');
    setTitles(getLang("102996"), getLang("114107", bar == version.npos ? version : version.substr(bar + 1)));
    addHead(*ui->m_moveNode);
    showContent();
    return true;
}

void AnnounceMailPopupView::refreshView() {
    const MailInfo mail = getMail();
    if (!mail) return;
    if (!mail.rewardId().empty()) addRewards(mail);
    // listHeight_ is read after addRewards(), so a change that the reward section makes to it
    // counts for the place of the text.
    ui->m_moveNode->setPosition(ui->m_listContainer->getContentSize().width / 2, listHeight_);
    refreshContent();
}

void AnnounceMailPopupView::addRewards(const MailInfo& mail) {
    const auto section = addSection(getLang("114109"));
    if (!section) return;
    // Entries are split by "|" and their fields by ",": a type name, an item id and a number. An
    // entry without exactly three fields still gets a row, with zeros.
    for (const std::string& entry : CCCommonUtilsForLua::splitString(mail.rewardId(), "|")) {
        const std::vector<std::string> fields = CCCommonUtilsForLua::splitString(entry, ",");
        Dictionary reward{{"type", 0}, {"itemId", 0}, {"num", 0}};
        if (fields.size() == 3) {
            reward.set("type", RewardController::getTypeByName(fields[0]));
            reward.set("itemId", tonumber(fields[1]));
            reward.set("num", tonumber(fields[2]));
        }
        // Taken or not is a state of the whole mail, so each row gets the same status.
        reward.set("status", mail.isRewardTaken() ? 1 : 0);
        section->append(MailRewardInfoCell::create(reward));
    }
    section->showBg();
    endSection(*section);
}

void AnnounceMailPopupView::refreshContent() {
    const MailInfo mail = getMail();
    if (!mail) return;
    // showButton() sets an action in two cases only; without this reset a Claim from an earlier
    // pass would outlive the claimed rewards.
    m_versionNum = Action::None;
    const std::string version = mail.version();
    const auto own = versionValue(GameVersion::getVersionName());
    const auto asked = versionValue(std::string_view(version).substr(0, version.find('|')));
    // Arrays compare from the left: {1, 10, 0} is above {1, 9, 5} because 10 exceeds 9 in the
    // second place. Equal versions are not newer, so the rewards get their turn.
    showButton(mail, asked > own);
    showText(mail);
}

void AnnounceMailPopupView::showButton(const MailInfo& mail, bool isNewer) {
    bool isShown = false;
    // An update goes before a claim. The action stays Update even when no address is known and the
    // button is hidden, which still lets onDeleteClick() through. An address of the literal text
    // "null" counts as none.
    if (isNewer) {
        m_versionNum = Action::Update;
        const std::string address = GameVersion::downloadUrl();
        isShown = !address.empty() && address != "null";
        CCCommonUtilsForLua::setButtonTitle(ui->m_updateBtn, getLang("102999"));
    } else if (!mail.isRewardTaken() && !mail.rewardId().empty()) {
        m_versionNum = Action::Claim;
        isShown = true;
        CCCommonUtilsForLua::setButtonTitle(ui->m_updateBtn, getLang("105572"));
    }
    ui->m_updateBtn->setVisible(isShown);
}

/// The rich text takes the place of the layout's label.
void AnnounceMailPopupView::showText(const MailInfo& mail) {
    std::string text = mail.contents();
    if (isTooSmall(mail)) text = getLang("105784", mail.mbLevel()) + "\r\n \r\n" + text;
    // Both pairs are two characters long, so the text keeps its length and can be changed in
    // place: "a\r\nb" becomes "a\n b". The search may resume at the same position, as the pair
    // there no longer matches.
    for (std::size_t at = text.find("\r\n"); at != text.npos; at = text.find("\r\n", at)) {
        text[at] = '\n';
        text[at + 1] = ' ';
    }
    // The layout's label still gives width and position after it has left the tree, so a later
    // text is laid out like the first.
    const Label& place = *ui->m_updateContent;
    if (text_) text_->removeFromParent();
    text_ = ZKHyperlinkText::create("<s 22><c 380800ff>" + withLinks(text) + "\n", place.getDimensions().width);
    if (!text_) return;
    ZKHyperlinkText::SetHyperlinkTextClickLuaCallback(
        text_, tied(this, [this](const std::string& address) { onLinkClicked(address); }));
    text_->setName("m_updateContent");
    // Anchored at its top left corner, the text grows downwards from the label's position.
    text_->setAnchorPoint(0, 1);
    text_->setPosition(place.getPosition());
    ui->m_moveNode->addChild(text_);
    // Done once only: after that the label has no parent to be taken from. It is taken out only
    // when a rich text exists, so a failed first creation leaves it in place.
    if (!place_) place_ = ui->m_updateContent->getParent()->takeChild(ui->m_updateContent);
    // The y position is subtracted from the height, so a text 300 high at y -20 lowers listHeight_
    // by 320: its own height and the gap above it.
    listHeight_ -= text_->getContentSize().height - text_->getPositionY();
}

void AnnounceMailPopupView::onLinkClicked(const std::string& address) {
    GameController::goTurntoUrl(GameController::encodeUrl(address));
}

void AnnounceMailPopupView::onUpdateBtnClick() {
    const MailInfo mail = getMail();
    if (!mail || MailController::getPlayingInAnim()) return;
    if (m_versionNum == Action::Update) GameVersion::updateVersion();
    // An update ends here too, so only a claim reaches the check of the city and the request.
    if (m_versionNum != Action::Claim) return;
    if (isTooSmall(mail)) {
        CCCommonUtilsForLua::flyText(getLang("105784", mail.mbLevel()));
        return;
    }
    // Hidden before the request, so the button cannot be pressed for a second claim. The
    // notification goes last, when the mail is already marked as taken.
    ui->m_updateBtn->setVisible(false);
    SoundController::playEffects("ui_reward");
    MailController::mailGetReward(mail);
    mail.setRewardTaken();
    CCSafeNotificationCenter::postNotification(kMailRewardClaimed);
}

// Refuses to delete while rewards are unclaimed, also when the city is too small to claim them. A
// mail that asks for an update is exempt, because its button offers no claim.
void AnnounceMailPopupView::onDeleteClick() {
    const MailInfo mail = getMail();
    if (!mail || MailController::getPlayingInAnim()) return;
    // Rewards are known before the content, from which the button follows.
    if (m_versionNum != Action::Update && !mail.isRewardTaken() && !mail.rewardId().empty()) {
        CCCommonUtilsForLua::flyHint(getLang("105512"));
        return;
    }
    MailPopup::onDeleteClick();
}
