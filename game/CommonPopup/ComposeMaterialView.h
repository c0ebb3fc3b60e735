// Makes items from others: one recipe at a time, with what it takes and what the player has of that.
#pragma once

#include <string>
#include <vector>

#include "ComposeMaterialView_ui.h"
#include "game/utility/PanelPopup.h"

class ComposeMaterialView : public PanelPopup {
public:
    /// `ids` are recipes with ";" between them; nothing without any.
    static std::shared_ptr<ComposeMaterialView> create(const std::string& ids);

    void onLeftBtnClick() { turnTo(curIdx_ - 1); }
    void onRightBtnClick() { turnTo(curIdx_ + 1); }
    void onClickBtn();
    void onEnter() override;

    std::shared_ptr<ComposeMaterialView_ui> ui;

private:
    /// An item, and how many of it a recipe takes or gives.
    struct Part {
        int itemId;
        int count;
    };

    const std::string& recipe() const { return ids_[curIdx_]; }
    std::string field(std::string_view name) const;
    std::vector<Part> parts(std::string_view field) const;
    /// What comes out of it: the item, or what the recipe says about the several among which one is drawn.
    std::string targetName() const;
    /// How often the player's materials last.
    int mostTimes() const;
    void turnTo(std::size_t index);
    void refreshView();
    void refreshNum();
    void onComposed();

    std::vector<std::string> ids_;
    std::size_t curIdx_ = 0;
};
