/*
 * Keeps settings, formations, filters and notices in the device's preferences as text, with one
 * entry for each key. Single values are written as plain text, records and maps as JSON. Inst
 * creates the one manager, whose constructor reads the settings, the formation maps and the
 * revenge list into memory, while the remaining values are read from the preferences on each call.
 * SetUID compares the stored account with the current one and, where needed, calls Reset, which
 * deletes the marked entries and clears the formations in memory.
 */
#include "records/DeviceSaveManager.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Config.h"
#include "framework/Fields.h"
#include "framework/Global.h"
#include "platform/Device.h"
#include "platform/Preferences.h"

namespace Tarn {
namespace {

constexpr size_t kMaxPvpLogClientData = 20;

// The keys, and whether a new account or a change of accounts deletes them.
struct Key {
  const char* name;
  bool onSignup = false, onChange = false;
};
// Keys without a flag survive both kinds of reset. Those with only onSignup, such as the settings
// and the core filters, stay when another existing account logs in.
constexpr Key kDownloadURL{"DownloadURL"}, kTermsVersion{"TermsVersion"}, kUID{"UID"},
    kInStageInfo{"InStage_InfoData"}, kSupportedLanguage{"Supported_Language"},
    kSearchID{"CurrentSearchID", true, true}, kDailyDungeon{"DailyDungeonSearchId", true, true},
    kGameSetting{"Game_Setting", true}, kFormData{"Game_FormData", true, true},
    kFormIndex{"Game_FormIndex", true, true}, kFormAutoIndex{"Game_FormAutoIndex", true, true},
    kFormMyRace{"Game_Form_MyRace", true, true}, kAutoBattleType{"Game_AutoBattleType", true, true},
    kBattleSpeed{"Game_BattleSpeed", true, true},
    kAutoExploration{"Auto_Exploration_Setting", true}, kCoreFilter{"Core_Popup_Filter_Flag", true},
    kCoreSaleBatch{"Core_Popup_SALE_BATCH_Flag", true},
    kCoreEnchantBatch{"Core_Popup_ENCHANT_BATCH_Flag", true},
    kCoreSortType{"Core_Popup_Sort_Type", true}, kCoreSortIsDesc{"Core_Popup_Sort_Is_DESC", true},
    kChatTimeStamp{"Chat_Noti_TimeStamp", true, true},
    kRevengeTimeStamp{"Revenge_Noti_TimeStamp", true, true},
    kRevengeList{"Revenge_Noti", true, true};
// Reset walks this list alone, so a new key with a flag must be added here too or it is not
// deleted.
constexpr const Key* kKeys[] = {
    &kSearchID,      &kDailyDungeon,     &kGameSetting,      &kFormData,     &kFormIndex,
    &kFormAutoIndex, &kFormMyRace,       &kAutoBattleType,   &kBattleSpeed,  &kAutoExploration,
    &kCoreFilter,    &kCoreSaleBatch,    &kCoreEnchantBatch, &kCoreSortType, &kCoreSortIsDesc,
    &kChatTimeStamp, &kRevengeTimeStamp, &kRevengeList};

// A missing entry reads as an empty string, which the loaders below take to mean that nothing was
// saved.
std::string Read(const Key& key) {
  return Platform::Preferences::Read(key.name).value_or(std::string());
}
void Write(const Key& key, const std::string& text) {
  Platform::Preferences::Write(key.name, text);
}
template <class T>
  requires std::is_arithmetic_v<T>
void Write(const Key& key, T value) {
  // Without its own branch a bool would be stored as 1 or 0 instead of a word.
  if constexpr (std::same_as<T, bool>)
    Write(key, std::string(value ? "True" : "False"));
  else
    Write(key, std::to_string(value));
}

// Without a saved entry the result is the given default, or a value-initialized T: 0, false, or a
// record with its member defaults.
template <class T>
T Load(const Key& key, T otherwise = {}) {
  const std::string text = Read(key);
  if (!text.empty())
    Guard(key.name, [&] {
      // Records are stored as JSON objects and other types as bare text, so the type decides how
      // to parse.
      if constexpr (ZU::Record<T>)
        ZU::Util::GetFields(otherwise, ZU::Util::JsonDecode(text));
      else
        ZU::Util::CastScalar(otherwise, text);
    });
  return otherwise;
}
// Fills the map in place and leaves it as it is when nothing was saved.
template <class M>
void LoadMap(const Key& key, M& map) {
  if (const std::string text = Read(key); !text.empty())
    Guard(key.name, [&] { ZU::Util::GetDictFields(map, ZU::Util::JsonDecode(text)); });
}

// Both lookups take the first match, so the order matters: zht gives ChineseTraditional, while the
// last row only lets the name Chinese lead to zht as well.
constexpr std::pair<std::string_view, std::string_view> kLanguages[] = {
    {"ko", "Korean"},
    {"en", "English"},
    {"zht", "ChineseTraditional"},
    {"zhs", "ChineseSimplified"},
    {"de", "German"},
    {"fr", "French"},
    {"ja", "Japanese"},
    {"zht", "Chinese"}};

std::unique_ptr<DeviceSaveManager> inst;
// Pointers handed out by Inst end here, and the next call to Inst builds a new manager from the
// preferences.
const OnResetWorld reset([] { inst.reset(); });

}  // namespace

GameFormType GetGameFormType(GameFormBattleType battleType) {
  switch (battleType) {
    case GameFormBattleType::Stage5:
      return GameFormType::Deck5;
    case GameFormBattleType::Pvp:
      return GameFormType::Pvp;
    case GameFormBattleType::RaceBattle:
      return GameFormType::RaceBattle;
    case GameFormBattleType::Arena:
      return GameFormType::Arena;
    case GameFormBattleType::Duel:
      return GameFormType::Duel;
    case GameFormBattleType::PvpRevenge:
      return GameFormType::PvpRevenge;
    // Battle types without a case of their own share the formations of Deck10.
    default:
      return GameFormType::Deck10;
  }
}

DeviceSaveManager* DeviceSaveManager::Inst() {
  // inst is still null while the constructor runs, so nothing called from there may use Inst, or
  // it would construct again without end.
  if (!inst) inst.reset(new DeviceSaveManager);
  return inst.get();
}

DeviceSaveManager::DeviceSaveManager() {
  LoadGameSetting();
  LoadMap(kFormData, m_GameFormDatas);
  LoadMap(kFormIndex, m_GameFormIndices);
  LoadMap(kFormAutoIndex, m_GameFormAutoIndices);
  // Held in memory so that CheckPvpRevengeLog need not read the preferences.
  m_pvpRevengeList = Load<PvpRevengeNotiData>(kRevengeList).pvpNotiList;
}

// ----- settings and language -----

void DeviceSaveManager::LoadGameSetting() {
  settingData = Rec<SettingData>::New(Load<SettingData>(kGameSetting));
  // Both parts must exist from here on, because the other methods use them without a null check.
  if (!settingData->gameData) settingData->gameData = Rec<GameSettingData>::New();
  if (!settingData->soundData) settingData->soundData = Rec<SoundSettingData>::New();
  gameSettingData = settingData->gameData;
  soundSettingData = settingData->soundData;

  auto& config = ZU::Global::cfg();
  SupportedLanguage supported;
  if (const Value list = config.Get("supportLanguages"); list.isList())
    for (const Value& name : list.AsList())
      supported.supportedLanguageList.push_back(ZU::Util::TextOf(name));
  const auto& names = supported.supportedLanguageList;
  auto isSupported = [&](const std::string& name) {
    return std::ranges::find(names, name) != names.end();
  };
  const std::string& chosen = gameSettingData->currentLanguage;
  // Config lists languages by name, while the choice is saved as a code: ko is kept if the list
  // has Korean. With an empty list any saved choice is kept, and only a missing one is replaced.
  if (chosen.empty() ||
      (!names.empty() && !isSupported(GetLanguageCodeToSystemLanguageString(chosen)))) {
    const std::string system = Platform::Device::SystemLanguage();
    // With an empty list no system language counts as supported, so the config's default is taken.
    SaveLanguage(isSupported(system) ? GetSystemLanguageToLanguageCode(system)
                                     : config.GetString("defaultLanguage"));
  }
  Write(kSupportedLanguage, ZU::Util::JsonEncode2(supported));
  SetSleepTimeout();
}

void DeviceSaveManager::SaveGameSetting(const std::string& json) { Write(kGameSetting, json); }
// The device follows the setting only when told, so this runs after loading and after a full
// reset.
void DeviceSaveManager::SetSleepTimeout() const {
  Platform::Device::SetNeverSleep(gameSettingData->isPreventSleep);
}

std::string DeviceSaveManager::GetLanguage() const {
  const std::string& chosen = gameSettingData->currentLanguage;
  // An empty choice can occur when the system language is supported but has no code in kLanguages.
  return chosen.empty() ? ZU::Global::cfg().GetString("defaultLanguage") : chosen;
}
void DeviceSaveManager::SaveLanguage(const std::string& language) {
  gameSettingData->currentLanguage = language;
  SaveGameSettingData();
}
bool DeviceSaveManager::IsCurrentLanguageEqual(std::string_view systemLanguage) const {
  // Compares codes, not names, so with zht chosen both Chinese and ChineseTraditional are equal to
  // it.
  return GetLanguage() == GetSystemLanguageToLanguageCode(systemLanguage);
}
std::string DeviceSaveManager::GetSystemLanguageToLanguageCode(std::string_view systemLanguage) {
  for (auto& [code, name] : kLanguages)
    if (name == systemLanguage) return std::string(code);
  return {};
}
std::string DeviceSaveManager::GetLanguageCodeToSystemLanguageString(std::string_view language) {
  for (auto& [code, name] : kLanguages)
    if (code == language) return std::string(name);
  return {};
}
SupportedLanguage DeviceSaveManager::LoadSupportedLanguage() const {
  return Load<SupportedLanguage>(kSupportedLanguage);
}

// ----- the account -----

void DeviceSaveManager::SetUID(int64_t uidUser, bool isSignup) {
  const int64_t saved = Load<int64_t>(kUID);
  // The same account changes nothing, even when isSignup is set.
  if (uidUser == saved) return;
  Write(kUID, uidUser);
  // A saved 0 means that no account was stored yet. From 0 to 55 a login only records the id and a
  // signup calls Reset(true), while from 55 to 77 a login calls Reset(false).
  if (saved != 0 || isSignup) Reset(isSignup);
}

void DeviceSaveManager::Reset(bool isAllReset) {
  // Taken first, because resetting gameSettingData blanks the language, and SaveLanguage puts it
  // back afterwards.
  const std::string language = GetLanguage();
  for (const Key* key : kKeys)
    if (isAllReset ? key->onSignup : key->onChange) Platform::Preferences::Delete(key->name);
  if (isAllReset) {
    gameSettingData->Reset();
    soundSettingData->Reset();
    SaveLanguage(language);
    SetSleepTimeout();
    m_pvpRevengeList.clear();
  }
  // Both kinds of reset delete the formation entries. Each save writes a whole map, so a map left
  // in memory would bring the old account's formations back.
  m_GameFormDatas.clear();
  m_GameFormIndices.clear();
  m_GameFormAutoIndices.clear();
}

// ----- formations -----

template <class M>
static auto Find(const M& map, int32_t key) {
  // An absent key gives an empty value, such as index 0 or an empty map, and unlike operator[]
  // inserts nothing, which keeps the callers const.
  auto found = map.find(key);
  return found == map.end() ? typename M::mapped_type{} : found->second;
}

Rec<GameFormData> DeviceSaveManager::FindGameForm(int32_t gameFormType, int32_t index) const {
  // A form type without formations yields an empty map, in which the outer lookup then finds
  // nothing.
  return Find(Find(m_GameFormDatas, gameFormType), index);
}
int32_t DeviceSaveManager::GetGameFormAutoIndex(int32_t gameFormType) const {
  return Find(m_GameFormAutoIndices, gameFormType);
}
bool DeviceSaveManager::IsGameFormAutoIndex(GameFormType gameFormType,
                                            int32_t gameFormIndex) const {
  // Without a saved automatic index the lookup gives 0, so formation 0 counts as the automatic
  // one.
  return gameFormIndex == GetGameFormAutoIndex(ToInt(gameFormType));
}

DeviceSaveManager::GameForm DeviceSaveManager::LoadGameFormData(
    GameFormBattleType battleType) const {
  const GameFormType type = GetGameFormType(battleType);
  // The chosen index belongs to the battle type but the formation to the form type. Battles that
  // share Deck10 see the same formations, yet each remembers its own choice.
  const int32_t index = Find(m_GameFormIndices, ToInt(battleType));
  return {FindGameForm(ToInt(type), index), index, IsGameFormAutoIndex(type, index)};
}
DeviceSaveManager::GameForm DeviceSaveManager::LoadGameFormData(GameFormBattleType battleType,
                                                                int32_t myRace) const {
  GameForm form = LoadGameFormData(battleType);
  // A race battle formation is valid only for the race last saved with it. For another race the
  // heroes become 0, the empty position, and the skills automatic, with both lists keeping their
  // length.
  if (battleType == GameFormBattleType::RaceBattle && form.data &&
      myRace != Load<int32_t>(kFormMyRace)) {
    std::ranges::fill(form.data->idHeroes, 0);
    form.data->isAutoSkillEnables.assign(form.data->isAutoSkillEnables.size(), true);
  }
  return form;
}
DeviceSaveManager::GameForm DeviceSaveManager::LoadGameFormData(GameFormType gameFormType,
                                                                int32_t gameFormIndex) const {
  // For form types after Pvp in the enumeration the automatic index is not consulted, and the flag
  // is false.
  return {FindGameForm(ToInt(gameFormType), gameFormIndex), gameFormIndex,
          gameFormType <= GameFormType::Pvp && IsGameFormAutoIndex(gameFormType, gameFormIndex)};
}
Rec<GameFormData> DeviceSaveManager::LoadGameFormAutoData(int32_t gameFormType) const {
  return FindGameForm(gameFormType, GetGameFormAutoIndex(gameFormType));
}

void DeviceSaveManager::SaveGameFormData(GameFormType gameFormType, Rec<GameFormData> data,
                                         int32_t gameFormIndex) {
  // Creates the entry on first use or replaces it. The write below then stores the formations of
  // all form types as one text.
  m_GameFormDatas[ToInt(gameFormType)][gameFormIndex] = std::move(data);
  Write(kFormData, ZU::Util::JsonEncode2(m_GameFormDatas));
}
void DeviceSaveManager::SaveGameFormData(GameFormBattleType battleType, int32_t myRace,
                                         Rec<GameFormData> data, int32_t gameFormIndex) {
  const GameFormType type = GetGameFormType(battleType);
  // LoadGameFormData compares this race with the player's to decide whether the heroes still
  // apply.
  if (type == GameFormType::RaceBattle) Write(kFormMyRace, myRace);
  SaveGameFormData(type, std::move(data), gameFormIndex);
  // Saving by battle type also makes the formation the chosen one, which the overload by form type
  // leaves alone.
  SaveGameFormIndex(battleType, gameFormIndex);
}
void DeviceSaveManager::SaveGameFormIndex(GameFormBattleType battleType, int32_t gameFormIndex) {
  m_GameFormIndices[ToInt(battleType)] = gameFormIndex;
  Write(kFormIndex, ZU::Util::JsonEncode2(m_GameFormIndices));
}
void DeviceSaveManager::SaveGameFormAutoIndex(GameFormType gameFormType, int32_t gameFormIndex) {
  // Keyed by form type, unlike the chosen index above, so battle types with the same form type
  // share it.
  m_GameFormAutoIndices[ToInt(gameFormType)] = gameFormIndex;
  Write(kFormAutoIndex, ZU::Util::JsonEncode2(m_GameFormAutoIndices));
}

// ----- single values -----

std::string DeviceSaveManager::GetDownloadURL() const { return Read(kDownloadURL); }
void DeviceSaveManager::SaveDownloadURL(const std::string& url) { Write(kDownloadURL, url); }
// As in the other getters here that pass no default, a missing value reads as 0 or false and
// cannot be told from a saved one.
int32_t DeviceSaveManager::GetTermsVersion() const { return Load<int32_t>(kTermsVersion); }
void DeviceSaveManager::SaveTermsVersion(int32_t version) { Write(kTermsVersion, version); }
int32_t DeviceSaveManager::LoadWorldSearchID() const { return Load<int32_t>(kSearchID); }
void DeviceSaveManager::SaveWorldSearchID(int32_t idSearch) { Write(kSearchID, idSearch); }
int32_t DeviceSaveManager::LoadDailyDungeonSearchId() const { return Load<int32_t>(kDailyDungeon); }
void DeviceSaveManager::SaveDailyDungeonSearchId(int32_t idSearch) {
  Write(kDailyDungeon, idSearch);
}
AutoBattleType DeviceSaveManager::LoadGameAutoBattleType() const {
  // Gives Touch when nothing was saved. The enumerator's number is what is stored, so renumbering
  // AutoBattleType would change the meaning of saved values.
  return To<AutoBattleType>(Load(kAutoBattleType, ToInt(AutoBattleType::Touch)));
}
void DeviceSaveManager::SaveGameAutoBattleType(AutoBattleType type) {
  Write(kAutoBattleType, ToInt(type));
}
int32_t DeviceSaveManager::LoadGameBattleSpeed() const { return Load<int32_t>(kBattleSpeed); }
void DeviceSaveManager::SaveGameBattleSpeed(int32_t index) { Write(kBattleSpeed, index); }
int32_t DeviceSaveManager::LoadCorePopupSortType() const { return Load<int32_t>(kCoreSortType); }
void DeviceSaveManager::SaveCorePopupSortType(int32_t type) { Write(kCoreSortType, type); }
bool DeviceSaveManager::LoadCoreListPopupSortIsDESC() const { return Load<bool>(kCoreSortIsDesc); }
void DeviceSaveManager::SaveCoreListPopupSortIsDESC(bool isDESC) { Write(kCoreSortIsDesc, isDESC); }
int64_t DeviceSaveManager::LoadChatNotiTimeStamp() const { return Load<int64_t>(kChatTimeStamp); }
void DeviceSaveManager::SaveLastGuildChatTimeStamp(int64_t timeStamp) {
  Write(kChatTimeStamp, timeStamp);
}

// ----- records -----

bool DeviceSaveManager::IsSavedInStageInfoData() const { return !Read(kInStageInfo).empty(); }
InStageInfoData DeviceSaveManager::LoadInStageInfoData() const {
  return Load<InStageInfoData>(kInStageInfo);
}
void DeviceSaveManager::SaveInStageData(const std::string& json) { Write(kInStageInfo, json); }
AutoExplorationSettingData DeviceSaveManager::LoadAutoExplorationSetting() const {
  // Before the first save this gives the struct's defaults, for example a searchCount of 10.
  return Load<AutoExplorationSettingData>(kAutoExploration);
}
void DeviceSaveManager::SaveAutoExplorationSetting(const AutoExplorationSettingData& data) {
  Write(kAutoExploration, data.ToString());
}
CoreFilterFlag DeviceSaveManager::LoadCorePopupFilterFlag() const {
  return Load<CoreFilterFlag>(kCoreFilter);
}
void DeviceSaveManager::SaveCorePopupFilterFlag(const std::string& json) {
  Write(kCoreFilter, json);
}
static CoreBatchFilterFlag LoadBatch(const Key& key) {
  // A filter that was never saved starts with grade 1 and rank 1 ticked. Load alone would give
  // rows of 0, with which IsTicked accepts every core. A filter saved with all rows at 0 is
  // returned as it is.
  return Read(key).empty() ? CoreBatchFilterFlag().ResetBatch() : Load<CoreBatchFilterFlag>(key);
}
CoreBatchFilterFlag DeviceSaveManager::LoadCoreSaleBatchFilterFlag() const {
  return LoadBatch(kCoreSaleBatch);
}
void DeviceSaveManager::SaveCoreSaleBatchFilterFlag(const std::string& json) {
  Write(kCoreSaleBatch, json);
}
CoreBatchFilterFlag DeviceSaveManager::LoadCoreEnchantBatchFilterFlag() const {
  return LoadBatch(kCoreEnchantBatch);
}
void DeviceSaveManager::SaveCoreEnchantBatchFilterFlag(const std::string& json) {
  Write(kCoreEnchantBatch, json);
}

// ----- revenge notices -----

int64_t DeviceSaveManager::LoadPvpRevengeNotiTimeStamp() const {
  return Load<int64_t>(kRevengeTimeStamp);
}
void DeviceSaveManager::SavePvpRevengeNotiTimeStamp(const std::string& timeStamp) {
  // The text is stored as it comes but read back as an int64_t, so it has to be a whole number.
  Write(kRevengeTimeStamp, timeStamp);
}
void DeviceSaveManager::AddPvpRevengeLogList(int64_t idLog) {
  auto saved = Load<PvpRevengeNotiData>(kRevengeList);
  auto& list = saved.pvpNotiList;
  // An id that is already listed is not added again, and the list is written back unchanged.
  if (std::ranges::find(list, idLog) == list.end()) {
    // New ids go to the end, so the one dropped from the front was added first.
    if (list.size() > kMaxPvpLogClientData) list.erase(list.begin());
    list.push_back(idLog);
    // CheckPvpRevengeLog looks only at the copy in memory, which would otherwise miss the new id
    // until the manager is built again.
    m_pvpRevengeList = list;
  }
  Write(kRevengeList, ZU::Util::JsonEncode2(saved));
}
bool DeviceSaveManager::CheckPvpRevengeLog(int64_t idLog) const {
  return std::ranges::find(m_pvpRevengeList, idLog) != m_pvpRevengeList.end();
}

}  // namespace Tarn
