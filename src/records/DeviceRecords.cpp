/*
 * Lists the fields of the records kept on the device, and resets the game settings.
 */
#include "records/DeviceRecords.h"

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
  GameSettingData fresh;
  // The assignment below replaces the whole object, so what must survive is copied first.
  fresh.savedMidNightTime = savedMidNightTime;
  // Existing keys are not overwritten, so GATHER_COMPLETE keeps its default.
  fresh.gameAlerts.insert(gameAlerts.begin(), gameAlerts.end());
  *this = std::move(fresh);
}

}  // namespace Tarn
