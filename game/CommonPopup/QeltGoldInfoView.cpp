// The kinds of gold in the edition of an operator who keeps them apart.
#include <memory>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "QeltGoldInfoView_ui.h"
#include "engine/Label.h"
#include "game/utility/Particles.h"
#include "host/PopupBaseView.h"

namespace {

// Shows only what the caller's dictionary holds. The amounts are written once, in create(), and
// don't follow later changes of the player's gold.
class QeltGoldInfoView : public PopupBaseView {
public:
    static std::shared_ptr<QeltGoldInfoView> create(const Dictionary& dict) {
        auto view = std::make_shared<QeltGoldInfoView>();
        if (!QeltGoldInfoView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("9401232"));
        view->updateView(dict);
        return view;
    }

    std::shared_ptr<QeltGoldInfoView_ui> ui;

private:
    void updateView(const Dictionary& dict) const {
        // Fills one row: `text` is the language id of its name, `key` the entry of the dictionary
        // with its amount.
        const auto show = [&](Label* name, Label* amount, const char* text, const char* key) {
            name->setString(getLang(text));
            amount->setString(CC_CMDITOA(dict.number(key)));
        };
        ui->m_descText->setString(getLang("9440379"));
        show(ui->m_freeGoldName, ui->m_freeGoldAmount, "9401334", "freeGold");
        show(ui->m_paidSpecialGoldName, ui->m_paidSpecialGoldAmount, "9440377", "paidSpecialGold");
        show(ui->m_paidGoldName, ui->m_paidGoldAmount, "9440378", "paidGold");
        // This one flag decides about the second group of three rows, both whether they are seen
        // and whether they are filled.
        const bool isBound = dict.boolean("isQeltBinded");
        // Set in both cases, so the rows don't depend on how the layout was saved. When hidden,
        // their labels keep the layout's texts, which nobody sees.
        for (Node* row : {ui->m_qeltFreeGoldNode, ui->m_qeltPaidSpecialGoldNode, ui->m_qeltPaidGoldNode})
            row->setVisible(isBound);
        if (isBound) {
            show(ui->m_qeltFreeGoldName, ui->m_qeltFreeGoldAmount, "9401234", "qeltFreeGold");
            show(ui->m_qeltPaidSpecialGoldName, ui->m_qeltPaidSpecialGoldAmount, "9440433", "qeltPaidSpecialGold");
            show(ui->m_qeltPaidGoldName, ui->m_qeltPaidGoldAmount, "9440434", "qeltPaidGold");
        }
        constexpr int kFlames = 4;
        // Both places get the same set of flames.
        for (Node* place : {ui->m_fireNode1, ui->m_fireNode2}) {
            addParticles(*place, "UiFire_", kFlames, 1);
        }
    }
};

// The first three kinds in this sample add up to its "gold": 8000 + 3000 + 1500 = 12500. The view
// doesn't read that total. "qeltPaidGold" is left out although the flag is set, so its row is
// shown with whatever number() gives for an absent key.
const ScreenRows screens{{"QeltGoldInfoView",
                          creates<&QeltGoldInfoView::create>,
                          {Dictionary{{"gold", 12500},
                                      {"freeGold", 8000},
                                      {"paidSpecialGold", 3000},
                                      {"paidGold", 1500},
                                      {"qeltFreeGold", 200},
                                      {"qeltPaidSpecialGold", 1234567},
                                      {"isQeltBinded", true}}},
                          Shown::Full}};

}  // namespace
