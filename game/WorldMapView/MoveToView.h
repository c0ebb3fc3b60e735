// Moves the world map to a position that the player types.
#pragma once

#include "Lua_MoveToView_ui.h"
#include "game/utility/PanelPopup.h"

class EditBox;

class MoveToView : public PanelPopup {
public:
    static std::shared_ptr<MoveToView> create();

    void keyPressedBtnGoto();
    void onFavoriteBtnClick();
    bool onTouchBegan(float x, float y) override;

    std::shared_ptr<Lua_MoveToView_ui> ui;

private:
    void initView();
    void initViewData();
    void initKingdom();
    EditBox* addEditBox(Node* place, std::string_view name, int tiles);
    static void editBoxReturn(EditBox& box, int tiles);
    void showPlaceName(const std::string& name);
    /// The first tap while the player types only ends that.
    static bool endsTyping();

    EditBox* m_xEdit_ = nullptr;
    EditBox* m_yEdit_ = nullptr;
    EditBox* m_zEdit_ = nullptr;
    bool isDespotServer_ = false;
};
