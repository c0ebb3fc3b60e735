/*
 * Runs a popup for one mail from its frame to its deletion. A subclass first calls setFrame, which
 * ends in prepareFrame, and then showContent, which builds the list at once or requests the
 * content and leaves the building to MSG_MAIL_CONTENT_READ. buildList empties the sections, lets
 * the subclass's refreshView fill them while listHeight_ sinks below zero, and sizes the scroll
 * area from the result.
 */
#include "game/Mail/MailPopup.h"

#include <array>
#include <ctime>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

std::string localTime(double milliseconds) {
    const auto seconds = static_cast<std::time_t>(milliseconds / 1000);
    std::tm parts{};
    if (!localtime_r(&seconds, &parts)) return {};
    std::array<char, 32> text{};
    // strftime answers the number of characters written, which becomes the string's length; it is
    // 0, and the text empty, if they don't fit.
    return {text.data(), std::strftime(text.data(), text.size(), "%Y-%m-%d %H:%M:%S", &parts)};
}

}  // namespace

void MailPopup::prepareFrame(const std::string& mailUid, Node& area) {
    mailUid_ = mailUid;
    MailController::setMailUuid(ref(this), mailUid);
    setTouchEnabled(true);
    time_->setString(localTime(getMail().createTime()));

    auto scroll = ScrollView::create(area.getContentSize());
    scroll->setDirection(Direction::Vertical);
    scroll->setAnchorPoint(0, 0);
    auto list = Node::create();
    auto sections = Node::create();
    scroll_ = scroll.get();
    list_ = list.get();
    sections_ = sections.get();
    // Sections have a node of their own, so that buildList can clear them without losing the head
    // that addHead puts beside them.
    list->addChild(sections);
    scroll->getContainer()->addChild(list);
    area.addChild(scroll);
}

void MailPopup::setTitles(const std::string& title, const std::string& subtitle) {
    title_->setString(title);
    subtitle_->setString(subtitle);
}

void MailPopup::addHead(Node& head) { list_->addChild(head.getParent()->takeChild(&head)); }

void MailPopup::showContent() {
    if (getMail().isReadContent()) buildList();
    else getData();
}

void MailPopup::getData() {
    if (const MailInfo mail = getMail()) MailController::readMailFromServer(mail);
}

void MailPopup::buildList() {
    const MailInfo mail = getMail();
    if (!mail) return;
    // If the message was about another mail, this stays false and the next message builds again.
    isComplete_ = mail.isReadContent();
    sections_->removeAllChildren();
    // refreshView counts down from here; without the reset a second build would start below the
    // end of the first.
    listHeight_ = 0;
    refreshView();
    layOutList();
}

void MailPopup::layOutList() {
    const Size view = scroll_->getViewSize();
    // Sections of 300 and 500 leave listHeight_ at -800: the list rises by 800 and the scroll size
    // is 800 high. In a view of 600 the offset is 600 - 800 = -200, which shows the top.
    list_->setPositionY(-listHeight_);
    scroll_->setScrollSize({view.width, -listHeight_});
    scroll_->setContentOffset({0, view.height + listHeight_});
}

std::shared_ptr<MailCommonBg> MailPopup::addSection(const std::string& title, const std::string& leftCaption,
                                                    const std::string& rightCaption) {
    auto section = MailCommonBg::create(title, leftCaption, rightCaption);
    if (!section) return nullptr;
    // listHeight_ moves only in endSection, so a section that isn't ended gets the next one on top
    // of it.
    section->setPosition(0, listHeight_);
    addBlock(section);
    return section;
}

void MailPopup::addBlock(const NodePtr& block) { sections_->addChild(block); }

void MailPopup::onEnter() {
    // The message names no mail: content that is shown already stays as it is.
    CCSafeNotificationCenter::observe(this, MSG_MAIL_CONTENT_READ, [this] {
        if (!isComplete_) buildList();
    });
    UIComponent::showPopupView(HudMode::Plain);
    UIComponent::hideReturnBtn();
}

bool MailPopup::onTouchBegan(float x, float y) { return isTouchInside(wayBack_, x, y); }

void MailPopup::onTouchEnded(float x, float y) {
    if (isTouchInside(wayBack_, x, y)) PopupViewController::goBackPopupView();
}

void MailPopup::onDeleteClick() {
    YesNoDialog::showYesDialog(getLang("105570"), tied(this, [this] { onOKDeleteMail(); }));
}

void MailPopup::onOKDeleteMail() {
    // Looked up again because the mail may have gone while the dialog was open; the popup then
    // stays.
    const MailInfo mail = getMail();
    if (!mail) return;
    MailController::removeMail(mail);
    PopupViewController::goBackPopupView();
}
