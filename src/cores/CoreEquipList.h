#pragma once
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// The panel of the hero page that holds the list of cores; closing it gives the page back.
class CoreEquipList : public Component {
  SCENE_CLASS(CoreEquipList, Component)
 public:
  void SetOnClickClose(Action<> onClickHide) { m_OnClickHide = std::move(onClickHide); }
  void OnClickCloseButton() { m_OnClickHide(); }

 private:
  Action<> m_OnClickHide;
};

}  // namespace Tarn
