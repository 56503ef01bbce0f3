#include "battle/GameRemainTimePopup.h"

#include "data/GameTime.h"
#include "engine/SceneData.h"

namespace Tarn {

// It stands over the question and leaves it the touches and the back key.
SCENE_DATA(GameRemainTimePopup, FIELDS(m_RemainTimeText), SET(m_IsUseDefaultBackground, false),
           SET(m_IsIgnoreHidePopupByBackButtonManager, true))

void GameRemainTimePopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) ShowPopup(values[0].As<int64_t>());
  CompleteShowAnimation();
}

void GameRemainTimePopup::ShowPopup(int64_t serverEndTime) {
  m_Countdown.Stop();
  m_Countdown = StartRoutine(Util::CheckRemainTime(m_RemainTimeText, serverEndTime, {}));
}

}  // namespace Tarn
