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
    virtual bool checkChanged() const { return isChanged_; }

protected:
    explicit QuickEquipmentPage(const PageParam& param) : member_(param.member), saveBtn_(param.saveBtn) {}

    void setChanged(bool isChanged) {
        isChanged_ = isChanged;
        saveBtn_->setEnabled(isChanged);
    }

    PresetMember member_;

private:
    Button* saveBtn_;
    bool isChanged_ = false;
};

// Nothing when one can't be built.
std::shared_ptr<QuickEquipmentPage> createEquipPage(const PageParam& param);
std::shared_ptr<QuickEquipmentPage> createTalentPage(const PageParam& param);
std::shared_ptr<QuickEquipmentPage> createKnightPage(const PageParam& param);

/// Asks for a text, with a way to say no.
void askBefore(const std::string& text, std::function<void()> yes);
