/*
 * Builds the host's question dialogs and offers them to scripts under the names of the controllers
 * they call. A request fills a DialogContent, from which a HostDialog lays out its whole panel; a
 * DialogHandle lets the caller change that content afterwards, and each such change lays the panel
 * out again. Buttons, taps outside and the countdown end in answer() or leave(), which take the
 * dialog off the shared stack before the callbacks run. Views made for callers that show them
 * themselves skip Dialogs::show() and report to the journal on their own.
 */
#include "local/Dialogs.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "host/ResourceType.h"
#include "local/Journal.h"
#include "local/LocalHost.h"

namespace {

// Blocks are laid out in these units whatever the window's size; the scale set in build() comes on
// top. Between the margins 540 - 2 * 32 = 476 are left.
constexpr float kWidth = 540;
constexpr float kMargin = 32;
constexpr float kButtonHeight = 64;

std::string text(std::string_view id) { return LocalHost::getInstance().text(id); }

// Takes a text id, not the text itself. Callers add what else they need before the dialog is made.
DialogContent question(const std::string& content, const Value& yes) {
    DialogContent dialog;
    dialog.text = text(content);
    dialog.yes = yes;
    return dialog;
}

}  // namespace

HostDialog::HostDialog(std::weak_ptr<PopupStack> stack, DialogContent content)
    : stack_(std::move(stack)), content_(std::move(content)) {
    setTouchEnabled(true);
    if (content_.seconds > 0) {
        // A fixed end rather than a counter, so late or skipped ticks don't lengthen the time. It
        // is set once here: changing the content later doesn't restart the countdown.
        endsAt_ = Director::getInstance().now() + content_.seconds;
        schedule(
            [this](float) {
                // The title is refreshed before the end is tested. Running out goes through
                // leave(), so an enforced dialog stays open even then.
                showPrice();
                if (Director::getInstance().now() >= endsAt_) leave();
            },
            1);
    }
    // Comes after endsAt_ is set, because the price and the title of the yes button are worked out
    // from it.
    build();
}

/// Blocks hang one below the other from the top of the panel, which is then as high as they are.
void HostDialog::build() {
    // These pointers don't own anything and point into the old panel. They are cleared because
    // their blocks may not be made this time, and showPrice() takes null as "not there". A rebuild
    // puts the slider back to 1, while typed text and the choice survive in content_.
    if (panel_) panel_->removeFromParent();
    slider_ = nullptr;
    count_ = price_ = nullptr;
    auto blocks = Node::create();
    // The distance from the top so far. A block places itself at -depth and then adds its own
    // height, since the panel's height is known only at the end. A short message without an icon
    // gives 32 + 60 + 32 + 64 + 32 = 220.
    float depth = kMargin;
    if (!content_.title.empty()) addTitle(*blocks, depth);
    addMessage(*blocks, depth);
    if (maximum_ > 0) addSlider(*blocks, depth);
    if (content_.input) addInput(*blocks, depth);
    if (!content_.choices.empty()) addChoices(*blocks, depth);
    depth += kMargin;
    // Decided once per build. Later calls of showPrice() change the number in this row but neither
    // add nor remove it.
    if (priceOfOne() > 0) addPrice(*blocks, depth);
    addButtons(*blocks, depth);
    depth += kMargin;
    // The y axis points up, so lifting the blocks by the full height puts their zero line at the
    // panel's top edge.
    blocks->setPosition(0, depth);

    const Size window = Director::getInstance().getWinSize();
    panel_ = Node::create();
    panel_->setContentSize(kWidth, depth);
    panel_->setAnchorPoint(0.5f, 0.5f);
    panel_->setPosition(window.width / 2, window.height / 2);
    // The anchor in the middle keeps the panel centred when it grows, here to 1296 units of width.
    // Children keep their unscaled coordinates.
    if (window.width > 1000) panel_->setScale(2.4f);
    auto ground = Scale9Sprite::create("dialog_panel.png", {kWidth, depth});
    ground->setPosition(kWidth / 2, depth / 2);
    panel_->addChild(ground);
    panel_->addChild(blocks);
    if (content_.cross) addCross();
    addChild(panel_);
    // Must be last: it writes to yes_, which addButtons() creates with an empty title, and to the
    // labels of the optional blocks.
    showPrice();
}

void HostDialog::addTitle(Node& blocks, float& depth) {
    constexpr float kHeight = 52;
    auto title = Label::create(content_.title, 28);
    // The label takes 40 of the block's 52, which leaves 12 before the message. A long title
    // shrinks instead of wrapping into it.
    title->setDimensions({kWidth - 2 * kMargin, 40});
    title->setShrinkToFit(true);
    title->setColor(colors::kHeading);
    title->setPosition(kWidth / 2, -depth - 20);
    blocks.addChild(title);
    depth += kHeight;
}

void HostDialog::addMessage(Node& blocks, float& depth) {
    constexpr float kIconSize = 84;
    // With an icon the text starts at 2 * 32 + 84 = 148 and is 360 wide; without one it starts at
    // 32 and is 476 wide.
    const float left = content_.icon.empty() ? kMargin : 2 * kMargin + kIconSize;
    auto message =
        Label::create(content_.detail.empty() ? content_.text : content_.text + "\n\n" + content_.detail, 24);
    message->setDimensions({kWidth - left - kMargin, 0});
    message->setAlignment(content_.align);
    // Measured only after the width is set, since wrapping decides the height. The lower bound
    // keeps a short text from making the row lower than its icon, and both are centred on the same
    // line.
    const float height = std::max(content_.icon.empty() ? 60 : kIconSize, message->getContentSize().height);
    message->setPosition((left + kWidth - kMargin) / 2, -depth - height / 2);
    blocks.addChild(message);
    if (!content_.icon.empty()) {
        auto icon = Sprite::create(content_.icon);
        fitInto(*icon, kIconSize);
        icon->setPosition(kMargin + kIconSize / 2, -depth - height / 2);
        blocks.addChild(icon);
    }
    depth += height;
}

void HostDialog::addSlider(Node& blocks, float& depth) {
    constexpr float kHeight = 110, kButton = 48, kMiddle = 76;
    auto count = Label::create("1", 26);
    count->setPosition(kWidth / 2, -depth - 30);
    count_ = count.get();
    blocks.addChild(count);
    // The slider is 540 - 128 - 96 = 316 wide, from 112 to 428. The step buttons end at 80 and
    // begin at 460, so 32 stay free on either side.
    auto slider = Slider::create({kWidth - 4 * kMargin - 2 * kButton, 36});
    slider->setRange(1, maximum_);
    slider->setStep(1);
    slider->setValue(1, true);
    slider->setPosition(kWidth / 2, -depth - kMiddle);
    // Added after the first value is set, because showPrice() needs yes_, and on the first build
    // the buttons don't exist yet.
    slider->addHandler(kValueChanged, [this](Node*, int) { showPrice(); });
    slider_ = slider.get();
    blocks.addChild(slider);
    const auto addStep = [&](std::string_view frame, float x, int step) {
        auto button = Button::create("", 20, frame, {kButton, kButton});
        button->setName(step < 0 ? "host_less" : "host_more");
        button->setPosition(x, -depth - kMiddle);
        button->addHandler(kTouchUpInside, [this, step](Node*, int) { slider_->setValue(slider_->value() + step); });
        blocks.addChild(std::move(button));
    };
    addStep("sub_btn.png", kMargin + kButton / 2, -1);
    addStep("add_btn.png", kWidth - kMargin - kButton / 2, 1);
    depth += kHeight;
}

void HostDialog::addInput(Node& blocks, float& depth) {
    constexpr float kHeight = 60;
    auto box = EditBox::create({kWidth - 2 * kMargin, kHeight}, "edit_box");
    box->setName("host_input");
    box->setText(*content_.input);
    // Keeping the text in content_ lets answer() pass it on and lets a rebuild fill the new box
    // with it. The box owns this function, so it captures a plain pointer; a shared one would keep
    // the box alive for good.
    box->changed = [this, edited = box.get()] { content_.input = edited->getText(); };
    box->setPosition(kWidth / 2, -depth - 16 - kHeight / 2);
    blocks.addChild(std::move(box));
    depth += 16 + kHeight;
}

/// The chosen one is green.
void HostDialog::addChoices(Node& blocks, float& depth) {
    constexpr float kHeight = 52, kGap = 8;
    const auto count = static_cast<float>(content_.choices.size());
    // The gaps are taken off before dividing: three choices get (476 - 16) / 3, about 153 each,
    // four get (476 - 24) / 4 = 113, where the smaller font sets in.
    const float width = (kWidth - 2 * kMargin - (count - 1) * kGap) / count;
    const float font = count > 3 ? 16 : 20;
    for (std::size_t i = 0; i < content_.choices.size(); ++i) {
        const int number = static_cast<int>(i);
        auto button = Button::create(content_.choices[i], font, number == content_.choice ? "btn_green" : "btn_gray",
                                     {width, kHeight});
        button->setName("host_choice" + std::to_string(i));
        button->setPosition(kMargin + width / 2 + static_cast<float>(i) * (width + kGap), -depth - 16 - kHeight / 2);
        button->addHandler(kTouchUpInside, [this, number](Node*, int) {
            // The number is stored first, as the rebuild picks the green frame by it. No callback
            // runs here; the choice is told with the answer, and only if the dialog has an input.
            content_.choice = number;
            build();
        });
        blocks.addChild(std::move(button));
    }
    depth += 16 + kHeight;
}

void HostDialog::addPrice(Node& blocks, float& depth) {
    constexpr float kHeight = 46;
    constexpr float kCoinSize = 34;
    const float middle = -depth - kCoinSize / 2;
    auto coin = Sprite::create(content_.currency);
    fitInto(*coin, kCoinSize);
    // The coin spans 219 to 253, and the price starts at 262. Anchored at its left edge, the price
    // grows to the right and never over the coin.
    coin->setPosition(kWidth / 2 - kCoinSize, middle);
    blocks.addChild(coin);
    auto price = Label::create("", 26);
    price->setAnchorPoint(0, 0.5f);
    price->setPosition(kWidth / 2 - 8, middle);
    price->setColor(colors::kHeading);
    price_ = price.get();
    blocks.addChild(price);
    depth += kHeight;
}

void HostDialog::addButtons(Node& blocks, float& depth) {
    constexpr float kApart = 120;
    // The parent keeps the button alive, so the plain pointer returned here is good until the next
    // build.
    const auto add = [&](std::string_view frame, float x, bool yes) {
        auto button = Button::create("", 24, frame, {210, kButtonHeight});
        button->setPosition(x, -depth - kButtonHeight / 2);
        button->setName(yes ? "host_yes" : "host_no");
        button->addHandler(kTouchUpInside, [this, yes](Node*, int) { answer(yes); });
        blocks.addChild(button);
        return button.get();
    };
    // Two buttons stand at 150 and 390, with 30 between their edges. Without cancel the yes button
    // stands alone in the middle.
    if (content_.cancel) {
        add("btn_gray", kWidth / 2 - kApart, false)
            ->setTitle(content_.noTitle.empty() ? text("cancel_btn_label") : content_.noTitle);
    }
    yes_ = add(content_.yesFrame, kWidth / 2 + (content_.cancel ? kApart : 0), true);
    depth += kButtonHeight;
}

void HostDialog::addCross() {
    constexpr float kSide = 52, kFromEdge = 40;
    auto cross = Button::create("", 20, "red_close_btn.png", {kSide, kSide});
    cross->setName("host_close");
    // Placed from the panel's top right corner, so it needs the final height and belongs to the
    // panel rather than to the blocks.
    cross->setPosition(kWidth - kFromEdge, panel_->getContentSize().height - kFromEdge);
    cross->addHandler(kTouchUpInside, [this](Node*, int) { leave(); });
    panel_->addChild(std::move(cross));
}

void HostDialog::tell() {
    // The text and price are read when the journal runs this, not now, so changes made in between
    // are included. The captured reference keeps a dialog alive that was closed before then.
    Journal::getInstance().later([dialog = ref(this)] {
        Journal::getInstance().dialog(dialog->content_.text, dialog->content_.cancel ? 2 : 1, dialog->priceOfOne());
    });
}

// Without freeSeconds the price is fixed. With it, the price follows the remaining time: for 300
// free seconds, 400 left are priced by getGoldByTime, and from 300 down it is 0.
int HostDialog::priceOfOne() const {
    if (!content_.freeSeconds) return content_.price;
    const double left = endsAt_ - Director::getInstance().now();
    return left <= *content_.freeSeconds ? 0 : HostRef::named("CCCommonUtilsForLua").call<int>("getGoldByTime", left);
}

void HostDialog::showPrice() {
    const int count = slider_ ? slider_->value() : 1;
    if (count_) count_->setString(std::to_string(count) + " / " + std::to_string(maximum_));
    std::string title = content_.yesTitle.empty() ? text("confirm") : content_.yesTitle;
    // Multiplied as double, since a price of 50000 times a count of 50000 is 2.5 billion and would
    // overflow an int.
    if (price_) price_->setString(CC_CMDITOA(static_cast<double>(priceOfOne()) * count));
    if (endsAt_ > 0) {
        // Rounded to the nearest second, so 9.6 shows as 10. The lower bound covers a tick that
        // comes after the end.
        const int left = std::max(0, static_cast<int>(endsAt_ - Director::getInstance().now() + 0.5));
        title += " " + HostRef::named("CCCommonUtilsForLua").call<std::string>("timeLeftToCountDown", left);
    }
    yes_->setTitle(title);
}

void HostDialog::showSlider(int maximum) {
    // At least 1, because build() takes 0 as "no slider". A maximum of 0 or less thus still shows
    // a slider, with 1 as its only value.
    maximum_ = std::max(1, maximum);
    build();
}

void HostDialog::setContent(const DialogContent& content) {
    // Replaces everything, callbacks and typed text included, so a caller that wants to change one
    // thing starts from a copy of content().
    content_ = content;
    build();
}

void HostDialog::answer(bool yes, std::optional<int> count) {
    // Removal from the stack may drop the last other reference, and members are still used after
    // it.
    const auto alive = ref(this);
    // Without a slider maximum_ isn't above 0 and the range is 1 to 1. With a maximum of 5, a
    // given count of 9 becomes 5.
    const int chosen = std::clamp(count.value_or(slider_ ? slider_->value() : 1), 1, std::max(1, maximum_));
    const DialogContent content = content_;
    // Emptied before anything else runs, so a second answer, for example from a callback or the
    // timer, finds no callbacks left. The local copy is what gets called.
    content_.yes = content_.no = content_.closed = {};
    // The dialog goes first, so that a callback can show the next one without this one still being
    // on the stack.
    if (const auto stack = stack_.lock()) stack->remove(alive);
    // The count is the first argument in both cases. The typed text and the number of the choice
    // follow only when there is an input.
    if (!content.input) (yes ? content.yes : content.no)({chosen});
    else (yes ? content.yes : content.no)({chosen, *content.input, content.choice});
    // Runs after yes as well as after no, and last, so it can rely on their effects.
    content.closed();
}

void HostDialog::close() {
    const auto alive = ref(this);
    // Closing from code is no answer: yes and no are dropped, and only the closed callback is kept
    // to be run after removal.
    content_.yes = content_.no = {};
    const Value closed = std::exchange(content_.closed, {});
    if (const auto stack = stack_.lock()) stack->remove(alive);
    closed();
}

void HostDialog::enforceShow() {
    // From here on leave() does nothing, which covers the cross, taps outside and the countdown.
    // The buttons call answer() directly and still work.
    isEnforced_ = true;
    if (const auto stack = stack_.lock()) stack->raise(ref(this));
}

void HostDialog::onTap(float x, float y) {
    if (!panel_->isPointInside({x, y})) leave();
}

void HostDialog::leave() {
    if (isEnforced_) return;
    // A no button with a title of its own is a second choice rather than a refusal, so merely
    // leaving must not pick it. With the standard cancel title, leaving counts as no.
    if (!content_.noTitle.empty()) content_.no = {};
    answer(false);
}

// Holds the dialog weakly: a script may keep the handle long after the dialog is gone, and its
// calls then do nothing.
DialogHandle::DialogHandle(const std::shared_ptr<HostDialog>& dialog) : LocalObject("YesNoDialog"), dialog_(dialog) {
    // Its parts are not handed out.
    for (const char* part : {"m_btnText", "m_goldNum", "m_goldIcon", "m_btnOk"}) data.set(part, Value());
    // Any answer closes it.
    load({{"orders", Array{"setCloseOnNoButton"}}}, false);
    offer("setEnforceShow", [this] {
        if (const auto shown = dialog_.lock()) shown->enforceShow();
    });
    // Applies one change to a copy of the content and hands it back, which rebuilds the panel. A
    // slider that was moved before such a change starts at 1 again.
    const auto change = [this](const auto& set) {
        const auto shown = dialog_.lock();
        if (!shown) return;
        DialogContent content = shown->content();
        set(content);
        shown->setContent(content);
    };
    offer("showCancelButton", [change] { change([](DialogContent& c) { c.cancel = true; }); });
    for (const char* name : {"setYesButtonTitle", "setYesText"}) {
        // Titles arrive as text ids and are looked up here, whereas the sprite frame below is used
        // as it comes.
        offer(name,
              [change](const std::string& title) { change([&](DialogContent& c) { c.yesTitle = text(title); }); });
    }
    offer("setYesButtonSprite",
          [change](const std::string& frame) { change([&](DialogContent& c) { c.yesFrame = frame; }); });
    offer("setNoButtonTitle",
          [change](const std::string& title) { change([&](DialogContent& c) { c.noTitle = text(title); }); });
    offer("showSliderBar", [this](int maximum) {
        if (const auto shown = dialog_.lock()) shown->showSlider(maximum);
    });
    offer("setYesCallback", [change](const Value& yes) { change([&](DialogContent& c) { c.yes = yes; }); });
    offer("setCloseCallback", [change](const Value& closed) { change([&](DialogContent& c) { c.closed = closed; }); });
    // Goes through close(), so neither yes nor no is called, and it works on an enforced dialog
    // too.
    offer("closeSelf", [this] {
        if (const auto shown = dialog_.lock()) shown->close();
    });
}

std::shared_ptr<DialogHandle> Dialogs::show(DialogContent content) {
    auto dialog = std::make_shared<HostDialog>(stack_, std::move(content));
    stack_->show(dialog, false);
    // A question that comes from outside isn't agreed to by a tap that was meant for what it covers.
    if (!Director::getInstance().touches().isTouched()) underFinger::changedByItself(*dialog);
    dialog->tell();
    return std::make_shared<DialogHandle>(dialog);
}

void Dialogs::askCount(const std::string& itemId, const std::string& text, int most,
                       std::function<void(int count)> chosen) {
    // With nothing to choose from no dialog appears, and the callback is never called.
    if (most < 1) return;
    const HostRef services = HostRef::named("CCCommonUtilsForLua");
    DialogContent question;
    question.title = services.call<std::string>("getNameById", itemId);
    // The parameter hides the function text() here: callers pass the finished text, not an id.
    question.text = text;
    question.icon = services.call<std::string>("getIcon", itemId);
    // Only yes is set, so the callback doesn't hear of a cancelled question. The count is the
    // first value that answer() passes.
    question.yes = Function([chosen = std::move(chosen)](const Values& answer) -> Value {
        chosen(answer.empty() ? 1 : answer[0].integer(1));
        return {};
    });
    // The slider comes through the handle after showing, which lays the panel out a second time
    // with it.
    show(question)->call("showSliderBar", std::array{Value(most)});
}

void Dialogs::showNotEnoughGold() {
    DialogContent dialog = question("host_not_enough_gold", Function([](const Values&) -> Value {
                                        LocalHost::getInstance().fireEvent("showLiBaoView", {}, "showGoldBuyPanel");
                                        return {};
                                    }));
    dialog.yesTitle = text("host_get_gold");
    dialog.cancel = true;
    show(dialog);
}

// Null when the stack's top is another kind of popup, as well as when there is none.
std::shared_ptr<HostDialog> Dialogs::current() const { return std::dynamic_pointer_cast<HostDialog>(stack_->top()); }

void Dialogs::registerObjects() {
    addQuestions();
    addPurchases();
    addViews();
}

void Dialogs::addQuestions() {
    auto notices = std::make_shared<LocalObject>("TemporaryViewNoticController");
    auto confirmations = std::make_shared<LocalObject>("YesNoDialog");
    // Serves both objects below. Arguments come by position, so those that aren't used must keep
    // their places.
    const auto ask = [this](const std::string& content, const Value& yes, int gold, const Value&, const Value& no,
                            const Value& closed, const std::string& button, const std::string& icon) {
        DialogContent dialog = question(content, yes);
        dialog.price = gold;
        dialog.no = no;
        dialog.closed = closed;
        // A cancel button appears only if the caller gave something to call for no. Leaving by a
        // tap outside is possible either way.
        dialog.cancel = static_cast<bool>(no);
        dialog.yesTitle = button.empty() ? "" : text(button);
        // Beside a price stands what it is paid in.
        if (!icon.empty()) (gold > 0 ? dialog.currency : dialog.icon) = icon;
        return show(dialog);
    };
    notices->offer("YesNoDialog:show", ask);
    confirmations->offer("show", ask);
    notices->offer(
        "YesNoDialog:showTime", [this](const std::string& content, const Value& yes, int seconds,
                                       const std::string& button, const Value& isBuild, int whole, int gold) {
            DialogContent dialog = question(content, yes);
            dialog.seconds = seconds;
            dialog.yesTitle = button.empty() ? "" : text(button);
            // The last moments of a building are free.
            if (whole == 0 && gold == 0)
                dialog.freeSeconds =
                    isBuild.boolean(true) ? LocalHost::getInstance().object("GlobalData")->data.integer("freeSpdT") : 0;
            // The gold is for the whole time, where that is told.
            dialog.price =
                whole > 0 ? std::max(1, static_cast<int>(std::floor(double(gold) * seconds / whole + 0.5))) : gold;
            return show(dialog);
        });
    notices->offer("YesNoDialog:showCancelButton",
                   [](const Value& dialog) { HostRef(dialog).call("showCancelButton"); });
    confirmations->offer("showYesDialog", [this](const std::string& content, bool, const Value& yes, bool canCancel) {
        DialogContent dialog = question(content, yes);
        // The button can appear here without a callback for no.
        dialog.cancel = canCancel;
        return show(dialog);
    });
    confirmations->offer("showVariableTitle",
                         [this](const std::string& content, const Value& yes, const std::string& title) {
                             DialogContent dialog = question(content, yes);
                             dialog.title = title;
                             return show(dialog);
                         });
    confirmations->offer("showButtonAndGold",
                         [this](const std::string& content, const Value& yes, const std::string& button, double gold) {
                             DialogContent dialog = question(content, yes);
                             dialog.yesTitle = text(button);
                             // Rounded up, so 12.1 shows as 13 and the dialog never names less
                             // than the given amount.
                             dialog.price = static_cast<int>(std::ceil(gold));
                             return show(dialog);
                         });
    confirmations->offer("showQueueConfirm", [this](const std::string& content, const Value& yes,
                                                    const std::string& second, const std::string& line, int remaining,
                                                    int needed, const std::string& button, int gold) {
        const auto time = [](int seconds) {
            return HostRef::named("CCCommonUtilsForLua").call<std::string>("timeLeftToCountDown", seconds);
        };
        DialogContent dialog = question(content, yes);
        // The two times come after both texts in the arguments but are shown each below its own
        // text.
        dialog.detail = text(second) + "\n" + time(remaining) + "\n" + text(line) + "\n" + time(needed);
        dialog.yesTitle = text(button);
        dialog.price = gold;
        return show(dialog);
    });
    confirmations->offer("gotoPayTips", [this] { showNotEnoughGold(); });
    confirmations->offer("showResCost", [this](const std::string& content, const Value& yes, const std::string& button,
                                               bool, int amount, int resource) {
        DialogContent dialog = question(content, yes);
        dialog.yesTitle = text(button);
        dialog.price = amount;
        // For gold the content's preset currency icon stays.
        if (resource != WorldResourceType::Gold)
            dialog.currency =
                HostRef::named("CCCommonUtilsForLua").call<std::string>("getResourceIconByType", resource);
        return show(dialog);
    });
    Host::getInstance().add(notices->name(), notices);
    Host::getInstance().add(confirmations->name(), confirmations);
}

void Dialogs::addPurchases() {
    auto purchases = std::make_shared<LocalObject>("StoreBuyConfirmDialog");
    const auto askToBuy = [this](const std::string& icon, const std::string& title, const std::string& content,
                                 int price, const Value&, const Value& yes, const Value&, const Value& currency) {
        DialogContent dialog = question(content, yes);
        dialog.icon = icon;
        dialog.title = text(title);
        // Also remembered beyond this dialog; a new purchase question overwrites it.
        dialog.price = offeredPrice_ = price;
        // The value may be a resource type or an item id, and a missing one means gold. If no
        // resource icon is found, the same value is looked up as an item.
        if (const int type = currency.integer(WorldResourceType::Gold); type != WorldResourceType::Gold) {
            const HostRef common = HostRef::named("CCCommonUtilsForLua");
            dialog.currency = common.call<std::string>("getResourceIconByType", type);
            if (dialog.currency.empty()) dialog.currency = common.call<std::string>("getIcon", currency);
        }
        return show(dialog);
    };
    purchases->offer("showForLua", askToBuy);
    purchases->offer("showForLua2", askToBuy);
    Host::getInstance().add(purchases->name(), purchases);
}

/// They are shown by whoever makes them.
void Dialogs::addViews() {
    auto missing = std::make_shared<LocalObject>("ConfirmDialogView");
    missing->order("createForLua", [this](std::int64_t food, std::int64_t wood, std::int64_t iron, std::int64_t stone,
                                          std::int64_t silver, int gold, const Value& yes, const std::string& content,
                                          const std::string& button) {
        DialogContent dialog = question(content.empty() ? "host_missing" : content, yes);
        const HostRef services = HostRef::named("CCCommonUtilsForLua");
        for (const auto& [type, amount] : {std::pair{WorldResourceType::Food, food},
                                           {WorldResourceType::Wood, wood},
                                           {WorldResourceType::Iron, iron},
                                           {WorldResourceType::Stone, stone},
                                           {WorldResourceType::Silver, silver}}) {
            // Resources that aren't lacking are left out. The others get a line each, with the
            // break put before all but the first.
            if (amount <= 0) continue;
            dialog.detail += (dialog.detail.empty() ? "" : "\n") +
                             services.call<std::string>("getResourceNameByType", type) + ": " + std::to_string(amount);
        }
        dialog.yesTitle = text(button);
        dialog.price = gold;
        // It isn't put on the stack here but knows it, so that an answer can take it off once the
        // caller has shown it.
        auto view = std::make_shared<HostDialog>(stack_, std::move(dialog));
        // Dialogs::show() is bypassed, so the journal has to be told here.
        view->tell();
        return view;
    });
    auto tips = std::make_shared<LocalObject>("TipsView");
    tips->offer("create", [this](const std::string& content) {
        // Rules have nothing to agree to: yes stays empty, and the button only closes the view.
        DialogContent rules = question(content, {});
        rules.align = HAlign::Left;
        auto view = std::make_shared<HostDialog>(stack_, std::move(rules));
        view->tell();
        return view;
    });
    Host::getInstance().add(missing->name(), missing);
    Host::getInstance().add(tips->name(), tips);
}
