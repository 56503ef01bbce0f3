/*
 * Declares board cards for opponents: other players, races, world bosses and guilds. Each takes
 * its event point through SetData, inherited from ExplorationCardItem, and keeps the images, texts
 * and scene objects it draws with as private fields. The player, world boss and guild cards also
 * override IsBlockClickItem, so those classes give their own answer to whether a tap is blocked.
 */
#pragma once
#include "explore/ExplorationCardItem.h"
#include "pvp/PvpGradeItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/UICheckBox.h"

namespace Tarn {

// Another player's heroes or town.
class ExplorationPVPCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationPVPCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  bool IsBlockClickItem() override;

 private:
  Ref<QXImage> m_frameImage, m_backgroundImage, m_headerIconImage, m_clearImage;
  Ref<QXText> m_KindText, m_titleText, m_levelText;
  Ref<PvpGradeItem> m_pvpGradeItem;
  Ref<SceneObject> successiveWinsGobject;
  Ref<OffsetTextBehaviour> m_SuccessiveWinsText;
};

// Has no IsBlockClickItem of its own, so the inherited answer holds here; a rule about blocked
// taps added to the other cards does not reach this one.
class ExplorationRaceCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationRaceCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;

 private:
  Ref<QXImage> m_frameImage, m_backgroundImage, m_headerIconImage, m_clearImage;
  Ref<QXImage> allyRaceIconImage;
};

class ExplorationWorldBossCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationWorldBossCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  bool IsBlockClickItem() override;

 private:
  Ref<SceneObject> m_ClearObject, m_BetaObject;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

class ExplorationGuildTargetCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationGuildTargetCardItem, ExplorationCardItem)
 public:
  void SetData(Rec<TarnEPData> epData) override;
  bool IsBlockClickItem() override;

 private:
  Ref<QXText> m_GuildNameText, m_GuildLevelText;
  Ref<SceneObject> m_ClearObject, m_BetaSeasonObject;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

}  // namespace Tarn
