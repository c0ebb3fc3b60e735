// The pages of the welfare center and what waits on them.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

/// What the center asks of a page. Made anew whenever the pages are listed.
class WelfarePage {
public:
    virtual ~WelfarePage() = default;

    virtual bool checkOpen() const = 0;
    /// How much waits for the player on the page.
    virtual int getTipsCount() const = 0;
    /// Counts anew for the main screen's icon, without the tab. Most pages leave that to their tab.
    virtual void refreshTipCount() const {}
    /// Nothing when the host lacks the picture.
    virtual NodePtr getObjIcon() const = 0;
    virtual std::string getObjName() const = 0;
    /// The page itself; nothing when it can't be built.
    virtual NodePtr createView(Size size) const = 0;
};

/// Registers a page beside its feature: `const WelfarePageRow row("integrateRewardShow", [] { ... });`
struct WelfarePageRow {
    WelfarePageRow(std::string_view key, std::function<std::shared_ptr<WelfarePage>()> create);
};

namespace WelfareIntegrateMainController {

struct Entry {
    std::shared_ptr<WelfarePage> ctrl;
    bool beSelect = false;
    /// From 1.
    int index = 0;
    std::string_view key;
    /// Where its tab stands among the others.
    double order = 0;
};

/// The open pages in the order in which the center knows them.
std::vector<Entry> getAvailableCtrlTbl();
/// The place that the configuration gives a page; nothing without one.
std::optional<double> placeOf(std::string_view key);

/// What a page last told its tab.
void setCellCurrentTipCount(std::string_view key, int count);
/// Only what is told from now on counts.
void forgetTipCounts();
bool hasTipCount();

}  // namespace WelfareIntegrateMainController
