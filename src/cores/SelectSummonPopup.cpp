/*
 * Lets the player pick one hero, core or item from a ticket and claims it from the server.
 * ShowPopup reads the ticket's type and list key, ShowSelect loads the ids, and MakeScrollView
 * turns those that pass the role tab into rows. A click on a row stores it in m_SelectItem, which
 * OnClickGetButton turns into a request together with the mail id. When that succeeds, ShowReward
 * closes the popup and opens the result.
 */
#include "cores/SelectSummonPopup.h"

#include <algorithm>

#include "account/AccountHooks.h"
#include "cores/SelectSummonListItem.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/items/CoreTables.h"
#include "data/items/ItemLookup.h"
#include "data/types/PurchaseTypes.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "shop/RewardResultPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/Offer.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(SelectSummonPopup,
           FIELDS(m_TitleText, m_CautionText, m_TabButtonGroup, m_ScrollRect, m_EmptyListObject,
                  m_ListItemPrefab, m_ReceiveButtonGrayScaleGroup),
           HANDLERS(OnClickGetButton, OnClickCloseButton),
           ON(m_ReceiveButtonGrayScaleGroup, OnClickGetButton),
           LABEL(OnClickGetButton, PURCHASE_RECEIVE_REWARD), ROLE_TABS(m_TabButtonGroup),
           LABEL(OnClickCloseButton, COMMON_CLOSE), LABEL(m_EmptyListObject, PVP_NO_DATA),
           PAYS(OnClickGetButton))

void SelectSummonPopup::Show(const Args& values) {
  Super::Show(values);
  // Drops the callback of the last use, so SetOnSummon has to be called after Show, not before.
  m_OnSummon = {};
  if (values.size() > 1) ShowPopup(values[0].As<int32_t>(), values[1].As<std::string>());
  CompleteShowAnimation();
}
void SelectSummonPopup::Hide(const Args& values) {
  ClearSelectItem();
  CompleteHideAnimation();
}
Ref<SelectSummonPopup> SelectSummonPopup::SetOnSummon(Action<> onSummon) {
  m_OnSummon = std::move(onSummon);
  return this;
}

// ----- the choices -----

UITextEnum SelectSummonPopup::Title() const {
  // Also the message that OnClickGetButton shows when nothing has been chosen.
  switch (m_ItemType) {
    case ITEM_TYPE::HERO_SELECT:
      return UITextEnum::POPUP_SELECT_SUMMON_HERO;
    case ITEM_TYPE::CORE_SELECT:
      return UITextEnum::POPUP_SELECT_SUMMON_CORE;
    default:
      return UITextEnum::POPUP_SELECT_SUMMON_ITEM;
  }
}

void SelectSummonPopup::ShowPopup(int32_t idItem, const std::string& idPost) {
  m_ScrollRect->Clear();
  // All state of the previous ticket goes before the lookup, so an unknown item id ends with no
  // rows, no choice and no ids.
  ClearSelectItem();
  m_IDPost = idPost;
  m_FilterRole = 0;
  m_TempIDs.clear();
  m_ItemType = {};
  const auto item = Datatable::dtItemBase[idItem];
  if (!item) return LogWarning("not contain key : " + std::to_string(idItem));
  // If selecting the tab calls OnClickTabButton, the list is built from the emptied m_TempIDs. The
  // real ids follow in ShowSelect, once the type is known.
  m_TabButtonGroup->Init({this, &SelectSummonPopup::OnClickTabButton})->SelectTab(0);
  m_ItemType = To<ITEM_TYPE>(item->Type);
  // Items are not filtered by role, so they get no tabs.
  m_TabButtonGroup->object()->SetActive(m_ItemType != ITEM_TYPE::ITEM_SELECT);
  // Only AddRow writes a caution, so without this the text of an earlier ticket would stay.
  m_CautionText->SetText("");
  ShowSelect(item->Val0);
}

void SelectSummonPopup::ShowSelect(int32_t idSelect) {
  // Generic, so that one body serves the three dictionaries. A key that is not found logs a
  // warning and leaves an empty list, which makes MakeScrollView show the empty notice.
  const auto fill = [&](const auto& lists) {
    m_TitleText->SetText(Datatable::GetUIText(Title()));
    const auto found = lists.find(idSelect);
    if (found == lists.end()) LogWarning("not contain key : " + std::to_string(idSelect));
    m_TempIDs = found == lists.end() ? std::vector<int32_t>() : found->second;
    MakeScrollView();
  };
  switch (m_ItemType) {
    case ITEM_TYPE::HERO_SELECT:
      return fill(*Datatable::dtSelectSummonHeroDic);
    case ITEM_TYPE::CORE_SELECT:
      return fill(*Datatable::dtSelectSummonCoreDic);
    case ITEM_TYPE::ITEM_SELECT:
      return fill(*Datatable::dtSelectSummonItemDic);
    default:
      LogWarning("invalid type : " + std::to_string(ToInt(m_ItemType)));
  }
}

int32_t SelectSummonPopup::RoleOf(int32_t id) const {
  // Goes from the selection row to the hero or core, then to its character and role. A gap on the
  // way gives 0, which matches no role tab, so such an id appears under the first tab alone. Ids
  // of items must not come here, because they would be read as core rows.
  if (m_ItemType == ITEM_TYPE::HERO_SELECT) {
    const auto row = Datatable::dtHeroSelect[id];
    const auto hero = row ? Datatable::dtHeroData[row->HeroID] : nullptr;
    return hero ? Datatable::GetCharRole(hero->CharID) : 0;
  }
  const auto row = Datatable::dtCoreSelect[id];
  const auto core = row ? Datatable::dtCore[row->CoreID] : nullptr;
  return core ? Datatable::GetCharRole(core->CharID) : 0;
}

void SelectSummonPopup::MakeScrollView() {
  // The mark is taken off while the chosen row is still in the list; a filter change therefore
  // also drops the choice.
  ClearSelectItem();
  m_ScrollRect->Clear();
  const bool isItem = m_ItemType == ITEM_TYPE::ITEM_SELECT;
  // Tab 0 keeps everything, and tab 2 keeps the ids whose role number is 2. The order of the tabs
  // therefore has to follow the role numbers.
  for (int32_t id : m_TempIDs)
    if (isItem || m_FilterRole == 0 || RoleOf(id) == m_FilterRole) AddRow(id);
  m_EmptyListObject->SetActive(m_ScrollRect->count() < 1);
}

void SelectSummonPopup::AddRow(int32_t id) {
  // Stays null for heroes and cores, which also keeps them out of the caution check at the end.
  const auto item = m_ItemType == ITEM_TYPE::ITEM_SELECT ? Datatable::dtItemSelect[id] : nullptr;
  if (m_ItemType == ITEM_TYPE::ITEM_SELECT && !item) return;
  auto row = m_ScrollRect->GetReuseItem(m_ListItemPrefab);
  if (!row) return;
  row->SetOnClickItem({this, &SelectSummonPopup::OnClickItem});
  if (m_ItemType == ITEM_TYPE::HERO_SELECT)
    row->SetSelectHero(Datatable::dtHeroSelect[id]);
  else if (m_ItemType == ITEM_TYPE::CORE_SELECT)
    row->SetSelectCore(Datatable::dtCoreSelect[id]);
  else
    row->SetSelectItem(item);
  // Rows are reused and may still carry a mark. This comes after the row is filled, because
  // SetSelect depends on the kind set there.
  row->SetSelect(false);
  // One such item in the list is enough to bring up the caution.
  if (item && Datatable::GetItemType(item->ItemID) == ITEM_TYPE::CORE_SUMMON)
    m_CautionText->SetText(Datatable::GetUIText(UITextEnum::POPUP_SELECT_SUMMON_ITEM_CAUTION));
}

void SelectSummonPopup::OnClickTabButton(int32_t index) {
  m_FilterRole = index;
  if (m_ItemType != ITEM_TYPE::ITEM_SELECT) MakeScrollView();
}

// ----- choosing -----

void SelectSummonPopup::OnClickItem(Ref<SelectSummonListItem> item) {
  // Unmarking the old row before marking the new one also works when the same row is clicked
  // twice: it ends up marked.
  if (m_SelectItem) m_SelectItem->SetSelect(false);
  m_SelectItem = item;
  item->SetSelect(true);
  SetOffer(*m_ReceiveButtonGrayScaleGroup,
           ZU::Util::StringFormat(Translate("Take {0}"), item->name()));
  m_ReceiveButtonGrayScaleGroup->SetActive(false);
}
void SelectSummonPopup::ClearSelectItem() {
  if (m_SelectItem) m_SelectItem->SetSelect(false);
  m_SelectItem = nullptr;
  SetOffer(*m_ReceiveButtonGrayScaleGroup, "");
  // The gray look is on exactly while nothing is chosen; OnClickItem takes it off.
  m_ReceiveButtonGrayScaleGroup->SetActive(true);
}

void SelectSummonPopup::OnClickGetButton() {
  if (!m_SelectItem) return AccountHooks::ShowMessage(Datatable::GetUIText(Title()));
  // For heroes and cores this is a selection row key, which is turned into a HeroID or CoreID
  // below. For items it is the item id already.
  const int32_t id = m_SelectItem->idSelectItem;
  const std::vector<std::string> posts{m_IDPost};
  const auto request =
      m_ItemType == ITEM_TYPE::HERO_SELECT
          ? TarnHandler::doReceiveSelectHero(Datatable::dtHeroSelect[id]->HeroID, posts)
      : m_ItemType == ITEM_TYPE::CORE_SELECT
          ? TarnHandler::doReceiveSelectCore(Datatable::dtCoreSelect[id]->CoreID, posts)
          : TarnHandler::doReceiveSelectItem(id, posts);
  request->SetSuccessAction({this, &SelectSummonPopup::ShowReward});
}

void SelectSummonPopup::ShowReward() {
  // The callback survives hiding, since Show is what clears it, so it can run between the closing
  // and the result popup.
  HideNoArgument();
  m_OnSummon();
  GlobalPopupManager::Inst()->ShowPopup(TemplateOf<RewardResultPopup>(),
                                        {RewardResultPopupType::SelectSummon, 0});
}

}  // namespace Tarn
