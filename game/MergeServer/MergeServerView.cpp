// Where the king applies for a merge of his server: the rules, the partner that he names, and why.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MergeServerView_ui.h"
#include "engine/ScrollView.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/MergeServer/MergeServerNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr std::string_view kPlain = "<c ffffffff>", kMarked = "<c ff0000ff>";

// Ends by opening the plain colour again, so that the text after the marked part is white.
std::string marked(std::string_view text) { return std::string(kMarked) + std::string(text) + std::string(kPlain); }

// A form that follows the manager's state. Opening it asks the server, and each
// kMergeServerChanged runs refreshView, which writes the rules and frees or locks the fields. An
// application takes the same way back: its reply arrives as that message.
class MergeServerView : public PopupBaseView {
public:
    static std::shared_ptr<MergeServerView> create() {
        auto view = std::make_shared<MergeServerView>();
        if (!MergeServerView_ui::create(*view)) return nullptr;
        CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode, {0, 0});
        // Dragging stays off until showRules has measured the text and set the scroll size.
        view->ui->m_infoList->setDragEnabled(false);
        view->ui->m_reasonBox->setTakesEmoji(false);
        MergeServerManager::getData();
        return view;
    }

    void onEnter() override {
        UIComponent::showPopupView(HudMode::Plain);
        CCSafeNotificationCenter::observe(this, kMergeServerChanged, [this] { refreshView(); });
    }

    void onClickRequest() {
        // Read at the click, so the answer fits the latest reply; only NotRequest leads to an
        // application.
        const MergeRequestState state = serverMerge().m_state;
        if (state == MergeRequestState::NotRequest) apply();
        else CCCommonUtilsForLua::flyHint(getLang(state == MergeRequestState::Requesting ? "167060" : "167062"));
    }

    std::shared_ptr<MergeServerView_ui> ui;

private:
    void apply() {
        constexpr std::size_t kLongest = 300;
        const std::string reason = ui->m_reasonBox->getText();
        if (reason.empty()) return CCCommonUtilsForLua::flyHint(getLang("167057"));
        // size() counts bytes, not characters: 300 pass, 301 don't.
        if (reason.size() > kLongest) return CCCommonUtilsForLua::flyHint(getLang("167058"));
        const int server = Value(ui->m_serverBox->getText()).integer();
        // With a limit of 500, the numbers 1 to 500 pass, while 0 and 501 bring the hint. Before
        // the rules have arrived the limit is 0 and no number passes.
        if (server <= 0 || server > serverMerge().m_serverLimit)
            return CCCommonUtilsForLua::flyHint(getLang("167056", serverMerge().m_serverLimit));
        // Nothing changes on the form yet; the fields are locked when the reply brings a state
        // other than NotRequest.
        MergeServerManager::requestMerge(server, reason);
    }

    void refreshView() {
        const MergeRequestState state = serverMerge().m_state;
        const bool isFree = state == MergeRequestState::NotRequest;
        ui->m_requestBtn->setTitle(getLang(isFree                                   ? "115019"
                                           : state == MergeRequestState::Requesting ? "167059"
                                                                                    : "167061"));
        // Only an application that stands overwrites the boxes. While the form is free, a refresh
        // leaves what the king has typed.
        if (!isFree) {
            ui->m_serverBox->setText(std::to_string(serverMerge().m_dstServer));
            ui->m_reasonBox->setText(serverMerge().m_mergeRease);
        }
        ui->m_serverBox->setEnabled(isFree);
        ui->m_reasonBox->setEnabled(isFree);
        showRules();
    }

    /// The form stands below them, and scrolls with them.
    void showRules() {
        constexpr float kWidth = 600, kGap = 20, kTop = 14;
        const std::string limit = marked(std::to_string(serverMerge().m_serverLimit));
        const std::string hours = marked(numberText(serverMerge().m_matchTime));
        const NodePtr text = ZKHyperlinkText::create("<s 28>" + std::string(kPlain) + getLang("167064") + "<n><s 26>" +
                                                         getLang("167052", limit, hours, marked(getLang("167065"))) +
                                                         "<n>" + getLang("167053") + "<n>",
                                                     kWidth);
        // Each refresh writes the rules anew, as the limits may have changed.
        ui->m_textNode->removeAllChildren();
        ui->m_textNode->addChild(text);
        const Size view = ui->m_infoList->getViewSize();
        const float textHeight = text->getContentSize().height;
        // A text of 400 and a form of 300 need 14 + 400 + 20 + 300 = 734. A view of 700 then
        // scrolls by 34, while a view of 900 makes the whole 900, so the content is never shorter
        // than the view.
        const float whole = std::max(view.height, kTop + textHeight + kGap + ui->m_inputNode->getContentSize().height);
        text->setAnchorPoint(0, 1);
        text->setPosition(0, 0);
        // Heights count from the bottom. In the example of 734 the text's top comes to 720, and
        // the form's position to 734 - 14 - 400 - 20 - 300 = 0.
        ui->m_textNode->setPositionY(whole - kTop);
        ui->m_inputNode->setPositionY(whole - kTop - textHeight - kGap - ui->m_inputNode->getContentSize().height);
        ui->m_infoList->setScrollSize({view.width, whole});
        // Shows the top first: 700 - 734 gives an offset of -34.
        ui->m_infoList->setContentOffset({0, view.height - whole});
        ui->m_infoList->setDragEnabled(true);
    }
};

const ScreenRows screens{{"MergeServerView", creates<&MergeServerView::create>, {}, Shown::Full}};

}  // namespace
