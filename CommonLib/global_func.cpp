/*
 * Serves the host's tutorial and the buttons of editor layouts, which the host calls by name
 * through a table. A press arrives as a widget and is cast to the type it needs; a widget of
 * another type is ignored. Apart from check boxes, the buttons then work on their siblings: those
 * of one checkGroup are mates, and the layer named by targetName is what a button controls. Tabs
 * build on the radio button logic, and combo boxes lay out their menu before they show or hide it.
 */
#include "CommonLib/global_func.h"

#include <algorithm>
#include <array>

#include "CommonLib/HostFunctions.h"
#include "Editor/EditorButton.h"
#include "host/Json.h"
#include "host/PopupViewController.h"

namespace {

/// Copied: a handler of a shown layer may change the tree.
std::vector<NodePtr> siblingsOf(const Node* widget) {
    // A null widget, or one without a parent, gives an empty list, so callers can loop without a
    // check of their own.
    return widget && widget->getParent() ? widget->getParent()->getChildren() : std::vector<NodePtr>();
}

// The name alone is not enough: a button or label that shares it must not be taken for the layer.
bool isLayer(const Node& node, std::string_view name) {
    return dynamic_cast<const Layer*>(&node) && node.getName() == name;
}

/// Buttons of the same group, without those of this one's name.
std::vector<EditorButton*> matesOf(const EditorButton& button) {
    std::vector<EditorButton*> mates;
    for (const NodePtr& sibling : siblingsOf(&button)) {
        // A button without a checkGroup has no mates. Two empty optionals compare equal, so
        // without the test of button.checkGroup ungrouped buttons would count as one group.
        auto* other = dynamic_cast<EditorButton*>(sibling.get());
        if (other && other->getName() != button.getName() && button.checkGroup &&
            other->checkGroup == button.checkGroup)
            mates.push_back(other);
    }
    return mates;
}

/// The menu of a combo box, or nothing.
Node* menuOf(const EditorButton* button) {
    // A null button, as after a failed cast, has no siblings and ends at nullptr. The first layer
    // of that name wins.
    for (const NodePtr& sibling : siblingsOf(button)) {
        if (isLayer(*sibling, button->targetName)) return sibling.get();
    }
    return nullptr;
}

/// Called by the host's tutorial.
NodePtr guideNode(const std::string& key) { return ref(getGuideNodeByKey(key)); }

bool isCurrentView(const std::string& key) { return isCurrentViewIsSpecified(key); }

/// The editor's layouts hand over the widget that was pressed.
template <void (*press)(Node*)>
Value onWidget(const Args& args) {
    // These functions start from a dynamic_cast, so a null pointer is ignored like a widget of the
    // wrong type.
    press(args.value(0).as<Node>().get());
    return {};
}
void addItem(const NodePtr& widget, const std::string& text) { global_comboboxAddItem(widget.get(), text); }

const HostFunctionRows functions{
    {"getGuideNodeByKey", answers<&guideNode>},
    {"isCurrentViewIsSpecified", answers<&isCurrentView>},
    {"global_checkBoxPress", onWidget<&global_checkBoxPress>},
    {"global_tabButtonPress", onWidget<&global_tabButtonPress>},
    {"global_radioButtonPress", onWidget<&global_radioButtonPress>},
    {"global_comboboxPress", onWidget<&global_comboboxPress>},
    {"comboboxUpdate", onWidget<&comboboxUpdate>},
    {"global_comboboxAddItem", answers<&addItem>},
};

}  // namespace

Node* getGuideNodeByKey(std::string_view key) {
    // While isAniComplete is false the answer is null, as it is for a current view that is no
    // PopupBaseView.
    const auto popup = std::dynamic_pointer_cast<PopupBaseView>(PopupViewController::getCurrentPopupView());
    return popup && popup->isAniComplete() ? popup->getGuideNode(key) : nullptr;
}

void global_checkBoxPress(Node* widget) {
    auto* box = dynamic_cast<Control*>(widget);
    if (!box) return;
    const bool selected = !box->isSelected();
    box->setSelected(selected);
    box->setHighlighted(selected);
}

void global_radioButtonPress(Node* widget) {
    auto* button = dynamic_cast<EditorButton*>(widget);
    // The disabled button is the current one.
    if (!button || !button->isEnabled()) return;
    // With a, b and c in one group and a current, pressing b disables b and enables a and c, so b
    // alone ignores the next press.
    button->setEnabled(false);
    for (EditorButton* mate : matesOf(*button)) mate->setEnabled(true);
}

void global_tabButtonPress(Node* widget) {
    auto* tab = dynamic_cast<EditorButton*>(widget);
    if (!tab || !tab->isEnabled()) return;
    const auto mates = matesOf(*tab);
    global_radioButtonPress(tab);
    // Siblings that neither this tab nor a mate names stay as they are. Unnamed ones are left out
    // because a mate without a target has an empty targetName, which would match them.
    for (const NodePtr& sibling : siblingsOf(tab)) {
        if (isLayer(*sibling, tab->targetName)) {
            // Shown also when another tab controls the same layer.
            sibling->setVisible(true);
        } else if (!sibling->getName().empty() && std::any_of(mates.begin(), mates.end(), [&](const auto* mate) {
                       return sibling->getName() == mate->targetName;
                   })) {
            sibling->setVisible(false);
        }
    }
}

void global_comboboxPress(Node* widget) {
    Node* menu = menuOf(dynamic_cast<EditorButton*>(widget));
    if (!menu) return;
    // Laid out at each press, so that items added since the last one and a moved box are taken
    // into account.
    comboboxUpdate(widget);
    menu->setVisible(!menu->isVisible());
}

void comboboxUpdate(Node* widget) {
    Node* menu = menuOf(dynamic_cast<EditorButton*>(widget));
    if (!menu) return;
    Size size;
    for (const NodePtr& item : menu->getChildren()) {
        size.width = std::max(size.width, item->getContentSize().width);
        size.height += item->getContentSize().height;
    }
    menu->setContentSize(size);
    // Upwards where there is no room below; the first item is always the one next to the box.
    const bool opensUp = widget->getPositionY() < size.height;
    // A box of height 30 at y 100 with a menu of 80 opens downwards: the menu's bottom is at 20
    // and its top meets the box's lower edge. At y 50 there is no room, and the menu starts at 80,
    // the box's upper edge.
    const float bottom = widget->getPositionY() + (opensUp ? widget->getContentSize().height : -size.height);
    menu->setPosition(widget->getPositionX(), bottom);
    // Two items of height 40 are placed at 40 and 0 when the menu opens downwards, and at 0 and 40
    // when it opens upwards.
    float y = opensUp ? 0 : size.height;
    for (const NodePtr& item : menu->getChildren()) {
        const float height = item->getContentSize().height;
        if (!opensUp) y -= height;
        item->setPosition(0, y);
        if (opensUp) y += height;
    }
}

void global_comboboxAddItem(Node* widget, std::string_view text) {
    const auto* box = dynamic_cast<EditorButton*>(widget);
    for (const NodePtr& sibling : siblingsOf(box)) {
        if (!isLayer(*sibling, box->targetName)) continue;
        const auto item = std::make_shared<EditorButton>();
        // The item takes the box's size. Its place in the menu is set later by comboboxUpdate.
        item->setContentSize(widget->getContentSize());
        item->setTitle(std::string(text));
        sibling->addChild(item);
    }
}

bool isCurrentViewIsSpecified(std::string_view key) {
    constexpr std::array<std::string_view, 3> known = {"QuestMainView", "ToolCreateView", "BedgeComposeView"};
    // A name outside this list answers false without a look at the popup.
    if (std::find(known.begin(), known.end(), key) == known.end()) return false;
    const NodePtr popup = PopupViewController::getCurrentPopupView();
    return popup && className(*popup) == key;
}
