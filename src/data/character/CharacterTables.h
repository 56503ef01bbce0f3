/*
 * Declares the rows and tables for characters, heroes, monsters, NPCs, summons and towers. The
 * unit tables keep their own key and point through CharID to a shared CharData row, through
 * StatDataID to stats and through ItemTreeID to an equipment tree. REFERS records these links: a
 * bare table name is the target itself, while Table.Column names the column that the value
 * matches.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// Shared by the other tables here through their CharID, so changing a row affects each unit that
// points to it.
struct CharData {
  TABLE_ROW(CharData, INT(ID, ImmuneAbnormalID, Protect, Race, ReservedPos, Role),
            FLOAT(DialogOffsetX, DialogOffsetY, DialogScale, EffectScale, MoveSpeed, Scale,
                  UIScale),
            BOOL(Attack_RangeType), TEXT(FaceImage, PrefabName, WorldBossImage),
            REFERS(ImmuneAbnormalID->ImmuneAbnormal.ID, ReservedPos->ReservedPos))
};
extern Table<CharData> dtCharData;

// ItemTreeID matches EquipTree.TreeID, which has a row per rank, so it selects an equipment row
// only together with a rank.
struct TarnData {
  TABLE_ROW(TarnData, INT(BonusStatGroupID, CharID, TarnID, ItemTreeID, StatDataID),
            LANGUAGE(TarnID, Name),
            REFERS(BonusStatGroupID->BonusStatValue.GroupID, CharID->CharData,
                   ItemTreeID->EquipTree.TreeID, StatDataID->StatData))
};
extern Table<TarnData> dtTarnData;

// CharID also answers GetCharIDByCostume for the hero's default costume; other costumes take
// theirs from their item.
struct HeroData {
  TABLE_ROW(HeroData,
            INT(BonusStatGroupID, CharID, DetailRole, HeroID, InitEvoGrade, InscriptionID_0,
                InscriptionID_1, InscriptionID_2, ItemTreeID, ListState, Rarity, StatDataID,
                UnlockSort),
            LANGUAGE(HeroID, Name),
            REFERS(BonusStatGroupID->BonusStatValue.GroupID, CharID->CharData,
                   InscriptionID_0->InscriptionData, InscriptionID_1->InscriptionData,
                   InscriptionID_2->InscriptionData, ItemTreeID->EquipTree.TreeID,
                   StatDataID->StatData))
};
extern Table<HeroData> dtHeroData;

struct HeroSelect {
  TABLE_ROW(HeroSelect, INT(Evo, HeroID, ID, SelectID), REFERS(HeroID->HeroData))
};
extern Table<HeroSelect> dtHeroSelect;

// Evo, level and rank come in pairs, one column for Normal and one for Hard, while both share the
// same CharData and StatData rows.
struct MonsterData {
  TABLE_ROW(MonsterData,
            INT(CharID, EvoHard, EvoNormal, Grade, ItemTreeID, LevelHard, LevelNormal, MonsterID,
                RankHard, RankNormal, StatDataID),
            FLOAT(ScaleMultiplier, SkillRankRate), LANGUAGE(MonsterID, Name),
            REFERS(CharID->CharData, ItemTreeID->EquipTree.TreeID, StatDataID->StatData))
};
extern Table<MonsterData> dtMonsterData;

struct MonsterGradeData {
  TABLE_ROW(MonsterGradeData,
            INT(AddStatMAGICAL, AddStatMAGICAL_CRITICAL_CHANCE, AddStatMAGICAL_DEF, AddStatMaxHP,
                AddStatPHYSICAL, AddStatPHYSICAL_CRITICAL_CHANCE, AddStatPHYSICAL_DEF, Area,
                Difficulty, Grade, IsBoss, Key))
};
extern Table<MonsterGradeData> dtMonsterGradeData;

// The dialogue references match EventAction.EventID rather than the bare table, so the numbers
// stored here are event IDs.
struct NPCData {
  TABLE_ROW(NPCData,
            INT(CashValForScout, CharID, CraftType_0, CraftType_1, DialogCraft00, DialogCraft01,
                DialogCraft10, DialogCraft11, DialogCraftBusy, DialogCraftStart, DialogIntro,
                DialogShopBuy, DialogShopDefault, DialogShopSoldout, ID, LikeForAddSlot_0,
                LikeForAddSlot_1, LikeForScout),
            LANGUAGE(ID, Name, Title),
            REFERS(CharID->CharData, DialogCraft00->EventAction.EventID,
                   DialogCraft01->EventAction.EventID, DialogCraftBusy->EventAction.EventID,
                   DialogIntro->EventAction.EventID, DialogShopBuy->EventAction.EventID,
                   DialogShopDefault->EventAction.EventID, DialogShopSoldout->EventAction.EventID))
};
extern Table<NPCData> dtNPCData;

struct SummonData {
  TABLE_ROW(SummonData, INT(BonusStatGroupID, CharID, ItemTreeID, MaxNum, StatDataID, SummonID),
            TEXT(BirthEffect), LANGUAGE(SummonID, Name),
            REFERS(BonusStatGroupID->BonusStatValue.GroupID, CharID->CharData,
                   ItemTreeID->EquipTree.TreeID, StatDataID->StatData))
};
extern Table<SummonData> dtSummonData;

// CheckEnableHallLevel compares EnableHallLevel with the player's HallLv; an equal level is
// enough.
struct TowerData {
  TABLE_ROW(TowerData,
            INT(CharID, CostItemID, CostItemVal, EnableHallLevel, Grade, ItemTreeID, StatDataID,
                TowerID),
            LANGUAGE(TowerID, Name),
            REFERS(CharID->CharData, CostItemID->ItemBase, ItemTreeID->EquipTree.TreeID,
                   StatDataID->StatData))
};
extern Table<TowerData> dtTowerData;

}  // namespace Tarn::Datatable
