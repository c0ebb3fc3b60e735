// Connects a loaded layout with the screen that owns it. Each layout has a class of its own, NAME_ui, made by the build.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"
#include "host/PopupBaseView.h"

class AnimationManager;
class ScreenBinding;
class TableView;
class TableViewCell;
struct GroupMember;
struct LoadedLayout;
struct TableRecord;

/// The layout that a binding was made for.
struct LayoutInfo {
    std::string_view name;
    std::uint32_t signature;
};

/// What the layout's runtime asks of a screen, found when the screen is compiled. What the screen lacks is empty.
struct OwnerMethods {
    void (*callFunction)(Node& owner, int function, Node* sender, int event) = nullptr;
    void (*setUi)(Node& owner, const std::shared_ptr<ScreenBinding>& ui) = nullptr;
    void (*initTableViewByOwner)(Node& owner) = nullptr;
    void (*tableCellTouched)(Node& owner, TableView* table, TableViewCell* cell) = nullptr;
    Size (*cellSizeForTable)(Node& owner, TableView* table, int idx) = nullptr;
    /// It has an `onTouchBegan` of its own.
    bool takesTouches = false;
};

/// The base of every binding. It lives as long as its screen, and keeps the layout's nodes for it: a member that was
/// removed from the scene can still be used.
class ScreenBinding : public std::enable_shared_from_this<ScreenBinding> {
public:
    ScreenBinding();
    virtual ~ScreenBinding();

    /// The layout's root.
    NodePtr nodeccb;
    /// The screen.
    std::weak_ptr<Node> owner;
    /// Plays the layout's timelines.
    std::shared_ptr<AnimationManager> mAnimationManager;

    /// Sets the texts that the layout gives as text ids.
    void initLang();
    /// Shows the members of a group and starts their effects; members of other groups are hidden.
    void startGroup(std::string_view groupId = {});

    std::unordered_map<const Node*, std::shared_ptr<TableRecord>> tvDict;
    std::unordered_map<std::string_view, GroupMember> groupDict, particleDict;
    const OwnerMethods* ownerMethods = nullptr;

    /// Loads the layout for a screen that is ready and adds it itself.
    template <class Ui, class Owner>
    static std::shared_ptr<Ui> loadBinding(Owner& owner, int extraEvents, std::optional<Size> area) {
        auto ui = std::make_shared<Ui>();
        if (!ui->load(owner, methodsOf<Ui, Owner>(), Ui::kLayout, extraEvents, area)) return nullptr;
        ui->fill(owner);
        return ui;
    }
    /// Adds the layout to the view and gives the view its size.
    void addTo(Node& view);

protected:
    struct Members {
        const ScreenBinding& binding;
        template <class T>
        void get(int index, T*& member) const {
            member = static_cast<T*>(binding.member(index));
        }
    };
    virtual void setMembers(const Members&) {}

    /// Makes the screen ready, adds the layout to it and fills what the layout says.
    template <class Ui, class Owner>
    static std::shared_ptr<Ui> createBinding(Owner& owner, ViewType viewType, std::optional<Size> viewSize) {
        auto ui = std::make_shared<Ui>();
        return ui->open(owner, methodsOf<Ui, Owner>(), Ui::kLayout, viewType, viewSize) ? ui : nullptr;
    }

private:
    template <class Ui, class Owner>
    static const OwnerMethods& methodsOf();

    bool open(Node& owner, const OwnerMethods& methods, const LayoutInfo& layout, ViewType viewType,
              std::optional<Size> viewSize);
    bool load(Node& owner, const OwnerMethods& methods, const LayoutInfo& layout, int extraEvents,
              std::optional<Size> area);
    void fill(Node& owner);
    void connectFunctions(int extraEvents);
    void connectDocument(std::int32_t scope);
    void connectTimelines(std::int32_t scope);
    void initTableView();
    void initEffects();
    void pressed(std::int32_t element, int function, Node* sender, int event);
    void runButtonActions(std::int32_t element);
    Node* member(int index) const;
    int functionOf(std::string_view name) const;

    std::unique_ptr<LoadedLayout> loaded_;
};

/// Loads a layout for `owner`, which is ready already and adds `nodeccb` itself. Both keep the binding: an owner with a
/// fitting `ui` gets it there.
/// Every button tells `extraEvents` too: with kTouchDown a screen hears a press as well as its release.
template <class Ui, class Owner>
std::shared_ptr<Ui> CCBReaderLoad(Owner& owner, int extraEvents = 0, std::optional<Size> conSize = {}) {
    return ScreenBinding::loadBinding<Ui>(owner, extraEvents, conSize);
}

/// The same when `owner` answers the buttons and `members` reaches the layout's nodes, through its own `ui`.
template <class Ui, class Members, class Owner>
std::shared_ptr<Ui> CCBReaderLoad2(Members& members, Owner& owner, int extraEvents = 0,
                                   std::optional<Size> conSize = {}) {
    return members.ui = CCBReaderLoad<Ui>(owner, extraEvents, conSize);
}

template <class Ui, class Owner>
std::shared_ptr<Ui> CCBuilderReaderLoad(Owner& owner) {
    return CCBReaderLoad<Ui>(owner);
}

template <class Ui, class Owner>
const OwnerMethods& ScreenBinding::methodsOf() {
    static constexpr OwnerMethods methods = [] {
        OwnerMethods found;
        if constexpr (requires(Owner & owner) { Ui::callOwner(owner, 0, nullptr, 0); }) {
            found.callFunction = [](Node& owner, int function, Node* sender, int event) {
                Ui::callOwner(static_cast<Owner&>(owner), function, sender, event);
            };
        }
        if constexpr (requires(Owner & owner, std::shared_ptr<Ui> ui) { owner.ui = ui; }) {
            found.setUi = [](Node& owner, const std::shared_ptr<ScreenBinding>& ui) {
                static_cast<Owner&>(owner).ui = std::static_pointer_cast<Ui>(ui);
            };
        }
        if constexpr (requires(Owner & owner) { owner.initTableViewByOwner(); }) {
            found.initTableViewByOwner = [](Node& owner) { static_cast<Owner&>(owner).initTableViewByOwner(); };
        }
        if constexpr (requires(Owner & owner, TableView * t, TableViewCell * c) { owner.tableCellTouched(t, c); }) {
            found.tableCellTouched = [](Node& owner, TableView* table, TableViewCell* cell) {
                static_cast<Owner&>(owner).tableCellTouched(table, cell);
            };
        }
        if constexpr (requires(Owner & owner, TableView * t) { Size(owner.cellSizeForTable(t, 0)); }) {
            found.cellSizeForTable = [](Node& owner, TableView* table, int idx) {
                return Size(static_cast<Owner&>(owner).cellSizeForTable(table, idx));
            };
        }
        found.takesTouches = requires {
            requires !std::is_same_v<decltype(&Owner::onTouchBegan), decltype(&Node::onTouchBegan)>;
        };
        return found;
    }();
    return methods;
}
