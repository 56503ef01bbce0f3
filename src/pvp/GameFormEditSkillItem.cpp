/*
 * Fills a row with a skill's icon, name and description and makes it as high as the texts need.
 * The first SetData measures the gaps of the layout; each call then sets the texts and, from their
 * new heights, moves the description and resizes the row.
 */
#include "pvp/GameFormEditSkillItem.h"

#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "data/character/SkillLookup.h"
#include "engine/SceneData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(GameFormEditSkillItem, FIELDS(m_SkillNameText, m_SkillDescText, m_SkillIconImage),
           SET(m_SkillIconImage.rect, "topleft 80x80"),
           SET(m_SkillNameText.rect, {0, 1, 1, 1, 1, 1, 0, -10, -100, 30}),
           SET(m_SkillDescText.rect, {0, 1, 1, 1, 1, 1, 0, -45, -100, 60}),
           SET(self.rect, "topleft 600x100"))

static std::string Describe(Row<Datatable::ActiveSkill> skill, int32_t skillLv,
                            int32_t hardSkillLv) {
  const std::string normal = Util::GetActiveSkillDesc(skill, skillLv);
  // A hardSkillLv of 0 means there is no hard level, so the normal text stands in for it. Equal
  // texts are shown once, without labels.
  const std::string hard = hardSkillLv ? Util::GetActiveSkillDesc(skill, hardSkillLv) : normal;
  if (hard == normal) return normal;
  return Datatable::GetUIText(UITextEnum::LOBBY_MAIN_NORMAL) + ": " + normal + "\n" +
         Datatable::GetUIText(UITextEnum::LOBBY_MAIN_HARD) + ": " + hard;
}

void GameFormEditSkillItem::SetData(Row<Datatable::ActiveSkill> activeSkill, int32_t skillLv,
                                    int32_t hardSkillLv) {
  // exchange returns the old flag, so the gaps are measured once, and before the new name changes
  // the height they are worked out from.
  if (!std::exchange(m_isCalcPaddingTop, true)) CalcPaddingTop();
  m_SkillIconImage->AsyncLoadTexture(activeSkill->Icon);
  m_SkillNameText->SetText(DatatableExtensions::SkillName(activeSkill));
  m_SkillDescText->SetText(Describe(activeSkill, skillLv, hardSkillLv));
  UpdatePosAndSize();
}

// Positions run downwards as negative y. With the name at -10 and 30 high and the description at
// -45, the gaps are 10 and -10 + 45 - 30 = 5.
void GameFormEditSkillItem::CalcPaddingTop() {
  const float name = m_SkillNameText->object()->anchoredPosition().y;
  const float desc = m_SkillDescText->object()->anchoredPosition().y;
  m_SkillNameTextPaddingTop = -name;
  m_SkillDescTextPaddingTop = name - desc - m_SkillNameText->PreferredHeight();
}
// With gaps of 10 and 5, a name 60 high puts the description at -10 - 60 - 5 = -75. If that is 40
// high, the row becomes 40 + 75 + 10 = 125, the top gap being repeated at the bottom.
void GameFormEditSkillItem::UpdatePosAndSize() {
  const float desc = m_SkillNameText->object()->anchoredPosition().y -
                     m_SkillNameText->PreferredHeight() - m_SkillDescTextPaddingTop;
  QXExtensions::SetAnchoredPositionY(*m_SkillDescText->object(), desc);
  object()->SetHeight(m_SkillDescText->PreferredHeight() - desc + m_SkillNameTextPaddingTop);
}

}  // namespace Tarn
