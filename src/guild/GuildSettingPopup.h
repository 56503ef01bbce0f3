/*
 * Declares the popup for a guild's introduction, rule and entry conditions, where a click on an
 * arrow takes one step and holding a level arrow repeats it.
 */
#pragma once
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"
#include "ui/QXText.h"

namespace Tarn {

// What the guild says of itself, and who may join.
class GuildSettingPopup : public PopupUI {
  SCENE_CLASS(GuildSettingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // The action runs in Hide, so it is called after a cancel as well as after a save. It has to be
  // set before the popup is hidden.
  void SetUpdateAction(Action<> action) { m_UpdateAction = std::move(action); }
  void OnClickBtn_JoinMethodLeft() { StepMethod(-1); }
  void OnClickBtn_JoinMethodRight() { StepMethod(1); }
  void OnClickBtn_JoinLevelLeft() { StepLevel(-1); }
  void OnClickBtn_JoinLevelRight() { StepLevel(1); }
  // The level goes on changing for as long as its arrow is held.
  void OnPointDown_JoinLevelLeft() { StartLevel(-1); }
  void OnPointDown_JoinLevelRight() { StartLevel(1); }
  void OnPointUp_JoinLevelLeft() { m_LevelRoutine.Stop(); }
  void OnPointUp_JoinLevelRight() { m_LevelRoutine.Stop(); }
  void OnClickBtn_Save();
  void OnClickBtn_Hide() { HideNoArgument(); }

 private:
  // Both ranges begin at 0 and include their maximum, which makes 31 levels and 3 join methods.
  static constexpr int32_t kMaxJoinLevel = 30, kMaxJoinMethod = 2;
  void UpdateUI();
  void StepMethod(int32_t by);
  void StepLevel(int32_t by);
  void StartLevel(int32_t by);
  Routine ChangeLevel(int32_t by);

  Ref<QXInputField> m_InputFieldIntroduction, m_InputFieldRule;
  Ref<QXText> m_TextJoinType, m_TextJoinLevel, m_TextGuildName;
  Ref<SceneObject> m_JoinTypeRow, m_JoinLevelRow;
  Ref<SceneObject> m_JoinLevelLeft, m_JoinLevelRight;
  // Edited values, which may differ from the stored guild until they are saved.
  int32_t m_CurrentJoinMethod = 0, m_CurrentJoinLevel = 0;
  Action<> m_UpdateAction;
  RoutineHandle m_LevelRoutine;
};

}  // namespace Tarn
