// Over which line the game reaches its servers.
#include <cmath>
#include <memory>
#include <string>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "SelectNetView_Lua_ui.h"
#include "engine/Control.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameRestart.h"
#include "host/KeyValueStore.h"
#include "host/NetControllerEx.h"
#include "host/PopupBaseView.h"
#include "host/SceneController.h"
#include "host/YesNoDialog.h"

namespace {

/// The loading scene logs in again.
constexpr Notification kConnectAgain{"net_connect_retry"};
// The store key for the chosen line's id. Empty text under it stands for the automatic choice.
constexpr char kFixedLine[] = "NET_FIXED_LINK";

/// `id` is what the host knows a line by; none is its own choice.
struct Line {
    const char* id;
    const char* name;
};
// The order here is the order on the screen, from the top down.
constexpr Line kLines[] = {{"raw", "直连"}, {"tencent", "腾讯"}, {"lx", "蓝汛"}, {"hk", "香港"}, {"", "自动"}};

/// A line's button.
class SelectNetCell : public Button {
public:
    explicit SelectNetCell(const Line& line) : line_(line) {
        constexpr Size kButton{160, 70};
        // The stored line gets the orange button, the others green ones.
        const bool isChosen = KeyValueStore::text(kFixedLine) == line.id;
        setName(std::string("line_") + (*line.id ? line.id : "auto"));
        setFrameForState(isChosen ? "btn_Orange.png" : "btn_green3.png", ControlState::Normal);
        setTitle(getLang(line.name));
        setTitleSize(26);
        setContentSize(kButton);
    }

    // Only upward or downward movement spoils a tap: 29 points still count, 30 don't. Sideways the
    // finger may drift as long as it ends on the button, which onTap checks.
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override {
        if (isPointInside({x, y})) onClickBtn();
    }

private:
    void onClickBtn() const {
        // The answer may come when this button is gone, so the callback takes the id and not this.
        // The id points to a literal and stays valid.
        const YesNoDialog question =
            YesNoDialog::showForDevice(getLang("确定选择该线路吗？"), [id = line_.id] { resetFixConn(id); });
        question.showCancelButton();
        question.setYesButtonTitle("confirm");
        question.setNoButtonTitle("cancel_btn_label");
    }

    static void resetFixConn(const char* id) {
        // Stored first, so that the reconnect or restart that follows can already find the new
        // choice.
        KeyValueStore::set(kFixedLine, id);
        constexpr int kLoadingScene = 0;
        // In the loading scene a new attempt to connect is enough; from any later scene the game
        // is reset.
        if (SceneController::getCurrentSceneId() <= kLoadingScene)
            CCSafeNotificationCenter::postNotification(kConnectAgain);
        else GameRestart::ResetData();
    }

    // Refers to an entry of kLines, which lives as long as the program. A temporary Line would
    // leave it dangling.
    const Line& line_;
};

// Builds its buttons once, in create; a pick changes the store and reconnects, and never redraws
// them.
class SelectNetView : public PopupBaseView {
public:
    static std::shared_ptr<SelectNetView> create() {
        auto view = std::make_shared<SelectNetView>();
        if (!SelectNetView_Lua_ui::create(*view)) return nullptr;
        addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->ui->m_bgNode->getPositionY());
        constexpr float kApart = 150;
        float y = 0;
        for (const Line& line : kLines) {
            // Lines without a connection are left out, and as y moves only after a button is
            // added, they leave no gap. The automatic choice has no id to test and is always
            // offered.
            if (*line.id && !NetControllerEx::has_conn(line.id)) continue;
            auto cell = std::make_shared<SelectNetCell>(line);
            cell->setPosition(0, y);
            view->ui->m_mainNode->addChild(std::move(cell));
            y -= kApart;
        }
        return view;
    }

    std::shared_ptr<SelectNetView_Lua_ui> ui;
};

const ScreenRows screens{{"SelectNetView", creates<&SelectNetView::create>, {}, Shown::Full}};

}  // namespace
