#pragma once
#include <map>

#include "engine/Args.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/Panel.h"
#include "ui/PopupManager.h"

namespace Engine {
struct SceneFields;
}

namespace Tarn {

// One panel of a scene.
struct PanelData {
  using Self = PanelData;
  void DescribeScene(SceneFields& s);
  std::string ToString() const;

  PanelType type = PanelType::EndIndex;
  Template<Panel> prefab;
  Ref<Panel> panel;  // none until it is shown for the first time
  Args panelValues;  // what it is shown and hidden with, wherever it stands in the stack
};

// The full-screen panels of a scene: one is on the screen, those that led to it wait in a stack.
//
//   PanelManager::inst()->PushPanel(PanelType::DetailHero, false, {tab, idHero});
//
// A change hides the present panel and its popups first, then shows the next one. The screen takes
// no touches meanwhile.
class PanelManager : public Component {
  SCENE_CLASS(PanelManager, Component)
 public:
  static constexpr int kSceneOrder = -700;
  using PanelData = Tarn::PanelData;

  static Ref<PanelManager> inst();  // none in scenes without panels
  static bool IsShowCurrentPanel(PanelType type);

  Event<Rec<PanelData>> willShowPanelAction, didShowPanelAction, willHidePanelAction,
      didHidePanelAction;

  Rec<PanelData> currentPanelData() const;  // none before the first push
  bool isShowingPanel() const { return static_cast<bool>(m_ShowingPanelData); }
  bool isHidingPanel() const { return static_cast<bool>(m_HidingPanelData); }
  // A screen plays something that the tutorial waits for.
  bool isRunAnimation() const;
  void SetPlayAnimationObject(const Ref<SceneObject>& animationObject);
  void ResetPlayAnimationObject(const Ref<SceneObject>& animationObject);

  // Does nothing when that panel is on the screen. `isClear` forgets the way that led there.
  void PushPanel(PanelType panelType, bool isClear = false, Args values = {});
  void PopPanel(int32_t count = 1);
  void ClearPanel();  // back to the first one
  void SavePanelData(Args values);
  // False when there is no panel to take the back key.
  bool OnCallByBackButtonManager();

  // ----- popups that belong to the panels: they hide with them -----
  template <class T>
  Ref<T> ShowPopup(const Template<T>& prefab, const Args& values = {}) {
    m_PopupManager->object()->SetAsLastSibling();
    return m_PopupManager->ShowPopup(prefab, values);
  }
  template <class T>
  Ref<T> GetPopup(const Template<T>& prefab) const {
    return m_PopupManager->GetPopup(prefab);
  }
  template <class T>
  Ref<T> ReadyPopup(const Template<T>& prefab) {
    return m_PopupManager->ReadyPopup(prefab);
  }
  template <class T>
  void HidePopup(const Template<T>& prefab, const Args& values = {}) {
    m_PopupManager->HidePopup(prefab, values);
  }

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Rec<PanelData> MakePanel(PanelType panelType);
  void ShowPanel(Rec<PanelData> panelData, Panel::Direction direction);
  void HidePanel(Rec<PanelData> panelData, Panel::Direction direction, Action<> completeHidePanel);
  void OnCompleteShowPanel(Ref<Panel> panel);
  void OnCompleteHidePanel(const Ref<Panel>& panel, const Action<>& completeHidePanel);

  Ref<PopupManager> m_PopupManager;
  std::vector<PanelData> m_PanelDataList;
  std::map<PanelType, Rec<PanelData>> m_PanelDataDictinary;
  std::vector<Rec<PanelData>> m_PanelStack;  // the last one is on the screen
  std::vector<Ref<SceneObject>> m_PlayAnimationList;
  Rec<PanelData> m_ShowingPanelData, m_HidingPanelData;
};

}  // namespace Tarn
