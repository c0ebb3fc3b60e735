/*
 * Turns a layout into a working screen. open works out the size, calls load to build the nodes and
 * connect buttons, document controllers and timelines, adds the root to the screen, and lets fill
 * set the texts, tables and effects. These steps read the same document through loaded_, so load
 * has to succeed before the others run. Later a press arrives in pressed, which runs the layout's
 * own actions and then the owner's method. The screen is held weakly, and calls to its methods are
 * dropped once it is gone.
 */
#include "Editor/ScreenBinding.h"

#include "CommonLib/debug.h"
#include "Editor/CustomUtility.h"
#include "Editor/Documents.h"
#include "Editor/GroupSmoker.h"
#include "Editor/TableViewSmoker.h"
#include "Editor/TextSmoker.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "host/CommonDevice.h"

using layout::Attribute;
using layout::Document;
using layout::Hook;
using layout::Key;
using layout::Kind;

std::map<std::string, DocumentController, std::less<>> ccb;

namespace {

/// What a tablet's window has room for when the layout is scaled up.
Size tabletArea(float scale) {
    // At the usual scale the area is a fixed 640 by 852. For another scale it is the window
    // divided by that scale, so that a layout enlarged by it fills the window. The scale must not
    // be zero.
    constexpr Size kUsual{640, 852};
    const Size window = Director::getInstance().getWinSize();
    return scale == layout::kTabletScale ? kUsual : Size{window.width / scale, window.height / scale};
}

std::vector<std::string> words(std::string_view text) {
    std::vector<std::string> result;
    while (!text.empty()) {
        // Both uses of min cover the last word, where find gives npos and no space is left to
        // skip. "a  b" gives "a" and "b": the second space is found at position 0 and adds no
        // word.
        const auto end = std::min(text.find(' '), text.size());
        if (end > 0) result.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return result;
}

/// A group attribute without a name puts the member into the default group.
std::vector<std::string> groupsOf(const Attribute& attribute) {
    auto groups = words(attribute.text);
    // The single empty name matches GroupSmoker::startGroup called without a group, whereas an
    // empty list would match no start at all.
    if (groups.empty()) groups.emplace_back();
    return groups;
}

int eventsOf(const Document& document, const Hook& hook) {
    const Attribute* events = document.hook(hook.element, Key::Events);
    // An Events attribute replaces the default altogether. Without one, a Change hook listens for
    // changed values and other hooks for a touch that ends inside.
    if (events) return static_cast<int>(events->bits);
    return hook.attribute.key == Key::Change ? kValueChanged : kTouchUpInside;
}

const layout::Element& elementOf(const Document& document, const Hook& hook) { return document.elements[hook.element]; }

bool isCall(const Hook& hook) { return hook.attribute.key == Key::Click || hook.attribute.key == Key::Change; }

DocumentController* controllerOf(const layout::Scope& scope) {
    // Null for a scope without a controller name, and for a name that nobody has put into ccb.
    const auto found = scope.controller.empty() ? ccb.end() : ccb.find(scope.controller);
    return found == ccb.end() ? nullptr : &found->second;
}

/// An edit box tells its changes through a function of its own.
void addHandler(Node& node, Kind kind, int events, const Control::Handler& handler, std::string_view name) {
    // The cast is unchecked, so the element behind a Click or Change hook must be a Control.
    auto& control = static_cast<Control&>(node);
    control.addHandler(events, handler, name);
    if (kind != Kind::EditBox || !(events & kValueChanged)) return;
    // The handler is copied because the edit box keeps this function after the call returns. The
    // node is captured by reference, as it holds the function itself.
    static_cast<EditBox&>(node).changed = [&node, handler] { handler(&node, kValueChanged); };
}

}  // namespace

ScreenBinding::ScreenBinding() = default;
ScreenBinding::~ScreenBinding() = default;

// Goes through two tables: the index picks a member of the document, and that entry is the index
// of the element whose node is wanted.
Node* ScreenBinding::member(int index) const { return &loaded_->node(loaded_->document->members[index]); }

int ScreenBinding::functionOf(std::string_view name) const {
    const auto& functions = loaded_->document->functions;
    // An unknown name gives the number of functions, one past the last index.
    return static_cast<int>(std::find(functions.begin(), functions.end(), name) - functions.begin());
}

bool ScreenBinding::load(Node& screen, const OwnerMethods& methods, const LayoutInfo& layout, int extraEvents,
                         std::optional<Size> area) {
    owner = ref(&screen);
    // Kept by address and read at each later call, so the methods must outlive the binding.
    ownerMethods = &methods;
    const Document* document = findLayout(layout.name);
    if (!document) {
        MyPrint("loadccb error!! path=", layout.name);
        return false;
    }
    // Members are found by index, so a document with another member list would hand the screen the
    // wrong nodes.
    if (document->signature != layout.signature) {
        logging::warn(document->file + ": members changed since the client was built");
        return false;
    }
    for (int sheet : document->sheets) CustomUtility::DoRes(sheet, true);
    loaded_ = std::make_unique<LoadedLayout>(loadLayout(layout.name, area));
    nodeccb = loaded_->root;
    mAnimationManager = loaded_->animations.front();
    setMembers({*this});
    // The screen gets its binding before handlers are connected and timelines played.
    // shared_from_this needs a shared_ptr that already owns the binding, so load cannot run from
    // its constructor.
    if (methods.setUi) methods.setUi(screen, shared_from_this());
    if (methods.takesTouches) screen.setTouchEnabled(true);
    connectFunctions(extraEvents);
    // Within a scope the controller gets its manager and members first, because connectTimelines
    // ends by playing the autoplay timeline.
    for (std::int32_t scope = 0; scope < std::ssize(document->scopes); ++scope) {
        connectDocument(scope);
        connectTimelines(scope);
    }
    MyPrint("loadccb done~~ path=", layout.name);
    return true;
}

bool ScreenBinding::open(Node& screen, const OwnerMethods& methods, const LayoutInfo& layout, ViewType viewType,
                         std::optional<Size> viewSize) {
    const Document* document = findLayout(layout.name);
    auto* const popup = dynamic_cast<PopupBaseView*>(&screen);
    // The document's own tablet scale comes first; without it a popup takes the usual one and
    // other screens none. Zero means no scaling, also when the document is not found, which load
    // then reports.
    const float scale = document && CCCommonUtilsForLua::isIosAndroidPad()
                            ? document->tablet.value_or(popup ? layout::kTabletScale : 0)
                            : 0;
    if (!viewSize && scale > 0) viewSize = tabletArea(scale);
    if (!load(screen, methods, layout, 0, viewSize)) {
        MyPrint("LoadUi() error! nodeccb is nil! path=", layout.name);
        return false;
    }
    MyPrint("LoadUi() load ccb done~ path=", layout.name);
    if (popup) {
        // The qualified name calls the base version even when the screen overrides init. It comes
        // after load, so a layout that fails leaves the popup without this step.
        if (!popup->PopupBaseView::init(true, viewType)) {
            MyPrint("LoadUi() error! PopupBaseView init owner wrong! path=", layout.name);
            return false;
        }
        popup->setHDPanelFlag(true);
    }
    addTo(screen);
    if (scale > 0 && popup) screen.setScale(scale);
    fill(screen);
    return true;
}

void ScreenBinding::addTo(Node& view) {
    view.addChild(nodeccb);
    view.setContentSize(nodeccb->getContentSize());
}

void ScreenBinding::fill(Node& screen) {
    initLang();
    // An owner that sets up its tables itself replaces the default for the whole layout.
    if (ownerMethods->initTableViewByOwner) ownerMethods->initTableViewByOwner(screen);
    else initTableView();
    initEffects();
}

void ScreenBinding::connectFunctions(int extraEvents) {
    const Document& document = *loaded_->document;
    for (const Hook& hook : document.hooks) {
        const layout::Element& element = elementOf(document, hook);
        if (!isCall(hook) || element.document) continue;
        // The binding is captured weakly: it keeps the nodes through loaded_, so a strong pointer
        // in a node's handler would close a circle and neither would be freed. The lock holds it
        // until the call ends, even if the handler closes the screen.
        addHandler(
            loaded_->node(hook.element), element.kind, eventsOf(document, hook) | extraEvents,
            [ui = weak_from_this(), element = hook.element, function = functionOf(hook.attribute.text)](Node* sender,
                                                                                                        int event) {
                if (const auto alive = ui.lock()) alive->pressed(element, function, sender, event);
            },
            hook.attribute.text);
    }
}

void ScreenBinding::pressed(std::int32_t element, int function, Node* sender, int event) {
    // The local pointer keeps the screen until the owner's method returns, which matters when that
    // method closes it.
    const NodePtr screen = owner.lock();
    if (!screen) return;
    // The layout's actions come first, so the owner's method sees their result and can overrule
    // it.
    runButtonActions(element);
    ownerMethods->callFunction(*screen, function, sender, event);
}

void ScreenBinding::runButtonActions(std::int32_t element) {
    const Document& document = *loaded_->document;
    const auto each = [&](const Attribute& attribute, auto action) {
        for (const std::string& name : words(attribute.text)) {
            // Names that the layout does not contain give a negative index and are skipped.
            if (const std::int32_t member = document.find(name); member >= 0) action(loaded_->node(member));
        }
    };
    for (const Hook& hook : document.hooks) {
        // Hooks run in the document's order, so the later one wins where two touch the same node:
        // Show and then Hide leaves it hidden.
        if (hook.element != element) continue;
        const Attribute& attribute = hook.attribute;
        const auto enable = [](bool enabled) {
            return [enabled](Node& node) {
                if (auto* control = dynamic_cast<Control*>(&node)) control->setEnabled(enabled);
            };
        };
        switch (attribute.key) {
            case Key::Show: each(attribute, [](Node& node) { node.setVisible(true); }); break;
            case Key::Hide: each(attribute, [](Node& node) { node.setVisible(false); }); break;
            case Key::Enable: each(attribute, enable(true)); break;
            case Key::Disable: each(attribute, enable(false)); break;
            case Key::TouchOn: each(attribute, [](Node& node) { node.setTouchEnabled(true); }); break;
            case Key::TouchOff: each(attribute, [](Node& node) { node.setTouchEnabled(false); }); break;
            // The whole text is one group here, while the other actions split it into names.
            case Key::Start: startGroup(attribute.text); break;
            case Key::Move:
                each(attribute, [&](Node& node) {
                    // Worked out at each press from the parent's current size. A node without a
                    // parent gets an area of zero.
                    const Size area = node.getParent() ? node.getParent()->getContentSize() : Size{};
                    node.setPosition(attribute.x.of(area.width), attribute.y.of(area.height));
                });
                break;
            default: break;
        }
    }
}

void ScreenBinding::connectDocument(std::int32_t scope) {
    const Document& document = *loaded_->document;
    const layout::Scope& documentScope = document.scopes[static_cast<std::size_t>(scope)];
    DocumentController* controller = controllerOf(documentScope);
    if (!controller) return;
    // A layout loaded later replaces the manager and the members with the same id; ids that it
    // lacks keep their earlier nodes.
    controller->mAnimationManager = loaded_->animations[static_cast<std::size_t>(scope)];
    for (const Hook& hook : document.hooks) {
        const layout::Element& element = elementOf(document, hook);
        if (!isCall(hook) || !element.document || element.scope != scope) continue;
        const std::string_view name = hook.attribute.text;
        // The function has to be registered before the load. A missing one only causes a warning,
        // and the control stays without this handler.
        if (const auto function = controller->functions.find(name); function != controller->functions.end()) {
            addHandler(loaded_->node(hook.element), element.kind, eventsOf(document, hook), function->second, name);
        } else {
            logging::warn("document controller " + std::string(documentScope.controller) + " has no function " +
                          std::string(name));
        }
    }
    for (std::size_t i = 0; i < document.elements.size(); ++i) {
        const layout::Element& element = document.elements[i];
        if (!element.document || element.id.empty() || element.scope != scope) continue;
        controller->members.insert_or_assign(std::string(element.id), loaded_->nodes[i]);
    }
}

void ScreenBinding::connectTimelines(std::int32_t scopeIndex) {
    const layout::Scope& scope = loaded_->document->scopes[scopeIndex];
    const auto& animations = loaded_->animations[scopeIndex];
    if (!animations) return;
    const DocumentController* controller = controllerOf(scope);
    const layout::Timeline* autoPlay = nullptr;
    for (const layout::Timeline& timeline : scope.timelines) {
        // Of several autoplay timelines in a scope the last one wins.
        if (timeline.autoPlay) autoPlay = &timeline;
        for (const layout::Call& call : timeline.calls) {
            if (!call.document) {
                // A timeline has no sender and no event, so the method gets null and 0. The screen
                // is captured weakly, and a call after its end does nothing.
                animations->setCallFunction(
                    call.function, false,
                    [screen = owner, methods = ownerMethods, function = functionOf(call.function)] {
                        if (const NodePtr alive = screen.lock()) methods->callFunction(*alive, function, nullptr, 0);
                    });
            } else if (controller) {
                const auto* function = findIn(controller->functions, call.function);
                if (!function) continue;
                // The callback holds a copy of the handler, so a function exchanged in the
                // controller later does not reach this layout.
                animations->setCallFunction(call.function, true, [handler = *function] { handler(nullptr, 0); });
            }
        }
    }
    // Played after the calls are connected, so that the timeline finds its functions from the
    // first frame.
    if (autoPlay) animations->play(*autoPlay);
}

void ScreenBinding::initLang() {
    const Document& document = *loaded_->document;
    for (const Hook& hook : document.hooks) {
        Node& node = loaded_->node(hook.element);
        const std::string_view id = hook.attribute.text;
        const Kind kind = elementOf(document, hook).kind;
        if (hook.attribute.key == Key::Hint && kind == Kind::EditBox)
            static_cast<EditBox&>(node).setPlaceHolder(CustomUtility::GetLang(id));
        if (hook.attribute.key != Key::Text) continue;
        // The kind decides the cast, so it must agree with the class of the node.
        switch (kind) {
            case Kind::Label: LabelSmoker::setText(static_cast<Label&>(node), id); break;
            case Kind::Button: ButtonSmoker::setText(static_cast<Button&>(node), id); break;
            case Kind::Marquee: MarqueeSmoker::setText(static_cast<Marquee&>(node), id); break;
            case Kind::RichText: static_cast<RichText&>(node).setString(CustomUtility::GetLang(id)); break;
            default: break;
        }
    }
}

void ScreenBinding::initTableView() {
    const Document& document = *loaded_->document;
    for (std::size_t i = 0; i < document.elements.size(); ++i) {
        if (document.elements[i].kind != Kind::Table) continue;
        const auto element = static_cast<std::int32_t>(i);
        const Attribute* cell = document.hook(element, Key::Cell);
        const Attribute* preview = document.hook(element, Key::Preview);
        auto& table = static_cast<TableView&>(loaded_->node(element));
        // A table without these attributes gets an empty cell name and a preview of 0.
        TableViewSmoker::createView(*this, table, cell ? cell->text : std::string_view(),
                                    preview ? int(preview->x.points) : 0);
    }
}

void ScreenBinding::initEffects() {
    const Document& document = *loaded_->document;
    const auto text = [&](std::int32_t element, Key key) {
        const Attribute* attribute = document.hook(element, key);
        return attribute ? std::string(attribute->text) : std::string();
    };
    for (const Hook& hook : document.hooks) {
        // The test relies on the order of the Key values: the attributes of groups and effects
        // have to lie between Group and Json.
        if (hook.attribute.key < Key::Group || hook.attribute.key > Key::Json) continue;
        const std::int32_t element = hook.element;
        const NodePtr& node = loaded_->nodes[element];
        const Attribute* group = document.hook(element, Key::Group);
        if (hook.attribute.key == Key::Effect) {
            const Attribute* loop = document.hook(element, Key::Repeat);
            // Effects loop unless a Repeat attribute with zero bits says otherwise.
            const bool loops = !loop || loop->bits;
            const std::string effect(hook.attribute.text);
            // A grouped effect is only registered and waits for startGroup; one without a group is
            // created at once.
            if (group) GroupSmoker::addGroupParticle(*this, node, groupsOf(*group), effect, loops);
            else CustomUtility::createParticle(*node, effect, loops);
        } else if (hook.attribute.key == Key::Json) {
            const std::string json(hook.attribute.text);
            const std::string atlas = text(element, Key::Atlas), animation = text(element, Key::Animation);
            if (group) GroupSmoker::addGroupSpine(*this, node, groupsOf(*group), atlas, json, animation);
            else CustomUtility::createSpine(*node, json, atlas, animation);
        } else if (hook.attribute.key == Key::Group) {
            const Kind kind = elementOf(document, hook).kind;
            // Particles and spines are registered through their Effect or Json hook. Adding them
            // here as plain nodes could replace that entry under the same name, and their effect
            // would not start.
            if (kind != Kind::Particle && kind != Kind::Spine) {
                GroupSmoker::addGroupNode(*this, node, groupsOf(hook.attribute));
            }
        }
    }
}

void ScreenBinding::startGroup(std::string_view groupId) { GroupSmoker::startGroup(*this, groupId); }
