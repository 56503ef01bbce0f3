#pragma once
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/UICheckBox.h"

namespace Tarn {

// One notification of the phone, which the player may switch off.
class GameAlarmListItem : public QXScrollRectItem {
  SCENE_CLASS(GameAlarmListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idPush);
  void UpdateUI();
  void OnClickCheckBox();

 private:
  Ref<QXText> m_TextName;
  Ref<UICheckBox> m_CheckBox;
  int32_t m_IDPush = 0;
};

}  // namespace Tarn
