// Offers to bind the account to a phone number and to an e-mail address, and shows what is bound.
#include "AssociationViewEntry_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/association/AssociationManager.h"
#include "game/association/AssociationView.h"
#include "game/utility/Particles.h"
#include "host/PopupBaseView.h"

namespace {

// Number and address each have two buttons in the layout, of which at most one is visible. Both
// lead to the same binding screen, which itself decides between input and showing what is bound.
class AssociationEntryView : public PopupBaseView {
public:
    static std::shared_ptr<AssociationEntryView> create() {
        auto view = std::make_shared<AssociationEntryView>();
        if (!AssociationViewEntry_ui::create(*view)) return nullptr;
        for (Node* fire : {view->ui->m_fireNode1, view->ui->m_fireNode2}) addParticles(*fire, "UiFire_", 4, 1);
        return view;
    }

    void onEnter() override { updateView(); }

    void updateView() {
        show(BoundTo::Phone, "114040", ui->m_phoneLabel, ui->m_phoneBtn, ui->m_phoneBindBtn);
        show(BoundTo::Email, "114041", ui->m_emailLabel, ui->m_emailBtn, ui->m_emailBindBtn);
    }

    void onPhoneBtnClick() { openBinding(BoundTo::Phone); }
    void onPhoneBindBtnClick() { openBinding(BoundTo::Phone); }
    void onEmailBtnClick() { openBinding(BoundTo::Email); }
    void onEmailBindBtnClick() { openBinding(BoundTo::Email); }

    std::shared_ptr<AssociationViewEntry_ui> ui;

private:
    // A kind that isn't offered loses both buttons, and its label keeps the text of the layout.
    // Otherwise m_phoneBtn or m_emailBtn shows while nothing is bound, and the matching BindBtn
    // once something is.
    static void show(BoundTo kind, std::string_view name, Label* label, Button* bind, Button* bound) {
        const bool isOpen = AssociationManager::isOpen(kind);
        const bool isBound = !AssociationManager::bound(kind).empty();
        bind->setVisible(isOpen && !isBound);
        bound->setVisible(isOpen && isBound);
        if (isOpen) label->setString(getLang(isBound ? "114061" : name));
    }

    void openBinding(BoundTo kind) {
        // The binding screen runs this when it leaves, so a fresh binding swaps label and button
        // here without the entry screen being opened again.
        openAssociationView(kind, tied(this, [this] { updateView(); }));
    }
};

const ScreenRows screens{{"AssociationEntryView", creates<&AssociationEntryView::create>, {}, Shown::Full}};

}  // namespace
