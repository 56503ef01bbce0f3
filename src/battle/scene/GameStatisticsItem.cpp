/*
 * Shows what the units of both sides did in a battle, as a table with four tabs and a filter by
 * side. SetData joins the two lists, goes back to the first tab with both sides ticked and fills
 * the table; a touched tab fills it again with other columns and keeps the filter. The check
 * images themselves hold the filter's state: UpdateFilter asks whether they are active, so they
 * have to be set before it runs.
 */
#include "battle/scene/GameStatisticsItem.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/AppendOrClear.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameStatisticsItem,
           FIELDS(m_TabButtonGroup, m_FilterStateImage, m_FilterStateText, m_MyTeamCheckImage,
                  m_enemyCheckImage, m_Table),
           BUTTONS(OnClickFilterTeamButton, 0, 1), HANDLERS(OnClickHideButton),
           LABEL(OnClickFilterTeamButton[0], BATTLE_STATISTICS_FILTER_MYTEAM),
           LABEL(OnClickFilterTeamButton[1], BATTLE_STATISTICS_FILTER_ENEMY),
           UNDER(OnClickFilterTeamButton[0], m_MyTeamCheckImage),
           UNDER(OnClickFilterTeamButton[1], m_enemyCheckImage), LABEL(m_MyTeamCheckImage, "✓"),
           LABEL(m_enemyCheckImage, "✓"),
           TABS(m_TabButtonGroup, BATTLE_STATISTICS_TAB_TITLE_BASIC,
                BATTLE_STATISTICS_TAB_TITLE_ATTACK, BATTLE_STATISTICS_TAB_TITLE_DEFENSE,
                BATTLE_STATISTICS_TAB_TITLE_SUPPORT),
           LABEL(OnClickHideButton, COMMON_CLOSE))

// The columns of each tab.
static const GameStatTypes& GetColumns(int32_t tab) {
  using enum GameStatType;
  // In the order of the tabs in SCENE_DATA. A list may be longer than one page, as the table
  // splits it.
  static const GameStatTypes all[] = {
      {Damage, Damaged, Heal, Healed, NormalSkillCount, FatalSkillCount, TouchSkillCount,
       AutoSkillCount, Kill},
      {Damage, DPS, DamageCount, HitCount, CriticalDamageCount, IgnoreDefCount, PhysicalDamage,
       MagicalDamage, NormalSkillDamage, TouchSkillDamage, AutoSkillDamage, FatalSkillDamage},
      {Damaged, DefDamage, DamagedCount, CriticalDamagedCount, DodgeCount, Aggro1Count},
      {Heal, HPS, HealCount, CriticalHealCount, NormalSkillHeal, TouchSkillHeal, AutoSkillHeal,
       FatalSkillHeal, Healed, HealedCount, BuffCount, DebuffCount}};
  // The cast turns a negative tab into a huge number, so -1 gets the basic columns just as 4 does.
  return all[static_cast<size_t>(tab) < std::size(all) ? tab : 0];
}

void GameStatisticsItem::OnCreated() {
  m_TabButtonGroup->Init({this, &GameStatisticsItem::OnClickTabButtonGroup});
}

void GameStatisticsItem::SetData(const GameStatDatas& myStatDatas,
                                 const GameStatDatas& enemyStatDatas) {
  m_StatDatas = myStatDatas;
  // Own units come first, and the rows keep this order until a column title is touched.
  m_StatDatas.insert(m_StatDatas.end(), enemyStatDatas.begin(), enemyStatDatas.end());
  m_CurrentTabIndex = 0;
  m_TabButtonGroup->UpdateSelectTabButtonUI(0);
  m_MyTeamCheckImage->object()->SetActive(true);
  m_enemyCheckImage->object()->SetActive(true);
  UpdateTable();
}

void GameStatisticsItem::SetOnClickHideButtonAction(Action<> action) {
  AppendOrClear(m_OnClickHideButtonAction, std::move(action));
}

void GameStatisticsItem::OnClickTabButtonGroup(int32_t index) {
  m_CurrentTabIndex = index;
  UpdateTable();
}

void GameStatisticsItem::UpdateTable() {
  // This leaves the row headings as they were; they are made anew in SetFilter, so UpdateFilter
  // has to follow.
  m_Table->SetData(m_StatDatas, GetColumns(m_CurrentTabIndex));
  UpdateFilter();
}

// One side always stays.
void GameStatisticsItem::OnClickFilterTeamButton(int32_t side) {
  const auto& check = side == 0 ? m_MyTeamCheckImage : m_enemyCheckImage;
  check->object()->SetActive(!IsShown(check));
  // With only the own side ticked, touching it would leave nobody. The touched side is ticked
  // again, and the table needs no update as nothing has changed.
  if (!IsShown(m_MyTeamCheckImage) && !IsShown(m_enemyCheckImage))
    check->object()->SetActive(true);
  else
    UpdateFilter();
}

void GameStatisticsItem::UpdateFilter() {
  const bool isMine = IsShown(m_MyTeamCheckImage), isEnemy = IsShown(m_enemyCheckImage);
  m_Table->SetFilter(isMine, isEnemy);
  // One side is always ticked by now, so "not mine" means the enemy alone.
  m_FilterStateText->SetText(
      Datatable::GetUIText(isMine && isEnemy ? UITextEnum::COMMON_ALL
                           : isMine          ? UITextEnum::BATTLE_STATISTICS_FILTER_MYTEAM
                                             : UITextEnum::BATTLE_STATISTICS_FILTER_ENEMY));
  m_FilterStateImage->SetColorType(isMine && isEnemy ? ColorType::Complete
                                   : isMine          ? ColorType::HP
                                                     : ColorType::EnemyHP);
}

}  // namespace Tarn
