/*
 * Declares the popup that presents a finished limit break and closes at a touch on the screen.
 */
#pragma once
#include "framework/Record.h"
#include "heroes/CharacterDetailViewItem.h"
#include "heroes/HeroListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// What a hero's limit break has brought. Opened with the hero's Rec<TarnHeroData>.
class HeroLimitBreakPopup : public PopupUI {
  SCENE_CLASS(HeroLimitBreakPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtn_TouchScreen() { HideNoArgument(); }

 private:
  void ShowPopup(const Rec<TarnHeroData>& hero);

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  // Makes the hero's cell on demand in ShowPopup, not on awake; Hide releases it.
  Ref<QXPrefabGenerator> m_HeroListItemPrefabGenerator;
  Ref<QXText> m_BeforeLimitBreakText, m_AfterLimitBreakText, m_StatText;
};

}  // namespace Tarn
