/*
 * Declares a reward popup in which Show unpacks the record and goes on to ShowPopup, from where
 * private setters fill the texts, the role icon and the character view.
 */
#pragma once
#include <vector>

#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class CharacterDetailViewItem;
class QXAnimationItem;
class StatCalculator;
struct TarnRewardData;

// Reveals a hero or Tarn that was gained: {reward}. Its show is over when its animation is.
class RewardCharacterPopup : public PopupUI {
  SCENE_CLASS(RewardCharacterPopup, PopupUI)
 public:
  Ref<QXText> NameText() const { return m_NameText; }
  Ref<SceneObject> RoleIconContainer() const { return roleIconContainer; }
  Ref<QXImage> RoleIconImage() const { return roleIconImage; }

  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // Starts the clip and fills the content, but leaves out Super::Show, which Show calls first.
  void ShowPopup(const Rec<TarnRewardData>& reward);

 private:
  void SetData(const Rec<TarnRewardData>& reward);
  void SetEvoEffect(int32_t evo);
  void SetTarnData(int32_t id);
  void SetHeroData(int32_t id);
  // Expects a calculator that already holds the data of the hero or Tarn, and runs the calculation
  // itself before reading values.
  void SetDesc(StatCalculator& calculator);
  void HidePopup();

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<SceneObject> roleIconContainer;
  Ref<QXImage> roleIconImage;
  Ref<QXText> m_TitleText, m_NameText, m_DescText;
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  std::vector<Ref<SceneObject>> m_StarTransforms;
  std::vector<Ref<SceneObject>> m_EvoEffects;  // from m_ShowEffectLimitEvo on
  int32_t m_ShowEffectLimitEvo = 3;
  Rec<TarnRewardData> m_Data;
};

}  // namespace Tarn
