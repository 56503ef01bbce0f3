/*
 * Fills the popup that asks before a purchase, and writes the contents of a good line by line.
 * Show stores the good and the action that buys it, then UpdateData draws everything from the
 * stored row. It can run again at any time, and does so when the account reports a change of buff
 * events while the popup is enabled. The cost and the buff flag it saves are what the buy button
 * checks before it runs the action. ListContents knows nothing of the popup: its caller supplies
 * the lines, so another list can use it too.
 */
#include "shop/GotchaBoxDetailPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/DeviceRoutines.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "data/items/ItemLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "framework/StringFormat.h"
#include "shell/InappManager.h"
#include "shop/GoodsPurchase.h"
#include "ui/UICostButtonLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GotchaBoxDetailListItem, FIELDS(m_MainItemObject, m_GoodNameText),
           HEADING(m_GoodNameText, "·"), SET(self.rect, "topleft 600x40"))
SCENE_DATA(GotchaBoxDetailPopup,
           FIELDS(m_TitleText, m_GoodsImage, m_CostumeGoodsImage, m_TextNotice, m_ScrollRect,
                  m_RewardSlotItemPrefab, m_ExtraSoulCostObj, m_TermsObject, m_GrayScaleGroup),
           IN(m_ExtraSoulCostObj, m_ExtraSoulCostText), ON(m_GrayScaleGroup, self),
           HANDLERS(OnClickBtn_BuyGotchaBox, OnClickBtn_Close),
           IN(OnClickBtn_BuyGotchaBox, m_TextInappPrice, m_Btn_Cost),
           BIND(m_TermsObject, OnClickTermsButton), LABEL(m_TermsObject, PURCHASE_COOLING_OFF),
           LABEL(OnClickBtn_Close, COMMON_CLOSE), LABEL(OnClickBtn_BuyGotchaBox, COMMON_BUY),
           PAYS(m_Btn_Cost))

using namespace DatatableExtensions;
using ZU::Util::StringFormat;

// ----- a line of the contents -----

static const std::string& ColorOf(ColorType type) {
  return GlobalDataStore::Inst()->GetGameColorString(type);
}
static const std::string& NameColor(bool isMainItem) {
  return ColorOf(isMainItem ? ColorType::Attack : ColorType::Normal);
}

void GotchaBoxDetailListItem::SetItem(bool isDailyItem, int32_t idGoodsDesc, bool isFirstBonus) {
  const auto row = Datatable::dtGoodsDesc[idGoodsDesc];
  const bool isMain = row->IsMainItem == 1;
  // The marker also shows for a bonus of the first purchase, but the colour of the name depends on
  // the main item alone.
  m_MainItemObject->SetActive(isMain || row->IsFirstBonus == 1);
  // A row stands for another good or for an item. With a GoodsRefID of 1 or more its ItemID is not
  // looked at.
  if (row->GoodsRefID >= 1)
    SetGoodsItem(row->GoodsRefID, row->ItemVal, isMain, isDailyItem, row->ProvideType);
  else
    SetCount(row->ItemID, row->ItemVal, isMain, isDailyItem, 0, row->ProvideType);
  // Has to come after the name is set above, since SetName replaces the whole text.
  if (isFirstBonus)
    m_GoodNameText->SetText(m_GoodNameText->text() +
                            Datatable::GetUIText(UITextEnum::PURCHASE_FIRST_BONUS));
}

void GotchaBoxDetailListItem::SetGoodsItem(int32_t idGoods, int32_t count, bool isMainItem,
                                           bool isDailyItem, int32_t provideType) {
  SetName(StringFormat("<color=#{0}>{1}</color> x{2}", NameColor(isMainItem),
                       Datatable::dtGoods[idGoods]->Name(), count),
          isDailyItem, provideType);
}
void GotchaBoxDetailListItem::SetCount(int32_t idItem, int32_t count, bool isMainItem,
                                       bool isDailyItem, int32_t /*isPaid*/, int32_t provideType) {
  // The item decides the mark: a count of 1500 reads "+1,500" if it has the plus mark and "x1,500"
  // if not.
  SetName(StringFormat(Datatable::IsPlusMark(idItem) ? "<color=#{0}>{1}</color> +{2:N0}"
                                                     : "<color=#{0}>{1}</color> x{2:N0}",
                       NameColor(isMainItem), Datatable::GetItemName(idItem), count),
          isDailyItem, provideType);
}

void GotchaBoxDetailListItem::SetName(std::string text, bool isDailyItem, int32_t provideType) {
  // Rewrites the local text, which reaches the screen only with SetText at the end, so the remark
  // must be added before that.
  const auto extend = [&](ColorType color, UITextEnum when) {
    text = StringFormat("{0} <color=#{1}>{2}</color>", text, ColorOf(color),
                        Datatable::GetUIText(when));
  };
  // Only a good of the daily type says when its parts are given. A part with another provideType
  // stays without a remark.
  if (isDailyItem && provideType == PURCHASE_PROVIDE_TYPE::DAILY)
    extend(ColorType::Highlight, UITextEnum::PURCHASE_GOODS_DAILY_TYPE);
  else if (isDailyItem && provideType == PURCHASE_PROVIDE_TYPE::INSTANT)
    extend(ColorType::Complete, UITextEnum::PURCHASE_GOODS_INSTANT_TYPE);
  m_GoodNameText->SetText(text);
}

void ListContents(Row<Datatable::Goods> goods,
                  const std::function<Ref<GotchaBoxDetailListItem>()>& makeLine) {
  auto contents = GetGoodsContents(goods);
  // The first half of the key is false for a main item, and false sorts before true; equal halves
  // go by ID. Rows 3, 5 and 7, of which 7 is the main one, come out as 7, 3, 5.
  std::ranges::sort(contents, {},
                    [](auto& row) { return std::pair(row->IsMainItem != 1, row->ID); });
  // When makeLine gives null, this row is left out and the loop goes on with the next.
  for (auto& row : contents)
    if (auto line = makeLine())
      line->SetItem(goods->Type == PURCHASE_TYPE::DAILY, row->ID, row->IsFirstBonus == 1);
}

// ----- the popup -----

void GotchaBoxDetailPopup::Show(const Args& values) {
  Super::Show(values);
  // The order is the one in which GoodsPurchase::Confirm passes them. The good must be stored
  // before UpdateData, which returns without drawing when there is none.
  m_GoodsData = values.at(0).As<Row<Datatable::Goods>>();
  m_OnClickPurchaseAction = values.at(1).As<Action<>>();
  UpdateData();
  CompleteShowAnimation();
}
void GotchaBoxDetailPopup::Hide(const Args& values) {
  m_ScrollRect->Clear();
  CompleteHideAnimation();
}
void GotchaBoxDetailPopup::OnEnabled() {
  AccountDataStore::instance()->updateBuffEventDelegate.Add(this,
                                                            &GotchaBoxDetailPopup::UpdateData);
}
void GotchaBoxDetailPopup::OnDisabled() {
  // Must name the same object and method as the Add in OnEnabled, so that the two cancel out.
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &GotchaBoxDetailPopup::UpdateData);
}

void GotchaBoxDetailPopup::UpdateData() {
  if (!m_GoodsData) return;
  m_ExtraSoulCostObj->SetActive(false);
  m_TextNotice->SetText(m_GoodsData->DescPopupText());
  // There are two image objects, one for costumes and one for the rest. Just one is active, and
  // only that one loads the texture.
  const bool isCostume = m_GoodsData->Type == PURCHASE_TYPE::COSTUME;
  m_GoodsImage->object()->SetActive(!isCostume);
  m_CostumeGoodsImage->object()->SetActive(isCostume);
  (isCostume ? m_CostumeGoodsImage : m_GoodsImage)->AsyncLoadTexture(m_GoodsData->ImageRes);
  // Cost and flag are saved together, so that a click is checked against the price the player sees
  // and not against one read later.
  m_iCostIDItem = m_GoodsData->CostItemID;
  m_iCostVal = CostValue(m_GoodsData);
  m_IsBuffFlag = GoodsPurchase::IsBuffFlag(m_GoodsData);
  m_TitleText->SetText(m_GoodsData->Name());
  const bool isBuyable = IsGoodsBuyable(m_GoodsData);
  m_GrayScaleGroup->SetActive(!isBuyable);
  UpdatePrice(isBuyable);
  // This method runs more than once for the same good. Without the clearing, each run would add
  // the lines again below the old ones.
  m_ScrollRect->Clear();
  ListContents(m_GoodsData, [this] { return m_ScrollRect->GetReuseItem(m_RewardSlotItemPrefab); });
}

// Shows the price in one of three ways: as text for real money, as text for a good that is free,
// or on the cost button. The button is hidden for the first two, and the text is emptied for the
// third, so an old price never stands beside the new one.
void GotchaBoxDetailPopup::UpdatePrice(bool isBuyable) {
  const bool isInapp = m_GoodsData->InappID >= 1;
  m_TermsObject->SetActive(isInapp && GoodsPurchase::IsOnPurchaseTerms());
  m_Btn_Cost->object()->SetActive(!isInapp && m_iCostVal != 0);
  m_TextInappPrice->SetText("");
  if (isInapp)
    m_TextInappPrice->SetText(InappManager::Instance()->GetInappDisplayPrice(m_GoodsData->ID));
  else if (m_iCostVal == 0)
    m_TextInappPrice->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_FREE));
  else
    m_Btn_Cost->SetEnableAndEnoughCostType(m_iCostIDItem, isBuyable, m_iCostVal,
                                           To<BUFF_EVENT>(m_GoodsData->BuffEventID));
}

// Must come after UpdateData, which hides the soul cost and is run by Show.
void GotchaBoxDetailPopup::SetExtraSoulGoods() {
  m_ExtraSoulCostObj->SetActive(true);
  m_ExtraSoulCostText->SetText(Util::ConvertToPriceMark(m_GoodsData->CostSoulVal));
}

void GotchaBoxDetailPopup::OnClickBtn_BuyGotchaBox() {
  // The first check that fails ends the chain, so the player hears of one problem at a time: first
  // a price that has changed, then a good that can't be bought, then a balance that is too low.
  if (GoodsPurchase::CheckPrice(m_GoodsData, m_IsBuffFlag) &&
      GoodsPurchase::CheckBuyable(m_GoodsData) &&
      GoodsPurchase::IsEnough(m_iCostIDItem, m_iCostVal))
    m_OnClickPurchaseAction();
}
void GotchaBoxDetailPopup::OnClickTermsButton() { Util::OpenTermsURL(); }

}  // namespace Tarn
