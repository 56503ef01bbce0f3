/*
 * Lists what is remarkable about an opponent in one scrolling column: its skills, above them an
 * optional box of world boss options, and beside the column its immunities as text. The entries
 * come from GameObjectPool and return there on Release. SetSkillData begins with Release, which
 * takes the boss options away too, so SetWorldBossOption has to follow SetData.
 */
#include "pvp/GameFormEditBattleInfoItem.h"

#include "data/character/BuffLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "pvp/GameFormEditSkillItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditBattleInfoItem,
           FIELDS(m_SkillScrollRect, m_NoSkillsObject, m_ImmuneAbnormalText,
                  m_GameFormEditSkillItemPrefab, m_WorldBossOptionsItemPrefab),
           LABEL(m_NoSkillsObject, "No special skills"),
           WITH(m_SkillScrollRect.content, ColumnLayout),
           HEADING(m_ImmuneAbnormalText, GAMEFORMEDIT_IMMUNE_ABNORMAL_INFO))

void GameFormEditBattleInfoItem::SetData(int32_t idCharData, int32_t skillLv, int32_t hardSkillLv) {
  // The skills come first, because the notice about having none depends on the list that they
  // fill.
  SetSkillData(idCharData, skillLv, hardSkillLv);
  m_NoSkillsObject->SetActive(m_SkillItems.empty());
  SetImmuneAbnormal(idCharData);
}

void GameFormEditBattleInfoItem::SetSkillData(int32_t idCharData, int32_t skillLv,
                                              int32_t hardSkillLv) {
  Release();
  const auto content = m_SkillScrollRect->content();
  float height = 0;
  for (const auto& skill : Datatable::GetNoticedSkills(idCharData)) {
    const auto item = GameObjectPool::Pop(m_GameFormEditSkillItemPrefab, content);
    item->SetData(skill, skillLv, hardSkillLv);
    m_SkillItems.push_back(item);
    // The content gets the sum of the heights: three entries of 80 make 240. Scrolling then starts
    // at the top again.
    height += item->object()->size().y;
  }
  content->SetHeight(height);
  content->SetAnchoredPosition({0, 0});
}

void GameFormEditBattleInfoItem::SetImmuneAbnormal(int32_t idCharData) {
  const auto row = Datatable::dtCharData[idCharData];
  m_ImmuneAbnormalText->SetText(row ? DatatableExtensions::GetImmuneAbnormalString(row) : "");
}

void GameFormEditBattleInfoItem::SetWorldBossOption(const WorldBossOptionsItem::Options& options) {
  if (!m_WorldBossOptionsItemPrefab) return;
  const auto content = m_SkillScrollRect->content();
  // The box is taken and its height added only once. Later calls just change its data, so the
  // column doesn't grow with each of them.
  if (!m_WorldBossOptionsItem) {
    m_WorldBossOptionsItem = GameObjectPool::Pop(m_WorldBossOptionsItemPrefab, content);
    m_WorldBossOptionsItem->object()->SetAsFirstSibling();
    content->SetHeight(content->size().y + m_WorldBossOptionsItem->object()->size().y);
  }
  m_WorldBossOptionsItem->SetData(options);
  content->SetAnchoredPosition({0, 0});
}

void GameFormEditBattleInfoItem::Release() {
  // The members are emptied before the objects go back, so a second Release finds nothing to
  // return twice.
  if (const auto item = std::exchange(m_WorldBossOptionsItem, {}))
    GameObjectPool::Push(item->object());
  for (const auto& item : std::exchange(m_SkillItems, {})) GameObjectPool::Push(item->object());
  m_SkillScrollRect->content()->SetHeight(0);
}

}  // namespace Tarn
