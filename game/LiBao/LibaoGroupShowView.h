// What one option of a gift pack holds, row below row, and the contents of a whole pack as a list.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Control.h"
#include "engine/Node.h"
#include "game/utility/PackContents.h"
#include "game/utility/TableViewExt.h"

/// Its origin is the middle of its lower edge.
class LibaoGroupShowView : public Node {
public:
    static std::shared_ptr<LibaoGroupShowView> create(const std::vector<RewardEntry>& option, float cellHeight,
                                                      int showType = 0);
    static float getCellHeight(const std::vector<RewardEntry>& option, float cellHeight);

    enum class Look : std::uint8_t { Green, Blue };
    /// The button that leads to the options, or chooses one.
    static std::shared_ptr<Button> createGetMoreGroupBtn(Look look, const std::string& title);
};

/// The list of a pack's contents; a pack that offers a choice may begin with the way to it.
class PackContents {
public:
    struct Style {
        int showType = 0;  ///< of the rows, see `LuaGoldExchangeCommonCell`
        float cellHeight = 70;
        float shineHeight = 70;
        std::function<void()> choose = {};  ///< what the row of options does; without it there is none
    };

    explicit PackContents(Style style) : style_(std::move(style)) {}
    /// Fills `area`, once and for all later packs.
    void show(Node& area, const GiftPack& pack);
    TableViewExt* list() const { return list_; }

private:
    struct Row {
        bool isWayToOptions = false;
        PackItem item = {};
    };
    Size sizeOf(const Row& row) const;
    void fill(TableViewCell& cell, const Row& row) const;

    Style style_;
    std::vector<Row> rows_;
    float width_ = 0;
    TableViewExt* list_ = nullptr;
};
