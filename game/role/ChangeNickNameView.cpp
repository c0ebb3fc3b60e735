// Gives the player another name, for the rename item or for gold. The server checks each name while he types it.
#include <algorithm>
#include <memory>
#include <string>

#include "ChangeNickNameView_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/command/CheckNickNameCmd.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/NameField.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/InputFieldMultiLine.h"
#include "host/Notifications.h"
#include "host/PlayerName.h"
#include "host/ToolController.h"

class ChangeNickNameView : public PanelPopup {
public:
    /// `isInGuide`: the tutorial waits for a name.
    static std::shared_ptr<ChangeNickNameView> create(const std::string& goodsUuid, bool isInGuide);

    Node* getGuideNode(std::string_view key) override;
    void onOkBtnClick();
    void onEnter() override;
    void onExit() override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<ChangeNickNameView_ui> ui;

private:
    void showCost();
    void checkName();
    void checkSuccess(const Dictionary& reply);
    void evaluate();
    void askForGold(const std::string& name);
    void rename(const std::string& name, const char* paidWith);
    const std::string& name() const { return field_->getText(); }

    bool isInGuide_ = false;
    std::string guideKey_, lastName_;
    /// What the server said last, in bytes of a name.
    std::size_t longest_ = 16;
    bool isTaken_ = false;
    InputFieldMultiLine* field_ = nullptr;
};

namespace {

constexpr int kRenameItem = 200021;
/// What the dialog says when there is nothing else to say.
constexpr char kUsual[] = "106057";
constexpr char kGuideKey[] = "ChangName_1";
constexpr Notification kGuideLeft{"guide_changename_showpos"};

int price() { return CCCommonUtilsForLua::getGoldBuyItem(std::to_string(kRenameItem)); }
int held() { return ToolController::getToolInfoByIdForLua(kRenameItem).getCNT(); }

const ScreenRows screens{{"ChangeNickNameView", creates<&ChangeNickNameView::create>}};

}  // namespace

std::shared_ptr<ChangeNickNameView> ChangeNickNameView::create(const std::string&, bool isInGuide) {
    auto view = std::make_shared<ChangeNickNameView>();
    if (!ChangeNickNameView_ui::create(*view)) return nullptr;
    view->isInGuide_ = isInGuide;
    // A touch that ends outside closes the dialog, also when it began on the field.
    view->watchOutside(view->ui->m_bg, Closes::ReleasedOutside);
    view->ui->m_okBtn->setEnabled(false);
    view->ui->m_nameOkNode->setVisible(false);
    showNameMessage(*view->ui->m_msgLabel, kUsual);
    view->showCost();
    view->field_ = addNameField(*view->ui->m_nameNode, "105214", sized(30, 80));
    return view;
}

void ChangeNickNameView::showCost() {
    const bool hasItem = held() > 0;
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, hasItem ? getLang("105221") : std::string());
    for (Node* cost : std::initializer_list<Node*>{ui->m_btnText, ui->m_goldNum, ui->m_goldIcon})
        cost->setVisible(!hasItem);
    ui->m_btnText->setString(getLang("101263"));
    ui->m_goldNum->setString(price());
}

void ChangeNickNameView::onEnter() {
    CCSafeNotificationCenter::observe(this, InputFieldMultiLine::kClosed, [this] { evaluate(); });
    CCSafeNotificationCenter::observe(this, kNameAnswered, [this] { ui->m_okBtn->setEnabled(true); });
    scheduleInScene([this](float) { checkName(); });
    checkName();
}

void ChangeNickNameView::onExit() {
    if (isInGuide_) CCSafeNotificationCenter::postNotification(kGuideLeft);
}

void ChangeNickNameView::checkName() {
    if (name().size() == kLongestName) showNameMessage(*ui->m_msgLabel, "106058");
    if (name() == lastName_) return;
    if (!luaCorrectUtfBytesName(name())) {
        field_->setText("");
        showNameMessage(*ui->m_msgLabel, kUsual);
        return;
    }
    lastName_ = name();
    const auto check =
        std::make_shared<CheckNickNameCmd>(lastName_, [this](const Dictionary& reply) { checkSuccess(reply); });
    check->tieTo(this);
    check->send();
}

/// The answer may be about an earlier text than the present one, whose own answer comes last and corrects it.
void ChangeNickNameView::checkSuccess(const Dictionary& reply) {
    constexpr int kTaken = -1;
    const int room = std::max(0, static_cast<int>(kLongestName) - reply.integer("length"));
    longest_ = static_cast<std::size_t>(room) + name().size();
    isTaken_ = reply.integer("exist") == kTaken;
    evaluate();
}

void ChangeNickNameView::evaluate() {
    const std::string& now = name();
    const char* refusal = now.starts_with("(")         ? "113995"
                          : now.size() < kShortestName ? "105223"
                          : now.size() > longest_      ? "113988"
                          : isTaken_                   ? "105251"
                                                       : nullptr;
    ui->m_okBtn->setEnabled(!refusal);
    showNameVerdict(*ui->m_nameOkNode, *ui->m_msgLabel, now, refusal, kUsual);
}

void ChangeNickNameView::onOkBtnClick() {
    const std::string chosen = name();
    if (chosen.find('\\') != chosen.npos) return CCCommonUtilsForLua::flyText(getLang("102556"));
    // Before the button goes off: the name is judged once more with it.
    field_->closeIME();
    isInGuide_ = isInGuide_ && chosen.size() < kShortestName;
    if (chosen.size() < kShortestName) CCCommonUtilsForLua::flyText(getLang("105223"));
    else if (held() > 0) rename(chosen, "item");
    else askForGold(chosen);
}

void ChangeNickNameView::askForGold(const std::string& chosen) {
    askToPay(this, {.text = [] { return getLang("105219", price()); },
                    .price = price,
                    .pay = [this, chosen](int) { rename(chosen, "gold"); },
                    .needsGold = true});
}

void ChangeNickNameView::rename(const std::string& chosen, const char* paidWith) {
    if (!ToolController::useItemChnageName(kRenameItem, chosen)) return;
    ui->m_okBtn->setEnabled(false);
    sendAdjustStatistic("ModifyUserNickName", Dictionary{{"type", paidWith}, {"name", chosen}});
}

Node* ChangeNickNameView::getGuideNode(std::string_view key) {
    if (key != kGuideKey) return nullptr;
    guideKey_ = key;
    field_->setTouchEnabled(false);
    return ui->m_bg;
}

void ChangeNickNameView::onTouchEnded(float x, float y) {
    if (guideKey_.empty() || !isTouchInside(ui->m_bg, x, y)) return;
    guideKey_.clear();
    field_->setTouchEnabled(true);
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, kGuideKey);
}
