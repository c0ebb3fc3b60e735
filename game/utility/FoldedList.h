// A list of groups: a tap on a group's header unfolds its rows below it, or folds them.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Node.h"

class TableViewExt;

class FoldedList : public Node {
public:
    struct Param {
        Size size;
        float rowHeight = 0;
        float headerHeight = 78;
        /// What counts as a tap on a header; as everywhere when it isn't given.
        std::function<bool(const Touch& touch, const Node& header)> isTap = {};
        std::function<int()> groups;
        std::function<std::string(int group)> title;
        std::function<int(int group)> rows;
        std::function<bool(int group)> isOpen;
        std::function<void(int group)> toggle;
        /// As wide as the list; nothing takes no place.
        std::function<NodePtr(int group, int row)> createRow;
    };

    static std::shared_ptr<FoldedList> create(Param param);

    /// Asks everything again and stays where it is.
    void refresh();
    /// Brings a group's header to the top, as far as the list goes.
    void showGroup(int group);
    /// On whatever of a group lies there: one of its rows, or else the group itself.
    void tap(int group, Vec2 at) const;
    /// Nothing while its group is folded or out of view.
    Node* rowInView(int group, int row) const;

    const Param& param() const { return param_; }

private:
    float heightOf(int group) const;

    Param param_;
    TableViewExt* list_ = nullptr;
};
