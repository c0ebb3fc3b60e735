// A page of the loadout editor: one kind of what a member of the preset wears or knows.
#pragma once

#include <functional>
#include <memory>

#include "engine/Control.h"
#include "engine/Node.h"
#include "game/QuickEquipment/QuickEquipmentController.h"

struct PageParam {
    Size viewSize;
    PresetMember member;
    /// The editor's; enabled while the page holds unsaved changes.
    Button* saveBtn = nullptr;
};

class QuickEquipmentPage : public Layer {
public:
    /// Starts from what the preset holds.
    virtual void onShow() = 0;
    virtual void reset() = 0;
    virtual void saveData() = 0;
    bool checkChanged() const { return isChanged_; }
    /// Leaving would lose something: what is being saved is no loss.
    bool wouldLose() const { return isChanged_ && saving_ != edits_; }

protected:
    explicit QuickEquipmentPage(const PageParam& param) : member_(param.member), saveBtn_(param.saveBtn) {}

    void setChanged(bool isChanged) {
        ++edits_;
        isChanged_ = isChanged;
        // The button is that of the page that is shown.
        if (isVisible()) saveBtn_->setEnabled(isChanged);
    }
    /// For a save: the changes rest once the server has them, unless there are newer ones.
    std::function<void()> whenSaved() {
        saving_ = edits_;
        return tied(this, [this, edits = edits_] {
            if (edits == edits_) setChanged(false);
        });
    }

    PresetMember member_;

private:
    Button* saveBtn_;
    bool isChanged_ = false;
    int edits_ = 0;
    /// The edit up to which the server was asked to save.
    int saving_ = -1;
};

// Nothing when one can't be built.
std::shared_ptr<QuickEquipmentPage> createEquipPage(const PageParam& param);
std::shared_ptr<QuickEquipmentPage> createTalentPage(const PageParam& param);
std::shared_ptr<QuickEquipmentPage> createKnightPage(const PageParam& param);

/// Asks for a text, with a way to say no.
void askBefore(const std::string& text, std::function<void()> yes);
