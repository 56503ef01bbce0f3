/*
 * Shows a level-up text for half a second, then fades it while it rises, and returns it to the
 * pool when disabled.
 */
#include "battle/scene/UILevelUpText.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(UILevelUpText, WITH(self, QXText))

void UILevelUpText::OnCreated() {
  uiText = object()->Get<QXText>();
  uiText->SetText(Datatable::GetUIText(UITextEnum::BATTLE_RESULT_LEVELUP));
}

void UILevelUpText::Show() {
  // Disappear leaves the alpha at 0, so a reused text must be made opaque at once.
  AlphaTo(uiText, 1, 0).Kill(true);
  Invoke(&UILevelUpText::Disappear, 0.5);
}

void UILevelUpText::Disappear() {
  constexpr float kWay = 200;
  constexpr double kTime = 0.5;
  AlphaTo(uiText, 0, kTime);
  if (!object()->ActiveInScene()) return;
  moveUpTweener =
      LocalMoveTo(Ref<SceneObject>(object()), Goal::Y(object()->localPosition().y + kWay), kTime);
  moveUpTweener.OnComplete(Bound(this, [this] { object()->SetActive(false); }));
}

void UILevelUpText::OnDisabled() {
  // A pending move or call must not act on the text once it is pooled.
  moveUpTweener.Kill();
  CancelAllInvokes();
  GameObjectPool::Push(object());
}

}  // namespace Tarn
