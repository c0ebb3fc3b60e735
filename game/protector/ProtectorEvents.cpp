// Host events of the guardians on the world map.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/protector/ProtectorRange.h"

namespace {

const EventRows events{
    {"open_ProtectorPlaceNoticeView", withData<[](const Dictionary& data) {
         // The values go in the order of the parameters of ProtectorPlaceNoticeView::create.
         openDialog("ProtectorPlaceNoticeView", {data["defensorId"], data["index"], data["itemId"]});
     }>},
    {"createDefensorBounder", withData<[](Dictionary data) {
         // The answer is put into the data itself, as rangeNode. Without a range nothing is set.
         if (data.has("range")) data.set("rangeNode", std::make_shared<ProtectorRange>(data.integer("range")));
     }>},
};

}  // namespace
