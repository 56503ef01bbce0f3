/*
 * Declares a popup that lists a hero's costumes in a scroll rect, and the item that stands for one
 * of them. A click on an item ends in one of two actions, both called with the CostumeID of the
 * row that the item holds, so its click handlers leave wearing and buying to whoever set the
 * actions. The popup declares a handler of the same shape for each, and has one outward action,
 * which its opener sets with SetOnClickCostumeSlot.
 */
#pragma once
#include "data/character/CostumeTables.h"
#include "data/items/ShopTables.h"
#include "data/types/HeroTypes.h"
#include "data/types/UITextEnum.h"
#include "engine/OrderedMap.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// Here only a Template member names this type, so a declaration is enough and its header stays
// out.
class GotchaBoxDetailPopup;

// A costume with a button that puts it on or buys it.
class CostumeListItem : public QXScrollRectItem {
  SCENE_CLASS(CostumeListItem, QXScrollRectItem)
 public:
  using OnCostume = Action<int32_t>;

  Ref<CostumeListItem> SetData(int32_t idHero, int32_t idCostume);
  void UpdateUI();
  void SetSelected(bool value);
  void PlayEquipEffect() { m_EffectGenerator->Play(); }
  // Both setters return a CostumeListItem, as SetData does, so an item can be set up in one chain
  // of calls.
  Ref<CostumeListItem> SetOnSelectSlot(OnCostume action);
  Ref<CostumeListItem> SetOnStatusAction(OnCostume action);
  // m_CostumeData must hold a row before the first click, since the id is read from it.
  void OnClickBtnSlot() { m_SelectAction(m_CostumeData->CostumeID); }
  void OnClickBtnStatus() { m_StatusAction(m_CostumeData->CostumeID); }

 private:
  void SetStatus(const std::string& text, bool isGray);
  void ShowPrice();

  Ref<QXRawImage> m_FaceIamge;
  Ref<QXText> m_NameText, m_DescText;
  Ref<SceneObject> m_SelectObject;
  Ref<UICostButtonLinker> m_CostLinkerButton;
  Ref<QXText> m_StatusText;
  Ref<QXGrayScaleGroup> m_StatusGrayScaleGroup;
  Ref<SceneObject> m_LimitTimeBox;
  Ref<TimeTextLinker> m_LimitTimeTextLinker;
  Ref<QXEffectGenerator> m_EffectGenerator;
  OnCostume m_SelectAction, m_StatusAction;
  Row<Datatable::CostumeData> m_CostumeData;
};

// A hero's costumes, opened with the hero's id. The opener shows the one that the player looks at,
// and in the end the one that the hero wears.
class CostumeListPopup : public PopupUI {
  SCENE_CLASS(CostumeListPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetData(int32_t idHero);
  void UpdateUI();
  // There is one action, not a list of listeners: a second call replaces the first.
  void SetOnClickCostumeSlot(Action<int32_t> clickAction) {
    m_OnClickCostumeSlot = std::move(clickAction);
  }
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  int32_t WornCostume() const;
  void OnSelectSlot(int32_t idCostume);
  void OnClickStatus(int32_t idCostume);
  void Equip(Row<Datatable::CostumeData> costume);
  void DoPurhcase(int32_t idCostume);
  void OnPurchased(Row<Datatable::Goods> goods);

  Template<GotchaBoxDetailPopup> m_DetailPopupPrefab;
  Template<CostumeListItem> m_CostumeListItemPreafab;
  Ref<QXScrollRect> m_ScrollRect;
  Action<int32_t> m_OnClickCostumeSlot;
  int32_t m_IdHero = 0, m_IdSelectedCostume = 0;
  OrderedMap<int32_t, Ref<CostumeListItem>> m_CostumeItemDic;
};

}  // namespace Tarn
