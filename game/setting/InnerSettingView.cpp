// The player's settings: what he hears, sees and shows to others.
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "InnerSettingCell_ui.h"
#include "InnerSettingView_ui.h"
#include "engine/Control.h"
#include "engine/FrameStats.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/command/InnerSettingCmd.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/HostSettings.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"
#include "host/TipsView.h"
#include "host/YesNoDialog.h"

namespace {

/// The rows' kinds, numbered as the host knows them.
enum InnerSettingType : int {
    // The numbers follow from the order, beginning with 0, so a new kind inserted in between would
    // shift all those after it.
    ISetting_Sound,
    ISetting_TaskTips,
    ISetting_Equip,
    ISetting_Download,
    ISetting_DaltonStyle,
    ISetting_ScrollEquip,
    ISetting_CastleSkin,
    ISetting_DBFileClean,
    ISetting_AllianceDaily,
    ISetting_HideMedal,
    ISetting_CastleClickPriority,
    // No upper bound: it stands at 11, and the kinds after it run from 12 to 21.
    ISetting_Max,
    ISetting_PrincessTalk,
    ISetting_DailyActiveBoxTip,
    ISetting_SVIP_RECEIVE,
    ISetting_MarchPos,
    ISetting_3GDown,
    ISetting_AdvancedDisplay,
    ISetting_OfficerPicSmall,
    ISetting_ChatCountryBanner,
    ISetting_CityName,
    ISetting_Pack,
};

constexpr char kEffectsKey[] = "isEffectOn", kMusicKey[] = "isBGMusicOn", kDownloadKey[] = "isAutoDownloadOn",
               kAdvancedKey[] = "ISetting_AdvancedDisplay", kStatsKey[] = "DISPLAYSTATS";

PlayerInfo player() { return GlobalData::playerInfo(); }
/// Whether a setting is on that the host keeps with the player's data.
bool isSet(std::string_view field) {
    // The field may come as a number or as a boolean. Only 1 and true count as on; a 2, a text or
    // a missing value is off.
    const Value state = player().get(field);
    return state.isNumber() ? state.number() == 1 : state == Value(true);
}
void say(const char* text) { LuaController::flyHint(getLang(text)); }

// Describes a row by data, so that InnerCell needs no code for most kinds. A key takes precedence
// over isOn when the state is read, and onSwitchClick writes it by itself. The rows for the sound
// and for the cleaning have neither, since they have their own handlers.
struct Setting {
    InnerSettingType kind;
    const char* title;
    const char* about;
    /// Set where not every player has the setting.
    bool (*isOffered)() = nullptr;
    /// Under which this device keeps it; on at first.
    const char* key = nullptr;
    /// How it stands, where somebody else keeps it.
    bool (*isOn)() = nullptr;
    /// What follows, or who is told. False when it can't be switched now.
    bool (*turn)(bool isOn) = nullptr;
};

/// What the server keeps.
template <class Command>
bool tellServer(bool isOn, const char* hint = nullptr) {
    // Returns true without waiting for an answer, so the row shows the new state before the server
    // has confirmed it.
    std::make_shared<Command>(isOn ? 1 : 0)->send();
    if (hint) say(hint);
    return true;
}

// Needs both a VIP time that hasn't run out and an SVIP level of at least 1.
bool isSvipActive() { return player().vipEndTime() > getWorldTime() && player().SVIPLevel() > 0; }

// Both ends of the range belong to it: 216000 and 216008 are officers, 216009 isn't.
bool isOfficer() {
    constexpr double kKing = 216000, kLast = 216008;
    const double office = tonumber(player().officer());
    return office >= kKing && office <= kLast;
}

// The level picks the row of the configuration: level 3 reads 7009 + 3 = 7012, and level 0 reads
// 7009 itself.
bool receivesBySvip() {
    constexpr int kFirstRow = 7009;
    return fieldOf(kFirstRow + player().SVIPLevel(), "automatic") == "1";
}

// The order here is the order on the screen, whatever the numbers of the kinds. The cells keep
// pointers to these entries, so the table has to live as long as they do. ISetting_HideMedal reads
// "shouldShowMedal", so on means that the medal is shown.
const Setting kSettings[] = {
    {ISetting_Sound, "101341", ""},
    {ISetting_TaskTips, "101344", "101342", nullptr, "TASK_TIPS_ON", nullptr,
     [](bool isOn) {
         // Only tells the player; the state itself is stored by onSwitchClick under the entry's
         // key.
         say(isOn ? "101399" : "101347");
         return true;
     }},
    {ISetting_Equip, "113800", "113801", nullptr, nullptr, [] { return isSet("showEquip"); },
     [](bool isOn) { return tellServer<SetUserEquipShowCommand>(isOn); }},
    {ISetting_DaltonStyle, "113852", "113853", nullptr, nullptr, [] { return isSet("isDaltonOn"); },
     [](bool isOn) { return tellServer<daltoncmd>(isOn, isOn ? "113854" : "113855"); }},
    {ISetting_HideMedal, "150339", "150340", nullptr, nullptr, [] { return isSet("shouldShowMedal"); },
     [](bool isOn) { return tellServer<medelshowcmd>(isOn); }},
    {ISetting_ScrollEquip, "111669", "111670", nullptr, nullptr, [] { return isSet("scrollEquip"); },
     [](bool isOn) {
         hostSettings::setScrollEquipSwitch(isOn);
         return true;
     }},
    {ISetting_CastleSkin, "101461", "101462", nullptr, nullptr, hostSettings::getCastleSkinSwitch,
     [](bool isOn) {
         hostSettings::setCastleSkinSwitch(isOn);
         return true;
     }},
    {ISetting_CastleClickPriority, "113870", "113871", nullptr, "ISetting_CastleClickPriority", nullptr,
     [](bool isOn) {
         say(isOn ? "113873" : "113872");
         return true;
     }},
    {ISetting_Download, "自动下载设置", "是否关闭游戏安装包自动下载", [] { return GlobalData::analyticID() == "cn1"; },
     nullptr, [] { return KeyValueStore::text(kDownloadKey, "1") == "1"; },
     [](bool isOn) {
         // Stored here and not through the entry's key, because this setting is kept as the text
         // "1" or "0" while onSwitchClick writes a boolean.
         KeyValueStore::set(kDownloadKey, isOn ? "1" : "0");
         say(isOn ? "您已经成功开启了自动下载" : "您已经成功关闭了自动下载");
         return true;
     }},
    {ISetting_DBFileClean, "132126", "132128"},
    {ISetting_AllianceDaily, "134056", "134057", hostSettings::isChatShareOpen, "ALLIANCE_DAILY_CHAT_ON"},
    {ISetting_PrincessTalk, "106214", "106215",
     [] { return CCCommonUtilsForLua::isTestPlatformAndServer("Npc_princess"); }, "ISetting_PrincessTalk"},
    {ISetting_DailyActiveBoxTip, "106211", "106212",
     [] { return CCCommonUtilsForLua::isTestPlatformAndServer("DailyBoxTip"); }, "ISetting_DailyActiveBoxTip"},
    {ISetting_SVIP_RECEIVE, "137617", "137618", receivesBySvip, nullptr,
     [] { return isSvipActive() && hostSettings::svipReceiveRes(); },
     [](bool isOn) {
         // The only refusal in the table. onSwitchClick then turns the row back and leaves the
         // picture as it was.
         if (!isSvipActive()) return false;
         hostSettings::startSetSvipReceiveRes(isOn);
         return true;
     }},
    {ISetting_MarchPos, "113875", "113876", nullptr, nullptr, [] { return isSet("shouldChangePos"); },
     [](bool isOn) { return tellServer<marchPosShowcmd>(isOn); }},
    {ISetting_3GDown, "113877", "113878", nullptr, "DATA_DOWNLOAD_SWITCH", nullptr,
     [](bool isOn) {
         hostSettings::set3GDownRes(isOn);
         return true;
     }},
    {ISetting_AdvancedDisplay, "113881", "113882", [] { return isFunOpenByKey("setting_3d"); }, nullptr,
     [] { return KeyValueStore::boolean(kAdvancedKey, true); },
     [](bool isOn) {
         // The host is told first, then the choice is stored under the key that isOn reads when
         // the row is filled again.
         hostSettings::setGis3dWorld(isOn);
         KeyValueStore::set(kAdvancedKey, isOn);
         return true;
     }},
    {ISetting_OfficerPicSmall, "113883", "113885", isOfficer, nullptr,
     [] { return hostSettings::isOfficerPicSmall(player().uid()); },
     [](bool isOn) {
         tellServer<OfficerPicSmallCommand>(isOn);
         // The row reads its state back from the host by the player's uid, so telling the server
         // alone wouldn't be enough.
         hostSettings::setOfficerPicSmall(player().uid(), isOn);
         return true;
     }},
    {ISetting_ChatCountryBanner, "200000", "200001", nullptr, nullptr, [] { return isSet("shouldShowBanner"); },
     [](bool isOn) { return tellServer<bannercmd>(isOn, isOn ? "200002" : "200003"); }},
    {ISetting_CityName, "5200134", "5200135", nullptr, "ISetting_CityName"},
    {ISetting_Pack, "710042", "710043", nullptr, "ISetting_Pack"},
};

// One cell serves all kinds: it holds a pointer to the entry and the state read for it, and shows
// one of three groups of nodes. The buttons change the state and then call refreshView. setData
// must have run before any of them, as they all work on m_index.
class InnerCell : public TableViewCell {
public:
    static std::shared_ptr<InnerCell> create() {
        auto cell = std::make_shared<InnerCell>();
        if (!InnerSettingCell_ui::create(*cell)) return nullptr;
        // What began on one of them counts wherever the finger lets go, also when the list has moved with it.
        for (Button* pressed :
             {cell->ui->m_11touchBtnBg, cell->ui->m_12touchBtnBg, cell->ui->m_2touchBtnBg, cell->ui->m_dbCleanBtn})
            pressed->addHandler(kTouchUpOutside | kTouchCancel,
                                [pressed](Node*, int) { pressed->send(kTouchUpInside); });
        return cell;
    }

    void refreshCell(const Setting* setting) { setData(*setting); }

    // The row of the sound has two switches, each with a key of its own, so it doesn't go through
    // onSwitchClick. This one changes isOn_, the other isMusicOn_.
    void onEffectsClick() {
        isOn_ = !isOn_;
        KeyValueStore::set(kEffectsKey, isOn_);
        say(isOn_ ? "101349" : "101346");
        refreshView();
    }

    void onMusicClick() {
        isMusicOn_ = !isMusicOn_;
        KeyValueStore::set(kMusicKey, isMusicOn_);
        if (isMusicOn_) {
            const std::string music = hostSettings::backgroundMusic();
            // Outside iOS the music is loaded by its name first and played after that.
            if (!CCCommonUtilsForLua::isIOS()) hostSettings::loadMusicByName(music);
            SoundController::playBGMusic(music);
            say("101348");
        } else {
            SoundController::stopAllMusic();
            say("101345");
            // Outside iOS the chat service is told as well that the music has stopped.
            if (!CCCommonUtilsForLua::isIOS()) hostSettings::callChatServericeFunByID(ChatService::MusicStopped);
        }
        refreshView();
    }

    void onSwitchClick() {
        const Setting& setting = *m_index;
        // A host may answer at once: the row has turned by then.
        isOn_ = !isOn_;
        // Written before turn is asked, so an entry must not have both a key and a turn that may
        // refuse, or the stored state would differ from the row. The one that refuses,
        // ISetting_SVIP_RECEIVE, has no key.
        if (setting.key) KeyValueStore::set(setting.key, isOn_);
        if (setting.turn && !setting.turn(isOn_)) {
            // Nothing has been redrawn yet, so restoring the value is enough.
            isOn_ = !isOn_;
            return;
        }
        refreshView();
        // Has to come last, since counting may remove all popups, this list among them.
        if (isOn_) countSwitchingOn();
    }

    // Asks first: the database is cleaned from the dialog's callback, not by the tap itself.
    void onCleanClick() const {
        YesNoDialog::show(getLang("132129"),
                          [] { hostSettings::callChatServericeFunByID(ChatService::CleanDatabase); });
    }

    std::shared_ptr<InnerSettingCell_ui> ui;

private:
    // Reads the state anew whenever the cell is filled, so a cell that served another row takes
    // nothing of that row's state along.
    void setData(const Setting& setting) {
        m_index = &setting;
        if (setting.kind == ISetting_Sound) {
            isOn_ = KeyValueStore::boolean(kEffectsKey, true);
            isMusicOn_ = KeyValueStore::boolean(kMusicKey, true);
        } else {
            // Keys that were never written count as on. Without a key isOn decides, and an entry
            // with neither, such as the cleaning, is off.
            isOn_ = setting.key ? KeyValueStore::boolean(setting.key, true) : setting.isOn && setting.isOn();
        }
        refreshView();
    }

    void refreshView() const {
        // The kind decides which group shows, and exactly one does: the two switches of the sound,
        // the button for cleaning, or the single switch of all other kinds.
        const bool isSound = m_index->kind == ISetting_Sound, isButton = m_index->kind == ISetting_DBFileClean;
        ui->m_TitleText->setString(getLang(m_index->title));
        ui->m_nodeType1->setVisible(isSound);
        ui->m_nodeType2->setVisible(!isSound && !isButton);
        ui->m_nodeType3->setVisible(isButton);
        // Shows one list of nodes and hides the other, so the two pictures of a switch can't be
        // seen together.
        const auto show = [](bool isOn, std::initializer_list<Node*> whenOn, std::initializer_list<Node*> whenOff) {
            for (Node* node : whenOn) node->setVisible(isOn);
            for (Node* node : whenOff) node->setVisible(!isOn);
        };
        if (isSound) {
            show(isOn_, {ui->m_11touchBtn, ui->m_soundOnSpr}, {ui->m_11touchBtn1, ui->m_soundOffSpr});
            show(isMusicOn_, {ui->m_12touchBtn, ui->m_musicOnSpr}, {ui->m_12touchBtn1, ui->m_musicOffSpr});
        } else if (isButton) {
            ui->m_3desText->setString(getLang(m_index->about));
            ui->m_dbCleanBtn->setTitle(getLang("132127"));
        } else {
            ui->m_2desText->setString(getLang(m_index->about));
            show(isOn_, {ui->m_2touchBtn}, {ui->m_2touchBtn1});
        }
    }

    /// Two rows do something more for whoever switches them on often enough.
    void countSwitchingOn() {
        constexpr int kEnough = 10;
        // The counter rises only when the kind matches, because the comparison stands first.
        // Starting from off, the tenth switching on is the 19th tap. The reset lets the frame
        // statistics change over again after ten more.
        if (m_index->kind == ISetting_CastleSkin && ++m_displayOpenCounter >= kEnough) {
            m_displayOpenCounter = 0;
            frameStats::show(!frameStats::areShown());
            KeyValueStore::set(kStatsKey, frameStats::areShown());
        } else if (m_index->kind == ISetting_PrincessTalk && ++m_displayOpenCounter == kEnough) {
            PopupViewController::removeAllPopupView();
            hostSettings::UIHide();
        }
    }

    const Setting* m_index = nullptr;
    /// On the row of the sound these are its effects.
    bool isOn_ = false;
    bool isMusicOn_ = false;
    // Belongs to the cell and not to the setting: it starts at 0 with each new cell and isn't
    // stored.
    int m_displayOpenCounter = 0;
};

class InnerSettingView : public PopupBaseView {
public:
    static std::shared_ptr<InnerSettingView> create() {
        auto view = std::make_shared<InnerSettingView>();
        if (!InnerSettingView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("101343"));
        // Must follow the layout, since the list is reached through ui.
        view->setDataList();
        return view;
    }

    // Offers the entries without a condition and those whose condition holds now. It is evaluated
    // only here, so a setting that becomes available later appears when the list is next set.
    void setDataList() const {
        // Pointers into kSettings, not copies, which is why the loop below takes each entry by
        // reference.
        std::vector<const Setting*> offered;
        for (const Setting& setting : kSettings) {
            if (!setting.isOffered || setting.isOffered()) offered.push_back(&setting);
        }
        ui->setTableViewDataSource<InnerCell>(ui->m_listContainer, std::move(offered));
    }

    void onTipBtnClick() const { TipsView::show(getLang("108106")); }

    std::shared_ptr<InnerSettingView_ui> ui;
};

const ScreenRows screens{{"InnerSettingView",
                          creates<&InnerSettingView::create>,
                          {},
                          Shown::Full,
                          "m_2touchBtnBg: a touch that began on a switch turns it, wherever it ends"}};

}  // namespace
