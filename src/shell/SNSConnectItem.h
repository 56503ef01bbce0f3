#pragma once
#include <vector>

#include "engine/Assets.h"
#include "engine/Template.h"
#include "shell/ShellTypes.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// A row for one kind of account: whether it is tied to the player's.
class SNSConnectItem : public Component {
  SCENE_CLASS(SNSConnectItem, Component)
 public:
  using ClickAction = Action<SNSConnectType>;

  void SetData(SNSConnectType type, ClickAction clickAction);
  void UpdateUI();
  void OnClickBtn();

  // A row for each kind that is offered, out of the object pool, and back.
  static std::vector<Ref<SNSConnectItem>> MakeRows(const Template<SNSConnectItem>& prefab,
                                                   const Ref<SceneObject>& parent,
                                                   const ClickAction& clickAction);
  static void ReturnRows(std::vector<Ref<SNSConnectItem>>& rows);

 private:
  Ref<QXImage> m_SNSIcon;
  Ref<QXText> m_TextLinkage;
  SNSConnectType m_providerType{};
  ClickAction m_clickBtnAction;
};

}  // namespace Tarn
