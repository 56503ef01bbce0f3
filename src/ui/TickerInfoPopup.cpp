/*
 * Shows a notice and hides the popup when its seconds are over. Show unpacks the values for
 * InitUI, which sets the text and restarts the Disappear routine.
 */
#include "ui/TickerInfoPopup.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(TickerInfoPopup, FIELDS(m_TextDesc), SET(m_IsUseDefaultBackground, false),
           SET(m_IsIgnoreHidePopupByBackButtonManager, true))

void TickerInfoPopup::Show(const Args& values) {
  Super::Show(values);
  // With fewer than three values, or a null among them, InitUI is skipped.
  if (values.size() >= 3 && !values[0].isNull() && !values[1].isNull() && !values[2].isNull())
    InitUI(values[0].As<int64_t>(), values[1].As<std::string>(), values[2].As<float>());
  CompleteShowAnimation();
}

void TickerInfoPopup::InitUI(int64_t idNotice, std::string desc, float disappearTime) {
  m_idNotice = idNotice;
  m_TextDesc->SetText(std::move(desc));
  // The next notice has its whole time.
  StopRoutine("Disappear");
  StartRoutine(Disappear(disappearTime));
}

Routine TickerInfoPopup::Disappear(float disappearTime) {
  co_await WaitSeconds(disappearTime);
  HideNoArgument();
}

}  // namespace Tarn
