// The lists of the equipment catalogue, made from configuration.
#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "game/controller/EquipmentController.h"

namespace {

// Rows count colours from 0, so gold, 6 in colorState, is 5 here.
constexpr int kBest = ColorGold - 1;
// Sites run from 0 to 5, the same numbers as the first six of equipBuildType.
constexpr int kSites = 6;
/// The piece that newcomers are led to.
constexpr std::string_view kGuided = "1001015";

// Pieces and suits keep their colour under different names, hence the parameter. Only the texts
// "0" and "no" hide a row.
CatalogueRowPtr read(const std::string& id, const Dictionary& fields, std::string_view color) {
    const std::string show = fields.text("show");
    return std::make_shared<const CatalogueRow>(
        CatalogueRow{id, fields.integer(color), fields.integer("reform") == 1, show != "0" && show != "no", fields});
}

// Rows with equal values stay in the order of the configuration, because the sort is stable.
void sortBy(CatalogueRows& rows, std::string_view field, bool highestFirst) {
    std::ranges::stable_sort(rows, [&](const CatalogueRowPtr& a, const CatalogueRowPtr& b) {
        const double one = a->fields.number(field), other = b->fields.number(field);
        return highestFirst ? one > other : one < other;
    });
}

/// The pieces of these suits, by their sites.
SuitPieces bySuit(const CatalogueRows& suits, const CatalogueRows& pieces) {
    SuitPieces result;
    for (const CatalogueRowPtr& suit : suits) {
        // A suit gets its entry even when no piece belongs to it, so its list may be empty.
        CatalogueRows& own = result[suit->id];
        std::ranges::copy_if(pieces, std::back_inserter(own),
                             [&](const CatalogueRowPtr& piece) { return piece->fields.text("suit_id") == suit->id; });
        sortBy(own, "site", false);
    }
    return result;
}

}  // namespace

void EquipmentController::initSuitXmlData() {
    hasSuitLists_ = true;
    // Emptied first, so that a second run doesn't list the suits twice.
    for (CatalogueRows* rows : {&m_suitData, &m_suitNomalData, &m_suitReformData}) rows->clear();
    for (const auto& [id, fields] : getGroupByKey("suit").records()) {
        const CatalogueRowPtr suit = read(id, fields, "suit_color");
        if (!suit->isShown) continue;
        m_suitData.push_back(suit);
        if (suit->color == kBest) (suit->isReform ? m_suitReformData : m_suitNomalData).push_back(suit);
    }
    sortBy(m_suitNomalData, "order", true);
    sortBy(m_suitReformData, "order", true);
}

void EquipmentController::initEquipXmlData() {
    // The pieces are dealt out to the suit lists at the end, so those must exist by then.
    if (!hasSuitLists_) initSuitXmlData();
    hasEquipLists_ = true;
    m_equipData.clear();
    m_equipGuideData.clear();
    m_equipDataMap.clear();
    // Kept apart until both are sorted, since superior pieces go first whatever their level.
    std::vector<CatalogueRows> superior(kSites), ordinary(kSites);
    CatalogueRows normal, reform;
    for (const auto& [id, fields] : getGroupByKey("equipment").records()) {
        const CatalogueRowPtr piece = read(id, fields, "color");
        // Entered before the check for hidden rows: getEquipDataById and the guide find those too.
        m_equipDataMap[id] = piece;
        if (id == kGuided) m_equipGuideData.push_back(piece);
        if (!piece->isShown) continue;
        m_equipData.push_back(piece);
        if (piece->color != kBest) continue;
        // A piece with a suit goes to the suits. One whose row has no suit_id at all goes to its
        // site, if that is 0 to 5; a missing site reads as -1 and drops out. The others remain in
        // m_equipData alone.
        if (!fields.text("suit_id").empty()) {
            (piece->isReform ? reform : normal).push_back(piece);
        } else if (const int site = fields.integer("site", -1); !fields.has("suit_id") && site >= 0 && site < kSites) {
            (fields.number("superior") != 0 ? superior : ordinary)[site].push_back(piece);
        }
    }
    m_equipSingleData.clear();
    for (std::size_t site = 0; site < kSites; ++site) {
        sortBy(superior[site], "level", true);
        sortBy(ordinary[site], "level", true);
        // Superior pieces of levels 80 and 60 and ordinary ones of 90 and 70 end up as 80, 60, 90,
        // 70. Each site gets a list, even an empty one, so that getEquipXmlDataByType can use the
        // site as index.
        CatalogueRows& rows = m_equipSingleData.emplace_back(std::move(superior[site]));
        rows.insert(rows.end(), ordinary[site].begin(), ordinary[site].end());
    }
    m_equipSuitNormalData = bySuit(m_suitNomalData, normal);
    m_equipSuitReformData = bySuit(m_suitReformData, reform);
}

const CatalogueRows& EquipmentController::getEquipXmlDataByType(int type) {
    if (!hasEquipLists_) initEquipXmlData();
    return type >= 0 && type < kSites ? m_equipSingleData[type] : m_equipData;
}

const SuitPieces& EquipmentController::getSuitPieces(suitBuildType type) {
    if (!hasEquipLists_) initEquipXmlData();
    return type == SuitReform ? m_equipSuitReformData : m_equipSuitNormalData;
}

const CatalogueRows& EquipmentController::getSuitXmlDataByType(int type) {
    if (!hasSuitLists_) initSuitXmlData();
    return type == SuitNomal ? m_suitNomalData : type == SuitReform ? m_suitReformData : m_suitData;
}

CatalogueRowPtr EquipmentController::getEquipDataById(const std::string& equipId) {
    if (!hasEquipLists_) initEquipXmlData();
    return valueIn(m_equipDataMap, equipId);
}

// Rebuilding destroys the lists by site and by suit, so a reference from getEquipXmlDataByType or
// an entry of getSuitPieces must not be kept over this call.
const CatalogueRows& EquipmentController::getEquipGuideData() {
    initEquipXmlData();
    return m_equipGuideData;
}
