#pragma once
#include <map>
#include <vector>

#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "records/Rows.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnSearchBuff;

// One slot of the search buffs: empty, or with the elixir or scroll in use. Where buffs can't be
// changed, an empty slot is hidden.
class SearchBuffTypeItem : public Component {
  SCENE_CLASS(SearchBuffTypeItem, Component)
 public:
  Ref<SearchBuffTypeItem> SetType(SEARCH_BUFF_TYPE searchBuffType, bool isEditBuff);
  Ref<SearchBuffTypeItem> SetOnClickEmpty(Action<SEARCH_BUFF_TYPE> onClick);
  Ref<SearchBuffTypeItem> SetOnClickDetail(Action<bool /*isShown*/, SEARCH_BUFF_TYPE> onClick);
  void UpdateSearchBuff(const Rec<TarnSearchBuff>& searchBuff);

  void OnClickEmptyButton() { m_OnClickUse(m_SearchBuffType); }
  void OnDetailButton() { ShowDetail(); }
  void OnClickCancelButton() { CancelSearchBuff(); }
  void OnClickHideDetail();

  static bool IsEnableItemType(ITEM_TYPE itemType, SEARCH_BUFF_TYPE searchBuffType);
  // Whether the player has something to use for the slot.
  static bool HasUsableItem(SEARCH_BUFF_TYPE searchBuffType);

  void OnDisabled() override { OnHideDetailUIInit(); }

 private:
  void Init();
  void ShowDetail();
  bool ShowNameAndEffect();
  void OnHideDetailUIInit();
  Routine WaitHidePopup();
  void CancelSearchBuff();

  Ref<SceneObject> m_EmptyObject;
  Ref<QXButton> m_EmptyButton;
  Ref<QXImage> m_EmptyIconImage;
  Ref<QXText> m_TypeText;
  Ref<QXEffectGenerator> m_EmptyEffect;
  Ref<SceneObject> m_ActiveObject;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_LevelText, m_CountText;
  Ref<SceneObject> m_DetailObject;
  Ref<QXText> m_NameText, m_EffectText;
  Ref<QXButton> m_CancelButton;
  Shared<SpriteSet> m_EmptyIconSpriteSet;
  bool m_IsInitDetail = false;  // the detail counts searches in place of the name and effect

  SEARCH_BUFF_TYPE m_SearchBuffType = SEARCH_BUFF_TYPE::ENDINDEX;
  bool m_IsEditBuff = false;
  int32_t m_RemainBuffCount = 0;
  Action<SEARCH_BUFF_TYPE> m_OnClickUse;
  Action<bool, SEARCH_BUFF_TYPE> m_OnClickDetail;
};

// The slots side by side. They follow the account; one of them at a time shows its detail.
class SearchBuffMainItem : public Component {
  SCENE_CLASS(SearchBuffMainItem, Component)
 public:
  // isEditBuff: the player can use and cancel buffs here.
  Ref<SearchBuffMainItem> ShowSearchBuff(const std::vector<SEARCH_BUFF_TYPE>& types,
                                         bool isEditBuff);
  void UpdateSearchBuff(int32_t searchBuffType, Rec<TarnSearchBuff> searchBuff);
  void OnClickDetailHideButton();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnClickBuffButton(SEARCH_BUFF_TYPE type);
  void OnClickDetailButton(bool isActive, SEARCH_BUFF_TYPE type);
  void HideDetail(SEARCH_BUFF_TYPE type);

  Ref<QXButton> m_DetailHideButton;
  Ref<SceneObject> m_SearchBuffTypeItemParent;
  Template<SearchBuffTypeItem> m_SearchBuffTypeItemPrefab;
  std::map<SEARCH_BUFF_TYPE, Ref<SearchBuffTypeItem>> m_SearchBuffTypeItemDic;
  SEARCH_BUFF_TYPE m_DetailShowItemType = SEARCH_BUFF_TYPE::ENDINDEX;  // none
};

}  // namespace Tarn
