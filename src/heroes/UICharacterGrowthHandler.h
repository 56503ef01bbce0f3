#pragma once
#include "heroes/CharacterStatSummaryView.h"
#include "heroes/StatPopupInfo.h"
#include "heroes/UICharacterStatHandler.h"
#include "heroes/UICharacterViewHandler.h"
#include "stats/StatCalculator.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// The base of sub-pages on which a character grows: its model, score and stats, the way to the next
// level, and a button that pays for it. Heroes pay ether, Tarns dark ether; towers have their own
// page for that.
class UICharacterGrowthHandler : public UICharacterViewHandler {
  SCENE_CLASS(UICharacterGrowthHandler, UICharacterViewHandler)
 public:
  Ref<Tarn::CharacterStatSummaryView> CharacterStatSummaryView() const {
    return characterStatSummaryView;
  }
  Tarn::StatCalculator StatCalculator;

  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void SetData(const Ref<TarnListItem>& item) override;
  void SetData(const Ref<TowerListItem>& item) override;
  void UpdateData() override { UpdateControls(); }
  void ResetControls() override;
  virtual void UpdateControls();

  virtual void OnClickBtn_LevelUp();
  void OnClickBtn_MaxLevel();
  void OnClickBtn_Stat();
  void OnClickMaxLevelToastBox() { m_MaxLevelToastBoxObject->SetActive(false); }

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  void DoLevelUpResult();
  void HideMaxLevelToast();

  Ref<UICostButtonLinker> m_LevelUpCost;

 private:
  // What the kinds of characters differ in.
  struct Growth {
    int32_t level = 0, exp = 0;
    bool isLocked = false;
    bool isUnlocked = true;  // levels can be bought
    bool isCapped = false;   // by the evolution
    bool isToast = false;    // tells what to do about it
  };
  Growth ShowHero();
  Growth ShowTarn();
  Growth ShowTower();
  bool HasItem() const;
  void UpdateMaxLevelToast(bool isShown);
  void UpdateLevelUpButton(const Growth& growth);
  void LevelUpTarn(int32_t isCash);
  void OnStatPopupInfoMoved();
  Routine WaitHideMaxLevelToast();

  Ref<Tarn::CharacterStatSummaryView> characterStatSummaryView;
  Ref<QXGauge> m_ExpGauge;
  Ref<QXText> m_ExpPercentText;
  Ref<SceneObject> m_MaxLevelObj, m_LevelUpBtnObj;
  Ref<QXEffectGenerator> m_LevelUpEffectGenerator;
  Ref<SceneObject> m_MaxLevelToastBoxObject;
  Ref<QXText> m_MaxLevelToastBoxText;
  Ref<StatPopupInfo> m_StatPopupInfo;
  Template<UICharacterStatHandler> m_StatPrefab;

  Ref<HeroListItem> m_HeroItem;
  Ref<TarnListItem> m_TarnItem;
  Ref<TowerListItem> m_TowerItem;
  Ref<UICharacterStatHandler> m_StatHandler;  // all stats
  CHARACTER_TYPE m_CharType = CHARACTER_TYPE::HERO;
  bool m_IsShowMaxLevel = false;  // the toast was decided for this character
};

}  // namespace Tarn
