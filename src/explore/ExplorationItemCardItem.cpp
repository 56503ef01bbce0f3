/*
 * Shows gold or a single item on a card and plays its collection. SetData first clears the view
 * and then builds it up from the record, so a card can be given a new record at any time.
 * PlayReleaseAnimation uses the same reset, but ends with the taken mark, the grey tweens and the
 * opening effect. A long press shows the item's tooltip until it is let go.
 */
#include "explore/ExplorationItemCardItem.h"

#include "data/GameRules.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "data/types/TooltipTypes.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnEPData.h"
#include "shop/RewardBoxManager.h"
#include "ui/QXExtensions.h"
#include "ui/QXTween.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationItemCardItem,
           FIELDS(m_backgroundImage, m_frameImage, m_backlightImage, m_systemItemImage,
                  m_itemSlotItem, m_countText, m_TakenObject, m_OpenEffect),
           LABEL(m_TakenObject, "Taken"), OFF(m_TakenObject),
           TRIGGER(m_touchButton, LongDown, OnLongDownItem),
           TRIGGER(m_touchButton, LongUp, OnLongUpItem))

void ExplorationItemCardItem::OnCreated() {
  Super::OnCreated();
  m_touchButton->SetIsChainTouch(true);
}

void ExplorationItemCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // Clears what an earlier record left behind, since the branches below only switch on what they
  // need.
  ResetView();
  const auto& ep = *m_epData;
  const bool isFever = ep.isFever();
  m_backgroundImage->SetSprite(
      CardSprite(isFever ? SpriteType::CardBackground_Fever : SpriteType::CardBackground_Normal));
  m_frameImage->SetSprite(
      CardSprite(isFever ? SpriteType::RankFrame_Fever : SpriteType::RankFrame_Item));
  // For other categories just the background and frame are set.
  if (ep.category != EP_CATEGORY::GOLD && ep.category != EP_CATEGORY::TREASURE_SINGLE) return;
  m_TakenObject->SetActive(ep.clear);
  if (ep.clear) {
    QXExtensions::SetGrayScale(m_backgroundImage, true);
    QXExtensions::SetGrayScale(m_frameImage, true);
    // A taken card keeps the image, count and backlight hidden, as ResetView left them.
    return;
  }
  m_backlightImage->object()->SetActive(!isFever && !Datatable::IsSystemResource(ep.value));
  SetItemImage(ep.value);
  SetItemCount(ep.value, ep.quantity);
}

void ExplorationItemCardItem::ResetView() {
  QXExtensions::SetGrayScale(m_backgroundImage, false);
  QXExtensions::SetGrayScale(m_frameImage, false);
  m_backlightImage->object()->SetActive(false);
  m_systemItemImage->object()->SetActive(false);
  m_itemSlotItem->object()->SetActive(false);
  m_countText->SetText("");
  m_OpenEffect->Stop();
}

void ExplorationItemCardItem::SetItemImage(int32_t idItem) {
  switch (idItem) {
    case SpecialItemID::Gold:
    case SpecialItemID::Cash:
    case SpecialItemID::Ether:
      m_systemItemImage->object()->SetActive(true);
      m_systemItemImage->SetSprite(
          CardSprite(Util::GetCurrencyCardSpriteType(idItem, m_epData->quantity)));
      // Has to follow SetSprite, because the size comes from the sprite just set.
      m_systemItemImage->SizeToSprite();
      return;
    default:
      m_itemSlotItem->object()->SetActive(true);
      // The slot gets a count of 0 because the card writes the quantity in its own text. Its own
      // tooltip is off since the card shows one on a long press.
      m_itemSlotItem->SetItem(idItem, 0)->SetUseItemTooltip(false);
      return;
  }
}

void ExplorationItemCardItem::SetItemCount(int32_t idItem, int32_t count) {
  // System resources read as a gain and other things as a number of pieces, so 3 of an ordinary
  // item begins with "x" and not "+".
  m_countText->SetText(
      ZU::Util::StringFormat(Datatable::IsSystemResource(idItem) ? "+ {0:N0}" : "x {0:N0}", count));
}

void ExplorationItemCardItem::PlayReleaseAnimation() {
  if (auto boxes = RewardBoxManager::Inst())
    boxes->OpenTreasureSingle(m_epData->value, m_epData->quantity,
                              m_systemItemImage->object()->position());
  // Brings back full colour and stops a running effect, so that the tweens to grey and the effect
  // below start afresh.
  ResetView();
  m_TakenObject->SetActive(true);
  PunchCard();
  QXTween::DOGrayScale(m_backgroundImage, 0.75);
  QXTween::DOGrayScale(m_frameImage, 0.75);
  m_OpenEffect->Play();
}

void ExplorationItemCardItem::OnLongDownItem() {
  // No tooltip while the card moves or its clicks are blocked.
  if (IsTweening(object()) || IsBlockClickItem()) return;
  TooltipManager::Inst()->ShowTooltip(TooltipType::Item, object(), m_epData->value);
}
void ExplorationItemCardItem::OnLongUpItem() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Item);
}

}  // namespace Tarn
