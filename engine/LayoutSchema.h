// What a layout file may hold, and the reader that turns one into a flat list of elements. The generator of bindings
// links it too, so it stands apart from the rest of the engine.
#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace layout {

/// A phone's window fills a tablet's with it.
constexpr float kTabletScale = 2.4F;

enum class Kind : std::uint8_t {
    Panel,
    Layer,
    Fill,
    Sprite,
    Frame,
    Bar,
    Label,
    RichText,
    Marquee,
    Button,
    Slider,
    EditBox,
    Scroll,
    Table,
    Particle,
    Spine,
    Model
};

/// How an element of that kind is written, and the node it becomes.
struct KindRule {
    std::string_view element;
    std::string_view nodeClass;
    std::string_view header;
};
const KindRule& ruleOf(Kind kind);

/// Attributes in the order in which a node takes them: what gives a size comes before the size.
enum class Key : std::uint8_t {
    Frame,
    Pressed,
    Disabled,
    Selected,
    Thumb,
    Progress,
    Insets,
    Face,
    Font,
    Align,
    VAlign,
    Size,
    Shrink,
    Outline,
    Color,
    TextColor,
    DisabledColor,
    Opacity,
    Anchor,
    Scale,
    Rotation,
    FlipX,
    At,
    Z,
    Tag,
    Visible,
    Clip,
    String,
    HintString,
    Input,
    Limit,
    MultiLine,
    Min,
    Max,
    Step,
    Value,
    Zoom,
    Enabled,
    Direction,
    Content,
    Bounce,
    Model,
    Action,
    Loop,
    // The rest is not for the node but for whoever loads the layout.
    Id,
    Text,
    Hint,
    Click,
    Change,
    Events,
    Document,
    Slot,
    Group,
    Effect,
    Repeat,
    Json,
    Atlas,
    Animation,
    Cell,
    Preview,
    Show,
    Hide,
    Enable,
    Disable,
    TouchOn,
    TouchOff,
    Move,
    Start
};

/// A share of the parent's length plus points: "100%-40" is {1, -40}.
struct Length {
    float share = 0;
    float points = 0;

    float of(float whole) const { return share * whole + points; }
    bool operator==(const Length&) const = default;
};

struct Attribute {
    Key key{};
    std::uint32_t bits = 0;  ///< a flag, a choice's position, events, or a colour as 0xRRGGBBAA
    std::string_view text;   ///< stays valid for the whole run
    Length x, y;             ///< points and sizes; a plain number is x.points
    bool onTablet = false;   ///< holds only there, in points of the window
};

struct Element {
    Kind kind{};
    bool document = false;  ///< its member and call-backs belong to the document controller
    std::int32_t parent = -1;
    std::int32_t scope = 0;
    std::uint32_t first = 0;  ///< the node's attributes in Document::attributes
    std::uint32_t count = 0;
    std::string_view id;
};

/// An attribute that is not for the node but for whoever loads the layout.
struct Hook {
    std::int32_t element = 0;
    Attribute attribute;
};

/// One property of one node over time.
struct Track {
    struct Frame {
        float time = 0;
        Attribute value;
    };
    std::int32_t element = 0;
    Key property{};
    bool eased = false;
    std::vector<Frame> frames;
};

struct Call {
    float time = 0;
    std::string_view function;
    bool document = false;  ///< of the document controller rather than of the owner
};

struct Timeline {
    std::string_view name;
    float seconds = 0;
    bool loop = false;
    bool autoPlay = false;
    std::vector<Track> tracks;
    std::vector<Call> calls;
};

/// The layout itself, or a sub-layout in it: each has its own timelines and its own document controller.
struct Scope {
    std::int32_t root = 0;
    std::string_view controller;
    std::vector<Timeline> timelines;
};

/// A layout with its sub-layouts put in. Parents come before their children.
struct Document {
    std::string_view name;
    std::string file;
    std::vector<int> sheets;
    std::optional<float> tablet;  ///< how much it is scaled up there as a whole, 0 for not at all
    std::vector<Element> elements;
    std::vector<Attribute> attributes;
    std::vector<Hook> hooks;
    std::vector<Scope> scopes;
    std::vector<std::int32_t> members;        ///< elements that the owner gets by name
    std::vector<std::string_view> functions;  ///< of the owner, called by buttons and timelines
    /// Changes when members or functions do: a binding that was made for other ones must not be used.
    std::uint32_t signature = 0;
    std::vector<std::string> errors;  ///< "file:line: error: ..."

    const Attribute* hook(std::int32_t element, Key key) const;
    /// The element of that id, or -1.
    std::int32_t find(std::string_view id) const;
};

/// The layout files below a folder, by name.
class Library {
public:
    explicit Library(std::filesystem::path folder);

    const std::map<std::string, std::string, std::less<>>& files() const { return files_; }
    /// Two files of one name.
    const std::vector<std::string>& errors() const { return errors_; }
    Document read(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> files_;
    std::vector<std::string> errors_;
};

/// The same text with a life as long as the run.
std::string_view keepText(std::string_view text);

}  // namespace layout
