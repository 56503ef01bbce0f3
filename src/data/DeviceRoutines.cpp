/*
 * Opens web pages whose addresses come from the localised texts or the device save, and turns the
 * saved frame rate grade into the engine's target.
 */
#include "data/DeviceRoutines.h"

#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/Time.h"
#include "platform/Device.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"

namespace Tarn::Util {

void OpenTermsURL() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_TERMS_URL));
}
void OpenLootBoxURL() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_LOOTBOX_URL));
}
void OpenDownloadLinkURL() {
  Platform::Device::OpenURL(DeviceSaveManager::Inst()->GetDownloadURL());
}

void ApplyFpsGrade() {
  const int32_t grade = DeviceSaveManager::Inst()->gameSettingData->fpsGrade;
  const auto& settings = *Datatable::settingData;
  // Grades 1 and 3 have their own rates; a saved value other than these two gets that of grade 2.
  Engine::Time::SetTargetFrameRate(grade == 3   ? settings.FpsGrade3
                                   : grade == 1 ? settings.FpsGrade1
                                                : settings.FpsGrade2);
}

}  // namespace Tarn::Util
