// Which of his game accounts the player wants to play: asked during the login, and by the account service when he changes.
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SelectAccountCell_ui.h"
#include "SelectAccountView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/utility/FitPanel.h"
#include "host/AsksBeforeBack.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonAccounts.h"
#include "host/FaqHelper.h"
#include "host/LogController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

class SelectAccountCell : public TableViewCell {
public:
    struct Row {
        /// Empty for an account that is still to be created.
        std::string name;
        std::string level;
        std::function<void()> choose;
    };

    void refreshCell(const Row& row) {
        choose_ = row.choose;
        ui->m_name->setString(row.name.empty() ? getLang("新建帐号") : row.name);
        ui->m_levelText->setString(row.level);
    }
    void onBtnClick() const { choose_(); }

    std::shared_ptr<SelectAccountCell_ui> ui;

private:
    std::function<void()> choose_;
};

/// During the login: the game goes on with the account that is picked, and not without one.
class SelectAccountView : public PopupBaseView, public AsksBeforeBack {
public:
    static std::shared_ptr<SelectAccountView> create(const Dictionary& accounts) {
        const auto view = std::make_shared<SelectAccountView>();
        if (!view->build(accounts)) return nullptr;
        view->ui->m_closeBtn->setVisible(false);
        return view;
    }

    /// Without any account there is nothing to choose.
    bool takesBack() override { return hasAccounts_; }
    void onTipBtnClick() { FaqHelper::showLoading("selectaccount"); }

    std::shared_ptr<SelectAccountView_ui> ui;

protected:
    /// `accounts` tells their "count", and "name0", "level0" and "gameid0" of the first one.
    bool build(const Dictionary& accounts);

private:
    bool hasAccounts_ = false;

    virtual void pick(const std::string& gameId) {
        LogController::beginConnect(gameId);
        PopupViewController::removeAllPopupView();
    }
};

/// In the running game: the account service hears of each pick.
class VantorSelectAccountView : public SelectAccountView {
public:
    static std::shared_ptr<VantorSelectAccountView> create(const Dictionary& accounts) {
        const auto view = std::make_shared<VantorSelectAccountView>();
        return view->build(accounts) ? view : nullptr;
    }

    /// The player may leave it without a pick.
    bool takesBack() override { return false; }

private:
    void pick(const std::string& gameId) override {
        CCSafeNotificationCenter::postNotification(MSG_SELECT_VANTOR_ACCOUNT, gameId);
    }
};

namespace {

const Dictionary kSample{
    {"count", 3},    {"name0", "Hearthkeeper"}, {"level0", "24"}, {"gameid0", "700000001"}, {"name1", "Second"},
    {"level1", "6"}, {"gameid1", "700000002"},  {"name2", ""},    {"level2", "1"},          {"gameid2", "700000004"}};

const ScreenRows screens{
    {"SelectAccountView", creates<&SelectAccountView::create>, {kSample}},
    {"VantorSelectAccountView", creates<&VantorSelectAccountView::create>, {kSample}},
};

}  // namespace

bool SelectAccountView::build(const Dictionary& accounts) {
    if (!SelectAccountView_ui::create(*this)) return false;
    ui->m_name->setString(getLang("角色名"));
    ui->m_levelText->setString(getLang("等级"));

    std::vector<SelectAccountCell::Row> rows;
    const auto has = [&](const std::string& number) {
        return accounts.has("name" + number) || accounts.has("gameid" + number) || accounts.has("level" + number);
    };
    // Nobody has more: a wrong count must not hold the game up.
    constexpr int kMost = 100;
    const int count = std::min(accounts.integer("count"), kMost);
    for (int i = 0; i < count; ++i) {
        const std::string number = std::to_string(i);
        if (!has(number)) continue;
        const auto pickIt = tied(this, [this, id = accounts.text("gameid" + number)] { pick(id); });
        rows.push_back({accounts.text("name" + number), accounts.text("level" + number),
                        [pickIt] { YesNoDialog::show(getLang("确定选择这个帐号进入吗"), pickIt).showCancelButton(); }});
    }
    hasAccounts_ = !rows.empty();
    ui->setTableViewDataSource<SelectAccountCell>(ui->m_infoList, std::move(rows));
    fitPanel(*ui->m_ground->getParent(), *ui->m_infoList);
    return true;
}
