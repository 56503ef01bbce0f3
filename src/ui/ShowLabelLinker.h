#pragma once
#include <string>

#include "engine/Text.h"
#include "framework/Names.h"

namespace Tarn {

// A text that pops up, rises and fades. Afterwards it waits in the object pool:
//   GameObjectPool::Pop(m_LabelPrefab, object())->Show("+ 12");
class ShowLabelLinker : public Component {
  SCENE_CLASS(ShowLabelLinker, Component)
 public:
  void Show(const std::string& str);
  void Show(const std::string& str, float positionX);  // so far to the right
  void Show(const std::string& str, Vector3 worldPosition);
  void Release();

  void OnDisabled() override;

 private:
  void PlayShowAnimation();
  void OnCompleteShowAnimation();

  Ref<Text> m_Txt;
};

}  // namespace Tarn
