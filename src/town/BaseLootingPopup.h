#pragma once
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class QXAnimationItem;

// The town is being looted: the player has to leave it.
class BaseLootingPopup : public PopupUI {
  SCENE_CLASS(BaseLootingPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  bool WillHidePopupByBackButtonManager() override { return isEnableTouch; }
  void EnableTouch() { isEnableTouch = true; }
  void OnClickBackScreen();

 private:
  void OnAnimationEvent(const std::string& eventName);

  Ref<QXAnimationItem> m_AnimationItem;
  bool isEnableTouch = false;
};

// The same outside the town, where somebody tells it.
class BaseLootingNPCPopup : public PopupUI {
  SCENE_CLASS(BaseLootingNPCPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void SetNPCCharacter(int32_t idNPC);
  void OnClickBackScreen() { HideNoArgument(); }

 private:
  void SetCharacter(const std::string& name, std::string faceImage);

  Ref<QXText> m_NameText;
  Ref<QXRawImage> m_CharacterImage;
};

}  // namespace Tarn
