/*
 * Builds trees of nodes from layout documents. findLayout() reads a document once and keeps it
 * under its bare name; loadLayout() walks its elements in order, makes a node for each, applies
 * the attributes and hangs it under its parent, and at the end connects the animations. Node i
 * always belongs to element i, and a parent must stand before its children; the lookups here rest
 * on both. Nodes and animations go on referring to the document, so forgetLayouts() sets documents
 * aside instead of destroying them.
 */
#include "engine/Layout.h"

#include <algorithm>
#include <unordered_map>

#include "engine/AnimationManager.h"
#include "engine/Caption.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/StandIns.h"

using layout::Attribute;
using layout::Document;
using layout::Element;
using layout::Key;
using layout::Kind;

namespace {

constexpr std::string_view kButtonFrame = "common_btn.png";
constexpr std::string_view kPanelFrame = "common_panel.png";
constexpr std::string_view kEditFrame = "common_input_bg.png";
constexpr Size kButtonSize{180, 60};
constexpr float kButtonFont = 24;
constexpr int kOutlineSize = 2;

// The documents are held by pointer, so their addresses stay the same when the map grows or when
// they move to the forgotten ones. The keys are mere views, and their text must live as long as
// the map's entry.
struct Cache {
    std::unique_ptr<layout::Library> library;
    std::unordered_map<std::string_view, std::unique_ptr<Document>> documents;
    /// Nodes made from a forgotten layout still point at it.
    std::vector<std::unique_ptr<Document>> forgotten;
};

Cache& cache() {
    static Cache cache;
    return cache;
}

std::string_view baseName(std::string_view path) {
    // Without a slash the search gives npos, and npos + 1 is 0, so nothing is removed. The name
    // ends at its first dot: "ui/shop.main.txt" becomes "shop".
    path.remove_prefix(path.find_last_of('/') + 1);
    return path.substr(0, path.find('.'));
}

// Gives the first attribute with this key. One that is present but empty gives the empty text and
// not the fallback. The result is a view into the document or of the fallback, so it must not
// outlive them.
std::string_view textOf(const Document& document, const Element& element, Key key, std::string_view otherwise = {}) {
    for (std::uint32_t i = 0; i < element.count; ++i) {
        const Attribute& attribute = document.attributes[element.first + i];
        if (attribute.key == key) return attribute.text;
    }
    return otherwise;
}

NodePtr makeNode(const Document& document, const Element& element) {
    switch (element.kind) {
        case Kind::Panel:
        case Kind::Particle:
        case Kind::Spine: return std::make_shared<Node>();
        case Kind::Layer: return std::make_shared<Layer>();
        case Kind::Fill: return LayerColor::create(Color4{}, Size{});
        case Kind::Sprite: return std::make_shared<Sprite>();
        case Kind::Frame: return Scale9Sprite::create(kPanelFrame);
        case Kind::Bar: return std::make_shared<ProgressBar>();
        case Kind::Label: return std::make_shared<Label>();
        case Kind::RichText: return std::make_shared<RichText>();
        case Kind::Marquee: return std::make_shared<Marquee>();
        // These defaults are set before the attributes are applied, so a layout only names what
        // differs.
        case Kind::Button: {
            auto button = std::make_shared<Button>();
            button->setFrameForState(kButtonFrame, ControlState::Normal);
            button->setContentSize(kButtonSize);
            button->setTitleSize(kButtonFont);
            return button;
        }
        case Kind::Slider: return std::make_shared<Slider>();
        // The frame is handed over at creation, because setFrame() has no case for an edit box and
        // passes over it later.
        case Kind::EditBox: return EditBox::create({}, textOf(document, element, Key::Frame, kEditFrame));
        case Kind::Scroll: return std::make_shared<ScrollView>();
        case Kind::Table: return std::make_shared<TableView>();
        case Kind::Model: return ModelNode::create(std::string(textOf(document, element, Key::Model)));
    }
    return nullptr;
}

// The bits hold red, green, blue and alpha from the highest byte down: 0xFF800040 gives 255, 128,
// 0. The alpha, here 0x40, is left out, and apply() takes it from the lowest byte where it is
// wanted.
Color3 colorOf(const Attribute& attribute) {
    const std::uint32_t bits = attribute.bits;
    return {std::uint8_t(bits >> 24), std::uint8_t(bits >> 16), std::uint8_t(bits >> 8)};
}

// Nothing is checked at run time: the node must really be a T. That holds as long as the kind
// passed along is the one makeNode() made the node from.
template <class T>
T& as(Node& node) {
    return static_cast<T&>(node);
}

// The state counts for buttons alone; the other kinds have a single frame, which the latest call
// replaces.
void setFrame(Node& node, Kind kind, std::string_view name, ControlState state) {
    switch (kind) {
        case Kind::Sprite: as<Sprite>(node).setFrame(name); break;
        case Kind::Frame: as<Scale9Sprite>(node).setFrame(name); break;
        case Kind::Bar: as<ProgressBar>(node).setFrame(name); break;
        case Kind::Button:
            // The word "none" stands for no background at all and is not looked up as a frame.
            if (name == "none") as<Button>(node).setBackgroundVisible(false);
            else as<Button>(node).setFrameForState(name, state);
            break;
        default: break;
    }
}

void setString(Node& node, Kind kind, std::string_view text) {
    switch (kind) {
        case Kind::Label: as<Label>(node).setString(std::string(text)); break;
        case Kind::RichText: as<RichText>(node).setString(std::string(text)); break;
        case Kind::Marquee: as<Marquee>(node).setString(std::string(text)); break;
        case Kind::Button: as<Button>(node).setTitle(std::string(text)); break;
        case Kind::EditBox: as<EditBox>(node).setText(std::string(text)); break;
        default: break;
    }
}

void setFont(Node& node, Kind kind, float size) {
    switch (kind) {
        case Kind::Label: as<Label>(node).setFontSize(size); break;
        case Kind::RichText: as<RichText>(node).setFontSize(size); break;
        case Kind::Marquee: as<Marquee>(node).setFontSize(size); break;
        case Kind::Button: as<Button>(node).setTitleSize(size); break;
        case Kind::EditBox: as<EditBox>(node).setFontSize(size); break;
        default: break;
    }
}

void setSize(Node& node, Kind kind, Size size) {
    switch (kind) {
        // The height is dropped here, as this kind takes no more than a width to wrap at.
        case Kind::RichText: as<RichText>(node).setWidth(size.width); break;
        case Kind::Scroll:
        // Sets the visible window; the area that scrolls inside it comes from the Content key.
        case Kind::Table: as<ScrollView>(node).setViewSize(size); break;
        default: node.setContentSize(size); break;
    }
}

// Puts one attribute on a node. Several cases cast without a look at the kind, so a document may
// give such a key only to elements of a fitting kind, for example Insets to a Frame. The
// attributes arrive in the document's order, and some build on what earlier ones have set.
void apply(Node& node, Kind kind, const Attribute& attribute, Size parent) {
    const float number = attribute.x.points;
    const bool flag = attribute.bits != 0;
    const std::string_view text = attribute.text;
    // Positions and sizes are resolved against the parent's size; the plain numbers above use the
    // points alone.
    const Vec2 point{attribute.x.of(parent.width), attribute.y.of(parent.height)};
    switch (attribute.key) {
        case Key::Frame: setFrame(node, kind, text, ControlState::Normal); break;
        case Key::Pressed: setFrame(node, kind, text, ControlState::Highlighted); break;
        case Key::Disabled: setFrame(node, kind, text, ControlState::Disabled); break;
        case Key::Selected: setFrame(node, kind, text, ControlState::Selected); break;
        case Key::Insets:
            // The two lengths serve as a store for four plain numbers here, so the shares are not
            // taken of the parent.
            as<Scale9Sprite>(node).setInsets(attribute.x.share, attribute.x.points, attribute.y.share,
                                             attribute.y.points);
            break;
        case Key::Face: as<Label>(node).setFontName(text); break;
        case Key::Font: setFont(node, kind, number); break;
        case Key::Align: as<Label>(node).setAlignment(static_cast<HAlign>(attribute.bits)); break;
        case Key::VAlign:
            // Passes the present horizontal alignment along, as the Align case leaves the vertical
            // one alone. The two keys can therefore come in either order.
            as<Label>(node).setAlignment(as<Label>(node).getAlignment(), static_cast<VAlign>(attribute.bits));
            break;
        // A length that comes out below zero counts as 0.
        case Key::Size: setSize(node, kind, {std::max(point.x, 0.0f), std::max(point.y, 0.0f)}); break;
        case Key::Shrink: as<Label>(node).setShrinkToFit(flag); break;
        case Key::Outline: {
            const Color3 color = colorOf(attribute);
            as<Label>(node).enableOutline({color.r, color.g, color.b, std::uint8_t(attribute.bits)}, kOutlineSize);
            break;
        }
        case Key::Color:
            node.setColor(colorOf(attribute));
            // An opaque colour leaves the opacity untouched. Setting 255 here would undo an
            // Opacity key that came earlier.
            if ((attribute.bits & 0xff) != 0xff) node.setOpacity(std::uint8_t(attribute.bits));
            break;
        case Key::TextColor:
            if (kind == Kind::Button) as<Button>(node).setTitleColorForState(colorOf(attribute), ControlState::Normal);
            else as<EditBox>(node).setFontColor(colorOf(attribute));
            break;
        case Key::DisabledColor:
            as<Button>(node).setTitleColorForState(colorOf(attribute), ControlState::Disabled);
            break;
        case Key::Opacity: node.setOpacity(std::uint8_t(std::clamp(number, 0.0f, 255.0f))); break;
        case Key::Anchor:
            // A layer can be placed without regard to its anchor. Where the layout names an
            // anchor, this makes it count for the position.
            if (kind == Kind::Fill || kind == Kind::Layer) node.setIgnoreAnchorPointForPosition(false);
            node.setAnchorPoint(number, attribute.y.points);
            break;
        case Key::Scale: node.setScale(number, attribute.y.points); break;
        case Key::Rotation: node.setRotation(number); break;
        case Key::FlipX: as<Sprite>(node).setFlippedX(flag); break;
        case Key::At: node.setPosition(point); break;
        case Key::Z: node.setZOrder(int(number)); break;
        case Key::Tag: node.setTag(int(number)); break;
        case Key::Visible: node.setVisible(flag); break;
        case Key::Clip: node.setClipping(flag); break;
        case Key::String: setString(node, kind, text); break;
        case Key::HintString: as<EditBox>(node).setPlaceHolder(std::string(text)); break;
        case Key::Input: as<EditBox>(node).setInput(static_cast<EditBox::Input>(attribute.bits)); break;
        case Key::Limit: as<EditBox>(node).setMaxLength(int(number)); break;
        case Key::MultiLine: as<EditBox>(node).setMultiLine(flag); break;
        // Changes one end of the range and keeps the other, so Min and Max can each be given
        // alone.
        case Key::Min: as<Slider>(node).setRange(number, as<Slider>(node).getMaximum()); break;
        case Key::Max: as<Slider>(node).setRange(as<Slider>(node).getMinimum(), number); break;
        case Key::Step: as<Slider>(node).setStep(number); break;
        case Key::Value:
            if (kind == Kind::Bar) as<ProgressBar>(node).setPercentage(number);
            else as<Slider>(node).setValue(number, true);
            break;
        case Key::Zoom: as<Button>(node).setZoomOnTouch(flag); break;
        case Key::Enabled: as<Control>(node).setEnabled(flag); break;
        case Key::Direction: as<ScrollView>(node).setDirection(static_cast<Direction>(attribute.bits)); break;
        case Key::Content: {
            // The content is measured against the view itself and not against the parent, so Size
            // has to come before Content in the document.
            const Size view = as<ScrollView>(node).getViewSize();
            as<ScrollView>(node).setScrollSize({attribute.x.of(view.width), attribute.y.of(view.height)});
            break;
        }
        case Key::Bounce: as<ScrollView>(node).setBounceable(flag); break;
        // Keys that are read elsewhere pass without effect, such as Model in makeNode() or Thumb
        // and Action in applyTogether().
        default: break;
    }
}

/// A slider's frames and a model's first action need several attributes at once.
void applyTogether(Node& node, const Document& document, const Element& element) {
    const auto text = [&](Key key) { return textOf(document, element, key); };
    // Progress and Thumb are looked at only when there is a Frame; otherwise the slider keeps the
    // look it was made with.
    if (element.kind == Kind::Slider && !text(Key::Frame).empty()) {
        as<Slider>(node).setFrames(text(Key::Frame), text(Key::Progress), text(Key::Thumb));
    } else if (element.kind == Kind::Model && !text(Key::Action).empty()) {
        // The action repeats unless Loop says "no"; a missing key repeats, too.
        as<ModelNode>(node).playAction(std::string(text(Key::Action)), text(Key::Loop) != "no");
    }
}

/// Whether the element stands on a button before it that has no title of its own, as a caption or a price does; a frame that
/// looks like one counts, too. Rows that can be pressed hold other texts.
bool isOnButton(const LoadedLayout& loaded, const Element& element, Vec2 at) {
    // Anything higher than this is taken for a row and not for a button.
    constexpr float kHighest = 100;
    const Document& document = *loaded.document;
    // The label itself is not among the nodes yet, so the search covers just the elements before
    // it.
    for (std::size_t i = 0; i < loaded.nodes.size(); ++i) {
        const Element& other = document.elements[i];
        const bool isButton = other.kind == Kind::Button;
        if (!isButton && other.kind != Kind::Frame) continue;
        const bool isWithin = element.parent == static_cast<std::int32_t>(i);
        const Rect area = loaded.nodes[i]->getBoundingBox();
        // A child of the button counts wherever it lies. Any other label must share the button's
        // parent, so that both are measured in the same coordinates, and its position must fall
        // inside the button's box.
        if (!isWithin && (other.parent != element.parent || !area.contains(at))) continue;
        // A button that names no frame is judged by the default one that makeNode() gave it.
        if (area.height <= kHighest &&
            standIns::kindOf(textOf(document, other, Key::Frame, isButton ? kButtonFrame : std::string_view())) ==
                StandIn::Button)
            return true;
    }
    return false;
}

/// A scroll view starts at the top of its content.
void showTop(ScrollView& view) { view.setContentOffset({0, view.getViewSize().height - view.getScrollSize().height}); }

void makeAnimations(LoadedLayout& loaded) {
    const Document& document = *loaded.document;
    // One place for each scope, under the same index. Scopes that are skipped below leave a null
    // pointer there, which users of the list have to expect.
    loaded.animations.resize(document.scopes.size());
    for (std::size_t i = 0; i < document.scopes.size(); ++i) {
        const layout::Scope& scope = document.scopes[i];
        // The first scope gets a manager even when it has nothing to play; the others need a
        // timeline or a controller.
        if (i > 0 && scope.timelines.empty() && scope.controller.empty()) continue;
        const NodePtr& root = loaded.nodes[static_cast<std::size_t>(scope.root)];
        loaded.animations[i] = std::make_shared<AnimationManager>(scope, root);
        for (const layout::Timeline& timeline : scope.timelines) {
            for (const layout::Track& track : timeline.tracks) {
                // A track names its target by the element's index, which is also the node's. All
                // nodes must therefore exist before this runs.
                loaded.animations[i]->addTarget(track.element, loaded.nodes[static_cast<std::size_t>(track.element)]);
            }
        }
    }
}

}  // namespace

const Document* findLayout(std::string_view name) {
    Cache& all = cache();
    name = baseName(name);
    // A document with errors stays in the cache as well, so it is neither read nor reported again
    // until forgetLayouts(); each request for it just gives null.
    if (const auto found = all.documents.find(name); found != all.documents.end()) {
        return found->second->errors.empty() ? found->second.get() : nullptr;
    }
    if (!all.library) all.library = std::make_unique<layout::Library>(files::dataPath() + "/layouts");
    auto document = std::make_unique<Document>(all.library->read(name));
    for (const std::string& error : document->errors) logging::warn("layout " + std::string(name) + ": " + error);
    // The key must not point at the caller's name, which may be gone after this call; keepText()
    // supplies the text that stays.
    const auto place = all.documents.emplace(layout::keepText(name), std::move(document)).first;
    return place->second->errors.empty() ? place->second.get() : nullptr;
}

// Without an area the window's size is what the outermost element is measured against. When the
// layout is missing or has errors, the result has a null document and no nodes, so callers must
// check it before they use the root.
LoadedLayout loadLayout(std::string_view name, std::optional<Size> area) {
    LoadedLayout loaded;
    loaded.document = findLayout(name);
    if (!loaded.document) return loaded;
    const Document& document = *loaded.document;
    const Size window = area ? *area : Director::getInstance().getWinSize();
    const bool isOnTablet = Director::getInstance().isTablet();
    // A scale of zero or less is replaced by 1, as the points are divided by it below.
    const float tablet = document.tablet.value_or(layout::kTabletScale), scale = tablet > 0 ? tablet : 1;
    loaded.nodes.reserve(document.elements.size());
    for (const Element& element : document.elements) {
        NodePtr node = makeNode(document, element);
        // The parent's node is fetched by index, so it must already be made; a negative index
        // marks an element without a parent.
        Node* parent = element.parent < 0 ? nullptr : loaded.nodes[static_cast<std::size_t>(element.parent)].get();
        // Children of a scroll view go into its container, so that they move with the content and
        // take their shares of the content's size.
        if (parent && document.elements[static_cast<std::size_t>(element.parent)].kind == Kind::Scroll) {
            parent = as<ScrollView>(*parent).getContainer();
        }
        // The parent has all its attributes by now, so its size is settled before a child asks for
        // a share of it.
        const Size space = parent ? parent->getContentSize() : window;
        for (std::uint32_t i = 0; i < element.count; ++i) {
            // A copy, because the document is shared by all loads and a change to it would be
            // divided again at the next one.
            Attribute attribute = document.attributes[element.first + i];
            if (attribute.onTablet) {
                // Elsewhere than on a tablet these are passed over. On a tablet a value replaces
                // an earlier one with the same key, so it has to stand after the general one.
                if (!isOnTablet) continue;
                // With a scale of 2, an x of 300 points becomes 150. Shares are left alone, as
                // they follow the parent's size anyway.
                attribute.x.points /= scale;
                attribute.y.points /= scale;
            }
            apply(*node, element.kind, attribute, space);
        }
        // Waits for the end of the loop, as does the scroll offset below: both need values that
        // several attributes set together.
        if (element.kind == Kind::Slider || element.kind == Kind::Model) applyTogether(*node, document, element);
        if (element.kind == Kind::Scroll) showTop(as<ScrollView>(*node));
        // Needs the final position, and must run before the node joins the list that is searched.
        if (element.kind == Kind::Label && isOnButton(loaded, element, node->getPosition()))
            makeCaption(as<Label>(*node));
        if (!element.id.empty()) node->setName(element.id);
        // The order set by the Z key is handed on, so that adding the node does not lose it.
        if (parent) parent->addChild(node, node->getZOrder());
        loaded.nodes.push_back(std::move(node));
    }
    // The first element is the root, so a document must have at least one.
    loaded.root = loaded.nodes.front();
    makeAnimations(loaded);
    return loaded;
}

void forgetLayouts() {
    Cache& all = cache();
    // The next findLayout() opens the library anew and so reads the layouts again.
    all.library.reset();
    // Only the ownership moves; the documents stay at their addresses, and pointers handed out
    // earlier remain valid.
    for (auto& [name, document] : all.documents) all.forgotten.push_back(std::move(document));
    all.documents.clear();
}
