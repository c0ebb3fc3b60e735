// What both office screens show: why an office or a seat is closed, its seats side by side, and what it gives.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "HeroGarrisonEnterLabelCell_ui.h"
#include "HeroGarrisonHeadCell_ui.h"
#include "engine/Node.h"
#include "engine/ScrollView.h"
#include "game/hero/HeroOffice.h"
#include "host/Notification.h"

/// A seat was tapped, on the screen of all offices and on that of one: {"id", "officeLevel", "heroId"}.
constexpr Notification kSeatOpened{"heroGarrison_Head_Touched_showAll"};
constexpr Notification kSeatChosen{"heroGarrison_Head_Touched"};

/// Why the player can't use it yet; nothing when he can.
std::optional<std::string> lockOf(const HeroOffice& office);
std::optional<std::string> lockOf(const HeroOffice& office, int seat);

struct OfficeSeat {
    /// Text id.
    const char* name;
    /// As the server calls it.
    const char* position;
};
const OfficeSeat& seatAt(int seat);

/// Fills `row` with the seats of an office. One is chosen on the screen of one office; 0 on that of all.
void showSeats(Node& row, const HeroOffice& office, int chosen);

/// One seat with its holder.
class HeroGarrisonHeadCell : public Node {
public:
    /// Nothing for an office without an id.
    static std::shared_ptr<HeroGarrisonHeadCell> create(const HeroOffice& office, int officeLevel, int chosen);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<HeroGarrisonHeadCell_ui> ui;

private:
    void showHolder(const HeroOffice& office, bool isChoosing);

    std::string officeId_, heroId_;
    int officeLevel_ = 1;
    bool isChoosing_ = false, isLocked_ = false;
};

/// One kind of bonus: what the city has of it without the office and what the office gives, or what the office gives and
/// what another hero would change.
class HeroGarrisonEnterLabelCell : public TableViewCell {
public:
    void refreshCell(const HeroOfficeLine& line);

    std::shared_ptr<HeroGarrisonEnterLabelCell_ui> ui;
};
