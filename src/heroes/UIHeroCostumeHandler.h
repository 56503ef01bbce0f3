#pragma once
#include "framework/Record.h"
#include "heroes/CharacterDetailViewItem.h"
#include "heroes/EvoStarItem.h"
#include "heroes/StatPopupInfo.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "stats/StatCalculator.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnHeroData;

// A hero in a costume: how it looks, and what it does to the stats. Costumes are put on and bought
// in the CostumeListPopup beside it.
class UIHeroCostumeHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UIHeroCostumeHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void SetCostumeData(int32_t idCostume) override;
  void OnClickBtn_Stat();
  void OnDisabled() override;

 private:
  void Compute(StatCalculator& stats, int32_t idCostume) const;
  std::string GetStatString() const;
  void ShowCombatPoint();
  void ShowBonusStats(int32_t idItem);

  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  Ref<EvoStarItem> m_EvoStarItem;
  Ref<QXText> m_CostumeStatText, m_HeroText, m_CombatPointText;
  Ref<SceneObject> m_StatButton;
  Ref<StatPopupInfo> m_StatPopupInfo;
  StatCalculator m_StatCalculatorBefore, m_StatCalculatorAfter;  // in the costume worn and this one
  Rec<TarnHeroData> m_HeroData;
};

}  // namespace Tarn
