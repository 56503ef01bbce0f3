/*
 * Rows for the heroes are filled into a scrolling list, and the background shrinks when there are
 * few of them. OnCreated measures one row and the full background height, and SetRewardList, which
 * Show calls when its first argument is a hero list, relies on both. Rows come from the scroll
 * view for reuse.
 */
#include "heroes/OwnedHeroListPopup.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(OwnedHeroListItem, FIELDS(m_HeroListPrefabGenerator, m_Text),
           KIND(m_HeroListPrefabGenerator.m_Prefab, HeroListItem),
           SET(m_HeroListPrefabGenerator.m_IsMakeOnAwake, false))

void OwnedHeroListItem::SetData(const Rec<TarnHeroData>& heroData) {
  // The cell is made at the first fill and kept, so a reused row only gets new hero data.
  if (!m_HeroListItemPrefab) m_HeroListItemPrefab = m_HeroListPrefabGenerator->Get<HeroListItem>();
  m_HeroListItemPrefab->SetHeroData(heroData);
  m_Text->SetText(heroData->name());
}

SCENE_DATA(OwnedHeroListPopup,
           FIELDS(m_BGImage, m_ScrollImage, m_OwnedHeroListItemPrefab, m_Effect),
           IN(m_ScrollImage, m_ScrollRect), UNDER(m_BGImage, *),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {600, 180}),
           SET(m_ScrollRect.m_LayoutGroup.spacing, {0, 10}), SET(m_BGImage.rect, "center 640x480"),
           HANDLERS(OnClickBtn_Ok), LABEL(self, POPUP_OWNED_HERO_LIST),
           LABEL(OnClickBtn_Ok, COMMON_OK))

void OwnedHeroListPopup::OnCreated() {
  Super::OnCreated();
  const auto grid = m_ScrollRect->layoutGroup().As<GridLayout>();
  // A row takes its cell and the gap after it: 180 + 10 = 190 with the scene's values.
  m_ItemHeight = grid->cellSize.y + grid->spacing.y;
  m_BGImageOriginalHeight = m_BGImage->object()->size().y;
}

void OwnedHeroListPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
  m_Effect->object()->SetActive(false);
  // Without arguments the rows stay as they are.
  if (values.empty()) return;
  if (const auto* heroList = values[0].If<std::vector<Rec<TarnHeroData>>>())
    SetRewardList(*heroList);
}
void OwnedHeroListPopup::Hide(const Args& values) {
  m_BGImage->object()->SetHeight(m_BGImageOriginalHeight);
  CompleteHideAnimation();
}

void OwnedHeroListPopup::SetRewardList(const std::vector<Rec<TarnHeroData>>& heroList) {
  m_ScrollRect->Clear();
  for (const auto& hero : heroList)
    m_ScrollRect->GetReuseItem(m_OwnedHeroListItemPrefab)->SetData(hero);
  m_ScrollImage->SetTouch(m_ScrollRect->vertical());
  const int32_t missing = std::max(0, m_UIItemCount - m_ScrollRect->count());
  // The height is always worked out from the original one, so repeated calls don't add up. One
  // hero leaves one of two rows missing: 480 - 190 = 290. With two or more, nothing is missing and
  // the full height stays.
  m_BGImage->object()->SetHeight(m_BGImageOriginalHeight -
                                 static_cast<float>(missing) * m_ItemHeight);
  m_ScrollRect->ScrollToFirst();
}

}  // namespace Tarn
