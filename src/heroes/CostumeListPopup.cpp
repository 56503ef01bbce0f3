/*
 * Lists a hero's costumes and lets the player select, put on or buy one. The popup makes an item
 * for each listed costume and gives it two callbacks: the slot selects, the status button acts on
 * the costume's status. Selecting doesn't equip: it is told to the owner through
 * m_OnClickCostumeSlot, and Hide tells it the worn costume again. Each selection builds the list
 * anew, so an item has to be looked up in m_CostumeItemDic after it, not before.
 */
#include "heroes/CostumeListPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/character/CostumeLookup.h"
#include "data/items/GoodsRules.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/GameManager.h"
#include "shell/InappManager.h"
#include "shop/GoodsPurchase.h"
#include "shop/GotchaBoxDetailPopup.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CostumeListItem, HANDLERS(OnClickBtnSlot),
           IN(OnClickBtnSlot, m_FaceIamge, m_NameText, m_DescText, m_LimitTimeBox, m_SelectObject),
           IN(m_LimitTimeBox, m_LimitTimeTextLinker),
           FIELDS(m_StatusGrayScaleGroup, m_CostLinkerButton, m_EffectGenerator),
           HANDLERS(OnClickBtnStatus), IN(OnClickBtnStatus, m_StatusText),
           ON(m_StatusGrayScaleGroup, OnClickBtnStatus), BIND(m_CostLinkerButton, OnClickBtnStatus),
           OFF(m_SelectObject, m_LimitTimeBox),
           SET(m_EffectGenerator.m_EffectPrefab, {"HeroEffect"}), SET(self.rect, "topleft 600x160"))
SCENE_DATA(CostumeListPopup, FIELDS(m_DetailPopupPrefab, m_CostumeListItemPreafab, m_ScrollRect),
           HANDLERS(OnClickBtnClose), SET(m_IsUseDefaultBackground, false),
           LABEL(self, HERO_COSTUME_SELECT), LABEL(OnClickBtnClose, COMMON_CLOSE))

using Datatable::GetUIText;

// ----- CostumeListItem -----

Ref<CostumeListItem> CostumeListItem::SetData(int32_t /*idHero*/, int32_t idCostume) {
  const auto row = Datatable::dtCostumeData[idCostume];
  // An id without a row leaves the item as it was; returning it still lets the caller chain its
  // callbacks.
  if (!row) return this;
  // Has to be stored before UpdateUI, which takes the status and the price from it.
  m_CostumeData = row;
  m_FaceIamge->AsyncLoadTexture(row->CostumeImage);
  m_NameText->SetText(row->CostumeName());
  m_DescText->SetText(row->CostumeDesc());
  UpdateUI();
  return this;
}
Ref<CostumeListItem> CostumeListItem::SetOnSelectSlot(OnCostume action) {
  m_SelectAction = std::move(action);
  return this;
}
Ref<CostumeListItem> CostumeListItem::SetOnStatusAction(OnCostume action) {
  m_StatusAction = std::move(action);
  return this;
}

void CostumeListItem::SetStatus(const std::string& text, bool isGray) {
  m_StatusText->SetText(text);
  m_StatusGrayScaleGroup->SetActive(isGray);
}

void CostumeListItem::UpdateUI() {
  // The item may have shown another costume or status before, so its changing parts go back to a
  // plain start first. The cases then add only what differs.
  m_CostLinkerButton->object()->SetActive(false);
  m_StatusGrayScaleGroup->object()->SetActive(true);
  m_LimitTimeBox->SetActive(false);
  m_EffectGenerator->Stop();
  switch (DatatableExtensions::GetCostumeStatus(m_CostumeData)) {
    case CostumeStatus::Buyable:
      return ShowPrice();
    case CostumeStatus::Equiped:
      return SetStatus(GetUIText(UITextEnum::HERO_COSTUME_EQUIPED), true);
    case CostumeStatus::UnEquiped:
      return SetStatus(GetUIText(UITextEnum::HERO_COSTUME_DO_EQUIP), false);
    case CostumeStatus::SaleExpired:
      return SetStatus(GetUIText(UITextEnum::PURCHASE_SALE_EXPIRED), true);
    case CostumeStatus::Unreceived:
      return SetStatus(GetUIText(UITextEnum::HERO_COSTUME_NOT_ACQUIRE), true);
    // The same words as for a costume that can be put on, but grey: without the hero, a click
    // gives only a message.
    case CostumeStatus::EmptyHeroUnEquiped:
      return SetStatus(GetUIText(UITextEnum::HERO_COSTUME_DO_EQUIP), true);
    case CostumeStatus::InvalidMarketInfo:
      return SetStatus(GetUIText(UITextEnum::PURCHASE_INVALID_MARKET_INFO), true);
  }
}

void CostumeListItem::ShowPrice() {
  const auto goods = Datatable::dtGoods[m_CostumeData->GoodsID];
  if (DatatableExtensions::GetTimeLimitType(goods) == TimeLimitSaleType::TimeLimitOnSale) {
    m_LimitTimeBox->SetActive(true);
    m_LimitTimeTextLinker->SetTextFormat(GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
    // When the time runs out, the item asks for its status again and redraws itself, without the
    // popup building the list anew.
    m_LimitTimeTextLinker->timeEndAction = {this, &CostumeListItem::UpdateUI};
    m_LimitTimeTextLinker->SetServerEndTime(DatatableExtensions::GetSaleEndDate(goods));
  }
  // The price has three forms, tried in this order: the store's display price for an in-app
  // product, the "free" text for a price of 0, and otherwise the cost button. The first two use
  // the status box; the last hides it and shows the button in its place.
  if (Datatable::dtInapp[goods->InappID])
    return SetStatus(InappManager::Instance()->GetInappDisplayPrice(goods->ID), false);
  const int32_t price = DatatableExtensions::CostValue(goods);
  if (price == 0) return SetStatus(GetUIText(UITextEnum::PURCHASE_FREE), false);
  m_StatusGrayScaleGroup->object()->SetActive(false);
  m_CostLinkerButton->object()->SetActive(true);
  m_CostLinkerButton->SetEnableAndEnoughCostType(goods->CostItemID,
                                                 DatatableExtensions::IsGoodsBuyable(goods), price,
                                                 To<BUFF_EVENT>(goods->BuffEventID));
}

// ----- CostumeListPopup -----

void CostumeListPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
  // The first argument is the hero's id. Without it the popup keeps the hero and the list it had.
  if (!values.empty() && !values[0].isNull()) SetData(values[0].As<int32_t>());
}
void CostumeListPopup::Hide(const Args& values) {
  // Takes back a mere selection: the owner hears of the worn costume, even if another was selected
  // last.
  m_OnClickCostumeSlot(WornCostume());
  CompleteHideAnimation();
}

int32_t CostumeListPopup::WornCostume() const {
  const auto hero = Store().heroes.Get(m_IdHero);
  // A hero that the player doesn't have has no record to ask, so the default costume stands for
  // the worn one.
  return hero ? hero->GetEquipCostumeID() : Datatable::GetDefaultCostumeID(m_IdHero);
}

void CostumeListPopup::SetData(int32_t idHero) {
  // Without costume data nothing is changed, so the former hero and the list stay.
  if (!Datatable::IsExistHeroCostumeData(idHero)) return;
  m_IdHero = idHero;
  m_IdSelectedCostume = WornCostume();
  UpdateUI();
}

// Those that the player has, that come from elsewhere than the shop, and that are on sale.
static bool IsListed(const Datatable::CostumeData& costume) {
  // Comes before the shop's rules, so a costume the player has stays listed even when its goods
  // are no longer visible.
  if (Store().GetItemCount(costume.ItemID) > 0) return true;
  const auto goods = Datatable::dtGoods[costume.GoodsID];
  // Only the start of the sale is tested. A sale that has ended doesn't take the costume off the
  // list, which leaves room for its item to show the expired status.
  return !goods || (goods->IsVisible != 0 &&
                    TarnHandler::serverTime() >= DatatableExtensions::GetSaleStartDate(goods));
}

void CostumeListPopup::UpdateUI() {
  m_ScrollRect->Clear();
  // Emptied together with the list, as an old entry could lead to an item that now shows another
  // costume. Both are done before the return below, so a hero without costumes leaves nothing
  // behind.
  m_CostumeItemDic.clear();
  const auto& costumes = *Datatable::dtHeroCostumeDatas;
  const auto found = costumes.find(m_IdHero);
  if (found == costumes.end()) return;
  for (const auto& costume : found->second) {
    if (!IsListed(*costume)) continue;
    const int32_t id = costume->CostumeID;
    const auto item = m_ScrollRect->GetReuseItem(m_CostumeListItemPreafab);
    item->SetData(m_IdHero, id)
        ->SetOnSelectSlot({this, &CostumeListPopup::OnSelectSlot})
        ->SetOnStatusAction({this, &CostumeListPopup::OnClickStatus})
        ->SetSelected(id == m_IdSelectedCostume);
    m_CostumeItemDic[id] = item;
  }
}

void CostumeListPopup::OnSelectSlot(int32_t idCostume) {
  m_IdSelectedCostume = idCostume;
  // The selection mark is set only while the items are made, so moving it takes a new list.
  UpdateUI();
  m_OnClickCostumeSlot(idCostume);
}

void CostumeListPopup::OnClickStatus(int32_t idCostume) {
  const auto say = [](UITextEnum text) { AccountHooks::ShowMessage(GetUIText(text)); };
  const auto costume = Datatable::dtCostumeData[idCostume];
  // The status is asked for again instead of taken from what the item shows, as a sale may have
  // ended since it was drawn.
  switch (DatatableExtensions::GetCostumeStatus(costume)) {
    case CostumeStatus::Buyable:
      return DoPurhcase(idCostume);
    case CostumeStatus::Equiped:
      return say(UITextEnum::HERO_EQUIP_ALREADY_EQUIP);
    case CostumeStatus::UnEquiped:
      return Equip(costume);
    case CostumeStatus::SaleExpired:
    case CostumeStatus::Unreceived:
      return say(UITextEnum::COMMON_CANNOT_USE);
    case CostumeStatus::EmptyHeroUnEquiped:
      return say(UITextEnum::LABORATORY_NO_HERO_LIST);
    case CostumeStatus::InvalidMarketInfo:
      SystemPopupManager::Inst()->ShowTitleOneButtonPopup(
          UITextEnum::PURCHASE_INVALID_MARKET_INFO,
          UITextEnum::PURCHASE_ERROR_MARKET_DISCONNECTED_AOS);
  }
}

void CostumeListPopup::Equip(Row<Datatable::CostumeData> costume) {
  const int32_t id = costume->CostumeID;
  // The default costume is sent as 0 and another by its own id. The real id is kept for the
  // callback, which needs it to find the item.
  TarnHandler::doEquipCostume(costume->HeroID, costume->IsDefault == 1 ? 0 : id)
      ->SetSuccessAction(Bound(this, [this, id] {
        // Builds the list anew, so the item is looked up only afterwards; one taken earlier might
        // no longer show this costume. The lookup may fail, as the list leaves some costumes out.
        OnSelectSlot(id);
        if (const auto item = m_CostumeItemDic.find(id); item != m_CostumeItemDic.end())
          item->second->PlayEquipEffect();
      }));
}

// ----- buying -----

void CostumeListPopup::DoPurhcase(int32_t idCostume) {
  const auto goods = Datatable::dtGoods[Datatable::dtCostumeData[idCostume]->GoodsID];
  // Also sets m_IdSelectedCostume, which OnPurchased reads to know which costume was bought, since
  // it is given only the goods.
  OnSelectSlot(idCostume);
  // Nothing is bought yet: the action goes to the detail popup along with the goods. When it runs
  // and the purchase reports false, nothing more happens here.
  const Action<> buy = Bound(this, [this, goods] {
    GameManager::Inst()->Purchase(goods->ID, GoodsPurchase::IsBuffFlag(goods), -1,
                                  Bound(this, [this, goods](bool isBought) {
                                    if (isBought) OnPurchased(goods);
                                  }));
  });
  GlobalOverlayPopupManager::Inst()->ShowPopup(m_DetailPopupPrefab, {goods, buy});
}

void CostumeListPopup::OnPurchased(Row<Datatable::Goods> goods) {
  const UITextEnum text = goods->ByMail != 0 ? UITextEnum::PURCHASE_SEND_POSTBOX
                                             : UITextEnum::HERO_COSTUME_PURCHASE_MESSAGE;
  // The rest waits for the button of this message: only then is the detail popup closed and the
  // list drawn with the new status.
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(GetUIText(text, goods->Name()))
      ->SetClickButtonAction(Bound(this, [this] {
        GlobalOverlayPopupManager::Inst()->HidePopup(m_DetailPopupPrefab);
        UpdateUI();  // it isn't for sale any more, even if it can't be put on now
        // One that comes by mail isn't there yet: that would offer it again.
        const auto costume = Datatable::dtCostumeData[m_IdSelectedCostume];
        // Goes through the status click instead of straight to Equip, so the status is checked
        // once more, and only a costume that is there but not worn is put on.
        if (Store().IsExistHero(costume->HeroID) && Store().GetItemCount(costume->ItemID) > 0)
          OnClickStatus(m_IdSelectedCostume);
      }));
}

}  // namespace Tarn
