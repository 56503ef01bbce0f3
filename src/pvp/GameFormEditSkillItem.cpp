#include "pvp/GameFormEditSkillItem.h"

#include "data/SkillTexts.h"
#include "data/character/SkillLookup.h"
#include "engine/SceneData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(GameFormEditSkillItem, FIELDS(m_SkillNameText, m_SkillDescText, m_SkillIconImage),
           SET(m_SkillIconImage.rect, "topleft 80x80"),
           SET(m_SkillNameText.rect, {0, 1, 1, 1, 1, 1, 0, -10, -100, 30}),
           SET(m_SkillDescText.rect, {0, 1, 1, 1, 1, 1, 0, -45, -100, 60}),
           SET(self.rect, "topleft 600x100"))

void GameFormEditSkillItem::SetData(Row<Datatable::ActiveSkill> activeSkill, int32_t skillLv) {
  if (!std::exchange(m_isCalcPaddingTop, true)) CalcPaddingTop();
  m_SkillIconImage->AsyncLoadTexture(activeSkill->Icon);
  m_SkillNameText->SetText(DatatableExtensions::SkillName(activeSkill));
  m_SkillDescText->SetText(Util::GetActiveSkillDesc(activeSkill, skillLv));
  UpdatePosAndSize();
}

void GameFormEditSkillItem::CalcPaddingTop() {
  const float name = m_SkillNameText->object()->anchoredPosition().y;
  const float desc = m_SkillDescText->object()->anchoredPosition().y;
  m_SkillNameTextPaddingTop = -name;
  m_SkillDescTextPaddingTop = name - desc - m_SkillNameText->PreferredHeight();
}
void GameFormEditSkillItem::UpdatePosAndSize() {
  const float desc = m_SkillNameText->object()->anchoredPosition().y -
                     m_SkillNameText->PreferredHeight() - m_SkillDescTextPaddingTop;
  QXExtensions::SetAnchoredPositionY(*m_SkillDescText->object(), desc);
  object()->SetHeight(m_SkillDescText->PreferredHeight() - desc + m_SkillNameTextPaddingTop);
}

}  // namespace Tarn
