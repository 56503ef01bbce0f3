#pragma once
#include "social/ChatData.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// What happened in the guild, as a line of its chat. Those who may answer a request to join do so
// here.
class ChatSystemMessage : public QXScrollRectItem {
  SCENE_CLASS(ChatSystemMessage, QXScrollRectItem)
 public:
  static constexpr float DEFAULT_MARGIN_H = 40;

  void SetData(const Rec<Tarn::ChatData>& chatData);
  Rec<Tarn::ChatData> ChatData() const { return m_ChatData; }
  void OnClickAccept();
  void OnClickReject();

 private:
  void UpdateUI();

  Ref<SceneObject> m_UserMessage01, m_UserMessage02, m_MessageBox, m_Buttons;
  Ref<QXImage> m_ImageBG;
  Ref<SceneObject> m_ObjAcceptionBtn, m_ObjRejectionBtn;
  Ref<QXText> m_TextFirstLevel, m_TextFirstMessage, m_TextSecondLevel, m_TextSecondMessage,
      m_TextMessage;
  Rec<Tarn::ChatData> m_ChatData;
};

}  // namespace Tarn
