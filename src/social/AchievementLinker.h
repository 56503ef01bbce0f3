#pragma once
#include "data/types/AccountTypes.h"
#include "ui/PanelManager.h"
#include "ui/QXText.h"

namespace Tarn {

// Opens the achievements, with a badge while one of them has a reward to give.
class AchievementLinker : public Component {
  SCENE_CLASS(AchievementLinker, Component)
 public:
  void OnClickBtnAchievement();
  void CheckNoti();
  void CheckDugeon();  // in a dungeon its missions come first

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnUpdateUserData(UserDataFlag updateFlag);
  void OnDidShowPanel(Rec<PanelData> panelData);

  Ref<SceneObject> m_ObjectNoti;
  Ref<QXText> m_TextName;
};

}  // namespace Tarn
