// The host's own dialogs: confirmations, and purchases with a count to choose.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Label.h"
#include "local/LocalObject.h"
#include "local/PopupStack.h"

class Button;
class Label;
class Slider;

/// What a dialog says and does. The actions get the chosen count.
struct DialogContent {
    std::string title;
    std::string text;
    /// What is said below the text.
    std::string detail = {};
    HAlign align = HAlign::Center;
    std::string icon = {};
    std::string yesTitle = {};
    std::string noTitle = {};
    std::string yesFrame = "btn_green";
    int price = 0;
    /// The picture beside the price.
    std::string currency = "ui_gold.png";
    int seconds = 0;
    /// The price is that of the time left, but for so many seconds at its end.
    std::optional<int> freeSeconds = {};
    /// A text to write, and one of several to choose: "yes" gets them after the count.
    std::optional<std::string> input = {};
    std::vector<std::string> choices = {};
    int choice = 0;
    bool cancel = false;
    /// A cross in the corner: where both buttons lead on, the way out must be seen.
    bool cross = false;
    Value yes = {};
    Value no = {};
    Value closed = {};
};

/// A dialog on the window. It closes before its action runs, so that the action finds the screen below on top.
class HostDialog : public HostScreen {
public:
    HostDialog(std::weak_ptr<PopupStack> stack, DialogContent content);

    void answer(bool yes, std::optional<int> count = {});
    /// Without an answer.
    void close();
    /// Over whatever holds the player, too, and until he answers.
    void enforceShow();
    /// A "no" with a title of its own is a choice, not the way out.
    void leave();
    void showSlider(int maximum);
    void setContent(const DialogContent& content);
    const DialogContent& content() const { return content_; }
    /// Tells the journal of it once the caller has finished with it.
    void tell();
    int priceOfOne() const;

    /// A tap outside the panel refuses.
    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override;

private:
    void build();
    void addTitle(Node& blocks, float& depth);
    void addMessage(Node& blocks, float& depth);
    void addSlider(Node& blocks, float& depth);
    void addInput(Node& blocks, float& depth);
    void addChoices(Node& blocks, float& depth);
    void addPrice(Node& blocks, float& depth);
    void addButtons(Node& blocks, float& depth);
    void addCross();
    void showPrice();

    std::weak_ptr<PopupStack> stack_;
    DialogContent content_;
    NodePtr panel_;
    Button* yes_ = nullptr;
    Slider* slider_ = nullptr;
    Label* count_ = nullptr;
    Label* price_ = nullptr;
    int maximum_ = 0;
    bool isEnforced_ = false;
    double endsAt_ = 0;
};

/// How features hold a shown dialog.
class DialogHandle : public LocalObject {
public:
    explicit DialogHandle(const std::shared_ptr<HostDialog>& dialog);

private:
    std::weak_ptr<HostDialog> dialog_;
};

/// The host objects that show dialogs.
class Dialogs {
public:
    explicit Dialogs(std::shared_ptr<PopupStack> stack) : stack_(std::move(stack)) {}

    void registerObjects();
    std::shared_ptr<DialogHandle> show(DialogContent content);
    /// How many of an item: one to `most`.
    void askCount(const std::string& itemId, const std::string& text, int most, std::function<void(int count)> chosen);
    void showNotEnoughGold();
    /// What the last purchase dialog asked for one piece.
    int offeredPrice() const { return offeredPrice_; }
    /// The dialog that is open on top, or nothing.
    std::shared_ptr<HostDialog> current() const;

private:
    void addQuestions();
    void addPurchases();
    void addViews();

    std::shared_ptr<PopupStack> stack_;
    int offeredPrice_ = 0;
};
