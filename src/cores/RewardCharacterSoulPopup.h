#pragma once
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

class HeroListItem;
class QXAnimationItem;
class QXPrefabGenerator;
struct TarnRewardData;

// A hero gains a soul: {reward}. Its show is over when its animation is.
class RewardCharacterSoulPopup : public PopupUI {
  SCENE_CLASS(RewardCharacterSoulPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void ShowPopup(const Rec<TarnRewardData>& reward);

 private:
  void SetSoul(int32_t soul) { m_SoulText->SetText(std::to_string(soul)); }
  void OnAnimationEvent(const std::string& eventName);

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXPrefabGenerator> m_HeroListPrefabGenerator;
  Ref<QXText> m_SoulText;
  int32_t m_Soul = 0;  // with the new one
};

}  // namespace Tarn
