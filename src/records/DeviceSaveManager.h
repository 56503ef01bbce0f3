#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/types/BattleTypes.h"
#include "data/types/DeckTypes.h"
#include "engine/OrderedMap.h"
#include "records/AutoExplorationSettingData.h"
#include "records/CoreFilterFlag.h"
#include "records/DeviceRecords.h"

namespace Tarn {

GameFormType GetGameFormType(GameFormBattleType battleType);

// What the device remembers between runs. Values that were never saved, and damaged ones, read as
// their defaults. Main thread only.
class DeviceSaveManager {
 public:
  static DeviceSaveManager* Inst();

  // ----- settings; other screens hold these very records -----
  Rec<SettingData> settingData;
  Rec<GameSettingData> gameSettingData;
  Rec<SoundSettingData> soundSettingData;
  std::string GetGameSettingDataJson() const { return settingData->ToJson(); }
  void SaveGameSetting(const std::string& json);
  void SaveGameSettingData() { SaveGameSetting(GetGameSettingDataJson()); }
  void SetSleepTimeout() const;

  // ----- language: codes such as "en"; the device names its own "English" -----
  std::string GetLanguage() const;
  void SaveLanguage(const std::string& language);
  bool IsCurrentLanguageEqual(std::string_view systemLanguage) const;
  static std::string GetSystemLanguageToLanguageCode(std::string_view systemLanguage);
  static std::string GetLanguageCodeToSystemLanguageString(std::string_view language);
  SupportedLanguage LoadSupportedLanguage() const;

  // ----- the account -----
  // Another account than before loses what was kept for that; one made here starts with nothing.
  void SetUID(int64_t uidUser, bool isSignup);

  // ----- formations; presets count from 0 -----
  struct GameForm {
    Rec<GameFormData> data;  // none when nothing was saved
    int32_t index = 0;
    bool isAutoIndex = false;  // the preset that automatic play takes
  };
  GameForm LoadGameFormData(GameFormBattleType battleType) const;
  // The race counts for race battles only: heroes of another race are taken out.
  GameForm LoadGameFormData(GameFormBattleType battleType, int32_t myRace) const;
  GameForm LoadGameFormData(GameFormType gameFormType, int32_t gameFormIndex) const;
  Rec<GameFormData> LoadGameFormAutoData(int32_t gameFormType) const;
  int32_t GetGameFormAutoIndex(int32_t gameFormType) const;
  bool IsGameFormAutoIndex(GameFormType gameFormType, int32_t gameFormIndex) const;
  void SaveGameFormData(GameFormType gameFormType, Rec<GameFormData> data, int32_t gameFormIndex);
  void SaveGameFormData(GameFormBattleType battleType, int32_t myRace, Rec<GameFormData> data,
                        int32_t gameFormIndex);
  void SaveGameFormIndex(GameFormBattleType battleType, int32_t gameFormIndex);
  void SaveGameFormAutoIndex(GameFormType gameFormType, int32_t gameFormIndex);

  // ----- single values -----
  std::string GetDownloadURL() const;
  void SaveDownloadURL(const std::string& url);
  int32_t GetTermsVersion() const;
  void SaveTermsVersion(int32_t version);
  int32_t LoadWorldSearchID() const;
  void SaveWorldSearchID(int32_t idSearch);
  int32_t LoadDailyDungeonSearchId() const;
  void SaveDailyDungeonSearchId(int32_t idSearch);
  AutoBattleType LoadGameAutoBattleType() const;
  void SaveGameAutoBattleType(AutoBattleType type);
  int32_t LoadGameBattleSpeed() const;
  void SaveGameBattleSpeed(int32_t index);
  int32_t LoadCorePopupSortType() const;
  void SaveCorePopupSortType(int32_t type);
  bool LoadCoreListPopupSortIsDESC() const;
  void SaveCoreListPopupSortIsDESC(bool isDESC);
  int64_t LoadChatNotiTimeStamp() const;
  void SaveLastGuildChatTimeStamp(int64_t timeStamp);

  // ----- records; those with a text parameter take the record's JSON -----
  bool IsSavedInStageInfoData() const;
  InStageInfoData LoadInStageInfoData() const;
  void SaveInStageData(const std::string& json);
  AutoExplorationSettingData LoadAutoExplorationSetting() const;
  void SaveAutoExplorationSetting(const AutoExplorationSettingData& data);
  CoreFilterFlag LoadCorePopupFilterFlag() const;
  void SaveCorePopupFilterFlag(const std::string& json);
  CoreBatchFilterFlag LoadCoreSaleBatchFilterFlag() const;
  void SaveCoreSaleBatchFilterFlag(const std::string& json);
  CoreBatchFilterFlag LoadCoreEnchantBatchFilterFlag() const;
  void SaveCoreEnchantBatchFilterFlag(const std::string& json);

  // ----- PvP revenge notices -----
  int64_t LoadPvpRevengeNotiTimeStamp() const;
  void SavePvpRevengeNotiTimeStamp(const std::string& timeStamp);
  void AddPvpRevengeLogList(int64_t idLog);  // the player has opened it
  bool CheckPvpRevengeLog(int64_t idLog) const;

 private:
  DeviceSaveManager();
  void LoadGameSetting();
  void Reset(bool isAllReset);
  Rec<GameFormData> FindGameForm(int32_t gameFormType, int32_t index) const;

  OrderedMap<int32_t, OrderedMap<int32_t, Rec<GameFormData>>> m_GameFormDatas;  // by type, preset
  OrderedMap<int32_t, int32_t> m_GameFormIndices;      // the chosen preset by battle type
  OrderedMap<int32_t, int32_t> m_GameFormAutoIndices;  // by formation type
  std::vector<int64_t> m_pvpRevengeList;
};

}  // namespace Tarn
