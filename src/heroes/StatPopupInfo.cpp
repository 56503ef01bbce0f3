/*
 * A panel moves between two positions while its height and colour change along with it. Toggle
 * flips the index and starts three tweens that share this object as their target; OnMoved finishes
 * the work when the position tween completes. Restore sets the shut state without tweens.
 */
#include "heroes/StatPopupInfo.h"

#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "ui/BackButtonManager.h"
#include "ui/InputBlocker.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(StatPopupInfo,
           FIELDS(m_StatPopupInfoImage, m_StatBtnTransform, m_StatPopupInfoPosYs,
                  m_StatPopupInfoColors),
           ON(m_StatPopupInfoImage, self), SET(self.rect, "topleft 600x120"),
           CHILD(m_StatBtnTransform / Arrow, QXImage))

void StatPopupInfo::OnCreated() { m_StatPopupInfoSizeY = object()->size().y; }

static void SetBackButton(Action<> action) {
  if (auto back = BackButtonManager::Inst()) back->SetBackButtonCB(std::move(action));
}

void StatPopupInfo::Toggle(Action<> onClose, Action<> onMoved) {
  KillTweens(this);
  // The index changes before the move, so isOpen() already tells where the panel is going.
  m_StatPopupInfoYIndex = isOpen() ? 0 : 1;
  const auto index = static_cast<size_t>(m_StatPopupInfoYIndex);
  const float y = m_StatPopupInfoPosYs.at(index);
  // The panel grows by as much as it moves: 120 high when shut, it goes to 120 + 300 - 0 = 420 at
  // position 300.
  const float height = m_StatPopupInfoSizeY + y - m_StatPopupInfoPosYs[0];
  // A Toggle during a move finds the block already set and doesn't set it twice.
  if (!std::exchange(m_IsBlocking, true)) InputBlocker::SetBlock(this);
  ColorTo(m_StatPopupInfoImage, m_StatPopupInfoColors.at(index), MoveDuration).SetTarget(this);
  TweenValue(
      this, [this] { return object()->size().y; }, [this](float h) { SetHeight(h); }, height,
      MoveDuration)
      .SetEase(Ease::Linear)
      .SetTarget(this);
  AnchoredMoveTo(object(), Goal::Y(y), MoveDuration)
      .SetEase(Ease::Linear)
      .SetTarget(this)
      .OnComplete(Bound(this, [=, this] { OnMoved(onClose, onMoved); }));
}

void StatPopupInfo::OnMoved(const Action<>& onClose, const Action<>& onMoved) {
  if (std::exchange(m_IsBlocking, false)) InputBlocker::ResetBlock(this);
  m_StatBtnTransform->SetLocalAngles({0, 0, isOpen() ? 180 : 0});
  // An empty action takes the back key's callback off again.
  SetBackButton(isOpen() ? onClose : Action<>());
  onMoved();
}

void StatPopupInfo::Restore() {
  // This must come before the index is reset, since isOpen() goes by it.
  if (isOpen()) SetBackButton({});
  KillTweens(this);
  // The killed tween can't be left to lift the block in OnMoved, so it is lifted here.
  if (std::exchange(m_IsBlocking, false)) InputBlocker::ResetBlock(this);
  m_StatPopupInfoYIndex = 0;
  m_StatBtnTransform->SetLocalAngles(Vector3(0));
  m_StatPopupInfoImage->SetColor(m_StatPopupInfoColors.at(0));
  SetHeight(m_StatPopupInfoSizeY);
  QXExtensions::SetAnchoredPositionY(*object(), m_StatPopupInfoPosYs.at(0));
}

}  // namespace Tarn
