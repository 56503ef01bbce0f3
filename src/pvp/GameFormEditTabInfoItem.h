#pragma once
#include <array>
#include <vector>

#include "framework/Record.h"
#include "pvp/PvpPageTypes.h"
#include "ui/QXButton.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class GameFormEditBaseRaidInfoItem;
class GameFormEditBattleInfoItem;
class GameFormEditGuildBattleInfoItem;
class RaceRewardsPreviewItem;
class WorldBossInfoItem;
struct TarnEPData;

// Beside the opponent: what the battle brings or, after a touch on the button, what to know of it.
class GameFormEditTabInfoItem : public Component {
  SCENE_CLASS(GameFormEditTabInfoItem, Component)
 public:
  using TabType = GameFormEditTabInfoItemTabType;
  using Card = Rec<TarnEPData>;

  const Card& EventPoint() const { return m_EventPoint; }
  const Ref<SceneObject>& TipGobject() const { return tipGobject; }
  // What the screen around it shows of a stage: its rewards and the advice.
  void SetStageObjects(const Ref<SceneObject>& rewards, const Ref<SceneObject>& tip);

  void SetStageEPData(Card epData);
  void SetRaidEPData(Card epData);
  void SetRaceEPData(Card epData);
  void SetWorldBossEPData(Card epData);
  void SetGuildBattleEPData(Card epData);
  void HideChangeMode() { object()->SetActive(false); }  // there is nothing to tell
  void OnClickBtn_ChangeMode() { ChangeMode(!m_IsShowReward); }

  void OnCreated() override;
  void OnDisabled() override;

 private:
  struct TabInfo {
    std::vector<Ref<SceneObject>> rewardObjs, battleInfoObjs;
  };

  void Prepare(Card epData, TabType tabType, bool isEmptyEnemy);
  void PrepareTabInfoObjects(TabType tabType);
  void InitMode(bool isEmptyEnemy);
  void ChangeMode(bool isShowReward);
  void ShowTabInfoObjects(bool isShowReward, bool isShowBattleInfo);

  Ref<QXButton> m_ChangeModeButton;
  Shared<SpriteSet> m_GameFormEditSpriteSet;
  std::array<TabInfo, static_cast<size_t>(TabType::Max)> m_TabInfos;
  Ref<GameFormEditBaseRaidInfoItem> m_BaseRaidInfoItem;
  Ref<GameFormEditBattleInfoItem> m_BattleInfoItem;
  Ref<RaceRewardsPreviewItem> m_RaceRewardsItem;
  Ref<SceneObject> m_WorldBossInfoObject;
  Ref<WorldBossInfoItem> m_WorldBossInfoItem;  // hides without a season
  Ref<GameFormEditGuildBattleInfoItem> m_GuildBattleInfoItem;
  Ref<SceneObject> tipGobject;
  Card m_EventPoint;
  TabType m_TabType = TabType::Max;  // Max: nothing was shown yet
  bool m_IsShowReward = false;
};

}  // namespace Tarn
