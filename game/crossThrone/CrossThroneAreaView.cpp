// The home servers that fight for a throne.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "KingOfAllServerTerritoryCell_ui.h"
#include "KingOfAllServerTerritoryView_ui.h"
#include "engine/Label.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/ThroneDialog.h"
#include "game/utility/TableViewMultiCol.h"

class CrossThroneAreaCell : public TableViewCell {
public:
    void setData(const std::string& serverId) { ui->m_serverLabel->setString("#" + serverId); }

    std::shared_ptr<KingOfAllServerTerritoryCell_ui> ui;
};

// Shows a grid of server numbers. create() picks the text that describes the area, serversIn()
// expands its ranges, and showServers() hands the list over to the grid.
class CrossThroneAreaView : public ThroneDialog {
public:
    static std::shared_ptr<CrossThroneAreaView> create(const std::string& dialogId, int battleType);

    std::shared_ptr<KingOfAllServerTerritoryView_ui> ui;

private:
    void showServers(std::vector<std::string> servers);
};

namespace {

// Adds both ends and all between them; a range whose end is below its start adds nothing.
void addRange(std::vector<std::string>& servers, const std::string& from, const std::string& to) {
    // Limits the whole list and not just this range, so that a huge range can't fill the memory.
    // With 9990 servers already listed, "1-50" adds only 10.
    constexpr std::size_t kMost = 10000;
    const auto last = static_cast<std::int64_t>(tonumber(to));
    for (auto id = static_cast<std::int64_t>(tonumber(from)); id <= last && servers.size() < kMost; ++id)
        servers.push_back(std::to_string(id));
}

/// "1-3;7" names the servers 1, 2, 3 and 7.
std::vector<std::string> serversIn(const std::string& area) {
    std::vector<std::string> servers;
    for (const auto& ends : splitRows(area, ";", "-")) {
        // A row with an empty start or more than two parts, such as "1-2-3", is skipped whole, and
        // the rest still counts.
        if (ends[0].empty() || ends.size() > 2) continue;
        // A single id stays text as written, while the ends of a range pass through numbers: "007"
        // stays "007", but "007-008" gives 7 and 8. Servers named twice are listed twice.
        if (ends.size() == 1) servers.push_back(ends[0]);
        else addRange(servers, ends[0], ends[1]);
    }
    return servers;
}

const ScreenRows screens{{"CrossThroneAreaView", creates<&CrossThroneAreaView::create>, {"138376", DESPOT_BATTLE}}};

}  // namespace

std::shared_ptr<CrossThroneAreaView> CrossThroneAreaView::create(const std::string& dialogId, int battleType) {
    auto view = std::make_shared<CrossThroneAreaView>();
    if (!KingOfAllServerTerritoryView_ui::create(*view)) return nullptr;
    view->standOver(view->ui->m_touchNode);
    view->ui->m_titleLabel->setString(getLang(dialogId));
    std::string area = thrones().isDespotServer() ? thrones().getDespotPropertyByKey("area") : std::string();
    // For a despot battle the player's own area replaces what was read above. Other types show the
    // area of the throne here, or an empty grid when this isn't a despot server.
    if (battleType == DESPOT_BATTLE) area = thrones().getMyDespotArea();
    view->showServers(serversIn(area));
    return view;
}

void CrossThroneAreaView::showServers(std::vector<std::string> servers) {
    constexpr int kInRow = 5;
    constexpr Size kGrid{100, 40};
    // Taken before the list is moved into the second callback below; asking the list for its size
    // afterwards could find it empty.
    const std::size_t count = servers.size();
    TableViewMultiCol* const grid = TableViewMultiCol::addTo<CrossThroneAreaCell>(
        *ui->m_listNode, {kGrid, kInRow, [count] { return count; }},
        [servers = std::move(servers)](CrossThroneAreaCell& cell, int idx) { cell.setData(servers[idx]); });
    grid->setName("m_serverGrid");
    grid->reloadData();
}
