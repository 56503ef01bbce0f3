#pragma once
#include <vector>

#include "pvp/ArenaHeroInfoItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// Both teams of a duel. Then the battle begins.
class DuelMatchingPopup : public PopupUI {
  SCENE_CLASS(DuelMatchingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  bool WillHidePopupByBackButtonManager() override { return false; }  // the duel has been paid
  void ShowPopup();

 private:
  void SetMyDeck();
  void SetEnemyDeck();

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_MyName, m_MyLevel, m_MyPointText;
  std::vector<Ref<ArenaHeroInfoItem>> m_MyElites;
  Ref<QXText> m_EnemyName, m_EnemyLevel, m_EnemyPointText;
  std::vector<Ref<ArenaHeroInfoItem>> m_EnemyElites;
};

}  // namespace Tarn
