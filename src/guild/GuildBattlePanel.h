#pragma once
#include <vector>

#include "data/types/GuildTypes.h"
#include "guild/GuildBattleLogPopup.h"
#include "guild/GuildRankingPopup.h"
#include "ui/Panel.h"

namespace Tarn {

// The guild's battle tower: its level, the defence and the attacks. Opened with a
// GuildBattleTabType, or with nothing for the tab that was shown last.
class GuildBattlePanel : public Panel {
  SCENE_CLASS(GuildBattlePanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickTabButton(int32_t index) { UpdateTab(index); }
  bool OnCheckButtonRunEnable();
  void OnClickBtnGuildRaking();
  void OnClickBtnHistory();
  void OnClickBtnInfo();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void InitTab(int32_t tab);
  void UpdateTab(int32_t tab);

  Ref<TabButtonGroup> m_TabButtonGroup;
  std::vector<Ref<SceneObject>> m_Objects;  // the pages, by tab
  Template<GuildRankingPopup> m_GuildRankingPopupPrefab;
  Template<GuildBattleLogPopup> m_GuildBattleLogPopupPrefab;
  Ref<SceneObject> m_InfoRectTransform, m_BetaSeasonObject;
  Ref<QXButton> m_FormationTabBtn;
};

}  // namespace Tarn
