// What the popups that show one mail have in common: title and time, a list of sections, the way back and the deletion.
#pragma once

#include <string>

#include "CommonLib/Display.h"
#include "game/Mail/MailCommonBg.h"
#include "host/MailController.h"
#include "host/PopupBaseView.h"

class Label;
class ScrollView;

class MailPopup : public PopupBaseView {
public:
    /// Asks for the mail's content.
    void getData();
    /// Builds the sections from the mail's record.
    virtual void refreshView() = 0;
    virtual void onDeleteClick();
    void onOKDeleteMail();

    void onEnter() override;
    /// Only the way back takes touches; the others are the buttons' and the list's.
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

protected:
    template <class Ui>
    void setFrame(const Ui& ui, const std::string& mailUid) {
        title_ = ui.m_mailTitle;
        subtitle_ = ui.m_titleText;
        time_ = ui.m_timeText;
        wayBack_ = ui.m_returnSpr;
        addWrapSprite(ui.m_bgNode, "Mail_diban.png", ui.nodeccb->getContentSize().height);
        prepareFrame(mailUid, *ui.m_listContainer);
    }
    void setTitles(const std::string& title, const std::string& subtitle);
    /// Lets the layout's header block scroll with the list.
    void addHead(Node& head);
    /// Builds the list now, or asks for the content that it needs.
    void showContent();

    /// Empty once the mail is gone.
    MailInfo getMail() const { return MailController::getMailInfoByMailUid(mailUid_); }
    const std::string& getMailUid() const { return mailUid_; }
    /// A new section at the end of the list. Give it back to `endSection` with its rows.
    std::shared_ptr<MailCommonBg> addSection(const std::string& title, const std::string& leftCaption = {},
                                             const std::string& rightCaption = {});
    void endSection(const MailCommonBg& section) { listHeight_ -= section.getTotalHeight(); }

    /// Anything else that belongs to the list; its place is the caller's.
    void addBlock(const NodePtr& block);

    /// Where the next section's top comes: 0 or negative.
    float listHeight_ = 0;

private:
    void prepareFrame(const std::string& mailUid, Node& area);
    void buildList();
    void layOutList();

    std::string mailUid_;
    Label* title_ = nullptr;
    Label* subtitle_ = nullptr;
    Label* time_ = nullptr;
    Node* wayBack_ = nullptr;
    ScrollView* scroll_ = nullptr;
    Node* list_ = nullptr;
    Node* sections_ = nullptr;
    /// The list shows the mail's whole content.
    bool isComplete_ = false;
};
