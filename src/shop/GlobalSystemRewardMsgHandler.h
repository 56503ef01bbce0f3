#pragma once
#include <string>

#include "data/Texts.h"
#include "engine/SceneObject.h"
#include "framework/Record.h"

namespace Tarn {

class SlideMessageItem;
struct TarnRewardData;

// The toast: one line of text that slides in over whatever is open and goes by itself. Each takes
// the place of the one before; an empty text is ignored.
class GlobalSystemRewardMsgHandler : public Component {
  SCENE_CLASS(GlobalSystemRewardMsgHandler, Component)
 public:
  static Ref<GlobalSystemRewardMsgHandler> instance();  // of the scene that was loaded last

  void ShowMessage(const std::string& msg, Vector3 pos = Vector3(0));
  template <class... A>
  void ShowMessage(UITextEnum textEnum, const A&... textParams) {
    ShowMessage(Datatable::GetUIText(textEnum, textParams...));
  }
  void ShowMessage(const Rec<TarnRewardData>& reward, Vector3 position = Vector3(0));
  void ShowNotEnoughItemMessage(int32_t idItem);

  static std::string GetRewardMsg(const TarnRewardData& reward);

  void OnCreated() override;

 private:
  Ref<SlideMessageItem> m_SlideMessageObject;
};

}  // namespace Tarn
