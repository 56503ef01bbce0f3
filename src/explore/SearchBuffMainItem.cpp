/*
 * Shows the search buff slots of the account and keeps them up to date. SearchBuffMainItem takes
 * one pooled slot for each requested type, gives it two callbacks and files it by type, so that a
 * change in the account's buffs reaches the right slot. A click on an empty slot leads to the item
 * list popup, and a click on a used one opens its detail. That detail closes by timer, by the hide
 * button or when another slot opens its own. The slot does the drawing and timing, while the main
 * item remembers in m_DetailShowItemType which detail is open.
 */
#include "explore/SearchBuffMainItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/world/AreaLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/SearchBuffItemListPopup.h"
#include "framework/GameObjectPool.h"
#include "records/TarnSearchBuff.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(
    SearchBuffTypeItem,
    FIELDS(m_EmptyObject, m_ActiveObject, m_DetailObject, m_EmptyIconSpriteSet, m_IsInitDetail),
    IN(m_EmptyObject, m_EmptyButton, m_EmptyIconImage, m_EmptyEffect),
    IN(m_EmptyButton, m_TypeText),
    IN(m_ActiveObject, m_ItemSlot, m_LevelText, m_CountText, OnDetailButton),
    IN(m_DetailObject, m_NameText, m_EffectText, m_CancelButton), SET(self.rect, "topleft 260x100"),
    BIND(m_EmptyButton, OnClickEmptyButton), BIND(m_CancelButton, OnClickCancelButton),
    LABEL(m_EmptyButton, "+"),
    EXPLAINED_AS(m_EmptyButton, "Uses one that you own. Its effect lasts for some searches."),
    LABEL(OnDetailButton, BASE_NAVIGATION_BUTTON_TYPE_INFO), LABEL(m_CancelButton, COMMON_CANCEL),
    LOCKED(m_EmptyButton, SEARCH_BUFF), HEADING(m_CountText, "Searches left"))
SCENE_DATA(SearchBuffMainItem,
           FIELDS(m_DetailHideButton, m_SearchBuffTypeItemParent, m_SearchBuffTypeItemPrefab),
           WITH(m_SearchBuffTypeItemParent, RowLayout),
           SET(m_SearchBuffTypeItemParent.tag, "Lasting"),
           BIND(m_DetailHideButton, OnClickDetailHideButton),
           LABEL(m_DetailHideButton, COMMON_CLOSE))

// ----- SearchBuffTypeItem -----

Ref<SearchBuffTypeItem> SearchBuffTypeItem::SetType(SEARCH_BUFF_TYPE searchBuffType,
                                                    bool isEditBuff) {
  // Both values must be in place before Init, which draws the slot from them.
  m_SearchBuffType = searchBuffType;
  m_IsEditBuff = isEditBuff;
  Init();
  return this;
}
Ref<SearchBuffTypeItem> SearchBuffTypeItem::SetOnClickEmpty(Action<SEARCH_BUFF_TYPE> onClick) {
  m_OnClickUse = std::move(onClick);
  return this;
}
Ref<SearchBuffTypeItem> SearchBuffTypeItem::SetOnClickDetail(
    Action<bool, SEARCH_BUFF_TYPE> onClick) {
  m_OnClickDetail = std::move(onClick);
  return this;
}

void SearchBuffTypeItem::Init() {
  const int32_t type = ToInt(m_SearchBuffType);
  // Types count from 1 here, so type 1 gives exactly the named first entry; the icon below is
  // found the same way.
  m_TypeText->SetText(
      Datatable::GetUIText(ToInt(UITextEnum::SEARCH_BUFF_TYPE_SB_ELIXIR_TYPE) - 1 + type));
  m_EmptyButton->SetMarker(Constant::Marker_Exploration_Buff + type);
  m_EmptyIconImage->SetSprite(m_EmptyIconSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::Search_Buff_Type_Empty_Icon_1) - 1 + type)));
  const auto store = AccountDataStore::instance();
  // Without an account store the slot is drawn as having no buff.
  UpdateSearchBuff(store ? store->searchBuff.Get(type) : nullptr);
}

void SearchBuffTypeItem::UpdateSearchBuff(const Rec<TarnSearchBuff>& searchBuff) {
  if (!searchBuff && !m_IsEditBuff) return object()->SetActive(false);
  m_EmptyObject->SetActive(!searchBuff);
  m_ActiveObject->SetActive(static_cast<bool>(searchBuff));
  m_DetailObject->SetActive(false);
  m_CancelButton->object()->SetActive(false);
  if (!searchBuff) {
    // The effect invites a click, so it runs only if the feature is unlocked and the player owns
    // something that fits.
    m_EmptyEffect->object()->SetActive(Datatable::IsUnlockContents(UNLOCK_CONTENTS::SEARCH_BUFF) &&
                                       HasUsableItem(m_SearchBuffType));
    return;
  }
  m_RemainBuffCount = searchBuff->count;
  m_CountText->SetText(std::to_string(m_RemainBuffCount));
  m_LevelText->SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL, searchBuff->itemLevel,
                                            Constant::CommonLevel_Small));
  m_ItemSlot->SetItem(searchBuff->idItem, 0);
  m_EmptyEffect->object()->SetActive(false);
}

bool SearchBuffTypeItem::IsEnableItemType(ITEM_TYPE itemType, SEARCH_BUFF_TYPE searchBuffType) {
  // ENDINDEX never matches, even if the buff type itself maps to that value.
  return itemType != ITEM_TYPE::ENDINDEX && itemType == QXExtensions::GetItemType(searchBuffType);
}
// Applies the same conditions as the list in SearchBuffItemListPopup, so true means that the popup
// will have at least one row. An entry with a count of zero does not count as owned.
bool SearchBuffTypeItem::HasUsableItem(SEARCH_BUFF_TYPE searchBuffType) {
  for (const auto& [id, count] : Store().items) {
    if (count <= 0) continue;
    const auto item = Datatable::dtItemBase[id];
    if (item && IsEnableItemType(To<ITEM_TYPE>(item->Type), searchBuffType)) return true;
  }
  return false;
}

// Depending on m_IsInitDetail, the detail either extends the count, so that 3 left of 10 reads "3
// / 10", or shows the name and effect. If the data for the latter can't be found, nothing opens
// and the main item isn't told.
void SearchBuffTypeItem::ShowDetail() {
  if (m_IsInitDetail)
    m_CountText->SetText(ZU::Util::StringFormat("{0} / {1}", m_RemainBuffCount,
                                                Datatable::settingData->SearchBuffLife));
  else if (!ShowNameAndEffect())
    return;
  m_CancelButton->object()->SetActive(m_IsEditBuff);
  m_DetailObject->SetActive(true);
  m_OnClickDetail(true, m_SearchBuffType);
  // A repeated click starts the full wait again; without the stop, the earlier wait would close
  // the detail too soon.
  StopRoutine("WaitHidePopup");
  StartRoutine(WaitHidePopup());
}
// Expects a buff of this type in the store, as is the case while the slot shows its active part.
bool SearchBuffTypeItem::ShowNameAndEffect() {
  const auto item = Store().searchBuff.at(ToInt(m_SearchBuffType))->itemBase();
  const auto buff = item ? Datatable::dtSearchBuff[item->Val0] : nullptr;
  if (!buff) return false;
  m_NameText->SetText(item->Name());
  QXExtensions::SetGameColor(m_NameText, To<ColorType>(item->Tier - 1));
  m_EffectText->SetText(DatatableExtensions::TooltipByLevel(buff, item->Val1));
  return true;
}
Routine SearchBuffTypeItem::WaitHidePopup() {
  const auto tooltips = TooltipManager::Inst();
  // Waits as long as tooltips do, or 3 seconds if there is no tooltip manager.
  co_await WaitRealSeconds(tooltips ? tooltips->HideWaitTime() : 3);
  // The main item only clears its record and the hide button on this call. It does not close the
  // slot, so that is done next.
  m_OnClickDetail(false, m_SearchBuffType);
  OnHideDetailUIInit();
}
// Puts the plain number back, since ShowDetail may have written the count with its total. It also
// runs whenever the slot is disabled, so it has to work with no detail open.
void SearchBuffTypeItem::OnHideDetailUIInit() {
  m_CountText->SetText(std::to_string(m_RemainBuffCount));
  m_DetailObject->SetActive(false);
  m_CancelButton->object()->SetActive(false);
}
void SearchBuffTypeItem::OnClickHideDetail() {
  // A wait left running would later report the detail as closed and take the hide button away from
  // another slot's detail opened in the meantime.
  StopRoutine("WaitHidePopup");
  OnHideDetailUIInit();
}

// The action copies the type and does not hold the slot, which may have gone back to the pool
// before the player answers. Nothing is redrawn here; the slot changes when the store reports the
// buff's update.
void SearchBuffTypeItem::CancelSearchBuff() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::SEARCH_BUFF_CLEAR_CONFIRM_DESC)
      ->SetClickOKButtonAction(
          Free([type = ToInt(m_SearchBuffType)] { TarnHandler::doSearchBuffCancel(type); }));
}

// ----- SearchBuffMainItem -----

void SearchBuffMainItem::OnCreated() {
  m_DetailHideButton->object()->SetActive(false);
  Store().searchBuff.updateDelegate.Add(this, &SearchBuffMainItem::UpdateSearchBuff);
}
void SearchBuffMainItem::OnDestroyed() {
  // The store may already be gone when the screen is destroyed, and then there is nothing to
  // unsubscribe from.
  if (auto store = AccountDataStore::instance())
    store->searchBuff.updateDelegate.Remove(this, &SearchBuffMainItem::UpdateSearchBuff);
}

Ref<SearchBuffMainItem> SearchBuffMainItem::ShowSearchBuff(
    const std::vector<SEARCH_BUFF_TYPE>& types, bool isEditBuff) {
  object()->SetActive(true);
  // A detail that was open when the screen went has closed without a word.
  OnClickDetailButton(false, m_DetailShowItemType);
  // The map is emptied before the old slots go to the pool, so no account update can reach a
  // pooled slot. Returning them first also lets the loop below take them again.
  for (auto& [type, item] : std::exchange(m_SearchBuffTypeItemDic, {}))
    if (item) GameObjectPool::Push(item->object());
  for (const auto type : types) {
    auto item = GameObjectPool::Pop(m_SearchBuffTypeItemPrefab, m_SearchBuffTypeItemParent);
    // A pooled slot may still hold the type and callbacks of its last use, so all are set anew.
    // The types passed in should be distinct, as the map keeps one slot for each.
    item->SetType(type, isEditBuff)
        ->SetOnClickEmpty({this, &SearchBuffMainItem::OnClickBuffButton})
        ->SetOnClickDetail({this, &SearchBuffMainItem::OnClickDetailButton});
    m_SearchBuffTypeItemDic[type] = item;
  }
  return this;
}
void SearchBuffMainItem::UpdateSearchBuff(int32_t searchBuffType, Rec<TarnSearchBuff> searchBuff) {
  // Updates for types that aren't on this screen are ignored.
  const auto found = m_SearchBuffTypeItemDic.find(To<SEARCH_BUFF_TYPE>(searchBuffType));
  if (found != m_SearchBuffTypeItemDic.end()) found->second->UpdateSearchBuff(searchBuff);
}

void SearchBuffMainItem::OnClickBuffButton(SEARCH_BUFF_TYPE type) {
  if (SearchBuffTypeItem::HasUsableItem(type))
    GlobalPopupManager::Inst()->ShowPopup(TemplateOf<SearchBuffItemListPopup>(), {type});
  else
    Say(UITextEnum::COMMON_NOT_HAVE_USE_ITEM);
}

void SearchBuffMainItem::HideDetail(SEARCH_BUFF_TYPE type) {
  const auto found = m_SearchBuffTypeItemDic.find(type);
  if (found != m_SearchBuffTypeItemDic.end()) found->second->OnClickHideDetail();
}
// Called by a slot when its detail opens or its wait ends. If type 1 is open and type 2 reports
// opening, type 1 is closed and its wait stopped, the hide button stays on and type 2 is
// remembered. Reopening the same type skips the closing, and with none open HideDetail finds no
// slot for ENDINDEX.
void SearchBuffMainItem::OnClickDetailButton(bool isActive, SEARCH_BUFF_TYPE type) {
  if (isActive && m_DetailShowItemType != type) HideDetail(m_DetailShowItemType);
  m_DetailHideButton->object()->SetActive(isActive);
  m_DetailShowItemType = isActive ? type : SEARCH_BUFF_TYPE::ENDINDEX;
}
// HideDetail makes the slot close without calling back, so the record and the button have to be
// reset here.
void SearchBuffMainItem::OnClickDetailHideButton() {
  HideDetail(m_DetailShowItemType);
  m_DetailShowItemType = SEARCH_BUFF_TYPE::ENDINDEX;
  m_DetailHideButton->object()->SetActive(false);
}

}  // namespace Tarn
