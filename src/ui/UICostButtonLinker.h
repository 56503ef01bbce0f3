#pragma once
#include <vector>

#include "account/PlayerDataField.h"
#include "data/types/BuffTypes.h"
#include "engine/Selectable.h"
#include "ui/UICostLinker.h"

namespace Tarn {

// The price on a button, which is the nearest one from the own object upward. It turns red while
// the player has too little of the currency, and grey with its button when that is disabled.
//
//   m_Cost->SetEnoughCostType(PlayerDataFieldType::Gold, 1200);
//   ...
//   if (!m_Cost->IsEnoughCost()) return m_Cost->DefaultNotEnoughAction();
class UICostButtonLinker : public UICostLinker, public IPlayerDataField {
  SCENE_CLASS(UICostButtonLinker, UICostLinker)
 public:
  // A buff says that the price holds only as long as that hot time lasts, or hasn't begun.
  void SetEnoughCostType(PlayerDataFieldType type, int32_t costValue,
                         BUFF_EVENT buffEvent = BUFF_EVENT::NONE) {
    InitCostType(type, true, costValue, buffEvent);
  }
  void SetEnoughCostType(int32_t idItem, int32_t costValue,
                         BUFF_EVENT buffEvent = BUFF_EVENT::NONE) {
    InitIDItemType(idItem, true, costValue, buffEvent);
  }
  void SetEnoughCostType(RESOURCE type, int32_t costValue, BUFF_EVENT buffEvent = BUFF_EVENT::NONE);
  void SetEnableAndEnoughCostType(PlayerDataFieldType type, bool isEnable, int32_t costValue,
                                  BUFF_EVENT buffEvent = BUFF_EVENT::NONE) {
    InitCostType(type, isEnable, costValue, buffEvent);
  }
  void SetEnableAndEnoughCostType(int32_t idItem, bool isEnable, int32_t costValue,
                                  BUFF_EVENT buffEvent = BUFF_EVENT::NONE) {
    InitIDItemType(idItem, isEnable, costValue, buffEvent);
  }
  void SetEnableAndEnoughCostType(RESOURCE type, bool isEnable, int32_t costValue);
  void InitCostType(PlayerDataFieldType type, bool isEnable, int32_t costValue,
                    BUFF_EVENT buffEvent);
  void InitIDItemType(int32_t idItem, bool isEnable, int32_t costValue, BUFF_EVENT buffEvent);
  // The looks alone.
  void SetEnableAndEnough(bool isEnable, bool isEnough);

  bool IsEnable() const { return m_IsEnable; }
  bool IsEnoughCost() const { return m_IsEnough; }
  PlayerDataFieldType GetCostType() const { return m_CostType; }
  int32_t GetCostValue() const { return m_CostValue; }
  bool IsBuffFlag() const { return m_IsBuffFlag; }
  // Before a purchase: false when the buff has changed meanwhile, which the player is told.
  bool IsCheckBuffEvent() const;
  // Tells what is missing, and where to get it.
  void DefaultNotEnoughAction();

  void UpdateData(PlayerDataFieldType type, const std::string& data) override { CheckEnoughUI(); }
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void SetConditions(bool isEnable, BUFF_EVENT buffEvent);
  bool CheckEnough(bool isShowPopup) const;
  void CheckEnoughUI();
  void Check();
  void ClearDataCallBack();

  Ref<Button> m_ThisButton;
  Ref<Text> m_TitleText;
  std::vector<Ref<QXImage>> m_GrayScaleImages;  // turn grey with the button
  Color m_DefaultCostTextColor{1}, m_DefaultOkTextColor{1};
  bool m_bIsInited = false;
  bool m_IsEnable = false, m_IsEnough = false;
  BUFF_EVENT m_BuffEvent = BUFF_EVENT::NONE;
  bool m_IsBuffFlag = false;
  PlayerDataFieldType m_ObservedType = PlayerDataFieldType::None;
};

}  // namespace Tarn
