// The body of an event's popup: what the page of every event derives from.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Node.h"
#include "game/controller/ActivityController.h"

class ActivityDetailBase : public Node {
public:
    static constexpr Size kSize{538, 513};

    explicit ActivityDetailBase(std::string id) : m_id(std::move(id)) { setContentSize(kSize); }

    /// The popup asks once, when the page has been made.
    bool showHelpBtn() const { return m_showHelp; }
    void setShowHelpBtn(bool show) { m_showHelp = show; }
    virtual void callHelp() {}

    /// Empty once the event is over: ask again instead of keeping it.
    ActivityEventObj getObj() const { return ActivityController::getActObj(m_id); }
    /// The picture over the page, placed so that it covers `area`; nothing without one.
    virtual NodePtr createAd(Size area) const;
    virtual NodePtr createTopIcon() const;

protected:
    const std::string m_id;

private:
    bool m_showHelp = false;
};

/// Gives an event its page, beside the page's class:
/// `const ActivityDetailPage page("57131", ActivityNeutralLandView::create);`
struct ActivityDetailPage {
    /// Nothing when the page can't be built now.
    using Maker = std::shared_ptr<ActivityDetailBase> (*)(const std::string& id);

    ActivityDetailPage(std::string_view activityId, Maker maker);
    /// Nothing when no feature has a page for the event.
    static Maker find(std::string_view activityId);
};
