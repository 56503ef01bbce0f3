/*
 * Answers questions about heroes, monsters, towers, summons, Tarns and NPCs by id. Each kind has
 * its own table, whose row points by CharID to a shared character row with the looks and the role.
 * Find picks the table for a kind and brings its ids into one shape, on which GetCharData and
 * GetCharInfo build. The one-value lookups go through Get, which logs a missing id and answers
 * with a fallback. Nothing here keeps state; the tables must be loaded first.
 */
#include "data/character/CharacterLookup.h"

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/EquipmentTables.h"
#include "data/items/ItemTables.h"
#include "data/types/CraftTypes.h"
#include "data/types/RewardTypeName.h"
#include "records/TarnRewardData.h"

namespace Tarn::Datatable {
namespace {

// What GetCharInfo tells of a unit.
struct UnitIds {
  // Tells a missing row apart from one whose ids happen to be 0.
  bool exists = false;
  int32_t idChar = 0, idStat = 0, idBonusStatGroup = 0, grade = 0;
};

// Takes any row with CharID and StatDataID. The other two values are passed in because not every
// kind supplies them; callers give 0 for what a kind lacks.
template <class T>
UnitIds IdsOf(const T& row, int32_t idBonusStatGroup, int32_t grade) {
  return {true, row.CharID, row.StatDataID, idBonusStatGroup, grade};
}

// Tarns report this fixed grade, while towers and monsters report the one in their row.
constexpr int32_t kTarnGrade = 7;

// Gives all zeros and exists = false for a missing row and for kinds without a case here, costumes
// and NPCs among them. It logs nothing, so callers that want a log line must write it.
UnitIds Find(CHARACTER_TYPE type, int32_t id) {
  switch (type) {
    case CHARACTER_TYPE::HERO:
      if (auto row = dtHeroData[id]) return IdsOf(*row, row->BonusStatGroupID, 0);
      break;
    case CHARACTER_TYPE::TARN:
      if (auto row = dtTarnData[id]) return IdsOf(*row, row->BonusStatGroupID, kTarnGrade);
      break;
    case CHARACTER_TYPE::TOWER:
      if (auto row = dtTowerData[id]) return IdsOf(*row, 0, row->Grade);
      break;
    case CHARACTER_TYPE::SUMMON:
      if (auto row = dtSummonData[id]) return IdsOf(*row, row->BonusStatGroupID, 0);
      break;
    case CHARACTER_TYPE::BOSS:
    // Bosses live in the monster table, so both kinds share this lookup.
    case CHARACTER_TYPE::MONSTER:
      if (auto row = dtMonsterData[id]) return IdsOf(*row, 0, row->Grade);
      break;
    default:
      break;
  }
  return {};
}

// One value of a row, or the fallback, which the log names by the lookup.
template <class T, class F>
auto Get(const char* name, const Table<T>& table, int32_t id, F value,
         std::invoke_result_t<F, const T&> fallback = {}) {
  // The fallback defaults to the empty value of whatever the function returns: 0, false or an
  // empty text. The function runs only on a row that exists, so it needs no null check.
  auto row = table[id];
  return row ? value(*row) : ErrorObject(fallback, name, id);
}

// Generic, so that one function serves every table whose rows have the member.
constexpr auto kName = [](auto& row) { return row.Name(); };
constexpr auto kCharID = [](auto& row) { return row.CharID; };
// Takes two steps, unit to character to image. If the character row is the missing one, the log
// names GetCharFaceImage and the character id, not the unit.
constexpr auto kFace = [](auto& row) { return GetCharFaceImage(row.CharID); };

}  // namespace

Row<CharData> GetCharData(CHARACTER_TYPE charType, int32_t idData) {
  // A costume is given by its item, and the item's Val0 holds the id of the character row.
  if (charType == CHARACTER_TYPE::COSTUME) {
    auto item = dtItemBase[idData];
    return item ? dtCharData[item->Val0] : nullptr;
  }
  const UnitIds ids = Find(charType, idData);
  // Without the check a missing unit would be looked up as character 0.
  return ids.exists ? dtCharData[ids.idChar] : nullptr;
}

bool GetCharInfo(CHARACTER_TYPE charType, int32_t idData, int32_t& idCharData) {
  // Written before the answer is known, so a hero whose character row is missing still yields its
  // CharID along with false.
  idCharData = Find(charType, idData).idChar;
  // GetCharData does find looks for a costume, but Find has no ids for it, so it must be turned
  // down here by name.
  return static_cast<bool>(GetCharData(charType, idData)) && charType != CHARACTER_TYPE::COSTUME;
}
bool GetCharInfo(CHARACTER_TYPE charType, int32_t idData, int32_t& idCharData, int32_t& idStatData,
                 int32_t& idBonusStatGroup, int32_t& grade) {
  const UnitIds ids = Find(charType, idData);
  // All outputs are overwritten, with zeros when nothing is found; values the caller put there
  // don't survive. idCharData is set by the call below.
  idStatData = ids.idStat, idBonusStatGroup = ids.idBonusStatGroup, grade = ids.grade;
  return GetCharInfo(charType, idData, idCharData);
}

std::string GetHeroName(int32_t id) { return Get("GetHeroName", dtHeroData, id, kName); }
int32_t GetHeroInitEvoGrade(int32_t id) {
  return Get("GetHeroInitEvoGrade", dtHeroData, id, [](auto& row) { return row.InitEvoGrade; });
}
std::string GetHeroFaceImage(int32_t id) { return Get("GetHeroFaceImage", dtHeroData, id, kFace); }
int32_t GetHeroIDChar(int32_t id) { return Get("GetHeroIDChar", dtHeroData, id, kCharID); }
std::string GetMonsterName(int32_t id) { return Get("GetMonsterName", dtMonsterData, id, kName); }
std::string GetMonsterFaceImage(int32_t id) {
  return Get("GetMonsterFaceImage", dtMonsterData, id, kFace);
}
int32_t GetMonsterIDChar(int32_t id) { return Get("GetMonsterIDChar", dtMonsterData, id, kCharID); }
int32_t GetMonsterGrade(int32_t id) {
  return Get("GetMonsterGrade", dtMonsterData, id, [](auto& row) { return row.Grade; });
}
std::string GetTarnName(int32_t id) { return Get("GetTarnName", dtTarnData, id, kName); }
std::string GetTarnFaceImage(int32_t id) { return Get("GetTarnFaceImage", dtTarnData, id, kFace); }
int32_t GetTarnIDChar(int32_t id) { return Get("GetTarnIDChar", dtTarnData, id, kCharID); }
std::string GetNPCName(int32_t id) { return Get("GetNPCName", dtNPCData, id, kName); }
// Takes an NPC id, despite the general name.
std::string GetTitleName(int32_t id) {
  return Get("GetTitleName", dtNPCData, id, [](auto& row) { return row.Title(); });
}
std::string GetNPCFaceImage(int32_t id) { return Get("GetNPCFaceImage", dtNPCData, id, kFace); }
int32_t GetNPCIDChar(int32_t id) { return Get("GetNPCIDChar", dtNPCData, id, kCharID); }

std::string GetCharFaceImage(int32_t id) {
  return Get("GetCharFaceImage", dtCharData, id, [](auto& row) { return row.FaceImage; });
}
int32_t GetCharRole(int32_t id) {
  return Get("GetCharRole", dtCharData, id, [](auto& row) { return row.Role; });
}
float GetCharUIScale(int32_t id) {
  return Get("GetCharUIScale", dtCharData, id, [](auto& row) { return row.UIScale; });
}
float GetDialogCharUIScale(int32_t id) {
  return Get("GetDialogCharUIScale", dtCharData, id, [](auto& row) { return row.DialogScale; });
}
Engine::Vector2 GetDialogOffset(int32_t id) {
  return Get(
      "GetDialogOffset", dtCharData, id,
      [](auto& row) { return Engine::Vector2(row.DialogOffsetX, row.DialogOffsetY); },
      Engine::Vector2(1, 1));
}

CHILD_STAT GetSummonMainStat(int32_t idSummon) {
  auto row = GetCharData(CHARACTER_TYPE::SUMMON, idSummon);
  // GetCharData is silent about missing rows, so the log line is written here. It also covers a
  // summon that exists but whose character row doesn't.
  if (!row) return ErrorObject(CHILD_STAT::PHYSICAL, "GetSummonMainStat", idSummon);
  // Damage dealers by magic and healers count as magical; every other role is physical.
  const bool isMagical = row->Role == ROLE::MAGIC_DEAL || row->Role == ROLE::HEAL;
  return isMagical ? CHILD_STAT::MAGICAL : CHILD_STAT::PHYSICAL;
}

int32_t GetNPCAddSlotLikeValue(int32_t idNPC, int32_t slotIndex) {
  auto row = dtNPCData[idNPC];
  if (!row) return ErrorObject(0, "GetNPCAddSlotLikeValue", idNPC);
  // Slots count from 1 but the columns from 0, so slot 2 reads LikeForAddSlot_1. Any other index,
  // 0 included, is logged and costs 0.
  if (slotIndex == 1) return row->LikeForAddSlot_0;
  if (slotIndex == 2) return row->LikeForAddSlot_1;
  Engine::LogWarning("slotIndex error : " + std::to_string(slotIndex));
  return 0;
}

bool IsInscriptionNPC(int32_t idNPC) {
  return Get("IsInscriptionNPC", dtNPCData, idNPC, [](auto& row) {
    return row.CraftType_0 == CRAFT_TYPE::INSCRIPTION || row.CraftType_1 == CRAFT_TYPE::INSCRIPTION;
  });
}

int32_t GetNPCInscriptionCostTime(int32_t idInscriptionSlot, int32_t slotIndex, int32_t level) {
  // Searches by slot and level together and takes the first match in table order.
  for (const auto& [_, row] : dtInscriptionSlot)
    if (row->SlotNum == slotIndex && row->Lv == level) return row->Time;
  return ErrorObject(0, "GetNPCInscriptionCostTime", idInscriptionSlot);
}

std::vector<Rec<TarnRewardData>> GetNPCInscriptionRewards(int32_t idInscriptionData) {
  std::vector<Rec<TarnRewardData>> rewards;
  // The row is needed only as proof that the id exists; the reward carries the id, not the row's
  // contents.
  if (!dtInscriptionData[idInscriptionData])
    return ErrorObject(rewards, "GetNPCInscriptionRewards", idInscriptionData);
  rewards.push_back(Rec<TarnRewardData>::New(RewardTypeName::Inscription, idInscriptionData, 0));
  return rewards;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {
namespace {

// Puts the plain name into the core format, so "Sylra" becomes "Sylra's core". A missing row is
// logged as the complaint followed by the id, and gives an empty text.
template <class T>
std::string CoreName(const Datatable::Table<T>& table, int32_t id, const char* complaint) {
  if (auto row = table[id]) return Datatable::GetUIText(UITextEnum::CORE_NAME_FORMAT, row->Name());
  Engine::LogWarning(complaint + std::to_string(id));
  return "";
}

}  // namespace

// Has the same name and signature as the lookup in Tarn::Datatable. Code that sees both namespaces
// must write out which one it means.
std::string GetHeroName(int32_t id) {
  return CoreName(Datatable::dtHeroData, id, "invalid idHero : ");
}
std::string GetMonsterName(int32_t id) {
  return CoreName(Datatable::dtMonsterData, id, "invalid idMonster : ");
}
std::string GetTarnName(int32_t id) {
  return CoreName(Datatable::dtTarnData, id, "invalid idTarn : ");
}

}  // namespace Tarn::DatatableExtensions
