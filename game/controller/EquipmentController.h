// What the feature layer adds to the equipment: stones and pieces put into a suit's forge, the workshop's queue, and the
// lists of the catalogue (EquipmentCatalogue.cpp).
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/EquipmentController.h"

/// The pages of the catalogue, the first six by the site in which a piece is worn.
enum equipBuildType : int {
    EquipSingleWeapon = 0,
    EquipSingleHelmet = 1,
    EquipSingleCloth = 2,
    EquipSingleTrousers = 3,
    EquipSingleShoes = 4,
    EquipSingleRing = 5,
    EquipSuitReform = 6,
    EquipSuitNomal = 7,
};
enum suitBuildType : int { SuitNomal = 1, SuitReform = 2 };
/// Colours counted from 1. Configuration and the host's records count them from 0.
enum colorState : int { ColorWhite = 1, ColorGreen = 2, ColorBlue = 3, ColorPurple = 4, ColorRed = 5, ColorGold = 6 };

/// A row of the configuration group "equipment" or "suit".
struct CatalogueRow {
    std::string id;
    /// From 0.
    int color = 0;
    bool isReform = false;
    bool isShown = false;
    /// Everything that the row says.
    Dictionary fields;
};
using CatalogueRowPtr = std::shared_ptr<const CatalogueRow>;
using CatalogueRows = std::vector<CatalogueRowPtr>;
/// Pieces by the id of their suit.
using SuitPieces = std::map<std::string, CatalogueRows, std::less<>>;

class EquipmentController : public host::EquipmentController, public Controller<EquipmentController> {
public:
    void initConfigData(const Dictionary& config);
    /// The host's suit screen empties the forge whenever it comes and goes.
    void purge() {}

    // What the player has put on for the next forging, by equipment group.
    /// `needNum` stones go at once.
    void putOnStone(int stoneId, int groupId, int needNum = 1);
    void takeOffStone(int groupId) { cachedStonePutOnData.erase(groupId); }
    /// Puts a stone on and leaves the number of its kind that go at once.
    void cachStonePutOnData(int groupId, int stoneId);
    /// 0 for none.
    int getPutOnStoneByEquipGroupId(int groupId) const;
    /// How many stones of a kind are put on, in all groups together.
    int getPutOnStoneCntById(int stoneId) const;
    void clearCachedStonePutOnData();
    /// Stones by group, and by stone how many go at once.
    std::map<int, int>& getCachedStonePutOnData() { return cachedStonePutOnData; }
    std::map<int, int>& getCachedStonePutOnNumber() { return cachedStonePutOnNum; }

    void putOnEquip(std::string uuid, int groupId) { cachedEquipPutOnData[groupId] = std::move(uuid); }
    /// The same, but without a group or a piece it does nothing.
    void cachEquipPutOnData(int groupId, const std::string& uuid);
    void takeOffEquip(int groupId) { cachedEquipPutOnData.erase(groupId); }
    /// Empty for none.
    std::string getPutOnEquipByEquipGroupId(int groupId) const;
    bool isEquipAlreadyOn(const std::string& uuid) const;
    void clearCachedEquipPutOnData() { cachedEquipPutOnData.clear(); }
    /// Uuids by group.
    std::map<int, std::string>& getCachedEquipPutOnData() { return cachedEquipPutOnData; }

    /// Forges a suit's piece. False when that can't be done now.
    bool startForgeSuitEquipWithStone(int groupId, const std::string& subEquipUuid);
    /// The server forges. `stoneId` is the stone that went with the request, 0 for none.
    void endForgeSuitEquipWithStone(const Dictionary& reply, int groupId, int stoneId, const std::string& subEquipUuid);
    /// Makes better stones. False when the player has none of the kind.
    bool startComposeStone(int stoneId, int num);
    void endComposeStone();

    /// The material workshop's queue was cut short.
    void endCDCreateTool(const Dictionary& queue);

    /// Uuids of the player's pieces of one equipment id: all, those that nobody wears, and the worn ones.
    std::vector<std::string> getMyEquipsByEquipId(const ItemId& equipId) const { return piecesOf(equipId, {}); }
    std::vector<std::string> getMyEquipsByEquipIdNotOn(const ItemId& equipId) const { return piecesOf(equipId, false); }
    std::vector<std::string> getMyEquipsByEquipIdOn(const ItemId& equipId) const { return piecesOf(equipId, true); }

    // The catalogue. Its lists are made when they are first asked for.
    /// The best pieces for a site, superior ones first; every shown piece for any other type.
    const CatalogueRows& getEquipXmlDataByType(int type);
    /// The best pieces of the suits, by site.
    const SuitPieces& getSuitPieces(suitBuildType type);
    /// The best suits of a type, the latest first; every shown suit for any other type.
    const CatalogueRows& getSuitXmlDataByType(int type);
    /// A row of "equipment", shown or not. Nothing for an unknown id.
    CatalogueRowPtr getEquipDataById(const std::string& equipId);
    /// The piece that newcomers are led to. Makes the lists anew.
    const CatalogueRows& getEquipGuideData();
    void initEquipXmlData();
    void initSuitXmlData();

    /// Settings of the drawing game: the longest time in seconds, and the step of its trail in points.
    double m_drawTimeMax = 2;
    double m_drawDeltPix = 50;

private:
    std::vector<std::string> piecesOf(const ItemId& equipId, std::optional<bool> worn) const;

    std::map<int, int> cachedStonePutOnData;
    /// By the stone's id.
    std::map<int, int> cachedStonePutOnNum;
    std::map<int, std::string> cachedEquipPutOnData;

    bool hasSuitLists_ = false, hasEquipLists_ = false;
    CatalogueRows m_suitData, m_suitNomalData, m_suitReformData;
    CatalogueRows m_equipData, m_equipGuideData;
    std::map<std::string, CatalogueRowPtr, std::less<>> m_equipDataMap;
    std::vector<CatalogueRows> m_equipSingleData;
    SuitPieces m_equipSuitNormalData, m_equipSuitReformData;
};

inline EquipmentController& equipment() { return EquipmentController::getInstance(); }
