#pragma once
#include "engine/Canvas.h"
#include "engine/Template.h"
#include "quests/UITutorialEventItem.h"
#include "ui/QXImage.h"

namespace Tarn {

class QXButton;

// Darkens the screen around a button that the player is to press.
//   {int32_t marker} or {Ref<QXButton>}
class UITutorialEventFocusItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventFocusItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void HideItem() override;
  bool isHiding() const { return m_IsHiding; }
  int32_t marker() const { return m_marker; }  // 0 when the button is known otherwise
  Ref<QXButton> button() const;                // lists may give its marker to another row meanwhile

  void OnCreated() override;

 private:
  void ShowItem(int32_t marker);
  void ShowItem(const Ref<QXButton>& button);
  void PlayShowAnimation();
  void SetBackgroundImage(Vector3 screenPoint);

  Ref<CanvasGroup> m_BackgroundCanvasGroup;
  Ref<QXImage> m_TopBackgroundImage, m_RightBackgroundImage, m_BottomBackgroundImage,
      m_LeftBackgroundImage, m_CenterBackgroundImage;
  Ref<SceneObject> m_focusObject;

  int32_t m_marker = 0;
  Ref<QXButton> m_Button;
  bool m_IsHiding = false;
  Vector2 m_CenterBackgroundHalfSize{0};
  Ref<Canvas> m_RootCanvas;
};

}  // namespace Tarn
