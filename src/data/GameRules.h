#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "data/types/AccountTypes.h"
#include "data/types/BattleTypes.h"
#include "data/types/CharacterTypes.h"
#include "data/types/DeckTypes.h"
#include "data/types/PanelTypes.h"
#include "data/types/QuestTypes.h"
#include "data/types/SpriteType.h"
#include "data/types/StatTypes.h"
#include "data/types/TownTypes.h"
#include "framework/Record.h"

// Small rules that many screens need: which frame, which icon, which kind.
namespace Tarn::Util {

// ----- frames; other rarities and grades are an error -----
Qualities GetQuality(Rarities rarity);
Qualities GetQualityByGrade(int32_t grade);

// ----- items -----
bool IsSpecialItem(int32_t itemID);
std::string GetRewardTypeNameByIDItem(int32_t idItem);
PlayerDataFieldType ConvertIDItemToPlayerDataFieldType(int32_t idItem);  // or None
RESOURCE ConvertIDItemToResource(int32_t idItem);                        // or ENDINDEX
SpriteType GetIconSpriteType(int32_t idItem);
SpriteType GetCurrencyCardSpriteType(int32_t idItem, int32_t count);  // more art for more of it

// ----- quests -----
// How an objective is drawn: a face, an item, or an icon of its own.
struct QuestIconData {
  bool isFace = false, isItem = false, isBoss = false;
  int32_t frameIndex = 0;  // grade or tier
  int32_t lv = 0;
  int32_t objTarget = 0;
  CHARACTER_TYPE objCharType = CHARACTER_TYPE::ENDINDEX;  // of a face
  SpriteType iconSpriteType = SpriteType::None;
};
QuestType GetQuestType(int32_t idQuest);
QuestIconData GetQuestIconData(QUEST_OBJECTIVE objType, int32_t objTarget);
QuestIconData GetDailyQuestIconData(DAILY_QUEST_OBJECTIVE objType, int32_t objTarget);

// ----- heroes and cores -----
int32_t GetInscriptionSlotId(int32_t slotIndex, int32_t targetLevel);  // 0: none
// Over the maximum: says so, and true.
bool CheckInscriptionMaxLv(int32_t inscriptionTargetLevel);
// Tells why a core can't be selected, by its first CoreListNotSelectReason.
void CheckNotSelectEnum(int32_t flag);
struct EvoStar {
  int32_t smallStar = 0, largeStar = 0;
};
EvoStar GetEvoStar(int32_t evo);

// ----- the rest -----
PanelType ConvertStringToPanelType(std::string_view panelName);  // or EndIndex
// The guild screens show something that has changed meanwhile.
bool IsGuildRefreshError(std::string_view error);
std::vector<int32_t> GetDeckList(const std::vector<int32_t>& gameFormationIds);  // without gaps

}  // namespace Tarn::Util

namespace Tarn {

struct GameFormData;

// A formation without heroes. None for a type that doesn't exist.
Rec<GameFormData> GetNewGameFormData(GameFormBattleType battleType);
Rec<GameFormData> GetNewGameFormData(GameFormType gameFormType);
Rec<GameFormData> GetNewGameFormData(int32_t heroCount, int32_t autoSkillEnableCount);
int32_t GetElitePlaceCount();  // that battles have room for; a formation may keep more

int32_t GetServerResult(GameResult gameResult);  // as the server counts them
std::string GetTitle(GameStatType statType);

}  // namespace Tarn
