#pragma once
#include <vector>

#include "town/TarnAndTowerList.h"
#include "ui/Panel.h"

namespace Tarn {

class UIBaseDetailTarnPageHandler;
class UIBaseDetailTowerPageHandler;

// All Tarns and towers, with a page beside the list that shows the touched one. May be opened with
// a TarnTowerTabType.
class BaseDetailPanel : public Panel {
  SCENE_CLASS(BaseDetailPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void Init();
  void OnChangeTab(TarnTowerTabType tab) { ChangePage(tab, true); }
  void ChangePage(TarnTowerTabType type, bool isForced);

  Template<TarnAndTowerList> m_TarnAndTowerListPrefab;
  Ref<SceneObject> m_TarnAndTowerListParentTransform;
  Ref<UIBaseDetailTarnPageHandler> m_TarnPageHandler;
  Ref<UIBaseDetailTowerPageHandler> m_TowerPageHandler;
  std::vector<Ref<SceneObject>> m_Objs_Page;  // by TarnTowerTabType
  Ref<TarnAndTowerList> m_TarnAndTowerList;   // while the panel is shown
  bool m_isOpenedTarn = false, m_isOpenedTower = false;
  TarnTowerTabType m_CurrentPageType = TarnTowerTabType::Tarn;
};

}  // namespace Tarn
