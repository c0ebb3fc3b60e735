// Asks how many of an item to spend, and spends them or hands the count to whoever asked.
#pragma once

#include <optional>
#include <string>

#include "ToolNumSelectForLua_ui.h"
#include "game/utility/CountChoice.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"

/// What the use button does.
enum class ToolType : int {
    HeroExp = 1,         ///< feeds the items to a hero
    HeroFragment = 2,    ///< nothing yet
    PrestigeDonate = 3,  ///< answers with "count" and "itemUUid"
    EquipmentPaper = 4,  ///< answers with "id" and "num"
};

struct ToolNumSelectOptions {
    /// Text ids.
    std::string useTitle = {};
    std::string useButtonName = {};
    /// Makes the title follow the count: {0} is what the chosen items are worth, {1} this number.
    std::optional<double> showChanges = {};
    /// The notification that answers, with a dictionary. Without one nobody is told.
    std::string messagePosted = {};
    double singlePoint = 0;
};

class ToolNumSelectView : public PanelPopup {
public:
    using Options = ToolNumSelectOptions;

    /// `target` is the hero that is fed.
    static std::shared_ptr<ToolNumSelectView> create(const ItemId& itemId, int maxNum, const Value& target,
                                                     ToolType useType, const Options& options = {});

    void onUseClick();
    void onSubClick() { choice_.add(-1); }
    void onAddClick() { choice_.add(1); }

    std::shared_ptr<ToolNumSelectForLua_ui> ui;

protected:
    bool open(const ItemId& itemId, int minNum, int maxNum, const Value& target, ToolType useType,
              const Options& options);

private:
    void setTitle();
    void changeTitle(int count);
    void answer(const Dictionary& choice);

    Value itemId_;
    std::string goodUuid_;
    Value target_;
    ToolType useType_ = ToolType::HeroExp;
    Options options_;
    CountChoice choice_;
};

/// The same with a lowest count.
class NewToolNumSelectView : public ToolNumSelectView {
public:
    static std::shared_ptr<NewToolNumSelectView> create(const ItemId& itemId, int minNum, int maxNum,
                                                        const Value& target, ToolType useType,
                                                        const Options& options = {});
};
