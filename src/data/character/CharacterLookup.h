#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/character/CharacterTables.h"
#include "data/types/CharacterTypes.h"
#include "data/types/StatTypes.h"
#include "engine/SceneObject.h"
#include "framework/Record.h"

namespace Tarn {
struct TarnRewardData;
}

// Characters of all kinds. Lookups of a missing id log it and answer 0, false or an empty text
// unless said.
namespace Tarn::Datatable {

// The looks and battle attributes behind a hero, monster, Tarn ...; for a costume by its item. None
// for other kinds and missing rows, which isn't logged.
Row<CharData> GetCharData(CHARACTER_TYPE charType, int32_t idData);
// Whether there are such; the ids are given also when only the looks are missing.
bool GetCharInfo(CHARACTER_TYPE charType, int32_t idData, int32_t& idCharData);
bool GetCharInfo(CHARACTER_TYPE charType, int32_t idData, int32_t& idCharData, int32_t& idStatData,
                 int32_t& idBonusStatGroup, int32_t& grade);

std::string GetHeroName(int32_t idHero);
int32_t GetHeroInitEvoGrade(int32_t idHero);
std::string GetHeroFaceImage(int32_t idHero);
int32_t GetHeroIDChar(int32_t idHero);
std::string GetMonsterName(int32_t idMonster);
std::string GetMonsterFaceImage(int32_t idMonster);
int32_t GetMonsterIDChar(int32_t idMonster);
int32_t GetMonsterGrade(int32_t idMonster);
std::string GetTarnName(int32_t idTarn);
std::string GetTarnFaceImage(int32_t idTarn);
int32_t GetTarnIDChar(int32_t idTarn);
std::string GetNPCName(int32_t idNPC);
std::string GetTitleName(int32_t idNPC);
std::string GetNPCFaceImage(int32_t idNPC);
int32_t GetNPCIDChar(int32_t idNPC);

std::string GetCharFaceImage(int32_t idChar);
int32_t GetCharRole(int32_t idChar);
float GetCharUIScale(int32_t idChar);
float GetDialogCharUIScale(int32_t idChar);
Engine::Vector2 GetDialogOffset(int32_t idChar);  // (1, 1) for a missing one

CHILD_STAT GetSummonMainStat(int32_t idSummon);

// ----- NPCs at exploration points -----
int32_t GetNPCAddSlotLikeValue(int32_t idNPC, int32_t slotIndex);
bool IsInscriptionNPC(int32_t idNPC);
// Seconds. The first argument is only named in the log.
int32_t GetNPCInscriptionCostTime(int32_t idInscriptionSlot, int32_t slotIndex, int32_t level);
std::vector<Rec<TarnRewardData>> GetNPCInscriptionRewards(int32_t idInscriptionData);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Names as cores have them.
std::string GetHeroName(int32_t idHero);
std::string GetMonsterName(int32_t idMonster);
std::string GetTarnName(int32_t idTarn);

}  // namespace Tarn::DatatableExtensions
