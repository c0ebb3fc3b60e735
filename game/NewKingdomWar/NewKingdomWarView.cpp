// Who has held the throne for how long, while it is fought for.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/NewKingdomWar/NewKingdomRankCmd.h"
#include "game/NewKingdomWar/NewKingdomWarNotifications.h"
#include "game/utility/RecordList.h"

namespace {

class NewKingdomWarView : public RecordPage {
public:
    static NodePtr create() {
        const auto view = build<NewKingdomWarView>(
            getLang("throne_fight"), [] { return Rows(); }, getLang("throne_no_holder"));
        if (!view) return nullptr;
        std::make_shared<NewKingdomRankCmd>()->send();
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kKingdomWarRanking,
                                          [this](const Value& board) { list(ranking(board.dictionary())); });
    }

private:
    static Rows ranking(const Dictionary& board) {
        Rows rows;
        for (const Value& entry : board.array("list")) {
            const Dictionary row = entry.dictionary();
            const std::string held = format_time(row.number("time") / 1000);
            const bool holds = row.text("id") == board.text("curId");
            rows.push_back({row.text("rank") + ".  " + row.text("name"),
                            holds ? getLang("throne_holds", held) : getLang("throne_held", held)});
        }
        return rows;
    }
};

const ScreenRow screens[] = {{"NewKingdomWarView", creates<&NewKingdomWarView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
