#include "records/DeviceRecords.h"

#include "data/types/AppTypes.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(GameSettingData, isAllAlert, isNoticeAlert, isNightAlert, isPreventSleep, fpsGrade,
          currentLanguage, savedMidNightTime, isShopCrmOff, gameAlerts)
ZU_FIELDS(SoundSettingData, isMuteSoundEft, isMuteSoundBGM, volumeEffect, volumeBGM)
ZU_FIELDS(SettingData, soundData, gameData)
ZU_FIELDS(SupportedLanguage, supportedLanguageList)
ZU_FIELDS(PvpRevengeNotiData, pvpNotiList)
ZU_FIELDS(GameFormData, idHeroes, isAutoSkillEnables)
ZU_FIELDS(InStageInfoData, Type, epNum, UID, SearchID)

void GameSettingData::Reset() {
  isAllAlert = isNoticeAlert = true;
  isNightAlert = false;
  isPreventSleep = true;
  fpsGrade = 3;
  currentLanguage.clear();
  isShopCrmOff = false;
  gameAlerts[ToInt(SETTING_PUSH::GATHER_COMPLETE)] = true;
}

}  // namespace Tarn
