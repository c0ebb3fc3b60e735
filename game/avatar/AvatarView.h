// The store and the wardrobe of skins, laid over the city: what the player chooses is shown there at once.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "AvatarViewNew_ui.h"
#include "game/avatar/AvatarController.h"
#include "host/PopupBaseView.h"

class TableViewExt;
class TableViewMultiCol;

class AvatarView : public PopupBaseView {
public:
    enum Page : int { PAGE_STORE = 0, PAGE_WARDROBE = 1 };

    /// Nothing without the art of the skins or without a city.
    static std::shared_ptr<AvatarView> create();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    void onTap(float x, float y) override;
    void onClickBtn();

    // For its cells and tabs. Positions count from 1.
    Page page() const { return page_; }
    int activeTag() const { return isStore() ? activeStoreTag_ : activeWardrobeTag_; }
    bool isSelected(int position) const { return selectedIndex(activeTag()) == position; }
    /// The entry of the wardrobe, or the item on sale.
    std::optional<AvatarViewWardrobeShowInfo> entryAt(int position) const;
    void onCellTouched(int position);

    std::shared_ptr<AvatarViewNew_ui> ui;

private:
    enum Scene : int { SCENE_IMPERIAL = 0, SCENE_WORLD = 1 };
    using Selections = std::map<int, int>;

    bool build();
    void buildGrid();
    void buildTabs();

    bool isStore() const { return page_ == PAGE_STORE; }
    const std::vector<int>& tags() const { return isStore() ? storeTags_ : wardrobeTags_; }
    int countOf(int type) const;
    /// 0 without one.
    int selectedIndex(int type) const;
    std::optional<AvatarViewWardrobeShowInfo> selectedEntry() const;
    /// The selected item of a type, or the type's number for its classic look.
    int selectedItem(int type) const;

    void gatherStore();
    void gatherWardrobe();
    void fixSelection();

    void refreshView();
    void reloadGrid();
    void refreshTopPanel();
    void showStoreItem();
    void showWardrobeEntry();
    void showSceneState();
    void showTexts(int itemId);
    void showTime();
    void previewAll() const;

    void onTagTouched(int type);
    void onWardrobeChanged();
    void changePage();
    void changeScene();
    void swapScene();
    /// From now on only what came later counts as new there.
    void recordAsSeen() const;
    void buy();
    void wear();

    Page page_ = PAGE_STORE;
    Scene scene_ = SCENE_IMPERIAL;
    bool isChangingScene_ = false;
    AvatarController::StoreLists storeData_;
    AvatarController::WardrobeLists wardrobeData_;
    std::vector<int> storeTags_, wardrobeTags_;
    int activeStoreTag_ = 100, activeWardrobeTag_ = 100;
    Selections activeStoreIndexTable_, activeWardrobeIndexTable_;

    NodePtr touchHandler_;
    Node* worldNode_ = nullptr;
    Node* cloudNode_ = nullptr;
    TableViewMultiCol* grid_ = nullptr;
    TableViewExt* tabs_ = nullptr;
};
