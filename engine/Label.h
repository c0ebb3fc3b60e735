// Text in the scene.
#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"

enum class HAlign : std::uint8_t { Left, Center, Right };
enum class VAlign : std::uint8_t { Top, Center, Bottom };

/// A laid-out piece of text: measured at once, rasterized when it is first drawn. Shared by all labels that show it.
class TextImage;

/// One text, wrapped when it has a width. Anchored at its middle.
class Label : public Node {
public:
    Label();
    static std::shared_ptr<Label> create(std::string text = {}, float fontSize = 20, std::string_view font = {});

    const std::string& getString() const { return text_; }
    void setString(std::string text);
    template <std::integral T>
    void setString(T number) {
        setString(std::to_string(number));
    }

    float getFontSize() const { return fontSize_; }
    void setFontSize(float size);
    /// Bold fonts and bitmap fonts (".fnt") are shown in bold, those whose name speaks of a border with an outline.
    void setFontName(std::string_view name);
    /// The area to fill: a width wraps the text, a height places it by the vertical alignment; 0 leaves an axis free.
    void setDimensions(Size dimensions);
    Size getDimensions() const { return dimensions_; }
    void setAlignment(HAlign horizontal);
    void setAlignment(HAlign horizontal, VAlign vertical);
    HAlign getAlignment() const { return hAlign_; }
    /// Shrinks the text until it fits the dimensions instead of running over.
    void setShrinkToFit(bool shrink);
    void enableOutline(Color4 color, int size);

    void setContentSize(Size size) override { setDimensions(size); }

protected:
    Size measure() const override;
    void draw(Canvas& canvas, const Paint& paint) override;

private:
    void changed();

    std::string text_;
    float fontSize_ = 20;
    Size dimensions_;
    HAlign hAlign_ = HAlign::Center;
    VAlign vAlign_ = VAlign::Center;
    Color4 outline_{0, 0, 0, 0};
    int outlineSize_ = 0;
    bool bold_ = false;
    bool shrink_ = false;
    mutable std::shared_ptr<const TextImage> image_;
};

/// Text with marks for colours, sizes, pictures and links: `[color=ff0000]..[/color]`, `[size=24]..[/size]`,
/// `[img=frame.png]`, `[link=key]..[/link]`, and line breaks.
class RichText : public Node {
public:
    RichText();
    static std::shared_ptr<RichText> create(std::string text, float fontSize, float width);

    void setString(std::string text);
    const std::string& getString() const { return text_; }
    void setWidth(float width);
    void setFontSize(float size);
    /// Called with the key of a tapped link.
    std::function<void(const std::string&)> linkTouched;

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

private:
    void build();

    std::string text_;
    float fontSize_ = 20;
    float width_ = 0;
    std::vector<std::pair<Node*, std::string>> links_;
};

/// A one-line text that runs through its area when it is wider than it.
class Marquee : public Node {
public:
    enum Style { Left = 0, Right = 1, Up = 2 };

    Marquee();
    static std::shared_ptr<Marquee> create(std::string text, float fontSize, Size area);

    void setString(std::string text);
    const std::string& getString() const;
    void setStyle(int style);
    int getStyle() const { return style_; }
    void setFontSize(float size);
    void setContentSize(Size size) override;
    Label* getLabel() const { return label_; }

private:
    void restart();
    void run(float dt);

    Label* label_;
    int style_ = Left;
    float offset_ = 0;
};
