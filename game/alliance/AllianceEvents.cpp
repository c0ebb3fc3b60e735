// Host events that open the alliance screens.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"

namespace {

// The left text is the name of the event and the right one names the screen. The two can differ in
// spelling, as in the first row.
const EventRows events{
    {"openAllianceDailyPlublishView", opensFull<"AllianceDailyPublishView">},
    {"open_AllianceScienceView", opensFull<"AllianceScienceView">},
    {"open_AllianceHelpView", opensFull<"AllianceHelpView">},
    {"open_AllianceScienceDonateView", withData<[](const Dictionary& data) {
         // Goes to the dialog by position, right after the science id.
         constexpr bool kFromTreeCell = true;
         openDialog("AllianceScienceDonateView", {data.integer("scienceId"), kFromTreeCell});
     }>},
};

}  // namespace
