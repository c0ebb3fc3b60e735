// Loadouts: three presets of what the lord and every hero wear and know, and of the lord's knight title. The server keeps
// them and puts one on; the screens change copies, which count once they are saved.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroEquipParam.h"
#include "host/KnightTitleController.h"

/// The presets have arrived.
constexpr Notification MsgGetQuickEquipmentInfo{"Msg_Get_Quick_Equipment_Info"};

/// A member's part of a preset, in the server's texts.
struct PresetRow {
    /// Uuids of pieces, joined by ";".
    std::string equip;
    /// A list of trees, each with its "id" and the levels by talent.
    std::string skill;
    /// The lord's title: "0" for none, empty when it stays as it is.
    std::string knight;
};
/// By hero id; the lord is `SettingListPlayerId`.
using Preset = std::map<std::string, PresetRow>;

/// The lord, or a hero.
struct PresetMember {
    /// Nothing for the lord.
    HeroPtr hero;

    std::string id() const;
    std::string name() const;
    bool isLord() const { return !hero; }
};

/// Levels by tree and talent.
using TalentPlan = std::map<std::string, HeroTalents>;

/// A title that the lord can choose.
struct OfferedTitle {
    int knightId = 0;
    std::vector<int> bedgeIdVec;
    KnightType type{};
};
struct OfferedRank {
    int rank = 0;
    std::vector<OfferedTitle> dataList;
    /// Unfolded in the list.
    bool openState = false;
};

class QuickEquipmentController : public Controller<QuickEquipmentController> {
public:
    static constexpr int kPresets = 3;
    /// Slot 1 holds the pieces of site 0.
    static constexpr int kSlots = 7;
    /// The pieces of a slot, by uuid.
    using SlotPieces = std::map<std::string, HeroEquipPreset>;

    // The presets.
    /// Begins anew, and asks the server; until it answers the last ones count.
    void initSettingListData();
    void ask();
    /// Nothing while it hasn't arrived.
    const Preset* getSettingList(int index) const;
    const std::map<int, Preset>& getSettingList() const { return settingList_; }
    /// How many members learn something by it: each costs gold.
    int checkChangeData(int index) const;
    /// Puts a preset on.
    void startReloadInfo(int index);

    // The one that is edited (QuickEquipmentEditing.cpp).
    void setCurIndex(int index);
    const std::vector<PresetMember>& getHeroList();
    void initEquipData();
    std::array<SlotPieces, kSlots>& getEquipData() { return equipData_; }
    void saveSettingData();
    /// What is planned for a member, to be changed in place: as stored when nothing is yet, or when it begins anew.
    TalentPlan& getCloneSettingSkillData(const std::string& memberId, bool beRefresh = false);
    void saveTalentData(const std::string& memberId);
    /// 0 for no title, or no choice.
    int getSettingKnightData() const;
    std::vector<OfferedRank>& getKnightInfoData();
    void saveKnightData(int knightId);

    void getInfoListBack(const Array& list);
    void retStartReloadInfo(const Dictionary& reply, int index);

private:
    void dress(const Preset& preset, const Array& heroes) const;
    static void teachLord(const TalentPlan& plan);
    void save(const Array& rows);
    void keep(int index, const Array& changes);

    std::map<int, Preset> settingList_;
    /// What was saved since the server was asked for the presets: its answer lacks it.
    std::vector<std::pair<int, Array>> savedSince_;
    /// As the server puts them on, when they were changed after the order.
    std::map<int, Preset> ordered_;
    int curIndex_ = 0;
    std::vector<PresetMember> heroList_;
    std::array<SlotPieces, kSlots> equipData_;
    std::map<std::string, TalentPlan> settingCloneList_;
    std::optional<std::vector<OfferedRank>> knightStoneList_;
};

inline QuickEquipmentController& loadouts() { return QuickEquipmentController::getInstance(); }

/// The talents that a row stores; none for a text that can't be read.
TalentPlan talentPlanOf(const std::string& skill);
