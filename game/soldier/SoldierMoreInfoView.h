// The kinds of soldiers of one building, a page each: attributes, special attributes and dismissal.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "SoldierMoreInfoview_lua_ui.h"
#include "game/soldier/Dismissal.h"
#include "host/PopupBaseView.h"

class ScrollView;

class SoldierMoreInfoView : public PopupBaseView {
public:
    /// The last id is the first page. Nothing when the kind is not among the ids.
    static std::shared_ptr<SoldierMoreInfoView> create(const ArmyInfo& info, int buildingId,
                                                       const std::vector<std::string>& ids, bool bscroll = true);

    void onOkclick();
    void onAddClick() { dismissal_.add(1); }
    void onSubClick() { dismissal_.add(-1); }
    void onCloseClick();
    bool isDismissing() const { return ui->m_jieguNode->isVisible(); }

    void onEnter() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<SoldierMoreInfoview_lua_ui> ui;

private:
    void showDismissal(bool isShown);
    void initView();
    /// The kind on the page that is shown; the host is asked at every use.
    ArmyInfo current() const;
    void skillDatacellSet();
    void refreshSkill(const Dictionary& change);

    ArmyInfo m_info;
    int m_buildingId = 0;
    std::vector<std::string> m_Idvect;
    /// Counts from 1.
    int m_index = 0;
    bool m_bscroll = true;
    bool m_Toright = false;
    /// The opening page: its rows don't slide in.
    bool m_binit = true;
    ScrollView* m_scrollView = nullptr;
    Dismissal dismissal_;
};
