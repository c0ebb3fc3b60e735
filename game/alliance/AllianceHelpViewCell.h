// One help request with its progress.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "AllianceHelpViewCell_ui.h"
#include "engine/ScrollView.h"
#include "host/HFHeadImgNode.h"

class AllianceHelpView;
struct HelpEntry;

class AllianceHelpViewCell : public TableViewCell {
public:
    static std::shared_ptr<AllianceHelpViewCell> create();
    static Size rowSize();
    void refreshCell(AllianceHelpView* view, int idx) { bind(view, idx); }
    /// The view holds the list that this row is in, and outlives it.
    void bind(AllianceHelpView* view, int idx);
    /// Nothing once the list has become shorter.
    const HelpEntry* GetHelpData() const;
    void onHelpClick();
    /// "buildingName", "level" or "amount" of the request as text; anything else gives the name.
    std::string getRealTxt(std::string_view para) const;

    std::shared_ptr<AllianceHelpViewCell_ui> ui;

private:
    void showHead(const HelpEntry& entry);

    AllianceHelpView* view_ = nullptr;
    int idx_ = 0;
    HFHeadImgNode m_headImgNode;
};
