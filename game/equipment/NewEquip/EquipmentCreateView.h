// The forge: the player lays materials, a drawing and a stone in, sees the chances of the colours, and forges the piece.
// EquipmentCreateMaterials.cpp holds what lies in the slots, EquipmentCreateForging.cpp the start and the running forge.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "NewEquipMentCreateView_ui.h"
#include "game/equipment/NewEquip/ForgeEffects.h"
#include "game/equipment/NewEquip/ForgeMaterials.h"
#include "game/equipment/NewEquip/ForgeProperties.h"
#include "game/equipment/NewEquip/NewEquipMentCreateColorCell.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/FunBuildController.h"
#include "host/PopupBaseView.h"
#include "host/QueueType.h"

class EquipmentCreateView : public PopupBaseView {
public:
    /// Nothing for a piece that can't be forged, or without a forge.
    static std::shared_ptr<EquipmentCreateView> create(int itemId);

    void onClickEquipCrtBtn();
    void onClickSpeedBtn() { speedUp(); }
    void onAddResBtnClick();
    void onRandomTipsClick();
    void onOpenDesClick();
    void onCloseDesClick();
    /// Keeps taps from what lies below.
    void onDesBlockClick() {}
    /// The picker beside its list.
    void onSelNodePressed() {
        if (!m_touchLock) closePicker();
    }

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    /// What lies below the picker takes touches by itself; they close it, too.
    bool touchBegan(const Touch& touch) override {
        return (!touch.taken || ui->m_selNode->isVisible()) && PopupBaseView::touchBegan(touch);
    }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<NewEquipMentCreateView_ui> ui;

private:
    static constexpr std::size_t kColors = 6;
    /// Of the resource on hand.
    static constexpr Color3 kEnough{193, 162, 110};

    bool initView(int itemId);
    void showTexts();
    void readCost(const FunBuildInfo& forge);
    /// What the player has of the resource, and whether it is enough.
    void showCost();
    bool canPay() const;
    EquipInfo definition() const { return host::EquipmentController::getEquipInfoById(m_itemId); }
    int groupId() const { return m_itemId / 10; }

    // Drawing and materials.
    struct SlotNodes {
        const Node* area;
        Node* placeholder;
        Node* icon;
        Label* label;
    };
    SlotNodes nodesOf(std::size_t slot) const;
    void showMate(std::size_t slot);
    void showMates();
    /// Fills the slots anew.
    void onShowMates();
    void afterRefreshData(int itemId);
    void UpdatePaperData(int itemId, int count);
    void refreshMateUIByID(int itemId);
    void laidIn(int itemId);
    void flyIn(int itemId);
    void checkStone();
    void takeOffStone();
    void changeData(std::size_t slot);
    void refreshMateData(bool stays);
    void hidePicker();
    void closePicker();
    void addPicker();
    void showDrawingSlot();
    void showSelectMapView();
    void onSelectMap(int drawingId);

    // Chances and stone.
    /// This piece takes another one, which can't be laid in here.
    bool consumesPiece() const;
    bool isComplete() const;
    void onMakeCrtPro();
    void onRefreshEquipInfo(int color);
    void addBlackStone();
    void UpdateStoneData();
    void showStone();

    // The start, and the running forge.
    bool isForging() const { return m_qid != QID_MAX; }
    /// The queue that forges a piece of this family now, or `QID_MAX`.
    int findForge() const;
    void showForging();
    void endForging();
    void speedUp();
    void onEnterFrame();
    void updateCrtRet();
    void showParticleCenter();
    void removeParticle();

    int m_itemId = 0;
    bool isReform = false;
    ForgeMaterials materials_;
    /// The slot whose picker was opened last.
    std::size_t m_idx = 0;
    std::vector<int> m_data;
    int m_mapSelectId = 0;
    int m_stoneId = 0;
    double m_costRes = 0;
    int m_costResType = -1;
    int m_qid = QID_MAX;
    bool m_touchLock = false;
    bool wasShown_ = false;
    std::vector<ForgeLine> m_tableMessages;
    TableViewMultiCol* m_tabView = nullptr;
    std::array<std::shared_ptr<NewEquipMentCreateColorCell>, kColors> m_colorCellMap;
    std::optional<ForgeEffects> effects_;
};
