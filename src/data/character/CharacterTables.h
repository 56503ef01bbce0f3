#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct CharData {
  TABLE_ROW(CharData, INT(ID, ImmuneAbnormalID, Protect, Race, ReservedPos, Role),
            FLOAT(DialogOffsetX, DialogOffsetY, DialogScale, EffectScale, MoveSpeed, Scale,
                  UIScale),
            BOOL(Attack_RangeType), TEXT(FaceImage, PrefabName, WorldBossImage))
};
extern Table<CharData> dtCharData;

struct TarnData {
  TABLE_ROW(TarnData, INT(BonusStatGroupID, CharID, TarnID, ItemTreeID, StatDataID),
            LANGUAGE(TarnID, Name), REFERS(CharID->CharData))
};
extern Table<TarnData> dtTarnData;

struct HeroData {
  TABLE_ROW(HeroData,
            INT(BonusStatGroupID, CharID, DetailRole, HeroID, InitEvoGrade, InscriptionID_0,
                InscriptionID_1, InscriptionID_2, ItemTreeID, ListState, Rarity, StatDataID,
                UnlockSort),
            LANGUAGE(HeroID, Name), REFERS(CharID->CharData))
};
extern Table<HeroData> dtHeroData;

struct HeroSelect {
  TABLE_ROW(HeroSelect, INT(Evo, HeroID, ID, SelectID))
};
extern Table<HeroSelect> dtHeroSelect;

struct MonsterData {
  TABLE_ROW(MonsterData,
            INT(CharID, EvoHard, EvoNormal, Grade, ItemTreeID, LevelHard, LevelNormal, MonsterID,
                RankHard, RankNormal, StatDataID),
            FLOAT(ScaleMultiplier, SkillRankRate), LANGUAGE(MonsterID, Name))
};
extern Table<MonsterData> dtMonsterData;

struct MonsterGradeData {
  TABLE_ROW(MonsterGradeData,
            INT(AddStatMAGICAL, AddStatMAGICAL_CRITICAL_CHANCE, AddStatMAGICAL_DEF, AddStatMaxHP,
                AddStatPHYSICAL, AddStatPHYSICAL_CRITICAL_CHANCE, AddStatPHYSICAL_DEF, Area,
                Difficulty, Grade, IsBoss, Key))
};
extern Table<MonsterGradeData> dtMonsterGradeData;

struct NPCData {
  TABLE_ROW(NPCData,
            INT(CashValForScout, CharID, CraftType_0, CraftType_1, DialogCraft00, DialogCraft01,
                DialogCraft10, DialogCraft11, DialogCraftBusy, DialogCraftStart, DialogIntro,
                DialogShopBuy, DialogShopDefault, DialogShopSoldout, ID, LikeForAddSlot_0,
                LikeForAddSlot_1, LikeForScout),
            LANGUAGE(ID, Name, Title))
};
extern Table<NPCData> dtNPCData;

struct SummonData {
  TABLE_ROW(SummonData, INT(BonusStatGroupID, CharID, ItemTreeID, MaxNum, StatDataID, SummonID),
            TEXT(BirthEffect), LANGUAGE(SummonID, Name))
};
extern Table<SummonData> dtSummonData;

struct TowerData {
  TABLE_ROW(TowerData,
            INT(CharID, CostItemID, CostItemVal, EnableHallLevel, Grade, ItemTreeID, StatDataID,
                TowerID),
            LANGUAGE(TowerID, Name))
};
extern Table<TowerData> dtTowerData;

}  // namespace Tarn::Datatable
