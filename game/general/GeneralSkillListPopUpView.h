// The lord's talents: one of three trees of one of two pages. What acts on whole pages stands in GeneralSkillPages.cpp.
#pragma once

#include <array>
#include <string>

#include "Generaltianfu_02_Lua_ui.h"
#include "host/GeneralManager.h"
#include "host/PopupBaseView.h"

class GeneralSkillCell;

class GeneralSkillListPopUpView : public PopupBaseView {
public:
    static constexpr std::array kTrees = {"50000", "50001", "50002"};

    /// `skillId` is brought into view; empty for the top of the tree.
    static std::shared_ptr<GeneralSkillListPopUpView> create(const LordInfo& lord, const std::string& ability,
                                                             const std::string& skillId);

    void onEnter() override;
    void onExit() override;
    Node* getGuideNode(std::string_view key) override { return key == "Skill_guide" ? m_guideNode.get() : nullptr; }

    // Layout callbacks.
    void onTabClick1() { showTab(0); }
    void onTabClick2() { showTab(1); }
    void onTabClick3() { showTab(2); }
    void onSkillChangeBtn1Click();
    void onSkillChangeBtn2Click();
    void onChangeSkillBtnClick();
    void onSkillReset();
    void onAbilityResetClick();

    std::shared_ptr<Generaltianfu_02_Lua_ui> ui;

private:
    void shrinkTree() const;
    void showTab(std::size_t tab);
    void refreshView(bool scrolls = true);
    void addCell(const GeneralSkillInfo& info);
    void addLines(const GeneralSkillInfo& from);
    void addPiece(std::string_view frame, Vec2 at, float length, bool isUpright, int zOrder);
    GeneralSkillCell* cellOf(const std::string& skillId) const;
    void refreshPoint();
    void saveData();
    void unLockSkill(const std::string& skillId);
    bool isLearned() const { return m_info.hasTree(selectMapIdx, m_abilityId); }

    // Pages, resets and trees.
    void showPages();
    void showPageTitles();
    void showPage(int page);
    void showUsedPage(bool isPaid);
    void showResetPrice();
    int pointsOn(int page) const;
    void askToResetForGold(int page);
    void resetPage(int page, const std::string& item);
    void returnPoints();
    void countUp();
    void countOn();
    void learnTree();

    LordInfo m_info;
    std::string m_abilityId, m_skillId;
    int selectMapIdx = 0;
    float m_totalH = 0;
    /// For the tutorial, on the first talent that is shown.
    NodePtr m_guideNode;
    bool isGuideShown_ = false;
    /// Another screen covers this one.
    bool wasLeft_ = false;
    int unlockTimer_ = 0;
    /// The count-up after a reset: the number shown, its steps left and its timer.
    int m_lastPoint = 0, m_countNum = 0, countTimer_ = 0;
};
