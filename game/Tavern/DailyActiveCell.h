// A card with one of the day's tasks.
#pragma once

#include <memory>
#include <string>

#include "DailyactiveViewCell_lua_ui.h"
#include "engine/ScrollView.h"

class DailyActiveCell : public TableViewCell {
public:
    static Size size();
    static std::shared_ptr<DailyActiveCell> create();

    void setData(const std::string& taskId);
    const std::string& taskId() const { return id_; }
    /// Stamps a task that was finished.
    void playStamp(float seconds);

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    /// On tablets, too.
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float x, float y) override;

    std::shared_ptr<DailyactiveViewCell_lua_ui> ui;

private:
    void showLocked(bool isLocked);
    void playUnlock();

    std::string id_;
};
