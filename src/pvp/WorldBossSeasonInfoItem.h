/*
 * Declares the season display of the panel, which takes the same SetData call as the sub pages but
 * is always on view beside them. The owner sets the flag action first, then the data.
 */
#pragma once
#include "pvp/WorldBossSubPageDefault.h"
#include "ui/QXImage.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

// The season's boss, where it appears, and the player's damage; or when the next season begins.
class WorldBossSeasonInfoItem : public WorldBossSubPageDefault {
  SCENE_CLASS(WorldBossSeasonInfoItem, WorldBossSubPageDefault)
 public:
  void SetData(Row<Datatable::WorldBoss> worldBoss, Action<> onChangeSeasonState) override;
  void SetEmpty();
  // Call this before SetData: a next season that is still to come makes ShowNextSeason use the
  // action at once.
  void SetChangeUpdateFlag(Action<bool> action) { m_ChangeAlreadyUpdateFlag = std::move(action); }

 private:
  void ShowNextSeason(const Action<>& onChangeSeasonState);
  void ShowSeason(Row<Datatable::WorldBoss> worldBoss, const Action<>& onChangeSeasonState);

  Ref<SceneObject> m_NowSeasonObject, m_NextSeasonObject;
  Ref<QXRawImage> m_WolrdBossImage;
  Ref<TimeTextLinker> m_SeasonLeftTimeTextLinker, m_NextSeasonTimeTextLinker;
  Ref<QXText> m_TotalPointText, m_BestPointText, m_AppearenceAreaText, m_BossNameText;
  Ref<QXText> m_NextSeasonTitleText;
  // Inside m_NextSeasonObject, so it shows only while that is on too.
  Ref<SceneObject> m_NextSeasonTextObject;
  Action<bool> m_ChangeAlreadyUpdateFlag;
};

}  // namespace Tarn
