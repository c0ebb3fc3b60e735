// Nodes that a player works with: buttons, sliders, switches and edit boxes.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Texture.h"

class Label;

/// Bits of what can happen to a control; a handler names the ones it wants.
enum ControlEvent : int {
    kTouchDown = 1,
    kTouchDragInside = 2,
    kTouchDragOutside = 4,
    kTouchDragEnter = 8,
    kTouchDragExit = 16,
    kTouchUpInside = 32,
    kTouchUpOutside = 64,
    kTouchCancel = 128,
    kValueChanged = 256,
};

enum class ControlState : std::uint8_t { Normal, Highlighted, Disabled, Selected };
constexpr int kControlStates = 4;

class Control : public Node {
public:
    using Handler = std::function<void(Node* sender, int event)>;

    Control();

    /// `name` is the handler's name in the layout, by which a tester finds a button without a name of its own.
    void addHandler(int events, Handler handler, std::string_view name = {});
    std::string_view getHandlerName() const;
    /// Calls every handler that wants the event. A handler may close the screen that holds this control.
    void send(int event);

    bool isEnabled() const { return enabled_; }
    virtual void setEnabled(bool enabled);
    bool isSelected() const { return selected_; }
    virtual void setSelected(bool selected);
    bool isHighlighted() const { return highlighted_; }
    virtual void setHighlighted(bool highlighted);
    ControlState getState() const;

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void touchLost(const Touch& touch) override { touchCancelled(touch); }
    void onExit() override;

protected:
    /// The state changed: pictures and titles follow.
    virtual void stateChanged() {}

private:
    struct Entry {
        int events;
        Handler function;
        std::string name;
    };
    std::vector<Entry> handlers_;
    bool enabled_ = true;
    std::optional<int> finger_;
    bool selected_ = false;
    bool highlighted_ = false;
    bool inside_ = false;
};

/// A background and a title, each with a look for every state; what a state lacks, the normal one gives.
class Button : public Control {
public:
    Button();
    static std::shared_ptr<Button> create(std::string title, float fontSize, std::string_view frameName, Size size);

    void setTitle(std::string title);
    void setTitleForState(std::string title, ControlState state);
    /// The title that shows now.
    const std::string& getTitle() const;
    void setTitleColorForState(Color3 color, ControlState state);
    void setTitleSize(float size);
    void setFrameForState(std::string_view frameName, ControlState state);
    /// Without a background only the area takes touches.
    void setBackgroundVisible(bool visible) { hasBackground_ = visible; }
    void setZoomOnTouch(bool zoom) { zoom_ = zoom; }
    Label* getTitleLabel() const { return label_; }
    using Control::setContentSize;
    void setContentSize(Size size) override;

protected:
    void stateChanged() override;
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    struct Look {
        std::string title;
        SpriteFramePtr frame;
        Color3 color;
        bool hasTitle = false;
        bool hasColor = false;
    };
    void apply();

    Look looks_[kControlStates];
    Label* label_;
    Vec2 restScale_{1, 1};
    bool zoom_ = true;
    bool zoomed_ = false;
    bool hasBackground_ = true;
};

/// A value between two bounds, dragged by a thumb. Equal or reversed bounds work: the value is then the first bound,
/// or runs from the high end to the low one.
class Slider : public Control {
public:
    Slider();
    static std::shared_ptr<Slider> create(Size size);

    void setRange(double minimum, double maximum);
    double getMinimum() const { return minimum_; }
    double getMaximum() const { return maximum_; }
    double getValue() const { return value_; }
    /// Kept within the bounds. Tells the handlers (kValueChanged) unless `silent`.
    void setValue(double value, bool silent = false);
    /// The whole number nearest to the value.
    int value() const;
    /// Steps of 1 make the slider stop at whole numbers; 0 is smooth.
    void setStep(double step) { step_ = step; }
    void setFrames(std::string_view track, std::string_view progress, std::string_view thumb);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    void follow(float x, float y);

    double minimum_ = 0;
    double maximum_ = 1;
    double value_ = 0;
    double step_ = 0;
    SpriteFramePtr track_, progress_, thumb_;
};

/// A field that the player types into. A limit counts characters as they are seen.
class EditBox : public Control {
public:
    /// The keyboard that comes up, and with it what can be typed: digits, masked digits, no blanks.
    enum class Input : std::uint8_t { Any, Number, Password, Email };

    EditBox();
    ~EditBox() override;
    static std::shared_ptr<EditBox> create(Size size, std::string_view frameName = {});

    const std::string& getText() const { return text_; }
    /// Set by code: changes the text without telling anybody.
    void setText(std::string text);
    void setPlaceHolder(std::string text);
    const std::string& getPlaceHolder() const { return placeHolder_; }
    void setMaxLength(int characters) { maxLength_ = characters; }
    void setInput(Input input) { input_ = input; }
    void setTakesEmoji(bool takes) { takesEmoji_ = takes; }
    void setMultiLine(bool multiLine);
    void setFrame(std::string_view frameName);
    void setFontSize(float size);
    void setFontColor(Color3 color);

    /// What the player does: opens the keyboard, types, confirms with the return key or leaves.
    void open();
    void close();
    bool isOpen() const { return open_; }
    /// Replaces the text as typing does: limits and kinds apply, `changed` is told.
    void type(const std::string& text);
    void insert(const std::string& text);
    void erase();
    void pressReturn();

    std::function<void()> began, changed, ended, returned;  ///< `returned` follows `ended`, however the player leaves

    using Control::setContentSize;
    void setContentSize(Size size) override;
    void onTouchEnded(float x, float y) override;
    void onExit() override {
        close();
        Control::onExit();
    }

    /// The box that takes the keyboard, or nothing.
    static EditBox* focused();

protected:
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    void refresh();
    std::string accepted(const std::string& text) const;

    std::string text_;
    std::string placeHolder_;
    int maxLength_ = 0;
    int caretTimer_ = 0;
    Input input_ = Input::Any;
    bool multiLine_ = false;
    bool takesEmoji_ = true;
    bool open_ = false;
    bool caretShown_ = false;
    Color3 fontColor_{0, 0, 0};
    SpriteFramePtr frame_;
    Label* label_;
};
