/*
 * Runs an offer of up to two goods that stand on a banner picture. Show hands the ID of the offer
 * to SetData, which starts to load the picture; when that is done, MakeButtons takes an item from
 * the pool for each good. A click goes through the checks of the item and then to PurchaseAction
 * of the popup, which buys the good, shows the outcome and closes the offer. Items and their lines
 * come from GameObjectPool, so the two Clear methods have to give them back.
 */
#include "shop/PurchaseCrmPopup.h"

#include "account/AccountHooks.h"
#include "data/DeviceRoutines.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "shop/GoodsPurchase.h"
#include "shop/GotchaBoxDetailPopup.h"
#include "shop/RewardResultListPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/ShownAgain.h"
#include "ui/SystemPopupManager.h"
#include "ui/UICostButtonLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchaseCrmListItem,
           FIELDS(m_TextName, m_TextDesc, m_ContentsParent, m_GrayScaleGroup, m_ContentsItemPrefab),
           ON(m_GrayScaleGroup, self), WITH(m_ContentsParent, ColumnLayout),
           HANDLERS(OnClickBtnPurchase), IN(OnClickBtnPurchase, m_TextPrice, m_CostLinker),
           LABEL(OnClickBtnPurchase, COMMON_BUY), SET(self.rect, "center 600x400"),
           SET(OnClickBtnPurchase.rect, "bottom 80"), PAYS(m_CostLinker),
           // It opens by itself: Enter leaves it.
           LOSES(OnClickBtnPurchase))
SCENE_DATA(PurchaseCrmPopup,
           FIELDS(m_RawImageBanner, m_BtnParent, m_TermsObject, m_GotchaPercentageBtn,
                  CrmItemPrefab),
           WITH(m_BtnParent, RowLayout), BIND(m_TermsObject, OnClickBtnTerms),
           BIND(m_GotchaPercentageBtn, OnClickBtnGotchaPercentage),
           HANDLERS(OnClickBtnNeverSeeAgain, OnClickBtnClose),
           LABEL(OnClickBtnNeverSeeAgain, COMMON_DONT_SEE_TODAY),
           LABEL(m_GotchaPercentageBtn, PURCHASE_GOTCHA_PERCENTAGE),
           LABEL(m_TermsObject, PURCHASE_COOLING_OFF), LABEL(OnClickBtnClose, COMMON_CLOSE))

// ----- a good of the offer -----

void PurchaseCrmListItem::SetData(int32_t idGoods, Action<int32_t> action) {
  m_idGoods = idGoods;
  m_PurchaseAction = std::move(action);
  const auto goods = Datatable::dtGoods[idGoods];
  m_TextName->SetText(goods->Name());
  m_TextDesc->SetText(goods->DescText());
  // An item from the pool may have served another good before, so its old lines go back first.
  Clear();
  ListContents(goods, [this] {
    // Each line is noted in m_Contents, the only place where Clear looks for lines to give back.
    return m_Contents.emplace_back(GameObjectPool::Pop(m_ContentsItemPrefab, m_ContentsParent));
  });
  const bool isBuyable = DatatableExtensions::IsGoodsBuyable(goods);
  // Chooses where the price stands. An InappID of 0 with a CostItemVal of 300 uses the cost
  // button, while an InappID of 5, or a CostItemVal of 0, uses the plain text.
  const bool isForItems = goods->InappID < 1 && goods->CostItemVal != 0;
  m_TextPrice->SetText(isForItems ? "" : GoodsPurchase::PriceText(goods));
  m_CostLinker->object()->SetActive(isForItems);
  if (isForItems)
    m_CostLinker->SetEnableAndEnoughCostType(goods->CostItemID, isBuyable, goods->CostItemVal,
                                             To<BUFF_EVENT>(goods->BuffEventID));
  m_GrayScaleGroup->SetActive(!isBuyable);
}

void PurchaseCrmListItem::Clear() {
  for (auto& line : m_Contents) GameObjectPool::Push(line->object());
  // Forgets the lines once they are back in the pool. Otherwise the next call would push them a
  // second time.
  m_Contents.clear();
}

void PurchaseCrmListItem::OnClickBtnPurchase() {
  // Both checks belong here, before the action: PurchaseAction sends the purchase without asking
  // again.
  if (GoodsPurchase::CheckBuyable(Datatable::dtGoods[m_idGoods]) && IsEnough())
    m_PurchaseAction(m_idGoods);
}
bool PurchaseCrmListItem::IsEnough() const {
  const auto goods = Datatable::dtGoods[m_idGoods];
  // A good with a row in dtInapp is paid in real money, so no balance is looked up and no message
  // about a missing item appears.
  return Datatable::dtInapp[goods->InappID] ||
         GoodsPurchase::IsEnough(goods->CostItemID, goods->CostItemVal);
}

// ----- the offer -----

void PurchaseCrmPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) SetData(values[0].As<int32_t>());
  CompleteShowAnimation();
}
void PurchaseCrmPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}
void PurchaseCrmPopup::Clear() {
  for (auto& item : m_CrmItemList) {
    // The lines hang below the item, so they are given back before it. Otherwise they would go
    // into the pool with it.
    item->Clear();
    GameObjectPool::Push(item->object());
  }
  m_CrmItemList.clear();
  m_TermsObject->SetActive(false);
}

void PurchaseCrmPopup::SetData(int32_t idCrmDetail) {
  // Removes the last offer at once, as the new buttons come only after the picture has loaded.
  Clear();
  const auto row = Datatable::dtCRMPopupDetail[idCrmDetail];
  m_GotchaPercentageBtn->SetActive(row->LootBoxNotice == 1);
  // The buttons stand on the picture; they come without one, too.
  m_RawImageBanner->AsyncLoadTexture(
      ZU::Util::StringFormat(row->GoodsRes, DeviceSaveManager::Inst()->GetLanguage()),
      Bound(this, [this, row, again = ShownAgain(*this)](Ref<Texture>) {
        // When the popup was shown again during the load, this row may belong to an old offer, so
        // its buttons are not made.
        if (!again) MakeButtons(row);
      }));
}

void PurchaseCrmPopup::MakeButtons(Row<Datatable::CRMPopupDetail> row) {
  // Starts from an empty list, so a second call replaces the items and does not double them.
  Clear();
  for (int32_t idGoods : {row->GoodsID0, row->GoodsID1}) {
    // An ID of 0 or less is an empty place: with GoodsID0 at 12 and GoodsID1 at 0 there is one
    // item.
    if (idGoods <= 0) continue;
    auto item = GameObjectPool::Pop(CrmItemPrefab, m_BtnParent);
    item->SetData(idGoods, {this, &PurchaseCrmPopup::PurchaseAction});
    m_CrmItemList.push_back(item);
  }
  m_TermsObject->SetActive(GoodsPurchase::IsOnPurchaseTerms());
}

void PurchaseCrmPopup::PurchaseAction(int32_t idGoods) {
  GameManager::Inst()->Purchase(idGoods, false, -1, Bound(this, [this, idGoods](bool isDelivered) {
                                  if (!isDelivered) return;
                                  const auto goods = Datatable::dtGoods[idGoods];
                                  // Used by both endings. After a delivery by mail it runs when
                                  // the player answers the notice, otherwise once the result popup
                                  // is shown, so the offer stays open until then.
                                  const Action<> hide(this, [this] { HideNoArgument(); });
                                  if (goods->ByMail != 0) {
                                    SystemPopupManager::Inst()
                                        ->ShowOneButtonPopup(Datatable::GetUIText(
                                            UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
                                        ->SetClickButtonAction(hide);
                                    return;
                                  }
                                  SoundManager::PlayEffect(SoundEffect::RefillGold);
                                  GlobalPopupManager::Inst()
                                      ->ShowPopup(TemplateOf<RewardResultListPopup>(),
                                                  {RewardResultPopupType::Purchase, idGoods})
                                      ->SetShowPopupAction(hide);
                                }));
}

void PurchaseCrmPopup::OnClickBtnNeverSeeAgain() {
  const auto device = DeviceSaveManager::Inst();
  // The flag and the midnight time are both set before the save, so that they are stored together.
  device->gameSettingData->isShopCrmOff = true;
  device->gameSettingData->savedMidNightTime = Util::GetMidNightTime();
  device->SaveGameSettingData();
  HideNoArgument();
}
void PurchaseCrmPopup::OnClickBtnGotchaPercentage() { Util::OpenLootBoxURL(); }
void PurchaseCrmPopup::OnClickBtnTerms() { Util::OpenTermsURL(); }

}  // namespace Tarn
