#pragma once
#include "engine/Graphic.h"
#include "quests/UITutorialEventItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// A character's portrait, its name and a page of text. A tap goes on.
//   {int32_t type, int32_t id, std::string message}
class UITutorialEventDialogItem : public UITutorialEventItem {
  SCENE_CLASS(UITutorialEventDialogItem, UITutorialEventItem)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickDialog();
  bool isAnimation() const;

 private:
  void SetCharacter(int32_t type, int32_t id);
  void PlayShowAnimation();

  Ref<CanvasGroup> m_CanvasGroup;
  Ref<QXText> m_NameText;
  Ref<QXRawImage> m_CharacterImage;
  Ref<Text> m_MessageText;
};

}  // namespace Tarn
