// Moves the world map to a position that the player types.
#include <algorithm>
#include <optional>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/commonPlus.h"
#include "Lua_MoveToView_ui.h"
#include "engine/Control.h"
#include "engine/Typing.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TileDiamond.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ServerInfo.h"
#include "host/UIComponent.h"
#include "host/WorldMapView.h"

class EditBox;

// create runs three steps whose order matters: initView makes the number fields, initViewData
// fills them, and initKingdom then renames or hides what the kind of server does not need. The
// goto button reads the fields back, checks them, remembers them for the next time and moves the
// map. Each handler asks endsTyping first.
class MoveToView : public PanelPopup {
public:
    static std::shared_ptr<MoveToView> create();

    void keyPressedBtnGoto();
    void onFavoriteBtnClick();
    bool onTouchBegan(float x, float y) override;

    std::shared_ptr<Lua_MoveToView_ui> ui;

private:
    void initView();
    void initViewData();
    void initKingdom();
    EditBox* addEditBox(Node* place, std::string_view name, int tiles);
    static void editBoxReturn(EditBox& box, int tiles);
    void showPlaceName(const std::string& name);
    /// The first tap while the player types only ends that.
    static bool endsTyping();

    // Borrowed pointers: the nodes of the layout hold the fields. They are null until initView has
    // run.
    EditBox* xEdit_ = nullptr;
    EditBox* yEdit_ = nullptr;
    EditBox* zEdit_ = nullptr;
    // Set by initKingdom. While it is true, keyPressedBtnGoto does not remember where the player
    // went.
    bool isDespotServer_ = false;
};

namespace {

constexpr char kLastX[] = "lastInputX";
constexpr char kLastY[] = "lastInputY";
constexpr char kLastKingdom[] = "lastInputZ";
// Stands for "nothing remembered" in the answers of lastInput. It lies below 0, so that 0 stays a
// valid coordinate.
constexpr int kNowhere = -1;
// Passed in place of a tile count for a field that editBoxReturn must not limit.
constexpr int kUnbounded = 0;

// Text that spells no number gives an empty result, which callers can tell apart from a typed 0.
std::optional<int> numberIn(const EditBox& box) {
    double number = 0;
    if (!spellsNumber(box.getText(), number)) return std::nullopt;
    return Value(number).integer();
}

/// Where the player went last, or where the map is now.
void showCoordinate(EditBox& box, std::string_view last, std::string_view hudLabel) {
    const int wentTo = WorldController::lastInput(last);
    const std::string text = wentTo == kNowhere ? UIComponent::coordText(hudLabel) : std::to_string(wentTo);
    // With no text from either source the field keeps the "0" that addEditBox gave it.
    if (!text.empty()) box.setText(text);
}

/// What the shared maps are called, by the kind of server.
const char* nameOfMap(ServerType server) {
    switch (server) {
        case SERVER_BATTLE_FIELD: return "138038";
        case SERVER_DRAGON_BATTLE:
        case SERVER_DRAGON_BATTLE_GLOBAL: return "140001";
        case SERVER_NEUTRAL_LAND: return "165160";
        // Null tells initKingdom to leave the label and the kingdom field as they are.
        default: return nullptr;
    }
}

const ScreenRows screens{
    {"MoveToView", creates<&MoveToView::create>},
};

}  // namespace

std::shared_ptr<MoveToView> MoveToView::create() {
    for (const int sheets : {306, 502}) loadCommonResource(sheets, true);
    auto view = std::make_shared<MoveToView>();
    // Without the layout there are no nodes to fill, so this has to come before the init steps,
    // which use ui unchecked.
    if (!Lua_MoveToView_ui::create(*view)) return nullptr;
    view->initView();
    view->initViewData();
    view->initKingdom();
    return view;
}

void MoveToView::initView() {
    watchOutside(ui->m_touchNode);
    xEdit_ = addEditBox(ui->m_xNode, "m_xEdit", kWorldTiles);
    yEdit_ = addEditBox(ui->m_yNode, "m_yEdit", kWorldTiles);
    // A kingdom number has no upper limit here; keyPressedBtnGoto looks it up in the list of
    // servers instead.
    zEdit_ = addEditBox(ui->m_zNode, "m_zEdit", kUnbounded);
}

EditBox* MoveToView::addEditBox(Node* place, std::string_view name, int tiles) {
    constexpr int kLongest = 4;
    const auto box = EditBox::create(place->getContentSize(), "01_24.png");
    box->setName(name);
    box->setAnchorPoint(0, 0);
    box->setMaxLength(kLongest);
    box->setFontSize(26);
    box->setInput(EditBox::Input::Number);
    box->setText("0");
    EditBox* edit = box.get();
    // The callback is stored in the field itself, so it holds a plain pointer: a shared one would
    // keep the field alive through its own member.
    edit->returned = [edit, tiles] { editBoxReturn(*edit, tiles); };
    place->addChild(box);
    return edit;
}

void MoveToView::initViewData() {
    showCoordinate(*xEdit_, kLastX, "m_xCoordText");
    showCoordinate(*yEdit_, kLastY, "m_yCoordText");
    const int wentTo = WorldController::lastInput(kLastKingdom);
    // A remembered kingdom is shown only on server types numbered below SERVER_BATTLE_FIELD.
    // Everywhere else the field begins with the current server.
    const bool isKnown = wentTo != kNowhere && GlobalData::serverType() < SERVER_BATTLE_FIELD;
    zEdit_->setText(std::to_string(isKnown ? wentTo : GlobalData::playerInfo().currentServerId()));
}

void MoveToView::initKingdom() {
    constexpr float kFreedRow = 50;
    constexpr float kLabelWidth = 110;
    if (CCCommonUtilsForLua::isServerCrossOpen()) {
        ui->m_kingdom1->setString(getLang("108755"));
        setMaxScaleXByWidth(ui->m_kingdom1, kLabelWidth);
    } else {
        // The field is only hidden. It keeps its text, and keyPressedBtnGoto still reads the
        // kingdom from it.
        zEdit_->setVisible(false);
        ui->m_input->setPositionY(ui->m_input->getPositionY() - kFreedRow);
    }

    isDespotServer_ = thrones().isDespotServer();
    // The despot server is tested first, so its castle's name wins even if the player is on a
    // cross map as well.
    if (isDespotServer_) {
        showPlaceName(thrones().getDespotCastleNameByServerId());
    } else if (WorldController::isInCrossMap()) {
        if (const char* name = nameOfMap(GlobalData::serverType())) showPlaceName(getLang(name));
    }
}

/// There is only this place to go to.
void MoveToView::showPlaceName(const std::string& name) {
    ui->m_kingdom1->setString(name);
    // initKingdom may have squeezed the label to fit 110 points. Making both scales equal again
    // undoes that for the new name.
    ui->m_kingdom1->setScaleX(ui->m_kingdom1->getScaleY());
    ui->m_kingdom1->setPositionX(ui->m_touchNode->getContentSize().width / 2);
    zEdit_->setVisible(false);
    zEdit_->setEnabled(false);
}

// Runs when the player leaves a field. With a limit of 1000 tiles, 1200 becomes 999 and a negative
// number becomes 0. Text that is no number stays as it is, and keyPressedBtnGoto stops at it
// later.
void MoveToView::editBoxReturn(EditBox& box, int tiles) {
    const std::optional<int> number = numberIn(box);
    if (!number || tiles == kUnbounded) return;
    const int nearest = std::clamp(*number, 0, tiles - 1);
    if (nearest != *number) box.setText(std::to_string(nearest));
}

bool MoveToView::endsTyping() {
    EditBox* box = EditBox::focused();
    if (box) box->close();
    // pressEndedTyping counts too, for the case that no field has the focus any longer when the
    // handler runs.
    return box || pressEndedTyping;
}

void MoveToView::keyPressedBtnGoto() {
    if (endsTyping()) return;
    const std::optional<int> x = numberIn(*xEdit_);
    const std::optional<int> y = numberIn(*yEdit_);
    const std::optional<int> kingdom = numberIn(*zEdit_);
    // One unreadable field is enough to stop here, with the popup still open.
    if (!x || !y || !kingdom) return;
    const int map = WorldController::currentMapType();
    // The fields were limited by kWorldTiles, but the map in view has a size that depends on its
    // type, so the position is checked against that as well.
    const bool isOnMap = *x >= 0 && *x < WorldController::getMapXByType(map) &&  //
                         *y >= 0 && *y < WorldController::getMapYByType(map);
    if (!isOnMap) return;
    // The current server passes without a lookup; another one must be in the list, or the hint
    // appears and nothing moves.
    if (*kingdom != GlobalData::playerInfo().currentServerId() && !WorldController::isServerListed(*kingdom)) {
        ui->m_hintText->setString(getLang("108757"));
        return;
    }
    if (!isDespotServer_) {
        WorldController::setLastInput(kLastX, *x);
        WorldController::setLastInput(kLastY, *y);
        WorldController::setLastInput(kLastKingdom, *kingdom);
    }
    WorldMapView::instance().gotoTilePoint1(Dictionary{{"x", *x}, {"y", *y}}, *kingdom);
    // Comes last, because the view may be gone once the popup is removed.
    PopupViewController::removePopupView(this);
}

void MoveToView::onFavoriteBtnClick() {
    if (endsTyping()) return;
    PopupViewController::removePopupView(this);
    // Uses no member, so it can follow the removal of this view.
    openFull("FavoriteListView");
}

// The test on the left decides first: a touch that ends the typing answers false and never reaches
// the handling in PanelPopup.
bool MoveToView::onTouchBegan(float x, float y) { return !endsTyping() && PanelPopup::onTouchBegan(x, y); }
