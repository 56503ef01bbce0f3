/*
 * Maps ids and enums of the game to icons, qualities, fields and form layouts, and holds small
 * rules about quests, inscriptions, guild errors and decks. Most functions are plain lookups,
 * either in constant arrays here or in the loaded tables and settings, so static data must be
 * there before those are called. Input that isn't known mostly gives a neutral value such as None,
 * ENDINDEX or 0; the quality functions throw instead. Two of the checks also show the player a
 * message.
 */
#include "data/GameRules.h"

#include <algorithm>
#include <bit>
#include <iterator>
#include <stdexcept>

#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/EquipmentTables.h"
#include "data/items/ItemLookup.h"
#include "data/items/ItemTables.h"
#include "data/types/Constant.h"
#include "data/types/CoreTypes.h"
#include "data/types/EnumNames.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "data/types/ServerError.h"
#include "data/types/SpecialItemID.h"
#include "data/world/QuestTables.h"
#include "data/world/StageLookup.h"
#include "data/world/StageTables.h"
#include "engine/Log.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"

namespace Tarn::Util {

using Datatable::settingData;

namespace {

template <class Key, class To>
struct Pair {
  Key key;
  To to;
};
// The first match wins. Key is deduced from both the array and the argument, so the two types must
// be exactly the same or the call doesn't compile.
template <class Key, class To, size_t N>
To Find(const Pair<Key, To> (&pairs)[N], Key key, To otherwise) {
  for (auto& p : pairs)
    if (p.key == key) return p.to;
  return otherwise;
}

// The art for an amount: that of the last step that it reaches.
struct CurrencyCard {
  int32_t idItem, least;
  SpriteType sprite;
};
// The steps of one item must ascend, because the lookup keeps the last one reached. Gold 700
// passes INT32_MIN, 100 and 500 but not 1000, and so gets IconCardGold_2. INT32_MIN as the first
// step gives even a count of 0 or less a sprite.
constexpr CurrencyCard kCurrencyCards[] = {
    {SpecialItemID::Gold, INT32_MIN, SpriteType::IconCardGold_0},
    {SpecialItemID::Gold, 100, SpriteType::IconCardGold_1},
    {SpecialItemID::Gold, 500, SpriteType::IconCardGold_2},
    {SpecialItemID::Gold, 1000, SpriteType::IconCardGold_3},
    {SpecialItemID::Ether, INT32_MIN, SpriteType::IconCardEther_0},
    {SpecialItemID::Ether, 300, SpriteType::IconCardEther_1},
    {SpecialItemID::Ether, 1000, SpriteType::IconCardEther_2},
    {SpecialItemID::Ether, 3000, SpriteType::IconCardEther_3},
    {SpecialItemID::Cash, INT32_MIN, SpriteType::IconCardCash_0},
    {SpecialItemID::Cash, 100, SpriteType::IconCardCash_1},
    {SpecialItemID::Energy, INT32_MIN, SpriteType::Icon_Energy},
    {SpecialItemID::DungeonToken, INT32_MIN, SpriteType::Icon_DungeonToken},
    {SpecialItemID::CashRed, INT32_MIN, SpriteType::Icon_CashRed},
    {SpecialItemID::DarkEther, INT32_MIN, SpriteType::Icon_DarkEther},
    {SpecialItemID::Lumber, INT32_MIN, SpriteType::Icon_Lumber},
    {SpecialItemID::Cubic, INT32_MIN, SpriteType::Icon_Cubic},
    {SpecialItemID::ArenaCurrency, INT32_MIN, SpriteType::Icon_ArenaCurrency},
};

SpriteType GatherIcon(int32_t epCategory) {
  switch (static_cast<EP_CATEGORY>(epCategory)) {
    case EP_CATEGORY::GATHER_HERB:
      return SpriteType::Daily_Quest_Icon_Gather_Herb;
    case EP_CATEGORY::GATHER_VEIN:
      return SpriteType::Daily_Quest_Icon_Gather_Vein;
    case EP_CATEGORY::GATHER_TREE:
      return SpriteType::Daily_Quest_Icon_Gather_Tree;
    default:
      return SpriteType::None;
  }
}
// A battle and its revenge share one icon; the arena has just the battle.
SpriteType UserBattleIcon(int32_t epCategory) {
  switch (static_cast<EP_CATEGORY>(epCategory)) {
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_BASE_REVENGE:
      return SpriteType::Daily_Quest_Icon_User_Battle_Base;
    case EP_CATEGORY::PVP_HERO_BATTLE:
    case EP_CATEGORY::PVP_HERO_REVENGE:
      return SpriteType::Daily_Quest_Icon_User_Battle_PVP;
    case EP_CATEGORY::PVP_ARENA_BATTLE:
      return SpriteType::Daily_Quest_Icon_User_Battle_Arena;
    default:
      return SpriteType::None;
  }
}
SpriteType SearchBuffIcon(int32_t buffType) {
  switch (static_cast<SEARCH_BUFF_TYPE>(buffType)) {
    case SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE:
      return SpriteType::Daily_Quest_Icon_Search_Buff_Elixir;
    case SEARCH_BUFF_TYPE::SB_SCROLL_TYPE:
      return SpriteType::Daily_Quest_Icon_Search_Buff_Scroll;
    case SEARCH_BUFF_TYPE::ENDINDEX:
      break;
  }
  return SpriteType::None;
}

}  // namespace

// The names of the two enums don't line up: Rarities::Rare becomes Qualities::Common, and SRare
// becomes Qualities::Rare. SSRare and SSRarePlus both become Epic, so the way back isn't unique.
Qualities GetQuality(Rarities rarity) {
  switch (rarity) {
    case Rarities::Rare:
      return Qualities::Common;
    case Rarities::SRare:
      return Qualities::Rare;
    case Rarities::SSRare:
    case Rarities::SSRarePlus:
      return Qualities::Epic;
    case Rarities::None:
      break;
  }
  throw std::runtime_error("Rarity가 유효하지 않습니다.");
}

Qualities GetQualityByGrade(int32_t grade) {
  // The cast below takes the number as it is, so the range is checked first; 0 and 5 both throw.
  if (grade < 1 || grade > 4) throw std::runtime_error("Grade가 유효하지 않습니다.");
  return static_cast<Qualities>(grade);
}

// The ranges compare the numbers of the ids, ends included. An id added between two ends becomes
// special without a change here.
bool IsSpecialItem(int32_t itemID) {
  return itemID == SpecialItemID::BaseExp ||
         (itemID >= SpecialItemID::Gold && itemID <= SpecialItemID::DungeonToken) ||
         (itemID >= SpecialItemID::DarkEther && itemID <= SpecialItemID::Cubic);
}

// Ids other than these three, the remaining currencies among them, are called "item".
std::string GetRewardTypeNameByIDItem(int32_t idItem) {
  static constexpr Pair<int32_t, const char*> kNames[] = {{SpecialItemID::Gold, "gold"},
                                                          {SpecialItemID::Cash, "cash"},
                                                          {SpecialItemID::Ether, "ether"}};
  return Find(kNames, idItem, "item");
}

PlayerDataFieldType ConvertIDItemToPlayerDataFieldType(int32_t idItem) {
  using enum PlayerDataFieldType;
  static constexpr Pair<int32_t, PlayerDataFieldType> kFields[] = {
      {SpecialItemID::Energy, Energy},
      {SpecialItemID::GuildPoint, GuildPoint},
      {SpecialItemID::GuildCoin, GuildCoin},
      {SpecialItemID::Gold, Gold},
      {SpecialItemID::Cash, Cash},
      {SpecialItemID::Ether, Ether},
      {SpecialItemID::Ethereum, Ethereum},
      {SpecialItemID::DungeonToken, DungeonToken},
      {SpecialItemID::CashRed, CashRed},
      {SpecialItemID::DarkEther, DarkEther},
      {SpecialItemID::Lumber, Lumber},
      {SpecialItemID::Cubic, Cubic},
      {SpecialItemID::ArenaCurrency, ArenaCurrency}};
  return Find(kFields, idItem, None);
}

// ENDINDEX stands for "not one of these resources", so callers must check for it before they use
// the result as an index.
RESOURCE ConvertIDItemToResource(int32_t idItem) {
  static constexpr Pair<int32_t, RESOURCE> kResources[] = {
      {SpecialItemID::DarkEther, RESOURCE::DARKETHER},
      {SpecialItemID::Lumber, RESOURCE::LUMBER},
      {SpecialItemID::Cubic, RESOURCE::CUBIC}};
  return Find(kResources, idItem, RESOURCE::ENDINDEX);
}

// Goes by the type of the item rather than its id, so different items of one type share an icon.
SpriteType GetIconSpriteType(int32_t idItem) {
  static constexpr Pair<ITEM_TYPE, SpriteType> kIcons[] = {
      {ITEM_TYPE::MASTER_EXP, SpriteType::Icon_BaseExp},
      {ITEM_TYPE::FEVER_STAR, SpriteType::Icon_FeverStar_Large},
      {ITEM_TYPE::GOLD, SpriteType::Icon_Gold},
      {ITEM_TYPE::CASH, SpriteType::Icon_Cash},
      {ITEM_TYPE::ETHER, SpriteType::Icon_Ether},
      {ITEM_TYPE::DARKETHER, SpriteType::Icon_DarkEther},
      {ITEM_TYPE::LUMBER, SpriteType::Icon_Lumber},
      {ITEM_TYPE::CUBIC, SpriteType::Icon_Cubic},
      {ITEM_TYPE::ETHEREUM, SpriteType::Icon_Ethereum},
      {ITEM_TYPE::DUNGEON_TOKEN, SpriteType::Icon_DungeonToken},
      {ITEM_TYPE::ARENA_CURRENCY, SpriteType::Icon_ArenaCurrency},
      {ITEM_TYPE::GUILD_POINT, SpriteType::Icon_GuildPoint},
      {ITEM_TYPE::ENERGY, SpriteType::Icon_Energy},
      {ITEM_TYPE::CASH_RED, SpriteType::Icon_CashRed}};
  return Find(kIcons, Datatable::GetItemType(idItem), SpriteType::None);
}

SpriteType GetCurrencyCardSpriteType(int32_t idItem, int32_t count) {
  SpriteType sprite = SpriteType::None;
  // Runs through the whole array instead of stopping at the first match, so that a later, higher
  // step replaces an earlier one. An item without a card leaves None.
  for (auto& card : kCurrencyCards)
    if (card.idItem == idItem && count >= card.least) sprite = card.sprite;
  return sprite;
}

QuestType GetQuestType(int32_t idQuest) {
  // Sub quests are looked up first, so an id found in both tables counts as a sub quest.
  if (Datatable::dtSubQuest[idQuest]) return QuestType::SubQuest;
  return Datatable::dtDailyQuest[idQuest] ? QuestType::DailyQuest : QuestType::None;
}

// The objective decides how the icon is drawn: as a face (isFace), as an item (isItem) or as a
// fixed sprite. It also decides what objTarget means, such as a monster, a stage or an item. A
// target without a row leaves frameIndex at its default.
QuestIconData GetQuestIconData(QUEST_OBJECTIVE objType, int32_t objTarget) {
  QuestIconData icon{.objTarget = objTarget};
  switch (objType) {
    case QUEST_OBJECTIVE::KILL_MONSTER:
      icon.isFace = true;
      icon.objCharType = CHARACTER_TYPE::MONSTER;
      if (auto monster = Datatable::dtMonsterData[objTarget]) icon.frameIndex = monster->Grade;
      break;
    case QUEST_OBJECTIVE::HERO_NUMBER:
      icon.iconSpriteType = SpriteType::IconQuest_Hero;
      break;
    case QUEST_OBJECTIVE::SUMMON_HERO:
    case QUEST_OBJECTIVE::HERO_LV:
    case QUEST_OBJECTIVE::HERO_RANK:
      icon.isFace = true;
      icon.objCharType = CHARACTER_TYPE::HERO;
      break;
    case QUEST_OBJECTIVE::SEARCH_COUNT:
      icon.iconSpriteType = SpriteType::IconQuest_Search;
      break;
    case QUEST_OBJECTIVE::GET_TREASURE:
      icon.iconSpriteType = SpriteType::IconQuest_Treasure;
      break;
    case QUEST_OBJECTIVE::CLEAR_STAGE: {
      icon.isFace = true;
      Row<Datatable::StageEnemiesInfo> leader;
      int32_t grade = 0, level = 0;
      bool isBoss = false;
      if (!Datatable::GetStageEnemyLeaderInfo(objTarget, 0, leader, grade, level, isBoss)) break;
      // The target was a stage id until here. The face needs a character, so the enemy that leads
      // the stage takes its place, along with its grade and boss mark.
      icon.objTarget = leader->EnemyID;
      icon.frameIndex = grade;
      icon.isBoss = isBoss;
      icon.objCharType = CHARACTER_TYPE::MONSTER;
      break;
    }
    case QUEST_OBJECTIVE::PVP_BASE_BATTLE:
      icon.iconSpriteType = SpriteType::IconQuest_Base_Battle;
      break;
    case QUEST_OBJECTIVE::PVP_HERO_BATTLE:
      icon.iconSpriteType = SpriteType::IconQuest_PVP_Battle;
      break;
    case QUEST_OBJECTIVE::INSCRIPTION:
      icon.iconSpriteType = SpriteType::IconQuest_Inscription;
      break;
    case QUEST_OBJECTIVE::CLEAR_EXTRABOSS:
      icon.iconSpriteType = SpriteType::IconQuest_Extraboss;
      break;
    case QUEST_OBJECTIVE::OWN_ITEM:
    case QUEST_OBJECTIVE::PROMOTE_ITEM:
    case QUEST_OBJECTIVE::EXTRACT_ITEM:
    case QUEST_OBJECTIVE::GATHER_ITEM:
    case QUEST_OBJECTIVE::MIX_ITEM:
      icon.isItem = true;
      // For these objectives the target is an item id, and the tier of that item picks the frame.
      if (auto item = Datatable::dtItemBase[objTarget]) icon.frameIndex = item->Tier;
      break;
    case QUEST_OBJECTIVE::ENDINDEX:
      break;
  }
  return icon;
}

// Objectives with one fixed icon are in the array. Gathering, buff searches and user battles
// aren't: Find gives None for them, and the lines below then choose the icon by the target.
QuestIconData GetDailyQuestIconData(DAILY_QUEST_OBJECTIVE objType, int32_t objTarget) {
  using enum DAILY_QUEST_OBJECTIVE;
  static constexpr Pair<DAILY_QUEST_OBJECTIVE, SpriteType> kIcons[] = {
      {COUNT_SEARCH, SpriteType::Daily_Quest_Icon_Search},
      {COUNT_MONSTER_KILL, SpriteType::Daily_Quest_Icon_Monster_Kill},
      {COUNT_BOSS_KILL, SpriteType::Daily_Quest_Icon_Boss_Kill},
      {COUNT_FEVER_STAR, SpriteType::Daily_Quest_Icon_Fever_Star},
      {COUNT_TREASURE_BOX, SpriteType::Daily_Quest_Icon_Treasure_Box},
      {COUNT_GOLD_NPC_SHOP, SpriteType::Daily_Quest_Icon_Gold_Npc_Shop},
      {COUNT_LIKE_UP_NPC, SpriteType::Daily_Quest_Icon_Like_Up},
      {COUNT_FEVER_SEARCH, SpriteType::Daily_Quest_Icon_Fever_Search},
      {COUNT_CORE_ENCHANT, SpriteType::Daily_Quest_Icon_Core_Enchant},
      {COUNT_CORE_EVO, SpriteType::Daily_Quest_Icon_Core_Evolution},
      {COUNT_RACE_BATTLE, SpriteType::Daily_Quest_Icon_Race_Battle}};
  QuestIconData icon{.objTarget = objTarget,
                     .iconSpriteType = Find(kIcons, objType, SpriteType::None)};
  // The target itself is the frame index here, whereas GetQuestIconData takes the frame from the
  // row of the monster.
  if (objType == COUNT_MONSTER_KILL) icon.frameIndex = objTarget;
  if (objType == COUNT_GATHER) icon.iconSpriteType = GatherIcon(objTarget);
  if (objType == COUNT_BUFF_SEARCH) icon.iconSpriteType = SearchBuffIcon(objTarget);
  if (objType == COUNT_USER_BATTLE) icon.iconSpriteType = UserBattleIcon(objTarget);
  return icon;
}

// Searches the rows for the pair of slot number and level, which together name a slot. The result
// is 0 when no row has both.
int32_t GetInscriptionSlotId(int32_t slotIndex, int32_t targetLevel) {
  for (const auto& [id, row] : Datatable::dtInscriptionSlot)
    if (row->SlotNum == slotIndex && row->Lv == targetLevel) return row->Key;
  return 0;
}

// True means that the level is refused and the player has been told. The maximum itself is still
// allowed: if it were 10, a target of 10 would give false and 11 would give true.
bool CheckInscriptionMaxLv(int32_t inscriptionTargetLevel) {
  if (inscriptionTargetLevel <= settingData->InscriptionMaxLv) return false;
  AccountHooks::ShowMessage(Datatable::GetUIText(UITextEnum::NPC_INSCRIPTION_LEVEL_MAX_NOTICE));
  return true;
}

void CheckNotSelectEnum(int32_t flag) {
  // Keeps bit 1 up to the bit of NotForSale and drops bit 0 and the bits above. Were NotForSale 8,
  // the mask would be 16 - 2 = 14, binary 1110.
  constexpr uint32_t kReasons = (ToInt(CoreListNotSelectReason::NotForSale) << 1) - 2;
  const uint32_t reasons = static_cast<uint32_t>(flag) & kReasons;
  // Must come before the count below: for 0, countr_zero gives 32, which would pick a text far
  // beyond the reasons.
  if (!reasons) return;
  // Just the lowest reason is shown. Flags of 12, binary 1100, have their lowest bit at 2, which
  // gives the first reason's text + 2 - 1, the second one. The texts must therefore be numbered
  // without gaps, in the order of the bits.
  const int32_t text = ToInt(UITextEnum::CORE_NOT_SELECT_REASON_1) + std::countr_zero(reasons) - 1;
  AccountHooks::ShowMessage(Datatable::GetUIText(static_cast<UITextEnum>(text)));
}

// The first number is the rest after division by 5 and the second the quotient: 3 gives {3, 0} and
// 6 gives {1, 1}. 5 is the exception, giving {5, 0} where the formula would give {0, 1}.
EvoStar GetEvoStar(int32_t evo) { return evo == 5 ? EvoStar{5, 0} : EvoStar{evo % 5, evo / 5}; }

PanelType ConvertStringToPanelType(std::string_view panelName) {
  if (auto type = FindPanelType(panelName)) return *type;
  LogWarning("invalid panel name : " + std::string(panelName));
  // EndIndex tells the caller that the name is unknown; the warning is the one trace of which name
  // it was.
  return PanelType::EndIndex;
}

// The whole string must equal one of these codes; a longer string that merely begins with one
// doesn't count.
bool IsGuildRefreshError(std::string_view error) {
  using namespace ServerError;
  for (std::string_view e : {NOT_ENOUGH_GUILD_LEVEL, MAX_LEVEL_TARGET_GUILD_BUILDING,
                             ALREADY_GUILD_BATTLE_PLACEMENT_STATUS, NOT_TARN_OWNER_GUILD_MEMBER,
                             SHORTAGE_GUILD_BATTLE_TARN_COUNT,
                             NOT_YET_GUILD_BATTLE_TARN_ALL_DESTROY, NOT_ENOUGH_GUILD_COIN})
    if (error == e) return true;
  return false;
}

// Ids of 0 or less mark empty places and are left out. The order stays but the positions don't:
// {5, 0, 7} becomes {5, 7}, so an index into the result is no longer a place in the formation.
std::vector<int32_t> GetDeckList(const std::vector<int32_t>& gameFormationIds) {
  std::vector<int32_t> ids;
  std::ranges::copy_if(gameFormationIds, std::back_inserter(ids),
                       [](int32_t id) { return id > 0; });
  return ids;
}

}  // namespace Tarn::Util

namespace Tarn {

using Datatable::settingData;

// The three overloads form a chain: the battle type gives a form type, which gives the two counts
// from the settings, which give the new record.
Rec<GameFormData> GetNewGameFormData(GameFormBattleType battleType) {
  return GetNewGameFormData(GetGameFormType(battleType));
}

Rec<GameFormData> GetNewGameFormData(GameFormType gameFormType) {
  const int32_t elite = settingData->MaxEliteHeroNum;
  switch (gameFormType) {
    case GameFormType::Deck10:
      // Support heroes get a place but no auto skill flag, so the flags are fewer than the heroes.
      // With 5 elite and 5 support places there would be 10 ids and 5 flags. In the arena each
      // hero has a flag.
      return GetNewGameFormData(elite + settingData->MaxSupportHeroNum, elite);
    case GameFormType::Arena: {
      const int32_t all = elite + settingData->MaxArenaSupportHeroNum;
      return GetNewGameFormData(all, all);
    }
    case GameFormType::Deck5:
    case GameFormType::Pvp:
    case GameFormType::RaceBattle:
    case GameFormType::Duel:
    case GameFormType::PvpRevenge:
      return GetNewGameFormData(elite, elite);
  }
  // Reached by a value that has no case above. A form type added to the enum needs its own case,
  // or callers get null.
  return nullptr;
}

// The hero ids start out value-initialised and the auto skills switched on. Neither count may be
// negative: the cast to size_t would turn it into a huge size.
Rec<GameFormData> GetNewGameFormData(int32_t heroCount, int32_t autoSkillEnableCount) {
  auto form = Rec<GameFormData>::New();
  form->idHeroes.resize(static_cast<size_t>(heroCount));
  form->isAutoSkillEnables.assign(static_cast<size_t>(autoSkillEnableCount), true);
  return form;
}

int32_t GetElitePlaceCount() {
  // The setting comes from data and could exceed the limit fixed in the code, so the smaller of
  // the two counts.
  return std::min(settingData->MaxEliteHeroNum, Constant::FormEliteMax);
}

// A win is 2 and a draw 1; a loss and whatever else the enum holds become 0.
int32_t GetServerResult(GameResult gameResult) {
  return gameResult == GameResult::Win ? 2 : gameResult == GameResult::Draw ? 1 : 0;
}

// Adds the number of the statistic to the first text id, so a statistic numbered 3 takes the text
// at BATTLE_STATISTICS_START + 3. The texts must stay in the order of GameStatType, and a
// statistic inserted in the enum shifts the titles after it.
std::string GetTitle(GameStatType statType) {
  return Datatable::GetUIText(
      static_cast<UITextEnum>(ToInt(UITextEnum::BATTLE_STATISTICS_START) + ToInt(statType)));
}

}  // namespace Tarn
