#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/AppTypes.h"
#include "engine/OrderedMap.h"
#include "records/TarnNetElement.h"

// What the device remembers.
namespace Tarn {

struct GameSettingData : ZU::MemberToString {
  ZU_RECORD(GameSettingData)
  bool isAllAlert = true, isNoticeAlert = true, isNightAlert = false;
  bool isPreventSleep = true;
  int32_t fpsGrade = 3;
  std::string currentLanguage;
  int64_t savedMidNightTime = 0;
  bool isShopCrmOff = false;
  OrderedMap<int32_t, bool> gameAlerts{{ToInt(SETTING_PUSH::GATHER_COMPLETE), true}};

  void Reset();  // all but savedMidNightTime and alerts without a default
};

struct SoundSettingData : ZU::MemberToString {
  ZU_RECORD(SoundSettingData)
  bool isMuteSoundEft = false, isMuteSoundBGM = false;
  float volumeEffect = 0.5f, volumeBGM = 0.5f;

  void Reset() { *this = {}; }
};

struct SettingData : ZU::MemberToString {
  ZU_RECORD(SettingData)
  Rec<SoundSettingData> soundData = Rec<SoundSettingData>::New();
  Rec<GameSettingData> gameData = Rec<GameSettingData>::New();

  std::string ToJson() const { return ToString(); }
};

struct SupportedLanguage {
  ZU_RECORD(SupportedLanguage)
  std::vector<std::string> supportedLanguageList;
};

// The PvP battles whose revenge the player has opened.
struct PvpRevengeNotiData {
  ZU_RECORD(PvpRevengeNotiData)
  std::vector<int64_t> pvpNotiList;
};

// A saved formation. 0 is an empty position.
struct GameFormData : ZU::MemberToString {
  ZU_RECORD(GameFormData)
  std::vector<int32_t> idHeroes;
  std::vector<bool> isAutoSkillEnables;
};

// Tells the battle scene where its battle comes from.
struct InStageInfoData {
  ZU_RECORD(InStageInfoData)
  int32_t Type = 0;  // an InStageInfoType
  int32_t epNum = 0;
  int64_t UID = 0;  // the log entry of a revenge
  int32_t SearchID = 0;
};

}  // namespace Tarn
