// Where the king applies for a merge of his server.
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "game/MergeServer/MergeServerManager.h"
#include "game/MergeServer/MergeServerNotifications.h"
#include "game/utility/RecordList.h"

namespace {

class MergeServerView : public RecordPage {
public:
    static NodePtr create() {
        request("mergeserver.info", {}, [](const Dictionary& reply) {
            MergeServerManager::getInstance().initData(reply);
            CCSafeNotificationCenter::postNotification(kMergeServerInfo);
        });
        return build<MergeServerView>(getLang("167051"), rules, {}, {kMergeServerInfo});
    }

private:
    static Rows rules() {
        const MergeServerManager& merge = MergeServerManager::getInstance();
        Rows rows{{getLang("merge_partner"),
                   merge.m_dstServer > 0 ? getLang("merge_server", merge.m_dstServer) : getLang("merge_no_partner")}};
        rows.push_back({getLang("merge_match_time"), getLang("merge_hours", merge.m_matchTime)});
        rows.push_back({getLang("merge_break"), getLang("merge_days", merge.m_mergeBreak)});
        return rows;
    }
};

const ScreenRow screens[] = {{"MergeServerView", creates<&MergeServerView::create>, {}, Shown::Full}};
const ScreenRows screenRows(screens);

}  // namespace
