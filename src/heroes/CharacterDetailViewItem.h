#pragma once
#include "engine/Input.h"
#include "ui/QXImage.h"

namespace Tarn {

// Shows the character that RenderTextureCamera films. The player turns it by dragging.
class CharacterDetailViewItem : public Component, public BeginDragHandler, public DragHandler {
  SCENE_CLASS(CharacterDetailViewItem, Component)
 public:
  void Show();  // whom the camera has
  // To show the same character anew, for example in another costume, release it first.
  void Show(int32_t idCharData, bool isShowDialog);
  void Reset();
  void Hide();  // the camera keeps the character
  void HideAndRelease();
  void PlayWinAnimation();  // once the character is there

  void OnBeginDrag(TouchEvent& data) override;
  void OnDrag(TouchEvent& data) override;

 private:
  void OnShown(Ref<SceneObject> character);

  Ref<QXRawImage> m_image;
  Ref<SceneObject> m_CharacterObject;  // none until it has arrived
  Vector2 m_LastDragPosition{0};
  bool m_isReserveWinAnimation = false;
};

}  // namespace Tarn
