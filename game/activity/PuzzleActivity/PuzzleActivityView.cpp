// The torn painting: nine pieces, which the player finds as items, are laid on a board of nine places.
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "PuzzleActivityCell_ui.h"
#include "PuzzleActivityView_ui.h"
#include "engine/Action.h"
#include "engine/Effects.h"
#include "engine/Sprite.h"
#include "game/command/PuzzleCommands.h"
#include "game/controller/ActivityController.h"
#include "game/utility/Particles.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/ModelLayer.h"
#include "host/ParticleController.h"
#include "host/PopupBaseView.h"
#include "host/TipsView.h"
#include "host/ToolController.h"

namespace {

// Runs the puzzle board: the player taps a held piece, the server is asked to place it, and
// notifications drive what is seen next. kPuzzleLaidDown starts a piece's flight, kPuzzleAnswered
// with compose 1 starts the show for a whole painting, and both end by asking for the player's
// info. Only takeInfo changes the counts and fills placedItem_, so the server's word settles the
// board. flying_ and isComposeRunning_ hold that question back until the last animation is over,
// because a redraw clears the effects.
constexpr char kEvent[] = "58003";
constexpr std::size_t kPlaces = 9;

struct Piece {
    std::string id;
    int held = 0;

    // Reads the amount at the moment of construction. A Piece is a snapshot, so whoever needs the
    // present amount builds a new one, as onTap does.
    explicit Piece(std::string item) : id(std::move(item)) {
        // The host has no record of what the player doesn't hold.
        if (const ToolInfo tool = ToolController::getToolInfoForLua(id)) held = tool.getCNT();
    }
};

/// Tells the player when it is not.
bool isEventRunning() {
    const auto event = ActivityController::getActObj(kEvent);
    // An event without a record counts as running: the player isn't stopped here, and no hint is
    // shown.
    if (!event || event.isRunning()) return true;
    CCCommonUtilsForLua::flyHint(getLang("E100172"));
    return false;
}

/// In the middle of its place, as large as it is.
std::shared_ptr<Sprite> showAlone(Node& place, const std::string& frame) {
    // Comes before the picture is made, so the place ends up empty when that fails, and the caller
    // gets null.
    place.removeAllChildren();
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return nullptr;
    picture->setPosition(place.getContentSize().width / 2, place.getContentSize().height / 2);
    place.addChild(picture);
    return picture;
}

/// A piece below the board; a tap lays it.
class PuzzleActivityCell : public TableViewCell {
public:
    void refreshCell(const Piece& piece, int idx) {
        id_ = piece.id;
        ui->m_posNum->setString(std::to_string(idx + 1));
        const std::string frame = fieldOf(piece.id, "icon") + ".png";
        const auto picture = showAlone(*ui->m_picNode, CCLoadSprite::getSF(frame) ? frame : "trade_btn_icon.png");
        if (picture) picture->setScale(0.8f);
        // Runs for held pieces too, with false, which takes the grey away when a piece has been
        // found since the last drawing.
        if (picture) CCCommonUtilsForLua::setSpriteGray(picture.get(), piece.held <= 0);
        ui->m_particleNode->setVisible(piece.held > 0);
        ui->m_labItem->setString("x " + CC_ITOA(piece.held));
    }

    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    // A finger that moved further than 20 is scrolling the list and must not lay a piece.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(20); }
    void onTap(float, float) override {
        if (!isEventRunning()) return;
        // Counts anew instead of trusting what the cell shows: the last piece may have been used
        // since the list was drawn. With none held, a hint appears and nothing is sent.
        if (Piece(id_).held <= 0) return CCCommonUtilsForLua::flyHint(getLang("E100166"));
        std::make_shared<GetPuzzlePlacePieceCommand>(id_)->send();
    }

    std::shared_ptr<PuzzleActivityCell_ui> ui;

private:
    std::string id_;
};

class PuzzleActivityView : public PopupBaseView {
public:
    static std::shared_ptr<PuzzleActivityView> create();

    void onEnter() override;
    void onclickinfo() { TipsView::show(getLang("9701416")); }
    void onClickRwdBtn() {
        if (isEventRunning()) openDialog("PuzzleRewardView");
    }
    void onClickPiece1() { openMethodView(0); }
    void onClickPiece2() { openMethodView(1); }
    void onClickPiece3() { openMethodView(2); }
    void onClickPiece4() { openMethodView(3); }
    void onClickPiece5() { openMethodView(4); }
    void onClickPiece6() { openMethodView(5); }
    void onClickPiece7() { openMethodView(6); }
    void onClickPiece8() { openMethodView(7); }
    void onClickPiece9() { openMethodView(8); }

    std::shared_ptr<PuzzleActivityView_ui> ui;

private:
    // The order is that of pieces_: index 0 is m_picNode1 and the place of the first item.
    // refreshBoard and layDown rely on the two matching.
    std::array<Node*, kPlaces> places() const {
        return {ui->m_picNode1, ui->m_picNode2, ui->m_picNode3, ui->m_picNode4, ui->m_picNode5,
                ui->m_picNode6, ui->m_picNode7, ui->m_picNode8, ui->m_picNode9};
    }
    static void ask() { std::make_shared<GetPuzzlePlayerInfoCommand>()->send(); }

    void takeInfo(const Dictionary& reply);
    void showWaiting(const Dictionary& reply);
    void refreshBoard();
    void refreshPieces();
    void openMethodView(std::size_t place) const;
    void layDown(const std::string& piece);
    void laidDown();
    void playPieceAllReadyAnimation();

    /// The items that the painting consists of, in the order of the places.
    std::vector<std::string> pieces_;
    // The items that lie on the board, as the server last told, in no order that matters;
    // refreshBoard only looks whether a piece is among them.
    std::vector<std::string> placedItem_;
    int totalCnt_ = 0, limitCnt_ = 0;
    // Set by the first complete info reply. Until then both counts are 0 and mean nothing.
    bool isKnown_ = false;
    bool isComposeRunning_ = false;
    /// Pieces on their way to the board.
    int flying_ = 0;
};

const ScreenRows screens{{"PuzzleActivityView", creates<&PuzzleActivityView::create>}};

std::shared_ptr<PuzzleActivityView> PuzzleActivityView::create() {
    CCLoadSprite::loadDynamicResourceByName("activity_ad");
    CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_GOODS);
    auto view = std::make_shared<PuzzleActivityView>();
    if (!PuzzleActivityView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // The event's table row lists the items separated by commas. Their order decides which piece
    // belongs to which place.
    view->pieces_ = splitString(fieldOf(kEvent, "item_show"), ",");
    // The parts of a picture stay where they are when the screen is read from the right.
    if (CCCommonUtilsForLua::isFlip()) view->ui->m_boardNode->setScaleX(-1);
    lowerModelLayer(*view);
    ask();
    return view;
}

void PuzzleActivityView::onEnter() {
    // What was being played when another screen came is over, and hasn't told how the board stands.
    const bool isBehind = isComposeRunning_ || flying_ > 0;
    isComposeRunning_ = false;
    flying_ = 0;
    // Drops the pending calls of laidDown; one that still came after flying_ was reset would take
    // the count below zero.
    ui->m_effectNode->stopAllActions();
    ui->m_particleNode->removeAllChildren();
    ui->m_particleNode->stopAllActions();
    ui->m_pieceRooNode->stopAllActions();
    // The zoom of a finished painting may have been stopped halfway, at up to 1.5, and nothing
    // else would bring it back.
    ui->m_pieceRooNode->setScale(1);
    // Draws from what was last known, so the board isn't blank while the answer is on its way.
    refreshBoard();
    refreshPieces();

    const auto tick = [this] {
        if (const auto event = ActivityController::getActObj(kEvent)) ui->m_timeLeft->setString(event.getGameTickStr());
    };
    tick();
    scheduleInScene([tick](float) { tick(); }, 1);
    // Only a reply with compose 1 says that the painting is whole. Others need nothing here, as a
    // laid piece is told by kPuzzleLaidDown.
    CCSafeNotificationCenter::observe(this, kPuzzleAnswered, [this](const Value& reply) {
        if (reply.dictionary().integer("compose") == 1) playPieceAllReadyAnimation();
    });
    CCSafeNotificationCenter::observe(this, kPuzzleLaidDown, [this](const Value& piece) { layDown(piece.text()); });
    for (const Notification told : {kPuzzleRewards, kPuzzleClaimed}) {
        CCSafeNotificationCenter::observe(this, told, [this](const Value& reply) { showWaiting(reply.dictionary()); });
    }
    // The stopped animations would have asked at their end, so their question is asked here
    // instead.
    if (isBehind) ask();
    CCSafeNotificationCenter::observe(this, kPuzzleInfo, [this](const Value& reply) { takeInfo(reply.dictionary()); });
}

void PuzzleActivityView::takeInfo(const Dictionary& reply) {
    constexpr Color3 kFull{255, 30, 30}, kUsual{255, 255, 255};
    // A reply that lacks one of the four fields is dropped whole, so counts and board never come
    // from different states.
    if (!reply.has("total") || !reply.has("limit") || !reply.has("cnt") || !reply.has("place")) return;
    isKnown_ = true;
    totalCnt_ = reply.integer("total");
    limitCnt_ = reply.integer("limit");
    ui->m_itemNum->setString(std::to_string(totalCnt_) + "/" + std::to_string(limitCnt_));
    // Red once the limit is reached: 9/10 is white, 10/10 is red.
    ui->m_itemNum->setColor(totalCnt_ >= limitCnt_ ? kFull : kUsual);
    // The info reply carries cnt as well, under the same name as the reward replies, so one method
    // serves all three.
    showWaiting(reply);
    placedItem_.clear();
    for (const Value& piece : reply.array("place")) placedItem_.push_back(piece.text());
    refreshBoard();
    refreshPieces();
}

void PuzzleActivityView::showWaiting(const Dictionary& reply) {
    const int count = reply.integer("cnt");
    ui->m_rewardNumNode->setVisible(count > 0);
    ui->m_rewardNum->setString(std::to_string(count));
}

void PuzzleActivityView::refreshBoard() {
    ui->m_effectNode->removeAllChildren();
    // With fewer than nine items configured the places stay as they are, since the loop below
    // reads pieces_ at each of the nine indices.
    if (pieces_.size() < kPlaces) return;
    // The qualifier is needed because the local name hides the method from its own initializer on.
    const auto places = this->places();
    for (std::size_t place = 0; place < kPlaces; ++place) {
        const bool isLaid = std::find(placedItem_.begin(), placedItem_.end(), pieces_[place]) != placedItem_.end();
        // Two pictures exist for a piece: the laid one is named by icon_l alone, the covered one
        // has _h added.
        const std::string frame = fieldOf(pieces_[place], "icon_l") + (isLaid ? ".png" : "_h.png");
        // Without the frame the place keeps its former picture instead of being emptied by
        // showAlone.
        if (!CCLoadSprite::getSF(frame)) continue;
        const auto picture = showAlone(*places[place], frame);
        if (picture) picture->setName(isLaid ? "m_laid" : "m_covered");
    }
}

void PuzzleActivityView::refreshPieces() {
    ui->updateTableViewDataSource<PuzzleActivityCell>(ui->m_itemTableView,
                                                      std::vector<Piece>(pieces_.begin(), pieces_.end()));
}

void PuzzleActivityView::openMethodView(std::size_t place) const {
    // The nine buttons exist even when fewer items are configured, so the index has to be checked.
    if (place >= pieces_.size()) return;
    // Without isKnown_ the starting counts, 0 of 0, would pass for a full board.
    const bool isFull = isKnown_ && totalCnt_ >= limitCnt_;
    CCCommonUtilsForLua::flyHint(getLang(isFull ? "E100308" : fieldOf(pieces_[place], "method_tip")));
}

/// A spark flies from the piece to its place, and there it appears.
void PuzzleActivityView::layDown(const std::string& piece) {
    constexpr float kFlight = 1, kGrow = 0.1f, kShrink = 0.05f, kRest = 0.4f, kLarger = 1.2f;
    const auto at = static_cast<std::size_t>(std::find(pieces_.begin(), pieces_.end(), piece) - pieces_.begin());
    // An unknown piece gives an index equal to pieces_.size() and is caught here, as is one beyond
    // the ninth place. Nothing can be animated then, so the server is asked for the board right
    // away.
    if (at >= std::min(pieces_.size(), kPlaces)) return ask();
    // Cells and places hang under different parents, so their middles go through world coordinates
    // into those of m_effectNode, where picture and spark are added.
    const auto middleOf = [this](const Node& node) {
        const Size size = node.getContentSize();
        return ui->m_effectNode->convertToNodeSpace(node.convertToWorldSpace({size.width / 2, size.height / 2}));
    };
    const Node& place = *places()[at];
    const Vec2 target = middleOf(place);
    if (const std::string frame = fieldOf(piece, "icon_l") + ".png"; CCLoadSprite::getSF(frame)) {
        const auto picture = CCLoadSprite::createSprite(frame);
        // Added at once but invisible; it waits for the spark's flight of 1 second, then fades in
        // while growing to 1.2 and settles at 1.
        picture->setPosition(target);
        picture->setOpacity(0);
        picture->runAction(
            actions::sequence({actions::delay(kFlight),
                               actions::spawn({actions::scaleTo(kGrow, kLarger), actions::fadeIn(kGrow)}),
                               actions::scaleTo(kShrink, 1)}));
        ui->m_effectNode->addChild(picture);
    }
    const TableViewCell* cell = ui->m_itemTableView->cellAtIndex(static_cast<int>(at));
    const NodePtr spark = ParticleController::createParticle("Hero_Rank_Up_Particle");
    if (spark) {
        // A cell that is scrolled out of view doesn't exist, and the spark then starts from the
        // middle of the list.
        spark->setPosition(middleOf(cell ? static_cast<const Node&>(*cell) : *ui->m_itemTableView));
        spark->runAction(
            actions::sequence({actions::moveTo(kFlight, target), actions::delay(kRest), actions::removeSelf()}));
        ui->m_effectNode->addChild(spark);
    }
    // Raised even when the spark or the picture is lacking, because the timed call below runs in
    // either case and lowers it again.
    ++flying_;
    // Waits 1.4 seconds, as long as the spark flies and rests, so the redraw doesn't cut the
    // effect short.
    ui->m_effectNode->runAction(
        actions::sequence({actions::delay(kFlight + kRest), actions::call([this] { laidDown(); })}));
}

void PuzzleActivityView::laidDown() {
    // Of two pieces in flight, the first to land brings the count from 2 to 1 and stays silent,
    // and the second asks. During the show for a whole painting nobody asks here, as arrive does
    // so at its end.
    if (--flying_ <= 0 && !isComposeRunning_) ask();
}

/// The whole painting shines, and its reward flies to the button.
void PuzzleActivityView::playPieceAllReadyAnimation() {
    // The wait of 1.1 seconds matches a flight plus the growing in layDown. If both start
    // together, the shine begins once the last piece is at its largest.
    constexpr float kBefore = 1.1f, kShine = 0.7f, kFlight = 0.7f;
    isComposeRunning_ = true;
    // The finished painting leaves the board, so a redraw before the next info reply shows the
    // places covered.
    placedItem_.clear();
    Node* const effects = ui->m_particleNode;
    effects->removeAllChildren();
    effects->stopAllActions();
    const auto shine = [effects] {
        constexpr float kScale = 2.05f;
        const auto light = createSkeleton("Spine/Imperial/Jigsawpuzzle_effect.json", "Imperial/Imperial_32.atlas");
        // Ends only this step; the sequence goes on, so a lacking skeleton doesn't keep arrive
        // from running.
        if (!light) return;
        light->setScale(kScale);
        effects->addChild(light);
    };
    const auto fly = [this, effects] {
        constexpr float kScale = 2.5f;
        const NodePtr spark = addParticle(*effects, "Hero_Rank_Up_Particle");
        if (!spark) return;
        const Vec2 target = effects->convertToNodeSpace(ui->m_rwdBtn->convertToWorldSpace({28, 28}));
        spark->setScale(kScale);
        spark->runAction(actions::spawn({actions::moveTo(kFlight, target), actions::scaleTo(kFlight, 1)}));
    };
    // The only place where the show ends by itself. The flag is cleared first, so that pieces
    // landing later may ask again.
    const auto arrive = [this, effects] {
        isComposeRunning_ = false;
        effects->removeAllChildren();
        ui->m_rwdBtn->runAction(actions::sequence({actions::scaleTo(0.3f, 1.2f), actions::scaleTo(0.15f, 1)}));
        ask();
    };
    // The steps fall at 1.1 seconds for the shine, 1.8 for the spark and 2.5 for the arrival.
    effects->runAction(actions::sequence({actions::delay(kBefore), actions::call(shine), actions::delay(kShine),
                                          actions::call(fly), actions::delay(kFlight), actions::call(arrive)}));
    ui->m_pieceRooNode->stopAllActions();
    // Runs beside the effects: up to 1.5, back to 1.3 during the shine, and at 1 again after 2.45
    // seconds, just before arrive.
    ui->m_pieceRooNode->runAction(
        actions::sequence({actions::delay(kBefore), actions::scaleTo(0.2f, 1.5f), actions::scaleTo(0.05f, 1.3f),
                           actions::delay(kShine), actions::scaleTo(0.4f, 1)}));
}

}  // namespace
