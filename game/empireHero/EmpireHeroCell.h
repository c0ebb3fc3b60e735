// A hero in the hall: who he is, how far he has come, or what is missing to call him.
#pragma once

#include <memory>
#include <string>

#include "EmpireHeroCell_ui.h"
#include "engine/Node.h"

class EmpireHeroCell : public Layer {
public:
    static std::shared_ptr<EmpireHeroCell> create(const std::string& heroId);
    static constexpr Size getCellSize() { return {120, 150}; }

    const std::string& heroId() const { return heroId_; }

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    /// Who scrolls and comes back has called nobody.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(10); }
    void onTap(float x, float y) override;

    std::shared_ptr<EmpireHeroCell_ui> ui;

private:
    std::string heroId_;
};
