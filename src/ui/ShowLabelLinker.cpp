/*
 * Plays one label from the pool and gives it back. Each Show ends in the world position overload,
 * which resets the label, places it and starts the tweens. The end of the fade turns the object
 * off, and OnDisabled then pushes it to the pool, as it does when something else turns it off
 * midway.
 */
#include "ui/ShowLabelLinker.h"

#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "ui/QXTween.h"

namespace Tarn {

SCENE_DATA(ShowLabelLinker, FIELDS(m_Txt), ON(m_Txt, self), SET(self.rect, "center 400x40"),
           SET(m_Txt.alignment, TextAlignment::MiddleCenter), SET(m_Txt.fontSize, 24))

void ShowLabelLinker::Release() {
  KillTweens(object());
  object()->SetLocalScale(Vector3(0));
  // The fade has m_Txt as its target, not the object, so it has to be stopped separately.
  KillTweens(m_Txt);
  m_Txt->SetTint(Color(1));
}

void ShowLabelLinker::Show(const std::string& str) { Show(str, 0); }
void ShowLabelLinker::Show(const std::string& str, float positionX) {
  Show(str, object()->position() + Vector3(positionX, 0, 0));
}
void ShowLabelLinker::Show(const std::string& str, Vector3 worldPosition) {
  object()->SetActive(true);
  Release();
  // Placed after Release, since a rise still running would move the label away again.
  object()->SetPosition(worldPosition);
  m_Txt->SetText(str);
  PlayShowAnimation();
}

void ShowLabelLinker::PlayShowAnimation() {
  // The fade ends after 1.5 seconds and its completion kills this tween, so the rise of 335 is cut
  // off before its 2.5 seconds are over.
  LocalMoveTo(object(), Goal::Y(object()->localPosition().y + 335), 2.5).SetEase(Ease::OutExpo);
  ScaleTo(object(), 1, 0.5);
  QXTween::OnCompleteAppend(
      QXTween::DOCanvasRenderColor(m_Txt, {1, 1, 1, 0}, 1.5).SetEase(Ease::Linear).SetTarget(m_Txt),
      {this, &ShowLabelLinker::OnCompleteShowAnimation});
}
void ShowLabelLinker::OnCompleteShowAnimation() {
  Release();
  object()->SetActive(false);
}
void ShowLabelLinker::OnDisabled() {
  Release();
  GameObjectPool::Push(object());
}

}  // namespace Tarn
