// Asks how many of an item to spend, and spends them or hands the count to whoever asked.
#include <optional>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/debug.h"
#include "ToolNumSelectForLua_ui.h"
#include "game/hero/HeroManager.h"
#include "game/utility/CountChoice.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/ItemId.h"
#include "host/ToolController.h"

/// What the use button does.
enum class ToolType : int {
    HeroExp = 1,         ///< feeds the items to a hero
    HeroFragment = 2,    ///< nothing yet
    PrestigeDonate = 3,  ///< answers with "count" and "itemUUid"
    EquipmentPaper = 4,  ///< answers with "id" and "num"
};

// The texts and the answer of the popup; useType decides which of them are read.
struct ToolNumSelectOptions {
    /// Text ids.
    std::string useTitle = {};
    std::string useButtonName = {};
    /// Makes the title follow the count: {0} is what the chosen items are worth, {1} this number.
    std::optional<double> showChanges = {};
    /// The notification that answers, with a dictionary. Without one nobody is told.
    std::string messagePosted = {};
    // The worth of one item, multiplied by the count for {0} in the title. It matters only
    // together with showChanges.
    double singlePoint = 0;
};

// open() does the work for both classes: it stores the arguments, starts the count and sets the
// title. Afterwards each change of the count goes through changeTitle(), and onUseClick() acts by
// useType_.
class ToolNumSelectView : public PanelPopup {
public:
    using Options = ToolNumSelectOptions;

    /// `target` is the hero that is fed.
    static std::shared_ptr<ToolNumSelectView> create(const ItemId& itemId, int maxNum, const Value& target,
                                                     ToolType useType, const Options& options = {});

    void onUseClick();
    void onSubClick() { choice_.add(-1); }
    void onAddClick() { choice_.add(1); }

    std::shared_ptr<ToolNumSelectForLua_ui> ui;

protected:
    // Used in the log line of open(), which both classes share. open() runs on the finished
    // object, so the override of the derived class is reached.
    virtual const char* name() const { return "ToolNumSelectView"; }
    bool open(const ItemId& itemId, int minNum, int maxNum, const Value& target, ToolType useType,
              const Options& options);

private:
    void setTitle();
    void changeTitle(int count);
    void answer(const Dictionary& choice);

    Value itemId_;
    // The uuid found at opening. Only HeroExp uses it, and it stays empty when the item was not
    // found; PrestigeDonate looks the item up again at the click.
    std::string goodUuid_;
    Value target_;
    ToolType useType_ = ToolType::HeroExp;
    Options options_;
    CountChoice choice_;
};

/// The same with a lowest count.
class NewToolNumSelectView : public ToolNumSelectView {
public:
    // Hides the create() of the base class and differs from it by minNum alone; the base class
    // passes 1.
    static std::shared_ptr<NewToolNumSelectView> create(const ItemId& itemId, int minNum, int maxNum,
                                                        const Value& target, ToolType useType,
                                                        const Options& options = {});

protected:
    const char* name() const override { return "NewToolNumSelectView"; }
};

namespace {

/// The arguments from `at` on, in the order in which screens are opened with them.
ToolNumSelectView::Options optionsFrom(const Args& args, std::size_t at) {
    // Title, button, showChanges, notification and singlePoint follow each other from `at`. With
    // `at` 4 these are the arguments 4 to 8; the screen with a lowest count has one argument more
    // in front and starts at 5.
    ToolNumSelectView::Options options{.useTitle = args.text(at),
                                       .useButtonName = args.text(at + 1),
                                       .messagePosted = args.text(at + 3),
                                       .singlePoint = args.number(at + 4)};
    // Only a number makes the title follow the count. An empty value leaves the option unset,
    // whereas 0 is a number and sets it.
    if (args.value(at + 2).isNumber()) options.showChanges = args.number(at + 2);
    return options;
}

const ScreenRows screens{
    {"ToolNumSelectView",
     [](const Args& args) {
         // The number is cast unchecked. A value outside ToolType matches no case in onUseClick(),
         // so the use button then does nothing.
         return ToolNumSelectView::create(args.value(0), args.integer(1), args.value(2),
                                          static_cast<ToolType>(args.integer(3)), optionsFrom(args, 4));
     },
     {"200500", 6, Value(), 3, "190401", "190369", 750, "civilization_donate_message", 100},
     Shown::Dialog,
     "m_subBtn: the count stands at its least"},
    {"NewToolNumSelectView",
     [](const Args& args) {
         return NewToolNumSelectView::create(args.value(0), args.integer(1), args.integer(2), args.value(3),
                                             static_cast<ToolType>(args.integer(4)), optionsFrom(args, 5));
     },
     {"200500", 2, 6, Value(), 4, "221006", "102137", Value(), "change.paper.sel"},
     Shown::Dialog,
     "m_subBtn: the count stands at its least"},
};

}  // namespace

std::shared_ptr<ToolNumSelectView> ToolNumSelectView::create(const ItemId& itemId, int maxNum, const Value& target,
                                                             ToolType useType, const Options& options) {
    auto view = std::make_shared<ToolNumSelectView>();
    // When open() fails the view is dropped and the caller gets null.
    return view->open(itemId, 1, maxNum, target, useType, options) ? view : nullptr;
}

std::shared_ptr<NewToolNumSelectView> NewToolNumSelectView::create(const ItemId& itemId, int minNum, int maxNum,
                                                                   const Value& target, ToolType useType,
                                                                   const Options& options) {
    auto view = std::make_shared<NewToolNumSelectView>();
    return view->open(itemId, minNum, maxNum, target, useType, options) ? view : nullptr;
}

bool ToolNumSelectView::open(const ItemId& itemId, int minNum, int maxNum, const Value& target, ToolType useType,
                             const Options& options) {
    // The layout comes first, because everything below reaches into `ui`.
    if (!ToolNumSelectForLua_ui::create(*this)) return false;
    watchOutside(ui->m_touchNode, Closes::ReleasedOutside);

    itemId_ = itemId;
    target_ = target;
    useType_ = useType;
    options_ = options;
    // A missing item is only logged: the popup opens all the same, with an empty goodUuid_.
    if (const ToolInfo tool = ToolController::getToolInfoForLua(itemId.number())) goodUuid_ = tool.uuid();
    else MyPrint(std::string(name()) + " getToolInfo fail with itemId " + itemId.text());

    // The options must be stored by now, since changeTitle() reads them. The callback may keep a
    // bare `this` because choice_ is a member and goes away with the view.
    choice_.start(*ui->m_barNode, *ui->m_editNode, minNum, maxNum);
    choice_.changed = [this] { changeTitle(choice_.count()); };
    // The limit is asked from choice_, so the text and the button follow the range it really uses,
    // not the argument.
    ui->m_numMaxText->setString("/" + std::to_string(choice_.most()));
    ui->m_useBtn->setEnabled(choice_.most() > 0);
    CCCommonUtilsForLua::setButtonTitle(ui->m_useBtn,
                                        getLang(options_.useButtonName.empty() ? "169631" : options_.useButtonName));
    setTitle();
    return true;
}

void ToolNumSelectView::setTitle() {
    // The cases are tried in this order: no title gives the standard question with the item's
    // name, paper puts the name into its own title, and showChanges hands over to changeTitle().
    // What remains is a fixed text.
    if (options_.useTitle.empty()) {
        ui->m_infoLabel->setString(getLang("104955", LibaoCommonFunc::itemName(itemId_)));
    } else if (useType_ == ToolType::EquipmentPaper) {
        ui->m_infoLabel->setString(getLang(options_.useTitle, LibaoCommonFunc::itemName(itemId_)));
    } else if (options_.showChanges) {
        changeTitle(choice_.count());
    } else {
        ui->m_infoLabel->setString(getLang(options_.useTitle));
    }
}

void ToolNumSelectView::changeTitle(int count) {
    // Only the title with showChanges depends on the count; the others must survive a change of
    // it. The check also guards the dereference of showChanges below.
    if (options_.useTitle.empty() || useType_ == ToolType::EquipmentPaper || !options_.showChanges) return;
    // For 3 items worth 100 each and a showChanges of 750, {0} is 300 and {1} is 750.
    ui->m_infoLabel->setString(getLang(options_.useTitle, count * options_.singlePoint, *options_.showChanges));
}

void ToolNumSelectView::onUseClick() {
    // Read once, so each case works with the count of the moment of the click.
    const int count = choice_.count();
    switch (useType_) {
        case ToolType::HeroExp:
            // Here the items are spent directly: no notification is posted, even if messagePosted
            // is set.
            heroes().addHeroExp(target_.integer(-1), goodUuid_, count);
            closeSelf();
            break;
        case ToolType::HeroFragment: break;
        case ToolType::PrestigeDonate:
            // The item is looked up anew, so the uuid is that of the present stock. If it is not
            // found, nothing is posted and the popup stays open.
            if (const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId_)) {
                answer({{"count", count}, {"itemUUid", tool.uuid()}});
            }
            break;
        // Answers with the item's id as text, not with a uuid, and needs no lookup.
        case ToolType::EquipmentPaper: answer({{"id", itemId_.text()}, {"num", count}}); break;
    }
}

void ToolNumSelectView::answer(const Dictionary& choice) {
    // Without a name the notification is skipped, but the popup still closes.
    if (!options_.messagePosted.empty())
        CCSafeNotificationCenter::postNotification(Notification::fromOutside(options_.messagePosted), choice);
    closeSelf();
}
