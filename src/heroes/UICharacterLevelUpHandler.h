#pragma once
#include "data/types/CharacterTypes.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// Several levels at once: a hero's for ether, a Tarn's for dark ether.
class UICharacterLevelUpHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICharacterLevelUpHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void SetData(const Ref<TarnListItem>& item) override;

  void OnClickBtn_Plus();
  void OnClickBtn_Minus();
  void OnClickBtn_LevelUp();

  int32_t GetCostValue(int32_t addLevel) const;
  int32_t GetCostValue() const { return GetCostValue(m_AddLevel); }
  bool IsPossibleLevelUp(int32_t addLevel, bool isCheckCost) const;

 private:
  bool CheckCost(int32_t addLevel) const;
  bool IsLocked() const;  // a hero whom the player doesn't have
  bool IsWithinStars(int32_t addLevel) const;
  void InitValue(CHARACTER_TYPE charType, int32_t level, int32_t exp);
  void InitControls(bool isHero);
  void UpdateControls();
  void SetAddLevel(int32_t addLevel);
  void DoLevelUpResult();

  Ref<QXGauge> m_ExpGauge;
  Ref<QXText> m_ExpPercentText, m_LevelText, m_GoalLevelText;
  Ref<UICostButtonLinker> m_Cost;
  Shared<SpriteSet> m_IconSpriteSet;
  CHARACTER_TYPE m_CharType = CHARACTER_TYPE::HERO;
  int32_t m_CurLevel = 0, m_CurExp = 0;  // in all
  int32_t m_AddLevel = 0;                // 0: there is no further level
  int32_t m_CostValue = 0;
  Ref<HeroListItem> m_HeroItem;  // one of them
  Ref<TarnListItem> m_TarnItem;
};

}  // namespace Tarn
