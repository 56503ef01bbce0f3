#pragma once
#include <map>

#include "engine/Template.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

// Stands over a building that works: counts down, then says that the work is done.
class BaseWorkingIconItem : public Component {
  SCENE_CLASS(BaseWorkingIconItem, Component)
 public:
  void AnimationStart(int64_t endTime);  // the server's milliseconds; 0: done
  void AnimationStop();
  void UpdateUI();

 private:
  Ref<TimeTextLinker> m_TimeTextLinker;
  Ref<QXText> m_CompleteText;
  int64_t m_EndTime = 0;
};

// Puts these icons on the buildings, at most one on each.
class BaseWorkingIconLinker : public Component {
  SCENE_CLASS(BaseWorkingIconLinker, Component)
 public:
  void ShowWorkingIcon(const Ref<SceneObject>& target, int64_t endTime);
  void HideWorkingIcon(const Ref<SceneObject>& target);
  void UpdateWorkingIcon(const Ref<SceneObject>& target);
  void AllHideWorkingIcon();

 private:
  Template<BaseWorkingIconItem> workingIconPrefab;
  std::map<Ref<SceneObject>, Ref<BaseWorkingIconItem>> workingIconDic;  // by building
};

// ----- stand on buildings and put up their icons -----

class HallCheckItem : public Component {
  SCENE_CLASS(HallCheckItem, Component)
 public:
  void UpdateUI();
  void UpdateDelegate() { UpdateUI(); }
  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }
};

class BaseLaboratoryItem : public Component {
  SCENE_CLASS(BaseLaboratoryItem, Component)
 public:
  void OnEnabled() override;
};

class WorkingRoomCheckItem : public Component {
  SCENE_CLASS(WorkingRoomCheckItem, Component)
 public:
  void UpdateUI();
  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }
};

}  // namespace Tarn
