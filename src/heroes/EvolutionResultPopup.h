#pragma once
#include "cores/CoreListItem.h"
#include "heroes/EvoStarItem.h"
#include "heroes/HeroListItem.h"
#include "heroes/StatChangeInfoItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// What an evolution has brought, after its effect. Opened with the EvolutionResultPopupType and:
//   Hero           Rec<TarnHeroData>, Ref<StatChangeInfoItem>, Action<> run once the result shows
//   CoreNormal     Rec<TarnCoreData> before, Rec<TarnCoreData> after
//   CoreRankUp     the same
//   CoreRandom     Rec<TarnCoreData>, bool: it is at its highest grade
//   CoreSynthesis  Rec<TarnCoreData>
class EvolutionResultPopup : public PopupUI {
  SCENE_CLASS(EvolutionResultPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickHideButton() { HideNoArgument(); }

 private:
  using Core = Rec<TarnCoreData>;

  void PlayEffect(const Ref<QXEffectGenerator>& effect, Action<> onEnd);
  void ShowResult(const Args& values);
  void ShowHero(const Rec<TarnHeroData>& hero);
  void ShowCore(UITextEnum title, const Core& core, int32_t beforeEvo, int32_t afterEvo);
  void ShowRankPopup(const Core& before, const Core& after);
  void SetEvolutionUI(const std::string& title, Color color, bool isHeroEvo, int32_t afterEvo,
                      int32_t beforEvo);
  Ref<StatChangeInfoItem> StatInfo(bool isHero);
  void ShowCoreItem(const Core& core);

  Ref<SceneObject> m_PopupObject;
  Ref<QXText> m_TitleText;
  Ref<QXEffectGenerator> m_HeroEffect, m_CoreNormalEffect, m_CoreRandomEffect;
  Ref<EvoStarItem> m_BeforeEvoStarItem, m_AfterEvoStarItem;
  Template<CoreListItem> m_CoreListItemPrefab;
  Template<StatChangeInfoItem> m_CoreStatInfoPrefab, m_HeroStatInfoPrefab;
  Template<HeroListItem> m_HeroListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform, m_CoreStatParentTransform,
      m_HeroStatParentTransform, m_HeroListItemParentTransform;
  Ref<SceneObject> m_EvolutionObject, m_RankUpObject, m_RankUpSuccessObject, m_RankUpFailObject;
  Ref<QXText> m_BeforeRankText, m_AfterRankText, m_RankUpFailText;

  // Made when they are first needed.
  Ref<HeroListItem> m_HeroItem;
  Ref<CoreListItem> m_CoreItem;
  Ref<StatChangeInfoItem> m_CoreStatInfoItem, m_HeroStatInfoItem;
};

}  // namespace Tarn
