#pragma once
#include "account/PlayerDataField.h"
#include "engine/Component.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

// Shows one value of the account, with its maximum and the time until more of it comes. Scenes
// choose the value, and drop the widgets that they don't want:
//   SET(m_Energy.m_DataFieldType, 29), SET(m_Energy.m_MaxText, nullptr)
class PlayerDataCallbackLinker : public Component, public IPlayerDataField {
  SCENE_CLASS(PlayerDataCallbackLinker, Component)
 public:
  PlayerDataFieldType dataFieldType() const { return m_DataFieldType; }
  void UpdateData(PlayerDataFieldType type, const std::string& data) override;
  void SetRemainTime();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override;

 private:
  void ShowNumber(double value, const std::string& format);
  void ShowRate(double value, double maximum);

  Ref<QXText> m_Text, m_MaxText, m_RemainTimeText;
  Ref<QXGauge> m_Gauge;
  PlayerDataFieldType m_DataFieldType = PlayerDataFieldType::Gold;
  RoutineHandle m_RemainTimeCouroutine;
};

}  // namespace Tarn
