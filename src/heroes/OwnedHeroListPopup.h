#pragma once
#include <vector>

#include "engine/Layout.h"
#include "framework/Record.h"
#include "heroes/HeroListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// A hero's cell beside the name.
class OwnedHeroListItem : public QXScrollRectItem {
  SCENE_CLASS(OwnedHeroListItem, QXScrollRectItem)
 public:
  void SetData(const Rec<TarnHeroData>& heroData);

 private:
  Ref<QXText> m_Text;
  Ref<QXPrefabGenerator> m_HeroListPrefabGenerator;
  Ref<HeroListItem> m_HeroListItemPrefab;
};

// Lists heroes: Open with a std::vector<Rec<TarnHeroData>>.
class OwnedHeroListPopup : public PopupUI {
  SCENE_CLASS(OwnedHeroListPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetRewardList(const std::vector<Rec<TarnHeroData>>& heroList);
  void OnClickBtn_Ok() { HideNoArgument(); }
  void OnCreated() override;

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<OwnedHeroListItem> m_OwnedHeroListItemPrefab;
  Ref<QXImage> m_ScrollImage;
  Ref<QXImage> m_BGImage;  // shorter for short lists
  Ref<QXEffectGenerator> m_Effect;
  float m_BGImageOriginalHeight = 0, m_ItemHeight = 0;
  int32_t m_UIItemCount = 2;  // rows that the full height has room for
};

}  // namespace Tarn
