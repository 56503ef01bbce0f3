/*
 * Ties the look of a button's price to what the player owns. Both Init methods end the old
 * subscription, store the cost and its conditions, and then check the balance. A currency is
 * subscribed to in PlayerDataStore, so UpdateData repeats the check later, while another item is
 * checked just once per call. CheckEnoughUI keeps the result for IsEnoughCost and hands it to
 * SetEnableAndEnough, which recolours the parts.
 */
#include "ui/UICostButtonLinker.h"

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "engine/SceneData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(UICostButtonLinker, FIELDS(m_TitleText, m_GrayScaleImages), SET(m_GrayScaleImages, 0))

void UICostButtonLinker::OnCreated() {
  Super::OnCreated();
  m_ThisButton = object()->GetInParents<Button>();
}
void UICostButtonLinker::OnDestroyed() {
  ClearDataCallBack();
  Super::OnDestroyed();
}
void UICostButtonLinker::ClearDataCallBack() {
  // m_ObservedType must still name the old field here, since it tells which subscription to end.
  PlayerDataStore::UnregistCallback(m_ObservedType, this);
  m_ObservedType = PlayerDataFieldType::None;
}

void UICostButtonLinker::SetEnoughCostType(RESOURCE type, int32_t costValue, BUFF_EVENT buffEvent) {
  InitCostType(QXExtensions::ConvertPlayerDataFieldType(type), true, costValue, buffEvent);
}
void UICostButtonLinker::SetEnableAndEnoughCostType(RESOURCE type, bool isEnable,
                                                    int32_t costValue) {
  InitCostType(QXExtensions::ConvertPlayerDataFieldType(type), isEnable, costValue,
               BUFF_EVENT::NONE);
}

void UICostButtonLinker::InitCostType(PlayerDataFieldType type, bool isEnable, int32_t costValue,
                                      BUFF_EVENT buffEvent) {
  ClearDataCallBack();
  // Cost and conditions must be in place before the subscription, because its immediate check
  // reads them through UpdateData.
  SetCostTypeAndValue(type, costValue);
  SetConditions(isEnable, buffEvent);
  m_ObservedType = type;
  PlayerDataStore::RegistCallback(type, this);  // checks at once
}
void UICostButtonLinker::InitIDItemType(int32_t idItem, bool isEnable, int32_t costValue,
                                        BUFF_EVENT buffEvent) {
  const auto type = Util::ConvertIDItemToPlayerDataFieldType(idItem);
  if (type != PlayerDataFieldType::None) return InitCostType(type, isEnable, costValue, buffEvent);
  ClearDataCallBack();
  SetCostTypeAndValue(idItem, costValue);
  SetConditions(isEnable, buffEvent);
  CheckEnoughUI();
}
void UICostButtonLinker::SetConditions(bool isEnable, BUFF_EVENT buffEvent) {
  Check();
  m_IsEnable = isEnable;
  m_BuffEvent = buffEvent;
  // Remembers whether the buff was there when the price was set; IsCheckBuffEvent passes this on
  // later.
  m_IsBuffFlag =
      buffEvent != BUFF_EVENT::NONE && AccountDataStore::instance()->IsExistBuff(buffEvent);
}

bool UICostButtonLinker::CheckEnough(bool isShowPopup) const {
  auto account = AccountDataStore::instance();
  // An item ID of 0 means that the cost is a currency, since SetCostTypeAndValue clears the ID for
  // those.
  return m_IDCostItem != 0 ? account->CheckEnoughCostType(m_IDCostItem, m_CostValue, isShowPopup)
                           : account->CheckEnoughCostType(m_CostType, m_CostValue, isShowPopup);
}
void UICostButtonLinker::CheckEnoughUI() {
  m_IsEnough = CheckEnough(false);
  SetEnableAndEnough(m_IsEnable, m_IsEnough);
}
void UICostButtonLinker::DefaultNotEnoughAction() { CheckEnough(true); }
bool UICostButtonLinker::IsCheckBuffEvent() const {
  return m_BuffEvent == BUFF_EVENT::NONE ||
         AccountDataStore::instance()->CheckBuffEvent(m_BuffEvent, m_IsBuffFlag);
}

void UICostButtonLinker::Check() {
  // The body runs once, before the first recolouring. A second pass could take a disabled or
  // warning colour for the default.
  if (std::exchange(m_bIsInited, true)) return;
  m_DefaultCostTextColor = m_Text_Cost->color();
  if (m_TitleText) m_DefaultOkTextColor = m_TitleText->color();
}

void UICostButtonLinker::SetEnableAndEnough(bool isEnable, bool isEnough) {
  Check();
  // Starts from the defaults because the branches below set only what differs: a short balance
  // recolours the price and leaves the title as it was.
  m_Text_Cost->SetColor(m_DefaultCostTextColor);
  if (m_TitleText) m_TitleText->SetColor(m_DefaultOkTextColor);
  if (!isEnable) {
    QXExtensions::SetGameColor(m_Text_Cost, ColorType::Disable);
    if (m_TitleText) QXExtensions::SetGameColor(m_TitleText, ColorType::Disable);
  } else if (!isEnough) {
    QXExtensions::SetGameColor(m_Text_Cost, ColorType::Warning);
  }

  // Only disabling turns the images grey; a short balance doesn't.
  const bool isGray = !isEnable;
  if (m_Image_Cost) QXExtensions::SetGrayScale(m_Image_Cost, isGray);
  if (m_RawImage_Cost) QXExtensions::SetGrayScale(m_RawImage_Cost, isGray);
  if (auto image = m_ThisButton ? m_ThisButton->image() : nullptr) {
    QXExtensions::SetGrayScale(image, isGray);
    QXExtensions::SetGrayScaleAlpha(image, isGray);
  }
  for (auto& image : m_GrayScaleImages) QXExtensions::SetGrayScale(image, isGray);
}

}  // namespace Tarn
