#pragma once
#include "battle/BattleServices.h"
#include "battle/BattleSpeedButtonItem.h"
#include "engine/Template.h"
#include "ui/QXText.h"

namespace Tarn {

class GameRemainTimePopup;
class GameResultPopup;
class PreGameHandler;

// What the player sees of a battle and does in it.
class PreGameUIHandler : public Component, public BattleDisplay {
  SCENE_CLASS(PreGameUIHandler, Component)
 public:
  void ShowGamePlay(EP_CATEGORY category, float fatalSkillPoint,
                    const Rec<TarnWorldBossData>& worldBossData) override;
  void ShowGameResult(const Rec<GameResultArguments>& args) override;
  void HideAutoInputButton() override { autoInputBtnObj->SetActive(false); }

  void OnClickQuitBattle();  // asks; the battle waits meanwhile
  void OnClickBattleSpeed();
  void OnClickAutoBattle();
  void OnClickAutoInputBtn();  // all heroes go where they can

  void OnCreated() override { Serve(); }
  void OnLateFrame() override;
  void OnPause(bool paused) override;

 private:
  bool IsPlaying() const;
  void UpdateRemainTime();
  void UpdateAutoBattle();
  void QuitBattle();
  void OnHideQuitPopup();
  void OnClickResultPanel(bool restartBattle);

  Link<PreGameHandler> handler{this};
  Ref<SceneObject> inGamePanel;
  Ref<QXText> remainTimeText;
  Ref<BattleSpeedButtonItem> battleSpeedButtonItem;
  std::vector<Ref<SceneObject>> autoBattleObjects;  // by AutoBattleType
  Ref<SceneObject> autoInputBtnObj;
  Template<GameRemainTimePopup> gameRemainTimePopupPrefab;
  Template<GameResultPopup> gameResultPopupPrefab;

  int32_t lastRemainTime = -1;
};

}  // namespace Tarn
