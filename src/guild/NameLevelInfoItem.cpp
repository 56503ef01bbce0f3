/*
 * Writes the level and name of a row, and the guild rank where the row has a text for it.
 */
#include "guild/NameLevelInfoItem.h"

#include "data/GameLabels.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(NameLevelInfoItem, FIELDS(m_LevelText, m_NameText, m_AuthorityText))

void NameLevelInfoItem::SetData(int32_t level, const std::string& name) {
  m_LevelText->SetText(std::to_string(level));
  m_NameText->SetText(name);
}
void NameLevelInfoItem::SetGuildAuthority(int32_t authority) {
  // Rows without a rank text may be given a rank too; it is dropped.
  if (m_AuthorityText) m_AuthorityText->SetText(Util::GetGuildAuthorityString(authority));
}

}  // namespace Tarn
