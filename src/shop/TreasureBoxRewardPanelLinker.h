#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "shop/TreasureBoxRewardLinker.h"

namespace Tarn {

struct PanelData;

// The banners of opened treasure boxes, the newest one at the bottom. They go with their panel.
class TreasureBoxRewardPanelLinker : public Component {
  SCENE_CLASS(TreasureBoxRewardPanelLinker, Component)
 public:
  using TreasureBoxRewardData = Tarn::TreasureBoxRewardData;
  static Ref<TreasureBoxRewardPanelLinker> inst();

  void Show(const TreasureBoxRewardData& data);
  void AllHide();

  void OnCreated() override;
  void OnFirstFrame() override;

 private:
  void OnWillHidePanel(Rec<PanelData>) { AllHide(); }
  void MoveLinker();
  void EndAnimationCB(Ref<TreasureBoxRewardLinker> linker);
  void RemoveLinker(const Ref<TreasureBoxRewardLinker>& linker);

  Ref<SceneObject> m_RootRectTransform;
  Template<TreasureBoxRewardLinker> m_LinkerPrefab;
  std::vector<Ref<TreasureBoxRewardLinker>> linkerList;  // newest first
};

}  // namespace Tarn
