/*
 * Lets the player choose how many of one item to sell for gold. InitUI loads the item and starts
 * with the whole stack. The buttons and the slider then change m_SellCount, and UpdateSellPrice
 * and UpdateSlideBar bring the texts and the handle in line with it. A successful sale plays the
 * gold reward and closes the popup.
 */
#include "cores/SellItemPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardBoxManager.h"
#include "ui/Offer.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(SellItemPopup,
           FIELDS(m_ItemImage, m_ItemFrame, m_TextItemName, m_TextItemCount, m_TextSellCount,
                  m_Slider, m_GoldTransform, m_ImageSellBtn, m_IconFrameSpriteSet),
           ON(m_GoldTransform, m_CostLinkerSellPrice), BIND(m_Slider, OnSlideChanged),
           IN(m_ImageSellBtn, m_CostLinkerSellPrice), BIND(m_ImageSellBtn, OnClickBtnSellitem),
           HANDLERS(OnClickBtnSubtrackXCount, OnClickBtnSubtrackCount, OnClickBtnAddCount,
                    OnClickBtnAddXCount, OnClickBtnMax, OnClickBtnHide),
           LABEL(OnClickBtnMax, COMMON_MAX), LABEL(OnClickBtnHide, COMMON_CLOSE),
           LABEL(OnClickBtnAddCount, "+"), LABEL(OnClickBtnAddXCount, "++"),
           LABEL(OnClickBtnSubtrackCount, "-"), LABEL(OnClickBtnSubtrackXCount, "--"),
           LABEL(m_ImageSellBtn, COMMON_SALE), HEADING(m_TextSellCount, COMMON_SALE_COUNT),
           PAYS(m_ImageSellBtn))

void SellItemPopup::Show(const Args& values) {
  Super::Show(values);
  m_ItemBase = nullptr;
  if (!values.empty() && !values[0].isNull()) InitUI(values[0].As<int32_t>());
  CompleteShowAnimation();
}
int32_t SellItemPopup::Owned() const { return Store().GetItemCount(m_ItemBase->ID); }

void SellItemPopup::InitUI(int32_t idItem) {
  // UpdateSlideBar disables the slider when nothing is owned, so a popup that is shown again has
  // to enable it first.
  m_Slider->SetEnable(true);
  m_ItemBase = Datatable::dtItemBase[idItem];
  m_SellCount = Owned();
  m_ItemImage->AsyncLoadTexture(m_ItemBase->Icon);
  m_ItemFrame->object()->SetActive(true);
  // The tier is an offset from the first frame: tier 2 takes the second sprite after IconFrame_0.
  // The frames have to stay consecutive in SpriteType.
  m_ItemFrame->SetSprite(m_IconFrameSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::IconFrame_0) + m_ItemBase->Tier)));
  UpdateUI();
}

void SellItemPopup::UpdateUI() {
  m_PossessCount = Owned();
  // If the stock has shrunk since the count was chosen, the count follows it down: 8 chosen with 5
  // left becomes 5. A larger stock leaves the choice alone.
  m_SellCount = std::min(m_SellCount, m_PossessCount);
  m_TextItemName->SetText(m_ItemBase->Name());
  m_TextItemCount->SetText(Datatable::GetUIText(UITextEnum::ITEM_POSSESS, m_PossessCount));
  UpdateSellPrice();
  UpdateSlideBar();
}
void SellItemPopup::UpdateSellPrice() {
  m_TextSellCount->SetText(Util::ConvertToPriceMark(m_SellCount));
  m_CostLinkerSellPrice->SetCostTypeAndValue(PlayerDataFieldType::Gold, Price());
  SetOffer(*m_ImageSellBtn, ZU::Util::StringFormat(Translate("Sell {0:N0}"), m_SellCount));
  QXExtensions::SetGrayScale(m_ImageSellBtn, m_SellCount <= 0 || m_PossessCount <= 0);
}
void SellItemPopup::UpdateSlideBar() {
  // With one item or none there is nothing to choose, and the division below would be by zero or a
  // negative number. The handle then rests at the far end.
  const bool isMovable = m_PossessCount > 1;
  if (m_PossessCount <= 0) m_Slider->SetEnable(false);
  m_Slider->SetInteractable(isMovable);
  // Maps counts from 1 to the owned number onto 0 to 1. With 5 owned, a count of 2 gives 1/4 =
  // 0.25.
  m_Slider->SetValue(
      isMovable ? static_cast<float>(m_SellCount - 1) / static_cast<float>(m_PossessCount - 1) : 1);
}

// ----- the count -----

void SellItemPopup::ChangeCount(int32_t by) {
  // Going up, the limit is the stock read afresh; going down, it is the present count, so that
  // only the floor of 1 matters. With 25 owned, 20 plus 10 stops at 25, and 3 minus 10 stops at 1.
  const int32_t most = by > 0 ? Owned() : m_SellCount;
  // Leaves early at either end. It also ensures that the upper bound is at least 1, which
  // std::clamp needs.
  if (m_PossessCount < 1 || (by > 0 ? m_SellCount >= most : m_SellCount <= 1)) return;
  m_SellCount = std::clamp(m_SellCount + by, 1, most);
  UpdateSellPrice();
  UpdateSlideBar();
}
void SellItemPopup::OnClickBtnMax() {
  if (m_PossessCount < 1) return;
  m_SellCount = Owned();
  UpdateSellPrice();
  UpdateSlideBar();
}
void SellItemPopup::OnSlideChanged(float value) {
  const int32_t owned = Owned();
  if (owned <= 1 || m_PossessCount < 1) return;
  // The reverse of UpdateSlideBar, with fractions dropped: 5 owned at 0.25 gives 1 + 1 = 2, and 4
  // owned at 0.5 gives 1.5, cut to 1, plus 1 = 2. The handle is not set again, as it already
  // stands where the player put it.
  m_SellCount = static_cast<int32_t>(static_cast<float>(owned - 1) * value) + 1;
  UpdateSellPrice();
}

// ----- selling -----

void SellItemPopup::OnClickBtnSellitem() {
  // An empty stock gets a message, while a count of zero sends nothing.
  if (m_PossessCount < 1) return Say(UITextEnum::HERO_EQUIP_NO_HAVE_ITEM);
  if (m_SellCount > 0)
    TarnHandler::doSaleItem({{m_ItemBase->ID, m_SellCount}})
        ->SetSuccessAction({this, &SellItemPopup::OnSold});
}
void SellItemPopup::OnSold() {
  // The reward effect starts from the gold display, so its position is read before the popup
  // hides. Without a manager the popup simply closes.
  if (const auto rewards = RewardBoxManager::Inst())
    rewards->OpenTreasureNormal(SpecialItemID::Gold, Price(), m_GoldTransform->position());
  HideNoArgument();
}

}  // namespace Tarn
