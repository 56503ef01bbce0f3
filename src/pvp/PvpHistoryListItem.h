#pragma once
#include "pvp/PvpHeroList.h"
#include "ui/QXScrollRectItem.h"
#include "ui/UICostLinker.h"

namespace Tarn {

// A past battle of hero PvP. The player can take revenge for a defence that was lost.
class PvpHistoryListItem : public QXScrollRectItem {
  SCENE_CLASS(PvpHistoryListItem, QXScrollRectItem)
 public:
  void InitData(const Rec<PvpUserLog>& log, bool isAttackTab);
  void UpdateData(bool isAttackTab);
  void Clear();
  void OnClickBtnRevenge();
  void MoveGameFormEditPanel();

 private:
  void RequestRevenge();
  void ShowDefence(bool isLost);
  void ShowResult(bool isWin, int32_t point);

  Ref<PvpHeroList> m_HeroListAtk, m_HeroListDfc;
  Ref<QXText> m_TextResult, m_TextPoint, m_TextTime, m_TextRevenge;
  Ref<SceneObject> m_RevengeButton, m_RevengeNoti;
  Ref<QXImage> m_ImageRevengeButton;
  Ref<UICostLinker> m_CostLinkerReward;
  Rec<PvpUserLog> m_PvpUserLog;
};

}  // namespace Tarn
