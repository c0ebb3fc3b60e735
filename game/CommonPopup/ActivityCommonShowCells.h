// What the common page of events puts into its body.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "game/utility/ActivityShowCell.h"
#include "host/Value.h"

class ActivityCommonShowDoubleButton_ui;
class ActivityCommonShowJumpCell_ui;

/// A picture that is put together from pieces, twice as large as other items. A tap shows its pieces.
class ActivityPintuEnterCell : public ActivityShowCellModel {
public:
    static constexpr float kScale = 2;
    static std::shared_ptr<ActivityPintuEnterCell> create(const std::string& itemId, const Node* bound);

    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

private:
    std::string m_id;
    const Node* m_touchBoundNode = nullptr;
};

/// What helps in the event, and the way there.
class ActivityCommonShowJumpCell : public Node {
public:
    struct Way {
        std::string text;
        std::string button;
        int goType = 0;
        std::string goItemId;
    };
    static std::shared_ptr<ActivityCommonShowJumpCell> create(const Way& way);

    /// The button shows the press; a finger that wanders along it doesn't go there.
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<ActivityCommonShowJumpCell_ui> ui;

private:
    Way way_;
};

/// Two buttons that share the event in other networks, each when the server allows it.
class ActivityCommonShowDoubleButton : public Node {
public:
    static std::shared_ptr<ActivityCommonShowDoubleButton> create();

    void onEnter() override;
    void onClickButtonLeft();
    void onClickButtonRight();

    std::shared_ptr<ActivityCommonShowDoubleButton_ui> ui;

private:
    struct Share {
        /// 0 waits, 1 is ready; -1 until the server has told it.
        int state = -1;
        /// In seconds.
        double endTime = -1;
        void take(const Dictionary& answer);
    };
    void refresh();
    void weiBoShared();

    Share weiXin_;
    Share weiBo_;
};
